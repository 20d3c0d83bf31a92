/*
 * Changes the settings of the built page with key presses alone, then reopens the page and
 * compares what it shows with what was chosen. `tabTo` moves the focus to a control and `press`
 * acts on it, so the steps must follow this order. The helpers share one `journey`, which each
 * test sets before using them and which is closed after each test.
 */
import { afterEach, expect, test } from "vitest";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
// The optional call covers a test that failed before its journey was assigned.
afterEach(() => journey?.close());

/** Presses the Tab key until this control has the focus. */
async function tabTo(selector: string): Promise<void> {
  const { page } = journey;
  await page.locator(selector).waitFor();
  // The limit turns an unreachable control, or a focus caught in a loop, into an error instead of
  // an endless test.
  for (let i = 0; i < 60; i++) {
    await page.keyboard.press("Tab");
    if (!(await page.evaluate((wanted) => document.activeElement?.matches(wanted), selector))) continue;
    // Waits until the page has stopped scrolling and no notice covers the focused control.
    await page.waitForFunction(() => {
      const { left, top, width, height } = document.activeElement!.getBoundingClientRect();
      return document.activeElement!.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    });
    return;
  }
  throw new Error(`The Tab key never reaches ${selector}`);
}

/**
 * Each key waits for the one before it, as the reduction chains the promises in order.
 */
const press = (...keys: string[]) =>
  keys.reduce((before, key) => before.then(() => journey.page.keyboard.press(key)), Promise.resolve());

/**
 * A missing control gives undefined, so the comparison fails with a readable difference.
 */
const shown = () =>
  journey.page.evaluate(() => ({
    effects: document.querySelector('[data-sound-switch="volume"]')?.getAttribute("aria-pressed"),
    music: document.querySelector<HTMLInputElement>("#settingsMusicVolume")?.value,
    connection: document.querySelector<HTMLSelectElement>("#connectionMode")?.value,
    colours: [
      document.querySelector<HTMLSelectElement>("#colorblindSelect")?.value,
      document.documentElement.dataset["colorblind"],
    ],
    mascot: Boolean(document.querySelector(".mascot")),
  }));

test.each([
  ["a computer", { width: 1280, height: 800 }],
  ["a phone", { width: 390, height: 844 }],
])("on %s, all settings can be changed with the keyboard, and are kept", async (_, viewport) => {
  journey = await startJourney({ record: RECORDS.week(new Date()), viewport });
  const gear = ".tfx-topbar .icon-btn";
  await tabTo(gear);
  await press("Enter");
  await tabTo("#connectionMode");
  await press("ArrowUp");
  await tabTo('[data-sound-switch="volume"]');
  await press("Space");
  await tabTo("#settingsMusicVolume");
  await press("ArrowRight", "ArrowRight");
  await tabTo("#colorblindSelect");
  await press("ArrowDown");
  await tabTo("#mascotToggle");
  await press("Space");
  await tabTo(".settings-save button");
  await press("Enter");
  await journey.page.getByRole("dialog").getByText("Mode réseau local activé.").waitFor();
  // The focus is expected on the dialog's button, so Enter alone must close it.
  await press("Enter");
  await journey.page.getByRole("heading", { name: "Bonjour Nina !" }).waitFor();

  // The controls are read after reopening, so the values come from storage and not from the
  // earlier page.
  await journey.reopen();
  await journey.page.locator(gear).click();
  // The settings may be opened before their script has been loaded.
  await journey.page.locator("#connectionMode").waitFor();
  expect(await shown()).toEqual({
    effects: "false",
    music: "40",
    connection: "lan",
    colours: ["deuteranopia", "deuteranopia"],
    mascot: false,
  });
  expect(journey.errors).toEqual([]);
  expect(journey.outside).toEqual([]);
});
