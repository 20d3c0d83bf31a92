// The conditions for an activity's result to count, and the facts that are stored with it. Badges use these facts, so values
// outside their range are removed instead of being adjusted.
import { page } from "../../core/page.ts";
import "../neighbours.ts";

type Facts = Readonly<Record<string, unknown>>;
type Test = (value: unknown) => boolean;

/**
 * Both limits are inclusive. Nothing is converted, so `whole(5)` accepts 5 but refuses "5", 4.5
 * and NaN.
 */
const whole =
  (most: number, least = 0): Test =>
  (value) =>
    Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;
const oneOf =
  (...values: string[]): Test =>
  (value) =>
    values.includes(value as string);
const isFlag: Test = (value) => typeof value === "boolean";
/**
 * For conditions where a missing flag is acceptable but a value of another type is not.
 */
const isFlagOrAbsent: Test = (value) => value === undefined || isFlag(value);
/**
 * Keeps objects, arrays and null out of the stored facts.
 */
const isPlain: Test = (value) => ["string", "boolean", "number"].includes(typeof value);
/**
 * An id has 1 to 48 characters and starts with a lower-case letter.
 */
const isTarget: Test = (value) => typeof value === "string" && /^[a-z][a-z\d_]{0,47}$/.test(value);

const A_LOT = 1_000_000;
const isForgeAction = oneOf("mine", "craft", "temper", "workshop", "expedition");

/**
 * Used alone for activities without an entry in `OWN`, and spread into most of the entries there.
 */
const COMMON: Readonly<Record<string, Test>> = Object.fromEntries(
  ["difficulty", "parcours", "zen", "practice", "assisted", "discovery", "size", "companionId"].map((name) => [
    name,
    isPlain,
  ]),
);

/**
 * An entry replaces `COMMON` completely unless it spreads it. A fact that is missing from the
 * entry is not stored, so a badge that needs a new fact also needs a line here.
 */
const OWN: Readonly<Record<string, Readonly<Record<string, Test>>>> = {
  chiffres_croises: { ...COMMON, calculationLevel: oneOf("classique", "avance", "maitre") },
  sudoku: { ...COMMON, hintsUsed: whole(10_000) },
  fusion_glimmerkins: {
    ...COMMON,
    won: isFlag,
    guardiansDefeated: whole(3),
    mode: oneOf("strategie", "entrainement"),
  },
  conquete: { ...COMMON, won: isFlag, mode: oneOf("1v1", "2v2"), alignmentBonus: isFlag },
  forge_nombres: {
    ...COMMON,
    actionType: isForgeAction,
    targetId: isTarget,
    crafts: whole(A_LOT),
    expeditions: whole(A_LOT),
    workshopLevel: whole(9),
    completedCampaign: isFlag,
    firstTry: isFlag,
  },
  academie_savoirs: {
    ...COMMON,
    actionType: isPlain,
    targetId: isTarget,
    upgrades: whole(12),
    apprentices: whole(8),
    roomLevel: whole(5),
    missions: whole(A_LOT),
  },
  // Only these facts are stored, not the lesson's content or solutions.
  trachtenberg: { lessonId: isPlain, multiplier: isPlain, digits: isPlain, assisted: isFlag, firstTry: isFlag },
};

/**
 * Goes through the permitted names instead of the given facts, so unknown names are never copied.
 * For sudoku, `{ size: 4, hintsUsed: 0, grid: [1] }` keeps the first two. The operation must be a
 * known activity, which `recordSpecialGameResult` checks before it gets here.
 */
export const keptFacts = (operation: string, facts: Facts): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(OWN[operation] ?? COMMON)
      .filter(([name, accepts]) => Object.hasOwn(facts, name) && accepts(facts[name]))
      .map(([name]) => [name, facts[name]]),
  );

/** A series of exercises only counts if it is complete, has the right length and a known subject. */
export function obeysItsRules(
  {
    operation,
    total,
    correctes,
    completed,
  }: { operation: string; total: unknown; correctes?: unknown; completed?: unknown },
  facts: Facts,
): boolean {
  const { actionType, targetId, multiplier, assisted, firstTry } = facts;
  switch (operation) {
    case "trachtenberg":
      // The multiplier must belong to the lesson: "times7" needs the number 7. An unknown lesson
      // gives null, which a null multiplier would equal, hence the extra comparison. A first try
      // only counts with 5 correct answers and no help.
      return (
        completed === true &&
        total === 5 &&
        whole(5)(correctes) &&
        multiplier === learningTrachtenbergMultiplier(facts.lessonId) &&
        multiplier !== null &&
        whole(6, 1)(facts.digits) &&
        isFlagOrAbsent(assisted) &&
        isFlagOrAbsent(firstTry) &&
        (firstTry !== true || (correctes === 5 && assisted !== true))
      );
    case "academie_savoirs":
      return completed === true && total === 3 && whole(3)(correctes) && learningAcademyAction(actionType, targetId);
    case "forge_nombres":
      // The total is rounded down as in the saved record, so 3.9 counts as 3. An expedition needs
      // 5 exercises, the other actions 3.
      return (
        completed === true &&
        isForgeAction(actionType) &&
        Math.floor(Number(total)) === (actionType === "expedition" ? 5 : 3)
      );
    default:
      // Other activities have no extra conditions. The caller has already checked their id and
      // that the total is above 0.
      return true;
  }
}

/** Returns 7 for "times7", and null for an unknown lesson. */
export function learningTrachtenbergMultiplier(lessonId: unknown): number | null {
  // `exec` returns null if nothing matches, and the empty array then leaves `multiplier`
  // undefined. 10 is not in the pattern, so "times10" is unknown.
  const [, multiplier] = /^times([3-9]|11|12)$/.exec(typeof lessonId === "string" ? lessonId : "") ?? [];
  return multiplier ? Number(multiplier) : null;
}

/** Whether the academy has this action for this target. */
function learningAcademyAction(actionType: unknown, targetId: unknown): boolean {
  const rules = page.AcademyRules;
  if (!rules || typeof targetId !== "string") return false;
  // A map finds nothing for inherited names such as "toString", unlike a plain object. The finders
  // are called without their object, so they must not depend on `this`.
  const finders = new Map<unknown, (id: unknown) => object | undefined>([
    ["mission", rules.mission],
    ["upgrade", rules.upgrade],
    ["mentor", rules.apprentice],
    ["research", rules.research],
    ["boss", rules.boss],
    ["order", rules.order],
    ["craft", rules.theoryRecipe],
  ]);
  // An unknown action has no finder, so the optional call gives undefined and the result is
  // refused, just like an unknown target.
  return finders.get(actionType)?.(targetId) !== undefined;
}
