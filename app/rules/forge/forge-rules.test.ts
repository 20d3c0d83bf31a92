/*
 * Plays the economy of the forge through ForgeRules and compares the records that come back. The
 * single-action tests build a record with forge, send it through act and look at the returned
 * state and reward; that state can be passed on as the next input. One longer test starts from a
 * new record and follows goal up to the highest rank. The others feed in records from storage:
 * normalize repairs them, merge chooses between two devices, and normalizeRun restores a challenge
 * that was left halfway.
 */
import { describe, expect, it, test } from "vitest";
import type { ForgeAction, ForgeApplyOptions } from "./actions.ts";
import type { ForgeEconomy } from "./economy.ts";
import { ForgeQuestions } from "./forge-questions.ts";
import { ForgeRules } from "./forge-rules.ts";

const { apply, canAction, create, goal, isValidSnapshot, merge, normalize, normalizeRun, stats } = ForgeRules;

/**
 * Counts across all tests of the file, so each call of act gets a receipt id of its own. A
 * repeated id on the same record would be answered with alreadyApplied instead of being carried
 * out.
 */
let receipts = 0;
function act(
  economy: ForgeEconomy,
  type: ForgeAction["type"],
  target: string,
  options: Partial<ForgeApplyOptions> = {},
) {
  // The options come last, so a test can replace the receipt id or the time, or add a quality or a
  // base revision.
  return apply(economy, { type, target }, { receiptId: `r${++receipts}`, now: 1000, ...options });
}

/** The forge of "p1": a new one with some changes. */
const forge = (change: Record<string, unknown> = {}): ForgeEconomy => {
  const fresh = create("p1");
  // A changed field replaces the fresh one as a whole, except the four objects below, which are
  // merged key by key. So forge({ resources: { coins: 2 } }) still has 999 copper, but a given
  // inventory is the complete inventory.
  return {
    ...fresh,
    ...change,
    resources: {
      ...fresh.resources,
      coins: 999,
      copper: 999,
      iron: 999,
      crystal: 999,
      ...(change.resources as object),
    },
    workshop: { ...fresh.workshop, ...(change.workshop as object) },
    zones: { ...fresh.zones, ...(change.zones as object) },
    equipment: { ...fresh.equipment, ...(change.equipment as object) },
  };
};

test("applies an action once, with its cost and reward", () => {
  const fresh = create("p1");
  // A new forge has 20 coins and 12 copper. The hammer costs 3 and 4, which leaves the 17 and 8
  // expected below.
  const crafted = act(fresh, "craft", "apprentice_hammer", { receiptId: "r", quality: 3 });
  expect(crafted).toMatchObject({
    ok: true,
    effect: "craft",
    reward: {
      coins: -3,
      copper: -4,
      iron: 0,
      summary: "Marteau d’apprenti rejoint votre inventaire.",
      items: [{ id: "apprentice_hammer", count: 1 }],
      deltas: [
        { resource: "coins", amount: -3 },
        { resource: "copper", amount: -4 },
      ],
    },
    state: {
      revision: 1,
      updatedAt: 1000,
      resources: { coins: 17, copper: 8 },
      inventory: { apprentice_hammer: 1 },
      mastery: { apprentice_hammer: 1 },
      totals: { forged: 1, mathCorrect: 3, perfect: 1 },
      receipts: ["r"],
    },
  });
  // The record passed in must stay as it was, since apply returns the new state separately.
  expect(fresh).toEqual(create("p1"));
  // The receipt "r" is already in the record, so the second craft costs nothing and gives back the
  // same state.
  const again = act(crafted.state, "craft", "apprentice_hammer", { receiptId: "r" });
  expect(again).toMatchObject({
    ok: false,
    alreadyApplied: true,
    state: crafted.state,
    reward: { coins: 0, deltas: [] },
  });
  // The record is at revision 1, so an action prepared for revision 0 is refused.
  expect(act(crafted.state, "equip", "apprentice_hammer", { baseRevision: 0 }).error).toMatch("a changé depuis");
  // The clock here is behind the last change, 5 against 1000. The revision still rises, but
  // updatedAt does not go back.
  const equipped = act(crafted.state, "equip", "apprentice_hammer", { now: 5 }).state;
  expect(equipped).toMatchObject({ revision: 2, updatedAt: 1000, totals: { mathCorrect: 3 } });
  expect(stats(equipped)).toMatchObject({ power: 2, hints: 0, rank: 1, rankLabel: "Apprenti" });
});

