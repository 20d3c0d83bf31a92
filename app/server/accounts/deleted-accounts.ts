// Deleted accounts stay deleted, also when an operator puts back an older copy of the state or of the schools. Their list has a
// file of its own, and every start removes those accounts that are back.
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { recordServerError } from "../operator/error-journal.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { createWriter, explainWriteError, replaceFile } from "../state/file-writer.ts";
import { authorizedDeviceHashes, deletedAccountKey } from "./accounts.ts";
import { forgetPlayers } from "./identity-purge.ts";

const listFile = ({ dataDir }: { dataDir: string }): string => join(dataDir, "deleted-accounts.txt");

/** A mark of the player id alone. Another player may register under the id, but does not inherit its school. */
const AT_SCHOOL = "school";

/**
 * Marks by which the account is recognised in a state that is put back: its devices and its recovery code. Devices that had lost
 * their access still hold the player's record, and must not register it anew.
 */
const marksOf = (entry: AccountEntry): string[] =>
  authorizedDeviceHashes(entry).concat(
    entry._formerDevices ?? [],
    entry._disconnectedDevices ?? [],
    entry.recoveryHash || [],
  );

export function markAccountDeleted(server: ServerContext, playerId: string): void {
  const entry = server.rankings.peek(playerId);
  for (const mark of [AT_SCHOOL, ...(entry ? marksOf(entry) : [])])
    server.deletedAccountIds.add(deletedAccountKey(server, playerId, mark));
}

/** Writes the list when it has grown. False: the disk refuses it. */
export function createDeletionWriter(server: ServerContext): () => Promise<boolean> {
  let written = readList(server).length;
  const save = createWriter(async () => {
    const keys = [...server.deletedAccountIds];
    try {
      await replaceFile(listFile(server), [Buffer.from(keys.map((key) => `${key}\n`).join(""))]);
      written = keys.length;
      return true;
    } catch (error) {
      console.warn("[Tallyfox] Impossible de sauvegarder les comptes supprimés :", explainWriteError(error));
      return false;
    }
  });
  return async () => server.deletedAccountIds.size === written || save();
}

const readList = (server: ServerContext): string[] =>
  existsSync(listFile(server)) ? readFileSync(listFile(server), "utf8").split("\n").filter(Boolean) : [];

/** After the state has been read. */
export function forgetDeletedAccounts(server: ServerContext): void {
  const { deletedAccountIds: deleted, rankings } = server;
  const unknown = readList(server).filter((key) => !deleted.has(key));
  // A state that lists them all was written after their deletion.
  if (!unknown.length) return;
  for (const key of unknown) deleted.add(key);
  const isDeleted = (playerId: string, entry: AccountEntry) =>
    ["", ...marksOf(entry)].some((mark) => deleted.has(deletedAccountKey(server, playerId, mark)));
  const back = [...rankings].filter(([id, entry]) => entry && isDeleted(id, entry)).map(([id]) => id);
  markRankingsDirty(server);
  if (!back.length) return;
  forgetPlayers(server, back);
  console.log(`[Tallyfox] ${back.length} compte(s) supprimé(s) retiré(s) de l'état restauré`);
}

/** The schools have a file of their own, which may have been put back alone. */
export async function forgetDeletedMembers(server: ServerContext): Promise<void> {
  const { academy, deletedAccountIds: deleted, rankings } = server;
  if (!academy || !deleted.size) return;
  const isDeleted = (id: string) =>
    !rankings.has(id) && ["", AT_SCHOOL].some((mark) => deleted.has(deletedAccountKey(server, id, mark)));
  for (const playerId of academy.players().filter(isDeleted))
    await academy.removePlayer(playerId, { purge: true }).catch((error) => recordServerError(server, "academy", error));
}
