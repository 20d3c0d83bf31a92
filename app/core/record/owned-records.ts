// The forge and the academy's room name their owner and their version. Their rules take nothing of another player or of
// another version, so a record that has lost its owner, or comes from a newer page, would begin anew.
import { isProfileId } from "./ids-dates.ts";
import { isCount, isNumber, isStorageRecord, listOf, type UnknownRecord } from "./record-shapes.ts";

const OWNED = {
  forge: { run: "forgeRun", aside: "forgeSetAside" },
  academyRoom: { run: "academyRun", aside: "academyRoomSetAside" },
} as const;
const SCHEMA = 1;
const MOST_ACTIONS = 100_000_000;

export function repairOwnedRecords(profile: UnknownRecord): void {
  for (const [name, { run, aside }] of Object.entries(OWNED)) {
    const record = profile[name];
    if (!isStorageRecord(record)) continue;
    if (isNumber(record.schema) && record.schema > SCHEMA) {
      profile[aside] = record;
      delete profile[name];
      continue;
    }
    for (const part of [record, profile[run]]) if (isStorageRecord(part)) claim(part, profile.playerId);
    // It counts the actions, of which each has left a receipt. Too high, it would win against every device for ever.
    if (!isCount(record.revision, MOST_ACTIONS)) record.revision = listOf(record.receipts).length;
  }
}

function claim(record: UnknownRecord, playerId: unknown): void {
  if (!isProfileId(record.ownerId)) record.ownerId = playerId;
  if (record.schema !== SCHEMA) record.schema = SCHEMA;
}
