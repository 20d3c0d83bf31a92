// Reads the stored text without the parts that only damage can bring, and over which every reader would stumble.
import { isStorageRecord, type UnknownRecord } from "./record-shapes.ts";

/** An object with one of its own can be turned neither into a text nor into a number. */
const NAMES: readonly string[] = ["toString", "valueOf", "__proto__"];
/** Far more than any record has. What is nested thousands of times can be neither copied nor written. */
const DEEPEST = 100;
const SIGNS = [...NAMES.map((name) => `"${name}"`), "[".repeat(DEEPEST)];

export function parseStored(text: string): unknown {
  const value: unknown = JSON.parse(text);
  if (isStorageRecord(value) && SIGNS.some((sign) => text.includes(sign))) removeStumbling(value);
  return value;
}

/** In place, level by level: to go down in calls would fail as the readers do. */
function removeStumbling(value: UnknownRecord): void {
  let level = [value];
  for (let depth = 0; level.length; depth++) {
    const below: UnknownRecord[] = [];
    for (const part of level)
      for (const name of Object.keys(part)) {
        if (depth === DEEPEST || NAMES.includes(name)) delete part[name];
        else if (typeof part[name] === "object" && part[name] !== null) below.push(part[name] as UnknownRecord);
      }
    level = below;
  }
}
