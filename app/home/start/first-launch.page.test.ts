/*
 * Follows a player from the first page load to the home screen, and then what appears there by
 * itself. Most tests write a record straight into the storage, open a screen with `bootApp` or its
 * own menu function, and compare the title, the dialogs and the saved record. Timeouts are faked,
 * so the waits of the start pass only when a test advances them. Each test begins with an empty
 * storage and a fresh `#app`.
 */
import axe from "axe-core";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import "../../core/screen/page-listeners.ts";
import "../../core/language/saved-language.ts";
import { loadData } from "../../core/record/storage.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import "../../style.css";
import "../../texts/area.ts";
import "../area.ts";
import { menuChoixRole } from "../pages/homes.ts";
import { bootApp } from "./boot.ts";
import { choisirLangue, detectLanguage, menuChoixLangue } from "./language-choice.ts";
import { menuOnboarding, menuOnboardingProfil, menuPremiereDecouverte, setOnboardProfile } from "./onboarding.ts";
import { accepterRgpd, menuRgpdConsent } from "./privacy-consent.ts";

/**
 * An id alone does not make a known player: `showFirstScreen` also wants a past game or some
 * experience. With this profile and no games, the first start still runs.
 */
const PLAYER = { playerId: "player_nina", studentName: "Nina", accountToken: "token" };
const GAME = { niveau: "cm1", operation: "addition", style: "normal", score: 9, correctes: 3, total: 5 };

/**
 * Writes the JSON directly and replaces the whole record, so that a test can leave out fields, as
 * a damaged or unfinished record would. Profile fields are laid over PLAYER, while settings are
 * stored exactly as given.
 */
const store = (settings: object = {}, profile: object = {}, historique: object[] = []) =>
  localStorage.setItem("tallyfox_data", JSON.stringify({ profile: { ...PLAYER, ...profile }, settings, historique }));
const stored = () => loadData().settings;
const title = () => document.querySelector("h1")?.textContent?.trim();
/**
 * The text must match completely. If no button has it, the click on undefined throws and the test
 * fails there.
 */
const press = (name: string) =>
  [...document.querySelectorAll("button")].find((button) => button.textContent!.trim() === name)!.click();

beforeEach(() => {
  // Timers started by the first screen belong to other tests.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
});
// Also runs after a failed test, so that a blocked `setItem` or a fake clock does not reach the
// next one.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

// The first four rows complete one more step each: language, consent, profile, home. In the fifth,
// the game makes the player known, so the missing language is passed over, but the missing consent
// is not.
test.each([
  ["Tallyfox", {}, []],
  ["Bienvenue dans Tallyfox", { langChosen: true }, []],
  ["Bienvenue !", { langChosen: true, rgpdConsent: true }, []],
  ["Bonjour Nina !", { langChosen: true, rgpdConsent: true, onboardingCompleted: true }, []],
  // Players with games but without completed first screens skip these, but must still give their consent.
  ["Bienvenue dans Tallyfox", {}, [GAME]],
  ["Bonjour Nina !", { rgpdConsent: true }, [GAME]],
])("the page opens on the right screen: “%s” with %o", (screen, settings, historique) => {
  store(settings, { roomCode: "ABCD", adminKey: "secret", hostUrl: "http://192.168.1.2" }, historique);
  bootApp();
  expect(title()).toBe(screen);
  if (historique.length) expect(stored()).toMatchObject({ langChosen: true, onboardingCompleted: true });
  // A hosted classroom ends when the page is closed.
  expect(loadData().profile).toMatchObject({ roomCode: "", adminKey: "", hostUrl: "http://192.168.1.2" });
});

test("an unreadable record is reported on the first screen, in the browser's language, and can be saved as a file", async () => {
  // The text breaks off inside a string, so it cannot be parsed. No language can be read from it
  // either, which is why the notice uses the browser's.
  localStorage.setItem("tallyfox_data", '{"profile":{"studentName":"Ni');
  bootApp();
  const notice = document.querySelector(".welcome .notice")!;
  expect(notice.getAttribute("lang")).toBe(detectLanguage());
  expect(notice.querySelector("button")).not.toBeNull();
  choisirLangue("fr");
  // Choosing a language saves a new record. The damaged text must still be there under its own
  // key.
  expect(localStorage.getItem("tallyfox_corrupted_data")).toContain("Ni");

  // A record that was set aside may be readable by a newer version.
  await Promise.resolve();
  // Leaves only the copy that was set aside, this time complete. The notice can then name the
  // player it belongs to.
  localStorage.clear();
  localStorage.setItem("tallyfox_corrupted_data", JSON.stringify({ profile: PLAYER, historique: [GAME] }));
  bootApp();
  expect(document.querySelector(".welcome .notice")!.textContent).toContain("Nina");
});

