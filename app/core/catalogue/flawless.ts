// How much of a game was right. Where a clock ends the game, whoever answers once and waits has not played it: there, as
// many answers count as a calm game asks questions. Whoever calculates slowly gives no more in two minutes, and may have
// them all right.
import type { GameRecord } from "../record/saved-data-types.ts";
import { STYLES } from "./tables.ts";

type Played = Pick<GameRecord, "style" | "correctes" | "total"> & {
  /** Right answers before the first mistake. An expert's shield may have taken that one. */
  rightAtFirst?: unknown;
};

const TIMED: readonly string[] = ["contre_montre", "survival", "ascension"];

/** Questions of an ordinary game. */
export const ORDINARY_LENGTH = STYLES["normal"]!.questions!;

/** The answers that right ones are measured by. */
export const askedIn = ({ style, total }: Pick<Played, "style" | "total">): number =>
  TIMED.includes(style) ? Math.max(total, STYLES["calme"]!.questions!) : total;

/** From 0 to 1. */
export function successOf(game: Played): number {
  const asked = askedIn(game);
  return asked > 0 ? game.correctes / asked : 0;
}

/** Where nobody knows the number of questions, `enough` have to be right: of an expert's game before the first mistake. */
export function isFlawless(game: Played, enough = ORDINARY_LENGTH): boolean {
  const { style, correctes, total, rightAtFirst } = game;
  if (style !== "expert") return successOf(game) === 1 && (total >= enough || !TIMED.includes(style));
  return Number(rightAtFirst ?? (total - correctes <= 1 && correctes)) >= enough;
}
