// Saves memory for long rows that are not in use. Only the members that loops over the table read stay objects; the others are
// kept as compressed text until they are needed. A player's games take four times as much memory as objects.

import { type Text, wholeText } from "./squeezed-texts.ts";

/** The members that stay objects. For a nested record, the members of it that do. */
export interface OpenMembers {
  readonly [name: string]: true | OpenMembers;
}

type Fields = Record<string, unknown>;

interface Pack {
  /** The text in the format of the state writer: a comma, the key, a colon, the value. */
  readonly text: Text;
  readonly row: Fields;
  /** The values of the open members when the row was handed out. Undefined while nobody may change the row. */
  taken?: string;
}

const PACK = Symbol("pack");
type Packed = Fields & { [PACK]?: Pack };

/** Shorter rows save too little memory. */
export const PACK_FROM_BYTES = 2048;

const isRecord = (value: unknown): value is Packed => typeof value === "object" && value !== null;

const readText = ({ text }: Pack): Fields =>
  Object.values(JSON.parse(`{${wholeText(text).toString("utf8", 1)}}`))[0] as Fields;

/** The last row parsed: readers usually ask for several members of the same row. */
let lastSeen: { pack: Pack; row: Fields } | undefined;

function look(pack: Pack): Fields {
  if (lastSeen?.pack !== pack) lastSeen = { pack, row: readText(pack) };
  return lastSeen.row;
}

/** The description of one record: the row itself, or an open nested record. */
interface Level {
  open: ReadonlySet<string>;
  inner: readonly (readonly [string, Level])[];
  /** Shared by all rows, so that V8 gives them the same hidden class, and packed members need no memory of their own. */
  accessors: Map<string, PropertyDescriptor>;
  find(row: Fields): Fields;
}

function createLevel(members: OpenMembers, find: Level["find"]): Level {
  const inner = Object.entries(members).flatMap(([name, own]) =>
    own === true ? [] : [[name, createLevel(own, (row) => find(row)[name] as Fields)] as const],
  );
  return { open: new Set(Object.keys(members)), inner, accessors: new Map(), find };
}

const setField = (record: Fields, name: string, value: unknown) =>
  Object.defineProperty(record, name, { value, writable: true, enumerable: true, configurable: true });

interface Packer {
  /** Returns the packed row. Returns the same row if it is short or already packed with this text. */
  pack(row: unknown, text: Text): unknown;
  /** The text of a packed row that has not changed. */
  textOf(row: unknown): Text | undefined;
  /** Marks the row as handed out: it may be changed from now on. */
  take(row: unknown): void;
  /**
   * Like `take`, for synchronous work that reports whether it has changed the row. Returns the text of an unused row, so that
   * it can be packed again afterwards.
   */
  lend(row: unknown): Text | undefined;
  /** Marks the row as no longer in use. */
  release(row: unknown): void;
}

export function createPacker(members: OpenMembers): Packer {
  const top = createLevel(members, (row) => row);

  /** Restores all members of the row, except those that were replaced since it was packed. */
  function unpack(record: Packed, level: Level, stored: Fields): void {
    record[PACK] = undefined;
    for (const [name, inner] of level.inner) {
      const own = record[name];
      if (isRecord(own) && own[PACK]) unpack(own, inner, stored[name] as Fields);
    }
    for (const name of level.accessors.keys())
      if (Object.getOwnPropertyDescriptor(record, name)?.get) setField(record, name, stored[name]);
  }

  function accessorOf(level: Level, name: string): PropertyDescriptor {
    const known = level.accessors.get(name);
    if (known) return known;
    const open = (record: Packed) => {
      const pack = record[PACK]!;
      const stored = readText(pack);
      unpack(pack.row, top, stored);
      // This record was removed from the row meanwhile, so the row's unpacking did not reach it.
      if (record[PACK]) unpack(record, level, level.find(stored));
    };
    const accessor = {
      get(this: Packed) {
        const pack = this[PACK]!;
        if (pack.taken === undefined) return level.find(look(pack))[name];
        open(this);
        return this[name];
      },
      set(this: Packed, value: unknown) {
        open(this);
        this[name] = value;
      },
      enumerable: true,
      configurable: true,
    };
    level.accessors.set(name, accessor);
    return accessor;
  }

  function packRecord(record: Fields, level: Level, target: Packed, pack: Pack): Packed {
    Object.defineProperty(target, PACK, { value: pack, writable: true });
    for (const name of Object.keys(record)) {
      if (!level.open.has(name)) {
        Object.defineProperty(target, name, accessorOf(level, name));
        continue;
      }
      const value = record[name];
      const inner = level.inner.find(([own]) => own === name)?.[1];
      target[name] = inner && isRecord(value) ? packRecord(value, inner, {}, pack) : value;
    }
    return target;
  }

  /** The values that can be changed without unpacking the row. */
  function describe(record: Packed, level: Level): unknown[] {
    const inner = new Map(level.inner);
    return [
      Object.keys(record).length,
      ...Array.from(level.open, (name) => {
        const value = record[name];
        return inner.has(name) && isRecord(value) && value[PACK] ? describe(value, inner.get(name)!) : value;
      }),
    ];
  }
  const describeRow = (row: Packed) => JSON.stringify(describe(row, top));

  const packOf = (row: unknown) => (isRecord(row) ? row[PACK] : undefined);

  return {
    pack(row, text) {
      if (text.length < PACK_FROM_BYTES || !isRecord(row) || row[PACK]?.text === text) return row;
      const packed: Packed = {};
      return packRecord(row, top, packed, { text, row: packed });
    },
    textOf(row) {
      const pack = packOf(row);
      return pack && (pack.taken === undefined || pack.taken === describeRow(pack.row)) ? pack.text : undefined;
    },
    take(row) {
      const pack = packOf(row);
      if (pack) pack.taken ??= describeRow(pack.row);
    },
    lend(row) {
      const pack = packOf(row);
      // The row was handed out before and may have changed since.
      if (!pack || pack.taken !== undefined) return;
      pack.taken = "";
      return pack.text;
    },
    release(row) {
      const pack = packOf(row);
      if (pack) pack.taken = undefined;
    },
  };
}
