/*
 * Damages a complete record at random places and checks that reading gives each field a value of
 * its kind again. The tables supply the fields to damage and check, and an undamaged record
 * supplies the expected shapes.
 */
import fc from "fast-check";
import { expect, test } from "vitest";
import { fullRecord } from "./full-record.fixture.ts";
import { PROFILE_FIELDS, SETTINGS_FIELDS, STATS_FIELDS } from "./record-fields.ts";
import type { UnknownRecord } from "./record-shapes.ts";
import { normalizeData } from "./saved-data.ts";

const TABLES = { profile: PROFILE_FIELDS, settings: SETTINGS_FIELDS, stats: STATS_FIELDS };
const places = Object.entries(TABLES).flatMap(([section, table]) =>
  Object.entries(table).map(([field, row]) => ({ section: section as keyof typeof TABLES, field, row })),
);

/**
 * Lists also name the types of their items: `["a", "b"]` gives "list of string", an empty list
 * just "list".
 */
const shapeOf = (value: unknown): string =>
  Array.isArray(value) ? `list of ${[...new Set(value.map(shapeOf))]}`.replace(/ of $/, "") : typeof value;

test("whatever a record contains, each field has a value of its kind after reading", () => {
  const sound = fullRecord();
  // The text "12" is added because a `number` field converts it, while a `text` field keeps it.
  const damage = fc.record({ place: fc.constantFrom(...places), value: fc.oneof(fc.jsonValue(), fc.constant("12")) });
  fc.assert(
    fc.property(fc.array(damage, { minLength: 1, maxLength: 12 }), (damages) => {
      const stored = fullRecord();
      for (const { place, value } of damages) (stored[place.section] as UnknownRecord)[place.field] = value;
      const read = normalizeData(structuredClone(stored));
      for (const { section, field, row } of places) {
        const value = (read[section] as UnknownRecord)[field];
        // An optional field may disappear when its value is unusable, but an `always` field may
        // not.
        if (row.is === "unknown" || (value === undefined && !("always" in row))) continue;
        const promised = shapeOf((sound[section] as UnknownRecord)[field]);
        const isEmptyList = Array.isArray(value) && !value.length;
        if (!isEmptyList) expect(`${section}.${field}: ${shapeOf(value)}`).toBe(`${section}.${field}: ${promised}`);
        // NaN also has the type number, so only this comparison rejects it.
        if (typeof value === "number") expect(value).toBeGreaterThanOrEqual(0);
      }
      // A second reading must find nothing to repair.
      expect(normalizeData(structuredClone(read))).toEqual(read);
    }),
    { numRuns: 400 },
  );
});
