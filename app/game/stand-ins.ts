// Neighbours that the games count on. Until their owner assigns `page.X`, each says what holds without it.
import { page } from "../core/page.ts";
import type { SavedProfile } from "../core/record/saved-data-types.ts";
import { stopVoiceAnswerCapture } from "../core/screen/voice.ts";

/** Allowed: without the parents' settings nobody has set a limit. */
export const verifierAccesJeuParental = (): boolean => page.verifierAccesJeuParental?.() ?? true;

/** Without the special modes only a microphone can still be running. */
export const cleanupSpecialModes = (): void =>
  page.cleanupSpecialModes ? page.cleanupSpecialModes() : stopVoiceAnswerCapture({ silent: true });

/** Nobody to tell: without online play the player is in no classroom. A report that fails changes nothing either. */
export function sendRoomPresence(profile: SavedProfile, status: string, lastScore: number): void {
  page.sendRoomPresence?.(profile, status, { lastScore }).catch(() => {});
}
