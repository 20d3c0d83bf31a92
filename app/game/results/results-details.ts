// The figures of a game and the list of its answers, which are folded at first.

import { state } from "../../core/game-state.ts";
import { formatReponse, withTenths } from "../../core/language/answer-text.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, renderUiLives } from "../../core/look/icons.ts";
import type { AnswerResult } from "../../core/question.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";
import { spelledOut, withPowers } from "../questions/question-layout.ts";
import type { PlayedGame } from "./played-game.ts";

/**
 * The id of the fold that holds all answers. It is exported so that other code can refer to the
 * same element.
 */
export const ALL_ANSWERS = "allAnswers";

const SPARKS = 12;

/**
 * Takes the labels, the percentage and the average from the described game, but the score and the
 * counters directly from `state`. It must therefore run while `state` still holds this game.
 */
export function renderMetrics({ pct, level, operation, style, seconds }: PlayedGame): Markup {
  // The style "calme" shows no combo, average time or fast answers, whatever was counted.
  const timed = state.style !== "calme";
  // `shown` is often a count. `Boolean` turns 0 or undefined into false, so the figure is left out
  // instead of a bare 0 being passed to the markup. Without the argument, the figure is shown.
  const figure = (label: string, value: Fragment, shown: unknown = true): Fragment =>
    Boolean(shown) && html`<div class="stat"><strong>${value}</strong><span>${label}</span></div>`;
  // `pct` is already rounded, so 43 right answers of 48 (89.58) count as 90 and get the sparks. A
  // combo is shown from 2 on.
  return html`<details class="fold results-metrics"><summary>${t("results")} · ${t("score")} & ${t("avgTime")}</summary><div>
${pct >= 90 && html`<div class="results-sparks" aria-hidden="true">${Array.from({ length: SPARKS }, (_, i) => html`<i style="--i:${i}">${renderUiIcon("sparkles")}</i>`)}</div>`}
<div class="stats num">
${figure(t("level"), level)}
${figure(t("operation"), operation)}
${figure(runtimeUi("Style"), style)}
${figure(t("score"), html`<b id="resultScore">${state.score}</b>`)}
${figure(t("bestCombo"), html`${renderUiIcon("flame")} ${state.meilleurCombo}`, timed && state.meilleurCombo >= 2)}
${figure(t("avgTime"), `${seconds}s`, timed)}
${figure(t("fastAnswers"), html`${renderUiIcon("bolt")} ${state.reponsesRapides}`, timed && state.reponsesRapides)}
${figure(t("mirrorsSucceeded"), html`${renderUiIcon("eye")} ${state.miroirReussies}/${state.miroirQuestions}`, state.miroirQuestions)}
${figure(runtimeUi("Boss battus"), html`${renderUiIcon("trophy")} ${state.bossReussies}/${state.bossQuestions}`, state.bossQuestions)}
${figure(t("res_lives_left"), renderUiLives(state.vies, 3), state.style === "vies")}
</div></div></details>`;
}

/**
 * Returns false for a game without errors, so there is no empty fold. The cells of each row must
 * keep the order of the five headings, because `foldedTable` matches them by position only.
 */
export const renderErrors = ({ errors }: PlayedGame): Markup | false =>
  errors.length > 0 &&
  foldedTable(
    html`<details class="fold"><summary>${renderUiLabel(_ti18nFormat(t("res_errors_detail"), { n: errors.length }))}</summary>`,
    ["#", runtimeUi("Question"), runtimeUi("Ta réponse"), runtimeUi("Bonne réponse"), runtimeUi("Temps")],
    errors.map((answer) => [
      answer.num,
      withPowers(spelledOut(presentClassicText(answer.question))),
      html`<span class="is-wrong-text">${givenAnswer(answer)}</span>`,
      html`<strong class="is-right-text">${formatReponse(answer.reponseCorrecte)}</strong>`,
      `${withTenths(answer.temps)}s`,
    ]),
  );

/**
 * Question modes without an entry, such as "normal", get no icon.
 */
