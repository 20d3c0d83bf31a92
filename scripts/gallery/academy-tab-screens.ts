// The academy's workshop, apprentices, journal and journeys, in a new room and in an advanced one.

import { openAcademyInventionExperience } from "../../app/academy/workshop/experience/experience.ts";
import { page } from "../../app/core/page.ts";
import { loadData, saveData, viewData } from "../../app/core/record/storage.ts";
import type { AcademyAction } from "../../app/rules/academy/action.ts";
import { AcademyRules } from "../../app/rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../app/rules/academy/room/exercise-run.ts";
import type { AcademyRoom } from "../../app/rules/academy/room/room-record.ts";
import type { Owner } from "./owner.ts";
import { press, settle } from "./press.ts";

const MINUTE = 60_000;

/**
 * fill puts the same object in every place, so craft("compass", 3) is one action listed three
 * times. Changing one entry would change them all.
 */
const craft = (target: string, times = 1): AcademyAction[] => Array(times).fill({ type: "craft", target });

/** A room after some weeks, created by the rules of the game. */
function grow(actions: readonly AcademyAction[] = [], now = Date.now()): void {
  const data = loadData();
  // These large stocks are there for the actions replayed below. They are not what the picture
  // shows, because the amounts are set again after the loop.
  let room: AcademyRoom = Object.assign(AcademyRules.create(data.profile.playerId), {
    specialty: "inventions",
    resources: { knowledge: 400, wood: 300, crystal: 90 },
    upgrades: { desks: 3, board: 2, library: 2, decor: 1 },
    totals: { missions: 14, upgraded: 8, mathCorrect: 96, perfect: 11 },
  });
  room.journey.chapters = ["chapter1", "chapter2"];
  Object.assign(room.journey.mentors, { rowan: 3, sora: 2, leonie: 1 });
  Object.assign(room.journey.storyChoices, { rowan: "explore", sora: "share" });
  Object.assign(room.journey.research, { astronomy: 4, potions: 9 });
  for (const [i, action] of actions.entries()) {
    // Each action gets a receipt of its own, from r0 to r10 for the eleven actions of MADE, while
    // all of them share the same time.
    const { ok, state, error } = AcademyRules.apply(room, action, { receiptId: `r${i}`, now });
    // A refused action stops the screen with its type, target and reason. Otherwise the picture
    // would quietly show a room that lacks something.
    if (!ok) throw new Error(`${action.type} ${action.target}: ${error}`);
    // The next action works on the state that this one returned, so the order of the list matters.
    room = state;
  }
  // Sets the visible stocks to fixed amounts, so they do not depend on what the actions cost or
  // earned.
  Object.assign(room.resources, { knowledge: 46, wood: 31, crystal: 9 });
  Object.assign(data.profile, { academyRoom: room, academyRun: null });
  saveData(data);
}

/**
 * Replayed from top to bottom on a room whose specialty is "inventions". The specialty changes to
 * "potions" after the abacus, so only the balance and the arithmometer are crafted under the new
 * one.
 */
const MADE: readonly AcademyAction[] = [
  ...craft("compass", 3),
  ...["greenhouse-path", "wandering-books"].map((target) => ({ type: "deliverTheory", target }) as const),
  ...craft("prism"),
  ...craft("abacus", 2),
  { type: "specialty", target: "potions" },
  ...craft("balance"),
  ...craft("arithmometer"),
];

/**
 * The team and the route are the same for each expedition; only the target differs. The time of
 * departure is not part of the action but comes from the `now` given to grow().
 */
const expedition = (target: string): AcademyAction => ({
  ...{ type: "expedition", target, team: ["rowan", "leonie"], routeId: "ruins" },
});

/**
 * Expects the record to be prepared and saved already, as first() and grown() do before they call
 * it.
 */
async function open(tab: string): Promise<void> {
  page.menuAcademieSavoirs!();
  await press(`[data-academy-dock=${tab}]`);
}

/** The tab on the first day. */
const first = (tab: string) => (): Promise<void> => {
  const data = loadData();
  Object.assign(data.profile, { academyRoom: undefined, academyRun: undefined });
  saveData(data);
  return open(tab);
};

/**
 * An empty panel name leaves the tab as it opens. The actions default to MADE, so a screen that
 * needs a room without crafted things has to pass its own list.
 */
