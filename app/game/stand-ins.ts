// Neighbours that the games count on. Until their owner offers them, each says what holds without it.
import { page } from "../core/page.ts";
import type { SavedProfile } from "../core/record/saved-data-types.ts";

/** Allowed: without the parents' settings nobody has set a limit. */
export const verifierAccesJeuParental = (): boolean => page.verifierAccesJeuParental?.() ?? true;

/** Nobody to tell: without online play the player is in no classroom. A report that fails changes nothing either. */
export function sendRoomPresence(profile: SavedProfile, status: string, lastScore: number): void {
  page.sendRoomPresence?.(profile, status, { lastScore }).catch(() => {});
}
