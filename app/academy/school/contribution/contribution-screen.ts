// The screens of a contribution: its exercises and its result.

import { getLevelLabel } from "../../../core/language/labels.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { exercisePrompt, exerciseSaid, exerciseSolved, nextButton } from "../../../modes/session/exercise-parts.ts";
import { mayGoOn } from "../../../modes/session/session.ts";
import type { ChallengeView, RaidId } from "../../../rules/academy/school/school-view.ts";
import { ART, academyArt } from "../../session/academy-pictures.ts";
import { academyEntry, exerciseHeading } from "../../session/exercise-parts.ts";
import { openAcademyTab } from "../../session/main-screen.ts";
import { type AcademyView, addAcademyScreen } from "../../session/tabs.ts";
import { guardianArt } from "../../workshop/creation-pictures.ts";
import { schoolState } from "../school-state.ts";
import { academySubmitOnline, isContributing, leaveContribution, nextExercise, workName } from "./contribution.ts";

/**
 * Only a challenge against a guardian has a `raidId`; a common project gets the picture of the
 * school.
 */
const picture = (raidId: RaidId | undefined): Markup => (raidId ? guardianArt(raidId) : academyArt(ART.school));

// Both screens are registered when this module is loaded, so it must be imported before the
// academy can show them. `exercise` reads the challenge without a check and relies on
// `isContributing` being true only when there is one.
addAcademyScreen({ like: "series", isOn: isContributing, content: exercise });
// `contributed` holds the summary of a finished contribution. This condition is what lets `result`
// read it without a check.
addAcademyScreen({ like: "results", isOn: (session) => schoolState(session).contributed !== null, content: result });

/**
 * Draws one of two states. Without feedback there is a field for the answer; with feedback, the
 * explanation and the button to the next exercise take its place. The answer field is switched off
 * during a request.
 */
function exercise(view: AcademyView): Markup {
  const { session, act, does } = view;
  const { challenge, feedback, pendingAnswer, isBusy } = schoolState(session);
  // The service counts solved exercises in `index`. With five questions and index 5 there is no
  // sixth, so the choice below stops at the last one. An empty list gives no question at all, and
  // the general title "Votre épreuve" is shown instead.
  const { kind, level, index, questions, raidId } = challenge!;
  // After a right answer `index` already points to the next exercise, but the solved one stays until the player
  // continues.
  const shown = questions[Math.min(feedback ? index - 1 : index, questions.length - 1)];
  const work = kind === "raid" ? runtimeUi("Gardien d’école") : runtimeUi("Projet de guilde");
  // The level of the challenge goes first, and that of the session is used if it has no label.
  // `index` is passed on unchanged: after the first right answer the heading counts 1 solved,
  // although the first exercise is still on screen.
  const heading = {
    kicker: html`${work} · ${getLevelLabel(level) || getLevelLabel(session.niveau)}`,
    title: workName(session, challenge!),
    index,
    count: questions.length,
    label: runtimeUi("Exercices de la contribution validés"),
  };
  // The notice about an unconfirmed answer waits until the request has ended, since before that a
  // confirmation may still arrive. Leaving first asks `mayGoOn`; if that refuses, the contribution
  // stays open.
  return html`${exerciseHeading(heading)}
<div class="academy-context">${picture(raidId)}</div>
${exercisePrompt(shown?.prompt || runtimeUi("Votre épreuve"), shown?.isStory)}
${feedback ? exerciseSolved(feedback.explanation) : academyEntry(view, { check: academySubmitOnline, isOff: isBusy })}
${exerciseSaid(session)}
${pendingAnswer && !isBusy && html`<p class="said" role="status">${runtimeUi("L’envoi précédent attend une confirmation. Valider permet de réessayer ce même envoi sans compter deux contributions.")}</p>`}
<div class="network-actions exercise-ways ${!feedback && "may-follow"}">${feedback && nextButton(runtimeUi("Exercice suivant"), act(nextExercise))}<button type="button" class="text-btn" ${does((open) => void (mayGoOn(open) && leaveContribution(open)))}>${runtimeUi("Revenir à mon école")}</button></div>
${advice(challenge!)}`;
}

/**
 * The paragraph about rounds concerns guardians only. If the service gives no round, it is shown
 * as round 1.
 */
const advice = ({ index, raidRound, kind }: ChallengeView): Markup =>
  html`<details class="academy-about may-follow"><summary>${renderUiIcon("info")}${runtimeUi("Règles et conseils")}</summary>
<p>${runtimeUi("{v0}/5 exercices validés · Une contribution commune à la fin", { v0: index })}</p>${
    kind === "raid" &&
    html`<p>${runtimeUi("Tour {v0} du gardien. Votre épreuve aide ce tour précis ; elle ne sera pas déplacée vers le suivant si les autres membres terminent avant vous.", { v0: raidRound ?? 1 })}</p>`
  }</details>`;

/**
 * Shows the stored summary and note until the player goes back. Nothing is requested from the
 * service here.
 */
function result({ session, does }: AcademyView): Markup {
  const { summary, note, raidId } = schoolState(session).contributed!;
  // The result is cleared before the tab opens, because the registered condition would otherwise
  // still hold and keep this screen in place of the school.
  const back = does((open) => {
    schoolState(open).contributed = null;
    openAcademyTab(open, "school");
  });
  return html`<section class="spotlight academy-earned"><div class="spotlight-copy">
<p class="panel-kicker">${runtimeUi("Changement enregistré")}</p>
<h2 tabindex="-1">${summary}</h2>
<p>${note}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${back}>${runtimeUi("Retour à l’école")}</button></div></div>
<span class="earned-prize">${picture(raidId)}</span></section>`;
}
