// Homework results that the server does not have yet. They are stored on this device, so that they survive a closed page or
// days without a network.

import { read, write } from "../classroom/room-memory.ts";

export interface HomeworkResult {
  playerId: string;
  homeworkId: string;
  gameId: string;
  playerName: string;
  score: number;
  correctes: number;
  total: number;
  /** Milliseconds since 1970. */
  playedAt: number;
}

const KEY = "tallyfox_unsent_homework";
const MOST_KEPT = 50;

export function kept(): readonly HomeworkResult[] {
  const results = read<HomeworkResult[]>(KEY);
  return Array.isArray(results) ? results : [];
}

export const keep = (result: HomeworkResult): void => write(KEY, [...kept(), result].slice(-MOST_KEPT));

export function forget(gameId: string): void {
  const others = kept().filter((result) => result.gameId !== gameId);
  write(KEY, others.length ? others : null);
}
