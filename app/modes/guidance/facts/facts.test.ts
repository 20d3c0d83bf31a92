import { expect, test } from "vitest";
import { LANGS } from "../../../core/language/localisation.ts";
import { getUiIconForSymbol } from "../../../core/look/icons.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { getUserMathFactAudience } from "../fact-audience.ts";
import { getDailyMathFact, MATH_FACTS_DATA, mathFactHash } from "./facts-of-the-day.ts";

test("every fact can be told in every language", () => {
  expect(new Set(MATH_FACTS_DATA.map(({ id }) => id)).size).toBe(MATH_FACTS_DATA.length);
  for (const { id, audience, type, emoji, title, body } of MATH_FACTS_DATA) {
    expect(id).toMatch(new RegExp(`^${audience.slice(0, 3)}_[a-z]+(_[a-z0-9]+)*$`));
    expect(getUiIconForSymbol(emoji), id).not.toBeNull();
    for (const language of LANGS) {
      expect(title[language].length, id).toBeLessThan(47);
      // A riddle has its answer below an empty line, and nothing else has one.
      expect(body[language].split("\n\n").filter(Boolean), `${id} ${language}`).toHaveLength(type === "enigme" ? 2 : 1);
    }
  }
});

test("a day brings the same fact to everybody of an audience, also where the hash turns negative", () => {
  expect(mathFactHash("2024-09-02:college")).toBe(1_485_566_890);
  const pool = MATH_FACTS_DATA.filter(({ audience }) => audience === "college");
  expect(getDailyMathFact("college", "2024-09-02")).toBe(pool[40]);
});

test.each([
  [{}, "lycee"],
  [{ userType: "parent", defaultLevel: "ce1" }, "lycee"],
  [{ userType: "eleve" }, "primaire"],
  [{ userType: "eleve", defaultLevel: "5eme" }, "college"],
  [{ userType: "eleve", defaultLevel: "terminale" }, "lycee"],
  [{ userType: "eleve", defaultLevel: "constructor" }, "primaire"],
])("%j reads the facts of %s", (settings, audience) => {
  expect(getUserMathFactAudience({ settings, profile: {} } as unknown as SavedData)).toBe(audience);
});
