// The three ways up the tower, and what an answer is worth on each.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { beginnerLabel } from "../beginner-label.ts";

interface TowerPath {
  label: () => string;
  target: number;
  /** Floors lost by a mistake, outside a route. */
  penalty: number;
  /** 0: none. */
  maxQuestions: number;
}

export type TowerPathId = "initiation" | "defi" | "aventure";

export const TOUR_PARCOURS: Readonly<Record<TowerPathId, TowerPath>> = {
  initiation: { label: beginnerLabel, target: 10, penalty: 1, maxQuestions: 30 },
  defi: { label: () => runtimeUi("Défi"), target: 20, penalty: 2, maxQuestions: 0 },
  aventure: { label: () => runtimeUi("Aventure"), target: 20, penalty: 2, maxQuestions: 50 },
};

export const isTowerPath = (value: unknown): value is TowerPathId =>
  typeof value === "string" && Object.hasOwn(TOUR_PARCOURS, value);

/** Once reached, this floor of the first path is never lost, and the next game begins there. */
export const PROTECTED_FLOOR = 5;

/** In the adventure the player chooses a route at these floors, each once. */
export const ROUTE_FLOORS: readonly number[] = [5, 10, 15];
export const ROUTE_ANSWERS = 3;

export type RouteId = "steady" | "bold";

const ROUTES: Readonly<Record<RouteId, { up: number; down: number }>> = {
  steady: { up: 1, down: 1 },
  bold: { up: 2, down: 3 },
};

export interface Climb {
  floors: number;
  target: number;
  penalty: number;
  /** A floor that is not lost any more, or 0. */
  checkpointFloor: number;
  /** With the answers for which it still counts. */
  route: { id: RouteId; remaining: number } | null;
}

/** The height after an answer. */
export function floorsAfter({ floors, target, penalty, checkpointFloor, route }: Climb, correct: boolean): number {
  const { up, down } = route?.remaining ? ROUTES[route.id] : { up: 1, down: penalty };
  return correct ? Math.min(floors + up, target) : Math.max(floors - down, checkpointFloor);
}
