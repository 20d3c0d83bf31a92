// One standard question of an operation at the game's level.

import { getOperationsForLevel, isNiveau, isOperationAllowedForLevel } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { pick } from "../../core/random.ts";
import { genBasicOperation } from "./basic-operations.ts";
import { genDerivee, genLogExp } from "./calculus.ts";
import { genCascade, genTrou } from "./cascade.ts";
import { genComplement, genDoublesMoities, genOrdreGrandeur } from "./complements.ts";
import { genDecimale } from "./decimals.ts";
import { genDurees } from "./durations.ts";
import { genFraction } from "./fractions.ts";
import { genPythagore, genThales, genTrigo } from "./geometry.ts";
import { classicDifficultyBonus } from "./level-draws.ts";
import { genPuissance } from "./powers.ts";
import { formatFractionHtml } from "./question-layout.ts";

const GENERATORS: Readonly<Record<string, (bonus: number) => Question>> = {
  addition: (bonus) => genBasicOperation("addition", bonus),
  soustraction: (bonus) => genBasicOperation("soustraction", bonus),
  multiplication: (bonus) => genBasicOperation("multiplication", bonus),
  division: (bonus) => genBasicOperation("division", bonus),
  puissance: genPuissance,
  cascade: genCascade,
  complement: genComplement,
  double_moitie: genDoublesMoities,
  ordre_grandeur: genOrdreGrandeur,
  trou: genTrou,
  fraction: (bonus) => formatFractionHtml(genFraction(bonus)),
  decimale: genDecimale,
  durees: genDurees,
  pythagore: genPythagore,
  thales: genThales,
  derivee: genDerivee,
  logexp: genLogExp,
  trigo: genTrigo,
};

/** What a mixed game draws from. */
export function classicOperationPool(): string[] {
  const left = state.niveau === "ce1" ? ["melange", "multiplication", "division"] : ["melange"];
  return getOperationsForLevel(state.niveau)
    .map(({ id }) => id)
    .filter((id) => !left.includes(id));
}

/** An operation that the game's level does not know becomes an addition. */
export function genererQuestionStandard(requestedOperation: string | null, bonus: unknown): Question {
  const { niveau } = state;
  if (!isNiveau(niveau)) throw new RangeError("Niveau scolaire inconnu");
  const allowed = isOperationAllowedForLevel(requestedOperation, niveau) ? requestedOperation! : "addition";
  const operation = allowed === "melange" ? pick(classicOperationPool()) : allowed;
  return { ...GENERATORS[operation]!(classicDifficultyBonus(bonus)), operation, niveau };
}
