import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { problem } from "../request/problem.ts";
import type { Deed } from "./school-action.ts";

/**
 * Things can leave only the current room, which all devices of the player share. While a series of exercises is open
 * the room may not change, since that would end the series.
 */
export function checkRoom(
  { playerId, body, profile, room }: Deed,
  refusals: { hasChanged: string; isPlaying: string },
): void {
  if (!AcademyRules.matchesSnapshot(body.room, room(), playerId)) throw problem(409, refusals.hasChanged);
  if (profile?.academyRun) throw problem(409, refusals.isPlaying);
}
