// Synchronises when the player arrives: when the page opens, after a long pause, and when the network is allowed or available
// again. He then sees what he has earned on other devices.
import { whenComplete } from "../../core/later.ts";
import { offer, page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";

const PAUSE_MS = 30 * 60_000;

/** In milliseconds; 0 while the network is closed. */
let askedAt = 0;
let answered: Promise<unknown> = Promise.resolve();

function askForNews(): void {
  if (isOfflineMode() || !navigator.onLine) askedAt = 0;
  else if (!document.hidden && Math.abs(Date.now() - askedAt) > PAUSE_MS && viewData().settings.onboardingCompleted) {
    askedAt = Date.now();
    answered = new Promise((resolve) => whenComplete(() => resolve(page.syncAccountInBackground?.())));
  }
}

function hearOtherDevices(): Promise<unknown> {
  askForNews();
  return answered;
}

for (const event of ["load", "online", "offline", "tfx:settings-changed"])
  globalThis.addEventListener?.(event, askForNews);
globalThis.document?.addEventListener("visibilitychange", askForNews);

offer({ hearOtherDevices });
