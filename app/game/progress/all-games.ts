// The figures of all games that a player has ever finished, though only the latest 200 are kept.

import { askedIn } from "../../core/catalogue/flawless.ts";
import { ASCENSION_LEVELS, isNiveau, knownOperation, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { higher, joinLifetimes, type Lifetime, NO_LEVEL, NO_SKILL, readLifetime } from "../../core/record/lifetime.ts";
import { listOf, recordOf } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { skillLevel } from "../../rules/mastery.ts";
import { percentOf } from "./game-sums.ts";

const GOOD_RUN = 0.8;

/** The stage of a climb that brings each badge. */
export const CLIMB_BADGES: Readonly<Record<string, Niveau>> = {
  ascension_cycle2: "ce2",
  ascension_cycle3: "cm2",
  ascension_collegien: "6eme",
  ascension_lyceen: "2nde",
  ascension_bachelier: "terminale",
  ascension_prodige: "concours",
};

/** What is stored, and whatever the kept games, the best ones and the badges show beyond it. */
export function lifetimeOf(data: Readonly<SavedData>): Lifetime {
  const { historique, records = {}, stats, badges = [] } = data;
  const oldest = historique[0]?.date ?? "";
  // The best game of each kind stays when it has left the others.
  const best = Object.values(records).flatMap((game): GameRecord | [] =>
    game.date < oldest && knownOperation(game.operation) ? { ...game } : [],
  );
  // The latest games alone may show that something is mastered: who began weakly has learnt it since.
  const shown = figuresOf(historique);
  for (const game of best) addGame(shown, game);
  for (const level of listOf(recordOf(stats.collectionProgress).levels).filter(isNiveau))
    entryOf(shown.levels, level, NO_LEVEL);
  for (const { id } of badges) {
    const stage = CLIMB_BADGES[id] ?? /^(?:style|perfect)_ascension_(\w+)$/.exec(id)?.[1];
    if (stage) shown.summit = higher(shown.summit, stage);
  }
  const lifetime = noteMastery(joinLifetimes(stats.lifetime, shown));
  const isFromBefore = !stats.lifetime && (stats.totalParties ?? 0) > historique.length;
  noteOpenLevels(lifetime.levels, isFromBefore ? [...best, ...historique] : [], historique);
  return lifetime;
}

/**
 * What was played before all games were counted had been open, unless others had chosen it. The best games do not tell who
 * did, and earlier versions have noted all alike.
 */
function noteOpenLevels(
  levels: Lifetime["levels"],
  uncounted: readonly GameRecord[],
  latest: readonly GameRecord[],
): void {
  for (const { niveau } of uncounted.filter(isOwnChoice)) entryOf(levels, niveau, NO_LEVEL).open = 1;
  const highest = LEVELS.findLastIndex((level) => level !== "concours" && levels[level]?.open);
  for (const { niveau } of latest.filter(isOwnChoice))
    if (LEVELS.indexOf(niveau as Niveau) <= highest) entryOf(levels, niveau, NO_LEVEL).chosen = 1;
}

/** Not that of a friend, an opponent or a teacher, nor of the Ascension. */
const isOwnChoice = ({ niveau, operation, style, sharedRoundId, allowChallengeProgress }: GameRecord): boolean =>
  isNiveau(niveau) &&
  knownOperation(operation) !== null &&
  style !== "ascension" &&
  !sharedRoundId &&
  allowChallengeProgress !== false;

function noteMastery(lifetime: Lifetime): Lifetime {
  for (const skill of Object.values(lifetime.skills)) skill.mastery = Math.max(skill.mastery, skillLevel(skill));
  return lifetime;
}

function figuresOf(games: readonly GameRecord[]): Lifetime {
  const figures = readLifetime({});
  for (const game of games) addGame(figures, game);
  return noteMastery(figures);
}

export const skillsIn = (games: readonly GameRecord[]): Lifetime["skills"] => figuresOf(games).skills;

/** Counts a game that is about to join the others. */
export function countInLifetime(data: SavedData, game: GameRecord): void {
  const lifetime = lifetimeOf(data);
  addGame(lifetime, game);
  data.stats.lifetime = noteMastery(lifetime);
}

/** A name may be that of a method too. */
function entryOf<Sums>(map: Record<string, Sums>, name: string, blank: NoInfer<Readonly<Sums>>): Sums {
  if (!Object.hasOwn(map, name)) map[name] = { ...blank };
  return map[name]!;
}

function addGame(lifetime: Lifetime, game: GameRecord): void {
  const { levels, skills, styles, days } = lifetime;
  const { niveau, operation, style, correctes, total, date, allowChallengeProgress } = game;
  const level = entryOf(levels, niveau, NO_LEVEL);
  if (allowChallengeProgress !== false && total > 0) {
    level.games += 1;
    if (correctes / total >= GOOD_RUN) level.good += 1;
  }

  const skill = entryOf(skills, operation, NO_SKILL);
  skill.games += 1;
  skill.right += correctes;
  skill.total += total;
  skill.asked += askedIn(game);
  skill.best = Math.max(skill.best, percentOf(correctes, total));

  styles[style] = (styles[style] ?? 0) + 1;
  if (date) {
    const day = toLocalDateString(date);
    days[day] = (days[day] ?? 0) + 1;
  }
  if (style === "ascension")
    lifetime.summit = higher(lifetime.summit, ASCENSION_LEVELS[Number(game["_ascensionMaxLevelIdx"])] ?? niveau);
}
