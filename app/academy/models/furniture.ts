/*
 * Turns a furniture id and a level into a three.js group that holds the meshes and keeps facts
 * about the piece in `userData`. Shapes are collected in a clay, whose mesh is added once they are
 * complete. A part that needs its own position, name or material gets a separate clay. A
 * placeholder reports its station and footprint in the same fields as a real piece.
 */
import { Group, type Mesh } from "three";
import { AcademyClassroom } from "../../rules/academy/classroom/classroom.ts";
import { footprint } from "../../rules/academy/room/floor-plan.ts";
import { modelBoard } from "./board.ts";
import { createClay } from "./clay.ts";
import { translucentClay } from "./clay-material.ts";
import { modelFloatingCrystal, modelPedestal } from "./decor.ts";
import { modelDesks } from "./desks.ts";
import { modelLibrary } from "./library.ts";
import { paletteOf } from "./palettes.ts";
import { modelTeacherDesk } from "./teacher-desk.ts";

interface FurnitureOptions {
  specialty?: string;
  /**
   * Of unknown shape, so it is normalized before use. Only the board reads it.
   */
  classroom?: unknown;
}

/** The board moves back by this distance to make room for the teacher's desk. */
const BOARD_STEP = -0.16;

function part(name: string, mesh: Mesh): Group {
  const group = new Group();
  group.name = name;
  group.add(mesh);
  return group;
}

/** Centred on the cells of the piece, facing +z. */
export function createFurniture(id: string, wantedLevel: unknown, options: FurnitureOptions = {}): Group {
  // Anything that is not a number, and 0, becomes 1; the rest is rounded down and kept from 1 to
  // 3. So "2" gives 2, 2.7 gives 2, -4 gives 1 and 9 gives 3.
  const level = Math.min(Math.max(Math.floor(Number(wantedLevel) || 1), 1), 3);
  const palette = paletteOf(options.specialty);
  const furniture = new Group();
  furniture.name = `academy-furniture-${id}`;
  furniture.userData = { station: id, level, footprint: footprint(id) };
  const clay = createClay();

  // An id outside these four returns the named group without any mesh.
  if (id === "desks") modelDesks(clay, level, options.specialty, palette);
  else if (id === "library") modelLibrary(clay, level, palette);
  else if (id === "decor") {
    modelPedestal(clay, level, options.specialty, palette);
    // The crystal has its own clay and group, so it can move without the pedestal. Its shapes are
    // modelled around the group's origin and the group is then raised.
    const crystal = createClay();
    modelFloatingCrystal(crystal, level, palette);
    const floating = part("academy-crystal", crystal.mesh());
    floating.position.y = 0.99;
    furniture.add(floating);
  } else if (id === "board") {
    const classroom = AcademyClassroom.normalize(options.classroom);
    const finish = AcademyClassroom.board(classroom.board);
    // The desk is never shown at a higher level than the board: desk 3 with board 1 gives 1. With
    // 0 there is no desk, and the board stays in its usual place.
    const deskLevel = Math.min(classroom.teacherDesk, level);
    clay.within([0, 0, deskLevel ? BOARD_STEP : 0], {}, () => modelBoard(clay, level, finish, palette));
    if (deskLevel) {
      const wood = createClay();
      modelTeacherDesk(wood, deskLevel, palette.cloth);
      const desk = part("academy-teacher-desk", wood.mesh());
      desk.userData = { level: deskLevel };
      furniture.add(desk);
    }
    // Adds to the fields set above instead of replacing them, and records the level of the desk as
    // shown, not as owned.
    Object.assign(furniture.userData, { boardFinish: classroom.board, teacherDeskLevel: deskLevel });
  } else return furniture;

  furniture.add(clay.mesh());
  return furniture;
}

/** Marks the reserved cells of a piece that the player has not bought yet. */
export function createPlaceholder(id: string): Group {
  const size = footprint(id);
  const placeholder = new Group();
  placeholder.name = `academy-placeholder-${id}`;
  placeholder.userData = { station: id, placeholder: true, footprint: size };
  // Without a footprint there is nothing to mark, so the group stays empty but still has its name
  // and data.
  if (!size) return placeholder;

  // Leaves a margin of 0.065 on every side, so placeholders on neighbouring cells do not touch.
  const [width, depth] = [size.width - 0.13, size.depth - 0.13];
  const plate = createClay();
  plate.box([width, 0.015, depth], 0x69a9a1, [0, 0.06, 0], { bevel: 0 });
  const edges = createClay();
  for (const side of [-1, 1]) {
    edges.box([width, 0.018, 0.025], 0x8cbbb2, [0, 0.077, (side * depth) / 2], { bevel: 0 });
    edges.box([0.025, 0.018, depth], 0x8cbbb2, [(side * width) / 2, 0.077, 0], { bevel: 0 });
  }
  const rune = createClay();
  rune.crystal(0.09, 0xc1c9a2, [0, 0.14, 0], { scale: [1, 0.45, 1] });
  // Opacity belongs to the material of a whole mesh, so the plate and its brighter edges cannot
  // share a clay. The rune is not in this list and keeps the material that its clay gave it.
  for (const [clay, opacity] of [
    [plate, 0.21],
    [edges, 0.6],
  ] as const) {
    const mesh = clay.mesh();
    Object.assign(mesh, { material: translucentClay(opacity), castShadow: false, receiveShadow: false });
    placeholder.add(mesh);
  }
  placeholder.add(rune.mesh());
  return placeholder;
}
