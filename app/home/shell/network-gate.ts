// Decides after every save whether the page may talk to the maker's server by itself, and starts or ends that talk.

import { whenComplete } from "../../core/later.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { checkReleaseNotice } from "../notices/release-notice.ts";
import { checkAppUpdate } from "../notices/updates.ts";

const FIRST_CHECK_MS = 5000;

/** The player whom the talk was started for; null while there is none. */
let startedFor: string | null = null;

/** Called once the first screen stands: nothing leaves before, whatever is saved on the way to it. */
export function watchNetworkPermission(): void {
  const refresh = () => whenComplete(refreshPublicNetworkActivity);
  window.addEventListener("tfx:settings-changed", refresh);
  setTimeout(refresh, FIRST_CHECK_MS);
}

/** The checks run once each time the permission comes; many saves in a row start nothing new. */
export function refreshPublicNetworkActivity(): void {
  const data = loadData();
  if (!canUsePublicInternet(data)) {
    startedFor = null;
    page.stopOnlineActivityPolling?.();
    page.stopHomeworkPolling?.();
    return;
  }
  const player = `${data.profile.playerId} ${Boolean(data.settings.onboardingCompleted)}`;
  if (player === startedFor) return;
  startedFor = player;
  void checkAppUpdate();
  void checkReleaseNotice();
  page.startOnlineActivityPolling?.();
  if (data.settings.onboardingCompleted) page.startHomeworkPolling?.();
}