const hammer = { inventory: { apprentice_hammer: 1 }, crafted: { apprentice_hammer: 1 } };
const grove = { zones: { grove: 1 } };

// Each record meets the conditions that would give another message. The quarry row, for example,
// already has the grove and the anvil, so that only the power is lacking. The names "constructor"
// and "toString" exist on every plain object, so a bare property lookup would find something for
// them.
test.each<[string, ForgeEconomy, ForgeAction["type"], string, string]>([
  ["ore of an unexplored region", forge(), "mine", "iron", "Terminez d’abord Clairière des additions."],
  ["a plan above the anvil", forge(grove), "craft", "iron_hammer", "Une enclume de niveau 1 est nécessaire."],
  [
    "a region that is too hard",
    forge({ ...grove, workshop: { anvil: 1 } }),
    "expedition",
    "quarry",
    "Équipez ou renforcez vos créations pour atteindre 9 de puissance.",
  ],
  [
    "a full store",
    forge({ inventory: { copper_guard: 1_000_000 } }),
    "craft",
    "copper_guard",
    "Le stock de cet objet est plein.",
  ],
  ["an item not owned", forge(), "temper", "copper_guard", "Fabriquez d’abord cet objet."],
  [
    "a fourth tempering",
    forge({ ...hammer, tempering: { apprentice_hammer: 3 } }),
    "temper",
    "apprentice_hammer",
    "Cet objet a atteint son renforcement maximal.",
  ],
  [
    "selling equipment in use",
    forge({ ...hammer, equipment: { tool: "apprentice_hammer" } }),
    "sell",
    "apprentice_hammer",
    "Gardez au moins un exemplaire de votre objet équipé.",
  ],
  ["a finished post", forge({ workshop: { anvil: 3 } }), "workshop", "anvil", "Ce poste a atteint son niveau maximal."],
  [
    "an empty purse",
    forge({ resources: { coins: 2 } }),
    "craft",
    "copper_guard",
    "Il manque des ressources. Collectez du minerai, vendez une création ou explorez la clairière.",
  ],
  ["a name that every object has", forge(), "craft", "constructor", "Action inconnue."],
  ["an unknown action", forge(), "toString" as "mine", "copper", "Action inconnue."],
  ["somebody unknown", create(""), "mine", "copper", "Le propriétaire de cet atelier est inconnu."],
  ["a damaged record", forge({ mastery: { x: 1 } }), "mine", "copper", "La sauvegarde de cet atelier est invalide."],
])("refuses %s", (_, economy, type, target, error) => {
  expect(act(economy, type, target)).toMatchObject({ ok: false, error, effect: "none" });
});

test("adds the bonuses of workshop and equipment", () => {
  const bellows = forge({ workshop: { bellows: 2 } });
  // Both calls start from the same record, so only the quality differs: a third correct answer is
  // worth one more copper.
  const mined = (quality: number) => act(bellows, "mine", "copper", { quality }).reward;
  expect([mined(3), mined(2)]).toMatchObject([
    { coins: 2, copper: 8 },
    { coins: 2, copper: 7 },
  ]);
  const lucky = forge({ inventory: { master_emblem: 1 }, equipment: { charm: "master_emblem" } });
  // No quality is given here, and the expedition then counts as five correct answers.
  expect(act(lucky, "expedition", "grove")).toMatchObject({
    reward: { coins: 14, copper: 7, iron: 2 },
    state: { totals: { mathCorrect: 5 } },
  });
  // The purse is one coin below a million. The sale is worth 7 coins, but the reward reports only
  // the 1 that still fits.
  const rich = forge({ resources: { coins: 999_999 }, ...hammer, mastery: { apprentice_hammer: 2 } });
  expect(canAction(rich, { type: "sell", target: "apprentice_hammer" }).description).toMatch("pour 7 pièces");
  expect(act(rich, "sell", "apprentice_hammer")).toMatchObject({ reward: { coins: 1 }, state: { inventory: {} } });
  // The price grows with the temperings already done: 6 more coins and 2 more copper each time.
  const costs = [0, 1, 2].map(
    (step) =>
      canAction(forge({ ...hammer, tempering: { apprentice_hammer: step } }), {
        type: "temper",
        target: "apprentice_hammer",
      }).cost,
  );
  expect(costs).toEqual([
    { coins: 6, copper: 3 },
    { coins: 12, copper: 5 },
    { coins: 18, copper: 7 },
  ]);
});

