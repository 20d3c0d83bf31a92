import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { problem } from "../request/problem.ts";
import type { Deed } from "./school-action.ts";

/**
 * Things leave the room that the player's devices share, and no other. While a series is open its room must not change: the
 * series would be lost.
 */
export function checkRoom(
  { playerId, body, profile, room }: Deed,
  refusals: { hasChanged: string; isPlaying: string },
): void {
  if (!AcademyRules.matchesSnapshot(body.room, room(), playerId)) throw problem(409, refusals.hasChanged);
  if (profile?.academyRun) throw problem(409, refusals.isPlaying);
}
