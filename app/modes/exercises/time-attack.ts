import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { chance, type Draw, drawOne } from "../../rules/draws.ts";

export interface TimeAttackQuestion {
  texte: string;
  answer: number;
}

/** `bonus` grows with every third question, and the numbers with it. */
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
      const b = draw(1, Math.min(a - 1, addMax / 2 + bonus));
      return question(a, "−", b, a - b);
    }
    case "×": {
      const a = draw(2, Math.min(mulMax, 9) + Math.min(bonus, 5));
      const b = draw(2, Math.min(mulMax, 9) + Math.min(bonus, 3));
      return question(a, "×", b, a * b);
    }
    case "÷": {
      const divisor = draw(2, Math.min(divMax, 9) + Math.min(bonus, 3));
      const answer = draw(2, 12 + Math.min(bonus, 5));
      return question(divisor * answer, "÷", divisor, answer);
    }
  }
}
