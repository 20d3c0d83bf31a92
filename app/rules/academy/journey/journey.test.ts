/*
 * Checks the journey rules through the assembled AcademyJourney object, as the rest of the program
 * would use them. The cases cover planning and refusing expeditions, accepting or replacing stored
 * records, the older expedition format, the order of chapters and the state of stories. Rooms are
 * built from a fresh journey with a few parts changed, so each case shows only what matters to it.
 */
import { expect, it } from "vitest";
import { AcademyJourney as journey } from "./journey.ts";
import type { JourneyRecord } from "./journey-record.ts";

/**
 * Every level is 3, the highest that counts, so the furniture does not stand in the way of the
 * expeditions planned below.
 */
const upgrades = { desks: 3, board: 3, library: 3, decor: 3 };
/**
 * The change replaces whole parts of the journey, so a few ranks must first be merged into a full
 * map with the helper below.
 */
const roomWith = (change: Partial<JourneyRecord>) => ({ upgrades, journey: { ...journey.create(), ...change } });
const ranks = (some: Record<string, number>) => ({ ...journey.create().mentors, ...some });

// The third value has two uses: its keys are the team in order, and its numbers are the ranks
// stored in the room. In the last case sora and milo bring one role between them, astronomer, and
// the hint bonus is 1.
it.each([
  ["bramble", "grove", { leonie: 2 }, 144_000, { knowledge: 8, wood: 14, crystal: 1 }, ["geometer"], 0],
  [
    "prism",
    "ruins",
    { iris: 0, rowan: 3 },
    360_000,
    { knowledge: 11, wood: 5, crystal: 8 },
    ["alchemist", "inventor"],
    0,
  ],
  ["astral", "archives", { sora: 0, milo: 1 }, 600_000, { knowledge: 20, wood: 6, crystal: 6 }, ["astronomer"], 1],
])("plans the expedition to %s by %s", (target, routeId, team, durationMs, reward, roles, hintBonus) => {
  const room = roomWith({ mentors: ranks(team) });
  const plan = journey.expeditionPreview(room, { target, routeId, team: Object.keys(team) });
  expect(plan).toMatchObject({ ok: true, durationMs, reward, hintBonus });
  expect(plan.roles.map(({ id }) => id)).toEqual(roles);
});

// The second case has two entries but only one apprentice, so it fails like a team that is too
// small. The last two differ only in the route: null is refused, while a missing one takes the
// default.
it.each([
  [{ target: "astral", team: ["sora"] }, "Choisissez 2 à 3 apprentis différents."],
  [{ target: "astral", team: ["sora", "sora"] }, "Choisissez 2 à 3 apprentis différents."],
  [{ target: "prism", team: ["rowan"], routeId: null }, "Ce chemin est inconnu."],
  [{ target: "prism", team: ["rowan"] }, ""],
])("says why an expedition cannot start: %o", (action, error) =>
  expect(journey.expeditionPreview(roomWith({}), action).error).toBe(error),
);

/**
 * The base for both stored formats. The end is the start plus six minutes: 1000 + 360000 = 361000.
 */
const trip = { id: "trip-1", bossId: "prism", team: ["rowan", "iris"], startedAt: 1000, readyAt: 361_000 };
/**
 * Agrees with the prism plan above: ranks 0 and 3 give the bonus of 3, and duration, roles and
 * reward are the same.
 */
const expedition = {
  ...{ ...trip, knowledgeBonus: 3, format: 2, routeId: "ruins", roleIds: ["alchemist", "inventor"] },
  ...{ durationMs: 360_000, reward: { knowledge: 11, wood: 5, crystal: 8 } },
} as const;

it("accepts no stored expedition with a shorter duration or a larger reward", () => {
  // Each call changes as little as possible, so a refusal can be traced to that change. The cast
  // lets wrong values past the type checker.
  const isValid = (change: object) =>
    journey.valid({ ...journey.create(), expedition: { ...expedition, ...change } as never });
  expect(isValid({})).toBe(true);
  expect(isValid({ readyAt: 2000 })).toBe(false);
  // Start, duration and end agree here (1000 + 1000 = 2000), so the refusal has to come from the
  // duration itself.
  expect(isValid({ durationMs: 1000, readyAt: 2000 })).toBe(false);
  expect(isValid({ reward: { ...expedition.reward, crystal: 9 } })).toBe(false);
  // The same roles in another order are refused too.
  expect(isValid({ roleIds: ["inventor", "alchemist"] })).toBe(false);
  expect(isValid({ routeId: "grove" })).toBe(false);
});

