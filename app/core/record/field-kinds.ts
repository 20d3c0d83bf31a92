// The kinds of values in the player's record, and how a stored value is repaired.
import { isNumber, isStorageRecord, isText, type UnknownRecord } from "./record-shapes.ts";

export type IconPack = "kids" | "teens" | "adults";

export interface TeacherChallenge {
  title: string;
  operation: string;
  style: string;
  targetScore: number;
  active: boolean;
}

interface FieldKinds {
  text: string;
  /** A typed text. Some are stored as numbers. */
  typed: string;
  texts: string[];
  flag: boolean;
  /** A damaged value counts as true, so that a restriction stays active. */
  lock: boolean;
  /** Any value other than true counts as false. */
  consent: boolean;
  /** Never negative. */
  number: number;
  /** From 0 to 1. */
  volume: number;
  iconPack: IconPack;
  teacherChallenge: TeacherChallenge;
  /** The entries of maps and rows are not checked here, but by the code that uses them. */
  map: UnknownRecord;
  rows: object[];
  /**
   * Not repaired here, because the code that uses it must check its version and owner, and may still recover damaged values.
   */
  unknown: unknown;
}

/** Undefined if nothing of the stored value can be used. */
type Read<Value> = (stored: unknown) => Value | undefined;

const textOr = (stored: unknown): string | undefined => (isText(stored) ? stored : undefined);

/** Keeps the valid items of a list. */
const listWith =
  <Value>(isSound: (value: unknown) => value is Value): Read<Value[]> =>
  (stored) =>
    !Array.isArray(stored) ? undefined : stored.every(isSound) ? stored : (stored as unknown[]).filter(isSound);

const READ: { readonly [Kind in keyof FieldKinds]: Read<FieldKinds[Kind]> } = {
  text: textOr,
  typed: (stored) => (isNumber(stored) ? String(stored) : textOr(stored)),
  texts: listWith(isText),
  flag: (stored) => (typeof stored === "boolean" ? stored : undefined),
  lock: Boolean,
  consent: (stored) => stored === true,
  number(stored) {
    const number = isText(stored) && stored.trim() ? Number(stored) : stored;
    return isNumber(number) && number >= 0 ? number : undefined;
  },
  volume: (stored) => (stored === null ? undefined : clampVolume(stored)),
  iconPack: (stored) => (isIconPack(stored) ? stored : undefined),
  teacherChallenge: (stored) => (isStorageRecord(stored) ? (stored as unknown as TeacherChallenge) : undefined),
  map: (stored) => (isStorageRecord(stored) ? stored : undefined),
  rows: listWith(isStorageRecord),
  unknown: (stored) => stored,
};

export function clampVolume(value: unknown): number {
  const volume = Number(value);
  return Number.isFinite(volume) ? Math.round(Math.min(Math.max(volume, 0), 1) * 100) / 100 : 0.7;
}

const isIconPack = (value: unknown): value is IconPack => value === "kids" || value === "teens" || value === "adults";

export const normalizeIconPack = (value: unknown, fallback: unknown = "kids"): IconPack =>
  isIconPack(value) ? value : isIconPack(fallback) ? fallback : "kids";

/** What a field contains. */
export interface FieldValue {
  is: keyof FieldKinds;
  /** The field exists in every record that was read. A missing or invalid value is replaced by the usual one. */
  always?: true;
  /**
   * The value that `saveSettings` or `saveProfile` writes when the player has chosen none. Null: the field stays empty or has
   * its own rule there.
   */
  usual?: string | number | boolean | null;
}

/**
 * Repairs a section according to its table, without copying it. `made` creates the values of fields that always exist but have
 * no usual value.
 */
export function repairFields(
  section: UnknownRecord,
  table: Readonly<Record<string, FieldValue>>,
  made: Readonly<Record<string, () => unknown>> = {},
): void {
  for (const [name, { is, always, usual }] of Object.entries(table)) {
    const stored = section[name];
    const value = stored === undefined ? undefined : READ[is](stored);
    if (always) {
      const isMissing = value === undefined || value === "";
      section[name] = isMissing ? (made[name]?.() ?? usual ?? (is === "texts" ? [] : 0)) : value;
    } else if (value === undefined) delete section[name];
    else section[name] = value;
  }
}

type Value<Row> = Row extends { is: infer Kind extends keyof FieldKinds } ? FieldKinds[Kind] : never;
type Always<Table> = { [Name in keyof Table]: Table[Name] extends { always: true } ? Name : never }[keyof Table];
type Flat<Section> = { [Name in keyof Section]: Section[Name] };

/** The type of a section, derived from its table. */
export type SectionOf<Table> = Flat<
  { -readonly [Name in Always<Table>]: Value<Table[Name]> } & {
    -readonly [Name in Exclude<keyof Table, Always<Table>>]?: Value<Table[Name]>;
  }
>;
