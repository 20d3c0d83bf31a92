// Who has played enough today hears it at the card of a game, not after its last menu.
import { whenComplete } from "../../core/later.ts";
import { type Page, page } from "../../core/page.ts";
import { verifierAccesJeuParental } from "./play-limit.ts";

/** Menus that lead to nothing but a game. The other games ask by themselves when their card is pressed. */
const MENUS = [
  "menuNiveau",
  "menuEntrainement",
  "menuRevisionIntelligente",
  "menuNombreCible",
  "menuMemoCalculs",
  "menuDetectiveCalcul",
  "menuChiffresCroises",
  "menuHistoire",
  "menuAscension",
  "menuAcademieSavoirs",
  "menuTrachtenberg",
  "menuAstucesCalcul",
] as const satisfies readonly (keyof Page)[];

export function askBeforeGameMenus(): void {
  for (const name of MENUS) {
    const open = page[name] as ((...values: unknown[]) => unknown) | undefined;
    if (open) page[name] = (...values: unknown[]) => verifierAccesJeuParental() && open(...values);
  }
}

whenComplete(askBeforeGameMenus);
