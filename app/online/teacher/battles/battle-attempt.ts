// One of a pupil's three daily attempts for his class: ten questions, whose score is sent once.
import type { Activity, AttemptReply } from "../../../core/activity.ts";
import { clearTimer } from "../../../core/clocks.ts";
import { chooseGame, state } from "../../../core/game-state.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { ensureDeviceId } from "../../../core/record/ids-dates.ts";
import { currentOwner, type Owner } from "../../../core/record/owner.ts";
import { viewData } from "../../../core/record/storage.ts";
import { removeKeyHandler } from "../../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../../core/screen/quit-modal.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import { choisirStyle } from "../../../game/play/start.ts";
import { attemptWords } from "../../../game/results/results-panels.ts";
import { menuPrincipal } from "../../../home/pages/main-menu.ts";
import { isCurrentAccount, withReauthRetry } from "../../client/reauth.ts";
import { RoomClient } from "../../client/room-client.ts";
import { sendAttempt } from "../../contests/score-sending.ts";
import { noteClosedGame, whenPageIsLeft } from "../../matches/closed-page.ts";
import { winBadges } from "../../matches/won-badges.ts";
import { gameOfTheme, levelPlayed } from "./day-themes.ts";

const CLASS_BATTLE_QUESTIONS = 10;

interface Attempt {
  battleId: string;
  classId: string;
  owner: Owner;
  /** Set when the score is sent, so that a closed page does not send it a second time. */
  submitted: boolean;
  /** Removes the listener that sends the score when the page is closed. */
  closing: AbortController;
}

export async function lancerEpreuveBatailleDeClasses(battleId: string, classId: string): Promise<void> {
  const owner = currentOwner();
  const home = () => menuPrincipal();
  const reply = await RoomClient.fetchMyClassBattles(ONLINE_SERVER_URL, owner.playerId).catch(() => null);
  if (!isCurrentAccount(owner)) return;
  // Checked first, because the battle may be over, or all attempts used on another device: the score would be refused.
  const battle = reply?.battles.find((entry) => entry.battleId === battleId);
  if (!reply || !battle?.attemptsLeft) return void home();
  const niveau = levelPlayed(viewData());
  const { operation, style } = gameOfTheme(reply.today?.id, niveau);
  chooseGame(niveau, operation);
  const attempt: Attempt = { battleId, classId, owner, submitted: false, closing: new AbortController() };
  const activity = attemptActivity(attempt);
  if (!choisirStyle(style, { totalQuestions: CLASS_BATTLE_QUESTIONS, activity })) return;
  whenPageIsLeft(() => sendAtClosing(attempt), attempt.closing.signal);
}

function sendAtClosing(attempt: Attempt): void {
  if (attempt.submitted || !isCurrentAccount(attempt.owner)) return;
  attempt.submitted = true;
  RoomClient.submitClassBattleScoreBeacon(ONLINE_SERVER_URL, scoreOf(attempt));
  noteClosedGame("sent");
}

function attemptActivity(attempt: Attempt): Activity {
  const home = () => menuPrincipal();
  const send = () => submit(attempt);
  return {
    name: "class-battle",
    async leave() {
      if (!(await confirmGivingUp())) return false;
      clearTimer();
      removeKeyHandler();
      const sent = send();
      // Without a network the score is sent later, so the page does not wait.
      const reply = navigator.onLine ? await sent : undefined;
      cleanupSpecialModes();
      state.activity = null;
      // On a phone, the panel of the battle is too far down the page to show the result.
      menuPrincipal(reply && { notice: `${reply.ok ? "✅" : "⚠️"} ${attemptWords("classes", reply)}` });
      return true;
    },
    stop: () => attempt.closing.abort(),
    game: {
      quitButton: { title: runtimeUi("Abandonner la Bataille de Classes") },
      reviewed: false,
      attempt: { competition: "classes", send, back: home },
    },
  };
}

/** The question's clock keeps running while the dialog is open. */
async function confirmGivingUp(): Promise<boolean> {
  const leaves = await showQuitConfirmModal({
    title: runtimeUi("Abandonner la Bataille de Classes ?"),
    message: runtimeUi(
      "Ton score actuel de {v0} {v0|point|points} sera envoyé et cette tentative sera comptée parmi tes 3 tentatives du jour.",
      { v0: state.score || 0 },
    ),
    warning: "",
    confirmLabel: runtimeUi("Abandonner"),
  });
  if (!leaves) document.querySelector<HTMLElement>("#answerInput, .verdict")?.focus({ preventScroll: true });
  return leaves;
}

function scoreOf({ battleId, classId }: Attempt) {
  const { playerId = "", accountToken = "", onlinePseudo, studentName } = viewData().profile;
  const playerName = onlinePseudo || studentName || "Joueur";
  const score = state.score || 0;
  return { battleId, classId, playerId, accountToken, playerName, score, deviceId: ensureDeviceId() };
}

/** Undefined when the score was sent before, or when the player has changed meanwhile. */
async function submit(attempt: Attempt): Promise<AttemptReply | undefined> {
  if (attempt.submitted) return;
  attempt.submitted = true;
  attempt.closing.abort();
  const payload = scoreOf(attempt);
  const answers = state.resultats;
  const isPerfect = answers.length >= CLASS_BATTLE_QUESTIONS && answers.every(({ correct }) => correct);
  try {
    const send = () => RoomClient.submitClassBattleScore(ONLINE_SERVER_URL, payload);
    const reply = await sendAttempt(attempt.owner, () => withReauthRetry(send, attempt.owner));
    winBadges(attempt.owner, badgesFor(reply.playerRank, isPerfect));
    return { ...reply, ok: true };
  } catch (error) {
    if (!isCurrentAccount(attempt.owner)) return;
    return { ok: false, error: (error as Error).message };
  }
}

const MEDALS = ["class_battle_or", "class_battle_argent", "class_battle_bronze"];

const badgesFor = (rank: number, isPerfect: boolean): string[] =>
  ["class_battle_premier", isPerfect && "class_battle_sans_faute", MEDALS[rank - 1]].filter((id) => !!id) as string[];
