// The choice of how to use the page.
import { page } from "../../core/page.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";

const CONNECTED = ["online", "classroom", "schoolwar"];
const PREFERRED = ["solo", ...CONNECTED];

/** Stores the mode "solo", "online", "classroom", "schoolwar" or "teacher", and opens its first screen. */
export function choisirRoleDemarrage(mode = "solo"): void {
  const teaches = mode === "teacher";
  saveSettings({
    activeMode: mode,
    activeRole: teaches ? "teacher" : "student",
    preferredMode: PREFERRED.includes(mode) ? mode : "classroom",
    onboardingCompleted: true,
  });
  saveProfile({ isTeacherHost: teaches, ...(CONNECTED.includes(mode) && { classChallengeOptIn: true }) });
  if (mode === "schoolwar") page.menuGuerreDesEcoles?.();
  else page.menuPrincipal?.({});
}
