// The result of an exam: the number of right answers and the list of mistakes.

import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { foldedTable } from "../../game/results/results-details.ts";
import type { SeriesGame, SeriesSession } from "./series-game.ts";

/**
 * Takes questionNum as the total: 7 correct at question 10 gives 7/10.
 */
export const rightAnswers = ({ correctes, questionNum }: SeriesSession<unknown>): string =>
  unbroken(runtimeUi("Bonnes réponses : {correct}/{total}", { correct: correctes, total: questionNum }));

/**
 * The game's own written solution comes first. The plain answer, turned into text, is only used
 * when that is null or undefined.
 */
export const solutionOf = <Question>(game: SeriesGame<Question>, question: Question): string =>
  game.solution?.(question) ?? String(game.answer?.(question));

/** Only allows a line break at the comma of "X = 1, Y = 12". */
const withoutBreak = (text: string): string => text.replaceAll(" = ", "\u00a0=\u00a0");

/**
 * Returns false outside an exam or without mistakes, so the caller can put the result straight
 * into its markup. Each row shows the written form of the question if the game has one, and
 * otherwise the form used for reading it. An empty `given` means that no answer came in time, and
 * a labelled timer icon takes its place.
 */
export function examMistakes<Question>(game: SeriesGame<Question>, session: SeriesSession<Question>): Markup | false {
  const { missed, isExamen } = session;
  return (
    isExamen &&
    missed.length > 0 &&
    foldedTable(
      html`<details class="fold" open><summary>${renderUiLabel(_ti18nFormat(t("res_errors_detail"), { n: missed.length }))}</summary>`,
      ["#", runtimeUi("Question"), runtimeUi("Ta réponse"), runtimeUi("Bonne réponse")],
      missed.map(({ number, question, given }) => [
        number,
        game.written?.(question) ?? game.read(question, session),
        given
          ? html`<span class="is-wrong-text">${withoutBreak(given)}</span>`
          : renderUiIcon("timer", { label: runtimeUi("Temps écoulé") }),
        html`<strong class="is-right-text">${withoutBreak(solutionOf(game, question))}</strong>`,
      ]),
    )
  );
}
