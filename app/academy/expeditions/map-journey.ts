// The position of the team on the map. The map is 1000 units wide and 500 high, with one row for each route.
import { expeditionStatus } from "../../rules/academy/journey/expeditions.ts";
import { bosses, routes } from "../../rules/academy/journey/journey-catalogues.ts";
import { idsOf } from "../../rules/academy/values.ts";
import type { TripPlan } from "./trip-plan.ts";

export interface MapPoint {
  x: number;
  y: number;
}

export const SCHOOL: MapPoint = { x: 110, y: 250 };
const inRow = (x: number, row: number): MapPoint => ({ x, y: 90 + 160 * Math.max(0, row) });
export const routePoint = (id: string): MapPoint => inRow(440, idsOf(routes()).indexOf(id));
export const guardianPoint = (id: string): MapPoint => inRow(840, idsOf(bosses()).indexOf(id));

interface MapJourney {
  /** Null for a stored expedition from the first format, which has no route. */
  routeId: string | null;
  guardianId: string;
  /** From 0 to 1. */
  progress: number;
  points: readonly MapPoint[];
  position: MapPoint;
}

export function mapJourney(room: unknown, plan: TripPlan, now = Date.now()): MapJourney {
  const { active, boss, route, startedAt, durationMs } = expeditionStatus(room, { now });
  const routeId = active ? (route?.id ?? null) : plan.routeId;
  const guardianId = boss?.id ?? plan.guardianId;
  const points = [SCHOOL, ...(routeId === null ? [] : [routePoint(routeId)]), guardianPoint(guardianId)];
  const progress = active ? Math.min(Math.max((now - startedAt!) / durationMs, 0), 1) : 0;
  // Each section of the way takes the same time, whatever its length.
  const legs = points.length - 1;
  const leg = Math.min(legs - 1, Math.floor(progress * legs));
  const [from, to] = [points[leg]!, points[leg + 1]!];
  const share = progress * legs - leg;
  const position = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
  return { routeId, guardianId, progress, points, position };
}
