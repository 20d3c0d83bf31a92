// Leaving what runs before something else opens. Each activity is left as its own quit button leaves it: it asks,
// submits, saves and tells the server what it has to.
import { live, state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { type QuitQuestion, showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { hubUi } from "../pages/hub-kit.ts";

export interface ActivityExit {
  /** Ask `confirmAppShellActivityExit` first: the activity itself does not. */
  confirm?: boolean;
  /** False when the player stayed or the activity refused. */
  leave: () => Promise<boolean>;
}

const stands = (selector: string): boolean => document.querySelector(selector) !== null;

/** Whether a game is on screen. Its results are not: they may be left at any time. */
export const appShellActiveGame = (): boolean =>
  !stands(".tfx-results, .tfx-play-results, .results-shell") &&
  stands(
    ".game-shell, .tfx-feedback, .tfx-game-screen, .cm-grid, #chainInput, #clmInput, #tourInput, #dpAnswerInput, #eq2InputX, #seqInput, #problemInput",
  );

/** An activity that is not there cannot be left: its routine is missing, and the player stays. */
const by = (quit: (() => unknown) | undefined): ActivityExit => ({ leave: async () => (await quit?.()) === true });

const isClassroomRound = (round: string | null) =>
  Boolean(round) && !/^(duel:|br:|permanent-salon$|friend-challenge$)/.test(round!);

/** How to leave the running activity; undefined when there is none. The first test that holds decides. */
export function getAppShellActivityExit(): ActivityExit | undefined {
  if (page._trachtenbergState?.()) return by(page.quitterTrachtenberg);
  if (page._academyState?.()) return by(page.quitterAcademieSavoirs);
  if (page._forgeState?.()) return by(page.quitterForge);
  if (page._conquestState?.()?.room) return by(page.quitterConquete);
  if (page.hasActiveActivityTutorial?.())
    return {
      leave: async () => {
        page.cleanupActivityTutorial?.();
        return true;
      },
    };

  const inGame = appShellActiveGame();
  if (state._coopMode || live.coopState?.code) return by(page.quitterCoop);
  if (state._duelMode || live.duelState) return by(page.abandonnerDuel);
  if (state._schoolWarMode) return by(page.abandonnerGuerreDesEcoles);
  if (live._classBattleMode) return by(page.abandonnerBatailleDeClasses);
  if (state._tournamentMode) return by(page.abandonnerTournoi);
  if (state._brMode || (live.brLobbyState as { id?: unknown } | null)?.id)
    return {
      confirm: inGame,
      leave: async () => {
        await page.quitterBR?.();
        return !state._brMode && !live.brLobbyState;
      },
    };
  if (state._salonMode || live.permanentRoomState)
    return {
      confirm: inGame,
      leave: async () => {
        await page.quitterSalonPermanent?.();
        return !state._salonMode && !live.permanentRoomState;
      },
    };
  if (!inGame) return;
  if (isClassroomRound(state.sharedRoundId))
    return {
      confirm: true,
      leave: async () => {
        if (!page.quitterSallePartagee) return false;
        await page.quitterSallePartagee();
        state.sharedRoundId = null;
        return true;
      },
    };
  if (stands(".game-shell, .tfx-feedback")) return by(page.quitterPartieSolo);
  // A short game or a puzzle earns nothing when it is left; whoever opens the next screen ends it.
  return { confirm: true, leave: async () => true };
}

export function confirmAppShellActivityExit(): Promise<boolean> {
  return showQuitConfirmModal(quitQuestion());
}

function quitQuestion(): QuitQuestion {
  const sudoku = page._sudokuState?.();
  if (sudoku && !sudoku._finished)
    return { message: hubUi("La reprise utilise la dernière sauvegarde de cette grille."), warning: "" };
  const fusion = page._fusionState?.();
  if (fusion && !fusion._finished)
    return {
      message:
        page.fusionQuitMessage?.(fusion) ??
        hubUi("Quitter terminera cette partie sans récompense. Tu pourras en lancer une nouvelle."),
      warning: "",
    };
  return {};
}

page.getAppShellActivityExit = getAppShellActivityExit;
page.confirmAppShellActivityExit = confirmAppShellActivityExit;
