/*
 * Sets the pace and the calculations of a race that gets harder. Time, level and size of the
 * numbers each follow from the question number or a bonus derived from it, so no function here
 * keeps any state. A style without its own pace uses the normal one.
 */
import { ADVANCED_MODE_LEVELS, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { chance, type Draw, drawOne } from "../../rules/draws.ts";

export interface TimeAttackQuestion {
  texte: string;
  answer: number;
}

/** The seconds for the first question, the reduction for each further question, and the minimum. */
const PACE = { normal: [15, 0.5, 5], endurant: [16, 0.4, 6], expert: [12, 0.7, 4] } as const;

export function paceOf(style: string): { first: number; less: number; least: number } {
  const [first, less, least] = PACE[style as keyof typeof PACE] ?? PACE.normal;
  return { first, less, least };
}

export function secondsFor(style: string, questionNum: number): number {
  const { first, less, least } = paceOf(style);
  // In the normal style, number 7 gets 15 − 3.5 = 11.5 seconds, and from number 20 on the minimum
  // of 5 applies.
  return Math.max(least, first - less * questionNum);
}

/** The race goes from level to level and stays at the last one. */
export function levelAfter(niveau: Niveau, style: string, questionNum: number): Niveau {
  // At question number 7 an expert has climbed two levels, the other styles one.
  const climbed = Math.floor(questionNum / (style === "expert" ? 3 : 5));
  return ADVANCED_MODE_LEVELS[ADVANCED_MODE_LEVELS.indexOf(niveau) + climbed] ?? ADVANCED_MODE_LEVELS.at(-1)!;
}

/** `bonus` increases after every third question and makes the numbers larger. */
export function genClmQuestion(niveau: Niveau, bonus: number, draw: Draw = chance): TimeAttackQuestion {
  const { addMax, mulMax, divMax } = NIVEAUX[niveau];
  const question = (a: number, sign: string, b: number, answer: number) => ({ texte: `${a} ${sign} ${b}`, answer });
  switch (drawOne(draw, ["+", "−", "×", "÷"] as const)) {
    case "+": {
      const a = draw(1 + bonus, addMax / 2 + 3 * bonus);
      const b = draw(1 + bonus, addMax / 2 + 3 * bonus);
      return question(a, "+", b, a + b);
    }
    case "−": {
      const a = draw(5 + bonus, addMax + 2 * bonus);
      // `b` stays below `a`, so the result is at least 1.
      const b = draw(1, Math.min(a - 1, addMax / 2 + bonus));
      return question(a, "−", b, a - b);
    }
    case "×": {
      // The bonus counts only up to 5 here and up to 3 for the second factor, so the factors never
      // exceed 14 and 12.
      const a = draw(2, Math.min(mulMax, 9) + Math.min(bonus, 5));
      const b = draw(2, Math.min(mulMax, 9) + Math.min(bonus, 3));
      return question(a, "×", b, a * b);
    }
    case "÷": {
      const divisor = draw(2, Math.min(divMax, 9) + Math.min(bonus, 3));
      // The result is drawn and the dividend built from it, so the division leaves no remainder:
      // divisor 7 and result 6 ask 42 ÷ 7.
      const answer = draw(2, 12 + Math.min(bonus, 5));
      return question(divisor * answer, "÷", divisor, answer);
    }
  }
}
