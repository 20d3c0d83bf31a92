// A page that is reloaded in the middle of a lesson finds back by itself.

import { runningActivity } from "../../core/activity.ts";
import { offer, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { askServer } from "./find-rooms.ts";
import { knownRoom } from "./room-memory.ts";

const ANSWER_MS = 4000;

/** Called at the start. Stays quiet when the lesson is over or the player does something else. */
async function reprendreSeanceClasse(): Promise<void> {
  const room = knownRoom();
  if (!room || loadData().profile.roomCode) return;
  const screen = document.querySelector(".screen-shell, .hub, #app > *");
  const server = await askServer(room.hostUrl, ANSWER_MS);
  if (!server || runningActivity() || !screen?.isConnected || knownRoom()?.roomCode !== room.roomCode) return;
  const { roomCode, hostUrl, adminKey } = room;
  if (!adminKey) return void page.rejoindreClasseDirecte?.(roomCode, hostUrl);
  saveProfile({ roomCode, hostUrl, adminKey, isTeacherHost: true });
  page.menuLobbyEnseignant?.();
}

offer({ reprendreSeanceClasse });
