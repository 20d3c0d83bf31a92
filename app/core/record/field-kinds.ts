// What a field of the player's record can hold, and how any stored value becomes a sound one of its kind.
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
  /** A flag that counts as set when it is damaged: a lock stays closed. */
  lock: boolean;
  /** A flag that only a sound yes sets. */
  consent: boolean;
  /** Never negative. */
  number: number;
  /** From 0 to 1. */
  volume: number;
  iconPack: IconPack;
  teacherChallenge: TeacherChallenge;
  /** Entries by name, and records in a row. Whoever reads one looks what is in it. */
  map: UnknownRecord;
  rows: object[];
  /** Nobody repairs it here: its reader knows its versions and its owner, and may still save what looks damaged. */
  unknown: unknown;
}

/** Undefined: nothing of it can be kept. */
type Read<Value> = (stored: unknown) => Value | undefined;

const textOr = (stored: unknown): string | undefined => (isText(stored) ? stored : undefined);

/** The sound ones of a list. */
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

/** The part of a field's row that says what it holds. */
export interface FieldValue {
  is: keyof FieldKinds;
  /** It is there in every record that was read: without a sound value, with its usual one. */
  always?: true;
  /** `saveSettings` or `saveProfile` writes it: what stands there when nobody has chosen. Null: nothing, or a rule there. */
  usual?: string | number | boolean | null;
}

/** Repairs a section in place by its table. `made` makes what is always there and has no usual value. */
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

/** A section of the record, as its table describes it. */
export type SectionOf<Table> = Flat<
  { -readonly [Name in Always<Table>]: Value<Table[Name]> } & {
    -readonly [Name in Exclude<keyof Table, Always<Table>>]?: Value<Table[Name]>;
  }
>;
