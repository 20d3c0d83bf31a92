// Finished games that could not be saved. They are kept in memory: leaving them asks first, and the home screen has a button to
// save them.

import { type Activity, endActivity, startActivity } from "../../core/activity.ts";
import { type GameState, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { classicGameSessionOwned } from "../play/game-owner.ts";
import { askBeforeClosing } from "../play/guards.ts";
import { soloGame } from "../play/leave-replay.ts";

/** Oldest first. Games are identified by their list of answers. */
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

/** Stores a copy of the game state, because the next game overwrites it. */
export function keepUnsavedGame(): void {
  endActivity(state.activity ?? soloGame);
  startActivity(unsavedGame);
  waiting = [...othersWaiting(), { ...state }];
  window.addEventListener("beforeunload", askWhileWaiting);
}

/** Called when the current game was saved. */
export function forgetUnsavedGame(): void {
  endActivity(unsavedGame);
  waiting = othersWaiting();
}

const othersWaiting = () => waiting.filter(({ resultats }) => resultats !== state.resultats);

function askWhileWaiting(event: BeforeUnloadEvent): void {
  if (waiting.length) askBeforeClosing(event);
}

/** Returns a function that tries to save the player's latest unsaved game, or undefined if there is none. */
export function retryOfUnsavedGame(data: SavedData): (() => void) | undefined {
  const game = waiting.findLast(({ _classicOwner }) => classicGameSessionOwned(data, _classicOwner ?? null));
  if (!game) return;
  return () => {
    for (const name of Object.keys(state) as (keyof GameState)[]) if (!(name in game)) delete state[name];
    Object.assign(state, game);
    page.afficherResultats?.();
  };
}
