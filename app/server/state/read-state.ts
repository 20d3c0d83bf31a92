// Fills the tables from their stored form: a whole state file, or the same with only what has changed.
import type { StoredTables } from "../stored-sections.ts";
import { isJsonObject, membersOf } from "./json-members.ts";
import { sectionsOf } from "./state-texts.ts";
import { isTracked, type TrackedTable } from "./stored-table.ts";

const parse = (bytes: Buffer): unknown => JSON.parse(bytes.toString());

/** Every row of an object is parsed alone: all accounts together may be longer than a text can be. */
function* storedRows({ form: { keyOf } }: TrackedTable, name: string, bytes: Buffer): Generator<[string, unknown]> {
  if (!keyOf) {
    if (!isJsonObject(bytes)) throw new Error(`rankings.json : section ${name} invalide`);
    for (const [key, row] of membersOf(bytes)) yield [key, parse(row)];
    return;
  }
  const rows = parse(bytes);
  if (Array.isArray(rows)) for (const row of rows) yield [keyOf(row), row];
}

function readTable(table: TrackedTable, name: string, bytes: Buffer): void {
  const { read } = table.form;
  for (const [key, stored] of storedRows(table, name, bytes)) {
    const row = read ? read(stored) : stored;
    if (table instanceof Map) {
      if (row !== undefined) table.set(key, row);
    } else if (typeof row === "string") table.add(row);
  }
}

const isAlike = (a: unknown, b: unknown) => typeof a === typeof b && Array.isArray(a) === Array.isArray(b);

function readRecord(record: Record<string, unknown>, bytes: Buffer): void {
  if (!isJsonObject(bytes)) return;
  for (const [field, value] of membersOf(bytes)) {
    const content = record[field];
    if (isTracked(content)) readTable(content, field, value);
    else if (isAlike(content, parse(value))) record[field] = parse(value);
  }
}

export function readSections(server: StoredTables, bytes: Buffer): void {
  const sections = sectionsOf(server);
  for (const [name, section] of membersOf(bytes)) {
    const content = Object.hasOwn(sections, name) ? sections[name] : undefined;
    if (isTracked(content)) readTable(content, name, section);
    else if (content) readRecord(content as Record<string, unknown>, section);
    // Another version's: not wanted, but it must not hide that the file is broken.
    else parse(section);
  }
}

/** `gone`: the keys of rows, in the places of their tables. */
export function removeRows(content: object, gone: unknown): void {
  if (isTracked(content)) for (const key of gone as string[]) content.delete(key);
  else
    for (const [name, keys] of Object.entries(gone as object)) {
      const inner = (content as Record<string, unknown>)[name];
      if (typeof inner === "object" && inner) removeRows(inner, keys);
    }
}

/** What has been read is on the disk already. */
export function forgetChanges(content: object): void {
  if (isTracked(content)) {
    content.handedOut.clear();
    content.changed.clear();
  } else
    for (const inner of Object.values(content)) if (typeof inner === "object" && inner !== null) forgetChanges(inner);
}
