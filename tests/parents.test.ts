/*
 * Checks the parents' area: setting a PIN, limiting the daily playing time and refusing entry
 * after wrong PINs. The helpers work on the shared `journey`, so each test assigns it first, and
 * they build on each other: `openParents` leads to the PIN, `typePin` opens the area and
 * `setLimit` needs it open. The minutes already played come from the record that `player` builds,
 * which brings a test to the limit or close to it at once.
 */
import { afterEach, expect, test } from "vitest";
import { PHONE } from "./hands.ts";
import { type Journey, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

let journey: Journey;
afterEach(() => journey?.close());

const BREAK = "C'est l'heure de la pause";
/**
 * A function, because `journey.page` is another page after `reopen`.
 */
const heading = () => journey.page.getByRole("heading", { level: 1 });
const button = (name: string | RegExp) => journey.page.getByRole("button", { name }).first();

/** A player who has played this many minutes today. */
function player(minutes: number) {
  const record = RECORDS.full(NOW);
  // Dates in this form sort as text, so games from 2026-03-10 on are dropped. A game without a
  // date counts as "" and stays.
  const historique = record.historique.filter(({ date = "" }) => date < "2026-03-10");
  return { ...record, historique, stats: { ...record.stats, dailyMinutesByDate: { "2026-03-10": minutes } } };
}

async function openParents(): Promise<void> {
  await button("Paramètres").click();
  await button("Mode Parent").click();
}

/**
 * Two PINs fill the two fields for choosing one, and a single PIN fills the field for entering it.
 */
async function typePin(...pins: string[]): Promise<void> {
  const fields = journey.page.locator(".pin-input");
  for (const [i, pin] of pins.entries()) await fields.nth(i).fill(pin);
  await journey.page.keyboard.press("Enter");
}

async function setLimit(minutes: number): Promise<void> {
  await button("Régler le temps de jeu").click();
  await journey.page.getByLabel("Limiter le temps de jeu chaque jour").check();
  await journey.page.getByLabel("Minutes par jour").fill(String(minutes));
  await button("Enregistrer").click();
  // Waits until the limit is stored, since the steps that follow depend on it. The function runs
  // in the page, so `minutes` has to be passed as an argument.
  await journey.page.waitForFunction(
    (limit) => JSON.parse(localStorage.getItem("tallyfox_data")!).settings.parentTimeLimit === limit,
    minutes,
  );
}

test.each([
  ["a computer", {}],
  ["a phone", PHONE],
])("on %s, parents set a time limit, after which no menu starts a game", async (_, device) => {
  // 30 minutes played against a limit of 30: reaching the limit exactly already counts as using it
  // up.
  journey = await startJourney({ record: player(30), now: NOW, ...device });
  const { page } = journey;
  await openParents();
  await typePin("2468", "2468");
  await heading().getByText("Espace parents").waitFor();
  await setLimit(30);

  const openCatalogue = async () => {
    await button("Jouer").click();
    await page.locator(".feature-card", { hasText: "S’entraîner" }).click();
    await heading().getByText("S’entraîner").waitFor();
  };
  // Games to start, and unfinished games to continue.
  const ways = page.locator("#app .card, #app section.network-actions .mini-action-btn");
  await openCatalogue();
  const shown = await ways.count();
  // `count` does not wait and may return 0, in which case the loop below would pass without trying
  // a single game.
  expect(shown).toBeGreaterThan(20);
  for (let i = 0; i < shown; i++) {
    // The previous round ended on the break screen, so the catalogue is opened anew. `nth(i)`
    // relies on the same order each time.
    await openCatalogue();
    await ways.nth(i).click();
    // Until the catalogue is gone, `start` could match one of its cards instead of a choice inside
    // the game.
    await heading().getByText("S’entraîner").waitFor({ state: "hidden" });
    // Some games first ask for a table, a style or a mission.
    const start = page.locator("#app :is(.validate-btn, .card, .table-grid button):enabled").first();
    while (!(await heading().getByText(BREAK).isVisible())) await start.click();
  }
  await button("Jouer").click();
  await button("Rejouer").click();
  await heading().getByText(BREAK).waitFor();
  expect(journey.errors).toEqual([]);
});

test("the minutes of a game count when the page was closed in the middle of it", async () => {
  journey = await startJourney({ record: player(25), now: NOW });
  await openParents();
  await typePin("2468", "2468");
  await setLimit(30);
  await button("Jouer").click();
  await button("Rejouer").click();
  await journey.page.locator("#answerInput").waitFor();
  // 25 stored minutes and 5 on the page's clock make 30, the limit, although the game is never
  // finished.
  await journey.page.clock.runFor(5 * 60_000);
  await journey.reopen();
  await button("Rejouer").click();
  await heading().getByText(BREAK).waitFor();
});

test("after five wrong PINs the right one is refused for a minute, also after a restart", async () => {
  journey = await startJourney({ record: player(0), now: NOW });
  await openParents();
  await typePin("2468", "2468");
  await heading().getByText("Espace parents").waitFor();
  // Opening the area again asks for the PIN, even though it was just unlocked.
  await openParents();
  // The page's clock stands still, so that the minute does not pass while the page opens again.
  await journey.page.clock.setFixedTime(NOW);
  for (let i = 0; i < 5; i++) {
    // "0000" to "0003" are merely wrong, and the fifth, "0004", brings the lock.
    await typePin(`000${i}`);
    await journey.page.getByText(i < 4 ? "Code PIN incorrect." : "Trop de tentatives.").waitFor();
  }
  await journey.reopen();
  await openParents();
  await typePin("2468");
  await journey.page.getByText("Trop de tentatives.").waitFor();
  // The lock began at `NOW` on the fixed clock, so exactly 60,000 ms later the right PIN must work
  // again.
  await journey.page.clock.setFixedTime(NOW.getTime() + 60_000);
  await typePin("2468");
  await heading().getByText("Espace parents").waitFor();
});
