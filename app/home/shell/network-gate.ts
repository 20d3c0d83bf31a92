// Checks after every save whether the page may send requests to the maker's server by itself, and starts or stops them.

import { whenComplete } from "../../core/later.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { checkReleaseNotice } from "../notices/release-notice.ts";
import { checkAppUpdate } from "../notices/updates.ts";

const FIRST_CHECK_MS = 5000;

let _publicNetworkActivityActive = false;

/** Called after the first screen was drawn. Before that, no request is sent, whatever is saved. */
export function watchNetworkPermission(): void {
  const refresh = () => whenComplete(refreshPublicNetworkActivity);
  window.addEventListener("tfx:settings-changed", refresh);
  setTimeout(refresh, FIRST_CHECK_MS);
}

/** The checks run once each time the permission is given, however many saves follow. */
function refreshPublicNetworkActivity(): void {
  const data = loadData();
  if (!canUsePublicInternet(data)) {
    _publicNetworkActivityActive = false;
    page.stopOnlineActivityPolling?.();
    page.stopHomeworkPolling?.();
    return;
  }
  // Called every time, because the first start may just have ended or another player may have taken over. Polling that is
  // already running continues.
  if (data.settings.onboardingCompleted) page.startHomeworkPolling?.();
  if (_publicNetworkActivityActive) return;
  _publicNetworkActivityActive = true;
  void checkAppUpdate();
  void checkReleaseNotice();
  page.startOnlineActivityPolling?.();
}
