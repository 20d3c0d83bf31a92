// The panel on a round's results page that takes the pupil into the next round.
import { state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { isPlaceTaken, reasonOfRefusal } from "./entry-refusal.ts";
import { leaveEndedLesson, lessonIsOver } from "./lesson-over.ts";
import { hasMissed } from "./round-state.ts";
import { type JoinRound, waitForRound, waitingFor } from "./wait-for-round.ts";

const ID = "classAfterRound";

const render = (text: string, label: string, action: () => unknown, isWarning = false): Markup =>
  html`<p class="notice ${isWarning ? "is-warning" : "is-done"}" role="status">${renderUiIcon(isWarning ? "warning" : "check")}<span>${text}</span></p>
<button type="button" class="validate-btn" ${uiActionAttrs(action)}>${runtimeUi(label)}</button>`;

export function renderAfterRound(join: JoinRound): Markup {
  const roundId = String(state.sharedRoundId ?? "");
  const { playerId } = loadData().profile;
  const waiting = (warning = "") =>
    render(warning || waitingFor(true), "Retour dans la salle", () => page.menuAttenteEleve?.(), warning !== "");
  const missed = () =>
    runtimeUi(
      "La manche était close avant ta dernière réponse : ce score ne compte pas dans le classement de la classe.",
    );
  // The panel is on the page after the screen has been drawn.
  setTimeout(() => {
    const panel = document.getElementById(ID);
    if (!panel) return;
    waitForRound(
      panel,
      join,
      (room, _, error) => {
        if (room) redrawInPlace(panel, waiting(hasMissed(room, roundId, playerId) ? missed() : ""));
        else if (isPlaceTaken(error)) redrawInPlace(panel, waiting(reasonOfRefusal(error)));
      },
      // The end of the lesson is shown here, so that the pupil can finish reading the results.
      () => redrawInPlace(panel, render(lessonIsOver(), "Rejoindre une autre salle", leaveEndedLesson)),
    );
  });
  return html`<section class="class-after" id="${ID}">${waiting()}</section>`;
}
