// When the server has deleted an account, this device keeps the progress and marks the profile, so that no request registers
// the account again. Only a new identity removes the mark.

import { loadData, saveData } from "../../core/record/storage.ts";
import { stopOnlineActivityPolling } from "../home/online-activity.ts";
import { stopHomeworkPolling } from "../homework/polling.ts";

/** Does nothing when another player uses this device by now. */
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
