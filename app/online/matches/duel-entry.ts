/*
 * Adds the duel to the online games as soon as the module is imported.
 */
import { t } from "../../core/language/legacy-text.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuDuel1v1 } from "./duel-search.ts";

addOnlineGame({
  key: 1,
  image: "duel-1v1",
  title: () => t("duel1v1"),
  description: () => t("duel1v1Desc"),
  open: () => menuDuel1v1(),
});
