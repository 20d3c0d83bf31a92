// An arena from the lobby to its winner. Each round eliminates the players with the lowest scores.
import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { announce } from "../../core/screen/announcer.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { choisirStyle } from "../../game/play/start.ts";
import type { ArenaLobby } from "../../rules/replies/live-replies.ts";
import { keepProgress, restoreProgress } from "../classroom/round-progress.ts";
import { deliver } from "../client/deliver.ts";
import { followRoom } from "../client/follow-room.ts";
import { accountTokenFor } from "../client/identity.ts";
import { withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { noteClosedGame, noteOpenGame } from "../matches/closed-page.ts";
import { playedGame } from "../matches/good-news.ts";
import { closeRound, endOnTime, introduce } from "../matches/round-score.ts";
import { winBadges } from "../matches/won-badges.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import { type ArenaSession, arenaBadges, arenaSession, dropArena, isOlderView, playersLeft } from "./arena-session.ts";
import {
  type ArenaActions,
  renderArenaStrip,
  showArenaConnecting,
  showArenaResult,
  showEliminated,
  showInterrupted,
  showLobby,
  showRoundSent,
  showSurvived,
  updateArenaStrip,
} from "./arena-views.ts";

/**
 * Connects the arena to the general game. The same object starts each round and is compared when
 * quitting, to tell whether the running game belongs to the arena.
 */
const arenaActivity: Activity = {
  name: "arena",
  lasting: true,
  leave: quitterBR,
  quitQuestion: () => ({}),
  stop: leaveBehind,
  game: {
    quitButton: false,
    competes: true,
    evenQuestions: true,
    begin() {
      restoreProgress();
      keepProgress();
    },
    above: renderArenaStrip,
    answered: keepProgress,
    end: terminerRoundBR,
  },
};

/**
 * Handed to the views as an argument, so their buttons can start or leave the arena.
 */
const actions: ArenaActions = { start: demarrerBR, leave: quitterBR };

window.addEventListener("pagehide", ({ persisted }) => {
  // A persisted page can come back from the browser's cache with its state, so its arena is kept.
  // Otherwise the seat is given up on the server.
  if (persisted || !arenaSession.now) return;
  noteClosedGame();
  leaveBehind();
});

/**
 * One of three outcomes: a view of the arena, an arena that no longer exists, or a rejected
 * attempt to join again.
 */
type ArenaNews = { lobby?: ArenaLobby; isGone?: true; refusal?: unknown };

/** Follows an arena that the player has already joined on the server. */
export function afficherLobbyBR(id: string): void {
  // Gives up an arena that is still followed, so there is one session at a time.
  leaveBehind();
  const me = currentOwner();
  const played = { score: 0, correct: 0, answers: 0, combo: 0 };
  const session: ArenaSession = {
    id,
    me,
    lobby: null,
    startedRound: 0,
    sentRound: 0,
    played,
    isPlaying: false,
    shown: "",
    badges: [],
  };
  // From here on, asynchronous steps compare their own session with this one to notice that the
  // player has left or entered another arena.
  arenaSession.now = session;
  noteOpenGame("arena", id);
  startActivity(arenaActivity);
  showArenaConnecting(id, actions);
  session.unfollow = followRoom<ArenaNews>({
    open: () => RoomClient.connectBattleRoyaleEvents(ONLINE_SERVER_URL, id, me.playerId, accountTokenFor(me.playerId)),
    ask: () => ask(session),
    hear: ({ lobby, isGone, refusal }) => {
      // An answer may arrive after the arena was left. It must not redraw the screen or touch the
      // newer session.
      if (arenaSession.now !== session) return;
      if (lobby) appliquerEtatBR(session, lobby);
      else if (isGone) interrupt(null);
      else if (refusal) goHome(runtimeUi("⚠️ Impossible de rejoindre : ") + appErrorUi(refusal));
    },
    askEveryMs: 2000,
    isSeat: true,
  }).stop;
}

/**
 * Translates the errors that have a meaning for the arena into news and throws the others. A 403
 * leads to a new join while the lobby waits or has never been seen; once a game is on, it is
 * thrown.
 */
async function ask({ id, me, lobby }: ArenaSession): Promise<ArenaNews> {
  try {
    return await RoomClient.fetchBattleRoyaleStatus(ONLINE_SERVER_URL, id, me.playerId, accountTokenFor(me.playerId));
  } catch (error) {
    const { status } = error as RoomRequestError;
    if (status === 404) return { isGone: true };
    // The server removes a player from the lobby after minutes of silence. He joins again, unless the game has begun.
    if (status !== 403 || (lobby && lobby.status !== "waiting")) throw error;
    // A 400 is a final answer and takes the player home with its reason. Other errors are passed
    // on as failures of the request.
    return RoomClient.joinBattleRoyale(ONLINE_SERVER_URL, id, introduce(me)).catch((refusal: RoomRequestError) => {
      if (refusal.status === 400) return { refusal };
      throw refusal;
    });
  }
}

/**
 * Views from the stream, from polls and from score answers all pass through here. They can arrive
 * out of order, so an older one is dropped before it can set the arena back.
 */
function appliquerEtatBR(session: ArenaSession, lobby: ArenaLobby): void {
  if (arenaSession.now !== session || isOlderView(lobby, session.lobby)) return;
  session.lobby = lobby;
  updateArenaStrip();
  if (lobby.status !== "waiting")
    session.badges.push(...winBadges(session.me, arenaBadges(lobby, session.me.playerId)));
  if (lobby.status === "waiting") showLobby(session, lobby, actions);
  else if (lobby.status === "playing") gererRoundBR(session, lobby);
  else finish(session, lobby);
}

/**
 * The order of the cases matters. Elimination comes first because it ends even a running game;
 * after that, a running game is left undisturbed. A finished or already submitted round must be
 * ruled out before a new one is started.
 */
function gererRoundBR(session: ArenaSession, lobby: ArenaLobby): void {
  const { currentRound: round, roundNum, eliminatedIds } = lobby;
  const { playerId } = session.me;
  if (eliminatedIds.includes(playerId)) {
    endGame(session);
    showEliminated(session, lobby, actions);
  } else if (!round || session.isPlaying) return;
  else if (round.status === "finished") showSurvived(session, lobby, actions);
  else if (round.submittedPlayerIds.includes(playerId)) showRoundSent(session, lobby, actions);
  else if (session.startedRound !== roundNum) startRound(session, lobby, round);
}

function startRound(session: ArenaSession, lobby: ArenaLobby, round: NonNullable<ArenaLobby["currentRound"]>): void {
  const { id, level, shownLevel, operation, roundNum } = lobby;
  chooseGame(shownLevel || "cm1", operation || "melange");
  // `startedRound` stays set after the game ends, so a later view of the same round does not start
  // it a second time.
  Object.assign(session, { startedRound: roundNum, isPlaying: true, shown: "" });
  // Arena XY12AB in round 3 gives the id "br:XY12AB:3". The seed comes from the server's view of
  // the round.
  const shared = { id: `br:${id}:${roundNum}`, seed: round.seed, level };
  if (!choisirStyle("contre_montre", { activity: arenaActivity, round: shared })) {
    // The parental time limit has drawn its own screen. The player leaves, so that the others do not wait for him.
    leaveBehind();
    endActivity(arenaActivity);
    return;
  }
  const values = { v0: roundNum, v1: playersLeft(lobby) };
  announce(runtimeUi("Manche {v0} commence ! {v1} {v1|joueur|joueurs} en lice.", values));
  // The condition names this session and this round, so it no longer holds once the score is sent
  // or the arena is left.
  endOnTime(() => arenaSession.now === session && session.isPlaying && session.sentRound !== roundNum);
}

/** Stops the running game without sending its score. */
function endGame(session: ArenaSession): void {
  if (!session.isPlaying) return;
  // Cleared before the clean-up: `terminerRoundBR` sends nothing without this flag.
  session.isPlaying = false;
  cleanupSpecialModes(arenaActivity);
  closeRound();
}

/**
 * Ends the player's round: adds up the figures, shows the waiting view, sends the score and
 * applies the view that comes back.
 */
async function terminerRoundBR(): Promise<void> {
  // Runs before the checks, so the round is closed even when there is no session left to send for.
  const result = closeRound();
  const session = arenaSession.now;
  // `sentRound` equals `startedRound` once a score is on its way, which prevents a second
  // submission.
  if (!session?.isPlaying || !session.lobby || session.sentRound === session.startedRound) return;
  const { id, me, startedRound, played } = session;
  const { score, correct, answers, combo } = playedGame();
  // Answers add up over the rounds, the best combo is kept and the score is replaced. For example,
  // 8 of 10 with combo 5, then 6 of 7 with combo 4, gives 14 of 17 with combo 5.
  session.played = {
    score,
    correct: played.correct + correct,
    answers: played.answers + answers,
    combo: Math.max(played.combo, combo),
  };
  // `isPlaying` stays true until the request ends, so views that arrive meanwhile are stored but
  // start no other round.
  session.sentRound = startedRound;
  showRoundSent(session, session.lobby, actions, false);
  const isCurrent = () => arenaSession.now === session;
  /** The server would count a late score for the next round. */
  const isOpen = () => isCurrent() && session.lobby?.roundNum === startedRound && session.isPlaying;
  try {
    const send = () => RoomClient.submitBattleRoyaleScore(ONLINE_SERVER_URL, id, { ...introduce(me), ...result });
    const { lobby } = await deliver(() => withReauthRetry(send, me), { isWanted: isOpen });
    // Must precede the next step, since `gererRoundBR` ignores a round in progress while this flag
    // is set.
    session.isPlaying = false;
    // The stream may have reported the end of the round before this answer arrived.
    if (isCurrent()) appliquerEtatBR(session, isOlderView(lobby, session.lobby) ? session.lobby! : lobby);
  } catch (error) {
    console.warn("Erreur soumission BR:", (error as Error).message);
    // Read before the flag is cleared, because `isOpen` depends on it. The score counts as lost
    // only if the same round is still active; otherwise the latest view decides what is shown.
    const isLost = isOpen() && session.lobby?.currentRound?.status === "active";
    session.isPlaying = false;
    if (isLost) interrupt(result.score);
    else if (isCurrent()) appliquerEtatBR(session, session.lobby!);
  }
  // Reached after success and failure alike.
  void syncAccountInBackground();
}

/**
 * `score` is the result that could not be delivered, or null when the arena itself has
 * disappeared.
 */
function interrupt(score: number | null): void {
  leaveBehind();
  endActivity(arenaActivity);
  showInterrupted(score);
}

/**
 * Drops the session without a leave request, unlike the other exits, because the arena is already
 * over.
 */
function finish(session: ArenaSession, lobby: ArenaLobby): void {
  endGame(session);
  dropArena();
  state.activity = null;
  endActivity(arenaActivity);
  showArenaResult(session, lobby);
}

/** The answer is not used: the round starts when the stream or a poll reports it. */
async function demarrerBR(): Promise<void> {
  const session = arenaSession.now;
  if (!session) return;
  const { id, me } = session;
  const { playerId } = me;
  try {
    await withReauthRetry(
      () => RoomClient.startBattleRoyale(ONLINE_SERVER_URL, id, { playerId, accountToken: accountTokenFor(playerId) }),
      me,
    );
  } catch (error) {
    // If the arena has started or was left in the meantime, the error no longer matters and the
    // player stays where he is.
    if (arenaSession.now === session && session.lobby?.status === "waiting") goHome(`⚠️ ${appErrorUi(error)}`);
  }
}

function goHome(notice: string): void {
  leaveBehind();
  endActivity(arenaActivity);
  menuAccueilEnLigne({ notice });
}

/** Leaves the arena on the server and draws nothing. */
function leaveBehind(): void {
  // Does nothing without a session, so every exit may call it, even twice. The session is dropped
  // before the request, and a failed request is ignored.
  const session = arenaSession.now;
  if (!session) return;
  dropArena();
  const { id, me } = session;
  RoomClient.leaveBattleRoyale(ONLINE_SERVER_URL, id, me.playerId, accountTokenFor(me.playerId)).catch(() => {});
}

/**
 * Serves the lobby as well as a running round. The round is closed only if the current activity is
 * the arena's, so another game is not affected.
 */
function quitterBR(): boolean {
  cleanupSpecialModes(arenaActivity);
  leaveBehind();
  if (state.activity === arenaActivity) {
    closeRound();
    state.activity = null;
  }
  endActivity(arenaActivity);
  menuAccueilEnLigne();
  return true;
}

offer({ afficherLobbyBR });
