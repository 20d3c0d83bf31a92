// The teacher's archive of class battles, stored on this device only.
import { loadData, saveData } from "./storage.ts";

export interface BattleArchiveEntry {
  battleId?: string;
  archivedAt?: string;
  [key: string]: unknown;
}

const BATTLES_KEPT = 50;

/** Newest first; entries without a date come last. */
const newestFirst = (archive: BattleArchiveEntry[]): BattleArchiveEntry[] => {
  // Dates written by `toISOString` have the same length and are in UTC, so comparing them as text
  // orders them by time.
  const when = ({ archivedAt }: BattleArchiveEntry) => String(archivedAt ?? "");
  return archive.sort((a, b) => (when(a) < when(b) ? 1 : when(a) > when(b) ? -1 : 0));
};

export const getClassBattleArchive = (): BattleArchiveEntry[] => newestFirst(loadData().battleArchive);

export const getArchivedClassBattle = (battleId: string): BattleArchiveEntry | null =>
  loadData().battleArchive.find((entry) => entry.battleId === battleId) ?? null;

/** A later report of the same battle replaces the earlier one. */
export function archiveClassBattle(report: Record<string, unknown> | null | undefined): void {
  if (!report?.battleId) return;
  const data = loadData();
  const text = (name: string) => String(report[name] ?? "");
  // The fields are copied out as plain text and a number, with "" or 0 for missing values, while
  // `report` keeps the whole original.
  const entry: BattleArchiveEntry = {
    battleId: text("battleId"),
    class1Name: text("class1Name"),
    class2Name: text("class2Name"),
    week: text("week"),
    leader: text("leader"),
    gap: Number(report.gap) || 0,
    archivedAt: new Date().toISOString(),
    report,
  };
  const archive: BattleArchiveEntry[] = data.battleArchive;
  const known = archive.findIndex(({ battleId }) => battleId === entry.battleId);
  // A replaced entry keeps its position although its date is new, so the stored order is not
  // reliable and readers must sort.
  if (known >= 0) archive[known] = entry;
  else archive.push(entry);
  // At 51 entries the oldest is dropped. `reverse` puts the rest back to oldest first, which
  // matches the `push` of later entries at the end.
  if (archive.length > BATTLES_KEPT) data.battleArchive = newestFirst(archive).slice(0, BATTLES_KEPT).reverse();
  saveData(data);
}

/**
 * An unknown id removes nothing, but the record is still saved.
 */
export function deleteArchivedClassBattle(battleId: string): void {
  const data = loadData();
  data.battleArchive = data.battleArchive.filter((entry) => entry.battleId !== battleId);
  saveData(data);
}
