// Levels, operations and styles of rounds, in which several players get the same questions. All clients use a generator that
// never changes. The lowest levels now offer more operations than this generator has questions for.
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

/**
 * The first level for which the generator has suitable questions. Below it, the generator would ask what it asks the highest
 * level, or pupils do not know the operation yet.
 */
const FIRST_LEVEL: Readonly<Record<Operation, Niveau>> = {
  ...OPERATION_FIRST_LEVEL,
  multiplication: "ce2",
  division: "ce2",
  decimale: "6eme",
};

/**
 * The level from which the questions of a round come: `niveau`, or the nearest higher level with questions for the operation.
 */
export function levelOfRound(niveau: string, operation: string | null): string {
  const asked = knownOperation(operation);
  if (!asked || !isNiveau(niveau)) return niveau;
  return LEVELS[Math.max(LEVELS.indexOf(niveau), LEVELS.indexOf(FIRST_LEVEL[asked]))]!;
}

/**
 * The operations offered for a round. For "logexp" the generator only asks about logarithms, which are not taught in Première.
 */
export const operationsOfRound = (niveau: string): OperationDef[] =>
  getOperationsForLevel(isNiveau(niveau) ? niveau : "cm1").filter(({ id }) => id !== "logexp" || niveau !== "1ere");

/** The operation chosen before, if the level has it. */
export const chosenForRound = (niveau: string, operation: string): Operation =>
  operationsOfRound(niveau).find(({ id }) => id === operation)?.id ?? "melange";

/**
 * "examen" is only for a teacher's own class. "ascension" changes the level during the game, while a round has a single level.
 */
export const ROUND_STYLES: readonly string[] = Object.keys(STYLES).filter(
  (style) => style !== "examen" && style !== "ascension",
);

/** The style chosen before, if it is allowed in a round. */
export const styleForRound = (style: string | null | undefined): string =>
  ROUND_STYLES.find((id) => id === style) ?? "normal";
