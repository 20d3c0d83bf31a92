// The schools lie in a file of their own. Pupils were told that a gift has arrived or a place is theirs: so it is on the disk
// before they are.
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

/** Three hundred classes that often play come to fifty megabytes. Once it is full, nobody can play any more. */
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
 * Writes a state. A small one goes into its file whole. Of a large one a journal beside the file takes what has changed, until
 * it is as large itself: an answer of one pupil would otherwise put fifty megabytes on the disk.
 */
export function createSchoolWriter(dataDir: string, journalFrom = JOURNAL_FROM_BYTES) {
  const file = schoolsFile({ dataDir });
  /** Records are never changed, so the text of each is made once. */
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

  /** What the disk holds, and how large the journal is and may become. 0: the file is to be written anew. */
  let stored = { lists: {} as Lists, journal: "", size: 0, most: 0 };
  let isWholeWanted = false;

  async function writeWhole(schema: number, lists: Lists): Promise<void> {
    isWholeWanted = false;
    // After a start none of them has a text yet.
    await inSteps(Object.values(lists).flat(), textOf);
    const pieces = [Buffer.from(`{"schema":${schema}`), ...listTexts(lists), Buffer.from("}")];
    const size = sizeOf(pieces);
    if (size > MAX_BYTES) throw new Error("Academy persistence exceeds its size limit");
    const most = size < journalFrom ? 0 : Math.min(size, MAX_BYTES - size);
    const journal = most ? journalPath(file, await digestInSteps(pieces)) : "";
    await mkdir(dataDir, { recursive: true, mode: 0o700 });
    // Should it fail, nobody knows which file lies there, and no journal can continue it.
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
    /** The next write puts everything into the file. False: it is all there. */
    endJournal(): boolean {
      isWholeWanted = findJournals(file).length > 0;
      return isWholeWanted;
    },
  };
}
