// The stream of shared rounds. Every client that starts from one seed and makes the same draws in the same order
// asks the same questions, so one draw more or less breaks a round. Visual effects never draw from here.
import { live, state } from "./game-state.ts";

export function seededRandom(): number {
  // Below 2^53, so exact without any 32-bit arithmetic.
  const next = ((live.sharedRoundRngState ?? 0) * 1664525 + 1013904223) % 2 ** 32;
  live.sharedRoundRngState = next;
  return next / 2 ** 32;
}

/** A whole number from min to max, both included; always exactly one draw. */
export function rand(min: number, max: number): number {
  const r = state.sharedRoundId ? seededRandom() : Math.random();
  return Math.floor(r * (max - min + 1)) + min;
}

export const pick = <T>(list: readonly T[]): T => list[rand(0, list.length - 1)]!;
