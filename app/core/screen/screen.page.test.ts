/*
 * Draws screens into a small page and checks what a user would meet there: the texts and buttons,
 * the focus, the number keys and what a screen reader is told. `render` and `renderScreen` replace
 * the whole screen, `redraw` and `redrawInPlace` a part of it, and the tests look at what each of
 * them stops, keeps or announces. Buttons work through the listeners of `page-listeners.ts`,
 * imported for that effect alone. The tests share the `page` object, `state`, `live` and the
 * document, so what one test sets must be undone before the next; announcements come after a delay
 * and are mostly tested with fake timers.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { startActivity, stopActivity } from "../activity.ts";
import { live, state } from "../game-state.ts";
import { redraw, uiActionAttrs } from "./actions.ts";
import { html } from "./markup.ts";
import { setupMenuKeys } from "./menu-keys.ts";
import { openModal } from "./modal.ts";
import "./page-listeners.ts";
import { page } from "../page.ts";
import { announce } from "./announcer.ts";
import { showQuitConfirmModal } from "./quit-modal.ts";
import { redrawInPlace } from "./redraw-in-place.ts";
import { focusNewPart, render, renderScreen } from "./screen.ts";

/**
 * The quote and the bracket at the start would end an attribute and its tag if they were not
 * escaped, and the picture would then run its handler.
 */
const EVIL = `"><img src=x onerror=alert(1)>`;
const CONTENT = html`<p>content</p>`;

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer" class="sr-only" role="status"></div>';
  // Some tests add functions to `page`, such as a shell, which would change the screens of later
  // tests. `savedLanguage` is left as it is.
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (name !== "savedLanguage") delete page[name];
});
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];

test("typed texts are shown as typed, in texts and attributes, and never become code", () => {
  renderScreen({
    navSection: "home",
    title: EVIL,
    subtitle: EVIL,
    heroBadge: EVIL,
    backLabel: EVIL,
    backAction: () => {},
    content: html`<p title="${EVIL}">${EVIL}</p>`,
  });
  expect(all("#app img, #app [onerror]")).toHaveLength(0);
  // The four matches are the heading, the subtitle, the badge and the paragraph, each holding the
  // whole text unchanged.
  expect(all("h1, .subtitle, .hero-badge, p[title]").map((element) => element.textContent)).toEqual(
    Array(4).fill(EVIL),
  );
  expect(all("p[title]")[0]!.title).toBe(EVIL);
  expect(all(".hero-back-btn")[0]!.ariaLabel).toBe(EVIL);
  expect(all(".back-btn")[0]!.textContent).toContain(EVIL);
});

