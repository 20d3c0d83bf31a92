// The clocks of a game, and the timer of the current screen.
import { live, state } from "./game-state.ts";
import { closeQuitConfirmModal } from "./screen/quit-modal.ts";

/** Stops both clocks of the game, and closes an open quit question as if the player had chosen to stay. */
export function clearTimer(): void {
  if (state.timerId !== null) cancelAnimationFrame(state.timerId);
  if (state.contreMontreTimerId !== null) cancelAnimationFrame(state.contreMontreTimerId);
  state.timerId = null;
  state.contreMontreTimerId = null;
  closeQuitConfirmModal();
}

/** Screens that wait or poll keep their timer in `live.uiTimeoutId`, so that the next screen can cancel it. */
export function clearUiTimeout(): void {
  if (live.uiTimeoutId !== null) clearTimeout(live.uiTimeoutId);
  live.uiTimeoutId = null;
}
