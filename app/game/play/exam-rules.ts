import { state } from "../../core/game-state.ts";

export const isExamMode = (): boolean => state.style === "examen";

/** The time per question in seconds. 0 means no limit. */
export function getExamTimeLimit(): number {
  const seconds = state._examConfig?.timePerQ ?? 10;
  return Number.isFinite(seconds) && seconds >= 0 ? seconds : 10;
}
