// Tables that survive a restart. Few of their rows change between two writes, and only those are written again: a table
// remembers which it has handed out. Hence the one rule: to change a row, take it with `get`, `find` or `changeEach`. What
// is changed on a walk over the table reaches the file late. So a walk yields read-only rows. The type check does not see
// a change deeper in the row, such as in one of its lists: that one only the tests complain of.
import type { Forget } from "./departures.ts";
import { createPacker, type OpenMembers } from "./packed-rows.ts";
import type { Text } from "./squeezed-texts.ts";

/**
 * How the rows of a table stand in the state file, and how they forget a player. Without anything else they stand as they
 * are, in an object by their keys.
 */
interface RowForm<Row, Stored> {
  forget: Forget<Row>;
  /** They stand in a list instead, and each tells its key. */
  keyOf?(stored: Stored): string;
  write?(row: Row, key: string): Stored;
  /** Nothing: it is not wanted any more. */
  read?(stored: Stored): Row | undefined;
  /** The operator's numbers may reach the disk some seconds after the answer that they count. */
  isLate?: boolean;
  /** Keys of rows with a longer text stand in `overfull`. */
  maxBytes?: number;
  /**
   * For long rows that stand as they are: the members that walks over the table ask for. The others are packed while nobody
   * holds the row, and a walk that asks for one of them takes a second for some thousand rows.
   */
  open?: OpenMembers;
}

interface Tracked<Row> {
  // biome-ignore lint/suspicious/noExplicitAny: only the owner of the table knows the stored form
  readonly form: RowForm<Row, any>;
  /** Rows that may have changed since the writer of the state made their text. */
  readonly changed: Set<string>;
  /** Those that somebody may still hold: key → when it was handed out, by `performance.now()`. */
  readonly handedOut: Map<string, number>;
  readonly overfull: Set<string>;
  /** What the texts that the writer holds take in memory, and how long that of one row is. */
  readonly stored: { bytes: number; lengthOf(key: string): number };
  /** To read only: the row does not count as handed out. */
  peek(key: string): Readonly<Row> | undefined;

  // For the writer of the state, of tables with long rows
  /** Nobody holds the row any more, and this is its text. */
  rest?(key: string, text: Text): void;
  /** Of a row that is as it was when it was laid to rest. */
  restingText?(key: string): Text | undefined;
}

export interface StoredTable<Row> extends ReadonlyMap<string, Readonly<Row>>, Tracked<Row> {
  /** Hands the row out to be changed. */
  get(key: string): Row | undefined;
  set(key: string, row: Row): this;
  delete(key: string): boolean;
  clear(): void;
  /** The first row that passes, handed out to be changed. */
  find(test: (row: Readonly<Row>, key: string) => boolean): Row | undefined;
  /** Goes over all rows; `work` tells whether it has changed the one it got. It may delete it. */
  changeEach(work: (row: Row, key: string) => boolean | undefined): void;
  /**
   * For work that does not wait: what it takes, from whatever table, it changes now or never. The writer then makes the
   * text once, instead of at every write for as long as somebody might still hold the row.
   */
  atOnce<Result>(work: () => Result): Result;
}

interface StoredSet extends Set<string>, Tracked<string> {}

let isAtOnce = false;

function atOnce<Result>(work: () => Result): Result {
  const before = isAtOnce;
  isAtOnce = true;
  try {
    return work();
  } finally {
    isAtOnce = before;
  }
}

const track = <Row>(form: Tracked<Row>["form"]) => ({
  form,
  handedOut: new Map<string, number>(),
  changed: new Set<string>(),
  overfull: new Set<string>(),
  stored: { bytes: 0, lengthOf: () => 0 },
});

/** Not enumerable, so that two tables with the same rows are equal. */
function extend<Target>(target: object, members: Record<string, unknown>): Target {
  for (const name in members) Object.defineProperty(target, name, { value: members[name] });
  return target as Target;
}

export function createStoredTable<Row, Stored = Row>(form: RowForm<Row, Stored>): StoredTable<Row> {
  const table = new Map<string, Row>();
  const tracked = track<Row>(form);
  const { changed, handedOut } = tracked;
  const { get, set, delete: remove, clear } = table;
  const packer = form.open && createPacker(form.open);
  const handOut = (key: string, row: Row) => {
    packer?.take(row);
    changed.add(key);
    if (!isAtOnce) handedOut.set(key, performance.now());
  };
  const rest = (key: string, text: Text) => {
    const row = get.call(table, key);
    packer!.release(row);
    set.call(table, key, packer!.pack(row, text) as Row);
  };
  return extend(table, {
    ...tracked,
    atOnce,
    peek: (key: string) => get.call(table, key),
    get(key: string) {
      const row = get.call(table, key);
      if (row) handOut(key, row);
      return row;
    },
    find(test: (row: Row, key: string) => boolean) {
      for (const [key, row] of table)
        if (test(row, key)) {
          handOut(key, row);
          return row;
        }
      return;
    },
    changeEach(work: (row: Row, key: string) => boolean | undefined) {
      for (const [key, row] of table) {
        const text = packer?.lend(row);
        if (work(row, key)) changed.add(key);
        else if (text && !changed.has(key)) rest(key, text);
      }
    },
    set(key: string, row: Row) {
      handOut(key, row);
      return set.call(table, key, row);
    },
    delete(key: string) {
      handedOut.delete(key);
      changed.add(key);
      return remove.call(table, key);
    },
    clear() {
      handedOut.clear();
      for (const key of table.keys()) changed.add(key);
      clear.call(table);
    },
    ...(packer && {
      rest,
      restingText: (key: string) => packer.textOf(get.call(table, key)),
    }),
  });
}

export function createStoredSet({ forget }: { forget: "nobody" | "own rows" }): StoredSet {
  const set = new Set<string>();
  const tracked = track<string>({ forget, keyOf: (text: string) => text });
  const { add, delete: remove } = set;
  return extend(set, {
    ...tracked,
    peek: (text: string) => (set.has(text) ? text : undefined),
    add(text: string) {
      tracked.changed.add(text);
      return add.call(set, text);
    },
    delete(text: string) {
      tracked.changed.add(text);
      return remove.call(set, text);
    },
  });
}

export type TrackedTable = Tracked<unknown> & (StoredTable<unknown> | Set<string>);

export const isTracked = (content: unknown): content is TrackedTable =>
  typeof content === "object" && content !== null && "handedOut" in content;

/** A named piece of the state file: a table, or a record with plain fields and tables in it. */
interface Section<Content extends object = object> {
  name: string;
  create(): Content;
}

export const section = <Content extends object>(name: string, create: () => Content): Section<Content> => ({
  name,
  create,
});
