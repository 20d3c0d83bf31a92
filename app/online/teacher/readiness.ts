// Whether a pupil is ready for the next school level, from all his games at his own.
import { ASCENSION_LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import type { PupilProgress } from "../../rules/replies/class-replies.ts";
import { schoolLevelOf } from "./pupil-figures.ts";

export const READY = { games: 10, operations: 3, accuracy: 85 };

interface Readiness {
  niveau: Niveau;
  next: Niveau;
  games: number;
  operations: number;
  accuracy: number;
  isReady: boolean;
}

export function readinessOf({ played = [], ...progress }: Partial<PupilProgress>): Readiness | undefined {
  const niveau = schoolLevelOf(progress);
  const next = niveau && ASCENSION_LEVELS[ASCENSION_LEVELS.indexOf(niveau) + 1];
  const here = played.filter((row) => row.niveau === niveau);
  if (!next || !here.length) return;
  const sum = (field: "games" | "right" | "total") => here.reduce((all, row) => all + row[field], 0);
  const [games, operations] = [sum("games"), here.length];
  const accuracy = percentOf(sum("right"), sum("total"));
  const isReady = games >= READY.games && operations >= READY.operations && accuracy >= READY.accuracy;
  return { niveau, next, games, operations, accuracy, isReady };
}
