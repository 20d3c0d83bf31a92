// Who has played enough today hears it at the card of a game, not after its last menu.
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

const asking = new Set<unknown>();

/** Those that are there by now. */
export function askBeforeGameMenus(): void {
  for (const name of MENUS) {
    const open = page[name] as ((...values: unknown[]) => unknown) | undefined;
    if (!open || asking.has(open)) continue;
    const ask = (...values: unknown[]) => verifierAccesJeuParental() && open(...values);
    asking.add(ask);
    page[name] = ask;
  }
}

askBeforeGameMenus();
