/** In the order of the first purchases. */
export const FURNITURE = Object.freeze(["desks", "board", "library", "decor"] as const);
export type FurnitureId = (typeof FURNITURE)[number];

export const isFurniture = (id: unknown): id is FurnitureId => (FURNITURE as readonly unknown[]).includes(id);

/** The number of apprentices grows with the upgrades of all furniture, limited by the desks. */
export const welcomedApprentices = (desks: number, upgrades: number): number =>
  Math.min(2 + 2 * desks, 1 + Math.floor((2 * upgrades) / 3));
