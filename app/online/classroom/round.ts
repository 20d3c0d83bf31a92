// A round that the whole room plays: the same questions in the same order, starting at the same second.

import { type Activity, endActivity, type GameRules, runningActivity } from "../../core/activity.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { hasGameClock } from "../../game/play/question-clocks.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { afficherResultats } from "../../game/results/ending.ts";
import type { RoomView, RoundSummary } from "../../rules/replies/room-replies.ts";
import { followRoom } from "../client/follow-room.ts";
import { renderAfterRound } from "./after-round.ts";
import { takeClassChallenge } from "./class-challenge.ts";
import { watchSleep } from "./long-absence.ts";
import { stayInRoom } from "./room-memory.ts";
import { sendRoomPresence } from "./room-reports.ts";
import { catchUpWithOthers, forgetProgress, keepProgress, restoreProgress } from "./round-progress.ts";
import { isRoundOver, roundToPlay } from "./round-state.ts";
import { noteServerTime, serverNow } from "./server-time.ts";

/**
 * The server stops waiting for a pupil who has sent nothing for 90 s. The answer says whether the round has ended meanwhile.
 */
const SIGN_OF_LIFE_MS = 5000;

type DescribedRound = Pick<RoundSummary, "shownLevel" | "operation" | "style">;

export const describeRound = ({ shownLevel, operation, style }: DescribedRound) =>
  [getLevelLabel(shownLevel), getOperationLabel(operation), getStyleLabel(style)].join(" • ");

const SOON_S = 30;
const told: { roundId: unknown } = { roundId: null };

/** Announces the approaching end of a timed round once, together with a question, for pupils who cannot see the clock. */
function tellOfEnd(): void {
  const n = Math.round((state.contreMontreFin - performance.now()) / 1000);
  if (!hasGameClock() || n > SOON_S || told.roundId === state.sharedRoundId) return;
  told.roundId = state.sharedRoundId;
  announce(runtimeUi("Il reste {n} {n|seconde|secondes}", { n }));
}

/** Every player gets the same questions, and a reloaded page continues with the next one. */
export const ROUND_RULES: GameRules = {
  evenQuestions: true,
  begin() {
    restoreProgress();
    keepProgress();
  },
  asked: tellOfEnd,
  answered: keepProgress,
  saved: forgetProgress,
};

const lesson: Activity = {
  name: "classroom-round",
  quitQuestion: () => ({
    title: runtimeUi("Quitter la manche ?"),
    message: runtimeUi("Ta classe continue. Tu peux revenir et reprendre où tu en es."),
    warning: "",
  }),
  leave() {
    nobodyWaits();
    leaveGame(lesson);
    page.menuAccueilClasse?.();
    return true;
  },
  stop: nobodyWaits,
  game: { ...ROUND_RULES, outcome: () => renderAfterRound(joinRound) },
};

/** An idle pupil stays in the room, but the class does not wait for the pupil's result. */
function nobodyWaits(): void {
  sendRoomPresence(loadData().profile, "idle").catch(() => {});
}

export function leaveGame(activity: Activity): void {
  endActivity(activity);
  state.activity = null;
  state.sharedRoundId = null;
}

/** Called when the class has ended its round: the answers so far count, and the pupil joins the next round. */
function endEarly(activity: Activity): void {
  if (state.resultats.length) afficherResultats();
  else {
    leaveGame(activity);
    page.menuAttenteEleve?.();
  }
}

/** Returns false when the game was refused. */
function startRoundLocally(round: RoundSummary, activity = lesson): boolean {
  const { id, seed, level, shownLevel, operation, style } = round;
  chooseGame(shownLevel, operation);
  if (!choisirStyle(style, { activity, round: { id, seed, level } })) {
    // The parents' limit has shown its own screen. The room must not wait for this player.
    activity.stop?.();
    endActivity(activity);
    return false;
  }
  reportWhilePlaying(activity, id);
  return true;
}

/** `roundId` is null in a game that the pupil plays alone. Such a game ends when the class starts a round. */
export function reportWhilePlaying(activity: Activity, roundId: string | null): void {
  const { profile } = loadData();
  const hasSlept = watchSleep();
  const isPlaying = () =>
    runningActivity() === activity && state.sharedRoundId === roundId && state._resultsPersisted !== true;
  followRoom({
    ask: () => {
      const status = roundId ? "playing_round" : "playing";
      return sendRoomPresence(profile, status, { lastScore: state.score, sharedRoundId: roundId });
    },
    hear(room) {
      if (room && roundId) {
        noteServerTime(room);
        catchUpWithOthers();
      }
      // A private room among friends waits for all its players.
      if (!room || (roundId && activity !== lesson)) return;
      takeClassChallenge(room);
      stayInRoom();
      if (roundId ? isRoundOver(room, roundId) : roundToPlay(room, profile.playerId)) endEarly(activity);
    },
    isWanted() {
      if (isPlaying() && hasSlept() && activity === lesson) lesson.leave();
      return isPlaying();
    },
    askEveryMs: SIGN_OF_LIFE_MS,
  });
}

/** Counts down to the start, then starts the game. `room` is the server's latest answer, which tells its time. */
export function joinRound(room: RoomView, round: RoundSummary, activity = lesson): void {
  noteServerTime(room);
  const left = () => Date.parse(round.startsAt) - serverNow();
  if (left() <= 0) return void startRoundLocally(round, activity);
  const secondsLeft = () => Math.max(1, Math.ceil(left() / 1000));
  renderScreen({
    title: renderUiLabel(t("sync_round_title")),
    subtitle: t("sync_round_subtitle"),
    heroBadge: runtimeUi("Départ commun"),
    navSection: activity === lesson ? "classroom" : "",
    backAction: activity.leave,
    content: html`<section class="class-countdown"><h2>${round.title}</h2><p>${describeRound(round)}</p>
<strong class="num" id="classCountdown" role="timer">${secondsLeft()}</strong></section>`,
  });
  const clock = document.getElementById("classCountdown")!;
  announce(sentences(round.title, runtimeUi("Départ dans {n} {n|seconde|secondes}", { n: secondsLeft() })));
  const { playerId } = loadData().profile;
  const tick = () => {
    if (!clock.isConnected || loadData().profile.playerId !== playerId) return;
    const wait = left();
    if (wait <= 0) return void startRoundLocally(round, activity);
    redraw(clock, html`${secondsLeft()}`);
    setTimeout(tick, wait % 1000 || 1000);
  };
  tick();
}
