/*
 * Makes up the answers of a finished game, so that code which reads results can be tested without
 * playing.
 */
import type { AnswerResult } from "../../core/question.ts";

/** Answers to simple multiplications. `wrong` contains the positions of the errors, starting with 0. */
export const answers = (count: number, wrong: readonly number[] = []): AnswerResult[] =>
  Array.from({ length: count }, (_, i) => {
    // Positions start at 0 but `num` at 1: `answers(3, [1])` makes question 2, `3 × 3 = ?`, wrong,
    // with 1 given instead of 9.
    const correct = !wrong.includes(i);
    return {
      num: i + 1,
      question: `${i + 2} × 3 = ?`,
      questionHtml: "",
      operation: "multiplication",
      reponseFracDen: null,
      reponseAccept: null,
      isDecimal: false,
      reponseCorrecte: 3 * (i + 2),
      reponseJoueur: correct ? 3 * (i + 2) : 1,
      correct,
      temps: 4,
      points: correct ? 6 : 0,
      timeout: false,
      combo: 0,
      multiplier: 1,
      questionMode: "normal",
      miroirBonus: 0,
      bossBonus: 0,
    };
  });
