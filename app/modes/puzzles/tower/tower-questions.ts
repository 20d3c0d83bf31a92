/*
 * Draws a calculation that suits the level and explains its solution. The numbers are chosen so
 * that subtractions stay above zero and divisions leave no remainder. Chance comes in through
 * `draw`, so a caller can supply its own source.
 */
import { NIVEAUX, type Niveau } from "../../../core/catalogue/tables.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { chance, type Draw, drawOne } from "../../../rules/draws.ts";

export interface TowerQuestion {
  texte: string;
  reponse: number;
  /** In a division, `a` is the dividend and `b` the divisor. */
  a: number;
  b: number;
  /**
   * The minus is the sign “−”, not a hyphen; the comparisons below rely on these exact characters.
   */
  op: "+" | "−" | "×" | "÷";
}

export function genererQuestionTour(niveau: Niveau, draw: Draw = chance): TowerQuestion {
  const { addMax, mulMin, mulMax, divMax } = NIVEAUX[niveau];
  const op = drawOne(draw, niveau === "ce1" ? (["+", "−"] as const) : (["+", "−", "×", "÷"] as const));
  const question = (a: number, b: number, reponse: number) => ({ texte: `${a} ${op} ${b}`, reponse, a, b, op });
  if (op === "÷") {
    // Built backwards from the result: divisor 6 and quotient 7 give 42 ÷ 6.
    const divisor = draw(2, divMax);
    const quotient = draw(2, 10);
    return question(divisor * quotient, divisor, quotient);
  }
  if (op === "×") {
    const [a, b] = [draw(mulMin, mulMax), draw(2, 10)];
    return question(a, b, a * b);
  }
  if (op === "−") {
    // Starting at 2 leaves room for a `b` of at least 1 that is smaller than `a`.
    const a = draw(2, Math.min(addMax, 30));
    const b = draw(1, a - 1);
    return question(a, b, a - b);
  }
  const [a, b] = [draw(1, addMax), draw(1, Math.min(addMax, 20))];
  return question(a, b, a + b);
}

/** Explains how the question is solved. */
export function getTourExplanation({ a, b, op, reponse: r }: TowerQuestion): string {
  const values = { v0: a, v1: b, v2: r };
  if (op === "−") return runtimeUi("{v0} − {v1} = {v2}. Pour vérifier, {v2} + {v1} = {v0}.", values);
  if (op === "×") return runtimeUi("{v0} × {v1} = {v2}. Cela fait {v1} {v1|groupe|groupes} de {v0}.", values);
  if (op === "÷") return runtimeUi("{v0} ÷ {v1} = {v2}, car {v1} × {v2} = {v0}.", values);
  // For 34 + 17 this gives 10 and 7, hence 34 + 10 + 7 = 44 + 7 = 51.
  const units = b % 10;
  const tens = b - units;
  // Numbers such as 20 or 7 cannot be split into tens and units.
  if (tens && units) return `${a} + ${b} = ${a} + ${tens} + ${units} = ${a + tens} + ${units} = ${r}.`;
  return runtimeUi("On part de {v0} et on ajoute {v1} : {v2} + {v3} = {v4}.", { v0: a, v1: b, v2: a, v3: b, v4: r });
}
