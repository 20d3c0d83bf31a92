// The teacher has ended the lesson: its pupils stand before the field for the next code.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { saveProfile } from "../../core/record/writers.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { leaveClassChallenge } from "./class-challenge.ts";
import { forgetRoom } from "./room-memory.ts";

export const saysLessonIsOver = (error: unknown): boolean => (error as RoomRequestError | null)?.code === "lesson_over";

export const lessonIsOver = () => runtimeUi("La séance est terminée. Entre le code de la prochaine.");

export function leaveEndedLesson(): void {
  forgetRoom();
  leaveClassChallenge();
  saveProfile({ roomCode: "" });
  page.menuAccueilClasse?.({ notice: lessonIsOver() });
}
