// Of most fields the account keeps what was sent last: an avatar, a theme, a half-finished grid. A device that always sent
// its own would undo in the evening what the player chose elsewhere in the morning. So it sends what has changed since it
// last agreed with the account, and takes over the rest.
import {
  fieldsWith,
  isChoice,
  PROFILE_FIELDS,
  SETTINGS_FIELDS,
  STATS_FIELDS,
} from "../../core/record/record-fields.ts";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { tag } from "./sync-journal.ts";

/** By their names in the account; the class is the one of the last game. */
const CHOICES: readonly string[] = [
  ...[PROFILE_FIELDS, SETTINGS_FIELDS, STATS_FIELDS].flatMap((table) => fieldsWith(table, isChoice)),
  ...["parentControl", "classe"],
];

const AGREED_KEY = "tallyfox_sync_agreed_v1";

/** What the account is known to hold, by field. Only of the player of this device. */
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
    // Then the next synchronisation sends everything, as the first one does.
  }
}

/** The snapshot without the choices on which device and account agree. */
export function withoutAgreed<Snapshot extends UnknownRecord>(snapshot: Snapshot, owner: string): Snapshot {
  const agreed = agreedFields(owner);
  const news = Object.entries(snapshot).filter(([name, value]) => agreed[name] !== markOf(value));
  return Object.fromEntries(news) as Snapshot;
}

/**
 * Whether the account has lost what it knew: every player has an avatar, so it has never been told of this one's. Its
 * other answers are empty too, and must not be taken for his choices.
 */
export const hasForgotten = (sent: UnknownRecord, answer: UnknownRecord): boolean =>
  !Object.hasOwn(sent, "avatarId") && !answer.avatarId;

export const withoutChoices = (answer: UnknownRecord): UnknownRecord =>
  Object.fromEntries(Object.entries(answer).filter(([name]) => !CHOICES.includes(name)));

/** After an answer: `snapshot` is what the device held when it asked, `merged` what it holds with the answer. */
export function agree(owner: string, snapshot: UnknownRecord, merged: UnknownRecord, answer: UnknownRecord): void {
  const fields = CHOICES.map((name) => [name, markOf((Object.hasOwn(answer, name) ? merged : snapshot)[name])]);
  store({ owner, fields: Object.fromEntries(fields) });
}

export const forgetAgreement = (owner: string): void => store({ owner, fields: {} });
