// A restarted server has lost its rooms. The teacher's page keeps a copy of the lesson and sends it back: the pupils, the
// running round and every result. The pupils go on calculating.

import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import type { RoomScore, RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { LESSON_MS, read, write } from "./room-memory.ts";

const KEY = "tallyfox_classroom_lesson";

interface Lesson {
  at: number;
  room: RoomView;
}

/** Stored on the device, because the server often stops together with the teacher's window. */
export const keepLesson = (room: RoomView): void => write(KEY, { at: Date.now(), room } satisfies Lesson);

/** The copy holds names and mistakes of pupils, so it is deleted when the lesson ends. */
export const forgetLesson = (): void => write(KEY, null);

/** The last copy of this room; nothing when it belongs to another room or is too old. */
export function knownLesson(roomCode: string): RoomView | undefined {
  const lesson = read<Lesson>(KEY);
  return lesson?.room.roomCode === roomCode && Date.now() - lesson.at < LESSON_MS ? lesson.room : undefined;
}

/** Below the server's limit for one request. */
const MOST_BYTES = 90_000;

/** Sends the copy into the new room of the same code. `profile` is its host. */
export async function restoreLesson(profile: SavedProfile, lost: RoomView): Promise<unknown> {
  const { teams, presence, leaderboard, currentRound, tournament, latestRoundDetails } = lost;
  const withAnswers = (players: readonly RoomScore[], most: number) =>
    players.map(({ wrongAnswers = [], ...result }) => ({ ...result, wrongAnswers: wrongAnswers.slice(0, most) }));
  // When the copy is too large, each pupil keeps only his first mistakes.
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
