// The screen after each answer. It stays until the player continues, and the question's clock is stopped.

import { IS_MOBILE_APP } from "../../core/device.ts";
import { gameRules, live, state } from "../../core/game-state.ts";
import { formatReponse, withTenths } from "../../core/language/answer-text.ts";
import { labelled, listed, sentences } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { livesAloud, renderUiIcon, renderUiLabel, renderUiLives, uiLabelText } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import type { AnswerResult } from "../../core/question.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { mascotPicture } from "../../core/screen/effects.ts";
import { escapeHtml, type Fragment, html, type Markup, trusted } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { expectQuickPress } from "../../core/screen/second-press.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";
import { isLongQuestion, spelledOut, stepByStep, withPowers } from "../questions/question-layout.ts";
import { BONUS_FACTOR, SPECIAL_POINTS } from "./answer-rules.ts";
import { isExamMode } from "./exam-rules.ts";
import { leftBy, renderGameScreen } from "./game-frame.ts";
import { genererExplicationReponse } from "./hints.ts";
import { hasCombo, hasGameClock } from "./question-clocks.ts";

/**
 * Draws the screen from the newest entry in `state.resultats`, so the answer must be recorded
 * before this call; with an empty list nothing happens. Drawing comes first, because the focus,
 * the spoken text and the Enter key all depend on the new page.
 */
export function afficherFeedback(
  correct: boolean,
  points: number,
  temps: number,
  basePoints: number,
  multiplier: number,
  fin: boolean,
): void {
  const result = state.resultats.at(-1);
  if (!result) return;
  const title = t(correct ? "v046_feedback_correct" : "v046_feedback_incorrect");
  const button = t(fin ? "v046_feedback_see_results" : "v046_feedback_next");
  // The button, the heading and the Enter key share this function, so `fin` sends all three to the
  // results or to the next question.
  const goOn = () => (fin ? page.afficherResultats?.() : page.questionSuivante?.());
  const hint = hintFor(result);
  // In the calm style a right answer shows the answer itself instead of a calculation of points.
  const calm = state.style === "calme";

  // Built once because its place differs: on phones it follows the text block, elsewhere it stands
  // inside it with a note about Enter.
  const next = html`<button type="button" class="validate-btn" aria-label="${button}" ${uiActionAttrs(goOn)}>${button}</button>`;
  // Screen readers turn Enter on the focused heading into a click.
  renderGameScreen(html`<section class="tfx-feedback ${IS_MOBILE_APP && "has-thumb"}" data-answer="${correct ? "right" : "wrong"}" ${leftBy()} role="region" aria-label="${runtimeUi("Résultat de la réponse")}">
${mascotFor(result)}
<div class="feedback-copy">
<h1 class="verdict" tabindex="-1" ${uiActionAttrs(goOn)}><span class="verdict-mark">${renderUiIcon(correct ? "check" : "close")}</span>${title}</h1>
<p class="feedback-detail num">${correct && !calm ? pointsLine(result, points, temps, basePoints, multiplier) : answerLine(result)}</p>
${hint && html`<div class="method"><span class="panel-kicker">${renderUiLabel(t("v046_hint_kicker"))}</span><p class="num">${stepByStep(hint)}</p></div>`}
${correct && hasCombo() && state.combo >= 2 && html`<p class="earned-line">${renderUiIcon("flame")}${runtimeUi("Combo x{combo} !", { combo: state.combo })}</p>`}
${state.style === "vies" && html`<p>${renderUiLives(state.vies, 3)}</p>`}
<p class="feedback-question num ${isLongQuestion(result.question) && "is-long"}">${withPowers(spelledOut(presentClassicText(result.question)), (part) => trusted(_surlignerNombresDansQuestion(escapeHtml(part))))}</p>
${fin && html`<p>${t("v046_feedback_game_over")}</p>`}
${!IS_MOBILE_APP && html`${next}<small>${t("v046_feedback_press_enter")}</small>`}
</div>${IS_MOBILE_APP && next}</section>`);
  if (hasGameClock()) expectQuickPress();

  const find = (selector: string) => document.querySelector<HTMLElement>(selector);
  // The heading has tabindex -1, so it takes the focus by script only. Without `preventScroll` the
  // browser could move the page to it.
  find(".verdict")?.focus({ preventScroll: true });
  // Read back from the drawn page, so that the spoken detail matches the visible one and has no
  // markup.
  const detail = find(".feedback-detail")?.textContent ?? "";
  // The lives are drawn after every answer in this style, but spoken only when one was wrong.
  const lives = !correct && state.style === "vies" ? livesAloud(state.vies, 3) : "";
  const method = hint && labelled(uiLabelText(t("v046_hint_kicker")), hint);
  // The bullets separate the parts of the detail, so "Ta réponse : 54  •  Bonne réponse : 56"
  // becomes a list of two.
  announce(spokenMaths(sentences(title, listed(detail.split(/\s*•\s*/)), lives, method)));
  // Must follow the drawing, because `renderGameScreen` removes the key handler when it redraws
  // the middle of the page.
  goOnWithEnter(goOn);
}

/** Emphasises the numbers in an escaped text. */
const _surlignerNombresDansQuestion = <T>(escaped: T): T =>
  typeof escaped === "string" ? (escaped.replace(/\b\d+(?:[.,]\d+)?/g, "<mark>$&</mark>") as T & string) : escaped;

