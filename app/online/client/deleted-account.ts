// An account that the server has deleted stays on this device as a tombstone beside the whole progress: nothing may bring
// it back by itself. Only another identity ends it.

import { loadData, saveData } from "../../core/record/storage.ts";
import { stopOnlineActivityPolling } from "../home/online-activity.ts";
import { stopHomeworkPolling } from "../homework/polling.ts";

/** Nothing when another player has taken the place. */
export function markRemoteAccountDeleted(playerId: string): void {
  const data = loadData();
  if (data.profile.playerId !== playerId) return;
  Object.assign(data.profile, {
    remoteAccountDeleted: true,
    roomCode: "",
    hostUrl: "",
    adminKey: "",
    isTeacherHost: false,
  });
  Object.assign(data.settings, { offlineMode: true, lanOnlyMode: false });
  saveData(data);
  stopOnlineActivityPolling();
  stopHomeworkPolling();
}
