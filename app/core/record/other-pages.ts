// Several pages of the same browser run in separate processes and see each other's saves with a short delay. If two games end
// at the same moment, the later save overwrites the earlier one. The page that saved first notices this and merges both
// records.
import { DATA_KEY, hasLostSaves, joinLostSaves } from "./storage.ts";

/** How long a save needs until all other pages see it. */
const NEWS_MS = 60;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

async function joinInTurn(): Promise<void> {
  if (joinLostSaves()) await wait(NEWS_MS);
}

addEventListener("storage", async ({ key }) => {
  if (key !== DATA_KEY || !hasLostSaves()) return;
  try {
    // Only one page at a time may merge, otherwise they would overwrite each other again.
    await navigator.locks.request(DATA_KEY, joinInTurn);
  } catch {
    // `navigator.locks` does not exist on plain HTTP.
    await wait(Math.random() * 10 * NEWS_MS);
    await joinInTurn();
  }
});
