// Writes files so that they survive a power cut, a full disk and a crash.
import type { Hash } from "node:crypto";
import { constants, renameSync } from "node:fs";
import { type FileHandle, open, rename, rm } from "node:fs/promises";
import { dirname } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import { type Text, wholeText } from "./squeezed-texts.ts";

const TRIES = 10;

/** On Windows, a virus scanner or a backup program may lock the old file for a moment. */
const isHeld = (error: unknown) => ["EPERM", "EACCES", "EBUSY"].includes((error as NodeJS.ErrnoException).code ?? "");

export async function renameOver(from: string, to: string, tries = TRIES): Promise<void> {
  try {
    await rename(from, to);
  } catch (error) {
    if (tries === 1 || !isHeld(error)) throw error;
    await pause(50);
    await renameOver(from, to, tries - 1);
  }
}

/** Synchronous, for files that must be in place before the program continues. */
export function renameOverSync(from: string, to: string, tries = TRIES): void {
  try {
    renameSync(from, to);
  } catch (error) {
    if (tries === 1 || !isHeld(error)) throw error;
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 5);
    renameOverSync(from, to, tries - 1);
  }
}

/** The number of buffers that the system accepts in one call, and the bytes prepared for one call. */
const BATCH = 1000;
const BATCH_BYTES = 1024 * 1024;

export const sizeOf = (pieces: readonly { length: number }[]): number =>
  pieces.reduce((sum, { length }) => sum + length, 0);

/** Writes the pieces without joining them: joining a hundred megabytes would delay every request. */
async function writePieces(file: FileHandle, pieces: readonly Text[], start: number, hash?: Hash): Promise<void> {
  let position = start;
  for (let from = 0; from < pieces.length; ) {
    const batch: Buffer[] = [];
    for (let size = 0; from < pieces.length && batch.length < BATCH && size < BATCH_BYTES; from++) {
      const piece = wholeText(pieces[from]!);
      size += piece.length;
      hash?.update(piece);
      batch.push(piece);
    }
    const end = position + sizeOf(batch);
    position += (await file.writev(batch, position)).bytesWritten;
    // When the disk is full, `writev` may write only a part without an error. Writing the rest then throws the reason.
    while (position < end) {
      const rest = Buffer.concat(batch).subarray(position - end);
      position += (await file.write(rest, 0, rest.length, position)).bytesWritten;
    }
  }
}

/** Writes the pieces at this position of the file and waits until they are on disk. */
export async function writeAt(path: string, start: number, pieces: readonly Text[]): Promise<void> {
  const file = await open(path, constants.O_RDWR | constants.O_CREAT, 0o600);
  try {
    await writePieces(file, pieces, start);
    await file.datasync();
  } finally {
    await file.close();
  }
  if (start === 0) await syncFolder(dirname(path));
}

async function syncFolder(path: string): Promise<void> {
  if (process.platform === "win32") return;
  const folder = await open(path);
  await folder.sync().finally(() => folder.close());
}

/**
 * At any time, the file is either the complete old one or the complete new one. `beforeSwitch` is called when the new file is
 * complete and the old one is still in place; `hash` has then received all of the content.
 */
export async function replaceFile(
  path: string,
  pieces: readonly Text[],
  beforeSwitch: (putInPlace: () => Promise<void>) => Promise<void> = (putInPlace) => putInPlace(),
  hash?: Hash,
): Promise<void> {
  const temporary = `${path}.tmp`;
  try {
    const file = await open(temporary, "w", 0o600);
    try {
      await writePieces(file, pieces, 0, hash);
      // Without this, a power cut after the rename could leave an empty file.
      await file.sync();
    } finally {
      await file.close();
    }
    await beforeSwitch(async () => {
      await renameOver(temporary, path);
      await syncFolder(dirname(path));
    });
  } catch (error) {
    await rm(temporary, { force: true }).catch(() => {});
    throw error;
  }
}

/** Runs tasks one after the other. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(work);
    last = result.catch(() => {});
    return result;
  };
}

/**
 * Runs the writes of one file one after the other. A write reads the data when it starts, so all callers during a running write
 * can share the next one.
 */
export function createWriter(write: () => Promise<boolean>): () => Promise<boolean> {
  let busy = false;
  let latest = Promise.resolve(true);
  let next: Promise<boolean> | undefined;
  const start = async () => {
    next = undefined;
    busy = true;
    try {
      return await write();
    } finally {
      busy = false;
    }
  };
  return () => {
    if (!busy && !next) latest = start();
    else if (!next) latest = next = latest.then(start);
    return latest;
  };
}

const ADVICE: Record<string, string> = {
  ENOSPC: "Le disque est plein : libérez de la place, la sauvegarde reprendra d'elle-même.",
  EDQUOT: "Le quota du disque est atteint : libérez de la place, la sauvegarde reprendra d'elle-même.",
  EACCES:
    "Le dossier n'est pas accessible en écriture : corrigez ses permissions, la sauvegarde reprendra d'elle-même.",
  EPERM: "Le dossier n'est pas accessible en écriture : corrigez ses permissions, la sauvegarde reprendra d'elle-même.",
  EROFS: "Le disque est en lecture seule : remontez-le en écriture, la sauvegarde reprendra d'elle-même.",
};

/** The reason of the error, and advice for the operator. */
export function explainWriteError(error: unknown): string {
  const { message, code } = error as NodeJS.ErrnoException;
  return [message, ADVICE[code ?? ""]].filter(Boolean).join(" — ");
}
