// Decides after every save whether the page may talk to the maker's server by itself, and starts or ends that talk.
import { canUsePublicInternet } from "../core/network-policy.ts";
import { page } from "../core/page.ts";
import { loadData } from "../core/storage.ts";
import { checkReleaseNotice } from "./release-notice.ts";
import { checkAppUpdate } from "./updates.ts";

const FIRST_CHECK_MS = 5000;

let _publicNetworkActivityActive = false;

/** Called once the first screen stands: nothing leaves before, whatever is saved on the way to it. */
export function watchNetworkPermission(): void {
  window.addEventListener("tfx:settings-changed", refreshPublicNetworkActivity);
  setTimeout(refreshPublicNetworkActivity, FIRST_CHECK_MS);
}

/** The checks run once each time the permission comes; many saves in a row start nothing new. */
export function refreshPublicNetworkActivity(): void {
  const data = loadData();
  if (!canUsePublicInternet(data)) {
    _publicNetworkActivityActive = false;
    page.stopOnlineActivityPolling?.();
    page.stopHomeworkPolling?.();
    return;
  }
  if (_publicNetworkActivityActive) return;
  _publicNetworkActivityActive = true;
  void checkAppUpdate();
  void checkReleaseNotice();
  page.startOnlineActivityPolling?.();
  if (data.settings.onboardingCompleted) page.startHomeworkPolling?.();
}