const MODE_ICONS: Readonly<Record<string, string>> = { miroir: "eye", boss: "crown" };

/** An exam has no combos. Its list is printed alone, so it also contains the right answers. */
export const renderAnswers = ({ total, exam }: PlayedGame): Markup =>
  foldedTable(
    html`<details class="fold" id="${ALL_ANSWERS}"><summary>${renderUiLabel(_ti18nFormat(t("res_all_answers"), { n: total }))}</summary>`,
    [
      "#",
      t("res_question_col"),
      t("res_answer_col"),
      ...(exam ? [runtimeUi("Bonne réponse")] : []),
      t("res_result_col"),
      t("res_points_col"),
      ...(exam ? [] : [t("res_combo_col")]),
      t("res_time_col"),
    ],
    state.resultats.map((answer) => {
      // Undefined for a mode without an icon. The `&&` in the question cell then skips
      // `renderUiIcon`.
      const special = MODE_ICONS[answer.questionMode];
      // False for a right answer, so the cell exists but has no correction in it. It is only
      // placed in the row of an exam, at the same position as its heading. An exam gains this
      // column and loses the combo, so both lists have seven columns.
      const right = !answer.correct && html`<strong>${formatReponse(answer.reponseCorrecte)}</strong>`;
      return [
        answer.num,
        html`${special && renderUiIcon(special)} ${withPowers(spelledOut(presentClassicText(answer.question)))}`,
        givenAnswer(answer),
        ...(exam ? [right] : []),
        answer.correct
          ? html`<span class="is-right-text">${renderUiIcon("check", { label: runtimeUi("Correct") })}</span>`
          : html`<span class="is-wrong-text">${renderUiIcon("error", { label: runtimeUi("Incorrect") })}</span>`,
        answer.points > 0 ? html`<span class="is-right-text">+${answer.points}</span>` : "0",
        ...(exam ? [] : [answer.combo >= 2 ? `x${answer.combo}` : ""]),
        `${withTenths(answer.temps)}s`,
      ];
    }),
  );

/**
 * Compares with null instead of testing for a falsy value, because 0 is a real answer and must be
 * printed. Without an answer, the timer icon tells a question that ran out of time from one left
 * open, which gets a dash.
 */
function givenAnswer({ reponseJoueur, timeout }: AnswerResult): Fragment {
  if (reponseJoueur !== null) return formatReponse(reponseJoueur);
  return timeout ? renderUiIcon("timer", { label: runtimeUi("Temps écoulé") }) : "—";
}

/**
 * `opening` must contain a `<details>` that is still open, with its summary, because the closing
 * tag is written here. Each row needs as many cells as `head`; nothing fills up a short one.
 */
export const foldedTable = (opening: Markup, head: readonly string[], rows: readonly (readonly Fragment[])[]): Markup =>
  html`${opening}<div class="table-scroll"><table class="data-table num"><thead><tr>${head.map(
    (cell) => html`<th scope="col">${cell}</th>`,
  )}</tr></thead><tbody>${rows.map(
    (row) => html`<tr>${row.map((cell) => html`<td>${cell}</td>`)}</tr>`,
  )}</tbody></table></div></details>`;

/** The header of the printed exam. */
export function renderExamSheet({ level, operation, total, seconds, right, pct }: PlayedGame): Markup {
  // `||` also replaces an empty name, not only a missing one.
  const name = state._examConfig?.examName || runtimeUi("Élève");
  const date = formatDay(new Date());
  // The class `results-exam` is more than a style: the `ownsScreen` of the exam sheet activity
  // searches the markup for it to recognise its screen. If it is renamed here, it must be renamed
  // there too.
  return html`<section class="info-panel results-exam"><h2>${renderUiIcon("equation")} ${runtimeUi("Fiche d’examen")}</h2>
<p><strong>${name}</strong> — ${level} ${operation}</p>
<p class="num">${runtimeUi(
    "Date : {date} • {n} questions • {time}s/question en moyenne • Note : {correct}/{n} ({pct}%)",
    { date, n: total, time: seconds, correct: right, pct },
  )}</p></section>`;
}
