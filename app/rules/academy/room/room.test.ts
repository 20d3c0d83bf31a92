/*
 * Tests the room through the public rules: repair of damaged data, gains and refusals of actions,
 * goals, the merging of copies and the restoring of a series of exercises. The helpers build rooms
 * with chosen furniture and apply actions with a fixed clock and a new receipt each time. Most
 * cases are tables in which a room, an action and the expected result stand side by side. The
 * repair is tested with random damage to a room that has progress in every part.
 */
import fc from "fast-check";
import { expect, it } from "vitest";
import type { AcademyAction } from "../action.ts";
import { AcademyQuestions } from "../exercises/academy-questions.ts";
import { AcademyRules as rules } from "./academy-rules.ts";
import type { ApplyOptions } from "./room-actions.ts";
import type { AcademyRoom } from "./room-record.ts";

const OWNER = "player_1";
/**
 * Shared by all tests, so that no two calls of `apply` are refused as a repetition unless a test
 * passes its own receipt.
 */
let receipts = 0;
const apply = (room: AcademyRoom, action: AcademyAction, options: Partial<ApplyOptions> = {}) =>
  rules.apply(room, action, { receiptId: `r${++receipts}`, now: 1000, ...options });

type Levels = [desks: number, board: number, library: number, decor: number];

/**
 * Puts furniture into a room without paying for it. The total of upgrades is set to match, since a
 * lower one would make the room invalid and `apply` would refuse it.
 */
function roomWith([desks, board, library, decor]: Levels, change: Partial<AcademyRoom> = {}): AcademyRoom {
  const room = { ...rules.create(OWNER), upgrades: { desks, board, library, decor }, ...change };
  room.totals = { ...room.totals, upgraded: desks + board + library + decor };
  return room;
}

/** A room with progress in every part. */
function livedIn(): AcademyRoom {
  // Enough to pay for the whole list, so no action fails for lack of resources.
  const resources = { knowledge: 900, wood: 900, crystal: 900 };
  let room = roomWith([3, 3, 3, 3], { resources, specialty: "astronomy" });
  // Each action works on the result of the one before. The board at level 3 permits the three
  // levels of the teacher's desk. The expedition comes last, so the finished room still has a team
  // on its way.
  const actions: AcademyAction[] = [
    { type: "mission", target: "study" },
    { type: "upgrade", target: "teacherDesk" },
    { type: "upgrade", target: "teacherDesk" },
    { type: "upgrade", target: "teacherDesk" },
    { type: "classroomStyle", target: "wall", choice: "sky" },
    { type: "assignStaff", target: "craft", choice: "sora" },
    { type: "arrange", target: "desks", x: 5, z: 4, rotation: 1 },
    { type: "mentor", target: "sora" },
    { type: "storyChoice", target: "sora", choice: "share" },
    { type: "research", target: "potions" },
    { type: "chapter", target: "chapter1" },
    { type: "order", target: "curator" },
    { type: "craft", target: "clock" },
    { type: "craft", target: "astrolabe" },
    { type: "craft", target: "orrery" },
    { type: "deliverCommission", target: "sky-festival", choice: "advanced" },
    { type: "specialty", target: "geometry" },
    { type: "expedition", target: "astral", team: ["milo", "elya"], routeId: "ruins" },
  ];
  for (const action of actions) {
    const result = apply(room, action);
    // The action is given as the message, because a failure inside the loop would otherwise not
    // show which step was refused.
    expect(result, JSON.stringify(action)).toMatchObject({ ok: true, effect: action.type, error: "" });
    room = result.state;
  }
  return room;
}

/**
 * Lists the path of each nested value, inner objects and arrays as well as leaves, but not the
 * root. For {a: {b: 1}} it gives ["a"] and ["a", "b"].
 */
const pathsOf = (value: unknown, path: string[] = []): string[][] =>
  typeof value === "object" && value !== null
    ? [
        ...(path.length ? [path] : []),
        ...Object.entries(value).flatMap(([name, part]) => pathsOf(part, [...path, name])),
      ]
    : [path];

