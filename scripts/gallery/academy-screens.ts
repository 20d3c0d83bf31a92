// The academy: a new room and an advanced one, its tabs, an exercise series step by step, and its reward.

import { page } from "../../app/core/page.ts";
import { loadData, saveData, viewData } from "../../app/core/record/storage.ts";
import { create } from "../../app/rules/academy/room/room-record.ts";
import type { Owner } from "./owner.ts";
import { press, settle } from "./press.ts";

/** An academy after some weeks, with most of the furniture and six apprentices. */
function grow(): void {
  // The room is written straight into the record instead of being earned through the game's
  // actions, so these numbers show exactly as given, whatever the rules would allow.
  const data = loadData();
  const room = create(data.profile.playerId);
  Object.assign(room, {
    revision: 41,
    specialty: "astronomy",
    resources: { knowledge: 46, wood: 31, crystal: 9 },
    upgrades: { desks: 3, board: 2, library: 2, decor: 1 },
    totals: { missions: 14, upgraded: 8, mathCorrect: 96, perfect: 11 },
  });
  // Object.assign changes the nested journey in place, so the fields that create() put there and
  // that are not named here survive.
  Object.assign(room.journey, { chapters: ["chapter1", "chapter2"], ambience: "dawn" });
  Object.assign(room.journey.mentors, { rowan: 3, sora: 2, leonie: 1 });
  Object.assign(room.journey.research, { astronomy: 4 });
  // The run is cleared together with the room, so no exercise from an earlier screen stays in the
  // record.
  Object.assign(data.profile, { academyRoom: room, academyRun: null });
  saveData(data);
}

/** An academy on the first day. */
function begin(): void {
  const data = loadData();
  // Object.assign also copies undefined values, so both fields really are overwritten here. The
  // changed record is saved before the menu opens.
  Object.assign(data.profile, { academyRoom: undefined, academyRun: undefined });
  saveData(data);
  page.menuAcademieSavoirs!();
}

/**
 * Reads the run anew on each call, because the index moves on between questions. The cast hides
 * that the run may be null or undefined, so an exercise must have been started first.
 */
const run = () => viewData().profile.academyRun as { index: number; questions: { answer: number }[] };

async function answer(right = true): Promise<void> {
  const { index, questions } = run();
  // A wrong answer is the right one plus one: for 42 it types 43, which is wrong whatever the
  // question.
  const typed = questions[index]!.answer + (right ? 0 : 1);
  document.querySelector<HTMLInputElement>("#academyAnswer")!.value = String(typed);
  // The selector accepts either the button beside the answer field or the OK key of the number
  // pad.
  await press(":is(.answer-row .validate-btn, .numpad-ok)");
}

async function startCompass(): Promise<void> {
  begin();
  await press("[data-academy-anchor=lina]");
  await press("[data-academy-action=craft]");
}

async function finishCompass(): Promise<void> {
  await startCompass();
  // Each turn works on a new question, because answer() looks up the current index again after the
  // previous press.
  for (let i = 0; i < 3; i++) {
    await answer();
    await press(".exercise-next");
  }
}

/**
 * Returns an opener rather than opening at once, so the table below can be built without touching
 * the record or the page.
 */
const open =
  (tab = "room") =>
  async (): Promise<void> => {
    grow();
    page.menuAcademieSavoirs!();
    // The room is what the menu shows without a further press, so only the other tabs need the
    // dock.
    if (tab !== "room") await press(`[data-academy-dock=${tab}]`);
  };

/** The academy as a picture, for computers without 3D. Only works before the page has opened an academy in 3D. */
async function openAsPicture(): Promise<void> {
  const { getContext } = HTMLCanvasElement.prototype;
  // A browser returns null for a context it cannot provide, so the page finds no 3D on any canvas
  // while this is in place.
  HTMLCanvasElement.prototype.getContext = () => null;
  await open()();
  // Checks up to 200 times for the fallback look and then carries on without an error. The real
  // method comes back only after this wait, since the look may be settled some time after the menu
  // opens.
  for (let i = 0; i < 200 && !document.querySelector(".academy-viewport[data-look=fallback]"); i++) await settle();
  HTMLCanvasElement.prototype.getContext = getContext;
}

const openPanel =
  (panel: string, ...inside: string[]) =>
  async (): Promise<void> => {
    await open()();
    await press(`[data-academy-panel=${panel}] > summary`);
    // The selectors are pressed strictly in order, because a later one may lie inside a panel that
    // an earlier one unfolds: "academy-moving" opens the management panel, then the moving panel,
    // then presses the rotate button.
    for (const selector of inside) await press(selector);
  };

export const academyScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "academy-first": ["fresh", begin],
  "academy-order": [
    "fresh",
    async () => {
      begin();
      await press("[data-academy-anchor=lina]");
    },
  ],
  academy: ["week", open()],
  "academy-picture": ["full", openAsPicture],
  "academy-furniture": [
    "week",
    openPanel("roomManagement", "[data-academy-select=library]", "[data-academy-upgrade-preview]"),
  ],
  "academy-moving": [
    "week",
    openPanel("roomManagement", "[data-academy-panel=moving] > summary", "[data-academy-rotate-item]"),
  ],
  "academy-colours": [
    "week",
    openPanel("roomManagement", "[data-academy-panel=colours] > summary", "[data-academy-classroom-choice=lavender]"),
  ],
  "academy-options": ["week", openPanel("roomOptions")],
  "academy-missions": ["week", open("missions")],
  "academy-question": ["week", startCompass],
  "academy-right": [
    "week",
    async () => {
      await startCompass();
      await answer();
    },
  ],
  "academy-wrong": [
    "week",
    async () => {
      await startCompass();
      // Stops before the next button is pressed, so the response to the wrong answer is still on
      // the screen.
      await answer(false);
    },
  ],
  "academy-compass": ["fresh", finishCompass],
  "academy-greenhouse": [
    "fresh",
    async () => {
      await finishCompass();
      await press("[data-academy-action=deliverTheory]");
    },
  ],
  "academy-waiting": [
    "fresh",
    async () => {
      await startCompass();
      // One of the questions is answered before leaving, so the run in the record is begun but not
      // finished.
      await answer();
      await press(".exercise-ways .text-btn");
    },
  ],
};
