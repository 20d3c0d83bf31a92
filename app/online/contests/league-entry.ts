/*
 * Adds the weekly league to the online games on loading, with menuLigue as its opening action.
 */
import { t } from "../../core/language/legacy-text.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuLigue } from "./league.ts";

addOnlineGame({
  key: 5,
  image: "ma-ligue",
  // A function, so the text is looked up whenever it is called.
  title: () => t("myLeague"),
  description: () => t("leagueDesc"),
  open: menuLigue,
  isNew: true,
});
