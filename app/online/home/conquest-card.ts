/*
 * Puts the conquest game on the online home, at digit key 8, as a side effect of being imported.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { menuConquete } from "../conquest/conquest-home.ts";
import "../conquest/conquest-home.ts";
import { addOnlineGame } from "./online-games.ts";

addOnlineGame({
  key: 8,
  image: "conquete",
  title: () => runtimeUi("Conquête des nombres"),
  description: () => runtimeUi("Conquiers le plateau avec tes calculs, à 2 ou en équipes de 2."),
  open: () => menuConquete(),
});
