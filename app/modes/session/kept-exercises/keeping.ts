// Saves the state and the series in the player's record. Other windows and the account write the same record, so every save
// first checks for their changes and never overwrites them.

import { WEEK_MS } from "../../../core/durations.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../../core/record/ids-dates.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "../play-time.ts";
import { specialModeSessionOwned } from "../session.ts";
import type { KeptGame, KeptSession, KeptTypes } from "./kept-game.ts";

/** Creates the id of an action or a series. It is also the receipt for the reward, so that nothing counts twice. */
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

/** Returns the stored series if it is complete, unchanged, and was started with the current state. */
export function storedRun<T extends KeptTypes>(game: KeptGame<T>, data: Readonly<SavedData>): T["run"] | null {
  const run = readRun(game, data, game.stateIn(data));
  return run?.questions.every((exercise) => game.exercises.valid(exercise)) ? run : null;
}

/** Identifies the stored state and series. Times are left out, because another window may update them without an action. */
export function stampOf(game: KeptGame, data: Readonly<SavedData>): string {
  const state = game.stateIn(data);
  const run = readRun(game, data, state);
  return JSON.stringify([{ ...state, updatedAt: 0 }, run && { ...run, elapsedMs: 0 }]);
}

/** "changed": somebody else has written the record, and the session now contains those changes. */
type Kept = "saved" | "changed" | "refused";

interface Save<T extends KeptTypes> {
  /** Null ends the series. By default it is kept. */
  run?: T["run"] | null;
  /** Returns the state after an action, or undefined when the rules refuse it. */
  act?: (state: T["state"]) => T["state"] | undefined;
  /** Further changes of the same save. */
  also?: (data: SavedData, state: T["state"]) => void;
}

/** Saves the state, the series and the play time together, or nothing. */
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
  // When two devices have the same revision, the account prefers the one that was used last.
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

/** Replaces the data of the session by the stored data. */
export function adopt(session: KeptSession, data: Readonly<SavedData>): void {
  const { game } = session;
  const run = storedRun(game, data);
  // The time belonged to the replaced series. Its minutes still count for the day.
  session._pendingPlayedMs = 0;
  Object.assign(session, { run, seen: stampOf(game, data), seriesOpen: false, result: null });
  game.adopted?.(session);
  if (run) session.niveau = run.level;
}

/** Shows why a save has failed. Changes of other windows were already reported. */
export function isKept(session: KeptSession, kept: Kept, failure: string): boolean {
  if (kept === "refused") tell(session, failure, true);
  return kept === "saved";
}
