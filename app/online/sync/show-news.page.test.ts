/*
 * Passes showNews two records that differ only in darkMode. The page starts dark, so "dark" means
 * that the change was skipped, and "light" that it was applied.
 */
import { expect, test } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { showNews } from "./show-news.ts";

test.each([
  ["of a new player stays when the server answers for the first time", undefined, "dark"],
  ["follows the player's other device", true, "light"],
])("the theme %s", (_, before, shown) => {
  document.documentElement.dataset["theme"] = "dark";
  const seen = (darkMode?: boolean) => {
    const data = loadData();
    return { ...data, settings: { ...data.settings, darkMode } };
  };
  showNews(seen(false), seen(before));
  expect(document.documentElement.dataset["theme"]).toBe(shown);
});
