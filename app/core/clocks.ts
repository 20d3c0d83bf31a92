// The clocks of a game and the one waiting step of a screen.
import { live, state } from "./game-state.ts";
import { closeQuitConfirmModal } from "./screen/quit-modal.ts";

/** Stops both clocks of the game. A question whether to leave it is answered "stay". */
export function clearTimer(): void {
  if (state.timerId !== null) cancelAnimationFrame(state.timerId);
  if (state.contreMontreTimerId !== null) cancelAnimationFrame(state.contreMontreTimerId);
  state.timerId = null;
  state.contreMontreTimerId = null;
  closeQuitConfirmModal();
}

/** Screens that wait or poll keep their next step in `live.uiTimeoutId`, so the next screen ends it. */
export function clearUiTimeout(): void {
  if (live.uiTimeoutId !== null) clearTimeout(live.uiTimeoutId);
  live.uiTimeoutId = null;
}
