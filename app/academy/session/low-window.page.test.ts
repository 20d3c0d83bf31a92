/*
 * Checks that a low window still shows question, explanation and answer controls completely after
 * a mistake. Each case opens a different exercise and answers it wrongly, by typing or by touching
 * a tile; the parts are then measured at two window sizes. The measurements need the real style
 * sheets and a real browser window, whose size is put back at the end.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest";
import { page as browserWindow } from "vitest/browser";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { shareWindow } from "../../core/screen/shared-height.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import "../../home/shell/shell.ts";
import "../../modes/forge/forge.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { create } from "../../rules/academy/room/room-record.ts";
import "../../style.css";
import "../../after-home.css";
import { enter, press } from "./academy.fixture.ts";

// Vitest moves this call above the imports, so the app's modules already load with the changed
// value. The other exports stay real.
vi.mock("/app/core/device.ts", async (original) => ({ ...(await original<object>()), IS_MOBILE_APP: true }));

const MINUTE = 60_000;
/**
 * Started nine minutes ago and ready after five, so the team has been waiting for four minutes and
 * the guardian can be met.
 */
const startedAt = Date.now() - 9 * MINUTE;
/** A team in front of the guardian whose riddles have three seals. */
const expedition = {
  ...{ id: "trip", bossId: "prism", team: ["rowan"], knowledgeBonus: 0 },
  ...{ startedAt, readyAt: startedAt + 5 * MINUTE },
};

/**
 * `enter` comes first because it creates the page and the stored player that the forge then uses.
 */
async function openForge(...presses: string[]): Promise<void> {
  enter();
  page.menuForge!();
  for (const text of presses) await press(text);
}

/**
 * `enter` replaces whole top-level fields of the room, so the expedition is put into a complete
 * journey.
 */
async function meetGuardian(): Promise<void> {
  const { journey } = create("");
  enter({ journey: { ...journey, expedition } });
  await press("[data-academy-dock=expeditions]");
  await press("[data-academy-action=boss]");
}

const type = async () => {
  document.querySelector<HTMLInputElement>(".answer-input")!.value = "9999";
  await press("Valider");
};
/**
 * The forge and the academy store their runs separately, so the one that is present supplies the
 * answer.
 */
const touch = async () => {
  const { forgeRun, academyRun } = loadData().profile;
  const answer = String(((forgeRun ?? academyRun) as AcademyRun).questions[0]!.answer);
  const tiles = [...document.querySelectorAll<HTMLElement>(".tile")];
  // Skips every tile whose text contains the answer. With answer 2, a tile showing 12 is passed
  // over too, which still leaves a wrong one to touch.
  tiles.find(({ textContent }) => !textContent.includes(answer))!.click();
  await new Promise((resolve) => setTimeout(resolve));
};

/** The parts that are not completely visible. */
const outside = (parts: readonly string[]) =>
  parts.filter((part) => {
    // A part that is absent throws here instead of passing as visible.
    const { top, bottom, height } = document.querySelector(`.exercise ${part}`)!.getBoundingClientRect();
    // Zero height counts as outside, since a hidden element would otherwise lie within the limits.
    return !height || top < 0 || bottom > innerHeight;
  });

// Vitest runs the returned function after the last test.
beforeAll(() => {
  shareWindow(document.body);
  const before = [innerWidth, innerHeight] as const;
  return () => browserWindow.viewport(...before);
});
afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  localStorage.clear();
});

test.each([
  ["an order of the forge", () => openForge("Poursuivre cet objectif"), type, [".answer-input", ".numpad-ok"]],
  ["an expedition of the forge", () => openForge("Expéditions", "Partir en expédition"), touch, [".tile:last-child"]],
  ["a riddle with seals", meetGuardian, touch, [".tile:last-child"]],
])(
  "on a phone in landscape format, a mistake in %s is explained with question and answer in view",
  async (_, open, mistake, answers) => {
    // Fixed before the exercise opens, so that draws from `Math.random` are the same on each run.
    vi.spyOn(Math, "random").mockReturnValue(0.5);
    await browserWindow.viewport(667, 331);
    await open();
    await mistake();
    const parts = [".question-text", ".said", ...answers];
    expect(outside(parts)).toEqual([]);
    // Resizes with the explanation still open, so the layout must adapt without being opened
    // again.
    await browserWindow.viewport(780, 360);
    expect(outside(parts)).toEqual([]);
  },
);
