/*
 * Drives the real settings form: a test writes a record to localStorage, opens the form with
 * menuParametres, changes fields as a player would and, in most cases, saves with
 * enregistrerParametres. It then checks the screen title, the messages and the stored settings.
 * The imports without names are needed for their side effects, such as listeners and styles.
 * `page` and `BGM` are shared by the tests, so their first state is copied on loading and put back
 * after each one.
 */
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

/**
 * Writes the record straight into the storage, which allows states that the form itself would
 * refuse, such as online mode despite a block by the parents. The whole record is replaced, so a
 * second call keeps nothing of the first.
 */
const store = (settings: object = {}, profile: object = {}) =>
  localStorage.setItem("tallyfox_data", JSON.stringify({ profile, settings: { ...START, ...settings } }));
const settings = () => loadData().settings;
const field = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`)!;
const title = () => document.querySelector("h1")!.textContent!.trim();

function slide(id: string, value: number): void {
  // Setting a value from a script fires no event, so the input event is sent by hand. It bubbles
  // in order to reach listeners on parent elements too.
  field(id).value = String(value);
  field(id).dispatchEvent(new Event("input", { bubbles: true }));
}

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer" role="status"></div>';
});
afterEach(() => {
  // Object.assign can overwrite entries but not remove them, so whatever a test has added is
  // deleted first.
  for (const name of Object.keys(page)) delete page[name as keyof typeof page];
  Object.assign(page, before);
  Object.assign(BGM, silent);
});

const FORM = "Paramètres";
const HOME = "Bonjour !";
const CONSENT = "Bienvenue dans Tallyfox";
// The expected screen also decides the other results: only HOME goes with a return value of true
// and a saved volume of 0. A child of 9 who selects "online" stays on the form, gets false, and
// keeps the stored 0.7.
test.each([
  // Name, saved settings, age, selected mode, screen after saving, then the saved `offlineMode` and `lanOnlyMode`.
  ["a child under 15 stays off the public server", { offlineMode: true }, 9, "online", FORM, [true, false]],
  [
    "a player whose parents block the public server stays off it",
    { parentBlockOnline: true, offlineMode: true },
    16,
    "online",
    FORM,
    [true, false],
  ],
  [
    "if the online mode was saved before, the other settings can be saved",
    { parentBlockOnline: true },
    16,
    "online",
    HOME,
    [false, false],
  ],
  ["a child may join the class", { offlineMode: true }, 9, "lan", HOME, [false, true]],
  [
    "without consent, the player is asked for it",
    { offlineMode: true, rgpdConsent: false },
    16,
    "online",
    CONSENT,
    [true, false],
  ],
  [
    "without an age, the player is asked for it",
    { offlineMode: true, onlineAgeConfirmed: false },
    "",
    "online",
    CONSENT,
    [true, false],
  ],
  [
    "an age of 15 needs no further declaration",
    { offlineMode: true, onlineAgeConfirmed: false },
    15,
    "online",
    HOME,
    [false, false],
  ],
  ["a record without an age answer may go online", { offlineMode: true }, "", "online", HOME, [false, false]],
  ["offline wins over the local network", { offlineMode: true, lanOnlyMode: true }, "", undefined, HOME, [true, false]],
] as const)("%s", (_, stored, age, mode, screen, [offlineMode, lanOnlyMode]) => {
  store(stored, { age });
  menuParametres();
  // The volume serves as a probe for whether the form was saved. Zero also shows that a falsy
  // value is stored and not replaced by a default.
  slide("settingsVolume", 0);
  // Without a mode in the row, the form is saved with the mode it selected itself from the stored
  // settings.
  if (mode) field("connectionMode").value = mode;
  expect(enregistrerParametres()).toBe(screen === HOME);
  expect(title()).toContain(screen);
  // If the form is refused, nothing of it is saved.
  expect(settings()).toMatchObject({ offlineMode, lanOnlyMode, volume: screen === HOME ? 0 : 0.7 });
});

test("going offline shows that the player can return, unless his age or his parents forbid it", () => {
  const told = (stored: object, age: number) => {
    store(stored, { age });
    menuParametres();
    field("connectionMode").value = "offline";
    enregistrerParametres();
    const message = document.querySelector("dialog")!;
    // The dialog is closed so that the next run does not find this one and read the wrong message.
    message.querySelector("button")!.click();
    return message.textContent!.includes("Tu peux repasser en ligne");
  };
  expect([told({}, 16), told({ lanOnlyMode: true }, 9), told({ parentBlockOnline: true }, 16)]).toEqual([
    true,
    false,
    false,
  ]);
});

test("ticking the age declaration opens the public server", () => {
  // `store` saves no age here, so the declaration is the one thing that can confirm it.
  store({ offlineMode: true, onlineAgeConfirmed: false });
  menuParametres();
  const declaration = field("settingsOnlineAgeCheck").closest("label")!;
  expect(declaration.hidden).toBe(true);
  field("connectionMode").value = "online";
  // Assigning the value does not notify the form, and the declaration appears in response to this
  // event.
  field("connectionMode").dispatchEvent(new Event("change"));
  expect(declaration.hidden).toBe(false);
  field("settingsOnlineAgeCheck").click();
  expect(enregistrerParametres()).toBe(true);
  expect(settings()).toMatchObject({ offlineMode: false, onlineAgeConfirmed: true });
  menuParametres();
  // Once confirmed, the declaration is no longer drawn at all, whereas before it was merely
  // hidden. `field` can return null here despite its type.
  expect(field("settingsOnlineAgeCheck")).toBeNull();
});

test("settings that do not fit into the storage stay on the form", () => {
  store({ offlineMode: true });
  menuParametres();
  slide("settingsMusicVolume", 85);
  // The storage is made to fail only now, because `store` needs a working setItem to prepare the
  // record.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  expect(enregistrerParametres()).toBe(false);
  full.mockRestore();
  // The value 85 is still on the slider, so the form was not drawn again from the stored settings
  // and the player can retry without entering it again.
  expect([title(), field("settingsMusicVolume").value]).toEqual([FORM, "85"]);
  expect(document.querySelector("[role=alert]")!.textContent).toMatch(/sauvegarde .* a échoué/);
});

test("music follows the slider, even when muted, and leaving without saving restores the saved volume", async () => {
  // These replacements record the calls without playing a sound. The audio starts out muted, so
  // the test can see that moving the slider unmutes it.
  const music = { setVolume: vi.fn(), stop: vi.fn(), menu: vi.fn(), _audio: { muted: true } as HTMLAudioElement };
  Object.assign(BGM, music);
  store({ offlineMode: true });
  menuParametres();
  slide("settingsMusicVolume", 80);
  // The slider counts from 0 to 100 and the player from 0 to 1, so 80 must arrive as 0.8 and be
  // displayed as "80%".
  expect([music._audio.muted, music.setVolume.mock.lastCall, field("settingsMusicVolumeValue").textContent]).toEqual([
    false,
    [0.8],
    "80%",
  ]);
  slide("settingsMusicVolume", 0);
  expect(music.stop).toHaveBeenCalledExactlyOnceWith(true);
  menuChoixRole();
  // The stored 0.3 may be restored a little after the screen has changed, hence the wait. The
  // slider's last value, 0, must not have been saved.
  await vi.waitFor(() => expect(music.setVolume).toHaveBeenLastCalledWith(0.3));
  expect(settings().musicVolume).toBe(0.3);
});

test("the checkboxes show which music plays: if none is ticked, all of it", () => {
  const all = ["primaire", "college", "lycee", "tous"];
  store({ bgmAudienceFilter: ["lycee"] });
  menuParametres();
  const boxes = [...document.querySelectorAll<HTMLInputElement>(".music-audiences input")];
  // A function, so that the boxes are read again after each click.
  const ticked = () => boxes.filter(({ checked }) => checked).map(({ value }) => value);
  expect(ticked()).toEqual(["lycee"]);
  // Box 2 is "lycee", the only one ticked. Clearing it leaves no filter, which means all music, so
  // all four boxes become ticked.
  boxes[2]!.click();
  expect(ticked()).toEqual(all);
  // Starting from all four, clearing "primaire" removes just that one, and "tous" stays ticked as
  // a value of its own.
  boxes[0]!.click();
  expect(ticked()).toEqual(["college", "lycee", "tous"]);
});

test("every text changes with the language, and the screen is accessible", async () => {
  store({ lang: "en", onlineAgeConfirmed: false });
  // The notice contains markup on purpose. The text of the page can include the tags only if they
  // were escaped and not turned into an element.
  menuParametres({ notice: "<b>Done</b>" });
  // The accessibility check skips content that is not visible, so the folds are opened first.
  for (const fold of document.querySelectorAll("details")) fold.open = true;
  const text = document.querySelector(".tfx-content")!.textContent!;
  expect(text).toContain("<b>Done</b>");
  await expect.poll(() => document.getElementById("sr-announcer")!.textContent).toBe("<b>Done</b>");
  // With English selected, a sentence containing an accented letter counts as one left in French.
  // The pattern captures the whole sentence, so a failure shows which text it is.
  expect(text.match(/[^.\n]*[éèàêçù][^.\n]*/gi) ?? []).toEqual([]);
  // Animations are brought to their end so that the contrast is measured on the final colours and
  // not halfway through a fade.
  for (const animation of document.getAnimations()) animation.finish();
  const { violations } = await axe.run(document.body);
  // Reduced to the rule and the first element concerned, so that a failure can be read directly
  // from the test output.
  expect(violations.map(({ id, nodes }) => `${id}: ${nodes[0]!.html}`)).toEqual([]);
});
