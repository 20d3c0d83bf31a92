/*
 * Checks the workshop at two levels: the counter's state is asked directly for rooms built with
 * the rules, and a delivery is clicked through on the real page. Both use `rich` for a
 * well-supplied room and `after` to play actions on it. The page test stores its room with `keep`
 * before it opens the academy, then compares the screen with the stored record. Storage, document
 * and clock are shared, so they are set up before each test and cleared afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import "../../texts/area.ts";
import "../after-home.ts";
import { counterState } from "./counter.ts";

const stored = () => loadData().profile.academyRoom as AcademyRoom;
/**
 * `innerText` leaves out what is not rendered, so a text inside a closed fold doesn't count as
 * shown.
 */
const shown = () => document.getElementById("app")!.innerText;
const craft = (target: string): AcademyAction => ({ type: "craft", target });

/** Saves the room as another window would. */
function keep(room: AcademyRoom): void {
  // The data is loaded afresh and only the room is replaced, so the rest of the profile stays as
  // stored.
  const data = loadData();
  data.profile.academyRoom = room;
  saveData(data);
}
const after = (room: AcademyRoom, ...actions: AcademyAction[]): AcademyRoom =>
  actions.reduce((before, action, i) => {
    // The position in the list keeps the receipts of one call apart, even when the same craft
    // action occurs twice in a row.
    const { state, error } = AcademyRules.apply(before, action, { receiptId: `${before.revision}-${i}` });
    // A refused action fails here at once, instead of leaving a wrong room for a later and less
    // clear failure.
    expect(error).toBe("");
    return state;
  }, room);

async function press(text: string): Promise<void> {
  const buttons = [...document.querySelectorAll<HTMLElement>("button:enabled, summary")];
  // The first visible match in document order is clicked, and part of its text is enough. If
  // nothing matches, the call on undefined throws and ends the test.
  buttons.find((button) => button.checkVisibility() && button.innerText.includes(text))!.click();
  // Time stands still under the fake timers, so these 50 ms let pending timers and promises finish
  // before the next step.
  await vi.advanceTimersByTimeAsync(50);
}

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
});
afterEach(() => {
  // The clean-up comes first, while the storage and the fake clock of the test are still in place.
  cleanupSpecialModes();
  localStorage.clear();
  vi.useRealTimers();
});

/**
 * The upgrades fill the desks up to 3 and the rest goes to the board: 2 gives desks 2 and board 0,
 * while 6 gives 3 and 3.
 */
function rich(upgrades = 0): AcademyRoom {
  const { playerId } = loadData().profile;
  const room = {
    ...AcademyRules.create(playerId),
    specialty: "inventions",
    resources: { knowledge: 400, wood: 400, crystal: 99 },
    upgrades: { desks: Math.min(3, upgrades), board: Math.max(0, upgrades - 3), library: 0, decor: 0 },
  };
  return AcademyRules.normalize(room, playerId);
}

test("the counter offers the next possible step", () => {
  const stateOf = (room: AcademyRoom) => {
    const { currentContract, recipes } = AcademyRules.workshopStatus(room);
    const recipe = recipes.find(({ id }) => id === currentContract!.recipeId)!;
    return counterState(room, currentContract!, recipe);
  };
  // Spread over a rich room, this replaces the whole set of resources and leaves the rest
  // unchanged.
  const poor = { resources: { knowledge: 3, wood: 9, crystal: 0 } };
  // Gives four actions in the order craft, deliver, craft, deliver, so each delivery finds the
  // compass made just before it.
  const delivered = (["greenhouse-path", "wandering-books"] as const).flatMap((target) => [
    craft("compass"),
    { type: "deliverTheory", target } as const,
  ]);
  expect([
    stateOf(rich()),
    stateOf({ ...rich(), ...poor }),
    stateOf(after(rich(), craft("compass"))),
    // The third visitor orders a prism, which needs a larger room.
    stateOf(after(rich(), ...delivered)),
  ]).toEqual(["craft", "resources", "deliver", "recipe"]);
});

test("a delivery counts after a long pause in its dialog, unless the room has changed", async () => {
  // Two of each creation are made in advance because the test delivers two commissions and makes
  // nothing in between.
  keep(after(rich(6), craft("abacus"), craft("abacus"), craft("prism"), craft("prism")));
  page.menuAcademieSavoirs!();
  await press("Atelier");
  await press("Commandes");
  await press("Le coin des nombres curieux");
  await press("Livrer cette solution");
  // The dialog stays open for a minute, and confirming must still deliver.
  await vi.advanceTimersByTimeAsync(60_000);
  await press("Confirmer la livraison");
  expect(stored().workshop!.assemblies!.commissions["calculation-corner"]).toBe("simple");
  expect(shown()).toContain("C’est le second qui fait le plus de bruit.");

  await press("Retour à mon atelier");
  await press("Le spectacle des formes");
  await press("Livrer cette solution");
  // The other window delivers the same commission while the dialog is open. The confirmation then
  // rests on an outdated room and must bring up the notice. The "simple" found in storage
  // afterwards comes from this save.
  keep(after(stored(), { type: "deliverCommission", target: "music-of-shapes", choice: "simple" }));
  await press("Confirmer la livraison");
  expect(shown()).toContain("Votre salle a été mise à jour dans une autre fenêtre");
  expect(stored().workshop!.assemblies!.commissions["music-of-shapes"]).toBe("simple");
});
