// A room may be full of pupils whom somebody has invented. Whoever does not get in reads a number here, and enters by himself
// once his teacher has typed it.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { notYou } from "./not-you.ts";

const ID = "classEntryNumber";

export const entryNumberOf = (error: unknown): string => (error as RoomRequestError | null)?.entryNumber ?? "";

/** `follow`: asks the room again for as long as the element stands on the page. */
export function showEntryNumber(number: string, follow: (element: Element) => void): void {
  if (document.getElementById(ID)) return;
  renderScreen({
    title: renderUiLabel(runtimeUi("🏫 Connexion…")),
    subtitle: runtimeUi("Salle {code}", { code: loadData().profile.roomCode }),
    heroBadge: runtimeUi("En attente"),
    navSection: "classroom",
    backAction: () => page.menuAccueilClasse?.(),
    content: html`<section class="class-waiting" id="${ID}" role="status">${renderUiIcon("school")}<p>${runtimeUi("Dis ce numéro à ton enseignant pour entrer :")}</p><h2 translate="no">${number.replace(/(?=\d{3}$)/, " ")}</h2>${notYou()}</section>`,
  });
  follow(document.getElementById(ID)!);
}