test("the suggested goals lead to the highest rank, and the record is valid after every step", () => {
  let economy = create("p1");
  let steps = 0;
  const attempt = (action: ForgeAction): boolean => {
    // A refused action returns false and leaves economy and steps alone, so some() in the loop
    // below moves on to the next idea.
    const details = canAction(economy, action);
    if (!details.ok) return false;
    // The receipt takes the old value of steps and the time takes the new one: the first action
    // has receipt s0 and time 1.
    economy = apply(economy, action, { receiptId: `s${steps++}`, now: steps }).state;
    expect(isValidSnapshot(economy, "p1")).toBe(true);
    // Normalizing a sound record must change nothing; otherwise each loading could alter what the
    // player has.
    expect(normalize(economy, "p1")).toEqual(economy);
    return true;
  };
  /** Actions that help to reach a goal: stronger equipment for an expedition, then each kind of ore in turn. */
  const ideas = ({ type }: ForgeAction): ForgeAction[] => {
    const worn = Object.values(economy.equipment);
    const powerIn = (slot: "tool" | "guard" | "charm") => ForgeRules.recipe(economy.equipment[slot])?.stats.power ?? 0;
    // Reversed, so that the later recipes of the catalogue are tried first.
    const stronger = ForgeRules.RECIPES.filter(({ slot, stats: item }) => item.power > powerIn(slot)).toReversed();
    // Equipping comes before crafting, so an object already owned is put on before another is
    // made.
    const equipment: ForgeAction[] = [
      ...stronger.map(({ id: target }) => ({ type: "equip" as const, target })),
      ...stronger.map(({ id: target }) => ({ type: "craft" as const, target })),
      ...worn.map((target) => ({ type: "temper" as const, target })),
    ];
    // The first ore changes with the number of steps: after 4 steps it is the one at index 1. The
    // whole list follows, in case that ore cannot be mined yet.
    const ores = [ForgeRules.MATERIALS[steps % 3]!, ...ForgeRules.MATERIALS];
    return [
      ...(type === "expedition" ? equipment : []),
      ...ores.map(({ id: target }) => ({ type: "mine" as const, target })),
    ];
  };
  // The goal is asked for again after every action, because a single step can change it. When its
  // own action is refused, the first idea that works is carried out instead.
  for (let next = goal(economy); next.action && steps < 2000; next = goal(economy))
    if (!attempt(next.action)) ideas(next.action).some(attempt);
  expect(steps).toBeLessThan(200);
  expect(goal(economy)).toMatchObject({ complete: true, action: null });
  expect(stats(economy)).toMatchObject({ rankLabel: "Maître de la forge", discoveries: 10 });
});

test("repairs a stored record, and does not use another player's", () => {
  const stored = {
    ...forge({ workshop: { anvil: 7 }, resources: { coins: "12", copper: 2.9 } }),
    inventory: { apprentice_hammer: 2, sword: 1 },
    crafted: { apprentice_hammer: 1 },
    equipment: { tool: "copper_guard", guard: "copper_guard", charm: "constructor" },
    receipts: ["a", "b", "a", "bad id!"],
  };
  // The text "12" is not read as a number and becomes 0, while 2.9 is cut to 2. Two hammers in
  // stock raise the crafted count to 2, and the forged total follows. No slot keeps its object:
  // the guard is not owned, and "constructor" is no recipe.
  const mended = normalize(stored, "p1");
  expect(mended).toMatchObject({
    resources: { coins: 0, copper: 2 },
    inventory: { apprentice_hammer: 2 },
    crafted: { apprentice_hammer: 2 },
    workshop: { anvil: 3 },
    equipment: { tool: "", guard: "", charm: "" },
    totals: { forged: 2 },
    receipts: ["a", "b"],
  });
  expect([isValidSnapshot(stored, "p1"), isValidSnapshot(mended, "p1"), isValidSnapshot(mended, "p2")]).toEqual([
    false,
    true,
    false,
  ]);
  // Nothing is saved from a record with another owner; the player gets a new one.
  expect(normalize(stored, "p2")).toEqual(create("p2"));
  expect(isValidSnapshot(create("a\nb"), "a\nb")).toBe(false);
});

