// An attempt in the school war; a pupil has three a day. It is a classic game whose score is sent to the server, even when the
// pupil gives up.
import { type Activity, type AttemptReply, endActivity, runningActivity } from "../../core/activity.ts";
import { clearTimer } from "../../core/clocks.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import { currentOwner, type Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { renderSchoolWarStrip } from "../../game/play/match-strips.ts";
import { choisirStyle } from "../../game/play/start.ts";
import type { SchoolWarOverview, SchoolWarStanding } from "../../rules/replies/competition-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { enregistrerTempsPartieClassiqueParental } from "../family/book-minutes.ts";
import { noteClosedGame, whenPageIsLeft } from "../matches/closed-page.ts";
import { winBadges } from "../matches/won-badges.ts";
import { gameOfTheme, levelPlayed } from "../teacher/battles/day-themes.ts";
import { sendAttempt } from "./score-sending.ts";

/** The number of answers needed for the badge for an attempt without a mistake. */
const PERFECT = 10;

/** The pupil's attempts today, or none when the server does not know the pupil. */
export const attemptsOf = (standing: SchoolWarStanding | null) =>
  standing && "dailyAttempts" in standing ? standing : { dailyAttempts: 0, maxAttempts: 3, contribution: 0 };

export function attemptsLeft(standing: SchoolWarStanding | null): number {
  const { dailyAttempts, maxAttempts } = attemptsOf(standing);
  return Math.max(0, maxAttempts - dailyAttempts);
}

/** `back` opens the screen of the school war. If it is given a score that is being sent, the screen waits for it. */
export function startAttempt(
  { today, questions }: SchoolWarOverview,
  standing: SchoolWarStanding | null,
  back: (sent?: Promise<unknown>) => unknown,
): void {
  const owner = currentOwner();
  const { dailyAttempts, maxAttempts, contribution } = attemptsOf(standing);
  const level = levelPlayed(viewData());
  const { operation, style } = gameOfTheme(today.id, level);
  const closing = new AbortController();
  const submit = () => {
    closing.abort();
    return submitAttempt(owner, level);
  };
  const activity: Activity = {
    name: "school-war",
    async leave() {
      const isSure = await showQuitConfirmModal({
        title: runtimeUi("Abandonner ta Guerre des Écoles ?"),
        message: runtimeUi("Ton score actuel de {v0} {v0|point|points} sera envoyé et cette tentative sera comptée.", {
          v0: state.score,
        }),
        warning: runtimeUi("Il te restera {v1} {v1|tentative|tentatives} pour aujourd'hui.", {
          v1: Math.max(0, attemptsLeft(standing) - 1),
        }),
        confirmLabel: runtimeUi("Abandonner"),
      });
      if (!isSure) return false;
      // The time may have run out while the question was open.
      if (runningActivity() !== activity) return true;
      clearTimer();
      removeKeyHandler();
      enregistrerTempsPartieClassiqueParental();
      // The score of a game that ended but could not be saved was already sent.
      const sent = state._submittedFor === state.resultats ? undefined : submit();
      state._submittedFor = state.resultats;
      state.activity = null;
      endActivity(activity);
      back(sent);
      return true;
    },
    stop: () => closing.abort(),
    game: {
      quitButton: { title: runtimeUi("Abandonner la Guerre des Écoles") },
      above: () =>
        renderSchoolWarStrip({
          themeLabel: today.label,
          attemptsUsed: dailyAttempts,
          maxAttempts,
          bestToday: contribution,
          ...(standing?.registered && { rank: standing.rank, totalInCategory: standing.totalInCategory }),
        }),
      attempt: { competition: "schools", send: submit, back: () => back() },
    },
  };
  chooseGame(level, operation);
  if (!choisirStyle(style, { activity, totalQuestions: questions || 10 })) return;
  const sendLast = () => {
    RoomClient.submitSchoolWarScoreBeacon(ONLINE_SERVER_URL, scoreOf(owner, level));
    noteClosedGame("sent");
  };
  whenPageIsLeft(sendLast, closing.signal);
}

function scoreOf(owner: Owner, classe: string) {
  const { onlinePseudo, studentName, school = "" } = viewData().profile;
  const playerName = onlinePseudo || studentName || runtimeUi("Joueur");
  return { ...owner, playerName, school, classe, score: state.score, deviceId: ensureDeviceId() };
}

async function submitAttempt(owner: Owner, level: string): Promise<AttemptReply> {
  const payload = scoreOf(owner, level);
  const answers = state.resultats;
  const isPerfect = answers.length >= PERFECT && answers.every(({ correct }) => correct);
  try {
    const reply = await sendAttempt(owner, () => RoomClient.submitSchoolWarScore(ONLINE_SERVER_URL, payload));
    winBadges(owner, isPerfect ? ["school_war_premier", "school_war_sans_faute"] : ["school_war_premier"]);
    return { ...reply, ok: true };
  } catch (error) {
    return { ok: false, error: (error as Error).message };
  }
}
