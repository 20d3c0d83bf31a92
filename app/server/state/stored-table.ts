// Tables that survive a restart. Few rows change between two writes, and only those are written again: a table remembers
// which rows it has handed out. So a row that is to be changed must come from `get`, `find` or `changeEach`. Loops over the
// table and `peek` give read-only rows, since a change of theirs reaches the disk late. A function that only reads a row takes
// it as a `ReadonlyRow`. Where one takes it as changeable and changes it all the same, the tests of the routes notice.
import type { Forget } from "./departures.ts";
import { createPacker, type OpenMembers } from "./packed-rows.ts";
import type { Text } from "./squeezed-texts.ts";

/**
 * How the rows of a table are stored, and what happens to them when a player is deleted. Without `keyOf`, `write` and `read`
 * the rows are stored unchanged, in an object with their keys.
 */
interface RowForm<Row, Stored> {
  forget: Forget<Row>;
  /** For rows that are stored in a list instead: finds the key in the stored row. */
  keyOf?(stored: Stored): string;
  write?(row: Row, key: string): Stored;
  /** Undefined when the stored row is to be dropped. */
  read?(stored: Stored): Row | undefined;
  /** For statistics of the operator, which may be written some seconds after the reply. */
  isLate?: boolean;
  /** The keys of rows whose stored text is longer than this are in `overfull`. */
  maxBytes?: number;
  /**
   * For long rows that are stored unchanged: the members that loops over the table read. The other members are compressed
   * while the row is not in use. A loop that reads one of those takes a second for some thousand rows.
   */
  open?: OpenMembers;
}

/** A row, or a part of one, in which nothing can be changed. */
export type ReadonlyRow<Value> = Value extends readonly (infer Item)[]
  ? readonly ReadonlyRow<Item>[]
  : Value extends ReadonlyMap<infer Key, infer Item>
    ? ReadonlyMap<Key, ReadonlyRow<Item>>
    : Value extends ReadonlySet<infer Item>
      ? ReadonlySet<Item>
      : Value extends object
        ? { readonly [Name in keyof Value]: ReadonlyRow<Value[Name]> }
        : Value;

interface Tracked<Row> {
  // biome-ignore lint/suspicious/noExplicitAny: only the owner of the table knows the stored form
  readonly form: RowForm<Row, any>;
  /** Keys of rows that may have changed since the state writer last read them. */
  readonly changed: Set<string>;
  /** Rows that may still be in use, by key, with the time at which they were handed out (`performance.now()`). */
  readonly handedOut: Map<string, number>;
  readonly overfull: Set<string>;
  /** The memory that the stored texts take, and the length of the text of one row. */
  readonly stored: { bytes: number; lengthOf(key: string): number };
  /** The row for reading only: it does not count as handed out. */
  peek(key: string): ReadonlyRow<Row> | undefined;

  // For the state writer, in tables with `open`
  /** Compresses a row that is no longer in use. `text`: its stored text. */
  rest?(key: string, text: Text): void;
  /** The stored text of a row that has not been used since `rest`. */
  restingText?(key: string): Text | undefined;
}

export interface StoredTable<Row> extends Omit<ReadonlyMap<string, ReadonlyRow<Row>>, "get">, Tracked<Row> {
  /** Hands the row out to be changed. */
  get(key: string): Row | undefined;
  set(key: string, row: Row): this;
  delete(key: string): boolean;
  clear(): void;
  /** The first row that passes, handed out to be changed. */
  find(test: (row: Row, key: string) => boolean): Row | undefined;
  /** Calls `work` for each row. It returns whether it has changed the row, and may delete it. */
  changeEach(work: (row: Row, key: string) => boolean | undefined): void;
  /**
   * For synchronous work. Rows that it takes from any table count as handed out only until it returns, so that the state
   * writer reads each of them once and not again at the next writes.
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

/** The members are not enumerable, so that two tables with the same rows are equal. */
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

/** A named section of the state file: a table, or a record of plain fields and tables. */
interface Section<Content extends object = object> {
  name: string;
  create(): Content;
}

export const section = <Content extends object>(name: string, create: () => Content): Section<Content> => ({
  name,
  create,
});
