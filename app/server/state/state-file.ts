// The file that holds everything that survives a restart: how it is read at the start, and its daily copies.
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

/** The academy writes its schools itself. */
export const schoolsFile = ({ dataDir }: { dataDir: string }): string => join(dataDir, "academy-schools.json");

const COPY = /^(?:rankings|academy-schools)-(\d{4}-\d{2}-\d{2})\.json$/;
/** Of a daily copy; empty for any other file. */
const dayOf = (name: string) => COPY.exec(name)?.[1] ?? "";

/** What lies on the disk. */
export interface StoredState {
  /** Of the state file, in bytes; 0: there is none that a journal could continue. */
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

/** What was written after the state file, and belongs to it. Gives the size of the journal. */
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

/** One copy for whoever repairs the file: a service that is started again and again would fill the disk with them. */
function keepCopy(file: string, now: number): void {
  const copies = `${basename(file)}.corrupted.`;
  const folder = dirname(file);
  const { size } = statSync(file);
  if (readdirSync(folder).some((name) => name.startsWith(copies) && statSync(join(folder, name)).size === size)) return;
  copyFileSync(file, join(folder, copies + now));
}

/**
 * Whoever restores a copy may forget to give it back its name. Beside a state file it is only named; without one the
 * server would begin anew, and a day later write over the copies.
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

/** Refuses a file that it cannot read whole: nothing may be written over it. */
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
      // The file itself is still there.
    }
    throw new Error(`Chargement des comptes refusé ; données conservées dans ${file}. ${(error as Error).message}`, {
      cause: error,
    });
  }
}

// Backups

export const backupFolder = ({ dataDir }: { dataDir: string }): string => join(dataDir, "backups");

/** The names of the copies, the oldest first. */
export async function listBackups(server: ServerContext): Promise<string[]> {
  const folder = backupFolder(server);
  if (!existsSync(folder)) return [];
  return (await readdir(folder)).filter(dayOf).sort((a, b) => (dayOf(a) + a < dayOf(b) + b ? -1 : 1));
}

/**
 * All but those of the last days on which the server ran, however long ago that was. Days that are still to come belong to
 * a clock that was wrong: they go before all others.
 */
function outdated(names: string[], today: string): string[] {
  const isToCome = (day: string) => day > today;
  const days = [...new Set(names.map(dayOf))];
  const kept = [...days.filter(isToCome), ...days.filter((day) => !isToCome(day))].slice(-BACKUP_RETENTION_DAYS);
  return names.filter((name) => !kept.includes(dayOf(name)));
}

async function putCopy(file: string, copy: string): Promise<void> {
  // With the rights of the file.
  await copyFile(file, `${copy}.tmp`);
  await renameOver(`${copy}.tmp`, copy);
}

async function backUp(file: string, day: string, folder: string): Promise<void> {
  if (existsSync(file)) await putCopy(file, join(folder, `${basename(file, ".json")}-${day}.json`));
}

/**
 * Without the secret no copy can be restored. Somebody who lost the data folder may have started with an empty one: the
 * secret of the earlier copies then stays beside the new one.
 */
async function backUpSecret(server: ServerContext, day: string, folder: string): Promise<void> {
  const copy = join(folder, SECRET_FILE);
  const former = await readFile(copy, "utf8").catch(() => undefined);
  if (former?.trim() === server.secret) return;
  if (former !== undefined) await renameOver(copy, `${copy}-${day}`);
  await putCopy(join(server.dataDir, SECRET_FILE), copy);
}

/** They hold names like any other copy, and go when the oldest backup is younger and all days are there. */
async function removeCorrupted(server: ServerContext): Promise<void> {
  const days = new Set((await listBackups(server)).map(dayOf));
  if (days.size < BACKUP_RETENTION_DAYS) return;
  const [oldest = ""] = days;
  for (const name of await readdir(server.dataDir)) {
    const [, madeAt] = /\.corrupted\.(\d{13})$/.exec(name) ?? [];
    if (madeAt && getDayKey(Number(madeAt)) < oldest) await rm(join(server.dataDir, name)).catch(() => {});
  }
}

/** One copy a day of accounts and schools, seven days kept. */
export async function backupRankings(server: ServerContext): Promise<void> {
  const folder = backupFolder(server);
  try {
    // The copy must stand alone.
    const isBehind = server.stateChanged || server.isSnapshotBehind();
    if (isBehind && !(await server.writeRankingsSnapshot())) throw new Error(server.writeFailure());
    await mkdir(folder, { recursive: true, mode: 0o700 });
    const day = getDayKey(server.now());
    await backUpSecret(server, day, folder);
    await backUp(stateFile(server), day, folder);
    // The schools last: where the two disagree on what a player gave away, theirs counts.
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
