// If one field of a stored record is damaged, the player keeps all other fields, and the next save writes them back.
import { beforeEach, expect, test, vi } from "vitest";
import { fullRecord } from "./full-record.fixture.ts";
import { memoryStorage } from "./memory-storage.ts";
import type { UnknownRecord } from "./record-shapes.ts";
import { consumeStorageWarning, loadData, saveData } from "./storage.ts";
import { saveProfile, saveSettings } from "./writers.ts";

/** An object that cannot be converted to a text or a number. */
const stubborn = [JSON.parse('{"toString":1,"valueOf":1,"length":1000000000,"__proto__":{"odd":1}}')];
const DAMAGE = {
  ...{ null: null, text: "✂", number: -7.5, list: [1], record: { odd: 1 }, true: true, gone: undefined },
  ...{ stubborn: stubborn[0], "list of stubborn": stubborn },
};

beforeEach(() => {
  vi.stubGlobal("localStorage", memoryStorage());
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const record = fullRecord();
  delete record.stats.xpLedgerSetAside;
  saveData(record);
  // Also stores the values that reading derives from other fields.
  saveData(loadData());
});

const stored = () => JSON.parse(localStorage["tallyfox_data"]);

/** The path of every value in the record: "profile", "profile.cards", "stats.xpLedger.revision", "badges.1.date". */
function placesOf(value: unknown, path: readonly string[] = []): string[][] {
  if (typeof value !== "object" || value === null) return [];
  return Object.entries(value).flatMap(([name, part]) => [[...path, name], ...placesOf(part, [...path, name])]);
}

function damaged(record: UnknownRecord, path: readonly string[], value: unknown): UnknownRecord {
  const copy = structuredClone(record);
  const holder = path.slice(0, -1).reduce((part, name) => part[name] as UnknownRecord, copy);
  holder[path.at(-1)!] = value;
  return copy;
}

/**
 * The smallest part that may be lost with a damaged value: a field of a section, or an item of a list. Items have no fixed
 * position.
 */
const fieldName = (section: object, field: string) =>
  Array.isArray(section) ? JSON.stringify(section[Number(field)]) : field;

const fieldsOf = (record: object): Map<string, string> =>
  new Map(
    Object.entries(record).flatMap(([name, section]: [string, object]) =>
      Object.entries(section).map(
        ([field, value]) => [`${name}.${fieldName(section, field)}`, JSON.stringify(value)] as const,
      ),
    ),
  );

test("a damaged field changes no other field, neither when reading nor at the next save", () => {
  const [whole, text] = [fieldsOf(loadData()), stored()];
  const lost: string[] = [];
  for (const path of placesOf(text))
    for (const [kind, value] of Object.entries(DAMAGE)) {
      localStorage["tallyfox_data"] = JSON.stringify(damaged(text, path, value));
      const [section, field] = path as [string, string?];
      const own = field === undefined ? `${section}.` : `${section}.${fieldName(text[section], field)}`;
      const look = (moment: string) => {
        const now = fieldsOf(loadData());
        for (const [name, before] of whole)
          if (now.get(name) !== before && name !== own && !(field === undefined && name.startsWith(own)))
            lost.push(`${path.join(".")} (${kind}) ${moment}: ${name} ${before} → ${now.get(name)}`.slice(0, 150));
      };
      look("read");
      saveSettings({ darkMode: true });
      saveProfile({ studentName: "Lou" });
      look("saved");
    }
  expect(lost).toEqual([]);
  expect(consumeStorageWarning()).toBe("");
});
