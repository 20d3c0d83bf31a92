const RETRY_MS = 1000;

/** A window that opens by itself waits until no question is on screen: its clock would run on underneath. */
export function whenNobodyPlays(open: () => void): void {
  if (document.body.dataset["tfxView"] === "game") setTimeout(whenNobodyPlays, RETRY_MS, open);
  else open();
}
