/*
 * Loading this module registers the texts of the online home, duels and coop games, and offers a
 * lookup by French text through `page`.
 */
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { onlineHomeUiRows } from "../home/online-home-ui-rows.ts";
import { coopUiRows } from "./coop-ui-rows.ts";
import { duelUiRows } from "./duel-ui-rows.ts";

addUiRows("onlineHome", onlineHomeUiRows);
addUiRows("duel", duelUiRows);
addUiRows("coop", coopUiRows);
offer({ onlineUiText: (french) => runtimeUi(french) });
