// Around a solo game: leaving it, playing it again, whose it is, and wiping everything that was ever played.
import { clearTimer } from "../../core/clocks.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { t } from "../../core/legacy-text.ts";
import { removeKeyHandler } from "../../core/menu-keys.ts";
import { page } from "../../core/page.ts";
import { showQuitConfirmModal } from "../../core/quit-modal.ts";
import { runtimeUi } from "../../core/runtime-texts.ts";
import type { SavedData } from "../../core/saved-data-types.ts";
import { clearAppLocalData, loadData, saveData } from "../../core/storage.ts";
import { cleanupSpecialModes } from "../stand-ins.ts";
import { _supprimerGardesPartie } from "./guards.ts";

/** Whether the game still belongs to the player of this device. Nothing may be done for a game of somebody else. */
export function classicGameSessionOwned(data: Pick<SavedData, "profile"> = loadData()): boolean {
  const owner = state._classicOwner;
  const { playerId, accountToken } = data.profile;
  return !owner || (owner.playerId === (playerId || "") && owner.accountToken === (accountToken || ""));
}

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

export async function reinitialiserDonneesDepuisStats(): Promise<void> {
  if (!confirm(t("solomenu_stats_reset_confirm"))) return;
  if (page.confirmerEffacementDonneesParental && !(await page.confirmerEffacementDonneesParental())) return;
  // A record that nobody saved gets a new player at each read.
  if (!clearAppLocalData() || !saveData(loadData()))
    alert(runtimeUi("Les données de cet appareil n’ont pas pu être effacées entièrement. Réessaie."));
  page.menuStats?.();
}
