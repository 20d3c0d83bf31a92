import { expect, test } from "vitest";
import { html, trusted } from "../../core/screen/markup.ts";
import type { HubProfile } from "../pages/hub-kit.ts";
import { appShellGameplay, sectionOfScreen } from "./shell-sections.ts";

test.each<
  [
    title: string,
    student: string | undefined,
    teacher: string | undefined,
    parent: string | undefined,
    adult: string | undefined,
  ]
>([
  ["Paramètres", "profile", "profile", "profile", "profile"],
  ["Mes badges", "home", "home", "home", "collection"],
  ["Les devoirs de CM1", "classroom", "classes", "homeworks", undefined],
  ["Ouvrir la salle", "classroom", "sessions", undefined, undefined],
  ["Ma progression", "progress", "progress", "follow", "progress"],
  ["Statistiques", undefined, undefined, undefined, undefined],
  ["<b data-x='profil'>Bonjour</b>", undefined, undefined, undefined, undefined],
])("a screen titled %s lies in the section of each profile", (title, ...expected) => {
  const roles: HubProfile[] = ["student", "teacher", "parent", "adult"];
  const clues = { title, heroBadge: "", content: "", navSection: "" };
  expect(roles.map((role) => sectionOfScreen(clues, role))).toEqual(expected);
});

test.each([
  ["collection", ["home", "profile", "profile", "collection"]],
  ["personalization", ["profile", "profile", "profile", "collection"]],
  ["family-progress", ["follow", "follow", "follow", "follow"]],
  ["classes", ["classes", "classes", "classes", "classes"]],
])("a screen that names the section %s lies where each profile has it", (navSection, expected) => {
  const roles: HubProfile[] = ["student", "teacher", "parent", "adult"];
  const clues = { title: "Paramètres", heroBadge: "", content: `<input id="answerInput">`, navSection };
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
