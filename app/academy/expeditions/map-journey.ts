// Where a team is. The map is 1000 wide and 500 high; each of its roads has a row of its own.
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
  /** Null for a team that left before there were roads. */
  routeId: string | null;
  guardianId: string;
  /** 0 to 1 */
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
  // Every leg takes the same share of the time, however long it is.
  const legs = points.length - 1;
  const leg = Math.min(legs - 1, Math.floor(progress * legs));
  const [from, to] = [points[leg]!, points[leg + 1]!];
  const share = progress * legs - leg;
  const position = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
  return { routeId, guardianId, progress, points, position };
}
