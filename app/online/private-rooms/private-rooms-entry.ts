import { addUiRows } from "../../core/language/runtime-texts.ts";
import { privateSalonUiRows } from "./private-rooms-ui-rows.ts";
import "./private-room-menu.ts";

addUiRows("private-salon", privateSalonUiRows);
