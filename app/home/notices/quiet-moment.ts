const RETRY_MS = 1000;

export const isHomeShown = (): boolean => document.querySelector("#app [data-hub-role]") !== null;

/** False on the home screens of teachers and parents, who get no rewards and objectives for pupils. */
export const isPlayerHomeShown = (): boolean => document.querySelector("#app .hv2-welcome-modes") !== null;

const isAsking = () => document.querySelector("dialog[open], .quit-modal-overlay") !== null;

/**
 * Opens a dialog as soon as the home screen is shown. During a game the clock would continue behind it, and during a lesson it
 * would appear on the projector. The dialog does not cover another one that is waiting for an answer.
 */
export function whenAtHome(open: () => void, isThere = isHomeShown): void {
  if (isThere() && !isAsking()) open();
  else setTimeout(whenAtHome, RETRY_MS, open, isThere);
}
