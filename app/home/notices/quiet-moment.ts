const RETRY_MS = 1000;

/** A game's clock would run on underneath, and a question of the page could not be answered any more. */
const isBusy = () =>
  document.body.dataset["tfxView"] === "game" || document.querySelector("dialog[open], .quit-modal-overlay") !== null;

/** A window that opens by itself waits until nothing else wants the player's attention. */
export function whenNobodyPlays(open: () => void): void {
  if (isBusy()) setTimeout(whenNobodyPlays, RETRY_MS, open);
  else open();
}
