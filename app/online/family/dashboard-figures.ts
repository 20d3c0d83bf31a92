// What the games of a child say to its parents.

import { knownOperation } from "../../core/catalogue/tables.ts";
import { getWeekMondayKey, toLocalDateString } from "../../core/record/ids-dates.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { lifetimeOf } from "../../game/progress/all-games.ts";
import { percentOf, sumGames } from "../../game/progress/game-sums.ts";
import type { Mastery } from "../../rules/mastery.ts";
import { type Readiness, readinessAt } from "../../rules/readiness.ts";
import { minutesPlayed } from "./played-minutes.ts";

export interface WeekFigures {
  games: number;
  /** Right answers in per cent. */
  accuracy: number;
  minutes: number;
  /** Change of the minutes against the same days of the week before, in per cent; null when nothing was played then. */
  change: number | null;
}

/** From Monday to today. */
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
  const before = Math.round(minutesPlayed(data, (day) => day >= mondayBefore && day <= until));
  return {
    games: games.length,
    accuracy: accuracyOf(games),
    minutes,
    change: before > 0 ? Math.round(((minutes - before) / before) * 100) : null,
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

/** Best operation first, from the latest games. A mastered operation stays "good" until most of its answers are wrong. */
export function ratedSkills(data: Readonly<SavedData>): Skill[] {
  const reached = lifetimeOf(data).skills;
  return [...sumGames(data.historique, ({ operation }) => operation)]
    .filter(([, { total }]) => total >= ANSWERS_TO_RATE)
    .map(([operation, { correctes, total }]): Skill => {
      const pct = percentOf(correctes, total);
      const isMastered = reached[operation]?.mastery === 3;
      return { operation, pct, mastery: pct < 50 ? "weak" : isMastered ? "good" : "fair" };
    })
    .sort((a, b) => b.pct - a.pct);
}

/** Only games of operations count: perfect sudokus say nothing about the next level. */
export function readinessOf({ settings, profile, historique }: Readonly<SavedData>): Readiness | undefined {
  const current = settings.defaultLevel || profile.teacherClassLevel;
  const played = historique.filter(({ niveau, operation }) => niveau === current && knownOperation(operation));
  const operations = new Set(played.map(({ operation }) => operation)).size;
  return readinessAt(current, { games: played.length, operations, accuracy: accuracyOf(played) });
}
