// Finished games that the storage refused. They wait in memory: nobody leaves one without being asked, and the home
// offers to try again.

import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { classicGameSessionOwned } from "../play/game-owner.ts";
import { askBeforeClosing } from "../play/guards.ts";
import { soloGame } from "../play/leave-replay.ts";

/** The newest is the last one. Its answers tell one game from another. */
let waiting: readonly GameState[] = [];

const unsavedGame: Activity = {
  name: "unsaved",
  lasting: true,
  leave: () =>
    showQuitConfirmModal({
      title: runtimeUi("Quitter sans enregistrer ?"),
      message: runtimeUi(
        "Ce que tu viens de gagner n’est pas encore enregistré. Tu pourras réessayer depuis l’accueil, tant que l’application reste ouverte.",
      ),
      warning: "",
      cancelLabel: runtimeUi("Rester ici"),
    }),
};

/** The next game writes over the state, so it is kept as it is now. */
export function keepUnsavedGame(): void {
  endActivity(state.activity ?? soloGame);
  startActivity(unsavedGame);
  waiting = [...othersWaiting(), { ...state }];
  window.addEventListener("beforeunload", askWhileWaiting);
}

/** The game at hand is stored. */
export function forgetUnsavedGame(): void {
  endActivity(unsavedGame);
  waiting = othersWaiting();
}

const othersWaiting = () => waiting.filter(({ resultats }) => resultats !== state.resultats);

function askWhileWaiting(event: BeforeUnloadEvent): void {
  if (waiting.length) askBeforeClosing(event);
}

/** Tries to save the player's newest game that waits. Undefined when there is none. */
export function retryOfUnsavedGame(data: SavedData): (() => void) | undefined {
  const game = waiting.findLast(({ _classicOwner }) => classicGameSessionOwned(data, _classicOwner ?? null));
  if (!game) return;
  return () => {
    for (const name of Object.keys(state) as (keyof GameState)[]) if (!(name in game)) delete state[name];
    Object.assign(state, game);
    page.afficherResultats?.();
  };
}
