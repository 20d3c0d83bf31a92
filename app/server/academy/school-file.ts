// The schools lie in a file of their own. Pupils were told that a gift has arrived or a place is theirs: so it is on the disk
// before they are.
import { existsSync, readFileSync, statSync } from "node:fs";
import { mkdir } from "node:fs/promises";
import { replaceFile, sizeOf } from "../state/file-writer.ts";
import { schoolsFile } from "../state/state-file.ts";
import { emptyState } from "./new-school.ts";
import { checkState } from "./school-check.ts";
import type { AcademyState } from "./school-record.ts";

/** Three hundred classes that often play come to fifty megabytes. Once it is full, nobody can play any more. */
const MAX_BYTES = 256 * 1024 * 1024;

export function readSchools(dataDir: string): AcademyState {
  const file = schoolsFile({ dataDir });
  if (!existsSync(file)) return emptyState();
  try {
    if (statSync(file).size > MAX_BYTES) throw new Error("Academy persistence exceeds its size limit");
    return checkState(JSON.parse(readFileSync(file, "utf8")));
  } catch (error) {
    throw new Error(`Chargement des écoles refusé ; données conservées dans ${file}. ${(error as Error).message}`, {
      cause: error,
    });
  }
}

const COMMA = Buffer.from(",");

/** A state is never changed, so of each record the text is made once: a change of one school costs the text of one. */
export function createSchoolWriter(dataDir: string): (state: AcademyState) => Promise<void> {
  const texts = new WeakMap<object, Buffer>();
  const textOf = (record: object): Buffer => {
    const known = texts.get(record);
    if (known) return known;
    const text = Buffer.from(JSON.stringify(record));
    texts.set(record, text);
    return text;
  };
  const listText = (name: string, records: readonly object[]): Buffer[] => [
    Buffer.from(`,"${name}":[`),
    ...records.flatMap((record, i) => (i ? [COMMA, textOf(record)] : [textOf(record)])),
    Buffer.from("]"),
  ];

  return async ({ schema, ...lists }) => {
    const pieces = [
      Buffer.from(`{"schema":${schema}`),
      ...Object.entries(lists).flatMap(([name, records]) => listText(name, records)),
      Buffer.from("}"),
    ];
    if (sizeOf(pieces) > MAX_BYTES) throw new Error("Academy persistence exceeds its size limit");
    await mkdir(dataDir, { recursive: true, mode: 0o700 });
    await replaceFile(schoolsFile({ dataDir }), pieces);
  };
}
