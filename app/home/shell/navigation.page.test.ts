/*
 * Checks the navigation around the screens: which buttons a player gets, which one is marked, and
 * what a press does while an activity is running. The helper seat sets the player, offer supplies
 * the screens and returns the list of those opened, and render draws a screen with the navigation
 * around it. The tests of leaving compare that list with the calls of leave. A running activity
 * would outlive its test, so stopActivity runs after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Activity, startActivity, stopActivity } from "../../core/activity.ts";
import "../../core/screen/page-listeners.ts";
import { state } from "../../core/game-state.ts";
import { getAppShellActivityExit } from "../../core/screen/activity-exit.ts";
import { html } from "../../core/screen/markup.ts";
import { render, renderScreen, type ScreenKind } from "../../core/screen/screen.ts";
import { validerReponse } from "../../game/play/question-screen.ts";
import { choisirStyle } from "../../game/play/start.ts";
import "../../style.css";
import { offer, seat } from "../pages/home.fixture.ts";
import { navigateAppShell } from "./shell.ts";

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
});
afterEach(() => {
  stopActivity();
});

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const rail = () => all(".tfx-rail nav button").map((button) => button.textContent);
const current = () => all('[aria-current="page"]').map((button) => button.textContent);
const dialog = () => all(".quit-modal")[0];
const press = (selector: string) => all(selector)[0]!.click();
/**
 * Waits for one timer turn, so that pending promises continue and the question can appear before
 * the test looks for it.
 */
const settle = () => new Promise((done) => setTimeout(done));

test("after the first start, every screen has the navigation of the kind of player", () => {
  offer();
  seat({ settings: { onboardingCompleted: false } });
  render(html`<p>Bienvenue</p>`);
  expect(rail()).toEqual([]);

  seat({ settings: { lang: "zh", userType: "adulte" }, stats: { xp: 500 } });
  render(html`<p>7 × 8</p>`, { kind: "game" });
  expect(rail()).toEqual(["开始游戏", "进度", "收藏", "个人资料"]);
  expect(all(".tfx-player small")[0]!.textContent).toBe("成人 · 等级 7");

  // No teacher name is given here, so the pupil's name stands in for it. German has no column in
  // the navigation texts, which gives the French ones.
  seat({ settings: { userType: "enseignant", lang: "de", lanOnlyMode: true }, profile: { studentName: "<b>Mo</b>" } });
  renderScreen({ title: "Réglages", content: html`<i></i>`, navSection: "settings" });
  expect(rail()).toEqual(["Accueil", "Classes", "Séances", "Profil"]);
  expect(current()).toEqual(["Profil"]);
  expect(all(".tfx-player strong")[0]!.textContent).toBe("<b>Mo</b>");
  expect([all(".tfx-xp").length, all(".tfx-rail-foot span")[0]!.textContent]).toEqual([0, "Réseau local"]);
});

test("screens that are not available are not linked", () => {
  // Without these functions the class and the profile lose their buttons, and the player's name at
  // the top is plain text instead of a button.
  offer({ menuProfil: undefined, menuParametres: undefined, menuAccueilClasse: undefined });
  seat();
  render(html`<p>Accueil</p>`);
  expect(rail()).toEqual(["Jouer", "Progression"]);
  expect(all(".tfx-topbar button")).toEqual([]);
});

test("leaving a running game asks once, however often the player presses", async () => {
  const leave = vi.fn(() => true);
  const opened = offer();
  seat();
  render(html`<p>7 × 8</p>`, { kind: "game" });
  startActivity({ name: "match", leave, quitQuestion: () => ({ message: "Le match est perdu." }) });

  const first = navigateAppShell("progress");
  // The second press gets the promise of the first, and its own destination is dropped. A section
  // outside the player's list is refused before that, so it gets no promise.
  expect(navigateAppShell("profile")).toBe(first);
  expect(navigateAppShell("sessions"), "no section of a pupil").toBeUndefined();
  await settle();
  expect(dialog()!.textContent).toContain("Le match est perdu.");
  press(".quit-modal-cancel");
  await first;
  expect([leave.mock.calls.length, opened, dialog()]).toEqual([0, [], undefined]);

  // This works only if the cancelled attempt has cleared the waiting navigation.
  const second = navigateAppShell("profile");
  await settle();
  press(".quit-modal-confirm");
  await second;
  expect([leave.mock.calls.length, opened]).toEqual([1, ["menuProfil"]]);
});

test("on a phone the navigation is hidden during a game, unless it is the only way to leave", () => {
  offer({ choisirStyle });
  seat();
  // These tests run in a window of a phone's size.
  const height = () => all(".tfx-rail")[0]!.offsetHeight;
  Object.assign(state, { niveau: "cm1", operation: "multiplication" });
  choisirStyle("normal");
  expect(height()).toBe(0);
  choisirStyle("normal", { round: { id: "friend-challenge", seed: 7 } });
  expect(height()).toBeGreaterThanOrEqual(44);
  validerReponse();
  expect(height()).toBeGreaterThanOrEqual(44);
});

test("after a navigation has failed, the next one works", async () => {
  const opened = offer();
  seat();
  // The first attempt to leave fails and the second succeeds. The error must reach the caller, and
  // the waiting navigation must be cleared all the same.
  const leave = vi.fn().mockRejectedValueOnce(new Error("réseau")).mockResolvedValue(true);
  startActivity({ name: "duel", leave, lasting: true });
  await expect(navigateAppShell("profile")).rejects.toThrow("réseau");
  await navigateAppShell("profile");
  expect(opened).toEqual(["menuProfil"]);
});

const yes = async () => true;
const ask = () => ({});

// The last two values are what the exit reports: whether it wants a confirmation, and whether
// leaving succeeded. Both are undefined when there is no exit, as on a results screen, even with
// an activity running.
test.each<
  [what: string, kind: ScreenKind, runs: Partial<Activity> | null, asks: boolean | undefined, left: boolean | undefined]
>([
  ["no activity", "game", null, undefined, undefined],
  ["results", "results", {}, undefined, undefined],
  ["a game that asks by itself", "game", {}, false, true],
  ["a puzzle", "game", { quitQuestion: ask }, true, true],
  ["a game that refuses to end", "game", { leave: async () => false }, false, false],
  ["a fight that cannot be left", "game", { leave: () => undefined }, false, false],
  ["a lobby", "menu", { lasting: true, quitQuestion: ask }, false, true],
])("%s is left in its own way", async (_, kind, runs, asks, left) => {
  offer();
  render(html`<p>7 × 8</p>`, { kind });
  // A row names only what differs from an activity that agrees to leave.
  if (runs) startActivity({ name: "it", leave: yes, ...runs });
  const exit = getAppShellActivityExit();
  expect([exit?.confirm, await exit?.leave()]).toEqual([asks, left]);
});
