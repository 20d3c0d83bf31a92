// The markup of the question screen. The calculation is large and highlighted, everything else is small and at the edge.

import { IS_MOBILE_APP } from "../../core/device.ts";
import { gameRules, state } from "../../core/game-state.ts";
import { withTenths } from "../../core/language/answer-text.ts";
import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { renderUiIcon, renderUiLabel, renderUiLives } from "../../core/look/icons.ts";
import type { Question } from "../../core/question.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { canAnswerAloud, toggleVoiceCapture } from "../../core/screen/voice.ts";
import { isLongQuestion, lengthOnScreen, spelledOut, stepByStep, withPowers } from "../questions/question-layout.ts";
import { focusAnswer } from "./answer-field.ts";
import { isExamMode } from "./exam-rules.ts";
import { hasQuitButton, leftBy } from "./game-frame.ts";
import { methodAhead } from "./hints.ts";
import { quitterPartieSolo } from "./leave-replay.ts";
import { buildPowerupBarHTML } from "./powerups.ts";
import {
  getComboMultiplier,
  getQuestionTimeLimit,
  hasCombo,
  hasGameClock,
  isTimedQuestion,
} from "./question-clocks.ts";

/** Null if the number of questions does not end the game. */
export const knownLength = (): number | null => (hasGameClock() ? null : state.totalQuestions);

/**
 * `view` is the question in the player's language, while `state` holds the French one. `state`
 * must be filled before the call, because the hint, the missing end and the keyboard are taken
 * from it. Other modules find the clock, the power-up bar, the reveal hint and the answer field by
 * their ids, and several of them silently do nothing if an id is absent.
 */
