// The figures that a parent reads about a child's games.

import { knownOperation } from "../../core/catalogue/tables.ts";
import { getWeekMondayKey, toLocalDateString } from "../../core/record/ids-dates.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { percentOf, sumGames } from "../../game/progress/game-sums.ts";
import { type Mastery, masteryOf } from "../../rules/mastery.ts";
import { type Readiness, readinessAt } from "../../rules/readiness.ts";
import { minutesPlayed } from "./played-minutes.ts";

export interface WeekFigures {
  games: number;
  /** Correct answers in per cent; null when nothing was answered. */
  accuracy: number | null;
  minutes: number;
  /** Minutes on the same days of the week before. */
  minutesBefore: number;
  /** Change against `minutesBefore` in per cent; null when that is 0. */
  change: number | null;
}

/** The figures from Monday to today. */
export function weekFigures(data: Readonly<SavedData>, now = new Date()): WeekFigures {
  const today = toLocalDateString(now);
  const monday = getWeekMondayKey(now);
  const ago = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - days);
  const isThisWeek = (day: string) => day >= monday && day <= today;
  const games = data.historique.filter(({ date }) => date && isThisWeek(toLocalDateString(date)));
  const minutes = Math.round(minutesPlayed(data, isThisWeek));
  // Today is compared only once something was played: the child may still play later.
  const until = toLocalDateString(ago(minutesPlayed(data, (day) => day === today) ? 7 : 8));
  const mondayBefore = getWeekMondayKey(ago(7));
  const minutesBefore = Math.round(minutesPlayed(data, (day) => day >= mondayBefore && day <= until));
  return {
    games: games.length,
    accuracy: games.some(({ total }) => total > 0) ? accuracyOf(games) : null,
    minutes,
    minutesBefore,
    change: minutesBefore > 0 ? Math.round(((minutes - minutesBefore) / minutesBefore) * 100) : null,
  };
}

function accuracyOf(games: readonly GameRecord[]): number {
  const { correctes, total } = sumGames(games, () => "").get("") ?? { correctes: 0, total: 0 };
  return percentOf(correctes, total);
}

export interface Skill {
  operation: string;
  pct: number;
  mastery: Mastery;
}

/** With fewer answers an operation is not rated. */
const ANSWERS_TO_RATE = 5;

/** The operations of the kept games, the best first. */
export const ratedSkills = ({ historique }: Readonly<SavedData>): Skill[] =>
  [...sumGames(historique, ({ operation }) => operation)]
    .filter(([, { total }]) => total >= ANSWERS_TO_RATE)
    .map(([operation, { correctes, total }]): Skill => {
      const pct = percentOf(correctes, total);
      return { operation, pct, mastery: masteryOf(pct) };
    })
    .sort((a, b) => b.pct - a.pct);

/** Only games with an operation count: a perfect sudoku says nothing about the next level. */
export function readinessOf({ settings, profile, historique }: Readonly<SavedData>): Readiness | undefined {
  const current = settings.defaultLevel || profile.teacherClassLevel;
  const played = historique.filter(({ niveau, operation }) => niveau === current && knownOperation(operation));
  const operations = new Set(played.map(({ operation }) => operation)).size;
  return readinessAt(current, { games: played.length, operations, accuracy: accuracyOf(played) });
}
