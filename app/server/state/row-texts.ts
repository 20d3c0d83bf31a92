// The JSON texts of a table's rows, renewed in small steps, so that a state of a hundred megabytes is written without
// holding up a request, and between two whole files only the rows whose text has changed.
import { setImmediate as otherWork } from "node:timers/promises";
import { PACK_FROM_BYTES } from "./packed-rows.ts";
import { heldSince, type RowHolds } from "./row-holds.ts";
import { heldBytes, isSameText, squeeze, type Text, wholeText } from "./squeezed-texts.ts";
import type { TrackedTable } from "./stored-table.ts";

/** How long making texts may keep the process from answering. */
const STEP_MS = 4;

/** Every write also looks at a few rows that nobody has taken, for so long. */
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
  /** Their number, so that a write can tell which of them it holds. */
  latest: number;
  holds: RowHolds;
}

/** A piece of the state, as JSON. */
export interface StateText {
  /** Makes the texts that are due. True: it has met a change of a row that nobody had taken. */
  prepare(scope: Scope): Promise<boolean>;
  /** Adds everything as it is at this moment. */
  addWhole(pieces: Text[]): void;
  /** Adds what no write holds yet, as it is at this moment; false when there is nothing. */
  addChanged(pieces: Text[], scope: Scope): boolean;
  /** The keys of the rows that are gone, after `addChanged`. */
  removed(scope: Scope): unknown;
  /** A write of this scope holds the changes up to this one. */
  settle(change: number, scope: Scope): void;
}

export interface Scope {
  /**
   * Which rows get a new text: those that somebody has taken; also those that never had one; also others, as many as a
   * tenth of a second allows; or all.
   */
  look: "at taken" | "for missing" | "around" | "everywhere";
  /** Whether the operator's numbers belong to it. */
  withLate: boolean;
}

const LIST = [Buffer.from("["), Buffer.from("]")] as const;
const OBJECT = [Buffer.from("{"), Buffer.from("}")] as const;

export function createRowTexts(table: TrackedTable, changes: Changes): StateText {
  const { keyOf, write, isLate, maxBytes = Number.POSITIVE_INFINITY } = table.form;
  const [start, end] = keyOf ? LIST : OBJECT;
  /** Each after a comma. */
  const texts = new Map<string, Text>();
  /** Rows that no write holds yet, with the number of their last change. */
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

  // Those that the file held come with their texts.
  if (table.restingText)
    for (const key of table.keys()) {
      const text = table.restingText(key);
      if (text) store(key, text);
    }

  const renewTaken = () => table.changed.forEach(renew);

  const isTaken = (key: string) => table.handedOut.has(key) || table.changed.has(key);

  /** Whether somebody has changed the row without taking it. */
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
      // Its place of the comma is taken by the beginning.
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
