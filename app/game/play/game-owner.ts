import { state } from "../../core/game-state.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";

/** Whether the game belongs to the current player of this device. Otherwise it must not be saved or continued. */
export function classicGameSessionOwned(
  data: Pick<SavedData, "profile"> = loadData(),
  owner = state._classicOwner,
): boolean {
  return !owner || isCurrentOwner(owner, data);
}
