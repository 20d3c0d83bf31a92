// Opened battle reports are stored on this device and on the server, for the teacher's other devices. Reports that the server
// does not have yet are marked and sent first, so that the server's list does not replace them.
import {
  archiveClassBattle,
  type BattleArchiveEntry,
  getArchivedClassBattle,
  getClassBattleArchive,
} from "../../../core/record/battle-archive.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import type { ClassBattleReport, BattleArchiveEntry as SentEntry } from "../../../rules/replies/competition-replies.ts";
import { RoomClient } from "../../client/room-client.ts";
import type { TeacherRequest } from "../teacher-request.ts";

function markUnsent(battleId: string, unsent: boolean): void {
  const data = loadData();
  const entry = data.battleArchive.find((known) => known["battleId"] === battleId);
  if (!entry || Boolean(entry["unsent"]) === unsent) return;
  if (unsent) entry["unsent"] = true;
  else delete entry["unsent"];
  saveData(data);
}

const isUnsent = (entry: BattleArchiveEntry): boolean => entry["unsent"] === true;

async function pushEntry({ ask }: TeacherRequest, { unsent: _, ...entry }: BattleArchiveEntry): Promise<void> {
  await ask((teacherId, accountToken) =>
    RoomClient.saveClassBattleArchive(ONLINE_SERVER_URL, {
      teacherId,
      accountToken,
      entry: entry as unknown as SentEntry,
    }),
  );
  // If the report was opened again during the request, the newer version must be sent too.
  if (getArchivedClassBattle(entry.battleId!)?.archivedAt === entry.archivedAt) markUnsent(entry.battleId!, false);
}

export async function archiveReport(request: TeacherRequest, report: ClassBattleReport): Promise<void> {
  archiveClassBattle({ ...report });
  markUnsent(report.battleId, true);
  const entry = getArchivedClassBattle(report.battleId);
  if (entry) await pushEntry(request, entry).catch(() => {});
}

/** Replaces the local list by the server's. False when the request or the save failed. */
export async function syncArchive(request: TeacherRequest): Promise<boolean> {
  await Promise.allSettled(
    getClassBattleArchive()
      .filter(isUnsent)
      .map((entry) => pushEntry(request, entry)),
  );
  try {
    const { entries } = await request.ask((teacherId, accountToken) =>
      RoomClient.fetchClassBattleArchive(ONLINE_SERVER_URL, teacherId, accountToken),
    );
    const data = loadData();
    const kept = data.battleArchive.filter(isUnsent);
    const isKept = (id: string) => kept.some((entry) => entry["battleId"] === id);
    const battleArchive = [...kept, ...entries.filter(({ battleId }) => !isKept(battleId))];
    return saveData({ ...data, battleArchive: battleArchive as unknown as SavedData["battleArchive"] });
  } catch {
    return false;
  }
}
