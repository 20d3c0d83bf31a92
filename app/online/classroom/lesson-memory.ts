// A server that starts again has forgotten its rooms. The teacher's page has seen the lesson a moment ago and gives it
// back: who is there, the round with its questions, and every result. The pupils calculate on and notice nothing.

import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { RoomClient } from "../client/room-client.ts";
import type { RoomScore, RoomView } from "../client/room-replies.ts";
import { LESSON_MS, read, write } from "./room-memory.ts";
import { resultsOf } from "./round-state.ts";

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

/** Into the new room of the same code, whose host `profile` is. */
export async function restoreLesson(profile: SavedProfile, lost: RoomView): Promise<void> {
  const during = new Set(resultsOf(lost));
  const submit = (result: RoomScore, sharedRoundId: string) => submitFor(profile, result, sharedRoundId);
  // First of all: a round is over once everybody who is there has finished.
  await Promise.all(
    lost.presence
      .filter(({ isTeacher }) => !isTeacher)
      .map(({ updatedAt, ...pupil }) => RoomClient.sendRoomPresence(profile, pupil.status, pupil)),
  );
  const { players } = lost.leaderboard;
  if (!lost.currentRound) return void (await Promise.all(players.map((result) => submit(result, ""))));
  const { id, title, level, operation, style, seed } = lost.currentRound;
  const round = { id, title, level, operation, style, seed, startsInSeconds: 0 };
  const { currentRound, updatedAt } = await RoomClient.updateSharedRound(profile, "start", round);
  await Promise.all(players.filter((result) => !during.has(result)).map((result) => submit(result, "")));
  // The server lets no round begin at once, and takes none of its results before.
  await new Promise((resolve) => setTimeout(resolve, Date.parse(currentRound!.startsAt) - Date.parse(updatedAt) + 100));
  await Promise.all([...during].map((result) => submit(result, id)));
}

/** As the pupil's own page sends it. */
function submitFor(profile: SavedProfile, result: RoomScore, sharedRoundId: string): Promise<unknown> {
  const { playerId, studentName, teamName, score, accuracy, level, wrongAnswers = [] } = result;
  const game = { studentName, teamName, score, niveau: level, correctes: accuracy, total: 100, sharedRoundId };
  const resultats = wrongAnswers.map(({ question, expected, given }) => ({
    ...{ correct: false, question, reponseCorrecte: expected, reponseJoueur: given },
  }));
  return RoomClient.submitSharedScore({ ...profile, playerId }, game, { resultats });
}
