// Changes that the player makes during a request win over the answer, which is based on older data.
import {
  type FieldRule,
  isChoice,
  PROFILE_FIELDS,
  SETTINGS_FIELDS,
  STATS_FIELDS,
} from "../../core/record/record-fields.ts";
import type { UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

type Section = "profile" | "settings" | "stats";

/** Fields of one group are kept or replaced together. */
function groupsOf(table: Readonly<Record<string, FieldRule>>): string[][] {
  const groups = new Map<string, string[]>();
  for (const [field, rule] of Object.entries(table)) {
    const name = rule.group ?? (isChoice(rule) && field);
    if (name) groups.set(name, [...(groups.get(name) ?? []), field]);
  }
  return [...groups.values()];
}

const GROUPS: Readonly<Record<Section, string[][]>> = {
  profile: groupsOf(PROFILE_FIELDS),
  settings: groupsOf(SETTINGS_FIELDS),
  stats: groupsOf(STATS_FIELDS),
};

const isSame = (one: unknown, other: unknown): boolean =>
  one === other || JSON.stringify(one) === JSON.stringify(other);

/** Copies the fields that differ between `sent` and `current` into `merged`. */
export function preserveEdits(merged: SavedData, current: Readonly<SavedData>, sent: Readonly<SavedData>): void {
  // Nothing was saved during the request.
  if (current === sent) return;
  for (const [name, groups] of Object.entries(GROUPS) as [Section, string[][]][]) {
    const [target, now, before]: UnknownRecord[] = [merged[name], current[name], sent[name]];
    for (const fields of groups) {
      if (fields.every((field) => isSame(now![field], before![field]))) continue;
      for (const field of fields) {
        if (now![field] === undefined) delete target![field];
        else target![field] = now![field];
      }
    }
  }
}
