// Functions of higher areas that the games rely on, with a fallback while they are not loaded.
import { page } from "../core/page.ts";
import type { SavedProfile } from "../core/record/saved-data-types.ts";

/** Without the parental settings there is no limit, so playing is allowed. */
export const verifierAccesJeuParental = (): boolean => page.verifierAccesJeuParental?.() ?? true;

/** Without online play the player is in no classroom, so there is nothing to report. A failed report is ignored. */
export function sendRoomPresence(profile: SavedProfile, status: string, lastScore: number): void {
  page.sendRoomPresence?.(profile, status, { lastScore }).catch(() => {});
}
