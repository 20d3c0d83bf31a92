// Shows the guardian that the team faces: its type of riddle and its remaining shield.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyText } from "../session/academy-text.ts";
import { fillPlace } from "../session/tabs.ts";
import { guardianArt } from "../workshop/creation-pictures.ts";

/**
 * Tells what kind of riddle a guardian sets. Two ids have a text of their own. Each other id,
 * including one added later, gets the text for calculations to complete. The guardian's cards in
 * the planning use it too.
 */
export function mechanicLabel(guardianId: string): string {
  if (guardianId === "prism") return runtimeUi("Nombres cibles");
  return guardianId === "astral" ? runtimeUi("Suites à reconstruire") : runtimeUi("Calculs à compléter");
}

// Runs when this module is imported. For an action other than a boss it returns undefined and
// leaves the place without a guardian.
fillPlace("series", (_, { action, index, questions }) => {
  if (action.type !== "boss") return;
  const { name, stages } = AcademyRules.boss(action.target)!;
  // With 3 questions at index 1, left is 2: the first two shields have is-up and the third does
  // not.
  const left = questions.length - index;
  // The stage text follows the index but stops at the last stage, so a guardian with fewer stages
  // than questions keeps its final text.
  return html`<section class="guardian-met" aria-label="${academyText(name)}">${guardianArt(action.target)}<div><p class="panel-kicker">${mechanicLabel(action.target)}</p><p>${academyText(stages[Math.min(index, stages.length - 1)]!)}</p></div>
<span class="guardian-shields" role="img" aria-label="${runtimeUi("Protections du gardien : {v0}/3.", { v0: left })}">${questions.map((_, i) => html`<span class="${i < left && "is-up"}">${renderUiIcon("shield")}</span>`)}</span></section>`;
});

fillPlace("resultPicture", (_, { action: { type, target } }) => type === "boss" && guardianArt(target));
