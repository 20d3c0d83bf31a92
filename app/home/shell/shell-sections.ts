// The sections of the navigation, and which of them a screen belongs to.
import type { UiIconName } from "../../core/look/icons.ts";
import type { ScreenClues } from "../../core/neighbours.ts";
import type { Markup } from "../../core/screen/markup.ts";
import type { HubProfile } from "../pages/hub-kit.ts";
import type { ShellText } from "./shell-texts.ts";

export type SectionId =
  "home" | "classroom" | "classes" | "sessions" | "progress" | "collection" | "homeworks" | "follow" | "profile";

export interface ShellSection {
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
function namedSection(name: string, role: HubProfile): string {
  const look = role === "adult" ? "collection" : "profile";
  const aliases: Readonly<Record<string, string>> = {
    collection: role === "student" ? "home" : look,
    personalization: look,
    training: "home",
    challenges: "home",
    online: "home",
    family: "home",
    "family-progress": "follow",
    settings: "profile",
  };
  return aliases[name] ?? name;
}

interface Rule {
  /** For this profile only. */
  role?: HubProfile;
  section: (role: HubProfile) => string;
  text: RegExp;
  content?: RegExp;
}

// Screens that name no section are told by their titles, as displayed. The first rule that holds decides.
const RULES: readonly Rule[] = [
  {
    section: () => "profile",
    text: /profil|profile|paramètre|settings|ajustes|personaliz|personnali|confidential|récupération|recuperaci|privacy|恢复|设置|个人资料/i,
    content: holding(
      "id",
      "musicVolume|studentAge|recoveryCode|parentPin|parentDailyLimit|nationality|profileNationality|profileGender|avatarPicker|backgroundPicker",
    ),
  },
  {
    section: (role) => (role === "adult" ? "collection" : "home"),
    text: /inventaire|collection|badge|cosméti|cosmeti|apparence|récompense|inventory|收藏/i,
  },
  {
    role: "teacher",
    section: () => "sessions",
    text: /salle|séance|session|room|课堂/,
    content: holding("id", "teacherRoomName"),
  },
  { role: "teacher", section: () => "classes", text: /class|évaluation|rapport|devoir|programme|tournoi|班级/ },
  { role: "parent", section: () => "homeworks", text: /devoir|homework|deberes|作业/i },
  { role: "parent", section: () => "follow", text: /suivi|progr|activité|compétence|calendar|calendrier|进度/ },
  {
    role: "student",
    section: () => "classroom",
    text: /classe|classroom|salle|room|devoir|homework|班级/,
    content: holding("id", "familyContent|quickClassroomCode|eleveWaitWarning"),
  },
  {
    section: () => "progress",
    text: /statisti|progr|classement|compétence|rapport hebdo|history|ranking|统计|进度/,
  },
];

/** The section that a screen belongs to, or undefined when nothing tells. */
export function sectionOfScreen(
  { title, heroBadge, content, navSection }: ScreenClues,
  role: HubProfile,
): string | undefined {
  if (navSection) return namedSection(navSection, role);
  if (GAME_ID.test(content) || GAME_CLASS.test(content)) return "home";
  const text = `${title} ${heroBadge}`.replace(/<[^>]*>/g, "");
  return RULES.find(
    (rule) => (!rule.role || rule.role === role) && (rule.text.test(text) || rule.content?.test(content)),
  )?.section(role);
}
