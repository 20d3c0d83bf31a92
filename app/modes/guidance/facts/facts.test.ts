/*
 * Checks the catalogue of facts and the two choices that decide what a reader gets: the audience
 * and the fact of the day. The first test goes through each fact in each language and holds the
 * rules that the dialog relies on, such as the two parts of a riddle. The second compares the
 * choice for fixed days with known ids, so it also notices when facts are added, removed or moved.
 * The third goes from saved settings to an audience. The tests share no state and can run in any
 * order.
 */
import { expect, test } from "vitest";
import { LANGS } from "../../../core/language/localisation.ts";
import { getUiIconForSymbol } from "../../../core/look/icons.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { getUserMathFactAudience } from "../fact-audience.ts";
import { getDailyMathFact, MATH_FACTS_DATA } from "./facts-of-the-day.ts";

// The facts are written by hand as rows, and the types cannot check the form of an id, the length
// of a title or the empty line in a riddle, so these rules are held here.
test("every fact is complete in every language", () => {
  // A Set drops duplicates, so a repeated id makes it smaller than the catalogue. Two facts with
  // one id would count as a single reading, and the history would show the first of them for both.
  expect(new Set(MATH_FACTS_DATA.map(({ id }) => id)).size).toBe(MATH_FACTS_DATA.length);
  // The catalogue joins the three audiences, so an id must be unique across all of them, not only
  // within its own rows.
  for (const { id, audience, type, emoji, title, body } of MATH_FACTS_DATA) {
    // The prefix is the first three letters of the audience: pri, col or lyc. At least one part
    // made of letters must follow, and digits are allowed only in the parts after that. So
    // lyc_euler_identite passes as a lycee fact and fails in the rows of another audience.
    expect(id).toMatch(new RegExp(`^${audience.slice(0, 3)}_[a-z]+(_[a-z0-9]+)*$`));
    // Without a match, factIcon would quietly show its fallback icon. The second argument of
    // expect is a message that names the fact when the check fails.
    expect(getUiIconForSymbol(emoji), id).not.toBeNull();
    // For each language, a riddle must give exactly two parts and any other fact exactly one.
    // filter(Boolean) removes empty parts, so an empty body gives none and fails, and so does a
    // riddle with nothing after its empty line.
    for (const language of LANGS) {
      // Allows at most 46 UTF-16 units, the same limit for all languages, although Chinese titles
      // need far fewer characters.
      expect(title[language].length, id).toBeLessThan(47);
      // Only riddles have an empty line, which separates the answer.
      expect(body[language].split("\n\n").filter(Boolean), `${id} ${language}`).toHaveLength(type === "enigme" ? 2 : 1);
    }
  }
});

// The expected ids were found by the hash of day and audience, so they hold only for the present
// rows and their order. The two rows for 2027-01-04 show that the audience takes part in the
// choice, and the two for college that the day does.
test.each([
  ["college", "2024-09-02", "col_pavage_chapeau"],
  ["college", "2027-01-04", "col_enigme_fratrie"],
  ["primaire", "2027-01-03", "pri_bissextile"],
  ["lycee", "2027-01-04", "lyc_shannon_monocycle"],
] as const)("all readers in %s get the same fact on %s", (audience, day, id) => {
  // No saved data goes into the call, so the result can depend only on the audience and the day.
  // For "2027-01-04:lycee" the hash is -60114142; its absolute value modulo the 50 lycee rows is
  // 42, the position of lyc_shannon_monocycle counted from 0. With 51 rows the remainder would be
  // 34 and the same day would show lyc_antipodes_temperature.
  expect(getDailyMathFact(audience, day).id).toBe(id);
});

// The level counts only for an "eleve": a parent with the level ce1 gets the same audience as a
// reader without any settings. A pupil without a level gets "primaire". The level "constructor" is
// a name that every plain object inherits, so a careless lookup in an object would find something
// for it; it must be treated like an unknown level.
test.each([
  [{}, "lycee"],
  [{ userType: "parent", defaultLevel: "ce1" }, "lycee"],
  [{ userType: "eleve" }, "primaire"],
  [{ userType: "eleve", defaultLevel: "5eme" }, "college"],
  [{ userType: "eleve", defaultLevel: "terminale" }, "lycee"],
  [{ userType: "eleve", defaultLevel: "constructor" }, "primaire"],
])("%j gets the facts of %s", (settings, audience) => {
  // The cast is needed because the object holds only settings and an empty profile, not a complete
  // record.
  expect(getUserMathFactAudience({ settings, profile: {} } as unknown as SavedData)).toBe(audience);
});
