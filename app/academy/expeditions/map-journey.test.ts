import { expect, test } from "vitest";
import { apply } from "../../rules/academy/room/room-actions.ts";
import { create, normalize } from "../../rules/academy/room/room-record.ts";
import { guardianPoint, mapJourney, routePoint, SCHOOL } from "./map-journey.ts";

const plan = { team: ["rowan"], routeId: "grove", guardianId: "bramble" };
const START = 1_000_000;
/** Five minutes to the golem, one more through the ruins. */
const HALF = 180_000;

const upgrades = { desks: 3, board: 0, library: 0, decor: 0 };
const room = normalize({ ...create("nina"), upgrades }, "nina");
const { state: away } = apply(
  room,
  { type: "expedition", target: "prism", team: ["rowan"], routeId: "ruins" },
  { receiptId: "trip", now: START },
);
const { id, bossId, team, startedAt, knowledgeBonus } = away.journey.expedition!;
const early = structuredClone(away);
early.journey.expedition = { id, bossId, team, startedAt, readyAt: START + 300_000, knowledgeBonus };

test.each([
  ["a plan stays at home", room, START, SCHOOL, 0],
  ["a team starts at the school", away, START, SCHOOL, 0],
  ["half-way it stands on its road", away, START + HALF, routePoint("ruins"), 0.5],
  ["it waits in front of its guardian", away, START + 9 * HALF, guardianPoint("prism"), 1],
  ["a clock that was set back keeps it at home", away, START - HALF, SCHOOL, 0],
  ["before there were roads it went straight", early, START + 150_000, { x: 475, y: 250 }, 0.5],
])("%s", (_, of, now, position, progress) => {
  expect(mapJourney(of, plan, now)).toMatchObject({ position, progress });
});
