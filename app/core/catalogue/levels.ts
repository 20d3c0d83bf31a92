import { placeOnScale } from "../record/level-scale.ts";
import { collectionCounter, sectionOf, type UnknownRecord } from "../record/record-shapes.ts";
import { ExperienceLedger } from "../record/xp-ledger.ts";

export interface LevelInfo {
  level: number;
  /** Experience gained since this level was reached. */
  currentXp: number;
  /** Experience needed from this level to the next. */
  nextLevelXp: number;
  title: string;
  progressPct: number;
}

const TITLES: readonly (readonly [fromLevel: number, title: string])[] = [
  [50, "Élu des nombres"],
  [40, "Titan"],
  [30, "Légende"],
  [25, "Virtuose"],
  [22, "Grand maître"],
  [19, "Maître"],
  [16, "Expert mental"],
  [13, "Champion"],
  [10, "Stratège"],
  [7, "Fusée"],
  [4, "Apprenti"],
  [1, "Novice"],
];

const numberOr0 = (value: unknown): number => {
  const number = Number(value);
  return Number.isFinite(number) ? number : 0;
};

export function getLevelInfo(total: unknown): LevelInfo {
  const { level, rest, cost } = placeOnScale(Math.max(numberOr0(total), 0));
  const title = TITLES.find(([fromLevel]) => level >= fromLevel)![1];
  return { level, currentXp: rest, nextLevelXp: cost, title, progressPct: Math.round((rest / cost) * 100) };
}

/** The experience that one finished game earns. */
export function computeXpGain(game: UnknownRecord): number {
  const [correctes, total, score] = [numberOr0(game.correctes), numberOr0(game.total), numberOr0(game.score)];
  // Activities count points on different scales, some in hundreds.
  const counted = game.activityId ? Math.min(score, 20 * Math.max(total, 0)) : score;
  return (
    10 +
    2 * correctes +
    Math.round(counted / 10) +
    (numberOr0(game.meilleurCombo) >= 5 ? 5 : 0) +
    (numberOr0(game.miroirReussies) > 0 ? 5 : 0) +
    8 * numberOr0(game.bossReussies) +
    (total > 0 && correctes / total >= 0.8 ? 10 : 0) +
    (game.classChallengeSuccess === true ? 15 : 0) +
    (numberOr0(game.streakDays) >= 3 ? 5 : 0)
  );
}

/**
 * The only function that adds experience to the record. The caller saves the record together with everything else that the gain
 * brings.
 */
export function creditStoredExperience(
  record: UnknownRecord,
  amount: number,
  options: { id?: string; bonusKey?: string } = {},
): number {
  // The ledger throws for a gain that is too large, and the whole game would then not be saved.
  const most = Math.min(collectionCounter(amount), ExperienceLedger.MAX_DELTA);
  const credited = ExperienceLedger.credit(record, most, options);
  sectionOf(record, "stats").levelInfo = getLevelInfo(ExperienceLedger.getTotal(record));
  return credited;
}

/** For a bonus that comes with a game. If the ledger refuses the bonus, the game is still saved. */
export function creditStoredBonus(record: UnknownRecord, amount: number, bonusKey: string): number {
  try {
    return creditStoredExperience(record, amount, { bonusKey });
  } catch (error) {
    console.warn("[bonus]", error);
    return 0;
  }
}
