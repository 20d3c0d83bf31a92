// Checks whether a series is waiting for the player. The home page does this often, so only a few fields are compared. The game
// checks the complete series when it opens.
import { isStorageRecord } from "../../../core/record/record-shapes.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";

/** The fields of the player's profile in which a game stores its state and its series. */
export interface KeptFields {
  state: "forge" | "academyRoom";
  run: "forgeRun" | "academyRun";
}

/** A series that was started before the last change of the state is not valid any more. */
export function hasWaitingRun({ profile }: Readonly<SavedData>, fields: KeptFields): boolean {
  const { playerId, [fields.state]: state, [fields.run]: run } = profile;
  const revision = isStorageRecord(state) && state["ownerId"] === playerId ? state["revision"] : 0;
  return isStorageRecord(run) && run["ownerId"] === playerId && run["baseRevision"] === revision;
}
