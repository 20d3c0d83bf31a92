// The success rate of a game: right answers divided by the questions answered, also in games that ended early.
import type { GameRecord } from "../record/saved-data-types.ts";

type Played = Pick<GameRecord, "correctes" | "total">;

/** From 0 to 1. */
export const successOf = ({ correctes, total }: Played): number => (total > 0 ? correctes / total : 0);

/** A game without any answer is not flawless. */
export const isFlawless = (game: Played): boolean => successOf(game) === 1;
