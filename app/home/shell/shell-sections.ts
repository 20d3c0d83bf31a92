// The sections of the navigation, and which of them a screen belongs to.
import type { UiIconName } from "../../core/look/icons.ts";
import type { NavSection, ScreenClues } from "../../core/neighbours.ts";
import type { Markup } from "../../core/screen/markup.ts";
import type { HubProfile } from "../pages/hub-kit.ts";
import type { ShellText } from "./shell-texts.ts";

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

/** An element whose attribute holds one of the words. Escaped text has no quotes, so it never looks like one. */
const holding = (attribute: string, words: string) =>
  new RegExp(
    `\\s${attribute}\\s*=\\s*(?:"(?:[^"]*\\s)?(?:${words})(?:\\s[^"]*)?"|'(?:[^']*\\s)?(?:${words})(?:\\s[^']*)?')`,
    "i",
  );

const GAME_ID = holding(
  "id",
  "answerInput|chainInput|clmInput|tourInput|dpAnswerInput|eq2InputX|eq2InputY|seqInput|problemInput",
);
const GAME_CLASS = holding(
  "class",
  "game-shell|cm-grid|tfx-game-screen|tfx-feedback|tfx-results|results-shell|tfx-play-game|tfx-play-results",
);

/** Looks at what a game is made of, never at titles: many games have the head of a menu. */
export const appShellGameplay = ({ markup }: Markup): boolean => GAME_ID.test(markup) || GAME_CLASS.test(markup);

/** Older names of sections, and sections that some navigation does not have. */
function namedSection(name: Exclude<NavSection, "">, role: HubProfile): SectionId {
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
      return name;
  }
}

/** The section that a screen belongs to, or undefined when it leaves the player where he was. */
export function sectionOfScreen({ content, navSection }: ScreenClues, role: HubProfile): SectionId | undefined {
  if (navSection) return namedSection(navSection, role);
  return GAME_ID.test(content) || GAME_CLASS.test(content) ? "home" : undefined;
}
