/*
 * Shows the counter first as a picture and then in 3D, and checks that redraws keep the view and
 * do not repeat a celebration. The tests replace the module variables `school`, `event` and
 * `visited` and then call `refreshAcademy`; the tab registered here reads them again at each
 * drawing. `openSchool` must come first in a test, because `session` is only set once the tab is
 * drawn.
 */
import { expect, test } from "vitest";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { AcademyGrandQuests } from "../../../rules/academy/school/grand-quests.ts";
import type { GrandQuest } from "../../../rules/academy/school/quest-rows.ts";
import type { SchoolView } from "../../../rules/academy/school/school-view.ts";
import { roomState } from "../../room/room-state.ts";
import { AcademyRoom3D } from "../../scene/room-view.ts";
// Loaded in advance, since loading it inside a test can exceed the time limit.
import "../../scene/scene.ts";
import { refreshAcademy } from "../../session/academy-screen.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { addAcademyTab } from "../../session/tabs.ts";
import { sampleReply } from "../school.fixture.ts";
import type { SchoolEvent } from "../school-state.ts";
import { counterScene } from "./counter-scene.ts";
import { keepCounterView } from "./counter-scene-host.ts";
import { closeScene } from "./scene-host.ts";
import { keepVisitedRoom, visitedRoomMarkup } from "./visited-room.ts";

/**
 * Saved before the fixture is loaded, so that the 3D test can put it back. Static imports run
 * ahead of this line, which is why the fixture comes through `await import` below.
 */
const { getContext } = HTMLCanvasElement.prototype;
const { enter, press, shown } = await import("../../session/academy.fixture.ts");

let session: AcademySession;
let school: SchoolView;
let event: SchoolEvent | null;
let visited: SchoolView["members"][number] | null;

addAcademyTab("school", {
  icon: "school",
  label: () => "École",
  content: (view) => (visited ? visitedRoomMarkup(view, visited) : counterScene(view, school)),
  drawn(element, view) {
    session = view.session;
    if (visited) keepVisitedRoom(element, view, visited);
    else keepCounterView(element, view, school, event);
  },
  left: closeScene,
});

/** Waits until the view is ready. Without a graphics card, 3D views of other test pages can delay it. */
const stands = (look: "ready" | "fallback") => expect.poll(() => roomState(session).look).toBe(look);

async function openSchool(look: "ready" | "fallback"): Promise<void> {
  school = sampleReply(AcademyRules.create("me")).school!;
  // The variables outlive a test, so an event or a visit left from the previous one would
  // otherwise appear in the next.
  [event, visited] = [null, null];
  enter();
  await press("[data-academy-dock=school]");
  await stands(look);
}

test("without 3D, a picture shows the school's counter with its stock", async () => {
  await openSchool("fallback");
  school = { ...school, market: { ...school.market, stock: { compass: 4, clock: 12 } } };
  refreshAcademy(session);
  expect(shown()).toContain("×4");
  expect(shown()).toContain("×12");
  const stars = () => document.querySelectorAll(".counter-star").length;
  event = { id: "sale-1", kind: "sale" };
  refreshAcademy(session);
  const flying = stars();
  expect(flying).toBeGreaterThan(0);
  // The event still has the id `sale-1`, which `keepCounterView` remembers for the session, so
  // this redraw must add no stars.
  refreshAcademy(session);
  expect(stars()).toBe(flying);
});

test("the counter's view stays during a redraw, celebrates once and is replaced by a visited room", async () => {
  HTMLCanvasElement.prototype.getContext = getContext;
  await openSchool("ready");
  const canvas = document.querySelector("canvas")!;
  const { view } = roomState(session);

  school = { ...school, market: { ...school.market, level: 3, stock: { compass: 2 } } };
  event = { id: "sale-1", kind: "sale" };
  refreshAcademy(session);
  expect(document.querySelector("canvas")).toBe(canvas);
  // The stock above leaves out `clock`, and the view reports it as 0.
  expect(view!.getDebugInfo().counter!.market).toMatchObject({ level: 3, stock: { compass: 2, clock: 0 } });
  // The redraw has already played `sale-1`, so the view refuses that id and accepts a new one.
  expect(view!.playMarketEvent({ id: "sale-1", kind: "sale" })).toBe(false);
  expect(view!.playMarketEvent({ id: "sale-2", kind: "sale" })).toBe(true);
  await expect.poll(() => view!.getDebugInfo().drawCalls).toBeLessThan(150);

  const friends = ["me", "friend"];
  // Plays the quest through the real rules, in the order they need: opening deposits, vote,
  // decision, final deposits. Each step starts from the state that the previous one returned.
  let quests = AcademyGrandQuests.create();
  const [{ id: questId, opening, proposals }] = AcademyGrandQuests.QUESTS as [GrandQuest];
  const bring = (requirements: GrandQuest["opening"]["requirements"]) => {
    for (const [recipeId, quantity] of Object.entries(requirements))
      quests = AcademyGrandQuests.contribute(quests, { questId, recipeId, quantity, playerId: "me" }).state!;
  };
  bring(opening.requirements);
  quests = AcademyGrandQuests.vote(quests, { questId, choice: proposals[1]!.id, playerId: "me" }).state!;
  // One vote among two members is enough for a decision.
  quests = AcademyGrandQuests.resolve(quests, { questId, memberIds: friends }).state!;
  bring(proposals[1]!.final.requirements);
  // The finished quest brings a monument that was not there at the last check. `keepCounterView`
  // needs this difference, since it plays a quest event only for a new monument.
  school = { ...school, grandQuests: AcademyGrandQuests.view(quests, "me", friends) };
  event = { id: "quest-1", kind: "quest" };
  refreshAcademy(session);
  expect(view!.playGrandQuestEvent({ id: "quest-1", questId })).toBe(false);
  expect(view!.playGrandQuestEvent({ id: "quest-2", questId })).toBe(true);

  visited = school.members[1]!;
  refreshAcademy(session);
  await stands("ready");
  expect(roomState(session).view!.getDebugInfo().room.levels).toMatchObject({ desks: 3, board: 2 });
  // A single mount shows that the counter's view was taken down when the visited room replaced it.
  expect(AcademyRoom3D.getDebugInfo().activeMounts).toBe(1);
  // A visited room refuses to preview an upgrade.
  expect(roomState(session).view!.previewUpgrade("board")).toBe(false);

  // Leaving the tab calls `closeScene` through `left`, so no 3D view stays mounted.
  await press("[data-academy-dock=workshop]");
  expect(AcademyRoom3D.getDebugInfo().activeMounts).toBe(0);
});
