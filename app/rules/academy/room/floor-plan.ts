// The floor has 8 × 8 cells. All four pieces of furniture reserve their cells before they are bought, so that a later
// purchase never overlaps another piece.
import { isCount, isStorageRecord, recordOf } from "../../../core/record/record-shapes.ts";
import { FURNITURE, type FurnitureId, isFurniture } from "../furniture.ts";
import { hasExactly, partOf } from "../values.ts";

export interface Placement {
  x: number;
  z: number;
  /** Number of quarter turns, 0 to 3. */
  rotation: number;
}
export type Layout = Record<FurnitureId, Placement>;

interface Footprint {
  width: number;
  depth: number;
}
interface Cell {
  id: FurnitureId;
  x: number;
  z: number;
}

interface PlacementCheck {
  ok: boolean;
  error: string;
  cells: Cell[];
  footprint: Footprint | null;
}

export const GRID_SIZE = 8;

const place = (x: number, z: number) => Object.freeze({ x, z, rotation: 0 });
export const DEFAULT_LAYOUT: Readonly<Record<FurnitureId, Readonly<Placement>>> = Object.freeze({
  desks: place(2, 4),
  board: place(3, 0),
  library: place(0, 1),
  decor: place(6, 2),
});
export const ENTRANCE_CELLS = Object.freeze([Object.freeze({ x: 3, z: 7 }), Object.freeze({ x: 4, z: 7 })]);

const isOnGrid = (value: unknown) => isCount(value, GRID_SIZE - 1);

/** Null for anything but furniture on the floor. */
export function footprint(id: unknown, rotation: unknown = 0): Footprint | null {
  if (!isFurniture(id) || !isCount(rotation, 3)) return null;
  if (id === "decor") return { width: 1, depth: 1 };
  return rotation % 2 === 0 ? { width: 2, depth: 1 } : { width: 1, depth: 2 };
}

function placementCells(id: FurnitureId, { x, z, rotation }: Placement): Cell[] {
  const { width, depth } = footprint(id, rotation)!;
  return Array.from({ length: width * depth }, (_, cell) => ({
    id,
    x: x + (cell % width),
    z: z + Math.floor(cell / width),
  }));
}

/** The French text of the first fault, or "" for a valid plan. */
export function layoutError(layout: unknown): string {
  if (!hasExactly(layout, FURNITURE)) return "Le plan de cette salle est invalide.";
  const isPlacement = (value: unknown) =>
    hasExactly(value, ["x", "z", "rotation"]) && isOnGrid(value.x) && isOnGrid(value.z) && isCount(value.rotation, 3);
  const taken = new Set<number>();
  for (const id of FURNITURE) {
    const placement = layout[id];
    if (!isPlacement(placement)) return "La position de ce meuble est invalide.";
    for (const { x, z } of placementCells(id, placement as Placement)) {
      const cell = z * GRID_SIZE + x;
      if (!isOnGrid(x) || !isOnGrid(z)) return "Le meuble dépasse les limites de la salle.";
      if (ENTRANCE_CELLS.some((free) => free.x === x && free.z === z)) return "Gardez l’entrée de la salle libre.";
      if (taken.has(cell)) return "Cet emplacement est déjà occupé ou réservé à un autre meuble.";
      taken.add(cell);
    }
  }
  return "";
}

/** Copies have their keys in the same order, since records are compared as text. */
export const copyLayout = (layout: Readonly<Record<FurnitureId, Readonly<Placement>>>): Layout =>
  Object.fromEntries(
    FURNITURE.map((id) => {
      const { x, z, rotation } = layout[id];
      return [id, { x, z, rotation }];
    }),
  ) as Layout;

/** Takes a room or a plan. */
function layoutOf(value: unknown): unknown {
  const layout = partOf(value, "layout");
  if (layout !== undefined) return layout;
  return isStorageRecord(value) && FURNITURE.some((id) => Object.hasOwn(value, id)) ? value : DEFAULT_LAYOUT;
}

/** Whether the piece fits at this place while all other pieces stay where they are. */
export function canPlace(
  room: unknown,
  placement: { id?: unknown; x?: unknown; z?: unknown; rotation?: unknown },
): PlacementCheck {
  const layout = layoutOf(room);
  const { id, x, z, rotation } = recordOf(placement);
  const size = footprint(id, rotation);
  const refuse = (error: string): PlacementCheck => ({ ok: false, error, cells: [], footprint: size });
  const error = layoutError(layout);
  if (error) return refuse(error);
  if (!size || !isCount(rotation, 3) || !isOnGrid(x) || !isOnGrid(z))
    return refuse("Choisissez une position et une rotation valides pour ce meuble.");
  const moved = { x, z, rotation } as Placement;
  const collision = layoutError({ ...(layout as Layout), [id as FurnitureId]: moved });
  if (collision) return refuse(collision);
  return { ok: true, error: "", cells: placementCells(id as FurnitureId, moved), footprint: size };
}

/** The cells of all furniture. An invalid plan is replaced by the default one. */
export function occupiedCells(value: unknown): Cell[] {
  const layout = layoutOf(value);
  const plan = layoutError(layout) ? DEFAULT_LAYOUT : (layout as Layout);
  return FURNITURE.flatMap((id) => placementCells(id, plan[id]));
}