it("repairs a damaged room and keeps its valid parts", () => {
  const room = livedIn();
  expect(rules.isValidSnapshot(room, OWNER)).toBe(true);
  const paths = pathsOf(room);
  // Paths of one or two names occur three times in the choice below. Otherwise the many deep paths
  // would leave the main fields of the record rarely damaged.
  const shallow = paths.filter(({ length }) => length <= 2);
  // Arbitrary JSON mostly has the wrong type. The small integers often have the right type but
  // break a limit or a rule between two fields, such as a desk above the board.
  const damage = fc.tuple(
    fc.constantFrom(...paths, ...shallow, ...shallow),
    fc.oneof(fc.jsonValue(), fc.integer({ min: 0, max: 9 })),
  );
  fc.assert(
    fc.property(fc.array(damage, { minLength: 1, maxLength: 4 }), (damages) => {
      // Copies the room, so that damage from one run does not remain in the next.
      const raw = JSON.parse(JSON.stringify(room));
      for (const [path, value] of damages) {
        const parent = path.slice(0, -1).reduce((part, name) => part?.[name], raw);
        // An earlier damage in the same run may have replaced the parent by a number or null; such
        // a path is skipped.
        if (typeof parent === "object" && parent !== null) parent[path.at(-1)!] = value;
      }
      const repaired = rules.normalize(raw, OWNER);
      expect(rules.isValidSnapshot(repaired, OWNER)).toBe(true);
      // A second repair must change nothing. The comparison as text also covers the order of the
      // fields, on which `merge` and `matchesSnapshot` rely.
      expect(JSON.stringify(rules.normalize(repaired, OWNER))).toBe(JSON.stringify(repaired));
      // Some damage leaves a valid room, for example another permitted level. The repair may then
      // not lose anything.
      if (rules.isValidSnapshot(raw, OWNER)) expect(rules.matchesSnapshot(raw, repaired, OWNER)).toBe(true);
    }),
    { numRuns: 1000 },
  );
});

// The gains are in the order knowledge, wood, crystal. In the first row, 6 knowledge from the
// mission, 2 from the library, 1 from the teacher's desk and 1 for three first tries make 10. In
// the last row, the knowledge stops at 1,000,000, so only 2 are gained from 999,998.
it.each<[string, AcademyRoom, AcademyAction, Partial<ApplyOptions>, number[], string]>([
  [
    "adds the bonuses of library and desk, and one for three first tries",
    roomWith([0, 2, 2, 0], { classroom: { ...rules.CLASSROOM.create(), teacherDesk: 1 } }),
    { type: "mission", target: "study" },
    { quality: 3 },
    [10, 1, 0],
    "Préparer un cours : mission terminée.",
  ],
  [
    "gives no bonus without the number of first tries",
    roomWith([0, 0, 0, 0]),
    { type: "mission", target: "garden" },
    {},
    [2, 6, 0],
    "Entretenir les jardins : mission terminée.",
  ],
  [
    "takes the price",
    roomWith([0, 0, 0, 0]),
    { type: "upgrade", target: "desks" },
    {},
    [-6, -4, 0],
    "Pupitres : niveau 1 atteint.",
  ],
  [
    "stops at the limit and reports the real gain",
    roomWith([1, 0, 0, 0], { resources: { knowledge: 999_998, wood: 5, crystal: 0 } }),
    { type: "order", target: "herbalist" },
    {},
    [2, -4, 1],
    "Lina l’herboriste : commande terminée et récompense enregistrée.",
  ],
])("%s", (_, room, action, options, gains, summary) => {
  const { state, reward, error } = apply(room, action, options);
  expect({ error, summary: reward.summary }).toEqual({ error: "", summary });
  // Compares the stored resources themselves, and then the reported deltas, with the same expected
  // numbers.
  const difference = rules.RESOURCES.map((id) => state.resources[id] - room.resources[id]);
  expect(difference).toEqual(gains);
  // The deltas leave out unchanged resources, so a missing entry is read as 0.
  expect(rules.RESOURCES.map((id) => reward.deltas.find(({ resource }) => resource === id)?.amount ?? 0)).toEqual(
    gains,
  );
  expect(state.totals.perfect).toBe(options.quality === 3 ? 1 : 0);
});

