/*
 * Gathers the French refusals from the source files of this folder and from two tables of errors,
 * then checks that each has a translation into English, Spanish and Chinese.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { tellRefusal } from "./refusals.ts";

test("every refusal is translated into every language", () => {
  const folder = import.meta.dirname;
  const files = readdirSync(folder).filter((name) => !/test|rows|raids/.test(name));
  // Comment lines are removed first, so that quoted text in them does not count. A sentence is
  // recognised by a space inside and a full stop before the closing quote.
  const sentences = files.flatMap((name) =>
    Array.from(
      readFileSync(join(folder, name), "utf8")
        .replace(/^ *\/?\*.*/gm, "")
        .matchAll(/"([^"\n]+ [^"\n]+\.)"/g),
      ([, sentence]) => sentence!,
    ),
  );
  const refusals = [...sentences, ...Object.values({ ...AcademyMarketRules.ERRORS, ...AcademyGrandQuests.ERRORS })];
  // Without this, a pattern that finds nothing would let the test pass with an empty list.
  expect(refusals.length).toBeGreaterThan(100);
  // An answer equal to the French text counts as a missing translation.
  expect(refusals.filter((french) => ["en", "es", "zh"].some((lang) => tellRefusal(french, lang) === french))).toEqual(
    [],
  );
});
