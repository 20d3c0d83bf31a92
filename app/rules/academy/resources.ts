/** In the order in which every screen lists the resources. */
export const RESOURCES = Object.freeze(["knowledge", "wood", "crystal"] as const);

export type ResourceId = (typeof RESOURCES)[number];
export type Resources = Record<ResourceId, number>;
/** A price or a reward; a missing resource counts as 0. */
export type Amounts = Readonly<Partial<Resources>>;

export type SpecialtyId = "potions" | "astronomy" | "geometry" | "inventions";

export const total = (...amounts: readonly Amounts[]): Resources => {
  const all: Resources = { knowledge: 0, wood: 0, crystal: 0 };
  for (const amount of amounts) for (const id of RESOURCES) all[id] += amount[id] ?? 0;
  return all;
};

export const canPay = (stock: Amounts, cost: Amounts): boolean =>
  RESOURCES.every((id) => (stock[id] ?? 0) >= (cost[id] ?? 0));
