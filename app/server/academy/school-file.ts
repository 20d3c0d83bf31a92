// Reads and writes `academy-schools.json`. Schools have their own file, because the server confirms each of their
// changes only after writing it to the disk.
import { existsSync, readFileSync, statSync } from "node:fs";
import { mkdir, rm } from "node:fs/promises";
import { replaceFile, sizeOf, writeAt } from "../state/file-writer.ts";
import {
  digestInSteps,
  digestOf,
  findJournals,
  JOURNAL_FROM_BYTES,
  journalLine,
  journalPath,
  readJournal,
} from "../state/journal.ts";
import { inSteps } from "../state/row-texts.ts";
import { schoolsFile } from "../state/state-file.ts";
import { emptyState } from "./new-school.ts";
import { changesBetween, type Lists, withChanges } from "./school-changes.ts";
import { checkState } from "./school-check.ts";
import type { AcademyState } from "./school-record.ts";

/** 300 classes that play often need about 50 MB. Above the limit no change can be stored, so the schools stop working. */
const MAX_BYTES = 256 * 1024 * 1024;

export function readSchools(dataDir: string): AcademyState {
  const file = schoolsFile({ dataDir });
  if (!existsSync(file)) return emptyState();
  try {
    if (statSync(file).size > MAX_BYTES) throw new Error("Academy persistence exceeds its size limit");
    const bytes = readFileSync(file);
    const journal = journalPath(file, digestOf([bytes]));
    const lines = existsSync(journal) ? readJournal(journal) : [];
    return checkState(withChanges(JSON.parse(bytes.toString()), lines));
  } catch (error) {
    throw new Error(`Chargement des écoles refusé ; données conservées dans ${file}. ${(error as Error).message}`, {
      cause: error,
    });
  }
}

const COMMA = Buffer.from(",");

/**
 * A small state is written as a whole. For a large one a journal next to the file takes the changes, until the journal
 * is as large as the file. Otherwise every answer of a pupil would write about 50 MB.
 */
export function createSchoolWriter(dataDir: string, journalFrom = JOURNAL_FROM_BYTES) {
  const file = schoolsFile({ dataDir });
  /** The JSON text of each record. Records are never modified, so a text stays valid. */
  const texts = new WeakMap<object, Buffer>();
  const textOf = (record: object): Buffer => {
    const known = texts.get(record);
    if (known) return known;
    const text = Buffer.from(JSON.stringify(record));
    texts.set(record, text);
    return text;
  };
  const listTexts = (lists: Lists): Buffer[] =>
    Object.entries(lists).flatMap(([name, records]) => [
      Buffer.from(`,"${name}":[`),
      ...records.flatMap((record, i) => (i ? [COMMA, textOf(record)] : [textOf(record)])),
      Buffer.from("]"),
    ]);

  /** The stored lists, and the journal with its current and maximum size. With `most` 0 the next write replaces the file. */
  let stored = { lists: {} as Lists, journal: "", size: 0, most: 0 };
  let isWholeWanted = false;

  async function writeWhole(schema: number, lists: Lists): Promise<void> {
    isWholeWanted = false;
    // After a start no record has its text yet.
    await inSteps(Object.values(lists).flat(), textOf);
    const pieces = [Buffer.from(`{"schema":${schema}`), ...listTexts(lists), Buffer.from("}")];
    const size = sizeOf(pieces);
    if (size > MAX_BYTES) throw new Error("Academy persistence exceeds its size limit");
    const most = size < journalFrom ? 0 : Math.min(size, MAX_BYTES - size);
    const journal = most ? journalPath(file, await digestInSteps(pieces)) : "";
    await mkdir(dataDir, { recursive: true, mode: 0o700 });
    // After a failed replacement the content of the file is unknown, so no journal may continue it.
    stored.most = 0;
    await replaceFile(file, pieces);
    stored = { lists, journal, size: 0, most };
    for (const former of findJournals(file)) await rm(former, { force: true });
  }

  return {
    async write({ schema, ...lists }: AcademyState): Promise<void> {
      if (isWholeWanted || !stored.most) return writeWhole(schema, lists);
      const { gone, changed } = changesBetween(stored.lists, lists);
      const line = journalLine([
        Buffer.from(`{"gone":${JSON.stringify(gone)}`),
        ...listTexts(changed),
        Buffer.from("}"),
      ]);
      const size = stored.size + sizeOf(line);
      if (size > stored.most) return writeWhole(schema, lists);
      await writeAt(stored.journal, stored.size, line);
      stored = { ...stored, lists, size };
    },
    /** Makes the next write include all changes in the file. Returns false when there is no journal. */
    endJournal(): boolean {
      isWholeWanted = findJournals(file).length > 0;
      return isWholeWanted;
    },
  };
}
