const RETRY_MS = 1000;

export const isHomeShown = (): boolean => document.querySelector("#app [data-hub-role]") !== null;

/** A window that opens by itself waits for the home: it would stop a game's clock too late, or stand on a lesson's wall. */
export function whenAtHome(open: () => void): void {
  if (isHomeShown()) open();
  else setTimeout(whenAtHome, RETRY_MS, open);
}
