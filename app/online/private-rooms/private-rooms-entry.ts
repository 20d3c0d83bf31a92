/*
 * Registers the private room texts and, by importing the menu, its entry among the online games.
 */
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { privateRoomsUiRows } from "./private-rooms-ui-rows.ts";
import "./private-room-menu.ts";

addUiRows("private-salon", privateRoomsUiRows);
