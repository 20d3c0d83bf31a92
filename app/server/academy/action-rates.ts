/*
 * Limits how often a player may act, counting calls in memory by player and kind of action. The
 * returned function either counts the call and returns, or throws a 429 problem.
 */
import { problem } from "../request/problem.ts";

const WINDOW_MS = 60_000;
const MAX_RATES = 20_000;
const MOST = { membership: 12, action: 180 };

/** Throws a refusal above the limit per minute. Refused requests count too. */
export function createRates(now: () => number) {
  const rates = new Map<string, { start: number; count: number }>();
  return (playerId: string, kind: keyof typeof MOST): void => {
    const time = now();
    const key = `${playerId}:${kind}`;
    const isOver = ({ start }: { start: number }) => time - start > WINDOW_MS;
    // Expired entries are removed only once the map is full, so an ordinary call needs no scan.
    if (rates.size >= MAX_RATES) for (const [other, rate] of rates) if (isOver(rate)) rates.delete(other);
    const known = rates.get(key);
    if (!known && rates.size >= MAX_RATES) throw problem(429, "Trop de demandes simultanées. Patientez une minute.");
    // A window starts at the player's first call, not on the clock's minute: the 13th membership
    // call within it is refused.
    const rate = known && !isOver(known) ? known : { start: time, count: 0 };
    rates.set(key, rate);
    if (++rate.count > MOST[kind]) throw problem(429, "Trop de demandes. Patientez une minute.");
  };
}
