// Whether a pupil is ready for the next school level, as parents and teachers read it.
import { isNiveau, LEVELS, type Niveau } from "../core/catalogue/tables.ts";

interface Shown {
  games: number;
  operations: number;
  /** Right answers in per cent. */
  accuracy: number;
}

export interface Readiness extends Shown {
  niveau: Niveau;
  next: Niveau;
  isReady: boolean;
}

/** The results that a pupil needs at the present level. */
export const READY: Shown = { games: 10, operations: 3, accuracy: 85 };

/** Undefined without a next level, or before the first game at this one. */
export function readinessAt(niveau: unknown, shown: Shown): Readiness | undefined {
  if (!isNiveau(niveau) || !shown.games) return;
  const next = LEVELS[LEVELS.indexOf(niveau) + 1];
  const { games, operations, accuracy } = shown;
  const isReady = games >= READY.games && operations >= READY.operations && accuracy >= READY.accuracy;
  return next && { niveau, next, ...shown, isReady };
}