test("number keys open the entries of a menu, also without shift on a French keyboard, but not behind a dialog", () => {
  const actions = [vi.fn(), vi.fn()];
  setupMenuKeys(actions);
  const press = (key: string, code: string) => document.dispatchEvent(new KeyboardEvent("keydown", { key, code }));
  // On a French keyboard, the key for 2 types "é" without shift, so the position `Digit2` has to
  // decide.
  press("é", "Digit2");
  expect(actions.map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
  press("1", "Numpad1");
  // With the number lock off, the same key of the number pad means End. Its position alone must
  // therefore not open the first entry.
  press("End", "Numpad1");
  press("9", "Digit9");
  const question = openModal(html`<dialog><button>OK</button></dialog>`);
  press("1", "Digit1");
  question.close();
  expect(actions.map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

// One mock stands behind the animation frames, the timeout and the menu entry, so a single check
// at the end shows that none of them survived the change of screen.
test("the next screen stops the clocks and timers, removes the key handler and closes the quit question", async () => {
  const late = vi.fn();
  const wait = () => setTimeout(() => late(), 10);
  vi.useFakeTimers();
  state.timerId = requestAnimationFrame(late);
  state.contreMontreTimerId = requestAnimationFrame(late);
  live.uiTimeoutId = wait();
  setupMenuKeys([late]);
  const leave = showQuitConfirmModal();

  const press = vi.fn();
  // The button's action is registered while the markup is built, before `render` closes the
  // question. If closing removed the actions of buttons not yet in the page, the click below would
  // do nothing.
  render(html`<button ${uiActionAttrs(press)}>1</button>`);
  all("#app button")[0]!.click();
  expect(press, "closing the question must not cost the new screen its buttons").toHaveBeenCalledOnce();
  render(CONTENT);
  document.dispatchEvent(new KeyboardEvent("keydown", { key: "1" }));
  // This goes far beyond the timer's 10 ms, so one that was not cancelled would have fired by now.
  vi.advanceTimersByTime(1000);
  expect(await leave).toBe(false);
  expect(late).not.toHaveBeenCalled();
  expect(all(".quit-modal-overlay")).toHaveLength(0);
});

test("a screen shows the back and home buttons that it has actions for", () => {
  const home = vi.fn();
  const back = vi.fn();
  page.menuChoixRole = home;
  renderScreen({
    navSection: "home",
    title: html`<b>T</b>`,
    content: CONTENT,
    backAction: back,
    backLabel: "← 🏠 Retour",
  });
  expect(all("h1 b")).toHaveLength(1);
  // The label loses its house but keeps the arrow, while the text of the other back button loses
  // both.
  expect(all(".hero-back-btn")[0]!.ariaLabel).toBe("← Retour");
  expect(all(".back-btn")[0]!.textContent!.trim()).toBe("Retour");
  for (const button of all("#app button")) button.click();
  // There are two back buttons and one home button, which takes its action from
  // `page.menuChoixRole`.
  expect([back.mock.calls.length, home.mock.calls.length]).toEqual([2, 1]);

  // `null` removes the home button even though `page.menuChoixRole` is still set, and without
  // `backAction` there is no way back either.
  renderScreen({ navSection: "home", title: "T", content: CONTENT, homeAction: null });
  expect(all("#app button")).toHaveLength(0);
});

test("the body's attributes name the kind of screen, and in a menu the heading gets the focus", () => {
  const view = () => [document.body.dataset["tfxView"], document.body.dataset["tfxShell"]];
  render(CONTENT, { kind: "results" });
  expect(view()).toEqual(["game", "false"]);
  render(CONTENT);
  expect(view()).toEqual(["onboarding", "false"]);

  page.shouldRenderAppShell = ({ shell }) => shell !== false;
  // The shell has a heading of its own before the content. The focus must go to the screen's title
  // "Cartes", not to the first heading in the page.
  page.renderAppShell = (markup, section) =>
    html`<h1>Shell</h1><nav>${section}</nav><section class="tfx-content">${markup}</section>`;
  renderScreen({ title: "Cartes", content: CONTENT, navSection: "profile" });
  expect(view()).toEqual(["menu", "true"]);
  expect(all("nav")[0]!.textContent).toBe("profile");
  expect(document.activeElement!.textContent).toBe("Cartes");

  render(CONTENT, { kind: "game" });
  expect(view()).toEqual(["game", "true"]);
  // Without a `navSection`, the shell is given "home".
  expect(all("nav")[0]!.textContent).toBe("home");
  renderScreen({ navSection: "home", title: "Bienvenue", content: CONTENT, shell: false });
  expect(view()).toEqual(["onboarding", "false"]);
});

// Only a screen that names the running activity lets it continue; another name or none ends it.
// Drawing twice shows that `stop` is not called again for an activity that has already ended.
test.each([
  ["tutorial", 0],
  [undefined, 1],
  ["forge", 1],
])("an activity that allows only its own screens, shown a screen of %s, ends %i times", (activity, ended) => {
  const stop = vi.fn();
  startActivity({ name: "tutorial", leave: () => true, ownScreensOnly: true, stop });
  const options = activity ? { activity } : {};
  render(CONTENT, options);
  render(CONTENT, options);
  expect(stop).toHaveBeenCalledTimes(ended);
  // In the first row the activity is still running here and would reach into the next test. The
  // count is checked before, so this call cannot change it.
  stopActivity();
});

test("number keys choose from a menu, except in a field or with a modifier key", () => {
  const [first, second] = [vi.fn(), vi.fn()];
  render(html`<input>`);
  setupMenuKeys([first, second]);
  const press = (target: EventTarget, key: string, held = {}) =>
    target.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true, ...held }));
  press(all("input")[0]!, "2");
  press(document, "2", { ctrlKey: true });
  // With two entries, 0 and 3 are out of range, and "F2" contains a digit without being one. True
  // means that the browser may still use the key.
  for (const key of ["0", "3", "a", "F2"]) expect(press(document, key)).toBe(true);
  expect(second).not.toHaveBeenCalled();
  expect(press(document, "2")).toBe(false);
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);
});

test("a text announced twice is read twice", () => {
  vi.useFakeTimers();
  const announcer = all("#sr-announcer")[0]!;
  for (const _ of [1, 2]) {
    announce("Juste <b>!</b>");
    // The old text is cleared at once and the new one set later. Without the empty moment, the
    // same words would be no change, and a screen reader would stay silent.
    expect(announcer.textContent).toBe("");
    vi.advanceTimersByTime(50);
    expect(announcer.textContent).toBe("Juste <b>!</b>");
  }
});

