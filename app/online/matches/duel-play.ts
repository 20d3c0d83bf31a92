// A duel from its countdown to its last answer: both players calculate the same for two minutes.
import { type Activity, endActivity, runningActivity, startActivity } from "../../core/activity.ts";
import { clearTimer, clearUiTimeout } from "../../core/clocks.ts";
import { chooseGame, live, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { forgetProgress, keepProgress, restoreProgress } from "../classroom/round-progress.ts";
import { accountTokenFor } from "../client/identity.ts";
import type { DuelMatch, DuelProgress, DuelStanding, DuelView } from "../client/live-replies.ts";
import { teacherRequestOwner, withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { mettreAJourOverlayDuel, renderDuelOverlay } from "./duel-overlay.ts";
import { stopMatchmakingSearch } from "./duel-queue.ts";
import { stopFriendlyDuelRematch } from "./duel-rematch.ts";
import { afficherResultatDuel, ownName } from "./duel-result.ts";
import { keepDuel, takeDuel } from "./duel-return.ts";
import { type DuelState, dropDuel, duelSession } from "./duel-session.ts";
import { type PlayedGame, playedGame } from "./good-news.ts";
import { followRoom } from "./room-follow.ts";
import "./neighbours.ts";

/** The server gives both this long. A clock that is wrong would hold one of them back. */
const LONGEST_COUNTDOWN_MS = 5000;
const SECOND = 1000;
/** More than the server waits for the second result. */
const LONGEST_WAIT_MS = 180_000;
const LOST_AFTER = 10;

/** From the search for an opponent to the result. */
export const duelActivity: Activity = {
  name: "duel",
  lasting: true,
  // A search goes on while the player looks around; so does the wait for the other one's result.
  leave: () => (duelSession.duel && duelSession.duel.phase !== "over" ? abandonnerDuel() : true),
  stop() {
    if (duelSession.duel && duelSession.duel.phase !== "over") leaveDuelBehind();
    else setTimeout(goOnUnlessPlaying);
  },
};

/** Nobody shall wait for a player whose page is gone. One that is only loaded again goes on with its duel. */
window.addEventListener("pagehide", ({ persisted }) => {
  if (persisted) return;
  stopMatchmakingSearch(duelSession.search, true);
  const { duel } = duelSession;
  if (!duel) return;
  const endsAt = duel.phase === "playing" ? Date.now() + state.contreMontreFin - performance.now() : 0;
  keepDuel(duel, endsAt, duel.game ?? playedGame());
  leaveDuelBehind(true);
});

/** Called at the start. True when this page takes up a duel. */
export function returnToDuel(): boolean {
  const left = canUsePublicInternet() && takeDuel();
  if (!left) return false;
  const { match, endsAt, game, isOver } = left;
  if (isOver || (endsAt && endsAt < Date.now())) void endGame(hold(match), game);
  else demarrerDuel(match, endsAt);
  return true;
}

/** Pages end whatever runs before they open. Only another game ends a search, or the wait for a result. */
function goOnUnlessPlaying(): void {
  const other = runningActivity();
  if (other === duelActivity || (!duelSession.search && !duelSession.duel)) return;
  if (other) {
    stopMatchmakingSearch(duelSession.search, true);
    dropDuel();
  } else startActivity(duelActivity);
}

/** From now on this page is in that duel, and hears of it. */
function hold(match: DuelMatch, endsAt = 0): DuelState {
  stopFriendlyDuelRematch();
  dropDuel();
  const opponentProgress = { score: 0, question: 0, total: 20 };
  const duel: DuelState = { ...match, me: teacherRequestOwner(), phase: "countdown", endsAt, opponentProgress };
  duel.opponent = { ...match.opponent, playerName: match.opponent.playerName || runtimeUi("Adversaire") };
  duelSession.duel = duel;
  startActivity(duelActivity);
  follow(duel);
  return duel;
}

export function demarrerDuel(match: DuelMatch, endsAt = 0): void {
  const duel = hold(match, endsAt);
  const { playerName, elo } = duel.opponent;
  renderScreen({
    title: html`${renderGameIcon("duel-1v1")} ${runtimeUi("Adversaire trouvé !")}`,
    heroBadge: "Duel 1v1",
    showHome: false,
    content: html`<section class="duel-meeting"><div class="duel-side"><strong>${ownName()}</strong></div>
<div class="duel-between">${renderUiIcon("sword", { size: 48 })}</div>
<div class="duel-side"><h2 class="sr-only">${runtimeUi("Ton adversaire")}</h2><strong>${playerName}</strong><span class="num">${runtimeUi("{v0} pts", { v0: elo || 1000 })}</span></div>
<p class="duel-countdown num" id="duelCountdown" role="status">${runtimeUi("Le duel commence dans…")}</p>
<button type="button" class="text-btn" ${uiActionAttrs(abandonnerDuel)}>${renderUiIcon("close")} ${runtimeUi("Annuler")}</button></section>`,
  });
  page.SFX?.notification?.();
  countDown(duel);
}

/** To the moment that both were given, not from the moment at which this page heard of it. */
function countDown(duel: DuelState): void {
  const left = Math.min(Math.max(Date.parse(duel.startsAt) - Date.now() || 0, SECOND), LONGEST_COUNTDOWN_MS);
  const start = performance.now() + left;
  const step = () => {
    if (duelSession.duel !== duel) return;
    const ms = start - performance.now();
    if (ms <= 0) return lancerPartieDuel();
    const line = document.getElementById("duelCountdown");
    const seconds = Math.ceil(ms / SECOND);
    if (line)
      line.textContent =
        seconds > 1 || left > SECOND ? runtimeUi("Départ dans {v0}s…", { v0: seconds }) : runtimeUi("C’est parti !");
    if (seconds <= 3) page.SFX?.tick?.();
    duel.countdown = setTimeout(step, ms % SECOND || SECOND);
  };
  duel.countdown = setTimeout(step, left % SECOND);
}

type DuelNews =
  | { type: "duel_progress"; progress?: Record<string, DuelProgress>; gone?: string[] }
  | { type: "duel_finished"; duel?: DuelView; rankings?: Record<string, DuelStanding> };

function follow(duel: DuelState): void {
  const { roomCode, me } = duel;
  duel.unfollow = followRoom<DuelNews>({
    open: () => RoomClient.connectDuelEvents(ONLINE_SERVER_URL, roomCode, me.playerId),
    ask: async () => (await RoomClient.fetchDuelStatus(ONLINE_SERVER_URL, roomCode, me.playerId)) as DuelNews,
    hear: (news) => hearOfDuel(duel, news),
    onUnanswered(failures) {
      if (failures === LOST_AFTER) duel.serverFailed = true;
    },
  });
}

function hearOfDuel(duel: DuelState, news: DuelNews): void {
  if (duelSession.duel !== duel) return;
  if (news.type === "duel_progress") {
    const { playerId } = duel.opponent;
    duel.opponentProgress = news.progress?.[playerId] ?? duel.opponentProgress;
    duel.isOpponentGone = news.gone?.includes(playerId) === true;
    mettreAJourOverlayDuel();
  }
  if (news.type === "duel_finished" && news.duel) finish(duel, news.duel, news.rankings);
}

function finish(duel: DuelState, result: DuelView, rankings = result.rankings): void {
  if (duelSession.duel !== duel || duel.duelResult) return;
  duel.duelResult = result;
  if (rankings) duel.rankings = rankings;
  // In the middle of a question nobody is torn away: the end of the game finds the result.
  if (duel.phase !== "over") return;
  if (document.getElementById("duelWait")) afficherResultatDuel();
  else
    page.showOnlineToast?.(
      runtimeUi("⚔️ Ton duel contre {v0} est terminé : viens voir le résultat !", { v0: duel.opponent.playerName }),
      () => duelSession.duel === duel && afficherResultatDuel(),
    );
}

function lancerPartieDuel(): void {
  const { duel } = duelSession;
  if (!duel) return;
  chooseGame(duel.level, "melange");
  duelActivity.game = {
    quitButton: { title: runtimeUi("Abandonner le duel") },
    competes: true,
    above: renderDuelOverlay,
    answered() {
      envoyerProgressionDuel();
      keepProgress();
    },
    end: terminerDuel,
  };
  duel.phase = "playing";
  const round = { id: `duel:${duel.roomCode}`, seed: duel.seed };
  // The parents' limit has shown its own screen. The other player shall not wait for nobody.
  if (!page.choisirStyle?.("contre_montre", { activity: duelActivity, round })) {
    leaveDuelBehind();
    endActivity(duelActivity);
    return;
  }
  const isAgain = restoreProgress();
  if (duel.endsAt) state.contreMontreFin = performance.now() + duel.endsAt - Date.now();
  if (isAgain) page.questionSuivante?.();
  endOnTime(duel);
}

const LAST_LOOK_MS = 4000;

/** Whoever still reads what is said about his last answer would keep the other one waiting, and lose his points. */
function endOnTime(duel: DuelState): void {
  const left = state.contreMontreFin + LAST_LOOK_MS - performance.now();
  duel.countdown = setTimeout(() => {
    if (duelSession.duel === duel && duel.phase === "playing") page.afficherResultats?.();
  }, left);
}

function envoyerProgressionDuel(): void {
  const { duel } = duelSession;
  if (!duel) return;
  const { playerId } = duel.me;
  const { score, questionNum: question, totalQuestions } = state;
  const progress = { playerId, accountToken: accountTokenFor(playerId), score, question, total: totalQuestions || 20 };
  void RoomClient.sendDuelProgress(ONLINE_SERVER_URL, duel.roomCode, progress);
}

/** Others must not draw their numbers from the duel's seed. */
function closeRound(): void {
  state.sharedRoundId = null;
  live.sharedRoundRngState = null;
}

function terminerDuel(): unknown {
  const { duel } = duelSession;
  closeRound();
  forgetProgress();
  return duel && endGame(duel, playedGame());
}

async function endGame(duel: DuelState, game: PlayedGame): Promise<void> {
  const { score, correct, answers } = game;
  Object.assign(duel, { game, phase: "over" });
  afficherAttenteAdversaireDuel();
  const accuracy = answers && Math.round((100 * correct) / answers);
  try {
    const { duel: result, rankings } = await sendResult(duel, { score, accuracy });
    if (result.status === "finished") finish(duel, result, rankings ?? result.rankings);
  } catch {
    duel.serverFailed = true;
  }
  page.syncAccountInBackground?.();
}

const TRIES = 8;
/** The server takes no two results of a player within five seconds. */
const AGAIN_MS = 6000;

/** Two minutes of work are not lost because the network is away for a moment. */
async function sendResult(duel: DuelState, result: { score: number; accuracy: number }) {
  const { playerId } = duel.me;
  for (let tries = 1; ; tries++)
    try {
      return await withReauthRetry(
        () =>
          RoomClient.sendDuelFinish(ONLINE_SERVER_URL, duel.roomCode, {
            ...{ playerId, accountToken: accountTokenFor(playerId), deviceId: ensureDeviceId() },
            ...result,
          }),
        duel.me,
      );
    } catch (error) {
      const { status = 0, code } = error as RoomRequestError;
      const mayPass = !code && (status === 0 || status === 429 || status >= 500);
      if (!mayPass || tries === TRIES || duelSession.duel !== duel || duel.duelResult) throw error;
      await new Promise((wake) => setTimeout(wake, AGAIN_MS));
    }
}

function afficherAttenteAdversaireDuel(): void {
  const { duel } = duelSession;
  if (!duel) return;
  const score = duel.game?.score ?? 0;
  const name = duel.opponent.playerName;
  renderScreen({
    title: html`${renderGameIcon("duel-1v1")} ${runtimeUi("En attente de l'adversaire…")}`,
    subtitle: runtimeUi("Ton score : {v0} points. Le duel se terminera dès qu'il aura fini.", { v0: score }),
    heroBadge: "Duel en cours",
    backAction: () => page.menuAccueilEnLigne?.(),
    content: html`<section class="info-panel duel-wait" id="duelWait">
<span class="duel-pulse">${renderUiIcon("sword", { size: 56 })}</span>
<h2>${ownName()} : <span class="num">${runtimeUi("{v0} pts", { v0: score })}</span></h2>
<p>${runtimeUi("On attend que")} <strong>${name}</strong>${runtimeUi(" termine sa partie. Le classement ELO sera mis à jour dès que les deux scores seront connus.")}</p>
<div class="bar is-endless" aria-hidden="true"><span></span></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(afficherResultatDuel)}>${runtimeUi("Afficher le résultat maintenant")}</button></section>`,
  });
  clearUiTimeout();
  live.uiTimeoutId = setTimeout(() => void askOnceMore(duel), LONGEST_WAIT_MS);
}

async function askOnceMore(duel: DuelState): Promise<void> {
  const news = await RoomClient.fetchDuelStatus(ONLINE_SERVER_URL, duel.roomCode, duel.me.playerId).catch(() => null);
  if (news) hearOfDuel(duel, news as DuelNews);
  if (duelSession.duel === duel && document.getElementById("duelWait")) afficherResultatDuel();
}

/** Without a word and without a screen. Whoever has finished his game has nothing to give up. */
function leaveDuelBehind(mayReturn?: true): void {
  const { duel } = duelSession;
  if (!duel) return;
  dropDuel();
  if (duel.phase === "over") return;
  const { playerId } = duel.me;
  RoomClient.abandonDuel(ONLINE_SERVER_URL, duel.roomCode, playerId, accountTokenFor(playerId), mayReturn).catch(
    () => {},
  );
}

/** True when the duel was left. */
async function abandonnerDuel(): Promise<boolean> {
  const { duel } = duelSession;
  if (duel?.phase === "playing") {
    const leave = await showQuitConfirmModal({
      title: runtimeUi("Abandonner le duel en cours ?"),
      message: runtimeUi("Tu perdras la manche."),
      confirmLabel: runtimeUi("Abandonner le duel"),
    });
    if (!leave) return false;
  }
  clearTimer();
  removeKeyHandler();
  page.enregistrerTempsPartieClassiqueParental?.();
  leaveDuelBehind();
  closeRound();
  state.activity = null;
  endActivity(duelActivity);
  page.menuAccueilEnLigne?.();
  return true;
}

offer({ demarrerDuel });
