// The three paths of the tower, and the effect of an answer on each.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { beginnerLabel } from "../beginner-label.ts";

interface TowerPath {
  label: () => string;
  target: number;
  /** The number of floors lost by a mistake, unless a route is active. */
  penalty: number;
  /** 0 means no limit. */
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

/** Once this floor of the beginner's path is reached, it cannot be lost, and the next game starts there. */
export const PROTECTED_FLOOR = 5;

/** At each of these floors of the adventure the player chooses a route once. */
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
  /** A floor that cannot be lost any more, or 0. */
  checkpointFloor: number;
  /** `remaining` is the number of answers for which the route still counts. */
  route: { id: RouteId; remaining: number } | null;
}

/** Returns the height after an answer. */
export function floorsAfter({ floors, target, penalty, checkpointFloor, route }: Climb, correct: boolean): number {
  const { up, down } = route?.remaining ? ROUTES[route.id] : { up: 1, down: penalty };
  return correct ? Math.min(floors + up, target) : Math.max(floors - down, checkpointFloor);
}
