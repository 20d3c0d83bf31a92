/*
 * Checks where mapJourney puts the team, with a fixed clock passed in as now, so no case depends
 * on the real time. One room stays without a trip, apply makes a second one with a trip to prism
 * through the ruins, and a copy of that one loses its route. The table gives each room a time and
 * the expected position and progress.
 */
import { expect, test } from "vitest";
import { apply } from "../../rules/academy/room/room-actions.ts";
import { create, normalize } from "../../rules/academy/room/room-record.ts";
import { guardianPoint, mapJourney, routePoint, SCHOOL } from "./map-journey.ts";

/**
 * Differs from the real trip in both route and guardian, so the cases with a trip also prove that
 * the trip wins over the plan.
 */
const plan = { team: ["rowan"], routeId: "grove", guardianId: "bramble" };
const START = 1_000_000;
/** Half of the trip to the golem through the ruins, which takes 5 + 1 minutes. */
const HALF = 180_000;

const upgrades = { desks: 3, board: 0, library: 0, decor: 0 };
const room = normalize({ ...create("nina"), upgrades }, "nina");
const { state: away } = apply(
  room,
  { type: "expedition", target: "prism", team: ["rowan"], routeId: "ruins" },
  { receiptId: "trip", now: START },
);
const { id, bossId, team, startedAt, knowledgeBonus } = away.journey.expedition!;
/**
 * A deep copy, so that replacing the expedition leaves the one in away as it was.
 */
const early = structuredClone(away);
// Has no route and lasts 300,000 ms. At 150,000 ms the team is half-way on a single section from x
// = 110 to x = 840, which gives 475.
early.journey.expedition = { id, bossId, team, startedAt, readyAt: START + 300_000, knowledgeBonus };

test.each([
  ["a planned team stays at the school", room, START, SCHOOL, 0],
  ["a team starts at the school", away, START, SCHOOL, 0],
  ["half-way it is at its route's place", away, START + HALF, routePoint("ruins"), 0.5],
  ["it waits in front of its guardian", away, START + 9 * HALF, guardianPoint("prism"), 1],
  ["with a clock set back it stays at the school", away, START - HALF, SCHOOL, 0],
  ["without a route it goes straight to the guardian", early, START + 150_000, { x: 475, y: 250 }, 0.5],
])("%s", (_, of, now, position, progress) => {
  expect(mapJourney(of, plan, now)).toMatchObject({ position, progress });
});
