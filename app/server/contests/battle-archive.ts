import { TEACHER_BATTLE_ARCHIVE_MAX } from "../server-limits.ts";
import type { ArchivedBattle } from "./class-battle-table.ts";

const dateOf = ({ archivedAt }: ArchivedBattle) => archivedAt || "";

/** Keeps only the latest report of each battle. When the archive is full, the oldest reports are deleted. */
export function withReport(archive: readonly ArchivedBattle[], entry: ArchivedBattle): ArchivedBattle[] {
  const place = archive.findIndex(({ battleId }) => battleId === entry.battleId);
  const next = place < 0 ? [...archive, entry] : archive.map((known, i) => (i === place ? entry : known));
  if (next.length > TEACHER_BATTLE_ARCHIVE_MAX)
    next.sort((a, b) => (dateOf(a) < dateOf(b) ? -1 : Number(dateOf(a) > dateOf(b))));
  return next.slice(-TEACHER_BATTLE_ARCHIVE_MAX);
}
