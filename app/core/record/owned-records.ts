// The forge and the academy's room name their owner and their version. Their rules take nothing of another player or of
// another version, so a record that has lost its owner, or comes from a newer page, would begin anew.
import { isStorageRecord, isText, type UnknownRecord } from "./record-shapes.ts";

const OWNED = {
  forge: { run: "forgeRun", aside: "forgeSetAside" },
  academyRoom: { run: "academyRun", aside: "academyRoomSetAside" },
} as const;
const SCHEMA = 1;

export function repairOwnedRecords(profile: UnknownRecord): void {
  for (const [name, { run, aside }] of Object.entries(OWNED)) {
    const record = profile[name];
    if (!isStorageRecord(record)) continue;
    if (Number(record.schema) > SCHEMA) {
      profile[aside] = record;
      delete profile[name];
      continue;
    }
    for (const part of [record, profile[run]]) if (isStorageRecord(part)) claim(part, profile.playerId);
  }
}

function claim(record: UnknownRecord, playerId: unknown): void {
  if (!record.ownerId || !isText(record.ownerId)) record.ownerId = playerId;
  if (record.schema !== SCHEMA) record.schema = SCHEMA;
}
