// Leaving a solo game, and playing it again.
import { clearTimer } from "../../core/clocks.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { cleanupSpecialModes } from "../stand-ins.ts";
import { _supprimerGardesPartie } from "./guards.ts";

/** The clocks go on while the question stands. True when the game was left. */
export async function quitterPartieSolo(): Promise<boolean> {
  if (!(await showQuitConfirmModal())) {
    // The button that asked is no place to type an answer, and Enter would press it again.
    if (!IS_MOBILE_APP) document.querySelector<HTMLElement>("#answerInput, .verdict")?.focus({ preventScroll: true });
    return false;
  }
  page.enregistrerTempsPartieClassiqueParental?.();
  clearTimer();
  removeKeyHandler();
  _supprimerGardesPartie();
  cleanupSpecialModes();
  for (const field of LEFT_BEHIND) delete state[field];
  Object.assign(state, {
    _storyWorldId: null,
    _storyStageId: null,
    _storyMinPct: null,
    _storyBoss: false,
    _ascensionMode: false,
    _ascensionConcoursDone: false,
    _ascensionPalier: 0,
    _ascensionPalierQ: 0,
    _ascensionMaxLevel: 0,
  } satisfies Partial<GameState>);
  page.menuPrincipal?.();
  return true;
}

const LEFT_BEHIND = [
  "_retryMode",
  "_retryQueue",
  "_examConfig",
  "_currentLootId",
  "_shieldUsed",
  "_timeBonusActive",
  "_revealUsed",
] as const;

/** The same level, operation and style again, with as many questions as the style has. */
export function rejouerPartieSolo(): unknown {
  if (page.rejouerDevoirEnCours?.()) return true;
  const { style, _trainingMode, _trainingOp, _trainingTable } = state;
  if (_trainingMode) return page.lancerEntrainement?.(_trainingOp!, _trainingTable!, style!);
  return page.choisirStyle?.(style!);
}
