// What has changed since a large state file was written whole, one line a write. The name of the journal holds the digest
// of the file that it continues: whoever puts another file back gets that file and nothing else.
import { createHash, type Hash } from "node:crypto";
import { readdirSync, readFileSync, truncateSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import { inSteps } from "./row-texts.ts";

/** Smaller files are written whole each time. */
export const JOURNAL_FROM_BYTES = 16 * 1024 * 1024;

const endDigest = (hash: Hash): string => hash.digest("hex").slice(0, 16);

export function digestOf(pieces: Iterable<Buffer>): string {
  const hash = createHash("sha256");
  for (const piece of pieces) hash.update(piece);
  return endDigest(hash);
}

export async function digestInSteps(pieces: Buffer[]): Promise<string> {
  const hash = createHash("sha256");
  await inSteps(pieces, (piece) => hash.update(piece));
  return endDigest(hash);
}

/** Beside the file that it continues. */
export const journalPath = (file: string, digest: string): string =>
  join(dirname(file), `${basename(file, "json")}${digest}.journal`);

export const findJournals = (file: string): string[] =>
  readdirSync(dirname(file))
    .filter((name) => name.startsWith(basename(file, "json")) && name.endsWith(".journal"))
    .map((name) => join(dirname(file), name));

const LINE_END = 10;
/** The digest of the text and a space. */
const TEXT_START = 17;

/** A line for these changes. */
export const journalLine = (text: readonly Buffer[]): Buffer[] => [
  Buffer.from(`${digestOf(text)} `),
  ...text,
  Buffer.of(LINE_END),
];

function isWhole(line: Buffer): boolean {
  const text = line.subarray(TEXT_START);
  return line.toString("latin1", 0, TEXT_START) === `${digestOf([text])} `;
}

/**
 * The lines of a journal. A power cut may leave half of the last one, which nobody was told of: it is cut off. Anything
 * else that cannot be read is damage.
 */
export function readJournal(path: string): { lines: Buffer[]; size: number } {
  const bytes = readFileSync(path);
  const lines: Buffer[] = [];
  let size = 0;
  let start = 0;
  for (let end = bytes.indexOf(LINE_END); end >= 0; end = bytes.indexOf(LINE_END, start)) {
    const line = bytes.subarray(start, end);
    if (isWhole(line)) {
      if (start > size) throw new Error(`${path} est endommagé`);
      lines.push(line.subarray(TEXT_START));
      size = end + 1;
    }
    start = end + 1;
  }
  if (size < bytes.length) truncateSync(path, size);
  return { lines, size };
}
