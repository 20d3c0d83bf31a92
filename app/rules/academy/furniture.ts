/** In the order in which the room is furnished. */
export const FURNITURE = Object.freeze(["desks", "board", "library", "decor"] as const);
export type FurnitureId = (typeof FURNITURE)[number];

export const isFurniture = (id: unknown): id is FurnitureId => (FURNITURE as readonly unknown[]).includes(id);

/** Apprentices come with the furniture, as far as there are desks for them. */
export const welcomedApprentices = (desks: number, upgrades: number): number =>
  Math.min(2 + 2 * desks, 1 + Math.floor((2 * upgrades) / 3));
