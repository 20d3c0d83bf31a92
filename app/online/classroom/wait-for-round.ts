// Keeps a pupil present in the room between two rounds and starts the next round on the pupil's page.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import type { RoomView, RoundSummary } from "../../rules/replies/room-replies.ts";
import { OUT_OF_TIME } from "../../rules/replies/room-replies.ts";
import { followRoom } from "../client/follow-room.ts";
import { RoomClient } from "../client/room-client.ts";
import { isTimeUp } from "../family/play-limit.ts";
import { takeClassChallenge } from "./class-challenge.ts";
import { leaveEndedLesson, leaveOnlineLesson, saysLessonIsOver } from "./lesson-over.ts";
import { watchSleep } from "./long-absence.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";
import { handInAgain } from "./room-reports.ts";
import { roundToPlay } from "./round-state.ts";
import { noteServerTime } from "./server-time.ts";

/** Reports the pupil's presence and returns the room. Rejects when it cannot be reached. */
export async function reportToRoom(player: SavedProfile): Promise<RoomView> {
  const room = await readRoom(player);
  if (loadData().profile.playerId === player.playerId) takeClassChallenge(room);
  return room;
}

async function readRoom(player: SavedProfile): Promise<RoomView> {
  const profile = getRoomApiProfile(player);
  const { hostUrl, roomCode } = profile;
  const status = isTimeUp() ? OUT_OF_TIME : "connected";
  const room = await RoomClient.sendRoomPresence(profile, status);
  if (room) return room;
  // The room may have been created again: this joins it, or fails with the reason.
  await RoomClient.fetchSharedLeaderboard(hostUrl, roomCode, profile);
  const again = await RoomClient.sendRoomPresence(profile, status);
  if (!again) throw new Error("Serveur de salle indisponible");
  return again;
}

/** What a pupil reads until the next round. `hasPlayed`: the class has played one already. */
export const waitingFor = (hasPlayed: boolean): string =>
  isTimeUp()
    ? runtimeUi(
        "Ta limite de temps est atteinte pour aujourd’hui : tu ne joues pas les manches. Ton enseignant le voit.",
      )
    : runtimeUi(hasPlayed ? "En attente de la prochaine manche…" : "En attente du lancement par l’enseignant…");

export type JoinRound = (room: RoomView, round: RoundSummary) => void;

/**
 * Follows the room while the element is on the page. `show` gets null when the room did not answer, with the number of
 * failures in a row. `end` is called once, when the lesson is over.
 */
export function waitForRound(
  element: Element,
  join: JoinRound,
  show: (room: RoomView | null, failures: number, error?: unknown) => void,
  end: () => void = leaveEndedLesson,
): void {
  const { playerId } = loadData().profile;
  const hasSlept = watchSleep();
  const isSalon = Boolean(knownRoom()?.salon);
  const isHere = () => element.isConnected && loadData().profile.playerId === playerId;
  const follower = followRoom({
    async ask() {
      const { profile } = loadData();
      return { profile, room: await reportToRoom(profile) };
    },
    hear({ profile: { roomCode, hostUrl }, room }) {
      noteServerTime(room);
      handInAgain(room);
      const known = knownRoom();
      rememberRoom({ ...(known?.roomCode === roomCode && known), roomCode, hostUrl });
      const round = roundToPlay(room, playerId);
      // A pupil who is opening a chest joins a moment later.
      if (round && !document.querySelector(".overlay.reward")) join(room, round);
      else show(room, 0);
    },
    miss(failures, error) {
      if (saysLessonIsOver(error)) {
        follower.stop();
        end();
        leaveOnlineLesson();
      } else show(null, failures, error);
    },
    isWanted() {
      if (isHere() && hasSlept() && !isSalon) page.menuAccueilClasse?.();
      return isHere();
    },
  });
  void follower.ask();
}
