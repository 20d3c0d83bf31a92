// Of a long row that nobody uses, only what walks over the table ask for stays a record. The rest is its text, until
// somebody asks for it: a player's games take four times as much memory as records.

import { type Text, wholeText } from "./squeezed-texts.ts";

/** Members that stay as they are; of a record with names of its own, the members named there. */
export interface OpenMembers {
  readonly [name: string]: true | OpenMembers;
}

type Fields = Record<string, unknown>;

interface Pack {
  /** The row as the writer of the state holds it: a comma, the key, a colon, the value. */
  readonly text: Text;
  readonly row: Fields;
  /** What was open when somebody took the row; undefined: nobody may change it. */
  taken?: string;
}

const PACK = Symbol("pack");
type Packed = Fields & { [PACK]?: Pack };

/** Rows with a shorter text are hardly worth it. */
export const PACK_FROM_BYTES = 2048;

const isRecord = (value: unknown): value is Packed => typeof value === "object" && value !== null;

const readText = ({ text }: Pack): Fields =>
  Object.values(JSON.parse(`{${wholeText(text).toString("utf8", 1)}}`))[0] as Fields;

/** Whoever looks at a row asks for one member after the other. */
let lastSeen: { pack: Pack; row: Fields } | undefined;

function look(pack: Pack): Fields {
  if (lastSeen?.pack !== pack) lastSeen = { pack, row: readText(pack) };
  return lastSeen.row;
}

/** One record of the row: the row itself, or one that stands open in it. */
interface Level {
  open: ReadonlySet<string>;
  inner: readonly (readonly [string, Level])[];
  /** The same functions for all rows: so they share their form, and a packed member costs nothing. */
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
  /** The row, packed; the same one when it is short, or packed with this text. */
  pack(row: unknown, text: Text): unknown;
  /** The text of a packed row that is as it was. */
  textOf(row: unknown): Text | undefined;
  /** From here on it may be changed. */
  take(row: unknown): void;
  /** The same for who says at once whether he has changed it. Gives the text of a row at rest, to lay it down again. */
  lend(row: unknown): Text | undefined;
  /** Nobody holds it any more. */
  release(row: unknown): void;
}

export function createPacker(members: OpenMembers): Packer {
  const top = createLevel(members, (row) => row);

  /** Everything into the row itself, but for what has been changed since. */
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
      // Another record has taken its place in the row.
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

  /** What can change without unpacking anything. */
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
      // Somebody has taken it before, and it may say something else by now.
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
