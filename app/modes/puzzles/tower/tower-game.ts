// The course of a game in the tower. After a mistake the game waits for the player, who can try the question again for
// practice.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../../core/screen/actions.ts";
import { announce } from "../../../core/screen/announcer.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { SFX } from "../../../game/sound/sfx.ts";
import { focusNext } from "../../session/focus-next.ts";
import { afterPause } from "../../session/learning.ts";
import { parseIntegerAnswer } from "../../session/parse-answer.ts";
import { saveTowerPracticeCheckpoint } from "./tower-checkpoint.ts";
import { buildTowerHtml, updateTowerVisual } from "./tower-drawing.ts";
import { floorsAfter, PROTECTED_FLOOR, ROUTE_FLOORS } from "./tower-paths.ts";
import { protectedFloorOf, renderQuestionTour, typedAnswer, updateTowerHead } from "./tower-question-view.ts";
import { genererQuestionTour, getTourExplanation, type TowerQuestion } from "./tower-questions.ts";
import { afficherResultatsTour } from "./tower-results.ts";
import { afficherChoixTour } from "./tower-route.ts";
import type { TowerSession } from "./tower-session.ts";

/**
 * Given for each correct answer, even when it wins two floors.
 */
const POINTS = 10;
/**
 * The wait after a correct answer only. After a mistake no timer runs.
 */
const PAUSE_MS = 600;

/** Results, a choice of route, or the next question. */
export function prochaineTour(session: TowerSession): void {
  // Timers and buttons can still call this after the end of the game, and must not show a result
  // or a question then.
  if (session._finished) return;
  const { floors, target, maxQuestions, questionNum, parcours, choiceFloors, niveau } = session;
  // Checked before the question limit, so a tower completed with the last question is a success.
  // Without a limit, or with 0, the questions go on.
  if (floors >= target) return void afficherResultatsTour(session, true);
  if (maxQuestions && questionNum >= maxQuestions) return void afficherResultatsTour(session, false);
  // Compares with >= because two floors can be won at once: a choice at floor 4 is still offered
  // after a step from 3 to 5. The callback comes back here, so the floor must be in choiceFloors
  // by then, or the same choice would appear again.
  const choice = ROUTE_FLOORS.find((floor) => floors >= floor && !choiceFloors.includes(floor));
  if (parcours === "aventure" && choice) return void afficherChoixTour(session, choice, () => prochaineTour(session));
  // Only new questions count. Trying one again goes straight to ask and uses up none of the limit.
  session.questionNum += 1;
  ask(session, genererQuestionTour(niveau), false);
}

/**
 * Opens the answer for input again by lifting the lock that validerTour sets. A retry passes the
 * same question with `retrying` set, which sends its answer to practise.
 */
function ask(session: TowerSession, question: TowerQuestion, retrying: boolean): void {
  session.validating = false;
  session.retrying = retrying;
  renderQuestionTour(session, question, () => validerTour(session, question));
}

function validerTour(session: TowerSession, question: TowerQuestion): void {
  // The lock holds from an accepted answer until the next call of ask, so pressing twice cannot
  // move the tower twice.
  if (session._finished || session.validating) return;
  const typed = parseIntegerAnswer(typedAnswer(), question.reponse);
  // Input that is not a number is no mistake. Returning before the lock is set lets the player go
  // on typing.
  if (Number.isNaN(typed)) return;
  session.validating = true;
  const correct = typed === question.reponse;
  SFX[correct ? "correct" : "wrong"]();
  if (session.retrying) practise(session, question, correct);
  else if (correct) build(session);
  else lose(session, question);
}

// ---- tower

/** Returns the height before the answer. */
function moveTower(session: TowerSession, correct: boolean): number {
  const { floors: previous, target, niveau } = session;
  session.floors = floorsAfter(session, correct);
  // Counted down after floorsAfter has used the route, so the last remaining answer still has its
  // effect. Wrong answers use it up too, and it stops at 0.
  if (session.route?.remaining) session.route.remaining -= 1;
  const checkpoint = protectedFloorOf(session);
  if (checkpoint && session.floors >= checkpoint && !session.checkpointFloor) {
    // Set once per game. The mark below it makes the first attempt to save happen within this same
    // answer.
    session.checkpointFloor = checkpoint;
    session.checkpointUnsaved = true;
  }
  // After a failed save, each answer tries again.
  if (session.checkpointUnsaved)
    session.checkpointUnsaved = !saveTowerPracticeCheckpoint(niveau, PROTECTED_FLOOR, session);
  // A mistake at a protected floor or on the ground leaves the height as it was, so there is
  // nothing to redraw.
  if (session.floors !== previous) {
    updateTowerVisual(buildTowerHtml(session.floors, target, { checkpoint, previous }));
    updateTowerHead(session);
  }
  return previous;
}

