/*
 * Importing this module registers the texts and the menu entry of the permanent rooms.
 */
import { t } from "../../core/language/legacy-text.ts";
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuSalonsPermanents } from "./permanent-room-list.ts";
import { permanentRoomsUiRows } from "./permanent-rooms-ui-rows.ts";

addUiRows("salon", permanentRoomsUiRows);
addOnlineGame({
  key: 3,
  image: "salons-permanents",
  // Functions, so the texts are looked up when needed, not at import.
  title: () => t("permanentRooms"),
  description: () => t("permanentRoomsDesc"),
  open: () => menuSalonsPermanents(),
});
