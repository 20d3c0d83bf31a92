// One table of one operation.
import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Question } from "../../core/question.ts";
import { rand } from "../../core/random.ts";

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

/** The questions are the same at every level; time, points and records go by it. */
export function levelOfTable(table: number): Niveau {
  if (table <= 5) return "ce2";
  if (table <= 10) return "cm1";
  return table <= 15 ? "cm2" : "6eme";
}

/** How a table begins and where it ends. */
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

export function genererQuestionEntrainement(operation: TrainingOperation["id"], table: number): Question {
  const k = rand(1, 10);
  if (operation === "division") return { texte: `${table * k} ÷ ${table}`, reponse: k };
  const [a, b] = Math.random() < 0.5 ? [table, k] : [k, table];
  return operation === "addition" ? { texte: `${a} + ${b}`, reponse: a + b } : { texte: `${a} × ${b}`, reponse: a * b };
}
