// The file with all data that must survive a restart: reading it at the start, and its daily backups.
import { createHash } from "node:crypto";
import { copyFileSync, existsSync, fstatSync, readdirSync, statSync } from "node:fs";
import { copyFile, mkdir, readdir, readFile, rm } from "node:fs/promises";
import { basename, dirname, join } from "node:path";
import { getDayKey } from "../period-keys.ts";
import type { ServerContext } from "../server-context.ts";
import { BACKUP_RETENTION_DAYS } from "../server-limits.ts";
import { explainWriteError, renameOver } from "./file-writer.ts";
import { endDigest, findLines, journalPath } from "./journal.ts";
import { readSpan, withFile } from "./json-reader.ts";
import { forgetChanges, readSections, removeRows } from "./read-state.ts";
import { SECRET_FILE } from "./server-secret.ts";
import { sectionsOf } from "./state-texts.ts";

export const stateFile = ({ dataDir }: { dataDir: string }): string => join(dataDir, "rankings.json");

/** This file is written by the academy. */
export const schoolsFile = ({ dataDir }: { dataDir: string }): string => join(dataDir, "academy-schools.json");

const COPY = /^(?:rankings|academy-schools)-(\d{4}-\d{2}-\d{2})\.json$/;
/** The date of a daily backup; "" for any other file. */
const dayOf = (name: string) => COPY.exec(name)?.[1] ?? "";

/** The state on disk. */
export interface StoredState {
  /** The size of the state file in bytes; 0 when there is no file that a journal could continue. */
  size: number;
  digest: string;
  journalSize: number;
}

export const NOTHING_STORED: StoredState = { size: 0, digest: "", journalSize: 0 };

function readStateFile(server: ServerContext, path: string): Pick<StoredState, "size" | "digest"> {
  const hash = createHash("sha256");
  const size = withFile(path, (file) => {
    const { size } = fstatSync(file);
    const reader = readSpan(file, { start: 0, end: size }, (bytes) => hash.update(bytes));
    try {
      if (!reader.isObject()) {
        reader.parse();
        throw new Error("rankings.json doit contenir un objet de sauvegarde");
      }
      readSections(server, reader);
      reader.end();
    } catch (error) {
      throw error instanceof SyntaxError ? new Error("rankings.json contient un JSON illisible") : error;
    }
    return size;
  });
  return { size, digest: endDigest(hash) };
}

/** Applies the journal of the state file. Returns the size of its valid part. */
function replayJournal(server: ServerContext, path: string): number {
  if (!existsSync(path)) return 0;
  const { lines, size } = findLines(path);
  withFile(path, (file) => {
    for (const line of lines) {
      const reader = readSpan(file, line);
      for (const part of reader.members())
        if (part === "changed") readSections(server, reader);
        else removeRows(sectionsOf(server), reader.parse());
    }
  });
  return size;
}

/** Keeps one copy of each damaged file for repair. A service that keeps restarting must not fill the disk. */
function keepCopy(file: string, now: number): void {
  const copies = `${basename(file)}.corrupted.`;
  const folder = dirname(file);
  const { size } = statSync(file);
  if (readdirSync(folder).some((name) => name.startsWith(copies) && statSync(join(folder, name)).size === size)) return;
  copyFileSync(file, join(folder, copies + now));
}

/**
 * An operator who restores a backup may forget to rename it. If there is a state file, the server only logs advice. Without one
 * it refuses to start: otherwise it would begin with an empty state and later overwrite the backups.
 */
export function noticeCopies(dataDir: string): void {
  if (!existsSync(dataDir)) return;
  for (const name of readdirSync(dataDir).filter(dayOf)) {
    const file = `${name.slice(0, -"-2026-01-01.json".length)}.json`;
    const advice = `${join(dataDir, name)} est une copie de sauvegarde : pour la restaurer, renommez-la en ${file} avant de démarrer`;
    if (!existsSync(join(dataDir, file))) throw new Error(`Chargement des comptes refusé. ${advice}.`);
    console.warn(`[Tallyfox] ${advice}. ${file} a été chargé à sa place.`);
  }
}