/** For example "+7 ×2 = 14 = 14 points (3.4s)". All factors and terms are shown, so that the calculation is correct. */
function pointsLine(
  { questionMode }: AnswerResult,
  points: number,
  temps: number,
  basePoints: number,
  multiplier: number,
): string {
  // Only the mode "bonus" multiplies. The modes in `SPECIAL_POINTS` add a fixed amount, and a mode
  // without an entry adds 0.
  const bonus = questionMode === "bonus" ? BONUS_FACTOR : 1;
  const special = SPECIAL_POINTS[questionMode] ?? 0;
  // In a climb, the points are also multiplied by the stage, which may have changed since the answer.
  const stage = points / (basePoints * multiplier * bonus + special);
  // Factors of 1 are left out. With base 7, multiplier 2 and 42 points, the stage is 42 / 14 = 3
  // and the line begins "+7 ×2 ×3 = 42".
  const factors = [multiplier, bonus, stage].filter((factor) => factor > 1);
  // The stage multiplies the special points too. If they were 5, with base 7, multiplier 2 and
  // stage 2, the total would be (14 + 5) × 2 = 38. The special share is then 10, and the remaining
  // 28 equals 7 × 2 × 2.
  const v0 = special * stage;
  // Without a factor the subtotal is dropped, as in "+7 = 7 points".
  return [
    `+${basePoints}`,
    ...factors.map((factor) => ` ×${factor}`),
    factors.length ? ` = ${points - v0}` : "",
    questionMode === "miroir" ? runtimeUi("  •  bonus miroir +{v0}", { v0 }) : "",
    questionMode === "boss" ? runtimeUi("  •  bonus boss +{v0}", { v0 }) : "",
    questionMode === "piege" ? runtimeUi("  •  bonus piège +{v0}", { v0 }) : "",
    runtimeUi(" = {v0} {v0|point|points} ({v1}s)", { v0: points, v1: withTenths(temps) }),
  ].join("");
}

/**
 * The order of the cases matters: an answer that is both timed out and null gets the text about
 * time, not the one about an invalid answer.
 */
function answerLine({ correct, timeout, reponseJoueur, reponseCorrecte }: AnswerResult): Fragment {
  const right = html`<strong class="is-right-text">${formatReponse(reponseCorrecte)}</strong>`;
  if (correct) return fill(runtimeUi("Bonne réponse : {v0}"), [right]);
  if (timeout) return fill(runtimeUi("Temps écoulé ! La réponse était {v0}"), [right]);
  if (reponseJoueur === null) return fill(runtimeUi("Réponse invalide. La réponse était {v0}"), [right]);
  const given = html`<span class="is-wrong-text">${formatReponse(reponseJoueur)}</span>`;
  // The slots are filled by their digit, not by their position, so a translation may put {v1}
  // before {v0}.
  return fill(runtimeUi("Ta réponse : {v0}  •  Bonne réponse : {v1}"), [given, right]);
}

/** Inserts markup into the open slots of a translated text. */
const fill = (text: string, values: readonly Markup[]): Fragment =>
  text.split(/\{v(\d)\}/).map((part, i) => (i % 2 ? values[Number(part)] : part));

/** The explanation after a wrong calculation. It is not shown in exams, nor when players compete at the same time. */
function hintFor({ correct, reponseJoueur, question, reponseCorrecte }: AnswerResult): string {
  const competing = isExamMode() || gameRules().competes;
  // A null answer gets no method, since there is no wrong calculation to explain. The empty string
  // removes both the panel and the spoken method.
  return correct || competing || reponseJoueur === null ? "" : genererExplicationReponse(question, reponseCorrecte);
}

/**
 * `prepareMascot` loads a picture for each name here, and `mascotFor` chooses among them.
 */
const FACES = ["happy", "celebrate", "thinking", "sad"] as const;
type Face = (typeof FACES)[number];

/** The faces of the player's mascot, or nothing if it is hidden. */
let fox: Partial<Record<Face, HTMLImageElement>> = {};

/** Loads the pictures at the start of a game, so that they are there with the first feedback. */
export function prepareMascot(): void {
  // Emptied before the setting is read, so that a mascot hidden since the last game does not
  // appear again.
  fox = {};
  if (viewData().settings.mascotHidden) return;
  for (const face of FACES) {
    fox[face] = new Image();
    // Setting `src` starts the download, and keeping the image in `fox` holds on to it until the
    // next game.
    fox[face].src = mascotPicture(face);
  }
}

function mascotFor({ correct, timeout }: AnswerResult): Markup | undefined {
  // A combo of 5 or more celebrates. After a wrong answer, a timeout gets the thinking face and
  // anything else the sad one.
  const face = correct ? (state.combo >= 5 ? "celebrate" : "happy") : timeout ? "thinking" : "sad";
  return (
    fox[face] &&
    html`<img class="feedback-mascot" src="${fox[face].src}" width="264" height="276" alt="" decoding="sync">`
  );
}

/** Elements that handle Enter themselves. */
export const OWN_ENTER =
  ".tfx-rail, .tfx-topbar, dialog, [role='dialog'], a, button, input, textarea, select, [contenteditable='true']";

/**
 * Keeps a single handler in `live.keyHandler`: the old one is removed before the new one is
 * stored, since afterwards its reference would be lost.
 */
function goOnWithEnter(goOn: () => unknown): void {
  removeKeyHandler();
  live.keyHandler = (event) => {
    // A held key repeats, so the Enter that sent the answer could otherwise skip this screen. The
    // key code 229 marks input that an input method is still processing.
    if (event.key !== "Enter" || event.repeat || event.isComposing || event.keyCode === 229) return;
    // The focused heading is not in `OWN_ENTER`, so Enter on it is handled here. On a button, the
    // browser's own click would otherwise come on top of this one.
    if (event.target instanceof Element && event.target.closest(OWN_ENTER)) return;
    event.preventDefault();
    event.stopPropagation();
    // Removed before going on: afterwards, this call could remove the handler that the next screen
    // has just set.
    removeKeyHandler();
    goOn();
  };
  document.addEventListener("keydown", live.keyHandler);
}
