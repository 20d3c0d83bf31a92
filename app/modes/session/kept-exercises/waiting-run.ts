// Whether a series waits for the player. The home draws often and early, so only the marks are looked at: the game itself
// checks the whole series when it opens.
import { isStorageRecord } from "../../../core/record/record-shapes.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";

/** Where a game keeps its state and its series in the player's profile. */
export interface KeptFields {
  state: "forge" | "academyRoom";
  run: "forgeRun" | "academyRun";
}

/** One that began before the state's last change is worth nothing. */
export function hasWaitingRun({ profile }: Readonly<SavedData>, fields: KeptFields): boolean {
  const { playerId, [fields.state]: state, [fields.run]: run } = profile;
  const revision = isStorageRecord(state) && state["ownerId"] === playerId ? state["revision"] : 0;
  return isStorageRecord(run) && run["ownerId"] === playerId && run["baseRevision"] === revision;
}
