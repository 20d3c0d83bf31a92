// For most fields, the account keeps the value that was sent last: an avatar, a theme, a half-finished grid. If a device always
// sent its own values, it would undo newer choices from other devices. So it only sends what has changed since it last agreed
// with the account, and accepts the rest.
import {
  fieldsWith,
  isChoice,
  PROFILE_FIELDS,
  SETTINGS_FIELDS,
  STATS_FIELDS,
} from "../../core/record/record-fields.ts";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { tag } from "./sync-journal.ts";

/** The names of the fields in the account. "classe" is the level of the last game. */
const CHOICES: readonly string[] = [
  ...[PROFILE_FIELDS, SETTINGS_FIELDS, STATS_FIELDS].flatMap((table) => fieldsWith(table, isChoice)),
  ...["parentControl", "classe"],
];

const AGREED_KEY = "tallyfox_sync_agreed_v1";

/** A hash of each value that device and account have agreed on, for the player of this device only. */
interface Agreement {
  owner: string;
  fields: Record<string, string>;
}

const markOf = (value: unknown): string => tag(JSON.stringify(value) ?? "");

function agreedFields(owner: string): Record<string, string> {
  try {
    const { owner: known, fields } = JSON.parse(localStorage.getItem(AGREED_KEY) ?? "{}") as Partial<Agreement>;
    return known === owner && isStorageRecord(fields) ? (fields as Record<string, string>) : {};
  } catch {
    return {};
  }
}

function store(agreement: Agreement): void {
  try {
    localStorage.setItem(AGREED_KEY, JSON.stringify(agreement));
  } catch {
    // The next synchronisation then sends everything, like the first one.
  }
}

/** The snapshot without the values on which device and account agree. */
export function withoutAgreed<Snapshot extends UnknownRecord>(snapshot: Snapshot, owner: string): Snapshot {
  const agreed = agreedFields(owner);
  const news = Object.entries(snapshot).filter(([name, value]) => agreed[name] !== markOf(value));
  return Object.fromEntries(news) as Snapshot;
}

/**
 * Whether the account has lost the player's data: every player has an avatar, so an answer without one proves it. The other
 * empty values of such an answer must not replace the player's choices.
 */
export const hasForgotten = (sent: UnknownRecord, answer: UnknownRecord): boolean =>
  !Object.hasOwn(sent, "avatarId") && !answer.avatarId;

export const withoutChoices = (answer: UnknownRecord): UnknownRecord =>
  Object.fromEntries(Object.entries(answer).filter(([name]) => !CHOICES.includes(name)));

/** Called after an answer. `snapshot` is the data before the request, `merged` the data merged with the answer. */
export function agree(owner: string, snapshot: UnknownRecord, merged: UnknownRecord, answer: UnknownRecord): void {
  const fields = CHOICES.map((name) => [name, markOf((Object.hasOwn(answer, name) ? merged : snapshot)[name])]);
  store({ owner, fields: Object.fromEntries(fields) });
}

export const forgetAgreement = (owner: string): void => store({ owner, fields: {} });