describe("between two devices", () => {
  const side = (change: object) => ({ ...create("p1"), ...change });
  const older = side({ revision: 4, updatedAt: 9 });
  // Higher in revision but earlier in time than older, which shows that the revision is compared
  // first.
  const newer = side({ revision: 5, updatedAt: 1 });
  const later = side({ revision: 4, updatedAt: 10 });
  const poor = side({ resources: { coins: 10, copper: 0, iron: 0, crystal: 0 } });
  // Revision and time are equal, so the text decides: "9" sorts after "10", and the record with
  // fewer coins wins. What matters is that both devices choose the same one.
  const rich = side({ resources: { coins: 9, copper: 0, iron: 0, crystal: 0 } });

  it.each([
    ["the higher revision", older, newer, newer],
    ["then the later one", older, later, later],
    ["then the greater text", poor, rich, rich],
    ["whichever is sound", side({ revision: -1 }), older, older],
  ])("%s wins on both sides", (_, one, other, winner) => {
    expect(merge(one, other, "p1")).toEqual(winner);
    // Each device passes its own record first, so swapping the two must not change the winner.
    expect(merge(other, one, "p1")).toEqual(winner);
  });

  it("starts a new record when neither belongs to the player", () => {
    expect(merge({ ...newer, ownerId: "p2" }, null, "p1")).toEqual(create("p1"));
  });
});

describe("a stored challenge", () => {
  const questions = (count: number, type: ForgeAction["type"]) =>
    Array.from({ length: count }, (_, i) => ForgeQuestions.create("cm1", type, i));
  // Two of the three exercises are done, so index is 2 and firstTry holds two verdicts. The hints
  // and the fractions of the times are wrong on purpose, to be corrected.
  const run = {
    schema: 1,
    id: "forge-1-ABC",
    ownerId: "p1",
    baseRevision: 4,
    action: { type: "mine", target: "copper" },
    level: "cm1",
    questions: questions(3, "mine"),
    index: 2,
    firstTry: [true, false],
    errors: 1,
    hintsUsed: 7,
    startedAt: 5.5,
    elapsedMs: 1234.9,
  };
  const [first, ...others] = run.questions;
  const withFirst = (change: object) => ({ questions: [{ ...first, ...change }, ...others] });

  it("is restored with its exercises", () => {
    // Small faults are mended: the extra note disappears, 7 hints become 3 and the times lose
    // their fractions.
    const again = normalizeRun({ ...run, ...withFirst({ note: "x" }) }, "p1", 4)!;
    expect(again).toMatchObject({ index: 2, hintsUsed: 3, startedAt: 5, elapsedMs: 1234, awaitingNext: false });
    expect(again.questions).toEqual(run.questions);
    expect(again.questions.every(ForgeQuestions.valid)).toBe(true);
    expect(normalizeRun(JSON.parse(JSON.stringify(again)), "p1", 4)).toEqual(again);
    // An expedition has five exercises, a number that is refused for a mine below.
    const expedition = { action: { type: "expedition", target: "grove" }, questions: questions(5, "expedition") };
    expect(normalizeRun({ ...run, ...expedition }, "p1", 4)).not.toBeNull();
  });

  // Unlike the small faults above, each of these changes loses the whole run. A week is
  // 604,800,000 milliseconds, so the time given is one too many. JSON.parse is needed for
  // "__proto__": in an object literal that key would set the prototype instead of making an
  // operand.
  it.each<[string, object]>([
    ["another revision", { baseRevision: 5 }],
    ["another player", { ownerId: "p2" }],
    ["an unknown target", { action: { type: "mine", target: "coins" } }],
    ["an action without exercises", { action: { type: "sell", target: "copper_guard" } }],
    ["too many exercises", { questions: questions(5, "mine") }],
    ["a verdict missing", { firstTry: [true] }],
    ["too many errors", { errors: 100_001 }],
    ["more than a week", { elapsedMs: 604_800_001 }],
    ["a flag that is a number", { awaitingNext: 1 }],
    ["an exercise of another level", withFirst({ level: "ce1" })],
    ["a reserved operand", withFirst({ operands: JSON.parse('{"__proto__":1}') })],
    ["an operand beyond all bounds", withFirst({ operands: { a: 2e9 } })],
    ["21 operands", withFirst({ operands: Object.fromEntries(Array.from({ length: 21 }, (_, i) => [`k${i}`, 1])) })],
  ])("is refused with %s", (_, change) => {
    expect(normalizeRun({ ...run, ...change }, "p1", 4)).toBeNull();
  });
});
