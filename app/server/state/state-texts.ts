// The state as JSON text: the sections with their tables and plain fields.
import type { ServerContext } from "../server-context.ts";
import { type StoredTables, storedSections } from "../stored-sections.ts";
import { type Changes, createRowTexts, type Scope, type StateText } from "./row-texts.ts";
import type { Text } from "./squeezed-texts.ts";
import { isTracked } from "./stored-table.ts";

/**
 * The opening brace belongs to the first name: `{"rankings":`, then `,"name":` for the others.
 */
const nameOf = (name: string, isFirst: boolean) => Buffer.from(`${isFirst ? "{" : ","}${JSON.stringify(name)}:`);
const END = Buffer.from("}");

/** Plain fields are small, so each one is compared as a whole at every write. */
function createFieldText(record: Record<string, unknown>, field: string, changes: Changes): StateText {
  // No JSON text is empty, so the first `renew` always counts as a change.
  let text = "";
  let change = 0;
  // The highest change number known to be on disk. The field is pending while `change` is greater.
  let settled = 0;
  const renew = () => {
    // `JSON.stringify` returns undefined for an undefined field, which would leave the name
    // without a value.
    const now = JSON.stringify(record[field]) ?? "null";
    // All fields and tables share this counter, so one number can settle the whole state.
    if (now !== text) change = ++changes.latest;
    text = now;
    return Buffer.from(text);
  };
  return {
    prepare: async () => false,
    addWhole: (pieces) => pieces.push(renew()),
    addChanged(pieces) {
      const now = renew();
      return change > settled && pieces.push(now) > 0;
    },
    removed: () => undefined,
    settle(latest) {
      // With change 7 found during a write that covers 5, `settle(5)` leaves 7 pending. The
      // maximum keeps a late, smaller number from undoing a newer one.
      settled = Math.max(settled, latest);
    },
  };
}

function createRecordTexts(record: Record<string, unknown>, changes: Changes, isState: boolean): StateText {
  // The members are listed once. Fields are read anew from the record, but tables are held by
  // reference, so a table must be changed in place, not replaced.
  const members = Object.entries(record).map(([name, content]): [string, StateText] => {
    if (isTracked(content)) return [name, createRowTexts(content, changes)];
    if (isState) return [name, createRecordTexts(content as Record<string, unknown>, changes, false)];
    return [name, createFieldText(record, name, changes)];
  });
  return {
    async prepare(scope) {
      let stale = false;
      // The await stands first so that every member is prepared, even after one was stale.
      for (const [, text] of members) stale = (await text.prepare(scope)) || stale;
      return stale;
    },
    addWhole(pieces) {
      members.forEach(([name, text], i) => {
        pieces.push(nameOf(name, i === 0));
        text.addWhole(pieces);
      });
      pieces.push(END);
    },
    addChanged(pieces, scope) {
      // The caller may already have added pieces, so the first member is recognised by this
      // position.
      const start = pieces.length;
      for (const [name, text] of members) {
        pieces.push(nameOf(name, pieces.length === start));
        // Takes the name back if nothing followed it. This relies on `addChanged` adding no pieces
        // when it returns false.
        if (!text.addChanged(pieces, scope)) pieces.pop();
      }
      return pieces.length > start && pieces.push(END) > 0;
    },
    removed(scope) {
      const gone = members.map(([name, text]) => [name, text.removed(scope)]).filter(([, keys]) => keys);
      return gone.length ? Object.fromEntries(gone) : undefined;
    },
    settle(change, scope) {
      for (const [, text] of members) text.settle(change, scope);
    },
  };
}

/** The tables by the names of their sections, in the order of the file. */
export const sectionsOf = (server: StoredTables): Record<string, object> =>
  Object.fromEntries(
    Object.entries(storedSections).map(([table, { name }]) => [name, server[table as keyof StoredTables]]),
  );

interface StateTexts extends StateText {
  /** The complete text of the file. */
  whole(now: number): Text[];
  /** The changes that are not on disk yet, as a line of the journal; undefined when there are none. */
  changed(scope: Scope): Text[] | undefined;
  readonly changes: Readonly<Changes>;
}

export function createStateTexts(server: ServerContext): StateTexts {
  const changes = { latest: 0, holds: server.rowHolds };
  const sections = createRecordTexts(sectionsOf(server), changes, true);
  return {
    ...sections,
    changes,
    changed(scope) {
      const pieces: Text[] = [Buffer.from('{"changed":')];
      const isChanged = sections.addChanged(pieces, scope);
      const removed = sections.removed(scope);
      if (!isChanged && !removed) return;
      // Keeps the line valid JSON when rows were only removed: `{"changed":{},"removed":…}`.
      if (!isChanged) pieces.push(Buffer.from("{}"));
      pieces.push(Buffer.from(removed ? `,"removed":${JSON.stringify(removed)}}` : "}"));
      return pieces;
    },
    whole(now) {
      const pieces: Text[] = [];
      sections.addWhole(pieces);
      // Replaces the last piece, the closing brace from `addWhole`, so that `savedAt` becomes the
      // last member of the same object.
      pieces[pieces.length - 1] = Buffer.from(`,"savedAt":"${new Date(now).toISOString()}"}`);
      return pieces;
    },
  };
}
