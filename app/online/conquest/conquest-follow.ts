// Follows the room: asks for it again and again, and takes in what is newer than what stands on the screen.

import { stopActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { conquestStartClock } from "./conquest-clock.ts";
import { conquestNews } from "./conquest-news.ts";
import { conquestApi, conquestNotice, isRoomGone } from "./conquest-requests.ts";
import { conquestRecordMatchResult, startPlayTime } from "./conquest-results.ts";
import {
  type ConquestSession,
  conquestAccess,
  conquestIsCurrent,
  conquestSessionTime,
  rest,
} from "./conquest-session.ts";

const POLL_MS = 1200;
const MAX_DOUBLINGS = 3;

export function conquestSchedulePoll(session: ConquestSession, delay = POLL_MS): void {
  clearTimeout(session.pollTimer);
  if (conquestIsCurrent(session)) session.pollTimer = setTimeout(() => void conquestPoll(session), delay);
}

async function conquestPoll(session: ConquestSession): Promise<void> {
  if (!conquestIsCurrent(session) || !conquestAccess({ quota: false })) return;
  if (session.busy || session.polling) return conquestSchedulePoll(session);
  session.polling = true;
  const controller = new AbortController();
  session.controller = controller;
  const { code } = session.room;
  try {
    const ask = (as: object, options: object) => RoomClient.getConquest(ONLINE_SERVER_URL, { ...as, code }, options);
    const room = await conquestApi(ask, controller.signal);
    if (!conquestIsCurrent(session)) return;
    session.failures = 0;
    if (!session.leaveFailed) session.message = "";
    conquestAcceptRoom(session, room);
  } catch (error) {
    if (!conquestIsCurrent(session) || controller.signal.aborted) return;
    session.failures++;
    session.message = isRoomGone(error as RoomRequestError)
      ? runtimeUi("Le salon n’est plus disponible. Vous pouvez quitter puis en créer un nouveau.")
      : runtimeUi("Connexion interrompue. Votre construction est conservée ; nouvelle tentative en cours…");
    conquestNotice(session.message);
  } finally {
    session.polling = false;
    if (!controller.signal.aborted)
      conquestSchedulePoll(session, POLL_MS * 2 ** Math.min(session.failures, MAX_DOUBLINGS));
  }
}

/** `force`: the player has done something and waits to see it. */
export function conquestAcceptRoom(session: ConquestSession, room: ConquestRoomView, force = false): void {
  const before = session.room;
  if (!conquestIsCurrent(session) || room.code !== before.code || room.revision < before.revision) return;
  if (!conquestAccess({ quota: false })) return;

  // The host may prepare the next match while the others still look at the last round.
  const { previousMatch, me, matchId, level, result, status, lastRound } = room;
  const formerTeam = previousMatch?.teams[session.owner];
  if (previousMatch) conquestRecordMatchResult(session, { ...previousMatch, team: formerTeam });
  if (matchId !== before.matchId) {
    conquestSessionTime(session);
    session.tokenSelection = [];
    session.rounds = [];
  }
  session.serverOffset = room.serverNow - Date.now() || 0;
  session.room = room;
  if (lastRound && session.rounds.at(-1)?.round !== lastRound.round) session.rounds.push(lastRound);

  const calculationKey = JSON.stringify([matchId, room.round, me.selectedCell, me.calculation]);
  if (calculationKey !== session.calculationKey) session.tokenSelection = [];
  session.calculationKey = calculationKey;

  if ((status === "playing" || status === "reveal") && !session.playTime) {
    if (!conquestAccess()) {
      stopActivity();
      return;
    }
    startPlayTime(session);
  }
  if (status === "finished") {
    conquestRecordMatchResult(session, { matchId, level, result, team: me.team });
    conquestSessionTime(session);
  }

  const viewKey = JSON.stringify({ ...room, serverNow: 0, revision: 0 });
  if (force || viewKey !== session.viewKey) {
    session.viewKey = viewKey;
    session.draw(session);
    conquestNews(before, room);
  } else conquestNotice(session.message);
  conquestStartClock(session);
}

/** Closed pages count no time. The browser may bring one back as it was. */
export function followPageVisits(session: ConquestSession, closing: AbortController): void {
  const leave = () => {
    conquestSessionTime(session);
    rest(session);
  };
  addEventListener("pagehide", leave, closing);
  addEventListener("pageshow", ({ persisted }) => persisted && void conquestPoll(session), closing);
}
