// The questions of one table of one operation.
import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Question } from "../../core/question.ts";
import { shuffled } from "../../rules/draws.ts";

export interface TrainingOperation {
  id: "addition" | "multiplication" | "division";
  uiIcon: "plus" | "multiply" | "division";
  firstTable: number;
}

export const TRAINING_OPS: readonly TrainingOperation[] = [
  { id: "addition", uiIcon: "plus", firstTable: 1 },
  { id: "multiplication", uiIcon: "multiply", firstTable: 1 },
  { id: "division", uiIcon: "division", firstTable: 2 },
];

const LAST_TABLE = 20;

export const tablesOf = ({ firstTable }: TrainingOperation): number[] =>
  Array.from({ length: LAST_TABLE - firstTable + 1 }, (_, i) => firstTable + i);

/** The questions do not depend on the level, but time, points and records do. */
export function levelOfTable(table: number): Niveau {
  if (table <= 5) return "ce2";
  if (table <= 10) return "cm1";
  return table <= 15 ? "cm2" : "6eme";
}

/** The first calculations of a table, and the last one where there is space. */
export function getTablePreview(operation: TrainingOperation["id"], n: number): string {
  switch (operation) {
    case "addition":
      return `${n}+1, ${n}+2, ${n}+3… ${n}+10`;
    case "multiplication":
      return `${n}×1, ${n}×2, ${n}×3… ${n}×10`;
    case "division":
      return `${n}÷${n}, ${2 * n}÷${n}, ${3 * n}÷${n}…`;
  }
}

const TABLE = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];

/** Asks every calculation of a table once before any of them is repeated. */
export function tableQuestions(operation: TrainingOperation["id"], table: number): () => Question {
  let left: number[] = [];
  let last = 0;
  return () => {
    if (!left.length) left = shuffled(TABLE);
    // If the same question came twice in a row, the answer would seem to be ignored.
    if (left.at(-1) === last) left.reverse();
    last = left.pop()!;
    return tableQuestion(operation, table, last);
  };
}

function tableQuestion(operation: TrainingOperation["id"], table: number, k: number): Question {
  if (operation === "division") return { texte: `${table * k} ÷ ${table}`, reponse: k };
  const [a, b] = Math.random() < 0.5 ? [table, k] : [k, table];
  return operation === "addition" ? { texte: `${a} + ${b}`, reponse: a + b } : { texte: `${a} × ${b}`, reponse: a * b };
}
