// Statistics from a pupil's games, shared by all screens and reports of the teacher.
import { isNiveau, type Niveau } from "../../core/catalogue/tables.ts";
import { DAY_MS } from "../../core/durations.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import type { PupilProgress } from "../../rules/replies/class-replies.ts";

export type SyncedGame = Readonly<Record<string, unknown>>;

/** Some stored games have `correctes` instead of `correct`. `??` keeps a `correct` of 0. */
export const rightOf = (game: SyncedGame): number => Number(game["correct"] ?? game["correctes"]) || 0;
export const totalOf = (game: SyncedGame): number => Number(game["total"] || game.totalQuestions) || 0;
export const operationOf = (game: SyncedGame): string => String(game["operation"] || game["op"] || "");
export const dateOf = (game: SyncedGame): unknown => game["date"] || game["timestamp"];

export const successOf = (game: SyncedGame): number =>
  totalOf(game) > 0 ? percentOf(rightOf(game), totalOf(game)) : Number(game["pct"]) || 0;

/** The keys of the last `count` days, oldest first. */
export const lastDays = (count: number, now: number): string[] =>
  Array.from({ length: count }, (_, i) => new Date(now - (count - 1 - i) * DAY_MS).toISOString().slice(0, 10));

export const schoolLevelOf = ({ classe }: Pick<PupilProgress, "classe">): Niveau | undefined =>
  isNiveau(classe) ? classe : undefined;
