/*
 * Importing this module is enough to register the arena's texts and its online game entry; the
 * menu is drawn only when `open` is called.
 */
import { t } from "../../core/language/legacy-text.ts";
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuBattleRoyale } from "./arena-menu.ts";
import { arenaUiRows } from "./arena-ui-rows.ts";

addUiRows("arena", arenaUiRows);
addOnlineGame({
  key: 2,
  image: "battle-royale",
  title: () => t("battleRoyale"),
  description: () => t("battleRoyaleDesc"),
  open: () => menuBattleRoyale(),
});
