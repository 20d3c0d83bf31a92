// Parses the stored text and removes parts that only occur in damaged records and would make other code fail.
import { isStorageRecord, type UnknownRecord } from "./record-shapes.ts";

/** An object with a property of this name cannot be converted to a text or a number. */
const NAMES: readonly string[] = ["toString", "valueOf", "__proto__"];
/** Records are never nested this deeply. With thousands of levels, a record can be neither copied nor saved. */
const DEEPEST = 100;
const SIGNS = [...NAMES.map((name) => `"${name}"`), "[".repeat(DEEPEST)];

export function parseStored(text: string): unknown {
  const value: unknown = JSON.parse(text);
  if (isStorageRecord(value) && SIGNS.some((sign) => text.includes(sign))) removeStumbling(value);
  return value;
}

/** Changes `value` level by level, because recursion would fail for the same reason. */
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
