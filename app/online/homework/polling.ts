// Checks for new homework once a minute.

import { labelled, listed } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { announce } from "../../core/screen/announcer.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { homeworkGame, homeworkTitle } from "../../home/pages/homework-name.ts";
import { renewPlayerHome } from "../../home/pages/player-home.ts";
import { RoomClient } from "../client/room-client.ts";
import { _pendingHomeworks, keepPendingHomeworks } from "./pending.ts";
import { sendKeptHomework } from "./sending.ts";

const EVERY_MS = 60_000;

let _homeworkPollingInterval: ReturnType<typeof setInterval> | undefined;
let asked = 0;
let answered = 0;

function startHomeworkPolling(): void {
  if (_homeworkPollingInterval) return;
  void checkPendingHomeworks();
  _homeworkPollingInterval = setInterval(checkPendingHomeworks, EVERY_MS);
  // Also sends results that could not be sent before.
  addEventListener("online", checkPendingHomeworks);
}

export function stopHomeworkPolling(): void {
  clearInterval(_homeworkPollingInterval);
  _homeworkPollingInterval = undefined;
  removeEventListener("online", checkPendingHomeworks);
}

/** True when there is new homework. An open home screen shows it at once. */
export async function checkPendingHomeworks(): Promise<boolean> {
  const { playerId, accountToken } = viewData().profile;
  if (isOfflineMode() || !playerId || !accountToken) return false;
  const turn = ++asked;
  try {
    await sendKeptHomework(playerId);
    const { homeworks } = await RoomClient.fetchStudentHomeworks(ONLINE_SERVER_URL, playerId, accountToken);
    // A slow answer must not replace a newer one.
    if (turn < answered || viewData().profile.playerId !== playerId) return false;
    answered = turn;
    const before = _pendingHomeworks();
    keepPendingHomeworks(
      playerId,
      homeworks.filter(({ completed }) => !completed),
    );
    const now = _pendingHomeworks();
    // The home screen is redrawn for every change, such as the number of games left.
    const isSeen = JSON.stringify(now) !== JSON.stringify(before) && renewPlayerHome();
    const news = now.filter(({ id }) => !before.some((known) => known.id === id));
    const names = news.map((homework) => homeworkTitle(homework) || homeworkGame(homework));
    if (isSeen && news.length) announce(labelled(runtimeUi("Devoir à faire"), listed(names)));
    return news.length > 0;
  } catch {
    return false;
  }
}

offer({ checkPendingHomeworks, startHomeworkPolling, stopHomeworkPolling });
