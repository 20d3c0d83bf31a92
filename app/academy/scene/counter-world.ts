// The 3D scene of the school's counter, with a seller and visitors.
import { Group } from "three";
import { createApprentice } from "../models/apprentice.ts";
import { CLERK_PLACE } from "../models/counter/clerk-place.ts";
import { createMarketRoom } from "../models/counter/market-room.ts";
import { extentOf } from "./camera.ts";
import { type Activity, type Cell, cellKey, middleOf, type WalkingPlan } from "./grid.ts";
import { createKeeper } from "./keeper.ts";
import { livePeople, type Person } from "./people.ts";
import type { Walker } from "./walkers.ts";
import type { World } from "./world.ts";

/** The free area between the stands. */
const AISLE = { from: { x: 2, z: 3 }, to: { x: 5, z: 7 } };

/**
 * Index 26 gives x = 26 % 8 = 2 and z = floor(26 / 8) = 3, the first open cell.
 */
const cells = Array.from({ length: 64 }, (_, i): Cell => ({ x: i % 8, z: Math.floor(i / 8) }));
/**
 * Both ends count: x from 2 to 5 and z from 3 to 7 leave 4 × 5 = 20 open cells, and the other 44
 * are blocked.
 */
const isOpen = ({ x, z }: Cell) => x >= AISLE.from.x && x <= AISLE.to.x && z >= AISLE.from.z && z <= AISLE.to.z;

const look = (id: string, cell: Cell, x: number, z: number): Activity => ({ id, cell, focus: { x, z } });

/**
 * All visitors share this plan. Each activity cell must lie in the open area, because findPath
 * returns an empty path to a blocked goal. `cell` is in grid units, while the focus is in scene
 * coordinates.
 */
const PLAN: WalkingPlan = {
  blocked: new Set(cells.filter((cell) => !isOpen(cell)).map(cellKey)),
  free: cells.filter(isOpen),
  activities: [
    look("counter", { x: 3, z: 3 }, -0.35, -1.9),
    look("counter", { x: 4, z: 3 }, -0.35, -1.9),
    look("compass", { x: 2, z: 3 }, -2.95, -0.95),
    look("prism", { x: 2, z: 5 }, -2.95, 1.05),
    look("bridge", { x: 5, z: 3 }, 2.9, -0.9),
    look("clock", { x: 5, z: 5 }, 2.9, 1.1),
  ],
};

/** Starting positions of the visitors; each level of the counter adds one. */
const VISITORS: readonly Cell[] = [
  { x: 3, z: 5 },
  { x: 4, z: 7 },
  { x: 2, z: 6 },
  { x: 5, z: 6 },
  { x: 3, z: 7 },
  { x: 4, z: 5 },
];
const SPECIALTIES = ["geometry", "astronomy", "inventions", "potions"];

/**
 * The index staggers the visitors so that they don't move in step. The waits are 0.8, 1.55, 2.3
 * and so on, while the speed repeats after three visitors: 0.5, 0.58, 0.66.
 */
const createWalker = (index: number, cell: Cell): Walker => ({
  id: `visitor-${index}`,
  cell,
  path: [],
  plan: PLAN,
  onDuty: false,
  activity: null,
  position: middleOf(cell),
  heading: Math.PI,
  wait: 0.8 + 0.75 * index,
  seed: 71 + 103 * index,
  phase: 1.7 * index,
  speed: 0.5 + 0.08 * (index % 3),
});

/**
 * The clerk has no walker and is not in `world.people`, so livePeople never moves it. Index 6
 * follows the visitors' indices 0 to 5.
 */
function createClerk() {
  const clerk = createApprentice({ index: 6, specialty: "geometry", mentorRank: 3 });
  clerk.group.name = "academy-market-clerk";
  clerk.group.position.set(...CLERK_PLACE);
  clerk.group.rotation.y = 0.4;
  return clerk;
}

export function createCounterWorld(): World {
  const group = new Group();
  group.name = "academy-market-world";
  const keeper = createKeeper(group);
  // Set in `update`, so `update` must run before the first `live`, which animates the clerk
  // without a check.
  let clerk: ReturnType<typeof createClerk>;

  const world: World = {
    group,
    walls: [],
    extent: { side: 1, up: 1, down: 1 },
    // The furniture of this scene cannot be selected.
    stations: {} as World["stations"],
    people: [],

    update({ counter, guildIdentity, theme }) {
      keeper.round((keep) => {
        // These options are also the keeper's source: a change in any of them rebuilds the room.
        // The clerk and the visitors have a constant source and survive it. `counter` must not be
        // null here.
        const options = { ...counter!, guildIdentity, theme };
        const room = keep("room", options, () => {
          const model = createMarketRoom(options);
          return { group: model, extent: extentOf(model) };
        });
        world.walls = room.group.userData.wallGroups;
        world.extent = room.extent;
        clerk = keep("clerk", null, createClerk);
        // Level 0 shows three visitors and level 3 all six; a higher level adds nobody. After a
        // drop in level, the visitors no longer requested are released by the keeper.
        world.people = VISITORS.slice(0, 3 + counter!.market.level).map((cell, index) =>
          keep<Person>(`visitor-${index}`, null, () => ({
            ...createApprentice({ index, specialty: SPECIALTIES[index % SPECIALTIES.length]! }),
            walker: createWalker(index, cell),
          })),
        );
      });
    },

    live(tick) {
      // Looked up by name in each frame, because `update` may have replaced the room model. At
      // 0.25 radians per second a full turn takes about 25 seconds.
      const planets = group.getObjectByName("academy-market-planets");
      if (planets) planets.rotation.y = 0.25 * tick.time;
      clerk.animate(tick.time);
      livePeople(world.people, tick);
    },
  };
  return world;
}
