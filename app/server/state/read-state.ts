// Fills the tables from the state file, or from a line of the journal, which contains only changes.
import type { StoredTables } from "../stored-sections.ts";
import type { JsonReader } from "./json-reader.ts";
import { PACK_FROM_BYTES } from "./packed-rows.ts";
import { squeeze } from "./squeezed-texts.ts";
import { sectionsOf } from "./state-texts.ts";
import { isTracked, type TrackedTable } from "./stored-table.ts";

const LINE_END = 10;

/** Parses each row separately, because all accounts together may exceed the maximum string length of V8. */
function* storedRows(
  { form: { keyOf } }: TrackedTable,
  name: string,
  reader: JsonReader,
): Generator<[string, unknown, Buffer?]> {
  if (keyOf) {
    if (!reader.isList()) return void reader.parse();
    for (const _ of reader.items()) {
      const row = reader.parse();
      yield [keyOf(row), row];
    }
    return;
  }
  if (!reader.isObject()) throw new Error(`rankings.json : section ${name} invalide`);
  for (const key of reader.members()) {
    const bytes = reader.bytes();
    yield [key, JSON.parse(bytes.toString()), bytes];
  }
}

function readTable(table: TrackedTable, name: string, reader: JsonReader): void {
  const { read } = table.form;
  for (const [key, stored, bytes] of storedRows(table, name, reader)) {
    const row = read ? read(stored) : stored;
    if (table instanceof Set) {
      if (typeof row === "string") table.add(row);
    } else if (row !== undefined) {
      table.set(key, row);
      // A text with line breaks comes from a file edited by hand. It could not be written as one line of the journal.
      if (table.rest && bytes && bytes.length >= PACK_FROM_BYTES && !bytes.includes(LINE_END))
        table.rest(key, squeeze(Buffer.concat([Buffer.from(`,${JSON.stringify(key)}:`), bytes])));
    }
  }
}

const isAlike = (a: unknown, b: unknown) => typeof a === typeof b && Array.isArray(a) === Array.isArray(b);

function readRecord(record: Record<string, unknown>, reader: JsonReader): void {
  if (!reader.isObject()) return void reader.parse();
  for (const field of reader.members()) {
    const content = record[field];
    if (isTracked(content)) {
      readTable(content, field, reader);
      continue;
    }
    const value = reader.parse();
    if (isAlike(content, value)) record[field] = value;
  }
}

export function readSections(server: StoredTables, reader: JsonReader): void {
  const sections = sectionsOf(server);
  for (const name of reader.members()) {
    const content = Object.hasOwn(sections, name) ? sections[name] : undefined;
    if (isTracked(content)) readTable(content, name, reader);
    else if (content) readRecord(content as Record<string, unknown>, reader);
    // Unknown sections are skipped, but still parsed, so that a broken file is noticed.
    else reader.parse();
  }
}

/** `gone` contains the keys of deleted rows, in the structure of the section. */
export function removeRows(content: object, gone: unknown): void {
  if (isTracked(content)) for (const key of gone as string[]) content.delete(key);
  else
    for (const [name, keys] of Object.entries(gone as object)) {
      const inner = (content as Record<string, unknown>)[name];
      if (typeof inner === "object" && inner) removeRows(inner, keys);
    }
}

/** Marks the rows as unchanged after reading them, so that they are not written again. */
export function forgetChanges(content: object): void {
  if (isTracked(content)) {
    content.handedOut.clear();
    content.changed.clear();
  } else
    for (const inner of Object.values(content)) if (typeof inner === "object" && inner !== null) forgetChanges(inner);
}
