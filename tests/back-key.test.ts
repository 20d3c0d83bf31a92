import { afterEach, expect, test } from "vitest";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
afterEach(() => journey?.close());

const press = (name: string | RegExp) => journey.page.getByRole("button", { name }).first().click();
const heading = (name: RegExp) => journey.page.getByRole("heading", { level: 1, name }).waitFor();
/** The browser would wait for a page that never loads. */
const back = () => journey.page.evaluate("history.back()");

test("the browser's Back key leads one screen back, asks in a game, and leaves the page from its home only", async () => {
  journey = await startJourney({ record: RECORDS.week(new Date()) });
  await heading(/^Bonjour Nina/);
  await press("S’entraîner");
  await press(/^Sudoku/);
  await heading(/^Sudoku/);
  await back();
  await heading(/^S’entraîner/);
  await back();
  await heading(/^Bonjour Nina/);

  await press(/^Rejouer/);
  await journey.page.locator("#answerInput").waitFor();
  const question = journey.page.getByRole("dialog", { name: "Quitter la partie en cours ?" });
  await back();
  await question.waitFor();
  await back();
  await question.waitFor({ state: "detached" });
  await back();
  await press(/^Quitter$/);
  await heading(/^Bonjour Nina/);

  expect(journey.errors).toEqual([]);
  await back();
  await journey.page.waitForURL("about:blank");
});
