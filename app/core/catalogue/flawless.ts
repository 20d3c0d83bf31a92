// How much of a game was right: right answers by the questions that were answered, whatever ended the game.
import type { GameRecord } from "../record/saved-data-types.ts";

type Played = Pick<GameRecord, "correctes" | "total">;

/** From 0 to 1. */
export const successOf = ({ correctes, total }: Played): number => (total > 0 ? correctes / total : 0);

/** A game without an answer is none. */
export const isFlawless = (game: Played): boolean => successOf(game) === 1;
