// The mode in which the page is used, and its label in the header of each screen.
import { t } from "../language/legacy-text.ts";
import type { SavedData } from "./saved-data-types.ts";
import { viewData } from "./storage.ts";

const MODE_KEYS = {
  teacher: "mode_teacher",
  classroom: "mode_classroom",
  solo: "mode_solo",
  online: "mode_online",
} as const;

export type ActiveMode = keyof typeof MODE_KEYS;

/**
 * `Object.hasOwn` rejects inherited names: with `in`, a stored "constructor" would pass as a mode
 * and have no label.
 */
const isMode = (value: unknown): value is ActiveMode => typeof value === "string" && Object.hasOwn(MODE_KEYS, value);

export function getActiveMode(data: Pick<SavedData, "settings"> = viewData()): ActiveMode {
  const { activeMode, activeRole, preferredMode } = data.settings;
  // An unknown stored mode, such as "expert", falls through to the role and the preference. A
  // preferred "online" or "teacher" gives "solo".
  if (isMode(activeMode)) return activeMode;
  if (activeRole === "teacher") return "teacher";
  return preferredMode === "classroom" ? "classroom" : "solo";
}

export const getModeUiInfo = (mode: ActiveMode = getActiveMode()): { label: string } => ({ label: t(MODE_KEYS[mode]) });
