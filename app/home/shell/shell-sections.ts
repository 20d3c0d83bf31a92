// The sections of the navigation for each kind of user.
import type { UiIconName } from "../../core/look/icons.ts";
import type { NavSection } from "../../core/neighbours.ts";
import type { HubProfile } from "../pages/hub-kit.ts";
import type { ShellText } from "./shell-texts.ts";

/**
 * No player has all of these. SCREENS in the shell needs an entry for each, so a new id does not
 * compile without its screen.
 */
export type SectionId =
  "home" | "classroom" | "classes" | "sessions" | "progress" | "collection" | "homeworks" | "follow" | "profile";

interface ShellSection {
  id: SectionId;
  icon: UiIconName;
  label: ShellText;
}

const PROFILE: ShellSection = { id: "profile", icon: "profile", label: "profile" };
const PROGRESS: ShellSection = { id: "progress", icon: "chart", label: "progress" };
const PLAY: ShellSection = { id: "home", icon: "play", label: "play" };

/**
 * The order here is the order of the buttons. The same id can carry another label for another
 * role: "home" reads as play for a pupil and as family for a parent.
 */
const NAVIGATION: Readonly<Record<HubProfile, readonly ShellSection[]>> = {
  student: [PLAY, { id: "classroom", icon: "group", label: "classroom" }, PROGRESS, PROFILE],
  adult: [PLAY, PROGRESS, { id: "collection", icon: "cards", label: "collection" }, PROFILE],
  teacher: [
    { id: "home", icon: "chart", label: "home" },
    { id: "classes", icon: "group", label: "classes" },
    { id: "sessions", icon: "play", label: "sessions" },
    PROFILE,
  ],
  parent: [
    { id: "home", icon: "group", label: "family" },
    { id: "homeworks", icon: "cards", label: "homeworks" },
    { id: "follow", icon: "chart", label: "follow" },
    PROFILE,
  ],
};

export const getAppShellNavigation = (role: HubProfile): readonly ShellSection[] => NAVIGATION[role];

/** Finds the section of this player's navigation, which may lack the section with that name. */
export function inferAppShellSection(name: Exclude<NavSection, "">, role: HubProfile): SectionId {
  // Only adults have a collection section, so for the others the look of the player belongs to the
  // profile.
  const look = role === "adult" ? "collection" : "profile";
  switch (name) {
    case "collection":
      return role === "student" ? "home" : look;
    case "personalization":
      return look;
    case "family":
      return "home";
    case "family-progress":
      return "follow";
    case "settings":
      return "profile";
    default:
      // These names are section ids already and are returned even if the role's list lacks them.
      // No button is then marked.
      return name;
  }
}
