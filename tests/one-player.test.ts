/*
 * Checks that two browsers, standing for two devices of one pupil, exchange progress and settings
 * through a test server. `openDevice` stores a record that allows online play and redirects the
 * requests for the online service to that server. The tests wait for the "synced" mark on one
 * device before the other relies on its data.
 */
import { afterEach, expect, test } from "vitest";
import { startServer } from "../app/server/testing.ts";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

const open: Journey[] = [];
afterEach(async () => void (await Promise.all(open.splice(0).map((journey) => journey.close()))));

/** A device of a pupil who may play online, with the maker's server. */
async function openDevice(server: string, record: { profile: object; settings: object }) {
  const settings = { ...record.settings, offlineMode: false, lanOnlyMode: false, onlineAgeConfirmed: true };
  const journey = await startJourney({ record: { ...record, profile: { ...record.profile, age: "15" }, settings } });
  // Registered before the steps that follow, so that the browser is closed even if one of them
  // fails.
  open.push(journey);
  await journey.page.context().route("https://play.tallyfox.example/api/**", async (route) => {
    const url = route.request().url().replace("https://play.tallyfox.example", server);
    // A page that is closing leaves its last request without an answer.
    await route
      .fetch({ url })
      .then((response) => route.fulfill({ response }))
      .catch(() => {});
  });
  // `startJourney` has already opened the page once, while requests were still blocked. Opening it
  // again starts it with the redirection in place.
  await journey.reopen();
  return journey;
}

test("progress made on one device appears on the other when it is opened", async () => {
  const { url } = await startServer();
  const now = new Date();
  const school = await openDevice(url, RECORDS.week(now));
  await school.page.locator('[data-sync-state="synced"]').waitFor();
  const xp = await school.page.locator(".tfx-xp").innerText();

  const home = await openDevice(url, RECORDS.fresh(now));
  // This device began with a fresh record, so the XP text of the other one has to come through the
  // server.
  await home.page.locator(".tfx-xp", { hasText: xp }).waitFor();
  await home.page.locator('[data-sync-state="synced"]').waitFor();
  expect([...school.errors, ...home.errors]).toEqual([]);
});

test("saving an open profile keeps the school level that was chosen on another device meanwhile", async () => {
  const { url } = await startServer();
  const now = new Date();
  const school = await openDevice(url, RECORDS.week(now));
  const home = await openDevice(url, RECORDS.week(now));
  const press = ({ page }: Journey, name: string) => page.getByRole("button", { name, exact: true }).click();
  const synchronised = ({ page }: Journey) => page.locator('[data-sync-state="synced"]').first().waitFor();
  await synchronised(school);
  await synchronised(home);
  // The profile is opened here before the other device changes the level, so this form was filled
  // with the earlier value.
  await press(home, "Profil");

  await press(school, "Profil");
  await school.page.locator("#defaultLevelSelect").selectOption("5eme");
  await press(school, "Enregistrer");
  await synchronised(school);

  await press(home, "Synchroniser maintenant");
  const level = () =>
    home.page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!).settings.defaultLevel);
  await expect.poll(level).toBe("5eme");
  // Only the name is edited. Saving has to store "Lou" without writing the form's earlier level
  // over the "5eme" that has just arrived.
  await home.page.locator("#studentName").fill("Lou");
  await press(home, "Enregistrer");
  await home.page.getByText("Bonjour Lou !").waitFor();
  expect(await level()).toBe("5eme");
  expect([...school.errors, ...home.errors]).toEqual([]);
});
