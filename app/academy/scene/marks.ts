// Helpers drawn during furnishing: the outline of the selected piece, the grid, and previews of furniture.
import { type BufferAttribute, Color, Group, Mesh, MeshBasicMaterial, type Object3D } from "three";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import { footprint, GRID_SIZE, type Placement } from "../../rules/academy/room/floor-plan.ts";
import { createClay } from "../models/clay.ts";
import { translucentClay } from "../models/clay-material.ts";
import { createFurniture } from "../models/furniture.ts";
import { placeOf } from "./grid.ts";
import { createKeeper } from "./keeper.ts";
import { release } from "./release.ts";
import type { View } from "./view.ts";
import type { World } from "./world.ts";

const POSSIBLE = { tint: 0x56e4aa, plate: 0x39d99a };
const IMPOSSIBLE = { tint: 0xf07979, plate: 0xe76f73 };
const UPGRADE = 0xb9a8ff;

/** A translucent copy of the model, tinted towards `hex`. */
function ghostOf(model: Object3D, hex: number, share: number, opacity: number): Group {
  const ghost = new Group();
  const tint = new Color(hex);
  const color = new Color();
  const material = translucentClay(opacity);
  // The matrices are read outside rendering, so they may be out of date, and a model just created
  // has never been rendered.
  model.updateWorldMatrix(true, true);
  // Cancels the model's own position and rotation. The copies are then relative to the model, and
  // `stand` can place the ghost elsewhere.
  const toModel = model.matrixWorld.clone().invert();
  model.traverse((node) => {
    if (!(node instanceof Mesh)) return;
    // The colours are overwritten below, so the ghost needs its own geometry. Releasing the ghost
    // then leaves the original model intact.
    const geometry = node.geometry.clone();
    const colors = geometry.getAttribute("color") as BufferAttribute;
    for (let i = 0; i < colors.count; i++) {
      // With a share of 0.4, a channel of 0.5 moves towards a tint of 1 and becomes 0.7.
      color.fromBufferAttribute(colors, i).lerp(tint, share);
      colors.setXYZ(i, color.r, color.g, color.b);
    }
    const copy = new Mesh(geometry, material);
    copy.applyMatrix4(toModel.clone().multiply(node.matrixWorld));
    ghost.add(copy);
  });
  return ghost;
}

/**
 * Rotation counts quarter turns. placeOf uses the rotated footprint, so a piece that is not square
 * still lands on the centre of its cells.
 */
function stand(model: Object3D, id: FurnitureId, placement: Placement): void {
  const { x, z } = placeOf(id, placement);
  model.position.set(x, 0, z);
  model.rotation.y = (placement.rotation * Math.PI) / 2;
}

function createPlate(id: FurnitureId, color: number): Mesh {
  // The footprint without rotation is right here: the plate is a child of the ghost, which `stand`
  // turns as a whole.
  const { width, depth } = footprint(id)!;
  const clay = createClay();
  clay.box([width - 0.04, 0.03, depth - 0.04], color, [0, 0.035, 0], { bevel: 0 });
  const plate = clay.mesh();
  return Object.assign(plate, { material: translucentClay(0.4), castShadow: false, receiveShadow: false });
}

/** A frame around the piece on the floor, faintly visible through other models. */
function createOutline(id: FurnitureId): Group {
  const { width, depth } = footprint(id)!;
  const clay = createClay();
  const [across, along] = [width - 0.06, depth - 0.06];
  // Each pass adds two opposite bars. For a width of 2, `across` is 1.94 and the side bars sit at
  // x = -0.97 and 0.97.
  for (const side of [-1, 1]) {
    clay.box([across + 0.06, 0.07, 0.06], 0xffffff, [0, 0.04, (side * along) / 2]);
    clay.box([0.06, 0.07, along + 0.06], 0xffffff, [(side * across) / 2, 0.04, 0]);
  }
  const gold = { color: 0xffcf77, toneMapped: false };
  const frame = new Mesh(clay.mesh().geometry, new MeshBasicMaterial(gold));
  const through = new Mesh(
    frame.geometry,
    new MeshBasicMaterial({ ...gold, transparent: true, opacity: 0.35, depthTest: false }),
  );
  // Drawn after objects of a lower order. Together with the disabled depth test, this lets the
  // faint frame show through models in front of it.
  through.renderOrder = 7;
  const outline = new Group();
  outline.name = "academy-selected-footprint";
  outline.add(frame, through);
  return outline;
}

function createGrid(): Group {
  const clay = createClay();
  // The last line closes the far edge, hence `<=`: a grid of 8 cells has nine lines in each
  // direction, from -4 to 4.
  for (let line = 0; line <= GRID_SIZE; line++) {
    const at = line - GRID_SIZE / 2;
    clay.box([0.02, 0.004, GRID_SIZE], 0xffffff, [at, 0.025, 0], { bevel: 0 });
    clay.box([GRID_SIZE, 0.004, 0.02], 0xffffff, [0, 0.025, at], { bevel: 0 });
  }
  const material = new MeshBasicMaterial({
    color: 0x79d5c7,
    toneMapped: false,
    transparent: true,
    opacity: 0.65,
    depthWrite: false,
  });
  const grid = new Group();
  grid.name = "academy-placement-grid";
  grid.add(new Mesh(clay.mesh().geometry, material));
  return grid;
}

interface Marks {
  /** Shows the helpers for the current state of the view and removes all others. */
  update: (view: View, world: World) => void;
}

export function createMarks(scene: Object3D): Marks {
  const keeper = createKeeper(scene);
  return {
    update({ selectedId, placing, placement, upgrading, room: { layout, look }, classroom }, { stations }) {
      // A helper disappears simply because this round doesn't request it; the keeper then releases
      // it.
      keeper.round((keep) => {
        if (placing) keep("grid", null, () => ({ group: createGrid() }));
        if (selectedId) {
          const outline = keep("outline", selectedId, () => ({ group: createOutline(selectedId) }));
          // Placed outside the create function, so that a kept outline also follows a changed
          // layout.
          stand(outline.group, selectedId, layout[selectedId]);
        }
        if (placement) {
          const { id, valid } = placement;
          // The tint depends on `valid`, and the geometry is copied from the station, so a change
          // of either needs a new ghost. The position is left out: moving from x 3 to x 4 reuses
          // the ghost while validity stays the same.
          const ghost = keep("placement", [id, valid, stations[id].uuid], () => {
            const { tint, plate } = valid ? POSSIBLE : IMPOSSIBLE;
            const group = ghostOf(stations[id], tint, 0.4, 0.55);
            group.name = "academy-placement-preview";
            group.add(createPlate(id, plate));
            return { group };
          });
          stand(ghost.group, id, placement);
        }
        if (upgrading) {
          // A previewed classroom takes precedence over the one in the room's look.
          const options = { specialty: look.specialty, classroom: classroom ?? look.classroom };
          const level = look.levels[upgrading] + 1;
          const next = keep("upgrade", [upgrading, level, options], () => {
            const model = createFurniture(upgrading, level, options);
            const group = ghostOf(model, UPGRADE, 0.18, 0.74);
            // The ghost has its own geometry and material, so the source model can go at once, but
            // not before ghostOf has copied it.
            release(model);
            group.name = "academy-upgrade-preview";
            return { group };
          });
          stand(next.group, upgrading, layout[upgrading]);
        }
      });
      // The upgrade ghost stands in the place of the current piece, which is hidden meanwhile.
      // Every update sets all stations, so they reappear once `upgrading` is null.
      for (const [id, station] of Object.entries(stations)) station.visible = id !== upgrading;
    },
  };
}
