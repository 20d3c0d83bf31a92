// The records of the forge and the academy's room contain their owner and their version. Their rules refuse records of other
// players and versions. So a record without a valid owner gets the current player as its owner, and a record of a newer version
// is set aside, instead of being replaced by an empty one.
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
    // `revision` counts the actions, and each action has left a receipt. A damaged number that is too high would make this
    // record win against those of all other devices.
    if (!isCount(record.revision, MOST_ACTIONS)) record.revision = listOf(record.receipts).length;
  }
}

function claim(record: UnknownRecord, playerId: unknown): void {
  if (!isProfileId(record.ownerId)) record.ownerId = playerId;
  if (record.schema !== SCHEMA) record.schema = SCHEMA;
}
