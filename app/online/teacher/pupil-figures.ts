// What the games of a pupil say, in numbers that every screen and report of the teacher shares.
import { isNiveau, type Niveau } from "../../core/catalogue/tables.ts";
import { DAY_MS } from "../../core/durations.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { MASTERED } from "../../rules/mastery.ts";
import type { PupilProgress } from "../../rules/replies/class-replies.ts";

export type SyncedGame = Readonly<Record<string, unknown>>;

/** Pages of different ages count right answers under different names; none right is an answer too. */
export const rightOf = (game: SyncedGame): number => Number(game["correct"] ?? game["correctes"]) || 0;
export const totalOf = (game: SyncedGame): number => Number(game["total"] || game.totalQuestions) || 0;
export const operationOf = (game: SyncedGame): string => String(game["operation"] || game["op"] || "");
export const dateOf = (game: SyncedGame): unknown => game["date"] || game["timestamp"];

export const successOf = (game: SyncedGame): number =>
  totalOf(game) > 0 ? percentOf(rightOf(game), totalOf(game)) : Number(game["pct"]) || 0;

/** All answers together, in per cent; nothing without answers. */
export function pooledSuccess(games: readonly SyncedGame[]): number | undefined {
  const sum = (count: (game: SyncedGame) => number) => games.reduce((all, game) => all + count(game), 0);
  return sum(totalOf) > 0 ? percentOf(sum(rightOf), sum(totalOf)) : undefined;
}

export function groupBy<T>(items: readonly T[], keyOf: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return groups;
}

/** The keys of the days up to `now`, oldest first. */
export const lastDays = (count: number, now: number): string[] =>
  Array.from({ length: count }, (_, i) => new Date(now - (count - 1 - i) * DAY_MS).toISOString().slice(0, 10));

/** The records name their operation themselves: identifiers with "_" could not be cut out of a key. */
export const operationOfRecord = ({ recordsByOp }: Partial<PupilProgress>, key: string): string =>
  String(recordsByOp?.[key]?.["operation"] || key);

export const schoolLevelOf = ({ classe }: Partial<PupilProgress>): Niveau | undefined =>
  isNiveau(classe) ? classe : undefined;

/** Fewer answers say nothing about an operation. */
const ENOUGH_ANSWERS = 10;

export interface Weakness {
  operation: string;
  pct: number;
}

/** The operation of the last games that needs practice most, unless all of them go well. */
export function weaknessOf(games: readonly SyncedGame[]): Weakness | undefined {
  const byOperation = groupBy(games, operationOf);
  byOperation.delete("melange");
  return [...byOperation]
    .filter(
      ([operation, played]) => operation && played.reduce((sum, game) => sum + totalOf(game), 0) >= ENOUGH_ANSWERS,
    )
    .map(([operation, played]) => ({ operation, pct: pooledSuccess(played)! }))
    .filter(({ pct }) => pct < MASTERED)
    .sort((a, b) => a.pct - b.pct)[0];
}
