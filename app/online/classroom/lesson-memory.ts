// A server that starts again has forgotten its rooms. The teacher's page has seen the lesson a moment ago and gives it
// back: who is there, the round with its questions, and every result. The pupils calculate on and notice nothing.

import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import type { RoomScore, RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { LESSON_MS, read, write } from "./room-memory.ts";

const KEY = "tallyfox_classroom_lesson";

interface Lesson {
  at: number;
  room: RoomView;
}

/** In the storage, because the server often stops together with the teacher's window. */
export const keepLesson = (room: RoomView): void => write(KEY, { at: Date.now(), room } satisfies Lesson);

/** The names and mistakes of the pupils are nobody's business once they have gone. */
export const forgetLesson = (): void => write(KEY, null);

/** The room as it was seen last, unless that was in another lesson. */
export function knownLesson(roomCode: string): RoomView | undefined {
  const lesson = read<Lesson>(KEY);
  return lesson?.room.roomCode === roomCode && Date.now() - lesson.at < LESSON_MS ? lesson.room : undefined;
}

/** What the server takes at once. */
const MOST_BYTES = 90_000;

/** Into the new room of the same code, whose host `profile` is. */
export async function restoreLesson(profile: SavedProfile, lost: RoomView): Promise<unknown> {
  const { teams, presence, leaderboard, currentRound, tournament, latestRoundDetails } = lost;
  const withAnswers = (players: readonly RoomScore[], most: number) =>
    players.map(({ wrongAnswers = [], ...result }) => ({ ...result, wrongAnswers: wrongAnswers.slice(0, most) }));
  // A class that makes very many mistakes gets back the first of them.
  const lesson = [50, 10, 3, 0]
    .map((most) => ({
      teams,
      presence,
      currentRound,
      tournament,
      leaderboard: { players: withAnswers(leaderboard.players, most) },
      latestRoundDetails: latestRoundDetails && {
        ...latestRoundDetails,
        players: withAnswers(latestRoundDetails.players, most),
      },
    }))
    .find((lesson) => new Blob([JSON.stringify(lesson)]).size < MOST_BYTES);
  return lesson && RoomClient.restoreSharedRoom(profile, lesson);
}
