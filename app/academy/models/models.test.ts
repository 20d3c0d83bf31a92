/*
 * Checks the models by their geometry and the settings by their results. The first test measures
 * furniture against its floor cells. The second builds rooms, furniture, apprentices and market
 * rooms, then inspects their triangles and counts their meshes. The last one passes malformed or
 * contradictory records to the settings functions and expects values that the models can draw.
 */
import { Box3, Mesh, type Object3D, Vector3 } from "three";
import { expect, test } from "vitest";
import { FURNITURE } from "../../rules/academy/furniture.ts";
import { stories } from "../../rules/academy/journey/journey-catalogues.ts";
import { footprint } from "../../rules/academy/room/floor-plan.ts";
import { emblems } from "../../rules/academy/school/guild-identity.ts";
import { createApprentice } from "./apprentice.ts";
import { createMarketRoom } from "./counter/market-room.ts";
import { ASSEMBLIES } from "./exhibits/assemblies.ts";
import { CHAPTERS } from "./exhibits/chapters.ts";
import { THEORIES } from "./exhibits/theories.ts";
import { createFurniture } from "./furniture.ts";
import { SPECIALTIES } from "./palettes.ts";
import { createRoom } from "./room.ts";
import { appearanceFor, apprenticeRoster, cosmeticSettings, grandQuestSettings, marketSettings } from "./settings.ts";

/**
 * Walks the whole tree, because meshes may sit in nested groups. Nodes of other kinds are skipped.
 */
const meshesOf = (model: Object3D) => {
  const meshes: Mesh[] = [];
  model.traverse((node) => node instanceof Mesh && meshes.push(node));
  return meshes;
};

/** A room state with everything that this rank unlocks. */
const earned = (rank: number) => ({
  theories: THEORIES.map((id) => ({ id, rank })),
  assemblies: ASSEMBLIES.map((id) => ({ id, rank })),
  research: Object.fromEntries(SPECIALTIES.map((id) => [id, 3 * rank])),
  workshopChapters: CHAPTERS,
  cosmetics: { decor: rank > 1 ? "starlamp" : "fern" },
  storyCreations: stories().flatMap(({ id, choices }) =>
    choices.map(({ creation }) => ({ ...creation, apprenticeId: id })),
  ),
});

const classroom = { format: 1, wall: "default", floor: "default", board: "white", teacherDesk: 3 };
/**
 * Every combination of piece, level and specialty becomes a test case of its own, so a failure
 * names the exact model.
 */
const pieces = FURNITURE.flatMap((id) =>
  [1, 2, 3].flatMap((level) =>
    ["potions", "astronomy", "geometry", "inventions"].map((specialty) => [id, level, specialty] as const),
  ),
);

test.each(pieces)("%s %i of %s stands on its own cells", (id, level, specialty) => {
  const model = createFurniture(id, level, { specialty, classroom });
  const { width, depth } = footprint(id)!;
  // The second argument measures the actual vertices. Without it, the boxes of turned children are
  // themselves boxed again and come out too large.
  const { min, max } = new Box3().setFromObject(model, true);
  // Takes the larger reach from the origin, not the total width. A model from -0.4 to 0.6 needs a
  // width of 1.2, so one that stands off-centre can fail although it is narrow enough.
  expect(Math.max(-min.x, max.x)).toBeLessThanOrEqual(width / 2);
  expect(Math.max(-min.z, max.z)).toBeLessThanOrEqual(depth / 2);
  // One decimal place allows a deviation of less than 0.05, so feet may end slightly above or
  // below the floor.
  expect(min.y).toBeCloseTo(0, 1);
});

