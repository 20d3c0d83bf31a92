/*
 * Runs the wrapping again through `whenComplete`; menus already wrapped are skipped.
 */
import { whenComplete } from "../../core/later.ts";
import { askBeforeGameMenus } from "./game-menus.ts";

whenComplete(askBeforeGameMenus);
