/*
 * Loads the salon menu and registers the private salon's interface texts.
 */
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { privateSalonUiRows } from "./private-salon-ui-rows.ts";
import "./salon-menu.ts";

addUiRows("private-salon", privateSalonUiRows);
