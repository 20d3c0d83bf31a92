/*
 * Plays the built page in a real browser and checks what a new person meets: the first questions,
 * a first series, the consent before requests are sent, and the start after all data was deleted.
 * The tests share `journey`, which the helpers read only when they are called, so a test has to
 * assign it before it uses them. The journey gathers page errors and blocked addresses while the
 * page runs, and the tests compare these lists with what is expected.
 */
import { afterEach, expect, test } from "vitest";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
// The `?.` covers a `startJourney` that fails before the first assignment, so that the cleanup
// does not add an error of its own.
afterEach(() => journey?.close());

const press = (name: string | RegExp) => journey.page.getByRole("button", { name }).click();
const isTitled = (name: string) => journey.page.getByRole("heading", { level: 1, name, exact: true }).waitFor();

/** Reads the sum on the screen and types the answer. */
async function answerAddition(): Promise<void> {
  const question = await journey.page.locator(".question-text").innerText();
  // Adds every run of digits, so "27 + 15" gives 0 + 27 + 15 = 42. This suits whole numbers only,
  // since "1,5" would count as 1 and 5.
  const sum = (question.match(/\d+/g) ?? []).reduce((total, number) => total + Number(number), 0);
  await journey.page.keyboard.type(`${sum}`);
  await journey.page.keyboard.press("Enter");
  // The second Enter is meant for the feedback, so it has to wait until the feedback is on the
  // screen.
  await journey.page.getByRole("heading", { name: "Correct !" }).waitFor();
  await journey.page.keyboard.press("Enter");
}

async function startAsPupil(): Promise<void> {
  await journey.page.keyboard.type("Nina");
  await journey.page.keyboard.press("Enter");
  await press("Un élève");
  await press("CM1");
  await journey.page.getByText("5 additions adaptées à ton niveau CM1").waitFor();
}

test("a pupil in CM1 starts for the first time, plays five additions and finds everything again", async () => {
  journey = await startJourney();
  await press(/Français/);
  await press("Hors ligne total");
  await startAsPupil();
  await press("Lance ma première partie");
  for (let n = 1; n <= 5; n++) await answerAddition();
  await journey.page.getByRole("heading", { name: "Résultats" }).waitFor();
  for (const name of ["Récupérer", "Collecter"]) {
    const button = journey.page.getByRole("button", { name, exact: true });
    // This wait stands outside the `catch` below: a reward that never appears fails the test,
    // while one that closes too early does not.
    await button.waitFor();
    // Chests and cards close by themselves when nobody presses in time.
    await button.press("Enter", { timeout: 3000 }).catch(() => {});
  }
  await press("Menu principal");
  await isTitled("Bonjour Nina !");

  const page = await journey.reopen();
  await isTitled("Bonjour Nina !");
  expect(await page.locator(".tfx-player").innerText()).toContain("CM1");
  expect(await page.locator(".spotlight").innerText()).toContain("CM1 · Addition · Normal");
  await page.getByRole("dialog", { name: "Récompense quotidienne !" }).getByText("Jour 1 / 7").waitFor();
  await press(/^Récupérer$/);
  await isTitled("Bonjour Nina !");
  await press(/Ma collection/);
  await press(/^Badges/);
  await isTitled("Mes badges");
  expect(journey.errors).toEqual([]);
  expect(journey.outside).toEqual([]);
});

test("no request is sent before the user agrees, and none after the user withdraws", async () => {
  // Long enough for everything that the page schedules for its first seconds.
  journey = await startJourney({ now: "2026-03-10T10:00:00" });
  // Fires the page's timers for 70 seconds without waiting that long. The clock is installed
  // because `now` was given above.
  const wait = () => journey.page.clock.runFor(70_000);
  await wait();
  await press(/Français/);
  await wait();
  expect(journey.outside).toEqual([]);

  await journey.page.getByLabel(/Je déclare avoir 15 ans/).check();
  await press("Accepter et jouer en ligne");
  await wait();
  // From then on requests are sent, but only to the server that was named.
  const asked = () => [...new Set(journey.outside.map((address) => new URL(address).origin))];
  // The set reduces many requests to their origins, so their number does not matter, but a second
  // server would make the list longer and fail.
  await expect.poll(asked).toEqual([ONLINE_SERVER_URL]);

  await journey.page.evaluate(() => {
    const record = JSON.parse(localStorage.getItem("tallyfox_data")!);
    record.settings.offlineMode = true;
    localStorage.setItem("tallyfox_data", JSON.stringify(record));
  });
  await journey.reopen();
  expect(asked()).toEqual([ONLINE_SERVER_URL]);
  // Empties the array in place. The journey goes on pushing into this same array, so a new one
  // assigned here would stay empty and the check below would prove nothing.
  journey.outside.length = 0;
  await startAsPupil();
  await wait();
  expect(journey.outside).toEqual([]);
  expect(journey.errors).toEqual([]);
});

test("a new user of a device whose data was deleted is asked for the language", async () => {
  journey = await startJourney({ record: RECORDS.week(new Date()) });
  // Playwright dismisses a dialog that has no listener, which would answer a confirmation with no.
  journey.page.on("dialog", (question) => question.accept());
  await press("Progression");
  await press(/Tout effacer/);
  await journey.page.getByRole("button", { name: /Français/ }).waitFor();
  expect(journey.errors).toEqual([]);
});