// Each room is meant to fail for one reason only. The first has plenty of resources, so the level
// of the board is what stops the desk; the second has 5 knowledge for a price of 6. The last row
// uses a name that every object inherits, which must not be found among the kinds of action.
it.each<[AcademyRoom, AcademyAction, string]>([
  [
    roomWith([1, 1, 0, 0], {
      resources: { knowledge: 99, wood: 99, crystal: 9 },
      classroom: { ...rules.CLASSROOM.create(), teacherDesk: 1 },
    }),
    { type: "upgrade", target: "teacherDesk" },
    "Améliorez le tableau au même niveau avant le bureau du maître.",
  ],
  [
    roomWith([0, 0, 0, 0], { resources: { knowledge: 5, wood: 8, crystal: 0 } }),
    { type: "upgrade", target: "desks" },
    "Il manque des ressources. Réalisez une mission pour préparer cette amélioration.",
  ],
  [
    roomWith([0, 0, 0, 0]),
    { type: "arrange", target: "desks", x: 0, z: 6, rotation: 0 },
    "Installez d’abord ce meuble grâce aux exercices.",
  ],
  [
    roomWith([1, 1, 1, 1]),
    { type: "arrange", target: "desks", x: 7, z: 0, rotation: 0 },
    "Le meuble dépasse les limites de la salle.",
  ],
  [
    roomWith([1, 1, 1, 1]),
    { type: "arrange", target: "decor", x: 3, z: 7, rotation: 0 },
    "Gardez l’entrée de la salle libre.",
  ],
  [
    roomWith([1, 1, 1, 1]),
    { type: "arrange", target: "library", x: 2, z: 4, rotation: 0 },
    "Cet emplacement est déjà occupé ou réservé à un autre meuble.",
  ],
  [
    roomWith([1, 1, 1, 1]),
    { type: "arrange", target: "library", x: 0, z: 1, rotation: 0 },
    "Ce meuble est déjà à cet emplacement et dans cette orientation.",
  ],
  [roomWith([1, 0, 0, 0]), { type: "boss", target: "bramble" }, "Aucune équipe n’attend ce défi."],
  [roomWith([0, 0, 0, 0]), { type: "constructor" as never, target: "desks" }, "Action inconnue."],
])("refuses an action without changing the room: %#", (room, action, error) => {
  expect(apply(room, action)).toMatchObject({ ok: false, error, state: room, effect: "none", alreadyApplied: false });
});

// The second call repeats the receipt without a base revision, so the receipt alone stops it. The
// third has a new receipt but began on revision 0, while the room is at 1.
it("applies an action once, and only to the revision on which it began", () => {
  const action = { type: "mission", target: "study" } as const;
  const first = apply(roomWith([0, 0, 0, 0]), action, { receiptId: "run-1", baseRevision: 0 });
  expect(apply(first.state, action, { receiptId: "run-1" })).toMatchObject({ ok: false, alreadyApplied: true });
  expect(apply(first.state, action, { baseRevision: 0 }).error).toBe(
    "La salle a changé. Chargez sa dernière sauvegarde avant de continuer.",
  );
  // The clock of the device can go back.
  expect(apply(first.state, action, { now: 5 }).state).toMatchObject({ revision: 2, updatedAt: 1001 });
});

// The start is at 1000, the default clock of `apply`, and the journey takes 180,000 ms. At 180,999
// the team is still on its way, and at 181,000 the challenge can begin.
it("ends an expedition after its arrival, with the reward planned at the start", () => {
  const start = { type: "expedition", target: "bramble", team: ["rowan"] } as const;
  const away = apply(roomWith([1, 1, 1, 0]), start).state;
  const win = { type: "boss", target: "bramble" } as const;
  expect(apply(away, { type: "mentor", target: "rowan" }).error).toContain("en expédition");
  expect(apply(away, win, { now: 180_999 }).error).toContain("encore en route");
  const { state, reward } = apply(away, win, { now: 181_000 });
  expect(reward.deltas.map(({ amount }) => amount)).toEqual([6, 14, 2]);
  expect(state.journey).toMatchObject({ expedition: null, expeditionsCompleted: 1 });
});

