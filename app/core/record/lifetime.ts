// What a player has reached in all of his games. Only the latest of them are kept, so these figures are counted as each
// one ends, and follow him. Page and room server join those of two devices by this same rule.
import { ASCENSION_LEVELS, isNiveau } from "../catalogue/tables.ts";
import { collectionCounter, isProgressDateKey, RESERVED_NAMES, recordOf } from "./record-shapes.ts";

/** Of one school level. */
interface LevelSums {
  games: number;
  /** Those of them that went well. */
  good: number;
  /** 1: something was played there before all games were counted. Others may have chosen it. */
  open: number;
  /** 1: it is known that the player chose that himself, so the level stood open. */
  chosen: number;
}

/** Of one operation or activity. */
export interface SkillSums {
  games: number;
  right: number;
  total: number;
  /** What right answers are measured by where a clock may end the game. */
  asked: number;
  /** Success of the best game, in per cent. */
  best: number;
  /** The highest mastery, from 1 to 3. */
  mastery: number;
}

export interface Lifetime {
  levels: Record<string, LevelSums>;
  skills: Record<string, SkillSums>;
  /** Games of each style. */
  styles: Record<string, number>;
  /** Games of the latest days on the player's calendar. */
  days: Record<string, number>;
  /** The level that the Ascension has led to; "" before the first climb. */
  summit: string;
}

export const NO_LEVEL: Readonly<LevelSums> = { games: 0, good: 0, open: 0, chosen: 0 };
export const NO_SKILL: Readonly<SkillSums> = { games: 0, right: 0, total: 0, asked: 0, best: 0, mastery: 0 };

/** More than there are levels, operations and activities. */
const MOST_NAMES = 100;
const DAYS_KEPT = 60;

const isName = (name: string) => /^[\w-]{1,40}$/.test(name) && !RESERVED_NAMES.has(name);

function readMap<Value>(stored: unknown, read: (value: unknown) => Value): Record<string, Value> {
  const entries = Object.entries(recordOf(stored)).filter(([name]) => isName(name));
  return Object.fromEntries(entries.slice(0, MOST_NAMES).map(([name, value]) => [name, read(value)]));
}

function readLevel(stored: unknown): LevelSums {
  const { games, good, open, chosen } = recordOf(stored);
  const all = collectionCounter(games);
  return {
    games: all,
    good: Math.min(collectionCounter(good), all),
    open: Math.min(collectionCounter(open), 1),
    chosen: Math.min(collectionCounter(chosen), 1),
  };
}

function readSkill(stored: unknown): SkillSums {
  const { games, right, total, asked, best, mastery } = recordOf(stored);
  const answers = collectionCounter(total);
  return {
    games: collectionCounter(games),
    right: Math.min(collectionCounter(right), answers),
    total: answers,
    asked: Math.max(collectionCounter(asked), answers),
    best: Math.min(collectionCounter(best), 100),
    mastery: Math.min(collectionCounter(mastery), 3),
  };
}

/** Whatever is stored, as sound figures. */
export function readLifetime(stored: unknown): Lifetime {
  const { levels, skills, styles, days, summit } = recordOf(stored);
  const latest = Object.entries(recordOf(days))
    .filter(([day]) => isProgressDateKey(day))
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .slice(-DAYS_KEPT);
  return {
    levels: readMap(levels, readLevel),
    skills: readMap(skills, readSkill),
    styles: readMap(styles, collectionCounter),
    days: Object.fromEntries(latest.map(([day, games]) => [day, collectionCounter(games)])),
    summit: isNiveau(summit) ? summit : "",
  };
}

function joinMaps<Value>(
  one: Readonly<Record<string, Value>>,
  other: Readonly<Record<string, Value>>,
  join: (a: Value, b: Value) => Value,
): Record<string, Value> {
  const joined = { ...one };
  for (const [name, value] of Object.entries(other))
    joined[name] = Object.hasOwn(joined, name) ? join(joined[name]!, value) : value;
  return joined;
}

const joinLevels = (a: LevelSums, b: LevelSums): LevelSums => ({
  games: Math.max(a.games, b.games),
  good: Math.max(a.good, b.good),
  open: Math.max(a.open, b.open),
  chosen: Math.max(a.chosen, b.chosen),
});

/** Answers of one device, not the most right ones of one and all questions of the other. */
function joinSkills(a: SkillSums, b: SkillSums): SkillSums {
  const more = a.total - b.total || a.right - b.right || a.asked - b.asked;
  return {
    ...(more >= 0 ? a : b),
    games: Math.max(a.games, b.games),
    best: Math.max(a.best, b.best),
    mastery: Math.max(a.mastery, b.mastery),
  };
}

export const higher = (one: string, other: string): string =>
  ASCENSION_LEVELS.findLast((level) => level === one || level === other) ?? "";

/** Both have counted the games that they know of each other, so nothing is added. */
export function joinLifetimes(one: unknown, other: unknown): Lifetime {
  const [a, b] = [readLifetime(one), readLifetime(other)];
  return readLifetime({
    levels: joinMaps(a.levels, b.levels, joinLevels),
    skills: joinMaps(a.skills, b.skills, joinSkills),
    styles: joinMaps(a.styles, b.styles, Math.max),
    days: joinMaps(a.days, b.days, Math.max),
    summit: higher(a.summit, b.summit),
  });
}
