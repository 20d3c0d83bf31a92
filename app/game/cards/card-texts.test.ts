/*
 * Reads the source files under `app` as text and compares the French wording in their calls with
 * the translation table. It also checks that each catalogue name has translations.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { LANGS, uiT } from "../../core/language/localisation.ts";
import "../../texts/card-screens.ts";
import { catalogueTranslations } from "../../texts/card-catalogue.ts";
import { CATALOGUE_NAMES } from "./card-texts.ts";

/**
 * Finds only calls whose key and text are both literals in double quotes.
 */
const CALL = /(?:(?:cardUiText|learningUiText)\(\s*"|keyedText\(\s*"cards\.)([\w.-]+)",\s*"([^"]+)"/g;
const asked = readdirSync("app", { recursive: true, encoding: "utf8" })
  .filter((path) => /^(?!.*\.test\.ts$).*\.ts$/.test(path))
  .flatMap((path) => [...readFileSync(`app/${path}`, "utf8").matchAll(CALL)])
  .map(([, key, french]) => [key!, french!] as const);

/**
 * Sorted, because a translation may use its slots in another order. Plural forms such as
 * `{count|a|b}` are not compared.
 */
const slots = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join();

// The table takes precedence over the text in the code, so the two must not differ.
test("every French text of the screens is in the table, with the same slots in every language", () => {
  // If the pattern stopped matching, the checks below would pass on an empty list.
  expect(asked.length).toBeGreaterThan(90);
  expect(asked.filter(([key, french]) => uiT(`cards.${key}`, undefined, "fr") !== french)).toEqual([]);
  const torn = asked.flatMap(([key, french]) =>
    LANGS.map((language) => uiT(`cards.${key}`, undefined, language)).filter((text) => slots(text) !== slots(french)),
  );
  expect(torn).toEqual([]);
});

test("every name of the catalogues has its translations", () => {
  expect(CATALOGUE_NAMES.filter(([, french]) => !catalogueTranslations(french))).toEqual([]);
});
