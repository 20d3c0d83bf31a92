/*
 * Builds the three.js scene of a room and moves what lives in it. An update plans the floor from
 * layout and levels, then obtains the room, furniture and people through the keeper, whose build
 * functions receive the old entry. A live call advances the springs, the crystal and the people by
 * one tick. Both work on the same pieces and people, and update must run before the first live
 * call, which reads the decor station.
 */
import { Group } from "three";
import { FURNITURE, type FurnitureId } from "../../rules/academy/furniture.ts";
import { createApprentice } from "../models/apprentice.ts";
import { createFurniture, createPlaceholder } from "../models/furniture.ts";
import { createRoom } from "../models/room.ts";
import { type Extent, extentOf } from "./camera.ts";
import { type Cell, cellAt, cellKey, middleOf, placeOf, planRoom, type WalkingPlan } from "./grid.ts";
import { createKeeper } from "./keeper.ts";
import { livePeople, type Person, type Tick } from "./people.ts";
import type { SceneApprentice } from "./scene-room.ts";
import type { View } from "./view.ts";
import { replan, type Walker } from "./walkers.ts";

interface Piece {
  group: Group;
  /**
   * Level 0 is shown by a placeholder, so each furniture id has a group.
   */
  level: number;
  /** Seconds since the piece was added. New pieces appear with an animation. */
  age: number;
}

export interface World {
  group: Group;
  /** Walls that are hidden while they stand between the camera and the room. */
  walls: readonly Group[];
  /** Extent of the room with all exhibits. */
  extent: Extent;
  stations: Readonly<Record<FurnitureId, Group>>;
  people: readonly Person[];
  update: (view: Pick<View, "room" | "counter" | "classroom" | "cosmetics" | "guildIdentity" | "theme">) => void;
  live: (tick: Tick) => void;
}

/** Starting cells of the first apprentices. */
const ENTRANCE: readonly Cell[] = [
  { x: 3, z: 7 },
  { x: 4, z: 7 },
  { x: 2, z: 7 },
  { x: 5, z: 7 },
  { x: 2, z: 6 },
  { x: 5, z: 6 },
];

/** An apprentice with a post gets only the activities at its furniture. */
const planFor = (plan: WalkingPlan, { station }: SceneApprentice): WalkingPlan =>
  station ? { ...plan, activities: plan.activities.filter(({ id }) => id === station) } : plan;

/**
 * Needs at least one free cell. An apprentice whose entrance is blocked or who has no entrance
 * takes a free cell by index: with 40 free cells, index 7 gets number 7 and index 41 gets number
 * 1. Seed, phase and speed depend on the index alone, which keeps the start repeatable.
 */
function createWalker({ id, index, station }: SceneApprentice, plan: WalkingPlan): Walker {
  const entrance = ENTRANCE[index];
  const cell = entrance && !plan.blocked.has(cellKey(entrance)) ? entrance : plan.free[index % plan.free.length]!;
  return {
    id,
    cell,
    path: [],
    plan,
    onDuty: station !== null,
    activity: null,
    position: middleOf(cell),
    heading: Math.PI,
    wait: station ? 0.05 : 0.7 + 0.8 * index,
    seed: 17 + 103 * index,
    phase: 1.7 * index,
    speed: 0.55 + 0.08 * (index % 3),
  };
}

const SPRING_SECONDS = 0.9;

function spring(piece: Piece, seconds: number): void {
  if (piece.age >= SPRING_SECONDS) return;
  piece.age += seconds;
  // The swing fades while it oscillates. At age 0.05 it is about 0.59, so the piece is 0.82 high
  // and 1.06 wide. The last step uses exactly 0, which leaves the scale at 1.
  const swing = piece.age < SPRING_SECONDS ? Math.exp(-6 * piece.age) * Math.cos(13 * piece.age) : 0;
  piece.group.scale.set(1 + 0.1 * swing, 1 - 0.3 * swing, 1 + 0.1 * swing);
}

