// A duel from its countdown to its last answer: both players get the same questions for two minutes.
import { type Activity, endActivity, runningActivity, startActivity } from "../../core/activity.ts";
import { clearTimer } from "../../core/clocks.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { html } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { SFX } from "../../game/sound/sfx.ts";
import type { DuelMatch } from "../../rules/replies/live-replies.ts";
import { forgetProgress, keepProgress, restoreProgress } from "../classroom/round-progress.ts";
import { deliver } from "../client/deliver.ts";
import { accountTokenFor } from "../client/identity.ts";
import { livingPage } from "../client/living-page.ts";
import { withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { enregistrerTempsPartieClassiqueParental } from "../family/book-minutes.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { showOnlineToast } from "../online-toast.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import {
  askForFormerDuel,
  finishDuel,
  followDuel,
  hearOfDuel,
  isUnknown,
  loseDuel,
  openDuel,
  settleDuel,
} from "./duel-follow.ts";
import { renderDuelOverlay } from "./duel-overlay.ts";
import { stopMatchmakingSearch } from "./duel-queue.ts";
import { stopFriendlyDuelRematch } from "./duel-rematch.ts";
import { ownName } from "./duel-result.ts";
import { keepDuel, takeDuel } from "./duel-return.ts";
import { type DuelState, dropDuel, duelSession, isFollowed } from "./duel-session.ts";
import { showWait } from "./duel-wait.ts";
import { type PlayedGame, playedGame } from "./good-news.ts";
import { closeRound, endOnTime } from "./round-score.ts";
import "./neighbours.ts";

/** The server's countdown. The limit protects players whose clock is wrong. */
const LONGEST_COUNTDOWN_MS = 5000;
const SECOND = 1000;
/** Longer than the server waits for the second result. */
const LONGEST_WAIT_MS = 180_000;
/** The longest time from the start of a duel to its result. */
const LONGEST_MS = 270_000;

/** Lasts from the search for an opponent to the last answer. */
export const duelActivity: Activity = {
  name: "duel",
  lasting: true,
  // The search goes on while the player opens other screens.
  leave: () => (duelSession.duel ? abandonnerDuel() : true),
  // Without a duel only a search can be going on. Its check is delayed until the code that stopped
  // this activity has finished and may have started another one.
  stop() {
    if (duelSession.duel) leaveDuelBehind();
    else setTimeout(searchOnUnlessPlaying);
  },
};

/** Tells the server when the page is closed, so that the opponent does not wait. After a reload the duel goes on. */
window.addEventListener("pagehide", ({ persisted }) => {
  // A persisted page stays in the browser's memory and can come back as it was, so its duel is not
  // left.
  if (persisted) return;
  stopMatchmakingSearch(duelSession.search, true);
  // Read before the duel is dropped below. If none is running, the latest of the duels that still
  // wait for a result is kept.
  const duel = duelSession.duel ?? [...duelSession.ended].at(-1);
  leaveDuelBehind(true);
  if (duel) noteDuel(duel, "");
});

/** `page` identifies the page that plays the duel. It is "" once that page is being closed. */
function noteDuel(duel: DuelState, page = livingPage()): void {
  // The game's end is measured on performance.now(), which starts anew with each page, so it is
  // stored as a time of day. With an end at 95000 and a clock at 35000, that is 60 seconds from
  // now. Outside the game 0 means that no end is known.
  const endsAt = duel.phase === "playing" ? Date.now() + state.contreMontreFin - performance.now() : 0;
  keepDuel(duel, endsAt, duel.game ?? playedGame(), page);
}

/** Called when the page starts. Returns true when the page continues a duel. */
export async function returnToDuel(): Promise<boolean> {
  const left = canUsePublicInternet() && (await takeDuel());
  if (!left) return false;
  const { at, match, endsAt, game, isOver } = left;
  // The phase "over" makes finishDuel settle a finished duel at once instead of waiting for the
  // end of a game.
  const former: DuelState = { ...openDuel(match), phase: "over", game };
  const news = await askForFormerDuel(former);
  if (news?.type === "duel_finished") {
    // Must come before hearOfDuel, which ignores a duel that is not followed.
    duelSession.ended.add(former);
    hearOfDuel(former, news);
    return false;
  }
  // The note is too old, in either direction if the clock was changed, or the player began
  // something else while the answer was awaited.
  if (Math.abs(Date.now() - at) > LONGEST_MS || runningActivity()) return false;
  // The own game had ended, or its time ran out while the page was away. Only the kept result is
  // sent then. An endsAt of 0 belongs to a countdown and leads to a normal start below.
  if (isOver || (endsAt && endsAt < Date.now())) {
    const duel = openDuel(match);
    followDuel(duel);
    void endGame(duel, game);
  } else {
    demarrerDuel(match, endsAt);
    // Comes after the start, because the news needs the new duel in the session. If the server no
    // longer knows the duel, this ends it at once.
    if (news) hearOfDuel(duelSession.duel!, news);
  }
  return true;
}

/** Every screen stops the running activity when it opens. Only another game ends the search. */
function searchOnUnlessPlaying(): void {
  const other = runningActivity();
  const { search } = duelSession;
  if (other === duelActivity || !search) return;
  // The new screen started no activity of its own, so the search takes its place again.
  if (!other) {
    startActivity(duelActivity);
    return;
  }
  // Another game is running. The toast offers a new search at the same level, after leaving that
  // game.
  stopMatchmakingSearch(search, true);
  showOnlineToast(
    runtimeUi("Ta recherche d’adversaire s’est arrêtée : tu jouais à autre chose."),
    async () => (await leaveRunningActivity()) && page.chercherDuel?.(search.level),
    { label: runtimeUi("Chercher à nouveau") },
  );
}

/**
 * Starts a new duel or continues one whose endsAt is known. The former duel is dropped first, and
 * the new one is in the session before it is followed, because news about a duel that is not
 * followed is ignored.
 */
export function demarrerDuel(match: DuelMatch, endsAt = 0): void {
  stopFriendlyDuelRematch();
  dropDuel();
  const duel = openDuel(match, endsAt);
  duelSession.duel = duel;
  noteDuel(duel);
  startActivity(duelActivity);
  followDuel(duel);
  const { playerName, elo } = duel.opponent;
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("duel-1v1")} ${runtimeUi("Adversaire trouvé !")}`,
    heroBadge: runtimeUi("Duel 1v1"),
    showHome: false,
    content: html`<section class="duel-meeting"><div class="duel-side"><strong>${ownName()}</strong></div>
<div class="duel-between">${renderUiIcon("sword", { size: 48 })}</div>
<div class="duel-side"><h2 class="sr-only">${runtimeUi("Ton adversaire")}</h2><strong>${playerName}</strong><span class="num">${runtimeUi("{v0} pts", { v0: elo || 1000 })}</span></div>
<p class="duel-countdown num" id="duelCountdown" role="status">${runtimeUi("Le duel commence dans…")}</p>
<button type="button" class="text-btn" ${uiActionAttrs(abandonnerDuel)}>${renderUiIcon("close")} ${runtimeUi("Annuler")}</button></section>`,
  });
  SFX.notification();
  countDown(duel);
}

/** Counts down to the start time that both players were given, however late this page received it. */
function countDown(duel: DuelState): void {
  // An unreadable date becomes 0 and is raised to one second, like a start that has already
  // passed. A start in 3.4 seconds gives 3400, one in 12 seconds is cut to 5000.
  const left = Math.min(Math.max(Date.parse(duel.startsAt) - Date.now() || 0, SECOND), LONGEST_COUNTDOWN_MS);
  // From here on performance.now() is used, so a change of the device's clock cannot shift the
  // countdown.
  const start = performance.now() + left;
  const step = () => {
    // A step that was already planned does nothing once the duel has been left or replaced.
    if (duelSession.duel !== duel) return;
    const ms = start - performance.now();
    if (ms <= 0) return lancerPartieDuel();
    const line = document.getElementById("duelCountdown");
    const seconds = Math.ceil(ms / SECOND);
    if (line)
      line.textContent =
        seconds > 1 || left > SECOND ? runtimeUi("Départ dans {v0}s…", { v0: seconds }) : runtimeUi("C’est parti !");
    if (seconds <= 3) SFX.tick();
    // Aims at the next full second: with 2400 ms left it waits 400. Exactly on a full second the
    // remainder is 0, and without the fallback the step would repeat at once.
    duel.countdown = setTimeout(step, ms % SECOND || SECOND);
  };
  duel.countdown = setTimeout(step, left % SECOND);
}

function lancerPartieDuel(): void {
  const { duel } = duelSession;
  if (!duel) return;
  chooseGame(duel.level, "melange");
  duelActivity.game = {
    quitButton: { title: runtimeUi("Abandonner le duel") },
    competes: true,
    evenQuestions: true,
    begin() {
      restoreProgress();
      // Turns the stored time of day back into performance.now(), the reverse of noteDuel. A
      // continued duel thus keeps its old end instead of getting the full time again.
      if (duel.endsAt) state.contreMontreFin = performance.now() + duel.endsAt - Date.now();
      noteDuel(duel);
    },
    above: renderDuelOverlay,
    // Runs after each answer: the opponent sees the new score, and the stored copy lets a reload
    // continue from here.
    answered() {
      envoyerProgressionDuel();
      keepProgress();
      noteDuel(duel);
    },
    end: terminerDuel,
  };
  // Set before the game starts, because noteDuel in begin() stores the end of the game only in
  // this phase.
  duel.phase = "playing";
  const round = { id: `duel:${duel.roomCode}`, seed: duel.seed };
  // The parents' time limit has drawn its own screen. The player leaves, so that the opponent does not wait.
  if (!choisirStyle("contre_montre", { activity: duelActivity, round })) {
    leaveDuelBehind();
    endActivity(duelActivity);
    return;
  }
  // The condition keeps the time limit from ending a duel that was already left, finished or
  // replaced.
  endOnTime(() => duelSession.duel === duel && duel.phase === "playing");
}

/** Sent when the round has no fixed number of questions. */
const ENDLESS = 999;

/**
 * The reply is not awaited, so the game never waits for the network. Each message carries the
 * whole standing, so the next one makes up for one that was lost.
 */
function envoyerProgressionDuel(): void {
  const { duel } = duelSession;
  if (!duel) return;
  const { playerId } = duel.me;
  const { score, questionNum: question, totalQuestions: total } = state;
  const progress = { playerId, accountToken: accountTokenFor(playerId), score, question, total: total ?? ENDLESS };
  void RoomClient.sendDuelProgress(ONLINE_SERVER_URL, duel.roomCode, progress);
}

function terminerDuel(): unknown {
  const { duel } = duelSession;
  closeRound();
  forgetProgress();
  return duel && endGame(duel, playedGame());
}

/**
 * Moves the duel from the running one to those that wait for a result, then sends the own result.
 * The session is cleared before the activity ends, so its stop() finds no duel that it would
 * abandon.
 */
async function endGame(duel: DuelState, game: PlayedGame): Promise<void> {
  const { score, correct, answers } = game;
  Object.assign(duel, { game, phase: "over" });
  clearTimeout(duel.countdown);
  if (duelSession.duel === duel) duelSession.duel = null;
  duelSession.ended.add(duel);
  noteDuel(duel);
  endActivity(duelActivity);
  showWait(duel);
  // The result came while this player was still playing. finishDuel only stored it then, so it is
  // settled here and nothing needs to be sent.
  if (duel.duelResult) return settleDuel(duel);
  // The field of the countdown now holds the limit for the wait. If the duel has been settled by
  // then, loseDuel does nothing.
  duel.countdown = setTimeout(() => loseDuel(duel), LONGEST_WAIT_MS);
  // With 18 right out of 20 this is 90. Without answers it stays 0 instead of dividing by zero.
  const accuracy = answers && Math.round((100 * correct) / answers);
  const { playerId } = duel.me;
  const send = () =>
    RoomClient.sendDuelFinish(ONLINE_SERVER_URL, duel.roomCode, {
      playerId,
      accountToken: accountTokenFor(playerId),
      deviceId: ensureDeviceId(),
      score,
      accuracy,
    });
  try {
    const { duel: result, rankings } = await deliver(() => withReauthRetry(send, duel.me), {
      // Stops the attempts when the result has arrived through the followed room, or the duel was
      // dropped.
      isWanted: () => isFollowed(duel) && !duel.duelResult,
    });
    // Any other status means that there is no final result yet. It then comes through the followed
    // room.
    if (result.status === "finished") finishDuel(duel, result, rankings ?? result.rankings);
  } catch (error) {
    // Other errors do not end the duel here, because the followed room can still bring the result
    // until the time limit.
    if (isUnknown(error)) loseDuel(duel);
  }
  void syncAccountInBackground();
}

/** Leaves the duel on the server without a message or a new screen. */
function leaveDuelBehind(mayReturn?: true): void {
  const { duel } = duelSession;
  if (!duel) return;
  // Dropped before the request, so later news no longer reaches the duel. A failed request is
  // ignored, as the player has already moved on.
  dropDuel();
  const { playerId } = duel.me;
  RoomClient.abandonDuel(ONLINE_SERVER_URL, duel.roomCode, playerId, accountTokenFor(playerId), mayReturn).catch(
    () => {},
  );
}

/** Returns true when the duel was left. */
async function abandonnerDuel(): Promise<boolean> {
  const { duel } = duelSession;
  // Only a running game asks first. During the countdown the duel is left at once.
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
  enregistrerTempsPartieClassiqueParental();
  // Must come before endActivity, so that stop() finds no duel and does not report it a second
  // time.
  leaveDuelBehind();
  closeRound();
  state.activity = null;
  endActivity(duelActivity);
  menuAccueilEnLigne();
  return true;
}

offer({ demarrerDuel });
