// Before a player's record is removed from this device, his account gets what only this device holds, such as a lesson or homework
// that could not be sent.

import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { hasHadAccount } from "../client/identity.ts";
import { inTime } from "../client/in-time.ts";
import { sendKeptHomework } from "../homework/sending.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";

/** The mode of a lesson stays on after the lesson, and closes the account's server. */
export function leaveClassroomMode(): void {
  if (viewData().settings.activeMode === "classroom") saveSettings({ activeMode: "solo" });
}

/** False when some of it did not arrive. */
export async function sendAll(): Promise<boolean> {
  const { profile } = viewData();
  leaveClassroomMode();
  const isSaved = await syncAccountInBackground();
  return (await sendKeptHomework(profile.playerId)) && isSaved;
}

/** For a record that is removed in any case. It creates no account, and a slow network delays it by some seconds at most. */
export async function sendWhatCanBeSent(): Promise<void> {
  if (hasHadAccount()) await inTime(sendAll()).catch(() => {});
}

offer({ sendWhatCanBeSent });