export function createWorld(): World {
  const group = new Group();
  group.name = "academy-room-world";
  const keeper = createKeeper(group);
  // Empty until the first update, whose new walkers already have the current plan and need no
  // replanning.
  let planned = "";
  let pieces: Piece[] = [];

  const world: World = {
    group,
    walls: [],
    extent: { side: 1, up: 1, down: 1 },
    stations: {} as World["stations"],
    people: [],

    update({ room: { look, layout }, classroom: triedOn, cosmetics, guildIdentity, theme }) {
      const { levels, specialty, apprentices } = look;
      const classroom = triedOn ?? look.classroom;
      const plan = planRoom(layout, levels);
      keeper.round((keep) => {
        const options = { ...look, classroom, cosmetics, guildIdentity, theme };
        const room = keep("room", options, () => {
          const model = createRoom(options);
          return { group: model, extent: extentOf(model) };
        });
        world.walls = room.group.userData.wallGroups;
        world.extent = room.extent;

        pieces = FURNITURE.map((id) => {
          const level = levels[id];
          // Only the board receives the classroom, so trying on other colours leaves the values of
          // the other pieces as they were.
          const finish = { specialty, classroom: id === "board" ? classroom : undefined };
          // The spring starts only if an earlier piece had another level. Desks that go from 1 to
          // 2 begin at age 0; a first build or a new finish begins at 0.9 and stands still.
          const piece = keep<Piece>(id, [level, finish], (old) => ({
            group: level > 0 ? createFurniture(id, level, finish) : createPlaceholder(id),
            level,
            age: old && old.level !== level ? 0 : SPRING_SECONDS,
          }));
          const { x, z } = placeOf(id, layout[id]);
          piece.group.name = `academy-station-${id}`;
          piece.group.userData.stationId = id;
          // Place and rotation are set at every update, outside the build function, because the
          // layout is not among the values passed to keep.
          piece.group.position.set(x, 0, z);
          piece.group.rotation.y = (layout[id].rotation * Math.PI) / 2;
          return piece;
        });
        world.stations = Object.fromEntries(FURNITURE.map((id, i) => [id, pieces[i]!.group])) as World["stations"];

        world.people = apprentices.map((apprentice) =>
          keep<Person>(apprentice.id, [apprentice, cosmetics], (old) => {
            // A new figure takes over the old walker, so a change of outfit does not send the
            // person back to the entrance.
            const figure = createApprentice({ ...apprentice, cosmetics });
            figure.group.userData.apprenticeId = apprentice.id;
            return { ...figure, walker: old?.walker ?? createWalker(apprentice, planFor(plan, apprentice)) };
          }),
        );
      });

      // Holds just what affects walking. A new theme gives the same text, and the walkers continue
      // on their paths.
      const plans = JSON.stringify([layout, levels, apprentices.map(({ station }) => station)]);
      if (planned && planned !== plans)
        world.people.forEach(({ walker }, i) => {
          walker.onDuty = apprentices[i]!.station !== null;
          // The cell comes from the real position, because a walker between two cells still has
          // the previous one in its cell field.
          replan(walker, planFor(plan, apprentices[i]!), cellAt(walker.position));
        });
      planned = plans;
    },

    live(tick) {
      const { time, seconds, still } = tick;
      // Without animations, one call passes the whole duration and puts the piece at its final
      // scale.
      for (const piece of pieces) spring(piece, still ? SPRING_SECONDS : seconds);
      const crystal = world.stations.decor.getObjectByName("academy-crystal");
      // The height follows from the time itself and stays between 0.96 and 1.02, so uneven ticks
      // cause no drift. A decor model without a crystal is skipped.
      crystal?.position.setY(0.99 + 0.03 * Math.sin(1.3 * time));
      crystal?.rotation.set(0, 0.4 * time, 0);
      livePeople(world.people, tick);
    },
  };
  return world;
}
