/*
 * Checks three rules of the classroom: who may take a post, when an apprentice gives advice, and
 * which stored records are accepted. The first two groups build a room with roomWith, which starts
 * from fresh journey and life records and changes just what a case needs. The rules are then asked
 * directly, without a screen or storage. The last group changes one field of a valid classroom
 * record at a time and compares the outcome with the default.
 */
import { expect, it } from "vitest";
import { AcademyJourney } from "../journey/journey.ts";
import { AcademyClassroom } from "./classroom.ts";
import { AcademyLife } from "./duties.ts";
import { AcademyApprenticePersonality as personality } from "./personality.ts";

const levels = (desks: number, board: number, library: number, decor: number) => ({ desks, board, library, decor });

/** `rank`: how often the player has accompanied the first apprentice, who is away on an expedition when `away` is set. */
function roomWith(upgrades: object, rank = 0, assignments: object = {}, away = false) {
  const journey = AcademyJourney.create();
  journey.mentors.rowan = rank;
  // The expedition holds the first apprentice alone and takes the rank as its knowledge bonus.
  if (away)
    journey.expedition = {
      ...{ id: "trip", bossId: "bramble", team: ["rowan"], startedAt: 0, readyAt: 180_000, knowledgeBonus: rank },
    };
  const life = AcademyLife.create();
  return {
    ownerId: "player_1",
    upgrades,
    journey,
    life: { ...life, assignments: { ...life.assignments, ...assignments } },
  };
}

// An empty apprentice means that the post is cleared: this is refused when the post is already
// empty and allowed when it is held. In the last row a new apprentice may take a post that another
// one holds.
it.each([
  [levels(0, 0, 0, 0), {}, "prep", "zoe", "Choisissez un poste et un apprenti valides."],
  [levels(0, 0, 0, 0), {}, "prep", "", "Ce poste utilise déjà cette affectation."],
  [levels(0, 0, 0, 0), {}, "prep", "sora", "Cet apprenti n’est pas encore accueilli dans la classe."],
  [levels(0, 0, 0, 0), {}, "prep", "rowan", "Installez le mobilier de ce poste avant d’y affecter un apprenti."],
  [
    levels(1, 1, 1, 0),
    { craft: "rowan" },
    "prep",
    "rowan",
    "Cet apprenti occupe déjà un autre poste. Libérez-le avant de changer son affectation.",
  ],
  [levels(1, 1, 1, 0), { craft: "rowan" }, "craft", "", ""],
  [levels(1, 1, 1, 0), { craft: "rowan" }, "craft", "sora", ""],
])("says whether an apprentice can take a post: %#", (upgrades, assignments, post, apprentice, error) =>
  expect(AcademyLife.canAssign(roomWith(upgrades, 0, assignments), post, apprentice)).toBe(error),
);

it("lets an apprentice advise at the workbench from rank 2 on, unless on an expedition", () => {
  // Returns the accessory's tier, whether the talent is unlocked, whether it is active, and the id
  // of the advice. Rank 1 thus already brings an accessory but no talent. During an expedition the
  // talent stays unlocked but rests.
  const adviceAt = (rank: number, away = false) => {
    const room = roomWith(levels(1, 1, 1, 0), rank, { craft: "rowan" }, away);
    const { accessory, talent } = personality.status(room)[0]!;
    const advice = personality.craftSupport(room, "compass");
    return [accessory?.tier ?? 0, talent.unlocked, talent.active, advice?.talentId ?? null];
  };
  expect(adviceAt(0)).toEqual([0, false, false, null]);
  expect(adviceAt(1)).toEqual([1, false, false, null]);
  expect(adviceAt(2)).toEqual([2, true, true, "grouping"]);
  expect(adviceAt(2, true)).toEqual([2, true, false, null]);
  // Advice depends on the recipe as well: the same apprentice at the same rank has none for this
  // one.
  expect(personality.craftSupport(roomWith(levels(1, 1, 1, 0), 2, { craft: "rowan" }), "gold")).toBeNull();
  // Without an owner no apprentice is available, whatever the rank.
  expect(personality.status({ ...roomWith(levels(1, 1, 1, 0), 2), ownerId: "" }).some((who) => who.available)).toBe(
    false,
  );
});

it.each([
  ["a board's colour on the wall", { wall: "blue" }],
  ["a desk above the highest level", { teacherDesk: 4 }],
  ["an unknown field", { css: "url(x)" }],
  ["a later format", { format: 2 }],
])("replaces a record with %s by the default", (_, change) => {
  // The floor is a valid choice other than the default. If just the faulty field were repaired,
  // "stone" would remain and the comparison would fail, so this shows that the whole record is
  // replaced.
  const record = { ...AcademyClassroom.create(), floor: "stone", ...change };
  expect(AcademyClassroom.normalize({ classroom: record })).toEqual(AcademyClassroom.create());
});
