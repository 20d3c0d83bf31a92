// What happens on a pupil's page when the teacher has ended the lesson: the field for the next code is shown.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { leaveClassChallenge } from "./class-challenge.ts";
import { forgetRoom } from "./room-memory.ts";

export const saysLessonIsOver = (error: unknown): boolean => (error as RoomRequestError | null)?.code === "lesson_over";

export const lessonIsOver = () => runtimeUi("La séance est terminée. Entre le code de la prochaine.");

/**
 * Leaves class mode after a lesson on the maker's server, and returns true if it did. In class mode the account is not
 * synchronised; without this, the teacher's table would show the pupil as absent until the next game elsewhere.
 */
export function leaveOnlineLesson(): boolean {
  const { profile, settings } = viewData();
  if (settings.activeMode !== "classroom" || profile.hostUrl !== ONLINE_SERVER_URL) return false;
  saveSettings({ activeMode: "solo" });
  return true;
}

export function leaveEndedLesson(): void {
  forgetRoom();
  leaveClassChallenge();
  saveProfile({ roomCode: "" });
  page.menuAccueilClasse?.({ notice: lessonIsOver() });
}
