import axe from "axe-core";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import "../../core/language/saved-language.ts";
import "../../home/area.ts";
import "../../style.css";
import "../../texts/area.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { enregistrerParametres, menuParametres } from "./settings.ts";

const before = { ...page };
const silent = { ...BGM };
const START = {
  ...{ rgpdConsent: true, langChosen: true, onboardingCompleted: true },
  ...{ offlineMode: false, lanOnlyMode: false, volume: 0.7, musicVolume: 0.3 },
};

const store = (settings: object = {}, profile: object = {}) =>
  localStorage.setItem("tallyfox_data", JSON.stringify({ profile, settings: { ...START, ...settings } }));
const settings = () => loadData().settings;
const field = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`)!;
const title = () => document.querySelector("h1")!.textContent!.trim();

function slide(id: string, value: number): void {
  field(id).value = String(value);
  field(id).dispatchEvent(new Event("input", { bubbles: true }));
}

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer" role="status"></div>';
});
afterEach(() => {
  for (const name of Object.keys(page)) delete page[name as keyof typeof page];
  Object.assign(page, before);
  Object.assign(BGM, silent);
});

const FORM = "Paramètres";
const HOME = "Bonjour !";
const CONSENT = "Bienvenue dans Tallyfox";
test.each([
  // What is stored, the age, the mode chosen, the screen after saving, the mode stored then.
  ["a child under 15 stays off the public server", { offlineMode: true }, 9, "online", FORM, [true, false]],
  [
    "so does whoever the parents keep off it",
    { parentBlockOnline: true, offlineMode: true },
    16,
    "online",
    FORM,
    [true, false],
  ],
  ["who was online before may save all else", { parentBlockOnline: true }, 16, "online", HOME, [false, false]],
  ["a child may join the class", { offlineMode: true }, 9, "lan", HOME, [false, true]],
  ["without consent it is asked for", { offlineMode: true, rgpdConsent: false }, 16, "online", CONSENT, [true, false]],
  ["so is the age", { offlineMode: true, onlineAgeConfirmed: false }, "", "online", CONSENT, [true, false]],
  ["an age of 15 answers that", { offlineMode: true, onlineAgeConfirmed: false }, 15, "online", HOME, [false, false]],
  ["old records were never asked", { offlineMode: true }, "", "online", HOME, [false, false]],
  ["offline wins over the local network", { offlineMode: true, lanOnlyMode: true }, "", undefined, HOME, [true, false]],
] as const)("%s", (_, stored, age, mode, screen, [offlineMode, lanOnlyMode]) => {
  store(stored, { age });
  menuParametres();
  slide("settingsVolume", 0);
  if (mode) field("connectionMode").value = mode;
  expect(enregistrerParametres()).toBe(screen === HOME);
  expect(title()).toContain(screen);
  // All is stored or nothing.
  expect(settings()).toMatchObject({ offlineMode, lanOnlyMode, volume: screen === HOME ? 0 : 0.7 });
});

test("whoever goes offline reads that he may come back, unless his age or his parents keep him there", () => {
  const told = (stored: object, age: number) => {
    store(stored, { age });
    menuParametres();
    field("connectionMode").value = "offline";
    enregistrerParametres();
    const message = document.querySelector("dialog")!;
    message.querySelector("button")!.click();
    return message.textContent!.includes("Tu peux repasser en ligne");
  };
  expect([told({}, 16), told({ lanOnlyMode: true }, 9), told({ parentBlockOnline: true }, 16)]).toEqual([
    true,
    false,
    false,
  ]);
});

test("the tick of the declaration opens the public server", () => {
  store({ offlineMode: true, onlineAgeConfirmed: false });
  menuParametres();
  const declaration = field("settingsOnlineAgeCheck").closest("label")!;
  expect(declaration.hidden).toBe(true);
  field("connectionMode").value = "online";
  field("connectionMode").dispatchEvent(new Event("change"));
  expect(declaration.hidden).toBe(false);
  field("settingsOnlineAgeCheck").click();
  expect(enregistrerParametres()).toBe(true);
  expect(settings()).toMatchObject({ offlineMode: false, onlineAgeConfirmed: true });
  menuParametres();
  expect(field("settingsOnlineAgeCheck")).toBeNull();
});

test("what does not fit into the storage stays on the form", () => {
  store({ offlineMode: true });
  menuParametres();
  slide("settingsMusicVolume", 85);
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  expect(enregistrerParametres()).toBe(false);
  full.mockRestore();
  expect([title(), field("settingsMusicVolume").value]).toEqual([FORM, "85"]);
  expect(document.querySelector("[role=alert]")!.textContent).toMatch(/sauvegarde .* a échoué/);
});

test("music follows the slider, also out of a cut, and leaving without saving brings the stored volume back", async () => {
  const music = { setVolume: vi.fn(), stop: vi.fn(), menu: vi.fn(), _audio: { muted: true } as HTMLAudioElement };
  Object.assign(BGM, music);
  store({ offlineMode: true });
  menuParametres();
  slide("settingsMusicVolume", 80);
  expect([music._audio.muted, music.setVolume.mock.lastCall, field("settingsMusicVolumeValue").textContent]).toEqual([
    false,
    [0.8],
    "80%",
  ]);
  slide("settingsMusicVolume", 0);
  expect(music.stop).toHaveBeenCalledExactlyOnceWith(true);
  menuChoixRole();
  await vi.waitFor(() => expect(music.setVolume).toHaveBeenLastCalledWith(0.3));
  expect(settings().musicVolume).toBe(0.3);
});

test("the boxes say which music plays: with none ticked it is all", () => {
  const all = ["primaire", "college", "lycee", "tous"];
  store({ bgmAudienceFilter: ["lycee"] });
  menuParametres();
  const boxes = [...document.querySelectorAll<HTMLInputElement>(".music-audiences input")];
  const ticked = () => boxes.filter(({ checked }) => checked).map(({ value }) => value);
  expect(ticked()).toEqual(["lycee"]);
  boxes[2]!.click();
  expect(ticked()).toEqual(all);
  boxes[0]!.click();
  expect(ticked()).toEqual(["college", "lycee", "tous"]);
});

test("every word changes with the language, and everybody can use the screen", async () => {
  store({ lang: "en", onlineAgeConfirmed: false });
  menuParametres({ notice: "<b>Done</b>" });
  for (const fold of document.querySelectorAll("details")) fold.open = true;
  const text = document.querySelector(".tfx-content")!.textContent!;
  expect(text).toContain("<b>Done</b>");
  await expect.poll(() => document.getElementById("sr-announcer")!.textContent).toBe("<b>Done</b>");
  expect(text.match(/[^.\n]*[éèàêçù][^.\n]*/gi) ?? []).toEqual([]);
  for (const animation of document.getAnimations()) animation.finish();
  const { violations } = await axe.run(document.body);
  expect(violations.map(({ id, nodes }) => `${id}: ${nodes[0]!.html}`)).toEqual([]);
});
