// Decides after every save whether the page may talk to the maker's server by itself, and starts or ends that talk.

import { whenComplete } from "../../core/later.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { checkReleaseNotice } from "../notices/release-notice.ts";
import { checkAppUpdate } from "../notices/updates.ts";

const FIRST_CHECK_MS = 5000;

let _publicNetworkActivityActive = false;

/** Called once the first screen stands: nothing leaves before, whatever is saved on the way to it. */
export function watchNetworkPermission(): void {
  const refresh = () => whenComplete(refreshPublicNetworkActivity);
  window.addEventListener("tfx:settings-changed", refresh);
  setTimeout(refresh, FIRST_CHECK_MS);
}

/** The checks run once each time the permission comes; many saves in a row start nothing new. */
function refreshPublicNetworkActivity(): void {
  const data = loadData();
  if (!canUsePublicInternet(data)) {
    _publicNetworkActivityActive = false;
    page.stopOnlineActivityPolling?.();
    page.stopHomeworkPolling?.();
    return;
  }
  // Each time: the first start may just have ended, or another player taken the device. What runs already goes on.
  if (data.settings.onboardingCompleted) page.startHomeworkPolling?.();
  if (_publicNetworkActivityActive) return;
  _publicNetworkActivityActive = true;
  void checkAppUpdate();
  void checkReleaseNotice();
  page.startOnlineActivityPolling?.();
}
