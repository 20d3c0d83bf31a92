// A page that is loaded again in the middle of a lesson, or of a duel, finds back by itself.

import { runningActivity } from "../../core/activity.ts";
import { offer } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { inTime } from "../client/in-time.ts";
import { tellOfClosedGame } from "../matches/closed-page.ts";
import { returnToDuel } from "../matches/duel-play.ts";
import { enterPrivateRoom } from "../private-rooms/private-room.ts";
import { leaveClassChallenge } from "./class-challenge.ts";
import { menuAccueilClasse } from "./class-home.ts";
import { askServer } from "./find-rooms.ts";
import { readHostedRoom } from "./hosted-room.ts";
import { rejoindreClasseDirecte } from "./join-room.ts";
import { forgetLesson } from "./lesson-memory.ts";
import { menuSuiviLiveEnseignant } from "./live-follow.ts";
import { menuLobbyEnseignant } from "./lobby.ts";
import { LONG_MS } from "./long-absence.ts";
import { knownRoom, LESSON_MS } from "./room-memory.ts";
import { latestRound } from "./round-state.ts";

const ANSWER_MS = 4000;
const PAUSE_MS = 2000;
/** A network may be slow to come back with the page. */
const TRIES = 5;

/** Nobody has gone anywhere since the start. */
const isAtHome = (): boolean =>
  document.querySelector("[data-hub-role]") !== null && !runningActivity() && !loadData().profile.roomCode;

/** The class has played nothing for long. `updatedAt` is the server's time as it answered. */
function hasRested({ currentRound, tournament, createdAt, updatedAt }: RoomView): boolean {
  const lastGame = tournament.rounds[0]?.finishedAt ?? createdAt;
  return !currentRound && Date.parse(updatedAt) - Date.parse(lastGame) > LONG_MS;
}

/** Called at the start. Stays quiet when the lesson is over or the player does something else. */
async function reprendreSeanceClasse(): Promise<void> {
  // Who returns to his class takes it up again there.
  leaveClassChallenge();
  if (isAtHome() && (await returnToDuel())) return;
  await tellOfClosedGame();
  const room = knownRoom();
  if (!room?.adminKey) forgetLesson();
  // A salon still stands when its friends have long gone.
  if (!room || room.salon === "left" || Date.now() - room.at > LESSON_MS) return;
  const { roomCode, hostUrl, adminKey, salon } = room;
  // Later the class has changed, and the tablet's next child stands before the door with the code filled in.
  const isRecent = Date.now() - room.at < LONG_MS;
  for (let i = 0; i < TRIES && isAtHome(); i++) {
    const isThere = await askServer(hostUrl, ANSWER_MS);
    if (isThere && isAtHome() && knownRoom()?.roomCode === roomCode) {
      if (salon) return enterPrivateRoom(roomCode, adminKey);
      if (!adminKey) return void (isRecent ? rejoindreClasseDirecte(roomCode, hostUrl) : menuAccueilClasse());
      saveProfile({ roomCode, hostUrl, adminKey, isTeacherHost: true });
      const seen = await inTime(readHostedRoom()).catch(() => null);
      if (!document.querySelector("[data-hub-role]")) return;
      // The teacher's next class may be coming in: her home leads back into the room, or ends the lesson.
      if (seen && hasRested(seen)) return void menuPrincipal();
      // A round may have ended meanwhile: its results are what the teacher waits for.
      return seen && latestRound(seen) ? menuSuiviLiveEnseignant() : menuLobbyEnseignant();
    }
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}

offer({ reprendreSeanceClasse });
