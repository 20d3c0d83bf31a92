// Follows a duel to its end. The opponent may still be playing when this player has finished and opened another screen. The
// result, the rating and the card must reach the player there too.

import { state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import type { DuelMatch, DuelProgress, DuelStanding, DuelView } from "../../rules/replies/live-replies.ts";
import { forgetProgress } from "../classroom/round-progress.ts";
import { followRoom } from "../client/follow-room.ts";
import { inTime } from "../client/in-time.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { winDuelCard } from "./duel-card.ts";
import { mettreAJourOverlayDuel } from "./duel-overlay.ts";
import { afficherResultatDuel, showInterrupted } from "./duel-result.ts";
import { type DuelState, dropDuel, duelSession, isFollowed } from "./duel-session.ts";
import { isWaitShown, updateWait } from "./duel-wait.ts";
import { closeRound } from "./round-score.ts";
import { winBadges } from "./won-badges.ts";

type DuelNews =
  | { type: "duel_progress"; progress?: Record<string, DuelProgress>; gone?: string[] }
  | { type: "duel_finished"; duel?: DuelView; rankings?: Record<string, DuelStanding> }
  | { type: "duel_unknown" };

export function openDuel(match: DuelMatch, endsAt = 0): DuelState {
  const opponentProgress = { score: 0, question: 0, total: 20 };
  const opponent = { ...match.opponent, playerName: shownName(match.opponent.playerName) || runtimeUi("Adversaire") };
  return { ...match, opponent, me: currentOwner(), phase: "countdown", endsAt, opponentProgress };
}

export function followDuel(duel: DuelState): void {
  const { roomCode, me } = duel;
  duel.unfollow = followRoom<DuelNews>({
    open: () => RoomClient.connectDuelEvents(ONLINE_SERVER_URL, roomCode, me.playerId),
    ask: () => askForDuel(duel),
    hear: (news) => hearOfDuel(duel, news),
    askEveryMs: 2000,
  }).stop;
}

export const isUnknown = (error: unknown): boolean => (error as RoomRequestError).status === 404;

async function askForDuel({ roomCode, me }: DuelState): Promise<DuelNews> {
  try {
    return (await RoomClient.fetchDuelStatus(ONLINE_SERVER_URL, roomCode, me.playerId)) as DuelNews;
  } catch (error) {
    if (isUnknown(error)) return { type: "duel_unknown" };
    throw error;
  }
}

/** Asks the server about a duel that was left with an earlier page. Returns null without an answer. */
export const askForFormerDuel = (duel: DuelState): Promise<DuelNews | null> =>
  inTime(askForDuel(duel)).catch(() => null);

export function hearOfDuel(duel: DuelState, news: DuelNews): void {
  if (!isFollowed(duel)) return;
  if (news.type === "duel_progress") {
    const { playerId } = duel.opponent;
    duel.opponentProgress = news.progress?.[playerId] ?? duel.opponentProgress;
    duel.isOpponentGone = news.gone?.includes(playerId) === true;
    if (duelSession.duel === duel) mettreAJourOverlayDuel();
    else updateWait(duel);
  } else if (news.type === "duel_unknown") loseDuel(duel);
  else if (news.duel) finishDuel(duel, news.duel, news.rankings);
}

export function finishDuel(duel: DuelState, result: DuelView, rankings = result.rankings): void {
  if (!isFollowed(duel) || duel.duelResult) return;
  duel.duelResult = result;
  if (rankings) duel.rankings = rankings;
  // A running game is not interrupted. It finds the result at its end.
  if (duel.phase === "over") settleDuel(duel);
}

/** Called when both players have finished. The card is stored whether or not the result is shown. */
export function settleDuel(duel: DuelState): void {
  const { duelResult, me, opponent } = duel;
  const isLooking = isWaitShown(duel);
  // Done first, so that late updates do not draw over the result.
  dropDuel(duel);
  if (!isCurrentAccount(me)) return;
  const reward = duelResult?.cardReward;
  if (reward?.winnerId === me.playerId) duel.card = winDuelCard(reward, me);
  duel.badges = winBadges(me, badgesOf(duel));
  if (isLooking) afficherResultatDuel(duel);
  else
    showOnlineToast(
      runtimeUi("⚔️ Ton duel contre {v0} est terminé : viens voir le résultat !", { v0: opponent.playerName }),
      async () => (await leaveRunningActivity()) && afficherResultatDuel(duel),
    );
}

/** The standing covers all duels, so it also gives badges that were missed earlier. */
function badgesOf({ duelResult, rankings, me: { playerId } }: DuelState): string[] {
  const { wins = 0, elo = 0 } = rankings?.[playerId] ?? {};
  const earned = {
    duel_premier: true,
    duel_victoire: duelResult?.winner === playerId || wins > 0,
    duel_10_wins: wins >= 10,
    duel_rang_argent: elo >= 1100,
    duel_rang_or: elo >= 1300,
  };
  return Object.entries(earned).flatMap(([id, isEarned]) => (isEarned ? [id] : []));
}

/** The server does not know the duel any more, for example after a restart. The player must not wait for its end. */
export function loseDuel(duel: DuelState): void {
  if (!isFollowed(duel)) return;
  const { phase, game } = duel;
  const isLooking = phase !== "over" || isWaitShown(duel);
  const score = phase === "playing" ? state.score : (game?.score ?? 0);
  dropDuel(duel);
  if (phase !== "over") {
    cleanupSpecialModes();
    closeRound();
    forgetProgress();
    state.activity = null;
  }
  if (isLooking) showInterrupted(score);
  else showOnlineToast(runtimeUi("Le serveur n'a pas pu valider ce duel"));
}
