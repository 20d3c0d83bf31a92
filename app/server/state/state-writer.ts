// Writes the state to disk. A small state is written completely each time. A large one is written completely from time to time;
// in between, only the changes are appended to a journal.
import { createHash } from "node:crypto";
import { mkdir, open, rm } from "node:fs/promises";
import { recordRepeatedError, recordServerError } from "../operator/error-journal.ts";
import { markRankingsDirty, type ServerContext, type StateWriter } from "../server-context.ts";
import { createQueue, createWriter, explainWriteError, replaceFile, sizeOf, writeAt } from "./file-writer.ts";
import { endDigest, findJournals, JOURNAL_FROM_BYTES, journalLine, journalPath } from "./journal.ts";
import type { Scope } from "./row-texts.ts";
import { NOTHING_STORED, type StoredState, stateFile } from "./state-file.ts";
import { createStateTexts } from "./state-texts.ts";

/** The larger the file, the less often it is written completely, so that the disk is free for other work. */
const BYTES_PER_MS = 500;

/** The minimum interval between journal lines with the operator's statistics. */
const LATE_MS = 5000;

export const UNTAKEN = "A row was changed without having been taken from its table by get, find or changeEach";

async function readFrom(path: string, start: number, end: number): Promise<Buffer> {
  const file = await open(path);
  try {
    return (await file.read(Buffer.alloc(end - start), 0, end - start, start)).buffer;
  } finally {
    await file.close();
  }
}

/** `disk` describes the files that were loaded at the start. */
export function createStateWriter(
  server: ServerContext,
  disk: StoredState,
  journalFrom = JOURNAL_FROM_BYTES,
): StateWriter {
  const { dataDir } = server;
  const file = stateFile(server);
  const texts = createStateTexts(server);
  // Keeps lines from being added to the journal while it is being replaced.
  const inTurn = createQueue();
  let stored = disk;
  let storedAt = performance.now();
  let lateAt = Number.NEGATIVE_INFINITY;
  let looksAtAll = false;
  let failure = "";

  const reportUntaken = () => {
    recordServerError(server, "state", new Error(UNTAKEN));
    markRankingsDirty(server);
  };

  const isLarge = () => stored.size >= journalFrom;

  async function putInPlace(next: StoredState, journalEnd: number, replace: () => Promise<void>): Promise<void> {
    const { digest, journalSize } = stored;
    const added = journalSize - journalEnd;
    if (added) {
      const lines = await readFrom(journalPath(file, digest), journalEnd, journalSize);
      await writeAt(journalPath(file, next.digest), 0, [lines]);
    }
    try {
      await replace();
      stored = { ...next, journalSize: added };
    } catch (error) {
      // It is unknown which of the two files is in place, so no journal may continue it.
      stored = NOTHING_STORED;
      throw error;
    }
  }

  async function writeWhole(): Promise<void> {
    await mkdir(dataDir, { recursive: true, mode: 0o700 }).catch(() => {});
    const scope: Scope = { look: looksAtAll || isLarge() ? "everywhere" : "for missing", withLate: true };
    looksAtAll = false;
    if (await texts.prepare(scope)) reportUntaken();

    // All pieces are from the same moment. Later journal lines also belong to the new file.
    const { pieces, change, journalEnd } = await inTurn(async () => ({
      pieces: texts.whole(server.now()),
      change: texts.changes.latest,
      journalEnd: stored.journalSize,
    }));
    const size = sizeOf(pieces);
    const hash = createHash("sha256");
    let digest = "";
    const switchTo = async (replace: () => Promise<void>) => {
      if (size >= journalFrom) digest = endDigest(hash);
      await inTurn(() => putInPlace({ size, digest, journalSize: 0 }, journalEnd, replace));
    };
    await replaceFile(file, pieces, switchTo, hash);
    texts.settle(change, scope);
    storedAt = performance.now();
    const current = journalPath(file, digest);
    for (const journal of findJournals(file)) if (journal !== current) await rm(journal, { force: true });
  }

  async function addToJournal(): Promise<void> {
    const scope: Scope = { look: "at taken", withLate: performance.now() - lateAt >= LATE_MS };
    if (await texts.prepare(scope)) reportUntaken();
    const changed = texts.changed(scope);
    const change = texts.changes.latest;
    if (changed) {
      const line = journalLine(changed);
      await writeAt(journalPath(file, stored.digest), stored.journalSize, line);
      stored = { ...stored, journalSize: stored.journalSize + sizeOf(line) };
      texts.settle(change, scope);
    }
    if (scope.withLate) lateAt = performance.now();
    else markRankingsDirty(server);
  }

  async function attempt(write: () => Promise<void>): Promise<boolean> {
    try {
      await write();
      failure = "";
      return true;
    } catch (error) {
      failure = explainWriteError(error);
      console.warn("[Tallyfox] Impossible de sauvegarder les classements:", failure);
      recordRepeatedError(server, "state", failure);
      return false;
    }
  }

  const replaceWhole = createWriter(() => attempt(writeWhole));
  const add = createWriter(async () => {
    // The file may have been replaced while this write was waiting.
    const isAdded = await inTurn(async () => (isLarge() ? attempt(addToJournal) : undefined));
    return isAdded ?? replaceWhole();
  });

  return {
    saveRankings: () => (isLarge() ? add() : replaceWhole()),
    writeRankingsSnapshot() {
      looksAtAll = true;
      return replaceWhole();
    },
    async saveChanges() {
      const scope: Scope = { look: "everywhere", withLate: true };
      if (await texts.prepare(scope)) reportUntaken();
      if (stored.size && !texts.changed(scope)) return true;
      lateAt = Number.NEGATIVE_INFINITY;
      return isLarge() ? add() : replaceWhole();
    },
    async findUntaken() {
      if (await texts.prepare({ look: "around", withLate: true })) reportUntaken();
    },
    writeFailure: () => failure,
    isSnapshotBehind: (forLong = false) =>
      stored.journalSize > 0 &&
      (!forLong || stored.journalSize > stored.size || performance.now() - storedAt >= stored.size / BYTES_PER_MS),
  };
}
