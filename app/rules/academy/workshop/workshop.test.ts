/*
 * Plays the workshop through its public rules: a full run to the end, refusals, the change of
 * format and damaged records. `room` wraps a record in a well-supplied room, `after` chains
 * actions that must succeed, and `refused` asks only for the error. Each action starts from the
 * record that the one before it returned, so their order matters.
 */
import { expect, it } from "vitest";
import type { AcademyAction } from "../action.ts";
import { VISITORS } from "../visitors.ts";
import { AcademyWorkshopContent as content } from "./workshop-content.ts";
import type { WorkshopRecord } from "./workshop-record.ts";
import { AcademyWorkshopRules as rules } from "./workshop-rules.ts";

/**
 * Every call supplies full resources again, so costs never add up over a chain of actions. The
 * specialty is the one limit that tests vary.
 */
const room = (workshop?: WorkshopRecord, specialty = "astronomy") => ({
  specialty,
  resources: { knowledge: 99, wood: 99, crystal: 99 },
  upgrades: { desks: 3, board: 3, library: 3, decor: 3 },
  workshop,
});

function after(workshop: WorkshopRecord | undefined, ...actions: [AcademyAction["type"], string, string?][]) {
  for (const [type, target, choice] of actions) {
    const result = rules.commit(room(workshop), { type, target, choice });
    expect(result, `${type} ${target}`).toMatchObject({ ok: true, error: "" });
    workshop = result.workshop;
  }
  // The assertion holds because each call passes at least one action.
  return workshop!;
}

const refused = (workshop: WorkshopRecord, type: AcademyAction["type"], target: string) =>
  rules.canAction(room(workshop), { type, target }).error;

it("can be finished: the workshop can make everything that visitors order", () => {
  let workshop = rules.create();
  // One craft per contract has to be enough, or the delivery in the same step fails.
  for (const contract of content.CONTRACTS)
    workshop = after(workshop, ["craft", contract.recipeId], ["deliverTheory", contract.id]);
  for (const { id, visitorId, alternatives } of content.COMMISSIONS) {
    expect(VISITORS).toHaveProperty(visitorId);
    // The second alternative is the advanced one, and it must ask for a single kind of assembly.
    const [wanted, ...others] = Object.keys(alternatives[1].requirements);
    expect(others).toEqual([]);
    const assembly = content.assembly(wanted)!;
    for (const ingredient of Object.keys(assembly.ingredients)) {
      // Ingredients can need different specialties, so the room changes for each one. An undefined
      // specialty falls back to the default of `room`.
      const { specialty } = content.recipe(ingredient)!;
      workshop = rules.commit(room(workshop, specialty), { type: "craft", target: ingredient }).workshop;
    }
    workshop = after(workshop, ["craft", assembly.id], ["deliverCommission", id, "advanced"]);
  }
  const { complete, currentContract, chapters, inventory, assemblyInventory } = rules.status(room(workshop));
  expect({ complete, currentContract }).toEqual({ complete: true, currentContract: null });
  expect(chapters.every((chapter) => chapter.complete)).toBe(true);
  // Everything made was also used up. The set folds all counts into one 0, and an empty stock
  // would fail too.
  expect(new Set(Object.values({ ...inventory, ...assemblyInventory }))).toEqual(new Set([0]));
});

it("delivers each order once and in sequence", () => {
  const one = after(undefined, ["craft", "compass"]);
  expect(refused(one, "deliverTheory", "wandering-books")).toBe("Livrez d’abord la commande précédente.");
  expect(refused(one, "craft", "orrery")).toBe("Fabriquez les créations nécessaires avant cet assemblage.");
  expect(refused(one, "craft", "balance")).toBe("Choisissez la spécialité de cette recette avant de la fabriquer.");

  // The only compass is now deposited, so the stock no longer covers the order.
  const given = rules.withDeposits(one, { compass: 1, prism: 0, bridge: 0, clock: 0 })!;
  expect(refused(given, "deliverTheory", "greenhouse-path")).toBe("Fabriquez la théorie demandée avant de livrer.");
  const zeros = { compass: 0, prism: 0, bridge: 0, clock: 0 };
  // Deposits are running totals. In turn, these fall below the 1 already deposited, exceed the 1
  // made, name an unknown id and leave ids out.
  for (const totals of [zeros, { ...zeros, compass: 2 }, { ...zeros, compass: 1, astrolabe: 0 }, { compass: 1 }])
    expect(rules.withDeposits(given, totals), JSON.stringify(totals)).toBeNull();
  expect(rules.withDeposits(one, zeros)).toEqual(one);
});

it("changes to format 2 with the hundredth thing of one recipe", () => {
  // The limit of format 1 applies to each recipe, not to the sum: 99 compasses and 1 prism make
  // 100 things and stay in format 1.
  const many = { ...rules.create(), crafted: { compass: 99, prism: 0, bridge: 0, clock: 0 } };
  expect(rules.valid({ ...many, crafted: { ...many.crafted, compass: 100 } })).toBe(false);
  expect(after(many, ["craft", "compass"])).toMatchObject({ format: 2, crafted: { compass: 100 } });
  expect(after(many, ["craft", "prism"]).format).toBe(1);
});

it.each<[string, (record: WorkshopRecord) => object]>([
  ["delivers what was never made", (record) => ({ deliveries: { ...record.deliveries, "greenhouse-path": 1 } })],
  [
    "deposits more than it made",
    () => {
      const specialized = rules.createSpecialized();
      specialized.deposited.abacus = 1;
      return { specialized };
    },
  ],
  ["counts in fractions", (record) => ({ crafted: { ...record.crafted, prism: 0.5 } })],
  ["has an unknown field", () => ({ golden: true })],
])("rejects a record that %s", (_, change) => {
  // The untouched record must be valid first, so that the rejection can only come from the change.
  // `normalize` then falls back to a new record instead of repairing the field.
  const record = rules.create();
  expect(rules.valid(record)).toBe(true);
  expect(rules.valid({ ...record, ...change(record) })).toBe(false);
  expect(rules.normalize({ ...record, ...change(record) })).toEqual(record);
});
