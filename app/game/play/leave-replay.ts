// Leaves a solo game, or repeats it.
import { type Activity, endActivity } from "../../core/activity.ts";
import { clearTimer } from "../../core/clocks.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { freshGame, gameRules, state } from "../../core/game-state.ts";
import type { GameStartOptions } from "../../core/neighbours.ts";
import { page } from "../../core/page.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { cleanupSpecialModes } from "./clean-up.ts";
import { _supprimerGardesPartie } from "./guards.ts";
import { isClockRunning } from "./question-clocks.ts";

/** The activity of an ordinary classic game. */
export const soloGame: Activity = { name: "solo", leave: quitterPartieSolo };

/** The clocks continue while the question is open. Resolves to true if the player left the game. */
export async function quitterPartieSolo(): Promise<boolean> {
  if (!(await showQuitConfirmModal(isClockRunning() ? {} : { warning: "" }))) {
    // The focus must not stay on the quit button, because the next Enter would press it again.
    if (!IS_MOBILE_APP) document.querySelector<HTMLElement>("#answerInput, .verdict")?.focus({ preventScroll: true });
    return false;
  }
  clearTimer();
  removeKeyHandler();
  _supprimerGardesPartie();
  cleanupSpecialModes();
  endActivity(soloGame);
  Object.assign(state, freshGame());
  page.menuPrincipal?.();
  return true;
}

/** Starts a game with the same level, operation and style. */
export function rejouerPartieSolo(): unknown {
  if (page.rejouerDevoirEnCours?.()) return true;
  const { replay } = gameRules();
  return replay ? replay() : page.choisirStyle?.(state.style!, lostChallenge());
}

/**
 * A player who has not beaten a friend's score can try again without typing the code. The new game has the same questions and
 * the same number of them. All other games have the number of questions of their style.
 */
function lostChallenge(): GameStartOptions {
  const { sharedRoundId: id, sharedRoundSeed: seed, _challengeTarget: targetScore, score, totalQuestions } = state;
  if (!id || seed == null || !targetScore || score >= targetScore) return {};
  return { round: { id, seed, targetScore }, ...(totalQuestions && { totalQuestions }) };
}
