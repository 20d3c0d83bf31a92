/*
 * Checks that a language saved in the record is used by the next `getUiLanguage` call, with no
 * reload.
 */
import { expect, test } from "vitest";
import { getUiLanguage } from "./localisation.ts";
import "./saved-language.ts";
import { loadData, saveData } from "../record/storage.ts";

test("a language just chosen applies to the next text", () => {
  localStorage.clear();
  const choose = (lang: string) => {
    const record = loadData();
    record.settings.lang = lang;
    saveData(record);
    return getUiLanguage();
  };
  // Elements run left to right; unsupported "de" gives French.
  expect([getUiLanguage(), choose("es"), choose("zh"), choose("de")]).toEqual(["fr", "es", "zh", "fr"]);
  localStorage.clear();
});