// The research reaches its first exhibition at 3 of 9 and names 6 as the next.
it("opens an exhibition with every third series of a research", () => {
  let room = roomWith([1, 0, 0, 0]);
  const summaries = Array.from({ length: 4 }, () => {
    const { state, reward } = apply(room, { type: "research", target: "astronomy" });
    room = state;
    return reward.summary;
  });
  // The first summary is left out; the others show the series before, at and after an exhibition.
  expect(summaries.slice(1)).toEqual([
    "Atlas du ciel : série 2/9 terminée. Prochaine exposition à 3/9.",
    "Carte des étoiles : exposition débloquée dans votre salle, avec 3 cristaux.",
    "Atlas du ciel : série 4/9 terminée. Prochaine exposition à 6/9.",
  ]);
  // Four series add 16 knowledge and 4 wood to the 10 and 8 of a new room. The 3 crystals come
  // from the exhibition.
  expect(room.resources).toEqual({ knowledge: 26, wood: 12, crystal: 3 });
});

it("suggests goals from the first desk to the last decoration", () => {
  const { goal } = rules;
  expect(goal(rules.create(OWNER))).toMatchObject({
    title: "Accueillir vos premiers apprentis",
    action: { type: "upgrade", target: "desks" },
  });
  // The knowledge covers the 6 for the desks, but 3 wood is below the 4 needed, so the goal must
  // be the garden and not the default mission.
  const poor = roomWith([0, 0, 0, 0], { resources: { knowledge: 10, wood: 3, crystal: 0 } });
  expect(goal(poor).action).toEqual({ type: "mission", target: "garden" });
  expect(goal(roomWith([3, 3, 3, 3]))).toMatchObject({ action: null, complete: true });
});

// Each row sets one criterion of `merge` against the weaker ones. A classroom record beats
// revision 9, deposits beat a copy whose life record rates it higher, and a duplicate receipt
// makes a copy invalid, so that its higher revision counts for nothing.
it.each<[string, Partial<AcademyRoom>, Partial<AcademyRoom>]>([
  ["the higher revision", { revision: 9, updatedAt: 1 }, { revision: 7, updatedAt: 5 }],
  ["an equal revision and a later date", { revision: 7, updatedAt: 6 }, { revision: 7, updatedAt: 5 }],
  ["more parts of the record", { revision: 1, classroom: rules.CLASSROOM.create() }, { revision: 9 }],
  [
    "more deposits at the school, even when it is older",
    {
      workshop: {
        ...rules.WORKSHOP.create(),
        crafted: { compass: 1, prism: 0, bridge: 0, clock: 0 },
        deposited: { compass: 1, prism: 0, bridge: 0, clock: 0 },
      },
    },
    { revision: 9, life: rules.LIFE.create() },
  ],
  ["valid data", { revision: 1 }, { revision: 9, receipts: ["a", "a"] }],
])("chooses the whole copy with %s", (_, better, worse) => {
  // The furniture differs in each pair, so a result mixed from both copies would not equal the
  // expected room.
  const [winner, loser] = [roomWith([1, 0, 0, 0], better), roomWith([0, 2, 0, 0], worse)];
  const expected = rules.normalize(winner, OWNER);
  expect(rules.merge(winner, loser, OWNER)).toEqual(expected);
  // The winner must not depend on which copy is local, or two devices could settle on different
  // rooms.
  expect(rules.merge(loser, winner, OWNER)).toEqual(expected);
  expect(rules.matchesSnapshot(winner, expected, OWNER)).toBe(true);
  expect(rules.matchesSnapshot(loser, expected, OWNER)).toBe(false);
});

it("takes the floor plan from the copy that has one", () => {
  const moved = apply(roomWith([1, 0, 0, 0]), { type: "arrange", target: "desks", x: 0, z: 6, rotation: 0 }).state;
  // Removes the floor plan from the copy with the higher revision. That copy still wins, and only
  // the plan comes from the older one.
  const { layout: _, ...newer } = roomWith([2, 0, 0, 0], { revision: 5 });
  const merged = rules.merge(moved, newer, OWNER);
  expect(merged).toMatchObject({ revision: 5, upgrades: { desks: 2 }, layout: moved.layout });
  // The copy without a plan must still match the merged room, although that room now has one.
  expect(rules.matchesSnapshot(newer, merged, OWNER)).toBe(true);
});