test("the experience bar contains the daily reward as soon as the reward is shown", () => {
  store({ langChosen: true, rgpdConsent: true, onboardingCompleted: true });
  bootApp();
  const gauge = () => document.querySelector(".tfx-xp .num")!.textContent;
  expect(gauge()).toMatch(/^0 /);
  // Passes the 1200 ms that `offerDailyReward` waits.
  vi.advanceTimersByTime(1500);
  expect(document.querySelector("#daily-reward-modal")).not.toBeNull();
  // The space after the number matters: without it, an expected 5 would also accept 50.
  expect(gauge()).toMatch(new RegExp(`^${loadData().stats.xp} `));
  expect(loadData().stats.xp).toBeGreaterThan(0);
});

test("the daily reward does not cover an open question", async () => {
  store({ langChosen: true, rgpdConsent: true, onboardingCompleted: true });
  bootApp();
  const answer = showQuitConfirmModal();
  // Long past the 1200 ms, so the offer is already due and only the open question holds it back.
  // Once that is answered, one more second must be enough.
  vi.advanceTimersByTime(5000);
  expect(document.querySelector("#daily-reward-modal")).toBeNull();
  press("Quitter");
  expect(await answer).toBe(true);
  vi.advanceTimersByTime(1000);
  expect(document.querySelector("#daily-reward-modal")).not.toBeNull();
});

test("no dialog opens by itself during a resumed lesson", () => {
  store({ langChosen: true, rgpdConsent: true, onboardingCompleted: true });
  bootApp();
  const app = document.querySelector("#app")!;
  // `childNodes` is a live list and would be empty after the next line, so the nodes are copied
  // into an array first. Putting the same nodes back later shows the home screen again without a
  // new start.
  const shown = [...app.childNodes];
  app.replaceChildren();
  vi.advanceTimersByTime(20_000);
  expect(document.querySelector("#daily-reward-modal, .reminder")).toBeNull();
  app.replaceChildren(...shown);
  vi.advanceTimersByTime(1500);
  expect(document.querySelector("#daily-reward-modal")).not.toBeNull();
});

test("on a page left open overnight, the new challenge appears, and the daily reward at the first key press", () => {
  // Replaces the clock of `beforeEach`, because `followDays` also needs the interval and the date:
  // it looks for a new day every 60 seconds.
  vi.useFakeTimers({ toFake: ["setTimeout", "setInterval", "Date"], now: new Date("2026-03-10T20:00:00Z") });
  const last = { lastDailyRewardDate: "2026-03-10", dailyLoginDay: 3 };
  store({ langChosen: true, rgpdConsent: true, onboardingCompleted: true, ...last });
  bootApp();
  const challenge = () => document.querySelector(".hub-lead .info-panel h2")!.textContent;
  const before = challenge();
  // Twelve hours from 20:00 UTC end at 08:00 on 11 March. Midnight UTC lies between, so the
  // interval has drawn the new challenge.
  vi.advanceTimersByTime(12 * 3_600_000);
  expect(challenge()).not.toBe(before);
  // The player has not touched the page yet.
  expect(stored()).toMatchObject(last);
  // The first action on the new day triggers `greet`. The reward then follows after the usual 1200
  // ms, and the login day goes from 3 to 4.
  document.body.dispatchEvent(new KeyboardEvent("keydown", { key: "Tab", bubbles: true }));
  vi.advanceTimersByTime(1500);
  expect(stored()).toMatchObject({ lastDailyRewardDate: "2026-03-11", dailyLoginDay: 4 });
  expect(document.querySelector("#daily-reward-modal")).not.toBeNull();
});

// Regions are ignored, a language the program lacks becomes English, and an empty tag counts as
// French.
test.each([
  ["fr-CA", "fr"],
  ["pt-BR", "en"],
  ["zh-TW", "zh"],
  ["", "fr"],
])("in a browser set to %s, the suggested language is %s", (tag, language) => {
  expect(detectLanguage(tag)).toBe(language);
});

const OPEN = { offlineMode: false, lanOnlyMode: false, onlineAgeConfirmed: true };
const LAN = { offlineMode: false, lanOnlyMode: true, onlineAgeConfirmed: false };
const CLOSED = { offlineMode: true, lanOnlyMode: false, onlineAgeConfirmed: false };

// The last column holds the settings to be saved, or null if the choice must be refused. Going
// online needs the ticked box, yet an age of "14,5" or the parents' block refuses it all the same.
// The age "121" does not. An unknown mode is refused too.
test.each([
  ["online", true, {}, {}, OPEN],
  ["online", false, {}, {}, null],
  ["online", true, { age: "14,5" }, {}, null],
  ["online", true, { age: "121" }, {}, OPEN],
  ["online", true, {}, { parentBlockOnline: true }, null],
  ["lan", false, { age: "9" }, {}, LAN],
  ["offline", false, {}, {}, CLOSED],
  ["everything", true, {}, {}, null],
])("consent: %s, age declared %s, %o %o", (mode, declared, profile, settings, expected) => {
  store({ langChosen: true, ...settings }, profile);
  menuRgpdConsent();
  const box = document.querySelector<HTMLInputElement>("#rgpdAgeCheck")!;
  if (declared) box.click();
  expect(document.querySelector<HTMLButtonElement>("#rgpdOnlineBtn")!.disabled).toBe(!box.checked);
  // Called directly and not through the button, so the refusal is tested even where the button is
  // disabled.
  expect(accepterRgpd(mode)).toBe(Boolean(expected));
  if (expected) expect(stored()).toMatchObject({ ...expected, rgpdConsent: true });
  else expect(stored().rgpdConsent ?? false).toBe(false);
  expect(title()).toBe(expected ? "Bienvenue !" : "Bienvenue dans Tallyfox");
});

