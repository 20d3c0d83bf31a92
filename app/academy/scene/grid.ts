// The floor as a grid on which apprentices walk.
import { FURNITURE, type FurnitureId } from "../../rules/academy/furniture.ts";
import {
  footprint,
  GRID_SIZE,
  type Layout,
  occupiedCells,
  type Placement,
} from "../../rules/academy/room/floor-plan.ts";

export interface Cell {
  x: number;
  z: number;
}

/** A place at a piece of furniture, and the direction in which the apprentice looks there. */
export interface Activity {
  id: string;
  cell: Cell;
  /** A point in scene coordinates. */
  focus: Cell;
}

export interface WalkingPlan {
  /** Keys of the cells that nobody can enter. */
  blocked: ReadonlySet<string>;
  free: readonly Cell[];
  activities: readonly Activity[];
}

export const cellKey = ({ x, z }: Cell): string => `${x},${z}`;

/** The centre of a cell in scene coordinates, whose origin is the centre of the room. */
export const middleOf = ({ x, z }: Cell): Cell => ({ x: x - (GRID_SIZE - 1) / 2, z: z - (GRID_SIZE - 1) / 2 });
export const cellAt = ({ x, z }: Cell): Cell => ({
  x: Math.round(x + (GRID_SIZE - 1) / 2),
  z: Math.round(z + (GRID_SIZE - 1) / 2),
});

/** The centre of a piece of furniture in scene coordinates. */
export function placeOf(id: FurnitureId, { x, z, rotation }: Placement): Cell {
  const { width, depth } = footprint(id, rotation)!;
  return { x: x + (width - GRID_SIZE) / 2, z: z + (depth - GRID_SIZE) / 2 };
}

const onGrid = (value: number) => Number.isInteger(value) && value >= 0 && value < GRID_SIZE;

/** The shortest path including start and goal; empty when there is none. */
export function findPath(start: Cell, goal: Cell, blocked: ReadonlySet<string> = new Set()): Cell[] {
  const isOpen = (cell: Cell) => onGrid(cell.x) && onGrid(cell.z) && !blocked.has(cellKey(cell));
  if (!isOpen(start) || !isOpen(goal)) return [];
  const cameFrom = new Map<string, Cell | null>([[cellKey(start), null]]);
  const queue = [start];
  for (const cell of queue) {
    if (cell.x === goal.x && cell.z === goal.z) {
      const path: Cell[] = [];
      for (let step: Cell | null = cell; step; step = cameFrom.get(cellKey(step))!) path.unshift(step);
      return path;
    }
    const { x, z } = cell;
    for (const next of [
      { x: x + 1, z },
      { x, z: z + 1 },
      { x: x - 1, z },
      { x, z: z - 1 },
    ])
      if (isOpen(next) && !cameFrom.has(cellKey(next))) {
        cameFrom.set(cellKey(next), cell);
        queue.push(next);
      }
  }
  return [];
}

/** The cells in front of a piece. */
function frontOf(id: FurnitureId, { x, z, rotation }: Placement): Cell[] {
  const { width, depth } = footprint(id, rotation)!;
  return Array.from({ length: Math.max(width, depth) }, (_, step) => {
    if (rotation === 0) return { x: x + step, z: z + depth };
    if (rotation === 1) return { x: x + width, z: z + step };
    return rotation === 2 ? { x: x + step, z: z - 1 } : { x: x - 1, z: z + step };
  });
}

/** Furniture that is not bought yet already blocks its cells, but offers no activity. */
export function planRoom(layout: Layout, levels: Readonly<Record<FurnitureId, number>>): WalkingPlan {
  const blocked = new Set(occupiedCells(layout).map(cellKey));
  const isFree = (cell: Cell) => onGrid(cell.x) && onGrid(cell.z) && !blocked.has(cellKey(cell));
  const rows = Array.from({ length: GRID_SIZE }, (_, row) => GRID_SIZE - 1 - row);
  return {
    blocked,
    free: rows.flatMap((z) => Array.from({ length: GRID_SIZE }, (_, x) => ({ x, z })).filter(isFree)),
    activities: FURNITURE.filter((id) => levels[id] > 0).flatMap((id) =>
      frontOf(id, layout[id])
        .filter(isFree)
        .map((cell) => ({ id, cell, focus: placeOf(id, layout[id]) })),
    ),
  };
}
