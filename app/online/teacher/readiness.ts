// Whether a pupil is ready for the next school level, from the records of his own.
import { ASCENSION_LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import type { PupilProgress } from "../client/class-replies.ts";
import { operationOf, rightOf, schoolLevelOf } from "./pupil-figures.ts";

export const READY = { games: 10, operations: 3, accuracy: 85 };

/** A record without a count of games: as many as its questions fill. */
const QUESTIONS_A_GAME = 20;

export interface Readiness {
  niveau: Niveau;
  next: Niveau;
  games: number;
  operations: number;
  accuracy: number;
  isReady: boolean;
}

export function readinessOf(progress: Partial<PupilProgress>): Readiness | undefined {
  const niveau = schoolLevelOf(progress);
  const next = niveau && ASCENSION_LEVELS[ASCENSION_LEVELS.indexOf(niveau) + 1];
  if (!next || !progress.recordsByOp) return;
  const records = Object.values(progress.recordsByOp).filter((record) => record["niveau"] === niveau);
  let [questions, right, games] = [0, 0, 0];
  for (const record of records) {
    const total = Number(record["total"] || record["played"]) || 0;
    questions += total;
    right += rightOf(record);
    games += Number(record["played"]) || (total > 0 ? Math.max(1, Math.round(total / QUESTIONS_A_GAME)) : 0);
  }
  if (games === 0) return;
  const operations = new Set(records.map(operationOf)).size;
  const accuracy = percentOf(right, questions);
  const isReady = games >= READY.games && operations >= READY.operations && accuracy >= READY.accuracy;
  return { niveau, next, games, operations, accuracy, isReady };
}
