// Starts a synchronisation whenever a save has added a card, a badge or experience that was not synchronised yet.
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/** Most games synchronise right after saving, which makes this synchronisation unnecessary. */
const WAIT_MS = 1000;

let told = "";
let waiting: ReturnType<typeof setTimeout> | undefined;

function gainsOf({ profile, stats, badges }: Readonly<SavedData>): string {
  const { cards } = profile as { cards?: { collection?: Record<string, number> } };
  const copies = Object.values(cards?.collection ?? {}).reduce((sum, count) => sum + count, 0);
  return [profile.playerId, stats.xp, badges.length, copies].join();
}

/** Called when a synchronisation sends or receives the gains in `data`. */
export function tellGains(data: Readonly<SavedData>): void {
  told = gainsOf(data);
  clearTimeout(waiting);
}

export function noteGains(data: Readonly<SavedData>): void {
  if (gainsOf(data) === told) return;
  clearTimeout(waiting);
  waiting = setTimeout(() => page.syncAccountInBackground?.(), WAIT_MS);
}
