/*
 * Adds the rankings to the online games when it is imported; opening the entry shows the overall
 * ranking.
 */
import { t } from "../../core/language/legacy-text.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuClassementEnLigne } from "./rating-ranking.ts";

addOnlineGame({
  key: 7,
  image: "classement",
  title: () => t("rankings"),
  description: () => t("rankingDesc"),
  open: () => menuClassementEnLigne(),
});
