// The journal contains the changes since a large state file was last written completely, one line per write. Its name contains
// the hash of that state file, so that a journal is never applied to another file, such as a restored backup.
import { createHash, type Hash } from "node:crypto";
import { readdirSync, readFileSync, readSync, truncateSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import { type Span, withFile } from "./json-reader.ts";
import { inSteps } from "./row-texts.ts";
import { type Text, wholeText } from "./squeezed-texts.ts";

/** Smaller state files are written completely each time. */
export const JOURNAL_FROM_BYTES = 16 * 1024 * 1024;

export const endDigest = (hash: Hash): string => hash.digest("hex").slice(0, 16);

export function digestOf(pieces: Iterable<Text>): string {
  const hash = createHash("sha256");
  for (const piece of pieces) hash.update(wholeText(piece));
  return endDigest(hash);
}

export async function digestInSteps(pieces: Buffer[]): Promise<string> {
  const hash = createHash("sha256");
  await inSteps(pieces, (piece) => hash.update(piece));
  return endDigest(hash);
}

/** The journal is in the same folder as its state file. */
export const journalPath = (file: string, digest: string): string =>
  join(dirname(file), `${basename(file, "json")}${digest}.journal`);

export const findJournals = (file: string): string[] =>
  readdirSync(dirname(file))
    .filter((name) => name.startsWith(basename(file, "json")) && name.endsWith(".journal"))
    .map((name) => join(dirname(file), name));

const LINE_END = 10;
/** A line starts with the hash of its text and a space. */
const TEXT_START = 17;

/** The line for these changes. */
export const journalLine = (text: readonly Text[]): Text[] => [
  Buffer.from(`${digestOf(text)} `),
  ...text,
  Buffer.of(LINE_END),
];

const CHUNK_BYTES = 1024 * 1024;

/**
 * The positions of the texts in the journal, and the size of its valid part. A power cut may leave an incomplete last line,
 * whose write was never confirmed: it is removed. Any other unreadable line is reported as damage.
 */
export function findLines(path: string): { lines: Span[]; size: number } {
  const lines: Span[] = [];
  let size = 0;
  let position = 0;
  withFile(path, (file) => {
    const chunk = Buffer.allocUnsafe(CHUNK_BYTES);
    let start = 0;
    let digest = "";
    let hash = createHash("sha256");
    for (let count = readSync(file, chunk); count; count = readSync(file, chunk)) {
      for (let from = 0; from < count; ) {
        const found = chunk.subarray(0, count).indexOf(LINE_END, from);
        const to = found < 0 ? count : found;
        const textFrom = Math.min(from + TEXT_START - digest.length, to);
        digest += chunk.toString("latin1", from, textFrom);
        hash.update(chunk.subarray(textFrom, to));
        from = to + 1;
        if (found < 0) continue;
        const end = position + to;
        if (digest === `${endDigest(hash)} `) {
          if (start > size) throw new Error(`${path} est endommagé`);
          lines.push({ start: start + TEXT_START, end });
          size = end + 1;
        }
        start = end + 1;
        digest = "";
        hash = createHash("sha256");
      }
      position += count;
    }
  });
  if (size < position) truncateSync(path, size);
  return { lines, size };
}

/** The texts of the lines. */
export function readJournal(path: string): Buffer[] {
  const bytes = readFileSync(path);
  return findLines(path).lines.map(({ start, end }) => bytes.subarray(start, end));
}
