// Sends what only this device has stored, such as a lesson or homework, before a player's record is removed from it.

import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { hasHadAccount } from "../client/identity.ts";
import { inTime } from "../client/in-time.ts";
import { sendKeptHomework } from "../homework/sending.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";

/** The classroom mode stays on after a lesson and blocks the server that stores accounts. */
export function leaveClassroomMode(): void {
  if (viewData().settings.activeMode === "classroom") saveSettings({ activeMode: "solo" });
}

/** False when something could not be sent. */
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