export function renderQuestion(view: Question, validate: () => unknown): Markup {
  const calm = state.style === "calme";
  const { questionNum: v0 } = state;
  const v1 = knownLength();
  const step = v1 === null ? runtimeUi("Question {v0}", { v0 }) : runtimeUi("Question {v0} / {v1}", { v0, v1 });
  // The steps must stay in descending order, because `find` takes the first one that is reached. A
  // combo of 12 gives 10; in ascending order it would stop at 5. Below 5 and in an exam the value
  // is empty.
  const combo = (!isExamMode() && [20, 10, 5].find((from) => state.combo >= from)) || "";
  return html`<section class="game-shell tfx-game-screen" data-combo="${combo}" ${leftBy()}>
${gameRules().above?.()}
<div class="game-head">${quitControl()}<h1 class="game-step num">${step}</h1>${
    IS_MOBILE_APP && state.questionMode === "boss" && renderUiIcon("crown", { label: runtimeUi("Question spéciale") })
  }
${state.style === "vies" && renderUiLives(state.vies, 3)}
${!calm && state.bossQuestions > 0 && html`<span class="boss-count num">${runtimeUi("{won}/{count} boss", { won: state.bossReussies, count: state.bossQuestions })}</span>`}
${!calm && html`<span class="score-line">${runtimeUi("Score : {v0}", { v0: state.score })}</span>`}
${v1 !== null && progress(step, v1)}</div>
<p class="game-context">${context()}${microphone()}</p>
${gameRules().goal?.()}
<div class="question-box" data-mode="${LOOKS[state.questionMode] ?? ""}">
${isTimedQuestion() && clock()}
${view.specialLabel && html`<p class="question-said"><strong>${renderUiLabel(view.specialLabel)}</strong><span>${renderUiLabel(view.specialHint)}</span></p>`}
${revisionHint()}
${hasCombo() && state.combo >= 2 && comboBadge()}
<div class="powerups" id="powerupBar">${buildPowerupBarHTML()}</div>
<p class="reveal-hint num" id="revealHint" hidden></p>
${calculation(view)}
<div class="answer-row"><label for="answerInput">${runtimeUi("Ta réponse")}</label>${answerField(view)}${
    !IS_MOBILE_APP &&
    html`<button type="button" class="validate-btn" ${uiActionAttrs(validate)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`
  }</div>
<p class="voice-status" id="voiceStatus" role="status"></p>
${buildNumpad("answerInput", validate)}
</div></section>`;
}

/**
 * A question mode without an entry here gets an empty `data-mode`.
 */
const LOOKS: Readonly<Record<string, string>> = {
  bonus: "bonus",
  loot: "bonus",
  piege: "trap",
  boss: "special",
  miroir: "special",
  story: "story",
};

function quitControl(): Markup | false {
  if (!hasQuitButton()) return false;
  // If the rules of the game give only a title, it also serves as the label.
  const { title, label = title } = gameRules().quitButton || {
    title: runtimeUi("Quitter"),
    label: runtimeUi("Quitter la partie"),
  };
  // A running activity can bring its own way to leave. Otherwise the game is left like a solo
  // game.
  const leave = state.activity?.leave ?? quitterPartieSolo;
  return html`<button type="button" class="icon-btn" title="${title}" aria-label="${label}" ${uiActionAttrs(leave)}>${renderUiIcon("close")}</button>`;
}

function progress(label: string, of: number): Markup {
  // The question on the screen is not done yet: at question 3 of 10 the bar shows 2, which is 20%.
  const done = state.questionNum - 1;
  return html`<div class="tally" role="progressbar" aria-label="${label}" aria-valuemin="0" aria-valuemax="${of}" aria-valuenow="${done}" style="--of:${of}"><span style="inline-size:${(done / of) * 100}%"></span></div>`;
}

function context(): string {
  const parts = [getLevelLabel(state.niveau), getOperationLabel(state.operation), getStyleLabel(state.style)];
  if (state.negatifs) parts.push(runtimeUi("Négatifs"));
  return parts.join(" • ");
}

function microphone(): Markup {
  const label = runtimeUi("Répondre à voix haute");
  return html`<button type="button" class="icon-btn" id="voiceButton" ${!canAnswerAloud() && "hidden"} title="${label}" aria-label="${label}" ${uiActionAttrs(answerAloud)}>${renderUiIcon("mic")}</button>`;
}

function answerAloud(): unknown {
  focusAnswer();
  return toggleVoiceCapture();
}

/**
 * The texts stand in a last child of their own, because the clock functions overwrite the last
 * child and would otherwise remove the icon. The game's clock starts empty and is filled by
 * `updateGlobalTimer`. The question's clock starts with its full limit.
 */
const clock = (): Markup => html`<div class="clock">
${hasGameClock() && html`<span id="globalTimer">${renderUiIcon("clock")} <span></span></span>`}
<div class="bar"><span id="timerBar"></span></div>
<span id="timer">${renderUiIcon("timer")} <span>${withTenths(getQuestionTimeLimit())}s</span></span>
</div>`;

function comboBadge(): Markup {
  const { combo } = state;
  // The factor is only named from a combo of 5. Smaller combos show just their count.
  const label =
    combo < 5
      ? runtimeUi("Combo x{combo}", { combo })
      : runtimeUi("Combo x{combo} (x{factor})", { combo, factor: getComboMultiplier() });
  return html`<span class="combo-badge">${renderUiIcon("flame")}${label}</span>`;
}

/** In a revision, the method is shown before the answer, without the result. */
function revisionHint(): Markup | "" {
  // The method is looked up with the French text and the answer from `state`, not with the
  // translated question.
  const hint = state._retryMode && methodAhead(state.questionTexte, state.reponseCorrecte);
  if (!hint) return "";
  return html`<div class="question-said method"><span class="panel-kicker">${renderUiLabel(t("v046_hint_kicker"))}</span><p class="num">${stepByStep(hint)}</p></div>`;
}

/**
 * Draws either the prepared markup of the question or its plain text. In both cases the length and
 * the spoken version come from the same completed text, so "7 × 8" is measured and read with its
 * equals sign and question mark.
 */
function calculation({ html: drawn, texte }: Question): Markup {
  // The French wording decides, because a translation may use another question mark. The Chinese
  // "？" would not be found, and a second "= ?" would be added.
  const missing = missingEnd(state.questionTexte);
  const text = spelledOut([texte, ...missing].join("  "));
  const length = lengthOnScreen(text);
  const said = spokenMaths(text);
  const name = said !== text && html`aria-label="${said}"`;
  if (drawn) {
    const sentence = isLongQuestion(text) && !drawn.includes("is-long");
    // The drawing is hidden from screen readers and the heading carries the spoken text instead.
    // Read as plain text, the parts of a fraction would run together.
    return html`<div class="question-text ${sentence && "is-long"}" role="heading" aria-level="2" aria-label="${said}" style="--len:${length}"><div aria-hidden="true">${trusted(completed(drawn, missing))}</div></div>`;
  }
  if (isLongQuestion(text)) return html`<h2 class="question-text is-long" ${name}>${maths(inLines(text))}</h2>`;
  // A short question with a comma also gets its line breaks controlled, since it may hold two
  // formulas.
  return html`<h2 class="question-text" ${name} style="--len:${length}">${maths(text.includes(", ") ? inLines(text) : text)}</h2>`;
}

/** Prevents line breaks inside "AB = 6 cm" and before a colon. Two formulas are only separated after their comma. */
function inLines(text: string): string {
  // With a comma, the spaces around the signs become non-breaking too. In "f(x) = 2x³ + 4x, f′(2)
  // = ?" only the space after the comma remains ordinary once both replacements are done.
  const formulas = text.includes(", ") ? text.replace(/ (?=[+−×÷])|([+−×÷]) /g, "$1\u00a0") : text;
  // Groups that did not match are inserted as empty text, so one replacement serves all four
  // cases. In "1 h 32 min + 3 h 11 min = 4 h ? min" a line can still break on both sides of the
  // plus and before the last "min".
  return formulas.replace(/ +(?=[=:?%[(])|(=) +|(\d) (?=\p{L})|(\bh) /gu, "$1$2$3\u00a0");
}

/**
 * What a calculation such as "7 × 8" or "1/2 + 1/2 =" lacks to show the place of the answer. Other questions contain it
 * themselves, also in their translations.
 */
function missingEnd(french: string): string[] {
  if (french.includes("?")) return [];
  return french.endsWith("=") ? ["?"] : ["=", "?"];
}

/**
 * Adds the missing end to a drawn calculation. Column sums already contain the place of the answer, products of fractions do
 * not.
 */
function completed(drawn: string, missing: readonly string[]): string {
  // The end is added only if the drawing has no question mark yet, even when the wording lacks
  // one.
  const end = drawn.includes("?") ? "" : missing.map((sign) => `<span class="frac-op">${sign}</span>`).join("");
  // The order matters: the end goes inside the last closing `div`, and only then is a question
  // mark standing alone in its element highlighted, so that an added one is included. A drawing
  // that does not finish with `</div>` gets no end. Last, a hyphen between a tag and a digit
  // becomes a real minus sign, so ">-3" turns into ">−3".
  return drawn
    .replace(/(<\/div>)$/, `${end}$1`)
    .replaceAll(">?<", '><span class="unknown">?</span><')
    .replace(/>-(?=\d)/g, ">−");
}

const maths = (text: string): Markup => withPowers(text, withSigns);

/**
 * Draws the signs between numbers less prominently and highlights the unknown. The sign of a negative number stays with its
 * number.
 */
const withSigns = (text: string): Markup[] =>
  text
    .split(/([+−×÷=](?=\s)|\?)/)
    .map((part, i) => (i % 2 ? html`<span class="${part === "?" ? "unknown" : "op"}">${part}</span>` : html`${part}`));

/**
 * A fraction as answer gets the full text keyboard, a decimal number one with a separator,
 * everything else plain digits. In the mobile app this choice has no effect: the field is
 * read-only and the page's own keypad fills it.
 */
function answerField({ texte }: Question): Markup {
  const keyboard = state.reponseFracDen ? "text" : state._isDecimal ? "decimal" : "numeric";
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="${keyboard}"`;
  // The label repeats the question, so a screen reader can say it when the field receives the
  // focus.
  return html`<input class="form-input answer-input" id="answerInput" type="text" placeholder=" " aria-label="${runtimeUi("Ta réponse")} · ${spokenMaths(spelledOut(texte))}" autocomplete="off" autocapitalize="off" autocorrect="off" spellcheck="false" enterkeyhint="done" ${typing}>`;
}
