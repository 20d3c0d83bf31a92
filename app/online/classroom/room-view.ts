// The controls of a classroom room's ranking.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";

export interface RoomFilters {
  team: string;
  status: string;
  role: string;
}

export type TeacherView = "pilotage" | "live" | "results";

export interface RoomScreenOptions {
  teacherView?: TeacherView;
  notice?: string;
  /** The room as it was just read, so that it is not requested again. */
  roomData?: RoomView;
}

declare module "../../core/page.ts" {
  interface Page {
    // online
    menuClassementPartage: (options?: RoomScreenOptions) => unknown;
  }
}

const chosen = (id: string) => document.querySelector<HTMLSelectElement>(`select#${id}`)?.value || "all";

export const getRoomFilters = (): RoomFilters => ({
  team: chosen("roomFilterTeam"),
  status: chosen("roomFilterStatus"),
  role: chosen("roomFilterRole"),
});

export const appliquerFiltresSalle = (): unknown =>
  page.menuClassementPartage?.({
    notice: runtimeUi("🔎 Filtres appliqués."),
  });

/** The team names of a list that a teacher typed. */
export const parseTeamsInput = (value: string | null | undefined): string[] =>
  (value ?? "")
    // The Chinese comma and enumeration comma separate names too.
    .split(/[,，、]/)
    .map((name) => name.trim())
    .filter(Boolean);

/** The teacher's name as pupils read it. "Élève" is the name of every new profile, so it is not shown. */
export function getTeacherDisplayName(profile: { studentName?: string } = loadData().profile): string {
  const name = (profile.studentName ?? "").trim();
  return name && name !== "Élève" ? name : runtimeUi("Enseignant");
}
