// Stands on the results page of a round: whoever reads it is taken along when the next round starts.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { followRoom, type JoinRound } from "./follow-room.ts";

const ID = "classAfterRound";

export function renderAfterRound(join: JoinRound): Markup {
  // Once it stands on the page.
  setTimeout(() => {
    const panel = document.getElementById(ID);
    if (panel) followRoom(panel, join, () => {});
  });
  return html`<section class="notice is-done" id="${ID}">${renderUiIcon("check")}<p>${runtimeUi("En attente de la prochaine manche…")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuAttenteEleve?.())}>${runtimeUi("Retour dans la salle")}</button></section>`;
}