test("texts announced at the same time are read as one text, in their order", () => {
  vi.useFakeTimers();
  announce("Nouveau palier : CE2 !");
  announce("Correct");
  vi.advanceTimersByTime(50);
  // "Correct" gets a full stop, but the first text already ends with a mark and gets none.
  expect(all("#sr-announcer")[0]!.textContent).toBe("Nouveau palier : CE2 ! Correct.");
});

test("clickable cards of a screen can be reached by keyboard", () => {
  render(html`<div class="card" ${uiActionAttrs(() => {})}>Tour</div>`);
  expect(all(".card")[0]!.role).toBe("button");
});

test("if a button stays disabled, the heading above it gets the focus, and a late reply gives it back to the button", async () => {
  vi.useFakeTimers();
  const draw = async (isOff: boolean) => {
    redraw(all("#app section")[0]!, html`<h2>Couleurs</h2><button ${isOff && "disabled"}>Garder</button>`);
    // Lets work that was queued as a microtask during the redraw run before the test looks at the
    // focus.
    await Promise.resolve();
  };
  render(html`<section></section>`);
  await draw(false);
  all("button")[0]!.focus();
  await draw(true);
  // The focus moves to the heading only if the button stays disabled for a while; 2000 ms is
  // longer than that wait.
  vi.advanceTimersByTime(2000);
  expect(document.activeElement!.textContent).toBe("Couleurs");
  await draw(false);
  expect(document.activeElement!.textContent).toBe("Garder");
});

test("a focused heading keeps the focus while the part around it changes", async () => {
  const count = (n: number) => html`<h2>Revanche</h2><p>${n}</p>`;
  render(html`<section>${count(1)}</section>`);
  const [part] = all("#app section");
  focusNewPart(part!);
  // The new markup has no `tabindex` on its heading. `adopt` would remove the attribute as
  // outdated, and with it the focus, if it did not spare the focused element.
  redrawInPlace(part!, count(2));
  // The browser only removes the focus when it draws.
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  expect(document.activeElement).toBe(all("#app h2")[0]);
});

test("a new message is announced once, and its text is removed from the end of the page", () => {
  vi.useFakeTimers();
  const announcer = all("#sr-announcer")[0]!;
  const said = () => {
    vi.advanceTimersByTime(60);
    return announcer.textContent;
  };
  // The button's text is not part of the announcement: only "Code inconnu" is expected below.
  const message = (text: string) => html`<div><p role="status"><b>${text}</b> <button>Fermer</button></p></div>`;
  render(message("Code inconnu"));
  expect(said()).toBe("Code inconnu");
  vi.advanceTimersByTime(10_000);
  expect(said()).toBe("");
  // The same screen drawn again, and a text changed in the same element: screen readers announce the latter themselves.
  render(message("Code inconnu"));
  expect(said()).toBe("");
  // `redrawInPlace` keeps the paragraph and changes its content, so the announcer must add
  // nothing, or the text would be read twice.
  redrawInPlace(all("#app > div")[0]!, html`<p role="status">Code accepté</p>`);
  expect(said()).toBe("");
  redraw(all("#app > div")[0]!, html`<p role="status" tabindex="-1">Bravo</p>`);
  // The focus arrives before the 60 ms in `said` have passed, in time to hold back the
  // announcement.
  all("#app p")[0]!.focus();
  expect(said(), "what has the focus is read already").toBe("");
});

test("a waiting message is announced if it lasts, and not after the wait is over", () => {
  vi.useFakeTimers();
  const heard = (after: number) => {
    vi.advanceTimersByTime(after);
    return all("#sr-announcer")[0]!.textContent;
  };
  const loading = html`<p role="status">Chargement…</p>`;
  render(loading);
  // After 300 ms the waiting message is still held back. The next screen replaces it, so only
  // "Élève ajouté" is heard, although enough time passes for both.
  expect(heard(300)).toBe("");
  render(html`<p role="status">Élève ajouté</p>`);
  expect(heard(1500)).toBe("Élève ajouté");
  render(loading);
  expect(heard(1500)).toBe("Chargement…");
});

test("with an open dialog, texts are announced inside the dialog", () => {
  vi.useFakeTimers();
  // This text is still waiting when the dialog opens. It must move into the dialog with the later
  // one, and both are read as one text in their order.
  announce("Avant");
  const modal = openModal(html`<dialog><button>Fermer</button></dialog>`);
  announce("Copié");
  vi.advanceTimersByTime(200);
  expect(modal.element.querySelector("[role=status]")!.textContent).toBe("Avant. Copié.");
  modal.close();
});
