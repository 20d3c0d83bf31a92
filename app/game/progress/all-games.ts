// Figures of all games a player has ever finished. The history only keeps the latest 200.

import { isNiveau, knownOperation } from "../../core/catalogue/tables.ts";
import { joinLifetimes, type Lifetime, NO_LEVEL, NO_SKILL, readLifetime } from "../../core/record/lifetime.ts";
import { listOf, recordOf } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { skillLevel } from "../../rules/mastery.ts";
import { percentOf } from "./game-sums.ts";

const GOOD_RUN = 0.8;

/** The stored figures. They are raised if the history or the best games show more. */
export function lifetimeOf(data: Readonly<SavedData>): Lifetime {
  const { historique, records = {}, stats } = data;
  const oldest = historique[0]?.date ?? "";
  // The best game of each kind stays stored after it was removed from the history.
  const best = Object.values(records).flatMap((game): GameRecord | [] =>
    game.date < oldest && knownOperation(game.operation) ? { ...game } : [],
  );
  // The latest games are also counted alone, because weak early games could hide the mastery that they show.
  const shown = figuresOf(historique);
  for (const game of best) addGame(shown, game);
  for (const level of listOf(recordOf(stats.collectionProgress).levels).filter(isNiveau))
    entryOf(shown.levels, level, NO_LEVEL);
  return noteMastery(joinLifetimes(stats.lifetime, shown));
}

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

/** Must be called before the game is added to the history, otherwise it counts twice. */
export function countInLifetime(data: SavedData, game: GameRecord): void {
  const lifetime = lifetimeOf(data);
  addGame(lifetime, game);
  data.stats.lifetime = noteMastery(lifetime);
}

/** `Object.hasOwn` is needed, because a stored name may be that of a method, such as "toString". */
function entryOf<Sums>(map: Record<string, Sums>, name: string, blank: NoInfer<Readonly<Sums>>): Sums {
  if (!Object.hasOwn(map, name)) map[name] = { ...blank };
  return map[name]!;
}

function addGame(lifetime: Lifetime, game: GameRecord): void {
  const { levels, skills, styles } = lifetime;
  const { niveau, operation, style, correctes, total, allowChallengeProgress } = game;
  const level = entryOf(levels, niveau, NO_LEVEL);
  if (allowChallengeProgress !== false && total > 0) {
    level.games += 1;
    if (correctes / total >= GOOD_RUN) level.good += 1;
  }

  const skill = entryOf(skills, operation, NO_SKILL);
  skill.games += 1;
  skill.right += correctes;
  skill.total += total;
  skill.best = Math.max(skill.best, percentOf(correctes, total));

  styles[style] = (styles[style] ?? 0) + 1;
}
