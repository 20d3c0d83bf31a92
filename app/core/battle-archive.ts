// The teacher's archive of class battles.
import { loadData, saveData } from "./storage.ts";

export interface BattleArchiveEntry {
  battleId?: string;
  archivedAt?: string;
  [key: string]: unknown;
}

/** Newest first; entries without a date come last. */
export const getClassBattleArchive = (): BattleArchiveEntry[] => {
  // A missing date becomes the empty string, which sorts below any other text, so such entries end
  // up last. The comparison is textual and gives time order only for dates whose text sorts
  // chronologically, such as ISO strings.
  const when = ({ archivedAt }: BattleArchiveEntry) => String(archivedAt ?? "");
  const archive: BattleArchiveEntry[] = loadData().battleArchive;
  return archive.sort((a, b) => (when(a) < when(b) ? 1 : when(a) > when(b) ? -1 : 0));
};

export const getArchivedClassBattle = (battleId: string): BattleArchiveEntry | null =>
  loadData().battleArchive.find((entry) => entry.battleId === battleId) ?? null;

/**
 * Removes every entry with this id; an unknown id changes nothing, but the data is still saved.
 */
export function deleteArchivedClassBattle(battleId: string): void {
  const data = loadData();
  data.battleArchive = data.battleArchive.filter((entry) => entry.battleId !== battleId);
  saveData(data);
}
