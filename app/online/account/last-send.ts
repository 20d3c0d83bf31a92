// Before a player's record leaves this device, his account gets what stands only here: a lesson, homework that waited.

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

/** For a record that goes in any case: nobody gets an account by it, and no network holds it up for long. */
export async function sendWhatCanBeSent(): Promise<void> {
  if (hasHadAccount()) await inTime(sendAll()).catch(() => {});
}

offer({ sendWhatCanBeSent });
