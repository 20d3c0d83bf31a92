// What the home asks about the forge. It draws often and early, so only the marks are looked at: the forge itself checks
// the whole run when it opens.
import { offer } from "../../core/page.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/** Whether an unfinished challenge waits. One that began before the last thing forged is worth nothing. */
export function hasForgeRun({ profile }: Readonly<SavedData>): boolean {
  const { playerId, forge, forgeRun } = profile;
  const revision = isStorageRecord(forge) && forge["ownerId"] === playerId ? forge["revision"] : 0;
  return isStorageRecord(forgeRun) && forgeRun["ownerId"] === playerId && forgeRun["baseRevision"] === revision;
}

offer({ hasForgeRun });
