/*
 * Checks the movement of the people at two levels: single paths on an empty or partly blocked
 * floor, then a whole world that runs for 180 simulated seconds. The second test moves furniture
 * in between, so it covers the way from a changed room record through update to the walkers.
 * Nothing waits for real time, because live receives the time as numbers.
 */
import { expect, test } from "vitest";
import { create } from "../../rules/academy/room/room-record.ts";
import { cellKey, findPath, planRoom } from "./grid.ts";
import { readRoom } from "./scene-room.ts";
import { createWorld } from "./world.ts";

const at = (x: number, z: number) => ({ x, z });

test.each([
  ["ties go to x first", at(0, 0), at(2, 2), [], "0,0 1,0 2,0 2,1 2,2"],
  ["already there", at(5, 5), at(5, 5), [], "5,5"],
  ["round an obstacle", at(0, 0), at(2, 0), ["1,0", "1,1"], "0,0 0,1 0,2 1,2 2,2 2,1 2,0"],
  ["a blocked goal", at(0, 0), at(1, 0), ["1,0"], ""],
  ["a goal outside the room", at(0, 0), at(8, 0), [], ""],
  ["a start without a free neighbour", at(0, 0), at(7, 7), ["1,0", "0,1"], ""],
])("finds the path: %s", (_, start, goal, blocked, path) => {
  // The path contains the start as well as the goal, so a walker that is already there gets one
  // cell, and an unreachable goal gives an empty list.
  expect(findPath(start, goal, new Set(blocked)).map(cellKey).join(" ")).toBe(path);
});

test("apprentices stay on the free floor, also when the furniture moves", () => {
  const room = create("me");
  room.upgrades = { desks: 3, board: 2, library: 1, decor: 3 };
  room.life = { format: 1, assignments: { prep: "sora", craft: "", presentation: "" } };
  const view = {
    ...{ room: readRoom(room), classroom: null, counter: null, guildIdentity: null, theme: "dark" },
    cosmetics: { decor: "", outfit: "", effect: "" },
  };
  const world = createWorld();
  const visited = new Map(world.people.map(({ walker }) => [walker.id, new Set<string>()]));
  const live = (seconds: number) => {
    // Computed at each call, so the second run checks against the moved desks and decor.
    const { blocked } = planRoom(view.room.layout, view.room.look.levels);
    for (let time = 0; time < seconds; time += 0.05) {
      world.live({ time, seconds: 0.05, still: false, act: null });
      for (const { walker } of world.people) {
        const cells = visited.get(walker.id) ?? new Set();
        // People exist only after the first update, so a walker's set is added here at its first
        // step.
        visited.set(walker.id, cells.add(cellKey(walker.cell)));
        expect(blocked).not.toContain(cellKey(walker.cell));
      }
    }
  };
  world.update(view);
  live(120);
  const figures = world.people.map(({ group }) => group);
  room.layout.desks = { x: 3, z: 5, rotation: 1 };
  room.layout.decor = { x: 2, z: 6, rotation: 0 };
  view.room = readRoom(room);
  world.update(view);
  live(60);

  expect(world.people.map(({ group }) => group)).toEqual(figures);
  for (const [id, cells] of visited) expect(cells.size, `${id} walks about`).toBeGreaterThan(4);
  const sora = world.people.find(({ walker }) => walker.id === "sora")!.walker;
  expect(sora.activity?.id).toBe("library");
});
