// The grand quests of a school in all phases, and the editor of its crest.

import type { Owner } from "./owner.ts";
import { visitSchool } from "./school-tab-screens.ts";

/** Hides everything else, because the picture starts at the top of the page and the quests are far below. */
function only(selector: string): void {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(`#app .school > :not(${selector}, :has(${selector})) { display: none !important; }`);
  document.adoptedStyleSheets.push(sheet);
}

const quests = (questPhase: 0 | 1 | 2 | 3, role: "master" | "member") => async (): Promise<void> => {
  await visitSchool({ questPhase, role, panels: ["quest-exhibition"] })();
  only("[data-academy-quests]");
};

export const schoolQuestScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "school-quest-gather": ["week", quests(0, "member")],
  "school-quest-vote": ["week", quests(1, "master")],
  "school-quest-build": ["week", quests(2, "member")],
  "school-quest-done": ["week", quests(3, "master")],
  "school-crest": [
    "week",
    async () => {
      await visitSchool({ panels: ["guild", "guildIdentity"] })();
      // The heading above these parts is the school's name.
      only(":is(.courtyard, .crest-editor)");
    },
  ],
};
