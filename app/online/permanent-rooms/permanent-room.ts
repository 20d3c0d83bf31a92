// A permanent room: thirty seconds to join, a round with the same questions for everybody, its results, and the next round.
import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { choisirStyle } from "../../game/play/start.ts";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import { deliver } from "../client/deliver.ts";
import { followRoom } from "../client/follow-room.ts";
import { accountTokenFor } from "../client/identity.ts";
import { withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { noteClosedGame, noteOpenGame } from "../matches/closed-page.ts";
import { playedGame } from "../matches/good-news.ts";
import { closeRound, endOnTime, introduce, type RoundScore } from "../matches/round-score.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import { dropPermanentRoom, type PermanentRoomSession, permanentRoomSession } from "./permanent-room-session.ts";
import {
  drawPermanentRoom,
  type PermanentRoomActions,
  showConnecting,
  showLostScore,
  showSending,
} from "./permanent-room-views.ts";

/**
 * One object for all rooms. It is compared by identity when the player quits, so it must not be
 * copied or created again for each room.
 */
const permanentRoomActivity: Activity = {
  name: "salon",
  lasting: true,
  leave: quitterSalonPermanent,
  quitQuestion: () => ({}),
  stop: leaveBehind,
  game: { quitButton: false, competes: true, evenQuestions: true, end: terminerRoundSalon },
};

const actions: PermanentRoomActions = { join: rejoindreSalonPermanent, leave: quitterSalonPermanent };

/** Leaves the room when the page is closed, so that the others do not wait. */
window.addEventListener("pagehide", ({ persisted }) => {
  // A persisted page may come back from the browser's cache, so its place in the room is kept.
  if (persisted || !permanentRoomSession.now) return;
  // Must come first, since leaveBehind forgets the open game.
  noteClosedGame();
  leaveBehind();
});

/**
 * Opens a room and follows it until dropPermanentRoom. It does not join a round: that takes a
 * press on the button.
 */
export function afficherSalonPermanent(level: string): void {
  // The page follows one room at a time. This comes before noteOpenGame, because leaving a room
  // also forgets the open game.
  leaveBehind();
  const me = currentOwner();
  // Every visit gets a new object, even for the same level. Late callbacks compare it with
  // permanentRoomSession.now to learn whether their visit is over.
  const session: PermanentRoomSession = { level, me, room: null, round: null, playedRound: null, played: null };
  permanentRoomSession.now = session;
  noteOpenGame("salon", level);
  startActivity(permanentRoomActivity);
  showConnecting(level, actions);
  // The stream and the request deliver the same shape, so hear handles both. If the level is
  // missing from the list, room is undefined and the update is skipped.
  session.unfollow = followRoom<{ room?: LevelRoom | undefined }>({
    open: () => RoomClient.connectPermanentRoomEvents(ONLINE_SERVER_URL, level, me.playerId),
    ask: async () => {
      const { rooms } = await RoomClient.listPermanentRooms(ONLINE_SERVER_URL, me.playerId);
      return { room: rooms.find((room) => room.level === level) };
    },
    hear: ({ room }) => room && hear(session, room),
    isSeat: true,
  }).stop;
}

/**
 * Every new state of the room passes through here, from the stream, the join reply or the score
 * reply. It either starts the game or draws the phase.
 */
function hear(session: PermanentRoomSession, room: LevelRoom): void {
  if (permanentRoomSession.now !== session) return;
  // Stored even during a game, because terminerRoundSalon reads it to learn whether its round is
  // still open.
  session.room = room;
  // Updates of the room never interrupt a running game.
  if (session.round !== null) return;
  const { phase, roundNum, players, submittedPlayerIds } = room;
  const { playerId } = session.me;
  // A new joining phase forgets the last round, so its good news does not appear beside the next
  // results.
  if (phase === "joining") session.playedRound = session.played = null;
  const isJoined = players.some((player) => player.playerId === playerId);
  // The round played here counts even without a score on the server. With playedRound and roundNum
  // both 5, the player waits for the results; otherwise the same round would start again.
  const hasPlayed = submittedPlayerIds.includes(playerId) || session.playedRound === roundNum;
  if (phase === "playing" && isJoined && !hasPlayed) lancerPartieSalon(session, room);
  else drawPermanentRoom(session, room, { isJoined, hasPlayed }, actions);
}

async function rejoindreSalonPermanent(): Promise<void> {
  // Checked before joining: the others would wait for a player who may not play.
  if (!verifierAccesJeuParental()) return;
  const session = permanentRoomSession.now;
  if (!session) return;
  const { level, me } = session;
  try {
    const join = () => RoomClient.joinPermanentRoom(ONLINE_SERVER_URL, level, introduce(me));
    const { room } = await withReauthRetry(join, me);
    // The round may have begun before this reply arrived.
    if (session.room?.phase === "joining") hear(session, room);
  } catch (error) {
    // The player may have left during the request. The error must not pull him away from his new
    // screen.
    if (permanentRoomSession.now !== session) return;
    leaveBehind();
    endActivity(permanentRoomActivity);
    // An error without a status is taken as a lost connection and gets the advice to check it. A
    // refusal with a status shows only its reason.
    const isOffline = !(error as RoomRequestError).status;
    const reason = `${runtimeUi("⚠️ Impossible de rejoindre : ")}${appErrorUi(error)}`;
    menuAccueilEnLigne({
      notice: isOffline ? sentences(reason, runtimeUi("Vérifie ta connexion.")) : reason,
    });
  }
}

function lancerPartieSalon(
  session: PermanentRoomSession,
  { level, operation, style, seed, roundNum }: LevelRoom,
): void {
  chooseGame(level, operation);
  clearInterval(session.countdown);
  // Set before the game starts: from here on hear stores updates but draws nothing.
  session.round = roundNum;
  if (choisirStyle(style, { activity: permanentRoomActivity, round: { id: "permanent-salon", seed } })) {
    // The condition holds only while this very round is still being played. terminerRoundSalon
    // sets playedRound first, so a round that has ended is not ended a second time.
    endOnTime(
      () => permanentRoomSession.now === session && session.round === roundNum && session.playedRound !== roundNum,
    );
    return;
  }
  // The parental time limit has drawn its own screen.
  leaveBehind();
  endActivity(permanentRoomActivity);
}

/**
 * Closes the round, sends the score and returns to the room. The round is closed even if the room
 * is gone, but then nothing is sent.
 */
async function terminerRoundSalon(): Promise<void> {
  const result = closeRound();
  const session = permanentRoomSession.now;
  if (!session || session.round === null) return;
  const { level, me, round } = session;
  // Noted before sending, so the round counts as played whatever the server answers.
  session.playedRound = round;
  session.played = playedGame();
  showSending(level, result, actions);
  const isCurrent = () => permanentRoomSession.now === session;
  // The server would count a late score for the next round.
  const isOpen = () => isCurrent() && session.room?.phase !== "joining" && session.room?.roundNum === round;
  try {
    // Takes the same way as a failed delivery, so a round that closed too early also ends on the
    // lost score screen.
    if (!isOpen()) throw new Error("No active round");
    const send = () => RoomClient.submitPermanentRoomScore(ONLINE_SERVER_URL, level, { ...introduce(me), ...result });
    const { room } = await deliver(() => withReauthRetry(send, me), { isWanted: isOpen });
    // Must be cleared before hear, which would otherwise return early and leave the sending screen
    // in place.
    session.round = null;
    // The stream may have reported a newer state than this answer.
    const isNewer = session.room && (session.room.phase !== "playing" || session.room.roundNum !== round);
    // If the stream already reports the results of round 5, they are drawn, and not an answer that
    // still says "playing".
    hear(session, isNewer ? session.room! : room);
  } catch (error) {
    console.warn("Erreur soumission salon:", (error as Error).message);
    // After the player has left, the failure is only logged.
    if (isCurrent()) lose(level, result);
  }
  void syncAccountInBackground();
}

function lose(level: string, result: RoundScore): void {
  leaveBehind();
  endActivity(permanentRoomActivity);
  // The room must be opened first, because joining reads the session that this creates.
  showLostScore(result, () => {
    afficherSalonPermanent(level);
    return rejoindreSalonPermanent();
  });
}

/** Leaves the room on the server and draws nothing. */
function leaveBehind(): void {
  // Without a session this does nothing, so a second call sends no second request.
  const session = permanentRoomSession.now;
  if (!session) return;
  dropPermanentRoom();
  const { level, me } = session;
  // Nobody waits for the answer, and a failure is ignored because the page has already let go of
  // the room.
  RoomClient.leavePermanentRoom(ONLINE_SERVER_URL, level, me.playerId, accountTokenFor(me.playerId)).catch(() => {});
}

function quitterSalonPermanent(): boolean {
  cleanupSpecialModes(permanentRoomActivity);
  leaveBehind();
  // If this is still the current activity, its round is closed and the result dropped, so quitting
  // sends no score.
  if (state.activity === permanentRoomActivity) {
    closeRound();
    state.activity = null;
  }
  endActivity(permanentRoomActivity);
  menuAccueilEnLigne();
  return true;
}