function build(session: TowerSession): void {
  // Read before moveTower, which may set the checkpoint. Comparing both states shows the message
  // only for the answer that reaches it.
  const hadGuard = session.checkpointFloor > 0;
  const before = moveTower(session, true);
  const gained = session.floors - before;
  // Must come after moveTower, or the messages would show the old height.
  const { floors: floor, target } = session;
  session.correctes += 1;
  session.score += POINTS;
  // Keeps the highest point reached, even when floors are lost later.
  session.bestFloors = Math.max(session.bestFloors, floor);
  const two = runtimeUi("+2 étages ! ({floor}/{target})", { floor, target });
  const one = runtimeUi("+1 étage ! ({floor}/{target})", { floor, target });
  const guard = !hadGuard && session.checkpointFloor > 0 && ` ${runtimeUi("Palier protégé atteint !")}`;
  tell(true, html`${renderUiIcon("check")} ${gained === 2 ? two : one}${guard}`);
  session.unheard =
    gained === 2 ? two : runtimeUi("Correct. Un étage gagné, tu es à {v0} sur {v1}.", { v0: floor, v1: target });
  afterPause(session, PAUSE_MS, () => prochaineTour(session));
}

function lose(session: TowerSession, question: TowerQuestion): void {
  // The call runs first and returns the old height, then the new one is subtracted: a fall from 7
  // to 5 gives 2.
  const lost = moveTower(session, false) - session.floors;
  session.erreurs += 1;
  // Used when no floor was lost, either because the checkpoint holds the tower or because it is
  // still at the start.
  const unchanged = () =>
    session.checkpointFloor ? runtimeUi("Ton palier est protégé") : runtimeUi("Ta tour reste au départ");
  const drop = lost ? runtimeUi("−{v0} {v0|étage|étages}", { v0: lost }) : unchanged();
  const { reponse } = question;
  // The question stays until the player chooses. The choice to go on comes last because tell gives
  // the last button the main style and the focus.
  tell(false, runtimeUi("À revoir. {v0}. Réponse : {v1}.", { v0: drop, v1: reponse }), [
    [runtimeUi("Comprendre"), () => expliquerErreurTour(question)],
    tryAgain(session, question),
    goOn(session),
  ]);
  announce(
    runtimeUi("La bonne réponse est {v0}. {v1}. Tu peux comprendre, réessayer ou continuer.", {
      v0: reponse,
      v1: drop,
    }),
  );
}

// ---- practice

/** An answer for practice does not change the tower. */
function practise(session: TowerSession, question: TowerQuestion, correct: boolean): void {
  // A correct retry leaves only the way on. After a wrong one the player can try again as often as
  // they like, and neither score nor mistakes change.
  if (correct) {
    tell(true, renderUiLabel(runtimeUi("✓ Bien compris !")), [goOn(session)]);
    return void announce(runtimeUi("Bien compris ! Continue la tour."));
  }
  const explanation = getTourExplanation(question);
  tell(false, `${runtimeUi("À revoir :")} ${explanation}`, [tryAgain(session, question), goOn(session)]);
  announce(explanation);
}

type Choice = readonly [label: string, action: () => void];

/**
 * Does nothing once the game is finished. goOn needs no such check, since prochaineTour makes its
 * own.
 */
const tryAgain = (session: TowerSession, question: TowerQuestion): Choice => [
  runtimeUi("Réessayer cette question"),
  () => session._finished || ask(session, question, true),
];
const goOn = (session: TowerSession): Choice => [runtimeUi("Continuer la tour"), () => prochaineTour(session)];

/** Shows the effect of the answer. With `choices`, their buttons replace the answer field until one is pressed. */
function tell(correct: boolean, said: Fragment, choices: readonly Choice[] = []): void {
  const panel = document.querySelector(".tower-feedback");
  if (!panel) return;
  const buttons = choices.map(([label, choose], i): Markup => {
    const isLast = i === choices.length - 1;
    return html`<button type="button" class="${isLast ? "validate-btn" : "mini-action-btn"}" ${uiActionAttrs(choose)}>${label}</button>`;
  });
  // The empty paragraph is always written, because expliquerErreurTour fills it later.
  redraw(
    panel,
    html`<p class="series-verdict" data-answer="${correct ? "right" : "wrong"}">${said}</p>
<p class="tower-explanation"></p>
${buttons.length > 0 && html`<div class="network-actions">${buttons}</div>`}`,
  );
  // The focus goes to the main button, so the keyboard can go on from there. After a correct first
  // answer there are no buttons, and null is passed.
  focusNext(panel.querySelector<HTMLElement>(".validate-btn"));
}

/**
 * Changes only the text of the paragraph that tell has written, so the buttons stay usable. It
 * needs that paragraph on the screen and throws without it.
 */
function expliquerErreurTour(question: TowerQuestion): void {
  const explanation = getTourExplanation(question);
  document.querySelector(".tower-explanation")!.textContent = explanation;
  announce(explanation);
}
