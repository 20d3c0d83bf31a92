// Calculation detective: find the step that ends with a wrong number, then correct it.

import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { labelled, sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offerScreens } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { parseIntegerAnswer } from "../session/parse-answer.ts";
import {
  countSolvedAlone,
  drawShortGame,
  newShortSession,
  nextPuzzleButton,
  type ShortGame,
  type ShortSession,
  shortStatus,
  showShortIntro,
  showShortResult,
  startShortGame,
  tfxMiniLevel,
  withoutHelp,
} from "../session/short-game.ts";
import { type DetectivePuzzle, generateDetectiveCalculation } from "./detective-puzzles.ts";

/**
 * Runs a round of five cases in which the player first picks the faulty step and then types its
 * right result. The session holds the progress, and its field now holds the current case, which
 * nextCase replaces as a whole. The moves test, repair and explain write to that case through
 * change, which redraws the screen from it. A case ends when it is repaired or its solution is
 * opened; advance then raises the index, and nextCase draws another case or shows the results.
 * Messages are kept as functions, so their text is built again at each draw.
 */
interface Case {
  puzzle: DetectivePuzzle;
  selectedStep: number | null;
  /**
   * Once true, the step buttons are disabled and the correction panel opens. It stays true for the
   * rest of the case.
   */
  errorFound: boolean;
  /** The player has chosen a right step or typed a wrong number. */
  hadError: boolean;
  /**
   * Set by a right correction. Together with solutionShown it decides whether the case is over,
   * but solvedCount rises only here.
   */
  solved: boolean;
  solutionShown: boolean;
  message: () => string;
}

interface Session extends ShortSession {
  /**
   * Counts from 0 and also serves as the place that selects the operation of the case.
   */
  index: number;
  /**
   * Includes cases repaired after a mistake; those without one are also reported through
   * countSolvedAlone.
   */
  solvedCount: number;
  now: Case;
}

const CASES = 5;
const INPUT = "detectiveInput";

const game: ShortGame = { id: "detective_calcul", title: () => runtimeUi("Détective du calcul") };

/**
 * With a level the round starts at once and the result tells whether it did. Without one the
 * introduction is shown, and its start button calls start with the chosen level.
 */
export function menuDetectiveCalcul(niveau?: string): boolean {
  if (niveau) return start(tfxMiniLevel(niveau));
  showShortIntro(game, {
    subtitle: runtimeUi("Repérez l’erreur, puis réparez le raisonnement."),
    heroBadge: runtimeUi("Comprendre"),
    heading: runtimeUi("Un seul nombre est faux."),
    lines: [
      runtimeUi(
        "Un calcul est expliqué en trois étapes. Choisissez l’étape qui contient une erreur, puis remplacez son dernier nombre par la bonne valeur.",
      ),
      runtimeUi("5 enquêtes sans chronomètre. Les explications vous aident à comprendre et vous pouvez réessayer."),
    ],
    startLabel: runtimeUi("Commencer l’enquête"),
    start,
  });
  return true;
}

function start(niveau: Niveau): boolean {
  // The cast hides that now is still missing. nextCase has to fill it before draw or a move reads
  // it.
  const session = {
    ...newShortSession(niveau, CASES),
    index: 0,
    solvedCount: 0,
  } as Session;
  // If the start is refused, no case is created and the caller receives false.
  if (!startShortGame(game, () => session)) return false;
  nextCase(session);
  return true;
}

function nextCase(session: Session): void {
  const { index, niveau, solvedCount, correctes } = session;
  const solved = { v0: solvedCount, v1: correctes };
  // Tested before a case is generated: with indexes 0 to 4 played, index 5 leads to the results.
  if (index >= CASES)
    return void showShortResult(game, session, {
      headline: runtimeUi("{v0} / {v1} enquêtes résolues", { v0: solvedCount, v1: CASES }),
      closing: runtimeUi(
        "{v0} {v0|enquête résolue|enquêtes résolues} ; {v1} sans erreur ni solution consultée.",
        solved,
      ),
      detail: withoutHelp(session),
      again: () => start(niveau),
    });
  session.now = {
    puzzle: generateDetectiveCalculation(niveau, index),
    selectedStep: null,
    errorFound: false,
    hadError: false,
    solved: false,
    solutionShown: false,
    message: () => runtimeUi("Quel dernier nombre est faux ? Choisissez son étape."),
  };
  draw(session);
}

