// Keeps accounts deleted even if an operator restores an older copy of the state or of the schools. The list of deletions has
// its own file, and every start removes the listed accounts again.
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { recordServerError } from "../operator/error-journal.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { createWriter, explainWriteError, replaceFile } from "../state/file-writer.ts";
import { authorizedDeviceHashes, deletedAccountKey } from "./accounts.ts";
import { forgetPlayers } from "./identity-purge.ts";

const listFile = ({ dataDir }: { dataDir: string }): string => join(dataDir, "deleted-accounts.txt");

/** Marks the player id alone, for the schools. Somebody else may register the same id, but does not inherit its school. */
const AT_SCHOOL = "school";

/**
 * The marks that identify the account in a restored state: its devices and its recovery code. Devices without access are
 * included, because they still hold the player's record and must not register it again.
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

/** Writes the list if it has grown. The result is false when the disk write fails. */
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

/** Called after the state was read. */
export function forgetDeletedAccounts(server: ServerContext): void {
  const { deletedAccountIds: deleted, rankings } = server;
  const unknown = readList(server).filter((key) => !deleted.has(key));
  // A state that lists all deletions was written after them, so it needs no cleaning.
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

/** The schools have their own file, which may have been restored alone. */
export async function forgetDeletedMembers(server: ServerContext): Promise<void> {
  const { academy, deletedAccountIds: deleted, rankings } = server;
  if (!academy || !deleted.size) return;
  const isDeleted = (id: string) =>
    !rankings.has(id) && ["", AT_SCHOOL].some((mark) => deleted.has(deletedAccountKey(server, id, mark)));
  for (const playerId of academy.players().filter(isDeleted))
    await academy.removePlayer(playerId, { purge: true }).catch((error) => recordServerError(server, "academy", error));
}