/** Throws if the file cannot be read completely, so that it is never overwritten. */
export function loadRankingsFromDisk(server: ServerContext): StoredState {
  const file = stateFile(server);
  if (!existsSync(file)) return NOTHING_STORED;
  try {
    const { size, digest } = readStateFile(server, file);
    const journalSize = replayJournal(server, journalPath(file, digest));
    forgetChanges(sectionsOf(server));
    const { rankings, soloRankings, teacherClasses } = server;
    console.log(
      `[Tallyfox] ${rankings.size} classements + ${soloRankings.size} solo + ${teacherClasses.size} classes chargés depuis ${file}`,
    );
    return { size, digest, journalSize };
  } catch (error) {
    try {
      keepCopy(file, server.now());
    } catch {
      // The original file still exists.
    }
    throw new Error(`Chargement des comptes refusé ; données conservées dans ${file}. ${(error as Error).message}`, {
      cause: error,
    });
  }
}

// Backups

export const backupFolder = ({ dataDir }: { dataDir: string }): string => join(dataDir, "backups");

/** The file names, the oldest first. */
export async function listBackups(server: ServerContext): Promise<string[]> {
  const folder = backupFolder(server);
  if (!existsSync(folder)) return [];
  return (await readdir(folder)).filter(dayOf).sort((a, b) => (dayOf(a) + a < dayOf(b) + b ? -1 : 1));
}

/**
 * All backups except those of the last days on which the server was running, however long ago. Dates in the future come from a
 * wrong clock, and are removed first.
 */
function outdated(names: string[], today: string): string[] {
  const isToCome = (day: string) => day > today;
  const days = [...new Set(names.map(dayOf))];
  const kept = [...days.filter(isToCome), ...days.filter((day) => !isToCome(day))].slice(-BACKUP_RETENTION_DAYS);
  return names.filter((name) => !kept.includes(dayOf(name)));
}

async function putCopy(file: string, copy: string): Promise<void> {
  // Copying keeps the access rights of the file.
  await copyFile(file, `${copy}.tmp`);
  await renameOver(`${copy}.tmp`, copy);
}

async function backUp(file: string, day: string, folder: string): Promise<void> {
  if (existsSync(file)) await putCopy(file, join(folder, `${basename(file, ".json")}-${day}.json`));
}

/**
 * A backup cannot be used without the secret. If the folder was lost and the server has created a new secret, the secret of the
 * earlier backups is kept beside it.
 */
async function backUpSecret(server: ServerContext, day: string, folder: string): Promise<void> {
  const copy = join(folder, SECRET_FILE);
  const former = await readFile(copy, "utf8").catch(() => undefined);
  if (former?.trim() === server.secret) return;
  if (former !== undefined) await renameOver(copy, `${copy}-${day}`);
  await putCopy(join(server.dataDir, SECRET_FILE), copy);
}

/**
 * Copies of damaged files contain personal data like any backup. They are deleted when they are older than the oldest backup
 * and all daily backups exist.
 */
async function removeCorrupted(server: ServerContext): Promise<void> {
  const days = new Set((await listBackups(server)).map(dayOf));
  if (days.size < BACKUP_RETENTION_DAYS) return;
  const [oldest = ""] = days;
  for (const name of await readdir(server.dataDir)) {
    const [, madeAt] = /\.corrupted\.(\d{13})$/.exec(name) ?? [];
    if (madeAt && getDayKey(Number(madeAt)) < oldest) await rm(join(server.dataDir, name)).catch(() => {});
  }
}

/** Makes one backup of accounts and schools per day, and keeps seven days. */
export async function backupRankings(server: ServerContext): Promise<void> {
  const folder = backupFolder(server);
  try {
    // A backup must be complete without a journal.
    const isBehind = server.stateChanged || server.isSnapshotBehind();
    if (isBehind && !(await server.writeRankingsSnapshot())) throw new Error(server.writeFailure());
    await mkdir(folder, { recursive: true, mode: 0o700 });
    const day = getDayKey(server.now());
    await backUpSecret(server, day, folder);
    await backUp(stateFile(server), day, folder);
    // The schools are copied last, because their file wins if the two differ about what a player has given away.
    await server.academy?.writeWhole();
    await backUp(schoolsFile(server), day, folder);
    for (const name of outdated(await listBackups(server), day)) await rm(join(folder, name)).catch(() => {});
    await removeCorrupted(server);
  } catch (error) {
    const reason = `La copie de sauvegarde a échoué : ${explainWriteError(error)}`;
    console.warn(`[Tallyfox] ${reason}`);
    throw new Error(reason, { cause: error });
  }
}
