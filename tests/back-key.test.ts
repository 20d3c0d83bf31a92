/*
 * Walks through the screens and uses the browser's history to come back, checking which screen,
 * question or scroll position appears. Both tests put their page into the shared `journey`, which
 * the helpers read, so it has to be assigned before any of them is called. Each step waits for a
 * heading, field or dialog before the next key, because Back acts on whatever screen is current.
 * The first test follows the order of the screens up to leaving the page, the second compares
 * scroll positions noted at each click.
 */
import type { Locator } from "playwright-core";
import { afterEach, expect, test } from "vitest";
import { PHONE } from "./hands.ts";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
// The optional call covers a first start that fails, when there is no journey to close.
afterEach(() => journey?.close());

const press = (name: string | RegExp) => journey.page.getByRole("button", { name }).first().click();
const heading = (name: RegExp) => journey.page.getByRole("heading", { level: 1, name }).waitFor();
/** Not `page.goBack()`, which would wait for a page that never loads. */
const back = () => journey.page.evaluate("history.back()");

test("the browser's Back key returns to the previous screen, asks in a game, and leaves the page only from its home", async () => {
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
  // The first Back opens this question, the second only closes it and stays in the game, and the
  // third opens it again so that the game can be left.
  const question = journey.page.getByRole("dialog", { name: "Quitter la partie en cours ?" });
  await back();
  await question.waitFor();
  await back();
  await question.waitFor({ state: "detached" });
  await back();
  await press(/^Quitter$/);
  await heading(/^Bonjour Nina/);

  expect(journey.errors).toEqual([]);
  // A new tab starts at about:blank, so arriving there proves that the page left no extra history
  // entries behind its home.
  await back();
  await journey.page.waitForURL("about:blank");
});

test("the Back key returns each list to its scroll position, and asks before a game is lost", async () => {
  journey = await startJourney({ record: RECORDS.full(new Date()), ...PHONE });
  const { page } = journey;
  const place = () => page.evaluate(() => Math.round(scrollY));
  /** Scrolls first, because the test library may scroll anywhere while a screen is still moving. */
  const pressAt = async (chosen: Locator) => {
    await chosen.evaluate((button) => button.scrollIntoView({ block: "center" }));
    // Not awaited here, because it resolves only with the click below. Listening in the capture
    // phase notes the position before the button's own handler can change the screen.
    const pressed = page.evaluate(
      () =>
        new Promise<number>((note) =>
          addEventListener("click", () => note(Math.round(scrollY)), { capture: true, once: true }),
        ),
    );
    await chosen.click();
    const left = await pressed;
    // At position 0 the later comparison would prove nothing, since a new screen starts there too.
    expect(left).toBeGreaterThan(0);
    return left;
  };
  const open = async (list: RegExp, choice: string, next: RegExp) => {
    await heading(list);
    const left = await pressAt(page.locator("#tfx-content").locator(choice));
    await heading(next);
    return left;
  };
  const home = await open(/^Bonjour/, "button:has-text('S’entraîner')", /^S’entraîner/);
  const games = await open(/^S’entraîner/, "button:has-text('Problèmes')", /^Problèmes/);
  expect(await place()).toBe(0);
  await back();
  await heading(/^S’entraîner/);
  expect(await place()).toBe(games);

  // Leaving a game by its question must not add a step to the history: one Back from the list
  // still has to reach the home, at its old position.
  await open(/^S’entraîner/, ".card:has-text('Tour de calcul')", /^Tour de calcul/);
  for (const choice of [/CE1/, /^.*Défi/]) await press(choice);
  await page.locator("#tourInput").waitFor();
  await back();
  await press(/^Quitter$/);
  await heading(/^S’entraîner/);
  await back();
  await heading(/^Bonjour/);
  expect(await place()).toBe(home);

  await press(/^Ma collection/);
  await press(/^Badges/);
  // The last visible badge makes a scrolled list likely. The dialog opened from it also takes one
  // Back, which must not move the list behind it.
  const badge = page.locator(".badge-card:visible").last();
  const badges = await pressAt(badge);
  await page.getByRole("dialog").waitFor();
  await back();
  await page.getByRole("dialog").waitFor({ state: "detached" });
  // The browser would change the scroll position a moment later.
  await page.waitForTimeout(300);
  expect(await place()).toBe(badges);
  expect(journey.errors).toEqual([]);
});