// ---- moves

function change(session: Session, changes: Partial<Case>): void {
  // Merges the changes into the current case, so fields that are not named, such as hadError, keep
  // their value.
  Object.assign(session.now, changes);
  draw(session);
}

function test(session: Session): void {
  const { puzzle, selectedStep } = session.now;
  // The check button is disabled while no step is selected, so selectedStep is a number here and
  // the index below is valid.
  if (selectedStep === puzzle.errorIndex)
    return void change(session, {
      errorFound: true,
      message: () => runtimeUi("✓ Vous avez trouvé l’erreur. À vous de corriger le nombre."),
    });
  const { prefix, value } = puzzle.steps[selectedStep!]!;
  // The selection stays on the rejected step and the step buttons stay enabled, so the player can
  // choose again. The mistake remains recorded for this case.
  change(session, {
    hadError: true,
    message: () =>
      runtimeUi("Cette étape est correcte : {v0}{v1}. Cherchez une autre étape.", { v0: prefix, v1: value }),
  });
}

/**
 * Reached from the button, the number pad and the Enter key, which is why it reads the field from
 * the page instead of taking the number as an argument.
 */
function repair(session: Session): void {
  const { puzzle, hadError } = session.now;
  const { prefix, value } = puzzle.steps[puzzle.errorIndex]!;
  const typed = parseIntegerAnswer(document.querySelector<HTMLInputElement>(`#${INPUT}`)?.value, value);
  // An entry that is not a number gets a message but does not count as a mistake.
  if (Number.isNaN(typed))
    return void change(session, {
      message: () => runtimeUi("Écrivez un nombre entier pour proposer votre correction."),
    });
  if (typed !== value)
    return void change(session, {
      hadError: true,
      message: () =>
        runtimeUi("Ce nombre ne répare pas encore l’étape. Recalculez cette opération, ou ouvrez l’explication."),
    });
  // Counted before the redraw. That redraw leaves out the correction panel, so the same case
  // offers no second way to raise the count.
  session.solvedCount += 1;
  // hadError was read before this change, so a wrong step or a wrong number earlier in the case
  // rules out the solo count.
  if (!hadError) countSolvedAlone(session);
  change(session, {
    solved: true,
    message: () => runtimeUi("✓ Étape réparée : {v0}{v1}.", { v0: prefix, v1: value }),
  });
}

/**
 * Ends the case without touching solvedCount. It also selects the faulty step, so that its button
 * is marked as pressed while the right value appears in it.
 */
function explain(session: Session): void {
  const { errorIndex, wrongValue, steps } = session.now.puzzle;
  change(session, {
    solutionShown: true,
    selectedStep: errorIndex,
    message: () =>
      runtimeUi("À l’étape {v0}, {v1} doit être remplacé par {v2}.", {
        v0: errorIndex + 1,
        v1: wrongValue,
        v2: steps[errorIndex]!.value,
      }),
  });
}

/**
 * The index has to rise first, because nextCase uses it both to detect the end and to choose the
 * operation.
 */
function advance(session: Session): void {
  session.index += 1;
  nextCase(session);
}

// ---- screen

