import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";

export const LEVELS: readonly Niveau[] = Object.freeze(Object.keys(NIVEAUX) as Niveau[]);

/** What the player earns by solving exercises. */
export const CHALLENGES = Object.freeze(["mine", "craft", "temper", "workshop", "expedition"] as const);
export type Challenge = (typeof CHALLENGES)[number];

export const isLevel = (value: unknown): value is Niveau => (LEVELS as readonly unknown[]).includes(value);
export const isChallenge = (value: unknown): value is Challenge => (CHALLENGES as readonly unknown[]).includes(value);

export const exercisesOf = (challenge: Challenge): number => (challenge === "expedition" ? 5 : 3);
