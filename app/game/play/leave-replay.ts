// Leaving a solo game, and playing it again.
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

/** A classic game that is played for its own sake. */
export const soloGame: Activity = { name: "solo", leave: quitterPartieSolo };

/** The clocks go on while it is asked. True when the game was left. */
export async function quitterPartieSolo(): Promise<boolean> {
  if (!(await showQuitConfirmModal(isClockRunning() ? {} : { warning: "" }))) {
    // The button that asked is no place to type an answer, and Enter would press it again.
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

/** The same level, operation and style again. */
export function rejouerPartieSolo(): unknown {
  if (page.rejouerDevoirEnCours?.()) return true;
  const { replay } = gameRules();
  return replay ? replay() : page.choisirStyle?.(state.style!, lostChallenge());
}

/**
 * A player who has not beaten a friend's score may try again without typing the code: with the same questions, and as many
 * of them. Any other game has as many as its style.
 */
function lostChallenge(): GameStartOptions {
  const { sharedRoundId: id, sharedRoundSeed: seed, _challengeTarget: targetScore, score, totalQuestions } = state;
  if (!id || seed == null || !targetScore || score >= targetScore) return {};
  return { round: { id, seed, targetScore }, ...(totalQuestions && { totalQuestions }) };
}