test.each([
  ["Un enseignant", "enseignant", "cm1", "Bonjour Nina."],
  ["Un parent", "parent", "6eme", "Bonjour Nina."],
  ["Un adulte (sans enfants)", "adulte", "6eme", "Bonjour Nina !"],
])("%s reaches the home of %s in one step", (button, userType, level, home) => {
  store({ langChosen: true, rgpdConsent: true });
  menuOnboardingProfil();
  press(button);
  expect(title()).toBe(home);
  const { settings, profile } = loadData();
  expect(settings).toMatchObject({ userType, defaultLevel: level, onboardingCompleted: true });
  expect(profile).toMatchObject({
    teacherClassLevel: level,
    isTeacherHost: userType === "enseignant",
    isFamilyParent: userType === "parent",
  });
});

test("name and avatar can be chosen by keyboard; a name of spaces is refused", async () => {
  store({ langChosen: true, rgpdConsent: true });
  menuOnboarding();
  const field = document.activeElement as HTMLInputElement;
  await userEvent.keyboard("   {Enter}");
  expect([field.ariaInvalid, document.querySelector("[role=alert]")!.textContent]).toEqual([
    "true",
    "Écris ton prénom pour continuer.",
  ]);
  // Tab leads from the name to the avatars, two arrow presses move the choice, and the next Tab
  // reaches the button that Enter presses.
  await userEvent.keyboard("Zoé{Tab}{ArrowRight}{ArrowRight}{Tab}{Enter}");
  expect(title()).toBe("Ton profil");
  expect(loadData().profile).toMatchObject({ studentName: "Zoé", avatarId: "avatar_f01" });
});

test("if a step cannot be saved, it stays, shows the error in the chosen language, and can be repeated", () => {
  store();
  vi.spyOn(console, "warn").mockImplementation(() => {});
  menuChoixLangue();
  // The spy sits on the prototype, where `localStorage` gets its methods. It comes after
  // `store()`, which must still be able to write.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new Error("full");
  });
  expect(choisirLangue("es")).toBe(false);
  expect(title()).toBe("Tallyfox");
  // Nothing was saved, so the Spanish text can only come from the language that was just pressed.
  expect(document.querySelector('[role="alert"]')!.textContent).toContain("No se ha podido guardar");
  full.mockRestore();
  expect(choisirLangue("es")).toBe(true);
  expect(document.querySelector('[role="alert"]')).toBeNull();
  expect(document.documentElement.lang).toBe("es");
});

test("during the first start, and only then, the player can go back to the choice of language", () => {
  store();
  menuChoixLangue();
  choisirLangue("zh");
  document.querySelector<HTMLElement>(".hero-back-btn")!.click();
  expect(document.querySelector(".welcome-choices")!.textContent).toContain("Français");
  store({ langChosen: true, rgpdConsent: true, onboardingCompleted: true });
  menuRgpdConsent();
  expect(document.querySelector(".hero-back-btn")).toBeNull();
});

test("after deleting all data, the first start can be completed from the home screen", () => {
  localStorage.clear();
  menuChoixRole();
  [...document.querySelectorAll("button")].find(({ textContent }) => textContent === "Terminer le démarrage")!.click();
  expect(document.querySelector("#onboardName")).not.toBeNull();
});

test("the language on the home screen can be changed with the arrow keys alone", async () => {
  store({ langChosen: true, rgpdConsent: true, onboardingCompleted: true });
  bootApp();
  document.querySelector<HTMLElement>("#hubLanguage")!.focus();
  // The second press arrives only if the focus is still on the language field after the first.
  await userEvent.keyboard("{ArrowDown}{ArrowDown}");
  expect(title()).toBe("¡Hola, Nina!");
});

test.each([
  [menuChoixLangue, "light"],
  [menuRgpdConsent, "dark"],
  [menuRgpdConsent, "light"],
  [menuOnboarding, "dark"],
  [menuOnboardingProfil, "light"],
  [() => setOnboardProfile("eleve"), "dark"],
  [menuPremiereDecouverte, "light"],
])("everybody can use each step and read it in each theme: %o, %s", async (open, theme) => {
  // The check of the page is asynchronous and may wait for timeouts, which would stand still on
  // the fake clock.
  vi.useRealTimers();
  document.documentElement.dataset["theme"] = theme;
  store();
  open();
  // Text that is still fading in would be measured with the wrong contrast.
  for (const animation of document.getAnimations()) animation.finish();
  const { violations } = await axe.run(document.body);
  expect(violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))).toEqual([]);
});
