// How state and series are kept in the player's record. Other windows and the account write the same record, so every save
// looks first: what others changed is taken over, never overwritten.

import { WEEK_MS } from "../../../core/durations.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../../core/record/ids-dates.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "../play-time.ts";
import { specialModeSessionOwned } from "../session.ts";
import type { KeptGame, KeptSession, KeptTypes } from "./kept-game.ts";

/** Names an action or a series, and is the receipt of what it earns: neither can count twice. */
export const newReceipt = ({ game }: KeptSession): string =>
  `${game.prefix}-${Date.now()}-${secureRandomChars(RECOVERY_ALPHABET, 12)}`;

export function tell(session: KeptSession, message = "", isError = false): void {
  session.message = message;
  session.isError = isError;
  session.messages++;
}

function readRun<T extends KeptTypes>(game: KeptGame<T>, data: Readonly<SavedData>, state: T["state"]) {
  return game.readRun(data.profile[game.fields.run], state.ownerId, state.revision);
}

/** The stored series, if it is whole, genuine and began on this very state. */
export function storedRun<T extends KeptTypes>(game: KeptGame<T>, data: Readonly<SavedData>): T["run"] | null {
  const run = readRun(game, data, game.stateIn(data));
  return run?.questions.every((exercise) => game.exercises.valid(exercise)) ? run : null;
}

/** What the record holds of the game. Clocks do not count: another window that only tells the time changes nothing. */
export function stampOf(game: KeptGame, data: Readonly<SavedData>): string {
  const state = game.stateIn(data);
  const run = readRun(game, data, state);
  return JSON.stringify([{ ...state, updatedAt: 0 }, run && { ...run, elapsedMs: 0 }]);
}

/** "changed": somebody else wrote the record, and the session now shows what they left. */
type Kept = "saved" | "changed" | "refused";

interface Save<T extends KeptTypes> {
  /** Null ends the series; left out, it stays. */
  run?: T["run"] | null;
  /** What an action makes of the state. Undefined when the rules refuse after all. */
  act?: (state: T["state"]) => T["state"] | undefined;
  /** Joins the same save. */
  also?: (data: SavedData, state: T["state"]) => void;
}

/** Stores state and series with the time played: all of it or nothing. */
export function checkpoint<T extends KeptTypes>(
  session: KeptSession<T>,
  { run = session.run, act, also }: Save<T> = {},
): Kept {
  const { game } = session;
  const data = loadData();
  if (!specialModeSessionOwned(session, data)) return "refused";
  if (game.holdsStill?.(session)) return act || also || run !== session.run ? "refused" : "saved";
  const played = collectSpecialModeCheckpointTime(session, data);
  if (session.seen && session.seen !== stampOf(game, data)) {
    adopt(session, data);
    tell(session, game.texts().changed);
    return "changed";
  }
  const stored = game.stateIn(data);
  const state = act ? act(stored) : stored;
  if (!state) return "refused";
  if (run && (run.ownerId !== stored.ownerId || run.baseRevision !== stored.revision)) return "refused";
  const kept = run && { ...run, elapsedMs: Math.min(WEEK_MS, run.elapsedMs + played) };
  // Between two copies of the same revision the account prefers the device that was played last.
  state.updatedAt = Math.max(Date.now(), stored.updatedAt + 1, state.updatedAt);
  data.profile[game.fields.state] = state;
  data.profile[game.fields.run] = kept;
  also?.(data, state);
  if (!saveData(data)) return "refused";
  commitSpecialModeCheckpointTime(session);
  session.seen = stampOf(game, data);
  session.run = kept;
  return "saved";
}

/** The session goes on with what the record holds by now. */
export function adopt(session: KeptSession, data: Readonly<SavedData>): void {
  const { game } = session;
  const run = storedRun(game, data);
  // The time belongs to the series that is gone; its minutes still count for the day.
  session._pendingPlayedMs = 0;
  Object.assign(session, { run, seen: stampOf(game, data), seriesOpen: false, result: null });
  game.adopted?.(session);
  if (run) session.niveau = run.level;
}

/** Says why a save was refused. What others changed has been told already. */
export function isKept(session: KeptSession, kept: Kept, failure: string): boolean {
  if (kept === "refused") tell(session, failure, true);
  return kept === "saved";
}