function draw(session: Session): void {
  const { index, niveau, now } = session;
  const { puzzle, selectedStep, errorFound, solved, solutionShown, message } = now;
  // Either way of ending replaces the check, correction and solution controls with the explanation
  // and the button for going on.
  const over = solved || solutionShown;
  drawShortGame(game, {
    subtitle: runtimeUi("Enquête {v0} / {v1} · {v2} · Sans chronomètre", {
      v0: index + 1,
      v1: CASES,
      v2: NIVEAUX[niveau].label,
    }),
    heroBadge: runtimeUi("Observer et expliquer"),
    content: html`<h2>${runtimeUi("Pour calculer {v0}", { v0: puzzle.goal })}</h2>
<p class="panel-desc">${runtimeUi("Le raisonnement contient un seul nombre faux, à la fin d’une étape.")}</p>
<ol class="tfx-play-detective-steps">${puzzle.steps.map((_, i) => html`<li>${stepButton(session, i)}</li>`)}</ol>
${shortStatus(message())}
${errorFound && !over && correctionPanel(session)}
${over && html`<section class="info-panel tfx-play-explanation"><h3>${runtimeUi("Comprendre")}</h3><p>${puzzle.explanation()}</p></section>`}
<div class="network-actions">${!errorFound && !over && html`<button type="button" class="validate-btn" ${selectedStep === null && "disabled"} ${uiActionAttrs(() => test(session))}>${runtimeUi("Vérifier l’étape")}</button>`}
${
  over
    ? nextPuzzleButton(index + 1 === CASES, runtimeUi("Voir les résultats"), runtimeUi("Enquête suivante"), () =>
        advance(session),
      )
    : html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => explain(session))}>${runtimeUi("Comprendre la solution")}</button>`
}</div>`,
    task: sentences(
      runtimeUi("Enquête {v0} sur {v1}. Pour calculer {v2}", { v0: index + 1, v1: CASES, v2: puzzle.goal }),
      ...puzzle.steps.map(({ prefix, value }, i) =>
        labelled(
          runtimeUi("Étape {v4}", { v4: i + 1 }),
          prefix + (i === puzzle.errorIndex ? puzzle.wrongValue : value),
        ),
      ),
    ),
    message: over ? () => sentences(message(), puzzle.explanation()) : message,
    focus: [`#${INPUT}`, ".short-next", `[data-detective-step="${selectedStep ?? 0}"]`],
  });
  // The field exists only while the correction panel is drawn, so the listener is attached after
  // the drawing and skipped when there is no field.
  document.getElementById(INPUT)?.addEventListener("keydown", (event) => {
    // During text composition Enter confirms the composed characters, so it must not submit the
    // number.
    if (event.key !== "Enter" || event.isComposing) return;
    event.preventDefault();
    repair(session);
  });
}

function stepButton(session: Session, place: number): Markup {
  const { puzzle, selectedStep, errorFound, solved, solutionShown } = session.now;
  const { prefix, value } = puzzle.steps[place]!;
  // The wrong number is shown until the case is repaired or its solution is opened; after that the
  // button shows the right value. The other steps show their right value throughout.
  const isWrong = place === puzzle.errorIndex && !solved && !solutionShown;
  return html`<button type="button" class="tfx-play-detective-step" data-detective-step="${place}" aria-pressed="${String(place === selectedStep)}" ${(errorFound || solutionShown) && "disabled"} ${uiActionAttrs(() => change(session, { selectedStep: place }))}><small>${runtimeUi("Étape {v4}", { v4: place + 1 })}</small> <strong class="num">${prefix}${isWrong ? puzzle.wrongValue : value}</strong></button>`;
}

function correctionPanel(session: Session): Markup {
  const { wrongValue, errorIndex } = session.now.puzzle;
  // In the mobile app the field is read-only and asks for no system keyboard, so entry is left to
  // the number pad. Elsewhere the player types in the field and gets a separate button to confirm.
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="numeric"`;
  // Shared by the button and the number pad, so both go through the same checks.
  const validate = () => repair(session);
  return html`<div class="tfx-play-correction"><label for="${INPUT}">${runtimeUi("Quel nombre doit remplacer {v0} à l’étape {v1} ?", { v0: wrongValue, v1: errorIndex + 1 })}</label>
<div class="answer-row"><input class="form-input answer-input" id="${INPUT}" type="text" placeholder=" " aria-label="${runtimeUi("Le nombre corrigé")}" autocomplete="off" enterkeyhint="done" ${typing}>${
    !IS_MOBILE_APP &&
    html`<button type="button" class="validate-btn" ${uiActionAttrs(validate)}>${runtimeUi("Valider la correction")}</button>`
  }</div></div>
${buildNumpad(INPUT, validate)}`;
}

offerScreens({ menuDetectiveCalcul });