const grown =
  (tab: string, panel = "", actions = MADE, now?: number) =>
  async (): Promise<void> => {
    // When no time was given, `now` is undefined here, and grow() then falls back to the current
    // time at the moment the screen opens.
    grow(actions, now);
    await open(tab);
    // The quotes in the selector allow for panel names such as "recipe-astrolabe" as well as plain
    // words.
    if (panel) await press(`[data-academy-panel="${panel}"] > summary`);
  };

/** Solves the next exercises, up to the reward. */
async function solve(): Promise<void> {
  // Needs a run with at least three questions left, which a press must have started before, since
  // grow() sets the run to null.
  for (let i = 0; i < 3; i++) {
    // The run is read from the record in each turn, so the index already points to the next
    // question after ".exercise-next" was pressed.
    const { index, questions } = viewData().profile.academyRun as AcademyRun;
    document.querySelector<HTMLInputElement>("#academyAnswer")!.value = String(questions[index]!.answer);
    await press(":is(.answer-row .validate-btn, .numpad-ok)");
    await press(".exercise-next");
  }
}

async function tryInvention(id: string): Promise<void> {
  // Opens the invention directly, without going through the menu or preparing a room, so it
  // appears over whatever the record and the page hold at that moment.
  openAcademyInventionExperience(id, { preview: true });
  await settle();
}

/**
 * The screens ending in "-first" belong to the "fresh" owner and remove the room before opening;
 * the others belong to "week". Those with a time in the past wrap grown() in a function, so that
 * the time is worked out on opening and not when the table is built.
 */
export const academyTabScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "academy-workshop-first": ["fresh", first("workshop")],
  "academy-workshop": ["week", grown("workshop")],
  "academy-recipe": ["week", grown("workshop", "recipe-astrolabe")],
  "academy-assemblies": ["week", grown("workshop", "assemblies")],
  "academy-commissions": ["week", grown("workshop", "commissions")],
  "academy-notebook": ["week", grown("workshop", "notebook")],
  "academy-delivered": [
    "week",
    async () => {
      await grown("workshop")();
      // The commissions of MADE are already delivered, so this press hands over a further one on
      // top of them.
      await press("[data-academy-action=deliverTheory]");
    },
  ],
  "academy-apprentices-first": ["fresh", first("apprentices")],
  "academy-apprentices": ["week", grown("apprentices")],
  "academy-apprentice": ["week", grown("apprentices", "apprentice-leonie")],
  "academy-duties": ["week", grown("room", "roomManagement")],
  "academy-journal-first": ["fresh", first("adventures")],
  "academy-journal": ["week", grown("adventures")],
  "academy-research": ["week", grown("adventures", "research")],
  "academy-ambiences": ["week", grown("adventures", "ambiences")],
  "academy-expeditions-first": ["fresh", first("expeditions")],
  "academy-expeditions": ["week", grown("expeditions")],
  "academy-trip": ["week", () => grown("expeditions", "", [...MADE, expedition("prism")], Date.now() - 3.2 * MINUTE)()],
  "academy-arrived": ["week", () => grown("expeditions", "", [expedition("bramble")], Date.now() - 9 * MINUTE)()],
  "academy-guardian": [
    "week",
    async () => {
      // The expedition left nine minutes, or 540,000 milliseconds, before this moment, the same as
      // in "academy-arrived". "academy-trip" uses 3.2 minutes instead. This list replaces MADE, so
      // nothing is crafted beforehand.
      await grown("expeditions", "", [expedition("prism")], Date.now() - 9 * MINUTE)();
      await press("[data-academy-action=boss]");
    },
  ],
  "academy-returned": [
    "week",
    async () => {
      // The same steps as for the guardian, but with another target and followed by the exercises.
      // The press has to come before solve(), which reads the run from the record.
      await grown("expeditions", "", [expedition("bramble")], Date.now() - 9 * MINUTE)();
      await press("[data-academy-action=boss]");
      await solve();
    },
  ],
  "academy-scale": ["week", () => tryInvention("arithmometer")],
  "academy-dial": ["week", () => tryInvention("orrery")],
  "academy-mirror": ["week", () => tryInvention("harmonograph")],
};
