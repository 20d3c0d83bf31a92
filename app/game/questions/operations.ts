// Makes a standard question for an operation at the game's level.

import {
  getOperationsForLevel,
  isNiveau,
  isOperationAllowedForLevel,
  type Operation,
} from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { pick } from "../../core/random.ts";
import { drawOther } from "../../rules/draws.ts";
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

/**
 * The type requires an entry for each operation except "melange", which has to be resolved to a
 * real one before the lookup. Generators without a parameter, such as genPuissance, fit as well
 * and ignore the bonus.
 */
const GENERATORS: Readonly<Record<Exclude<Operation, "melange">, (bonus: number) => Question>> = {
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

/** The operations of a mixed game. */
export function classicOperationPool(): (keyof typeof GENERATORS)[] {
  // This keeps the two operations out of the mixed draw only. A direct request for one of them
  // does not pass through here.
  const left: Operation[] = state.niveau === "ce1" ? ["multiplication", "division"] : [];
  return getOperationsForLevel(state.niveau).flatMap(({ id }) => (id === "melange" || left.includes(id) ? [] : [id]));
}

/**
 * An operation that the game's level does not have becomes an addition. Questions already asked in this game are avoided as
 * long as there are others.
 */
export function genererQuestionStandard(requestedOperation: Operation | null, bonus: unknown): Question {
  const { niveau, resultats } = state;
  // The check must come first: currentLevel would treat an unknown level as concours and quietly
  // make questions that are far too hard.
  if (!isNiveau(niveau)) throw new RangeError("Niveau scolaire inconnu");
  const allowed = isOperationAllowedForLevel(requestedOperation, niveau) ? requestedOperation : "addition";
  const draw = (): Question => {
    // The pick is inside draw, so in a mixed game a new attempt after a repeated question may also
    // change the operation.
    const operation = allowed === "melange" ? pick(classicOperationPool()) : allowed;
    // The two fields come after the spread so that they win over fields of the same name. The
    // question carries the operation really used, such as "addition", and not "melange".
    return { ...GENERATORS[operation](classicDifficultyBonus(bonus)), operation, niveau };
  };
  // Questions are compared by their text alone, so the same operation with other numbers counts as
  // a new question.
  return drawOther(
    resultats.map(({ question }) => question),
    draw,
    ({ texte }) => texte,
  );
}
