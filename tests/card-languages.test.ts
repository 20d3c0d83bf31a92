// The texts of the cards are in one script for each language.
import { afterEach, expect, test } from "vitest";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
// The optional call covers a test that failed before its journey was assigned.
afterEach(() => journey?.close());

test("the cards are shown in the chosen language, and no other language is loaded", async () => {
  const record = RECORDS.week(new Date());
  // One copy of card "01" is what the button names below count as "1 copy".
  journey = await startJourney({
    record: { ...record, profile: { ...record.profile, cards: { collection: { "01": 1 } } } },
  });
  const { page } = journey;
  // Reads the two-letter language out of each script address; scripts that do not match add
  // nothing to the list.
  const languages = () =>
    page.evaluate(() => [...document.scripts].flatMap(({ src }) => /card-texts-(\w\w)/.exec(src)?.[1] ?? []));
  let arrive = () => {};
  const late = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Holds back the English texts until `arrive` is called, so the page has to show its interim
  // state: the French card with a notice.
  await page.context().route(/card-texts-en/, (route) => late.then(() => route.continue()));

  await page.getByLabel("Langue").selectOption("en");
  await page.getByRole("button", { name: "My collection" }).click();
  await page.getByRole("button", { name: "See your creatures" }).click();
  const notice = page.getByText("The learning texts of these cards are in French.");
  await page.getByRole("button", { name: "Le Zéro discret, 1 copy" }).waitFor();
  expect(await notice.count()).toBe(1);

  arrive();
  await page.getByRole("button", { name: "The quiet zero, 1 copy" }).waitFor();
  // The notice is gone, and the French texts did not come from a script of their own.
  expect([await notice.count(), await languages(), journey.errors]).toEqual([0, ["en"], []]);
});
