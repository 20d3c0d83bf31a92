import { expect, test } from "vitest";
import { html, trusted } from "../../core/screen/markup.ts";
import type { HubProfile } from "../pages/hub-kit.ts";
import { appShellGameplay, sectionOfScreen } from "./shell-sections.ts";

test.each([
  ["collection", ["home", "profile", "profile", "collection"]],
  ["personalization", ["profile", "profile", "profile", "collection"]],
  ["family-progress", ["follow", "follow", "follow", "follow"]],
  ["classes", ["classes", "classes", "classes", "classes"]],
  ["", ["home", "home", "home", "home"]],
] as const)("a screen that names the section %s lies where each profile has it", (navSection, expected) => {
  const roles: HubProfile[] = ["student", "teacher", "parent", "adult"];
  const clues = { content: `<input id="answerInput">`, navSection };
  expect(roles.map((role) => sectionOfScreen(clues, role))).toEqual(expected);
});

test.each([
  [`<input class="form-input" ID = 'answerInput'>`, true],
  [`<div class="animate-fade cm-grid">`, true],
  [`<div class="cm-grid-help">`, false],
  [`<label for="answerInput">`, false],
  [html`<p title="${`id="answerInput" class="game-shell"`}">${` id="answerInput" `}</p>`.markup, false],
])("%s is a game: %s", (markup, isGame) => {
  expect(appShellGameplay(trusted(markup))).toBe(isGame);
});
