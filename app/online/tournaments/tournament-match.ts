// A pupil's match: a classic game with the same questions as the opponent's. Its score is sent once, however the game ends.

import { type Activity, endActivity, runningActivity } from "../../core/activity.ts";
import { isNiveau } from "../../core/catalogue/tables.ts";
import { clearTimer } from "../../core/clocks.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { currentOwner, type Owner } from "../../core/record/owner.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { watchScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { choisirStyle } from "../../game/play/start.ts";
import type { TournamentMatch, TournamentView } from "../../rules/replies/competition-replies.ts";
import { deliver } from "../client/deliver.ts";
import { askHere, isCurrentAccount, withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { enregistrerTempsPartieClassiqueParental } from "../family/book-minutes.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { noteClosedGame, whenPageIsLeft } from "../matches/closed-page.ts";
import { endOnTime } from "../matches/round-score.ts";
import { showOnlineToast } from "../online-toast.ts";
import { afficherBracketTournoi } from "./bracket.ts";
import { attribuerBadgesTournoi, awardTournamentBadges } from "./tournament-rewards.ts";
import { hasSubmitted, holds, tournamentText } from "./tournament-texts.ts";

declare module "../../core/page.ts" {
  interface Page {
    jouerMatchTournoi: (tournamentId: string) => Promise<boolean>;
  }
}

/**
 * The state of one match, shared by the normal end of the game, the quit button and the closing of
 * the page. These three ways meet here, so that they agree on one result.
 */
interface PlayedMatch {
  tournamentId: string;
  owner: Owner;
  /** The result that is sent, set at the end of the game. */
  result?: ReturnType<typeof currentResult>;
  /**
   * The promise of the one sending. It is unset until the score is submitted, and so it also tells
   * whether that has happened.
   */
  sent?: Promise<void>;
  /** Removes the listener for the closing of the page. */
  closing: AbortController;
}

/** Returns false when no game was started. The player has been told why. */
export async function jouerMatchTournoi(tournamentId: string): Promise<boolean> {
  // The play limit is checked before the request and again just before the start, because the
  // allowed time can run out while the server answers.
  if (!verifierAccesJeuParental()) return false;
  const { owner, isCurrent } = askHere();
  // The online home is drawn first and the message follows, so that it appears over the new
  // screen. The literal type false lets callers return the refusal directly.
  const refuse = (reason: string): false => {
    menuAccueilEnLigne();
    showOnlineToast(reason);
    return false;
  };
  let tournament: TournamentView;
  try {
    // The owner is read inside the function, so a repeated request uses the credentials that are
    // valid at that moment and not those from the first try.
    const ask = () => RoomClient.getTournament(ONLINE_SERVER_URL, tournamentId, currentOwner());
    ({ tournament } = await withReauthRetry(ask, owner));
  } catch (error) {
    // If the pupil has moved on in the meantime, the result is false without a message or a change
    // of screen.
    return isCurrent() && refuse(tournamentText("toast_load_failed", { err: appErrorUi(error) }));
  }
  if (!isCurrent()) return false;
  if (tournament?.status !== "active") return refuse(tournamentText("toast_inactive"));
  const { matches } = tournament.rounds[tournament.currentRound]!;
  // Just the current round is searched. A match counts as open until it is finished, even if this
  // player's score is already in, which is why hasSubmitted is asked separately below.
  const match = matches.find((entry) => entry.status !== "finished" && holds(entry, owner.playerId));
  if (!match) return refuse(tournamentText("toast_no_match"));
  if (hasSubmitted(match, owner.playerId)) return refuse(tournamentText("toast_already"));
  return verifierAccesJeuParental() && start(tournament, match, owner);
}

/**
 * Chooses the game, starts it with the questions of the match, and then sets up the two ways in
 * which it can end without the player: the time limit and the closing of the page. Both are set up
 * only after a successful start, so a refused start leaves no listener behind.
 */
function start(tournament: TournamentView, match: TournamentMatch, owner: Owner): boolean {
  const { id, niveau, shownLevel, operation, style } = tournament;
  const played: PlayedMatch = { tournamentId: id, owner, closing: new AbortController() };
  // A level that is not in the catalogue is replaced by "cm1" for the choice of the game, whereas
  // the round below keeps the tournament's own level.
  chooseGame(isNiveau(shownLevel) ? shownLevel : "cm1", operation || "melange");
  // The seed belongs to the match and not to the player, so both opponents get the same questions.
  const round = { id: `tournament:${id}:${match.matchId}`, seed: match.seedQuestions, level: niveau };
  const activity = matchActivity(played);
  if (!choisirStyle(style || "normal", { activity, round })) return false;
  // The time limit concerns this match alone: it no longer applies once another activity runs or
  // the score is being sent.
  endOnTime(() => runningActivity() === activity && !played.sent);
  // The last chance to send a score while the page closes. If the game had ended but its sending
  // was still under way, the stored result is repeated. Otherwise the score reached so far is
  // used, and the closed game is noted.
  const sendLast = () => {
    if (!isCurrentAccount(owner)) return;
    const result = played.result ?? currentResult();
    RoomClient.submitTournamentMatchBeacon(ONLINE_SERVER_URL, id, { ...owner, ...result });
    if (!played.result) noteClosedGame("sent");
  };
  // The signal removes this listener once the sending has settled, or when the activity is stopped
  // without a score. Otherwise a later closing of the page would send this match again.
  whenPageIsLeft(sendLast, played.closing.signal);
  return true;
}

function matchActivity(played: PlayedMatch): Activity {
  const activity: Activity = {
    name: "tournament",
    leave: () => abandonnerTournoi(played, activity),
    // A sending under way is returned and removes the page listener itself when it settles.
    // Without one the listener is removed at once.
    stop: () => played.sent ?? played.closing.abort(),
    game: {
      quitButton: { title: runtimeUi("Abandonner le match tournoi") },
      evenQuestions: true,
      submit: () => soumettreScoreTournoi(played),
      onwards: () => ({
        icon: "trophy",
        label: tournamentText("btn_view_bracket"),
        // Waits for the player's own score, so that the bracket contains it.
        open: async () => {
          // The wait can last up to three seconds, so the bracket opens only if the player is
          // still on the same screen afterwards.
          const stands = watchScreen();
          await isSent(played);
          if (stands()) await afficherBracketTournoi(played.tournamentId);
        },
      }),
    },
  };
  return activity;
}

/**
 * The accuracy is a whole percentage: 7 right answers of 9 give 77.8, rounded to 78. Without any
 * answer the divisor is 1, so the result is 0 and not NaN.
 */
function currentResult(): { score: number; accuracy: number } {
  const answers = state.resultats;
  const right = answers.filter(({ correct }) => correct).length;
  return { score: state.score || 0, accuracy: Math.round((100 * right) / (answers.length || 1)) };
}

/** Returns true when the player has left. */
async function abandonnerTournoi(played: PlayedMatch, activity: Activity): Promise<boolean> {
  const leaves = await showQuitConfirmModal({
    title: runtimeUi("Abandonner ce match de tournoi ?"),
    message: runtimeUi("Ton score actuel de {v0} {v0|point|points} sera envoyé et comptera pour ce match.", {
      v0: state.score || 0,
    }),
    warning: "",
    confirmLabel: runtimeUi("Abandonner"),
  });
  // The player goes on playing, so the focus returns to the answer field or the verdict, without
  // scrolling.
  if (!leaves) {
    document.querySelector<HTMLElement>("#answerInput, .verdict")?.focus({ preventScroll: true });
    return false;
  }
  // The time may have run out while the question was open.
  if (runningActivity() !== activity) return true;
  // The clock and the keys are stopped before the score is taken, so that neither can act on the
  // game while the sending is awaited.
  clearTimer();
  removeKeyHandler();
  enregistrerTempsPartieClassiqueParental();
  state._submittedFor = state.resultats;
  // The first element of the app serves as a mark of the current screen. If it is another one
  // after the wait, the player is already elsewhere and must not be taken to the online home.
  const view = document.querySelector("#app")?.firstElementChild;
  // This call must come before isSent, which reads the promise at once. With no promise set yet,
  // the race would be over immediately and nothing would be awaited.
  void soumettreScoreTournoi(played);
  await isSent(played);
  if (!isCurrentAccount(played.owner) || view !== document.querySelector("#app")?.firstElementChild) return false;
  state.activity = null;
  endActivity(activity);
  cleanupSpecialModes();
  menuAccueilEnLigne();
  return true;
}

/**
 * In milliseconds. When this time is up the player goes on, while the sending continues in the
 * background.
 */
const LONGEST_LOOK_MS = 3000;

/** Waits for the score, but only for a short time: without a network it is sent later. */
const isSent = ({ sent }: PlayedMatch) =>
  Promise.race([sent, new Promise((wake) => setTimeout(wake, LONGEST_LOOK_MS))]);

/**
 * May be called more than once, for example by the end of the time and by the quit button. The
 * first call fixes the result and starts the sending; later calls get the same promise. The
 * listener for the closing page is removed whether the sending succeeded or not.
 */
function soumettreScoreTournoi(played: PlayedMatch): Promise<void> {
  played.result ??= currentResult();
  played.sent ??= send(played, played.result).finally(() => played.closing.abort());
  return played.sent;
}

/**
 * Sends the fixed result and gives the badges that follow from the tournament in the reply. Errors
 * of the delivery are handled here, so callers can wait without catching them.
 */
async function send({ tournamentId, owner }: PlayedMatch, result: ReturnType<typeof currentResult>): Promise<void> {
  // Counted outside submit, so that the number survives from one try to the next.
  let tries = 0;
  const submit = async () => {
    const as = currentOwner();
    tries++;
    try {
      return await RoomClient.submitTournamentMatch(ONLINE_SERVER_URL, tournamentId, { ...as, ...result });
    } catch (error) {
      // An earlier request was counted, but its reply was lost.
      if (tries === 1 || (error as RoomRequestError).status !== 400) throw error;
      // Example: the first try breaks off and the second gets status 400. The tournament is then
      // loaded and used like a normal reply. A 400 on the very first try is a real refusal and is
      // passed on.
      return RoomClient.getTournament(ONLINE_SERVER_URL, tournamentId, as);
    }
  };
  try {
    // After a change of account the score is no longer wanted, and the error branch below then
    // ends without a badge or a message for the new pupil.
    const isWanted = () => isCurrentAccount(owner);
    const { tournament } = await deliver(() => withReauthRetry(submit, owner), { isWanted });
    attribuerBadgesTournoi(tournament, owner);
  } catch (error) {
    if (!isCurrentAccount(owner)) return;
    // The pupil has played, so the badge for taking part is given even though the score did not
    // arrive.
    awardTournamentBadges(["tournoi_participant"], owner);
    // The server has no score, so the match can be played again.
    showOnlineToast(`⚠️ ${tournamentText("error", { msg: appErrorUi(error) })}`);
  }
}

offer({ jouerMatchTournoi });
