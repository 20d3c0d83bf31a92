// The rules of a fusion expedition: its numbers, operations and targets, and the rule of each guardian.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { isCount } from "../../core/record/record-shapes.ts";

/** The typographic signs, as players see them and as saved expeditions contain them. */
export type FusionOperation = "+" | "−" | "×" | "÷";
type FusionDifficulty = "decouverte" | "defi";
type FusionMode = "strategie" | "entrainement";

interface FusionRuleSet {
  difficulty: FusionDifficulty;
  /** The number of moves in the whole expedition. */
  moves: number;
  lives: number;
  operations: FusionOperation[];
  /** The largest new tile during the first guardian. */
  baseMax: number;
  maxValue: number;
  /** The largest target for each guardian. */
  targetCaps: number[];
}

type Caps = readonly [number, number, number];
type Numbers = readonly [baseMax: number, maxValue: number, discovery: Caps, challenge: Caps];

const COLLEGE: Numbers = [20, 999, [50, 100, 200], [80, 160, 320]];
const LATER: Numbers = [20, 999, [60, 120, 240], [100, 200, 400]];
const NUMBERS = new Map<string, Numbers>([
  ["ce1", [9, 20, [10, 15, 20], [15, 20, 20]]],
  ["ce2", [10, 200, [20, 30, 50], [30, 50, 80]]],
  ["cm1", [12, 200, [30, 60, 100], [50, 80, 120]]],
  ["cm2", [12, 200, [40, 80, 120], [60, 120, 180]]],
  ["6eme", COLLEGE],
  ["5eme", COLLEGE],
  ["4eme", COLLEGE],
  ["3eme", COLLEGE],
]);

export function fusionRules(level: string, difficulty: unknown = "decouverte"): FusionRuleSet {
  const [baseMax, maxValue, discovery, challenge] = NUMBERS.get(level) ?? LATER;
  const operations: FusionOperation[] = level === "ce1" ? ["+", "−"] : ["+", "−", "×", "÷"];
  const numbers = { operations, baseMax, maxValue };
  return difficulty === "defi"
    ? { difficulty, moves: 18, lives: 3, ...numbers, targetCaps: [...challenge] }
    : { difficulty: "decouverte", moves: 24, lives: 5, ...numbers, targetCaps: [...discovery] };
}

/** Null when the game cannot show the result: negative, fractional or too large numbers. */
export function fusionCalculate(left: unknown, operation: string, right: unknown, maxValue = 999): number | null {
  if (!isCount(left, maxValue) || !isCount(right, maxValue)) return null;
  const result =
    operation === "+"
      ? left + right
      : operation === "−"
        ? left - right
        : operation === "×"
          ? left * right
          : operation === "÷" && right > 0
            ? left / right
            : null;
  return isCount(result, maxValue) ? result : null;
}

export interface FusionMove {
  /** The indexes of the two cells. The result is placed in the left one. */
  left: number;
  right: number;
  operation: FusionOperation;
  value: number;
}

/** The 16 cells row by row; null for an empty one. */
export type FusionBoard = (number | null)[];

interface FusionPowers {
  clear: number;
  replace: number;
  shield: number;
}

export interface FusionSession {
  id: string;
  _learningProgressId: string;
  niveau: string;
  difficulty: FusionDifficulty;
  companionId: string;
  rules: FusionRuleSet;
  style: "calme";
  mode: FusionMode;
  board: FusionBoard;
  /** Whether each cell contains the result of an earlier fusion. */
  preparedTiles: boolean[];
  /** The operation of the last attack on the current guardian. */
  lastAttackOperation?: FusionOperation;
  movesLeft: number;
  lives: number;
  /** The index of the guardian: 0, 1 or 2. */
  phase: number;
  phaseHits: number;
  hits: number;
  /** A guardian is defeated, and the player chooses a power. */
  phaseChoice: boolean;
  combo: number;
  bestStreak: number;
  correctes: number;
  answeredCount: number;
  errors: number;
  score: number;
  /** At most two cells, in the order chosen. */
  selected: number[];
  operation: FusionOperation;
  target: number;
  powers: FusionPowers;
  shielded: boolean;
  /** The chosen power, until the player selects its tile. */
  powerMode?: "clear" | "replace";
  /** Whether a hint was used in the expedition, and for the current target. */
  assisted: boolean;
  targetAssisted: boolean;
  hint?: FusionMove;
  message: string;
  /** Shown once, after the message. */
  repairNotice?: string;
}

export const fusionMode = (session?: Pick<FusionSession, "mode"> | null): FusionMode =>
  session?.mode === "strategie" ? "strategie" : "entrainement";

type Guarded = Pick<FusionSession, "mode" | "phase">;

export const fusionGuardianRule = (session: Guarded): "libre" | "chaine" | "alternance" =>
  fusionMode(session) === "strategie"
    ? ((["libre", "chaine", "alternance"] as const)[session.phase] ?? "libre")
    : "libre";

/** The rule restricts attacks only. Any tile may be prepared. */
export function fusionAttackAllowed(
  session: Guarded & Pick<FusionSession, "preparedTiles" | "lastAttackOperation">,
  { left, right, operation }: Pick<FusionMove, "left" | "right" | "operation">,
): boolean {
  const rule = fusionGuardianRule(session);
  if (rule === "chaine") return Boolean(session.preparedTiles[left] || session.preparedTiles[right]);
  return rule === "libre" || operation !== session.lastAttackOperation;
}

const GUARDIAN_TEXTS = {
  chaine: () => runtimeUi("Préparez une tuile avec une première fusion, puis utilisez-la pour atteindre la cible."),
  alternance: () => runtimeUi("Changez d’opération entre deux attaques. Les fusions de préparation restent libres."),
  libre: () => runtimeUi("Atteignez trois cibles avec les combinaisons de votre choix."),
};

export const fusionGuardianDescription = (session: Guarded): string => GUARDIAN_TEXTS[fusionGuardianRule(session)]();

export function fusionTargetLimit({ phase, rules }: Pick<FusionSession, "phase" | "rules">): number {
  const guardian = Number.isInteger(phase) ? Math.min(Math.max(phase, 0), 2) : 0;
  return rules.targetCaps[guardian] || rules.maxValue;
}
