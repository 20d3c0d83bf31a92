/*
 * Plays whole expeditions on the real page, with a clock that the tests move by hand. Before each
 * test a room with enough furniture for several apprentices is saved and the academy is opened
 * from it. The tests then choose a team, send it off and advance the time, checking both the page
 * and the stored profile. They also watch that redrawing during a trip does not disturb the focus,
 * the typed answers or the screen reader.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import { type AcademyRoom, create } from "../../rules/academy/room/room-record.ts";
import "../../texts/area.ts";
import "../after-home.ts";

/**
 * The search is limited to `#app`, so the announcer outside it is not found. The `!` only
 * satisfies the compiler: a missing element still gives null and fails at its first use.
 */
const find = (selector: string) => document.querySelector<HTMLButtonElement>(`#app ${selector}`)!;
const stored = () => loadData().profile.academyRoom as AcademyRoom;
const isChosen = (id: string) => find(`[data-academy-expedition-team=${id}]`).ariaPressed;

/**
 * Advancing by 0 ms runs the timers that are already due and lets pending promises settle, without
 * moving the clock of a trip.
 */
async function press(selector: string): Promise<void> {
  find(selector).click();
  await vi.advanceTimersByTimeAsync(0);
}

beforeEach(() => {
  // `Date` must be faked together with the timers, so that the remaining time of a trip moves
  // along with `advanceTimersByTimeAsync`.
  vi.useFakeTimers({ toFake: ["Date", "setTimeout", "setInterval", "clearInterval"] });
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  const data = loadData();
  // This furniture brings in enough apprentices to try a fourth team member. The room has to be
  // saved before the menu opens, as the page draws from the stored profile.
  const upgrades = { desks: 3, board: 1, library: 1, decor: 1 };
  data.profile.academyRoom = Object.assign(create(data.profile.playerId), { upgrades });
  saveData(data);
  page.menuAcademieSavoirs!();
});
// The clean-up comes before the return to real timers, so that intervals started under the fake
// clock are cleared by the fake `clearInterval`.
afterEach(() => {
  cleanupSpecialModes();
  localStorage.clear();
  vi.useRealTimers();
});

test("a team of three arrives on time, while the screen keeps its elements", async () => {
  await press("[data-academy-dock=expeditions]");
  // Rowan is in the team from the start, so the third press would make a fourth member. It is
  // refused: iris stays unpressed and a message gives the limit of three.
  for (const id of ["sora", "leonie", "iris"]) await press(`[data-academy-expedition-team=${id}]`);
  expect(["rowan", "sora", "leonie", "iris"].map(isChosen)).toEqual(["true", "true", "true", "false"]);
  expect(find(".said").textContent).toBe("L’équipe peut compter au maximum trois apprentis.");

  // Map and list select the same route, and the geometer shortens the trip.
  await press("[data-academy-map-route=ruins]");
  expect(find("[data-academy-expedition-route=ruins]").ariaPressed).toBe("true");
  // The shortened trip lasts 3 min 12 s, or 192 seconds. The wait further down is based on this.
  expect(find("[data-academy-expedition-duration=bramble]").textContent).toContain("3 min 12 s");
  await press("[data-academy-action=expedition][data-academy-target=bramble]");
  expect(stored().journey.expedition).toMatchObject({ team: ["rowan", "sora", "leonie"], routeId: "ruins" });

  // Keeps the elements themselves and not their selectors, so the later comparison can tell a kept
  // element from an identical replacement.
  const [map, boss, fold] = [".map-stage", "[data-academy-action=boss]", ".academy-heading summary"].map(find);
  fold!.focus();
  expect(boss!.disabled).toBe(true);
  // During the trip, the screen reader announces only the arrival.
  await vi.advanceTimersByTimeAsync(100);
  const said: string[] = [];
  const announcer = document.getElementById("sr-announcer")!;
  // Only non-empty texts are collected, so emptying the announcer does not count as a message.
  new MutationObserver(() => announcer.textContent && said.push(announcer.textContent)).observe(announcer, {
    childList: true,
  });
  // The countdown must not sit in a live region, or the screen reader would read out its changes.
  expect(find("[data-academy-expedition-countdown]").closest("[role=status], [aria-live]")).toBeNull();
  // 195 seconds is just over the 192 of the trip, so the guardian's button has become available by
  // itself, without a press.
  await vi.advanceTimersByTimeAsync(195_000);
  expect(boss!.disabled).toBe(false);
  expect(said).toEqual(["Votre équipe est prête. Le gardien attend vos trois énigmes."]);
  // `toEqual` would accept equal copies of plain objects, but here the page must still show the
  // same map and keep the focus on the fold. The null shows that the message about the team limit
  // has gone.
  expect([find(".map-stage"), document.activeElement, find(".said")]).toEqual([map, fold, null]);

  await press("[data-academy-dock=room]");
  expect(find("[data-academy-expedition-signal]").textContent).toContain("Votre équipe a atteint le gardien");
});

test("a typed answer stays in its field while a team is travelling", async () => {
  await press("[data-academy-dock=expeditions]");
  // No one is picked here, so the team chosen by default leaves.
  await press("[data-academy-action=expedition][data-academy-target=bramble]");
  expect(stored().journey.expedition).toBeTruthy();
  await press("[data-academy-dock=missions]");
  await press("[data-academy-action=mission]");
  const field = () => document.querySelector<HTMLInputElement>("#academyAnswer")!;
  field().value = "12";
  // Fifteen seconds give the running trip time to update the page. A full redraw would replace the
  // field and lose the "12".
  await vi.advanceTimersByTimeAsync(15_000);
  expect(field().value).toBe("12");
});

test("an astronomer in the team explains one exercise, and the typed answer stays", async () => {
  await press("[data-academy-dock=expeditions]");
  await press("[data-academy-expedition-team=sora]");
  await press("[data-academy-action=expedition][data-academy-target=bramble]");
  // Ten minutes are enough for this trip to end, after which the arrival on the map opens the
  // guardian's series.
  await vi.advanceTimersByTimeAsync(600_000);
  await press("[data-academy-map-arrival]");
  const field = () => document.querySelector<HTMLInputElement>("#academyAnswer")!;
  field().value = "12";
  // Looked up again on each call, because the button may have been redrawn since the last one.
  const observation = () => find(".exercise-help button:last-child");
  expect(find(".academy-about").textContent).toContain("L’exercice est alors accompagné");
  await press(".exercise-help button:last-child");
  expect(find(".said").textContent).not.toBe("");
  expect([field().value, observation().disabled]).toEqual(["12", true]);
  expect(observation().textContent).toContain("Utilisée");
  // The role's help is recorded by its own flag and marks the question as helped, but leaves the
  // count of ordinary hints at 0.
  expect(loadData().profile["academyRun"]).toMatchObject({ roleHintUsed: true, questionHintUsed: true, hintsUsed: 0 });
});
