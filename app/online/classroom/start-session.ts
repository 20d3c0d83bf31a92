import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { RoomClient } from "../client/room-client.ts";

const COUNTDOWN_S = 5;

interface Session {
  title: string;
  /** The groups of the room. One, where the whole class plays together. */
  teams: readonly string[];
  round: { title: string; level: string; operation: string; style: string };
}

/** The same questions for everybody who is there. One step after the other: a round begins with the teams of its room. */
export async function startSession(room: SavedProfile, { title, teams, round }: Session): Promise<void> {
  await RoomClient.updateSharedSession(room, { title });
  await RoomClient.updateSharedTeams(room, teams);
  await RoomClient.updateSharedRound(room, "start", { ...round, startsInSeconds: COUNTDOWN_S, teams });
}
