import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Draw } from "../draws.ts";

/** The operation under which the history counts an exercise. */
export type HistoryOperation =
  | "addition"
  | "soustraction"
  | "complement"
  | "double_moitie"
  | "multiplication"
  | "division"
  | "decimale"
  | "fraction"
  | "cascade"
  | "trou"
  | "puissance"
  | "pythagore"
  | "derivee"
  | "logexp";

/** The place of a story exercise, and the items that are counted there. */
export interface Scene {
  place: string;
  items: string;
}

export interface ExerciseKind<Key extends string = string> {
  keys: readonly Key[];
  operation: HistoryOperation;
  /** The order of the calls to `draw` must stay, because it decides the numbers. */
  draw(draw: Draw, level: Niveau): Record<Key, number>;
  /** Whether `draw` can give these whole numbers at that level. */
  accepts(operands: Record<Key, number>, level: Niveau): boolean;
  answer(operands: Record<Key, number>): number;
  /** The dividend and the divisor, when the exercise is a division. */
  division?(operands: Record<Key, number>): readonly [number, number];
  plain(operands: Record<Key, number>, scene: Scene): string;
  /** The exercise as a story. Without it, the story is the opening followed by the plain text. */
  story?(operands: Record<Key, number>, scene: Scene): string;
  opening?(operands: Record<Key, number>, scene: Scene): string;
  explain(operands: Record<Key, number>, answer: number): string;
}

/** Lets the operands of one kind be checked against its own keys. */
export const kind = <Key extends string>(rules: ExerciseKind<Key>): ExerciseKind => rules;

export const between = (value: number, min: number, max: number): boolean => value >= min && value <= max;

/** Whether a ÷ b is a whole number from min to max. */
export const sharesInto = (a: number, b: number, min: number, max: number): boolean =>
  a % b === 0 && between(a / b, min, max);

// The typographic minus is the operator; a negative number keeps the hyphen that players type.
/** As a further term: "+ 4" or "− 4". */
export const term = (value: number): string => `${value < 0 ? "−" : "+"} ${Math.abs(value)}`;
/** As a factor: "4" or "(-4)". */
export const factor = (value: number): string => (value < 0 ? `(${value})` : `${value}`);
export const withComma = (value: number): string => String(value).replace(".", ",");
