// What each activity must show for its result to count, and which of its facts are kept with it. Badges read those
// facts, so a value out of its range is dropped, never bent into it.
import { page } from "../../core/page.ts";
import "../neighbours.ts";

type Facts = Readonly<Record<string, unknown>>;
type Test = (value: unknown) => boolean;

const whole =
  (most: number, least = 0): Test =>
  (value) =>
    Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;
const oneOf =
  (...values: string[]): Test =>
  (value) =>
    values.includes(value as string);
const isFlag: Test = (value) => typeof value === "boolean";
const isFlagOrAbsent: Test = (value) => value === undefined || isFlag(value);
const isPlain: Test = (value) => ["string", "boolean", "number"].includes(typeof value);
const isTarget: Test = (value) => typeof value === "string" && /^[a-z][a-z\d_]{0,47}$/.test(value);

const A_LOT = 1_000_000;
const isForgeAction = oneOf("mine", "craft", "temper", "workshop", "expedition");

const COMMON: Readonly<Record<string, Test>> = Object.fromEntries(
  ["difficulty", "parcours", "zen", "practice", "assisted", "discovery", "size", "companionId"].map((name) => [
    name,
    isPlain,
  ]),
);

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
  // Nothing of the lesson itself: its content and solutions have no place in the history.
  trachtenberg: { lessonId: isPlain, multiplier: isPlain, digits: isPlain, assisted: isFlag, firstTry: isFlag },
};

export const keptFacts = (operation: string, facts: Facts): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(OWN[operation] ?? COMMON)
      .filter(([name, accepts]) => Object.hasOwn(facts, name) && accepts(facts[name]))
      .map(([name]) => [name, facts[name]]),
  );

/** Exercise series count only when they were done to the end, with the right length and a known subject. */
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
      return (
        completed === true &&
        isForgeAction(actionType) &&
        Math.floor(Number(total)) === (actionType === "expedition" ? 5 : 3)
      );
    default:
      return true;
  }
}

/** "times7" → 7; null for what is no lesson. */
export function learningTrachtenbergMultiplier(lessonId: unknown): number | null {
  const [, multiplier] = /^times([3-9]|11|12)$/.exec(typeof lessonId === "string" ? lessonId : "") ?? [];
  return multiplier ? Number(multiplier) : null;
}

/** Whether the academy offers this action on this target. */
function learningAcademyAction(actionType: unknown, targetId: unknown): boolean {
  const rules = page.AcademyRules;
  if (!rules || typeof targetId !== "string") return false;
  const finders = new Map<unknown, (id: unknown) => object | undefined>([
    ["mission", rules.mission],
    ["upgrade", rules.upgrade],
    ["mentor", rules.apprentice],
    ["research", rules.research],
    ["boss", rules.boss],
    ["order", rules.order],
    ["craft", rules.theoryRecipe],
  ]);
  return finders.get(actionType)?.(targetId) !== undefined;
}
