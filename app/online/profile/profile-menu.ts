// Opens the player's profile, which is one of three.

import { offerScreens } from "../../core/page.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import { viewData } from "../../core/record/storage.ts";
import { getHubProfile } from "../../home/pages/hub-kit.ts";
import { menuProfilClasse, menuProfilEnseignant } from "./class-profiles.ts";
import { menuProfilSolo } from "./solo-profile.ts";

/**
 * The role is checked before the mode. A teacher in solo mode still gets the teacher's profile,
 * and a parent in classroom mode gets the solo one.
 */
export function menuProfil(): void {
  const data = viewData();
  const role = getHubProfile(data);
  if (role === "teacher") menuProfilEnseignant();
  else if (role === "student" && getActiveMode(data) === "classroom") menuProfilClasse();
  else menuProfilSolo();
}

offerScreens({ menuProfil });
