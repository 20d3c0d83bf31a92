// What the home asks about the academy. It draws often and early, so only the marks are looked at: the academy itself
// checks the whole series when it opens.
import { offer } from "../../core/page.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/** Whether an unfinished series waits. One that began before the room's last change is worth nothing. */
export function hasAcademyRun({ profile }: Readonly<SavedData>): boolean {
  const { playerId, academyRoom, academyRun } = profile;
  const revision = isStorageRecord(academyRoom) && academyRoom["ownerId"] === playerId ? academyRoom["revision"] : 0;
  return isStorageRecord(academyRun) && academyRun["ownerId"] === playerId && academyRun["baseRevision"] === revision;
}

offer({ hasAcademyRun });
