// Figures of all games a player has ever played. The history keeps only the latest games, so these figures are updated at the
// end of each game and stored in the account. The page and the room server merge the figures of two devices by the same rules.
import { collectionCounter, RESERVED_NAMES, recordOf } from "./record-shapes.ts";

interface LevelSums {
  games: number;
  /** Games with at least 80 % right answers. */
  good: number;
}

export interface SkillSums {
  games: number;
  right: number;
  total: number;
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
}

export const NO_LEVEL: Readonly<LevelSums> = { games: 0, good: 0 };
export const NO_SKILL: Readonly<SkillSums> = { games: 0, right: 0, total: 0, best: 0, mastery: 0 };

/** More than there are levels, operations and activities. */
const MOST_NAMES = 100;

const isName = (name: string) => /^[\w-]{1,40}$/.test(name) && !RESERVED_NAMES.has(name);

function readMap<Value>(stored: unknown, read: (value: unknown) => Value): Record<string, Value> {
  const entries = Object.entries(recordOf(stored)).filter(([name]) => isName(name));
  return Object.fromEntries(entries.slice(0, MOST_NAMES).map(([name, value]) => [name, read(value)]));
}

function readLevel(stored: unknown): LevelSums {
  const { games, good } = recordOf(stored);
  const all = collectionCounter(games);
  return { games: all, good: Math.min(collectionCounter(good), all) };
}

function readSkill(stored: unknown): SkillSums {
  const { games, right, total, best, mastery } = recordOf(stored);
  const answers = collectionCounter(total);
  return {
    games: collectionCounter(games),
    right: Math.min(collectionCounter(right), answers),
    total: answers,
    best: Math.min(collectionCounter(best), 100),
    mastery: Math.min(collectionCounter(mastery), 3),
  };
}

/** Reads stored figures and repairs what is damaged. */
export function readLifetime(stored: unknown): Lifetime {
  const { levels, skills, styles } = recordOf(stored);
  return {
    levels: readMap(levels, readLevel),
    skills: readMap(skills, readSkill),
    styles: readMap(styles, collectionCounter),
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
});

/** Takes right answers and questions from the same device, so that their ratio stays true. */
function joinSkills(a: SkillSums, b: SkillSums): SkillSums {
  const more = a.total - b.total || a.right - b.right;
  return {
    ...(more >= 0 ? a : b),
    games: Math.max(a.games, b.games),
    best: Math.max(a.best, b.best),
    mastery: Math.max(a.mastery, b.mastery),
  };
}

/** Takes the larger figure of the two devices. Adding them up would count shared games twice. */
export function joinLifetimes(one: unknown, other: unknown): Lifetime {
  const [a, b] = [readLifetime(one), readLifetime(other)];
  return readLifetime({
    levels: joinMaps(a.levels, b.levels, joinLevels),
    skills: joinMaps(a.skills, b.skills, joinSkills),
    styles: joinMaps(a.styles, b.styles, Math.max),
  });
}
