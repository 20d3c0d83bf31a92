/** The actions that the player earns by solving exercises. */
export const CHALLENGES = Object.freeze(["mine", "craft", "temper", "workshop", "expedition"] as const);
export type Challenge = (typeof CHALLENGES)[number];

export const isChallenge = (value: unknown): value is Challenge => (CHALLENGES as readonly unknown[]).includes(value);

export const exercisesOf = (challenge: Challenge): number => (challenge === "expedition" ? 5 : 3);