const question = {
  ...{ version: 1, id: "aq1-ce1-abc", level: "ce1", action: "mission", kind: "add", prompt: "2 + 3 ?", answer: 5 },
  ...{ explanation: "2 + 3 = 5.", operation: "addition", operands: { a: 2, b: 3 }, isStory: false },
};
/**
 * The second exercise is open: `index` is 1 and `firstTry` holds one result. The base revision 4
 * is also the revision passed to `normalizeRun` below.
 */
const run = {
  ...{ schema: 1, id: "run-1", ownerId: OWNER, baseRevision: 4, action: { type: "mission", target: "study" } },
  ...{ level: "ce1", questions: [question, question, question], index: 1, firstTry: [true], errors: 0 },
  ...{ startedAt: 1000.7, elapsedMs: 20.5 },
};
/**
 * A guardian's exercise has version 2, and its context names the guardian that is the target of
 * the action.
 */
const guardian = { ...question, version: 2, action: "boss", context: "prism", mechanic: "target" };
const fight = { ...run, action: { type: "boss", target: "prism" }, questions: [guardian, guardian, guardian] };

it("restores a series in progress", () => {
  // The unknown field is dropped, the fractions of the times are cut off, and the missing counters
  // and flags get their starting values.
  expect(rules.normalizeRun({ ...run, extra: 1 }, OWNER, 4)).toEqual({
    ...run,
    ...{ startedAt: 1000, elapsedMs: 20, hintsUsed: 0, questionHadError: false, helpUsed: false },
    ...{ questionHintUsed: false, completed: false, awaitingNext: false },
  });
  // Four hints are accepted here together with the role hint. The table of dropped series shows
  // that a mission with 4 is refused.
  expect(rules.normalizeRun({ ...fight, hintsUsed: 4, roleHintUsed: true }, OWNER, 4)).toMatchObject({
    hintsUsed: 4,
    roleHintUsed: true,
  });
});

// Covers different kinds of action with exercises that the program generates itself, not with the
// short sample above.
it.each([
  ...[
    ["mission", "garden"],
    ["upgrade", "teacherDesk"],
    ["mentor", "noe"],
    ["research", "geometry"],
  ],
  ...[
    ["boss", "bramble"],
    ["boss", "prism"],
    ["order", "curator"],
    ["craft", "orrery"],
  ],
])("keeps the exercises of a series in progress for %s %s", (type, target) => {
  const questions = AcademyQuestions.series("6eme", type, target);
  // Passes through JSON as in storage, where fields set to undefined disappear. The exercises must
  // come back equal to the generated ones.
  const stored = JSON.parse(JSON.stringify({ ...run, level: "6eme", action: { type, target }, questions }));
  expect(rules.normalizeRun(stored, OWNER, 4)!.questions).toEqual(questions);
});

// Each row changes one thing in a series that is otherwise restored, so the null comes from that
// change. Two first tries contradict an `index` of 1, and 691,200,000 ms are eight days. The last
// row keeps valid guardian exercises but gives the fight another target.
it.each<[string, object]>([
  ["of another revision", { baseRevision: 3 }],
  ["of another player", { ownerId: "player_2" }],
  ["for an unknown mission", { action: { type: "mission", target: "gold" } }],
  ["of two exercises", { questions: [question, question] }],
  ["that counts answers not given", { firstTry: [true, true] }],
  ["with more hints than a room has", { hintsUsed: 4 }],
  ["that took a week", { elapsedMs: 691_200_000 }],
  ["with a guardian in a lesson", { questions: [question, question, guardian] }],
  ["with an invalid operand", { questions: [question, question, { ...question, operands: { constructor: 1 } }] }],
  ["with another guardian's exercises", { ...fight, action: { type: "boss", target: "astral" } }],
])("drops a series %s", (_, change) => expect(rules.normalizeRun({ ...run, ...change }, OWNER, 4)).toBeNull());
