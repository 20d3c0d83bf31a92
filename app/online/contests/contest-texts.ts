/*
 * Registers the interface texts of the contests on loading; it exports nothing.
 */
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { contestUiRows } from "./contest-ui-rows.ts";

addUiRows("contests", contestUiRows);
