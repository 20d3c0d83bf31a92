// Brings a page that was reloaded during a lesson or a duel back into it.

import { runningActivity } from "../../core/activity.ts";
import { offerScreens } from "../../core/page.ts";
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
/** The network may not be ready yet when the page has loaded. */
const TRIES = 5;

/** The player is still on the first screen. */
const isAtHome = (): boolean =>
  document.querySelector("[data-hub-role]") !== null && !runningActivity() && !loadData().profile.roomCode;

/** Whether the room has played no round for twenty minutes. `updatedAt` is the server's time of its answer. */
function hasRested({ currentRound, tournament, createdAt, updatedAt }: RoomView): boolean {
  const lastGame = tournament.rounds[0]?.finishedAt ?? createdAt;
  return !currentRound && Date.parse(updatedAt) - Date.parse(lastGame) > LONG_MS;
}

/** Called at the start. Does nothing when the lesson is over or the player has opened another screen. */
async function reprendreSeanceClasse(): Promise<void> {
  // A pupil who returns to his lesson receives the class challenge again there.
  leaveClassChallenge();
  if (isAtHome() && (await returnToDuel())) return;
  await tellOfClosedGame();
  const room = knownRoom();
  if (!room?.adminKey) forgetLesson();
  // A private room among friends stays open for hours, but the page returns to a room only within the time of a lesson.
  if (!room || room.salon === "left" || Date.now() - room.at > LESSON_MS) return;
  const { roomCode, hostUrl, adminKey, salon } = room;
  // After a longer time another child may have the tablet, and confirms name and code on the class page.
  const isRecent = Date.now() - room.at < LONG_MS;
  for (let i = 0; i < TRIES && isAtHome(); i++) {
    const isThere = await askServer(hostUrl, ANSWER_MS);
    if (isThere && isAtHome() && knownRoom()?.roomCode === roomCode) {
      if (salon) return enterPrivateRoom(roomCode, adminKey);
      if (!adminKey) return void (isRecent ? rejoindreClasseDirecte(roomCode, hostUrl) : menuAccueilClasse());
      saveProfile({ roomCode, hostUrl, adminKey, isTeacherHost: true });
      const seen = await inTime(readHostedRoom()).catch(() => null);
      if (!document.querySelector("[data-hub-role]")) return;
      // The teacher may have another class now. The home offers both to return to the room and to end the lesson.
      if (seen && hasRested(seen)) return void menuPrincipal();
      // After a round, the teacher wants to see its results.
      return seen && latestRound(seen) ? menuSuiviLiveEnseignant() : menuLobbyEnseignant();
    }
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}

offerScreens({ reprendreSeanceClasse });
