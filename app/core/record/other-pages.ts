// Browsers give each page a process of its own, which learns a moment late what the others have stored. Of two games that
// end at the same moment, the one saved first would be gone: the page that saved it notices, and joins both.
import { DATA_KEY, hasLostSaves, joinLostSaves } from "./storage.ts";

/** Until the other pages have seen a save. */
const NEWS_MS = 60;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

async function joinInTurn(): Promise<void> {
  if (joinLostSaves()) await wait(NEWS_MS);
}

addEventListener("storage", async ({ key }) => {
  if (key !== DATA_KEY || !hasLostSaves()) return;
  try {
    // One page after the other, or they would overwrite each other again.
    await navigator.locks.request(DATA_KEY, joinInTurn);
  } catch {
    // Pages without a safe connection have no locks.
    await wait(Math.random() * 10 * NEWS_MS);
    await joinInTurn();
  }
});
