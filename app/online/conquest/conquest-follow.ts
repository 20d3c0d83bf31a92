// Polls the room and draws every view that is newer than the current one.

import { stopActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { followRoom } from "../client/follow-room.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { noteClosedGame } from "../matches/closed-page.ts";
import { conquestStartClock } from "./conquest-clock.ts";
import { conquestNews } from "./conquest-news.ts";
import { conquestApi, conquestNotice, isRoomGone, noticeOf } from "./conquest-requests.ts";
import { conquestRecordMatchResult, startPlayTime } from "./conquest-results.ts";
import {
  type ConquestSession,
  conquestAccess,
  conquestIsCurrent,
  conquestSessionTime,
  stopConquestClock,
} from "./conquest-session.ts";

/** Polls until the player leaves the room. */
export function followConquest(session: ConquestSession): void {
  const { code } = session.room;
  session.follower = followRoom<ConquestRoomView>({
    async ask(signal) {
      conquestAccess({ quota: false });
      return conquestApi((as, options) => RoomClient.getConquest(ONLINE_SERVER_URL, { ...as, code }, options), signal);
    },
    hear(room) {
      // The reply to the running command will be newer than this view.
      if (session.busy) return;
      session.trouble = "";
      conquestAcceptRoom(session, room);
    },
    miss(_, error) {
      if (session.busy) return;
      session.trouble = isRoomGone(error as RoomRequestError)
        ? runtimeUi("Le salon n’est plus disponible. Vous pouvez quitter puis en créer un nouveau.")
        : runtimeUi("Connexion interrompue. Votre construction est conservée ; nouvelle tentative en cours…");
      conquestNotice(noticeOf(session));
    },
    askEveryMs: 1200,
    longestPauseMs: 9600,
    isWanted: () => conquestIsCurrent(session),
  });
  // Polls at once, because the server may close a new room that nobody reads when one address has opened many.
  void session.follower.ask();
}

/** `force` draws the view even if it looks the same, after an action of the player. */
export function conquestAcceptRoom(session: ConquestSession, room: ConquestRoomView, force = false): void {
  const before = session.room;
  if (!conquestIsCurrent(session) || room.code !== before.code || room.revision < before.revision) return;
  if (!conquestAccess({ quota: false })) return;

  // The host may have prepared the next match before this page has seen the end of the last one.
  const { previousMatch, me, matchId, level, result, status } = room;
  const formerTeam = previousMatch?.teams[session.owner];
  if (previousMatch) conquestRecordMatchResult(session, { ...previousMatch, team: formerTeam });
  if (matchId !== before.matchId) {
    conquestSessionTime(session);
    session.tokenSelection = [];
  }
  const isSameMoment = matchId === before.matchId && status === before.status && room.round === before.round;
  if (!isSameMoment && !session.leaveFailed) session.message = "";
  session.serverOffset = room.serverNow - Date.now() || 0;
  session.room = room;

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
  } else conquestNotice(noticeOf(session));
  conquestStartClock(session);
}

/** Stops counting play time when the page is closed. A page restored by the browser continues with the next poll. */
export const followPageVisits = (session: ConquestSession, closing: AbortController): void =>
  addEventListener(
    "pagehide",
    ({ persisted }) => {
      if (!persisted) noteClosedGame("conquest");
      conquestSessionTime(session);
      stopConquestClock(session);
    },
    closing,
  );
