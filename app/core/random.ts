// The random numbers of shared rounds. Clients that start from the same seed and draw in the same order ask the same questions.
// One draw more or less would change all questions after it, so visual effects must not draw from here.
import { live, state } from "./game-state.ts";

export function seededRandom(): number {
  // The product stays below 2^53, so it is exact without 32-bit arithmetic.
  const next = ((live.sharedRoundRngState ?? 0) * 1664525 + 1013904223) % 2 ** 32;
  live.sharedRoundRngState = next;
  return next / 2 ** 32;
}

/** A whole number from min to max, both included. It always uses exactly one draw. */
export function rand(min: number, max: number): number {
  const r = state.sharedRoundId ? seededRandom() : Math.random();
  return Math.floor(r * (max - min + 1)) + min;
}

export const pick = <T>(list: readonly T[]): T => list[rand(0, list.length - 1)]!;
