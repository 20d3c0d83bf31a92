import { type Activity, stopActivity } from "../../core/activity.ts";
import { page } from "../../core/page.ts";
import { stopVoiceAnswerCapture } from "../../core/screen/voice.ts";

/** Ends the running activity, because something else begins. `goesOn` is the activity that starts a game of its own. */
export function cleanupSpecialModes(goesOn?: Activity): void {
  stopActivity(goesOn);
  page.enregistrerTempsPartieClassiqueParental?.();
  page.nettoyerContexteDevoir?.();
  stopVoiceAnswerCapture({ silent: true });
}
