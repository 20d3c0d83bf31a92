// Games that several play on the same questions. Every client makes these by a generator that never changes, and the youngest
// may choose more operations by now than it has questions for.
import {
  getOperationsForLevel,
  isNiveau,
  knownOperation,
  LEVELS,
  type Niveau,
  OPERATION_FIRST_LEVEL,
  type Operation,
  type OperationDef,
  STYLES,
} from "./tables.ts";

/** Below these it asks what it asks the oldest, or nobody has met the operation. */
const FIRST_LEVEL: Readonly<Record<Operation, Niveau>> = {
  ...OPERATION_FIRST_LEVEL,
  multiplication: "ce2",
  division: "ce2",
  decimale: "6eme",
};

/** The level of the questions, when players of `niveau` open a round: the nearest one that has some. */
export function levelOfRound(niveau: string, operation: string | null): string {
  const asked = knownOperation(operation);
  if (!asked || !isNiveau(niveau)) return niveau;
  return LEVELS[Math.max(LEVELS.indexOf(niveau), LEVELS.indexOf(FIRST_LEVEL[asked]))]!;
}

/** What can be chosen for a round. Of logexp it knows the logarithms only, which Première has not met. */
export const operationsOfRound = (niveau: string): OperationDef[] =>
  getOperationsForLevel(isNiveau(niveau) ? niveau : "cm1").filter(({ id }) => id !== "logexp" || niveau !== "1ere");

/** What was chosen before, where that level has it. */
export const chosenForRound = (niveau: string, operation: string): Operation =>
  operationsOfRound(niveau).find(({ id }) => id === operation)?.id ?? "melange";

/** An examination is nobody's game but the teacher's own. Climbing takes a player from level to level, and a round has one. */
export const ROUND_STYLES: readonly string[] = Object.keys(STYLES).filter(
  (style) => style !== "examen" && style !== "ascension",
);

/** What was chosen before, where a round can have it. */
export const styleForRound = (style: string | null | undefined): string =>
  ROUND_STYLES.find((id) => id === style) ?? "normal";
