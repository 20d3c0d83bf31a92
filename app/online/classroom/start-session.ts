import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { RoomClient } from "../client/room-client.ts";
import { followGame } from "./class-challenge.ts";
import { closeRound } from "./close-round.ts";
import { readHostedRoom } from "./hosted-room.ts";

const COUNTDOWN_S = 5;

interface Session {
  title: string;
  /** When missing, the announced teams stay; without any, the whole class is one team named `className`. */
  teams?: readonly string[];
  className?: string;
  round: { title: string; level: string; operation: string; style: string };
}

/**
 * Starts a round for the whole class. The requests follow one another, because a round takes the teams that its room has at
 * that moment. False when the teacher lets the running round go on instead.
 */
export async function startSession(room: SavedProfile, session: Session): Promise<boolean> {
  const { title, className = room.className, round } = session;
  const seen = await readHostedRoom();
  if (seen.currentRound && !(await closeRound(seen))) return false;
  const { teams: announced, teacherChallenge } = await RoomClient.updateSharedSession(room, { title });
  await followGame(room, teacherChallenge, round);
  const teams = session.teams ?? (announced.length > 1 ? announced : [className]);
  await RoomClient.updateSharedTeams(room, teams);
  await RoomClient.updateSharedRound(room, "start", { ...round, startsInSeconds: COUNTDOWN_S, teams });
  return true;
}