it("ends an expedition in the first stored format on its original terms", () => {
  // The older trip lasts 300000 ms, so it ends at 301000. Its bonus of 4 is part of the 12
  // knowledge expected below.
  const old = { ...trip, readyAt: 301_000, knowledgeBonus: 4 };
  const { mentors, research, chapters, ambience } = journey.create();
  // Has neither a count of expeditions nor a format, so normalize must add these parts while it
  // leaves the trip unchanged.
  const room = { journey: { mentors, research, chapters, ambience, expedition: old } };
  expect(journey.normalize(room.journey)).toEqual({ ...journey.create(), expedition: old });
  expect(journey.expeditionStatus(room, { now: 301_000 })).toMatchObject({
    ...{ ready: true, remainingMs: 0, legacy: true, route: null, durationMs: 300_000 },
    reward: { knowledge: 12, wood: 3, crystal: 5 },
  });
  expect(journey.expeditionStatus(room, { now: 300_999 })).toMatchObject({ ready: false, remainingMs: 1 });
});

it("opens chapters one after the other, whatever the player has done", () => {
  // Meets the objectives of the first two chapters at once, so only the order of the chapters can
  // keep the second one closed.
  const done = { ...roomWith({ mentors: ranks({ rowan: 1 }) }), totals: { mathCorrect: 200, missions: 9 } };
  const open = (chapters: string[]) =>
    journey
      .chapterStatus({
        ...done,
        journey: { ...done.journey, research: { ...done.journey.research, potions: 1 }, chapters },
      })
      .map(({ claimed, unlocked, ready }) => (claimed ? "claimed" : ready ? "ready" : unlocked ? "open" : "closed"));
  expect(open([])).toEqual(["ready", "closed", "closed", "closed", "closed", "closed"]);
  expect(open(["chapter1"])).toEqual(["claimed", "ready", "closed", "closed", "closed", "closed"]);
  // The third chapter is unlocked but its objectives are not met, hence open and not ready.
  expect(open(["chapter1", "chapter2"])[2]).toBe("open");
});

it.each<[string, object]>([
  ["skips a chapter", { chapters: ["chapter1", "chapter3"] }],
  ["uses an ambience that is not unlocked", { chapters: ["chapter1"], ambience: "dawn" }],
  ["has a fractional rank", { mentors: ranks({ aya: 1.5 }) }],
  ["has an unknown apprentice", { mentors: ranks({ zoe: 1 }) }],
  ["has orders, but no format", { format: undefined }],
])("replaces a journey that %s with a new one", (_, change) => {
  // The JSON round trip drops keys that are undefined, so the last case really has no format key.
  // The 3 completed expeditions show that nothing of an invalid record is kept.
  const record = JSON.parse(JSON.stringify({ ...journey.create(), expeditionsCompleted: 3, ...change }));
  expect(journey.normalize(record)).toEqual(journey.create());
});

it("completes the story only of an apprentice whose story branch was chosen", () => {
  // Rowan has the final rank but no choice yet, so the story is not complete and the line is still
  // the dream.
  const graduated = roomWith({ mentors: ranks({ rowan: 3, sora: 1 }) });
  expect(journey.storyStatus(graduated, "rowan")).toMatchObject({
    complete: false,
    line: journey.apprentice("rowan")!.dream,
  });
  graduated.journey.storyChoices = { ...graduated.journey.storyChoices, rowan: "explore", sora: "share" };
  expect(journey.storyStatus(graduated, "rowan")).toMatchObject({
    complete: true,
    line: "Rowan a terminé sa création : lanternes de la serre.",
  });
  // Sora is the second story, share the second choice, and rank 1 selects the second stage.
  expect(journey.storyStatus(graduated, "sora")!.line).toBe(journey.STORIES[1]!.choices[1]!.stages[1]);
  expect(journey.storyStatus(graduated, "zoe")).toBeNull();
});
