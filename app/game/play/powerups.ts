// The power-ups won with gift questions. They are used for the current question.

import { state } from "../../core/game-state.ts";
import { formatReponse } from "../../core/language/answer-text.ts";
import { renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";
import { focusAnswer } from "./answer-field.ts";
import { isExamMode } from "./exam-rules.ts";
import { updateTimer } from "./question-clocks.ts";

/**
 * How long the revealed answer stays visible, in milliseconds.
 */
const REVEAL_MS = 1500;

/**
 * An exam gets an empty bar. Otherwise each power-up appears only while its count is above zero.
 * The shield is a plain label without an action, because it is not used by pressing it here.
 */
export function buildPowerupBarHTML(): Markup {
  if (isExamMode()) return NOTHING;
  const { timeBonus, shield, reveal } = state.powerups;
  const button = (label: string, count: number, action: () => void, className = ""): Markup =>
    html`<button type="button" class="powerup-btn ${className}" ${uiActionAttrs(action)}>${renderUiLabel(label)} <span>${count}</span></button>`;
  return html`${timeBonus > 0 && button("⏱️ +5s", timeBonus, utiliserTimeBonus)}
${shield > 0 && html`<span class="powerup-pill">${renderUiLabel("🛡️ ")}${shield}</span>`}
${reveal > 0 && button(presentClassicText("👁️ Révéler"), reveal, utiliserReveal, "powerup-reveal")}`;
}

export function refreshPowerupUI(): void {
  const bar = document.getElementById("powerupBar");
  if (bar) redraw(bar, buildPowerupBarHTML());
}

/** Restarts the question's clock with five additional seconds. */
function utiliserTimeBonus(): void {
  if (state.powerups.timeBonus <= 0) return;
  state.powerups.timeBonus--;
  state._timeBonusActive = true;
  // The new start time refills the clock, because `updateTimer` subtracts the time since
  // `tempsDebut` from the limit. With a limit of 15 seconds and 4 left, the clock goes to 20, not
  // to 9. A second bonus on the same question starts again at 20, not at 25, because the flag is
  // already set.
  state.tempsDebut = performance.now();
  updateTimer();
  tell(presentClassicText("⏱️ +5 secondes"));
}

function utiliserReveal(): void {
  // While `_revealUsed` is set, another press returns before the count is lowered, so it costs
  // nothing.
  if (state.powerups.reveal <= 0 || state._revealUsed) return;
  state.powerups.reveal--;
  state._revealUsed = true;
  const hint = document.getElementById("revealHint");
  const answer = presentClassicText(`👁️ Réponse : ${formatReponse(state.reponseCorrecte)}`);
  if (hint) {
    redraw(hint, renderUiLabel(answer));
    hint.hidden = false;
    // The callback keeps the element found above and does not search for the id again after the
    // delay.
    setTimeout(() => {
      hint.hidden = true;
    }, REVEAL_MS);
  }
  tell(answer);
}

/** The pressed button may have disappeared, so the answer field gets the focus while the clock continues. */
function tell(gain: string): void {
  refreshPowerupUI();
  focusAnswer();
  announce(uiLabelText(gain));
}
