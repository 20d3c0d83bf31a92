// What the player changed while a request was on its way wins over the answer, which only knows what was sent.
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

/** Fields of one list belong together: never one from here and one from the answer. */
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

/** Writes into `merged`. */
export function preserveEdits(merged: SavedData, current: Readonly<SavedData>, sent: Readonly<SavedData>): void {
  // Nothing was saved meanwhile.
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
