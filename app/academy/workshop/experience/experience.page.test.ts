/*
 * Plays inventions through their buttons, on a page built anew for each test, and checks when the
 * completion is reported and when the activity ends. `reflect` solves the mirror, and `goOn`
 * presses the main button, which checks the setting or opens the next round depending on the
 * screen. Both search the page again at each use, since clicks redraw it. Afterwards the special
 * modes are cleaned up and the storage is emptied for the next test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { runningActivity } from "../../../core/activity.ts";
import { page } from "../../../core/page.ts";
import "../../../core/screen/page-listeners.ts";
import "../../../game/area.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import { seat } from "../../../home/pages/home.fixture.ts";
import "../../../texts/area.ts";
import "../../after-home.ts";
import { openAcademyInventionExperience } from "./experience.ts";

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
const cells = () => all(".experience-mirror > *");

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
});
afterEach(() => {
  cleanupSpecialModes();
  localStorage.clear();
});

/** Lights the mirrored cells. */
function reflect(): void {
  // Assumes four columns: cell 5 is column 1 of the row that starts at 4, so its reflection is 4 +
  // 3 - 1 = 6.
  for (const [i, cell] of cells().entries())
    if (cell.classList.contains("is-lit")) cells()[i - (i % 4) + 3 - (i % 4)]!.click();
}
const goOn = () => all(".validate-btn")[0]!.click();

test("three puzzles can be solved, and a failed save can be repeated", () => {
  expect(openAcademyInventionExperience("harmonograph")).toBe(false);
  const onComplete = vi.fn(() => false).mockReturnValueOnce(false);
  openAcademyInventionExperience("harmonograph", { preview: true, onComplete });
  for (let round = 0; round < 3; round++) {
    // The first press checks an empty mirror and must fail, which leaves the round open for the
    // right answer.
    goOn();
    expect(all(".said.is-error")).toHaveLength(1);
    reflect();
    goOn();
    expect(onComplete).toHaveBeenCalledTimes(round === 2 ? 1 : 0);
    if (round < 2) goOn();
  }
  onComplete.mockReturnValue(true);
  const retry = all(".network-actions .mini-action-btn");
  expect(retry).toHaveLength(1);
  retry[0]!.click();
  expect(all(".network-actions .mini-action-btn")).toHaveLength(0);
  expect(onComplete).toHaveBeenCalledTimes(2);
});

test("the parents' time limit ends the activity, also without any input", () => {
  // Only intervals are faked. Each 20 seconds let the check, due every 15, run at least once.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  page.verifierAccesJeuParental = () => true;
  openAcademyInventionExperience("orrery", { preview: true });
  vi.advanceTimersByTime(20_000);
  expect(runningActivity()?.name).toBe("academy_invention");
  page.verifierAccesJeuParental = () => false;
  vi.advanceTimersByTime(20_000);
  expect(runningActivity()).toBeNull();
  delete page.verifierAccesJeuParental;
  vi.useRealTimers();
});
