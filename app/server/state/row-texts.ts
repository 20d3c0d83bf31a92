// Keeps the JSON text of every row. Texts are renewed in small steps, so that writing a state of a hundred megabytes does not
// delay requests. Between two complete files, only rows whose text has changed are written.
import { setImmediate as otherWork } from "node:timers/promises";
import { PACK_FROM_BYTES } from "./packed-rows.ts";
import { heldSince, type RowHolds } from "./row-holds.ts";
import { heldBytes, isSameText, squeeze, type Text, wholeText } from "./squeezed-texts.ts";
import type { TrackedTable } from "./stored-table.ts";

/** The time that one step may block the process. */
const STEP_MS = 4;

/** For this time, every write also checks some rows that were not handed out. */
const GLANCE_MS = 0.5;
const SEARCH_MS = 100;
const WRITES_PER_ROUND = 60;

export async function inSteps<Item>(items: Iterable<Item>, work: (item: Item) => void): Promise<void> {
  let stepEnd = performance.now() + STEP_MS;
  for (const item of items) {
    work(item);
    if (performance.now() < stepEnd) continue;
    await otherWork();
    stepEnd = performance.now() + STEP_MS;
  }
}

export interface Changes {
  /** The number of the latest change. It tells which changes a write contains. */
  latest: number;
  holds: RowHolds;
}

/** A part of the state as JSON text. */
export interface StateText {
  /** Renews the texts that may be outdated. True if a row was changed without having been handed out. */
  prepare(scope: Scope): Promise<boolean>;
  /** Adds the complete text in its current state. */
  addWhole(pieces: Text[]): void;
  /** Adds the changes that are not on disk yet. False when there are none. */
  addChanged(pieces: Text[], scope: Scope): boolean;
  /** The keys of deleted rows. To be called after `addChanged`. */
  removed(scope: Scope): unknown;
  /** Called when all changes up to this number are on disk. */
  settle(change: number, scope: Scope): void;
}

export interface Scope {
  /**
   * The rows whose text is renewed. "at taken": rows that were handed out. "for missing": also rows without a text. "around":
   * also other rows, for a tenth of a second. "everywhere": all rows.
   */
  look: "at taken" | "for missing" | "around" | "everywhere";
  /** Whether the operator's statistics are included. */
  withLate: boolean;
}

const LIST = [Buffer.from("["), Buffer.from("]")] as const;
const OBJECT = [Buffer.from("{"), Buffer.from("}")] as const;

export function createRowTexts(table: TrackedTable, changes: Changes): StateText {
  const { keyOf, write, isLate, maxBytes = Number.POSITIVE_INFINITY } = table.form;
  const [start, end] = keyOf ? LIST : OBJECT;
  /** The text of each row, which begins with a comma. */
  const texts = new Map<string, Text>();
  /** Rows whose changes are not on disk yet, with the number of their last change. */
  const unwritten = new Map<string, number>();
  let round = table.keys();
  table.stored.lengthOf = (key) => texts.get(key)?.length ?? 0;

  function store(key: string, text: Text | undefined): void {
    table.stored.bytes += heldBytes(text) - heldBytes(texts.get(key));
    if (text) texts.set(key, text);
    else texts.delete(key);
    if (text && text.length > maxBytes) table.overfull.add(key);
    else table.overfull.delete(key);
  }

  const make = (key: string): Text => {
    const resting = table.restingText?.(key);
    if (resting) return resting;
    const row = table.peek(key);
    const text = JSON.stringify((write ? write(row, key) : row) ?? null);
    return Buffer.from(keyOf ? `,${text}` : `,${JSON.stringify(key)}:${text}`);
  };

  function renew(key: string): boolean {
    table.changed.delete(key);
    const text = table.has(key) ? make(key) : undefined;
    const isChanged = !text || !isSameText(texts.get(key), text);
    if (isChanged) {
      store(key, text);
      unwritten.set(key, ++changes.latest);
    }
    if (text && text.length >= PACK_FROM_BYTES && table.rest && !table.handedOut.has(key)) {
      store(key, squeeze(texts.get(key)!));
      table.rest(key, texts.get(key)!);
    }
    return isChanged;
  }

  // Rows read from the file already have a text.
  if (table.restingText)
    for (const key of table.keys()) {
      const text = table.restingText(key);
      if (text) store(key, text);
    }

  const renewTaken = () => table.changed.forEach(renew);

  const isTaken = (key: string) => table.handedOut.has(key) || table.changed.has(key);

  /** Whether the row was changed without having been handed out. */
  function isStale(key: string): boolean {
    if (!table.has(key) || isTaken(key)) return false;
    if (texts.has(key)) return renew(key);
    store(key, make(key));
    return false;
  }

  function* nextOfRound(share: number, ms: number): Generator<string> {
    const end = performance.now() + ms;
    for (let left = table.size * share; left > 0 && performance.now() < end; left--) {
      const { done, value } = round.next();
      if (!done) yield value;
      else round = table.keys();
    }
  }

  function* untaken({ look }: Scope): Generator<string> {
    if (look === "everywhere") yield* table.keys();
    else if (look === "around") yield* nextOfRound(1, SEARCH_MS);
    else yield* nextOfRound(1 / WRITES_PER_ROUND, GLANCE_MS);
    if (look === "for missing") for (const key of table.keys()) if (!texts.has(key)) yield key;
  }

  const isOut = ({ withLate }: Scope) => isLate && !withLate;

  return {
    async prepare(scope) {
      if (isOut(scope)) return false;
      const heldFrom = heldSince(changes.holds);
      for (const [key, at] of table.handedOut) {
        table.changed.add(key);
        if (at < heldFrom) table.handedOut.delete(key);
      }
      await inSteps([...table.changed], renew);
      let stale = false;
      await inSteps(untaken(scope), (key) => {
        stale = isStale(key) || stale;
      });
      return stale;
    },
    addWhole(pieces) {
      renewTaken();
      const first = pieces.push(start);
      for (const key of table.keys()) {
        const text = texts.get(key) ?? make(key);
        if (!texts.has(key)) store(key, text);
        pieces.push(text);
      }
      if (pieces[first]) pieces[first] = wholeText(pieces[first]).subarray(1);
      pieces.push(end);
    },
    addChanged(pieces, scope) {
      if (isOut(scope)) return false;
      renewTaken();
      const first = pieces.length;
      for (const key of unwritten.keys()) if (texts.has(key)) pieces.push(texts.get(key)!);
      if (pieces.length === first) return false;
      // The opening bracket replaces the comma of the first row.
      pieces[first] = Buffer.concat([start, wholeText(pieces[first]!).subarray(1)]);
      pieces.push(end);
      return true;
    },
    removed(scope) {
      const gone = isOut(scope) ? [] : [...unwritten.keys()].filter((key) => !texts.has(key));
      return gone.length ? gone : undefined;
    },
    settle(change, scope) {
      if (isOut(scope)) return;
      for (const [key, number] of unwritten) if (number <= change) unwritten.delete(key);
    },
  };
}