test("faces point in the direction of their normals, and a whole room has few meshes", () => {
  const models = [
    createRoom({ classroom: { ...classroom, floor: "parquet" } }),
    ...emblems().map(({ id: emblem }, i) => createRoom({ ...earned(1 + (i % 3)), guildIdentity: { emblem } })),
    ...FURNITURE.map((id) => createFurniture(id, 3, { classroom })),
    ...apprenticeRoster(8, []).map(({ index }) => createApprentice({ index }).group),
    ...[1, 3].map((level) => {
      // The two market rooms take opposite choices, so both monuments of both quests get drawn.
      const [garden, precision] = level > 1 ? ["garden", "precision"] : ["stars", "wonder"];
      const monuments = [
        { id: `exhibition-${garden}`, questId: "exhibition", choice: garden! },
        { id: `observatory-${precision}`, questId: "observatory", choice: precision! },
      ];
      // The stock covers the visible quantities 1, 2 and 3, and 70 exercises the limit.
      const market = marketSettings({ level, monumentLevel: 2, stock: { compass: 1, prism: 2, bridge: 3, clock: 70 } });
      return createMarketRoom({ market, monuments });
    }),
  ];
  const meshes = models.flatMap(meshesOf);
  // The limit applies to the sum over all models above, not to a single room. A model that stops
  // merging its parts can exceed it.
  expect(meshes.length).toBeLessThan(90);
  for (const { geometry } of meshes) {
    const [positions, normals] = [geometry.getAttribute("position"), geometry.getAttribute("normal")];
    const { array } = geometry.index!;
    let wrong = 0;
    // Three consecutive indices form a triangle, which is why the geometry must have an index.
    for (let i = 0; i < array.length; i += 3) {
      const read = (list: typeof positions) =>
        [0, 1, 2].map((corner) => new Vector3().fromBufferAttribute(list, array[i + corner]!)) as Vector3[];
      const [a, b, c] = read(positions) as [Vector3, Vector3, Vector3];
      // The sum needs no normalising, since only the sign of the product below matters.
      const wanted = read(normals).reduce((sum, normal) => sum.add(normal));
      // The cross product gives the side from which the winding is seen as the front. The negated
      // comparison also counts NaN as wrong, which a plain "less than" would let through. The
      // small tolerance forgives rounding on very thin triangles.
      if (!(b.sub(a).cross(c.sub(a)).dot(wanted) > -1e-9)) wrong++;
    }
    expect(wrong).toBe(0);
  }
});

test("invalid values from outside become settings that can be drawn", () => {
  // An index past the end wraps around, a negative one becomes 0, and an unknown specialty becomes
  // potions.
  expect(appearanceFor(9, "alchemy")).toMatchObject({ id: "sora", specialty: "potions" });
  expect(appearanceFor(-3)).toMatchObject({ id: "rowan" });
  // Leonie keeps index 2 although sora is away. Numbering after the filter would change her
  // appearance whenever someone leaves.
  expect(apprenticeRoster(3, ["sora"])).toEqual([
    { id: "rowan", index: 0 },
    { id: "leonie", index: 2 },
  ]);
  // A reward under the wrong kind is dropped, not moved to the kind where it belongs.
  expect(cosmeticSettings({ decor: "astral-uniform", effect: "delivery-ribbon" })).toEqual({
    decor: "",
    outfit: "",
    effect: "delivery-ribbon",
  });
  const quests = [{ id: "exhibition", complete: true, selectedChoice: { id: "garden" } }];
  const monument = { id: "exhibition-garden", questId: "exhibition", choice: "garden" };
  expect(grandQuestSettings({ quests, monuments: [monument] })).toEqual([monument]);
  // The monument names another proposal than the quest's selected one, so it does not count.
  expect(grandQuestSettings({ quests, monuments: [{ ...monument, choice: "stars" }] })).toEqual([]);

  // A fraction, a negative number and a missing recipe count as 0, while a valid but large
  // quantity is cut to 3. The level of 4 is treated differently from the stock: out of range, it
  // becomes 0 and not 3.
  const stock = { prism: 2.5, bridge: -1, clock: 8 };
  expect(marketSettings({ level: 4, monumentLevel: 2, stock })).toEqual({
    level: 0,
    monumentLevel: 2,
    stock: { compass: 0, prism: 0, bridge: 0, clock: 3 },
  });

  const accessory = (options: object) =>
    createApprentice({ earnedAccessory: { kind: "ruler", tier: 3 }, ...options }).group.userData.livingAccessory;
  // The first two calls each fail one condition, the mentor rank or the story choice. Only the
  // third meets them all.
  expect(accessory({ mentorRank: 2, storyComplete: true, storyChoice: "share" })).toBeNull();
  expect(accessory({ mentorRank: 3, storyComplete: true })).toBeNull();
  expect(accessory({ mentorRank: 3, storyComplete: true, storyChoice: "share" })).toEqual({ kind: "ruler", tier: 3 });
});
