// Whoever opens the page finds what he reached elsewhere since. So the account is asked when somebody comes: at the start,
// after a long pause, and whenever the network opens.
import { whenComplete } from "../../core/later.ts";
import { offer, page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";

const PAUSE_MS = 30 * 60_000;

/** Milliseconds; 0 while the network is closed. */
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
