/*
 * Adds the report of a class battle to the saved data under its battle id. The record is loaded,
 * its archive is changed in place, and the whole record is saved again.
 */
import type { BattleArchiveEntry } from "../../core/battle-archive.ts";
import { loadData, saveData } from "../../core/storage.ts";

const BATTLES_KEPT = 50;

/** Keeps the report of a class battle on this device; a later report of the same battle replaces it. */
export function archiveClassBattle(report: Record<string, unknown> | null | undefined): void {
  // Without an id a later report could not find its entry, so nothing is stored.
  if (!report?.battleId) return;
  const data = loadData();
  const text = (name: string) => String(report[name] ?? "");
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
  if (known >= 0) archive[known] = entry;
  else archive.push(entry);
  // ISO dates sort as text, oldest first, so the 51st battle pushes out the one archived longest
  // ago.
  if (archive.length > BATTLES_KEPT) {
    const when = ({ archivedAt }: BattleArchiveEntry) => String(archivedAt ?? "");
    archive.sort((a, b) => (when(a) < when(b) ? -1 : when(a) > when(b) ? 1 : 0));
    data.battleArchive = archive.slice(-BATTLES_KEPT);
  }
  saveData(data);
}
