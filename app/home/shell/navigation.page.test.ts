import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { live, state } from "../../core/game-state.ts";
import "../../core/screen/page-listeners.ts";
import type { Page } from "../../core/page.ts";
import { html } from "../../core/screen/markup.ts";
import { render, renderScreen } from "../../core/screen/screen.ts";
import { offer, seat } from "../pages/home.fixture.ts";
import { getAppShellActivityExit } from "./activity-exit.ts";
import { navigateAppShell } from "./shell.ts";

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main>';
});
afterEach(() => {
  Object.assign(state, { _duelMode: false, _brMode: false, _coopMode: false, sharedRoundId: null });
  Object.assign(live, { brLobbyState: null, duelState: null });
});

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
const rail = () => all(".tfx-rail nav button").map((button) => button.textContent);
const current = () => all('[aria-current="page"]').map((button) => button.textContent);
const dialog = () => all(".quit-modal")[0];
const press = (selector: string) => all(selector)[0]!.click();
const settle = () => new Promise((done) => setTimeout(done));

test("the navigation stands around every screen once the first start is over, for each kind of player", () => {
  offer();
  seat({ settings: { onboardingCompleted: false } });
  render(html`<p>Bienvenue</p>`);
  expect(rail()).toEqual([]);

  seat({ settings: { lang: "zh", userType: "adulte" }, stats: { xp: 500 } });
  render(html`<input id="answerInput">`);
  expect(rail()).toEqual(["开始游戏", "进度", "收藏", "个人资料"]);
  expect(all(".tfx-player small")[0]!.textContent).toBe("成人 · 等级 7");

  seat({ settings: { userType: "enseignant", lang: "de", lanOnlyMode: true }, profile: { studentName: "<b>Mo</b>" } });
  renderScreen({ title: "Réglages", content: html`<i></i>`, navSection: "settings" });
  expect(rail()).toEqual(["Accueil", "Classes", "Séances", "Profil"]);
  expect(current()).toEqual(["Profil"]);
  expect(all(".tfx-player strong")[0]!.textContent).toBe("<b>Mo</b>");
  expect([all(".tfx-xp").length, all(".tfx-rail-foot span")[0]!.textContent]).toEqual([0, "Réseau local"]);
});

test("what is not there has no way to it", () => {
  offer({ menuProfil: undefined, menuParametres: undefined, menuAccueilClasse: undefined });
  seat();
  render(html`<p>Accueil</p>`);
  expect(rail()).toEqual(["Jouer", "Progression"]);
  expect(all(".tfx-topbar button")).toEqual([]);
});

test("a running game is asked about once, however often the player presses", async () => {
  const quitterBR = vi.fn(() => {
    state._brMode = false;
    live.brLobbyState = null;
  });
  const opened = offer({ quitterBR });
  seat();
  render(html`<section class="game-shell"></section>`);
  state._brMode = true;

  const first = navigateAppShell("progress");
  expect(navigateAppShell("profile")).toBe(first);
  expect(navigateAppShell("sessions"), "no section of a pupil").toBeUndefined();
  await settle();
  press(".quit-modal-cancel");
  await first;
  expect([quitterBR.mock.calls.length, opened, dialog()]).toEqual([0, [], undefined]);

  const second = navigateAppShell("progress");
  await settle();
  press(".quit-modal-confirm");
  await second;
  expect([quitterBR.mock.calls.length, opened]).toEqual([1, ["menuStats"]]);
});

test("a navigation that fails does not block the next one", async () => {
  const opened = offer({ abandonnerDuel: vi.fn().mockRejectedValueOnce(new Error("réseau")).mockResolvedValue(true) });
  seat();
  state._duelMode = true;
  await expect(navigateAppShell("profile")).rejects.toThrow("réseau");
  await navigateAppShell("profile");
  expect(opened).toEqual(["menuProfil"]);
});

const GAME = html`<section class="game-shell"></section>`;
const PUZZLE = html`<section class="tfx-game-screen"></section>`;
const RESULTS = html`<section class="game-shell tfx-results"></section>`;
const yes = async () => true;

test.each<
  [
    what: string,
    screen: typeof GAME,
    set: () => void,
    offered: Partial<Page>,
    asks: boolean | undefined,
    left: boolean | undefined,
  ]
>([
  ["results", RESULTS, () => {}, {}, undefined, undefined],
  ["a classic game", GAME, () => {}, { quitterPartieSolo: yes }, undefined, true],
  [
    "a friend's challenge",
    GAME,
    () => {
      state.sharedRoundId = "friend-challenge";
    },
    { quitterPartieSolo: async () => false },
    undefined,
    false,
  ],
  [
    "a classroom round",
    GAME,
    () => {
      state.sharedRoundId = "round_0a1b2c3d";
    },
    { quitterSallePartagee: yes },
    true,
    true,
  ],
  ["a puzzle", PUZZLE, () => {}, {}, true, true],
  [
    "a lobby",
    RESULTS,
    () => {
      live.brLobbyState = { id: "l" };
    },
    {
      quitterBR: () => {
        live.brLobbyState = null;
      },
    },
    false,
    true,
  ],
  [
    "a lobby that holds on",
    RESULTS,
    () => {
      live.brLobbyState = { id: "l" };
    },
    { quitterBR: yes },
    false,
    false,
  ],
  [
    "a fight that nobody can leave",
    GAME,
    () => {
      state._coopMode = true;
    },
    { quitterPartieSolo: yes },
    undefined,
    false,
  ],
  [
    "the forge before all else",
    GAME,
    () => {
      state._coopMode = true;
    },
    { _forgeState: () => ({}), quitterForge: yes, quitterCoop: async () => false },
    undefined,
    true,
  ],
])("%s is left in its own way", async (_, screen, set, offered, asks, left) => {
  offer(offered);
  render(screen);
  set();
  const exit = getAppShellActivityExit();
  expect([exit?.confirm, await exit?.leave()]).toEqual([asks, left]);
});
