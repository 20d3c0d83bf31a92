const RETRY_MS = 1000;

export const isHomeShown = (): boolean => document.querySelector("#app [data-hub-role]") !== null;

/** Teachers and parents have a home of their own, where nobody waits for pupils' rewards and objectives. */
export const isPlayerHomeShown = (): boolean => document.querySelector("#app .hv2-welcome-modes") !== null;

const isAsking = () => document.querySelector("dialog[open], .quit-modal-overlay") !== null;

/**
 * A window that opens by itself waits for the home: it would stop a game's clock too late, or stand on a lesson's wall. Nor
 * does it cover a question that waits for its answer.
 */
export function whenAtHome(open: () => void, isThere = isHomeShown): void {
  if (isThere() && !isAsking()) open();
  else setTimeout(whenAtHome, RETRY_MS, open, isThere);
}
