import type { Niveau } from "../../core/catalogue/tables.ts";

/** The levels that the calculation tower is built for; its badges follow them too. */
export const TOUR_LEVELS: readonly Niveau[] = Object.freeze(["ce1", "ce2", "cm1", "cm2"] as const);
