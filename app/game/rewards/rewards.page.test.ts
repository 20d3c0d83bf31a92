/*
 * Opens the overlays for chests, cards, the daily card quota and the daily login on a real browser
 * page, together with the waiting-chest menu and the results markup, and checks what the player
 * sees. The page body is rebuilt and a fresh record stored before each test, so the tests share no
 * saved state. Most of them start an overlay without awaiting it, press its buttons or move a
 * simulated clock, then read the heading of the overlay and the raw saved text. Comparing that raw
 * text shows whether a reward was written once, not at all, or into the record of another player.
 */
import axe from "axe-core";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { startActivity, stopActivity } from "../../core/activity.ts";
import { redraw } from "../../core/screen/actions.ts";
import "../../core/screen/page-listeners.ts";
import { CHEST_EXCLUSIVE_AVATARS, CHEST_EXCLUSIVE_BACKGROUNDS } from "../../core/catalogue/chest-tables.ts";
import { createAccountToken, getTodayKey } from "../../core/record/ids-dates.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../style.css";
import { html } from "../../core/screen/markup.ts";
import { render } from "../../core/screen/screen.ts";
import { CARD_DEFS } from "../cards/card-catalog.ts";
import { afficherDropCartes, afficherQuotaAtteint, deliverChestCards } from "../cards/card-delivery.ts";
import { closeCardLearningQuestion } from "../cards/card-question-dialog.ts";
import { type DrawnCard, getCardsState } from "../cards/card-state.ts";
import type { ProgressionResult } from "../progress/learning-results.ts";
import { BADGE_DEFS } from "./badge-catalog.ts";
import { showChestReward } from "./chest-overlay.ts";
import type { ChestReward } from "./chest-rewards.ts";
import type { DailyLoginClaim } from "./daily-login.ts";
import { afficherModalDailyReward } from "./daily-login-modal.ts";
import {
  menuRecompensesApprentissage,
  ouvrirCoffreApprentissage,
  renderEarnedChest,
  renderSpecialProgressionMarkup,
  voirTropheesApprentissage,
} from "./learning-rewards.ts";
import "../../texts/keyed/keyed-texts.ts";

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer" role="status"></div>';
  // Stores a starting record at once, so that the tests that compare the raw saved text have one
  // to compare with.
  saveData(loadData());
});
// Both steps also matter after a failed test: a setItem spy that still throws would reach the
// saveData call that prepares the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The exclamation mark only quiets the type checker. A selector without a match still gives null,
 * and some tests expect exactly that.
 */
const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;
/**
 * Null means that no overlay with a heading is open. With several overlays, the first one in the
 * document counts.
 */
const shown = () => document.querySelector(".reward h2")?.textContent?.trim() ?? null;
const XP: ChestReward = { type: "xp", bonusXp: 50, label: "+50 XP bonus", icon: "✨" };
/**
 * The ids must exist in CARD_DEFS. An unknown id would give an object with nothing but isNew,
 * because spreading undefined adds no fields.
 */
const cards = (...ids: string[]): DrawnCard[] =>
  ids.map((id) => ({ ...CARD_DEFS.find((card) => card.id === id)!, isNew: true }));

/**
 * Puts a new account token into the stored record, as if another player had signed in, and returns
 * the raw text. A later write by an overlay that is still open would make the stored text differ
 * from it.
 */
const changePlayer = () => {
  const data = loadData();
  data.profile.accountToken = createAccountToken();
  saveData(data);
  return localStorage.getItem("tallyfox_data");
};

/**
 * Replaces the list of waiting chests instead of adding to it. The chests differ only in their id.
 */
function keepChests(...ids: string[]): void {
  const data = loadData();
  data.profile.pendingLearningChests = ids.map((id) => ({ id, date: "", chest: { tier: "silver", reward: XP } }));
  saveData(data);
}

function openWaitingChest(): Promise<boolean> {
  keepChests("a");
  return ouvrirCoffreApprentissage("a");
}

/**
 * The claim contains just the fields given here, hence the cast through unknown. Its card is
 * already drawn, so opening this chest does not have to draw one.
 */
function showLoginChest(): void {
  const reward = { day: 7, type: "chest", tier: "gold", label: "Coffre Or", chestReward: XP, cards: cards("01") };
  afficherModalDailyReward({ day: 7, reward } as unknown as DailyLoginClaim);
}

test("the daily reward closes with its button, and its chest also opens if the browser closes the dialog", async () => {
  showLoginChest();
  const modal = one<HTMLDialogElement>("#daily-reward-modal");
  // Two presses, because a browser may let a page refuse the first request to close a dialog but
  // not a second one that follows without other input.
  await userEvent.keyboard("{Escape}{Escape}");
  expect([modal.open, shown()]).toEqual([true, null]);
  // Imitates a close that does not come from the button. The close event of a dialog arrives in a
  // later task, so the chest heading has to be polled.
  modal.close();
  await expect.poll(shown).toBe("Coffre d'or");
  expect(modal.isConnected).toBe(false);
});

test("a closed chest gives its cards once, even if the page is closed during the opening", async () => {
  keepChests("a", "b");
  menuRecompensesApprentissage();
  const button = one<HTMLButtonElement>("[data-learning-reward=a]");
  // Both clicks happen before any waiting code can run. The first must disable the button at once,
  // or the second would open another overlay and draw cards again.
  button.click();
  button.click();
  // The text is taken while the chest is still opening. The quota count of 2 shows that the two
  // cards of the silver chest are saved by then, before the player collects anything.
  const stored = localStorage.getItem("tallyfox_data");
  expect([document.querySelectorAll(".reward").length, button.disabled, getCardsState().dailyQuota?.count]).toEqual([
    1,
    true,
    2,
  ]);

  // Imitates a reload: the overlay is gone without having been closed, but the storage stays.
  // Chest a must not be offered again.
  document.body.innerHTML = '<main id="app"></main>';
  menuRecompensesApprentissage();
  expect([...document.querySelectorAll<HTMLElement>("[data-learning-reward]")].map(({ dataset }) => dataset)).toEqual([
    expect.objectContaining({ learningReward: "b" }),
  ]);
  expect(await ouvrirCoffreApprentissage("a")).toBe(false);
  expect(localStorage.getItem("tallyfox_data")).toBe(stored);
});

test("a chest that could not be saved stays closed", async () => {
  keepChests("a");
  vi.spyOn(console, "warn").mockReturnValue();
  const told = vi.spyOn(window, "alert").mockReturnValue();
  // The spy sits on the prototype because a property assigned to localStorage itself would become
  // a stored entry.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  expect(await ouvrirCoffreApprentissage("a")).toBe(false);
  expect([told.mock.calls.length, shown()]).toEqual([1, null]);
  full.mockRestore();
  // The same chest opens once storage works again, so the failed attempt removed neither the chest
  // nor any of the quota. The heading is read without waiting: the overlay has to appear within
  // the call itself.
  void ouvrirCoffreApprentissage("a");
  expect([shown(), getCardsState().dailyQuota?.count]).toEqual(["Coffre d'argent", 2]);
});

// Each row opens a chest for the first player. The token changes while the overlay is open, so
// everything after the collect button has to notice the new owner.
test.each([
  ["a learning chest", openWaitingChest],
  [
    "a login chest",
    () => {
      showLoginChest();
      // The test presses the collect button without waiting, so this click has to put the chest on
      // the page at once.
      one("#daily-reward-claim-btn").click();
    },
  ],
])("%s changes and shows nothing more when another player takes over the device", async (_, open) => {
  void open();
  const theirs = changePlayer();
  one("#chestCollectBtn").click();
  await vi.waitFor(() => expect(shown()).toBeNull());
  // Gives late follow-ups, such as the cards, time to appear. Without the wait, the check could
  // pass in the gap between two overlays.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect([shown(), localStorage.getItem("tallyfox_data")]).toEqual([null, theirs]);
});

test("a chest closes after 8 s, or earlier with its button", async () => {
  // Only these two functions are simulated, so promises go on as usual between the steps.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const over = vi.fn();
  void showChestReward({ tier: "gold", reward: XP }).then(over);
  // The chest stays for 8000 ms and then takes 300 ms to close, so its promise settles at 8300 ms
  // and not one millisecond earlier.
  await vi.advanceTimersByTimeAsync(8299);
  expect(over).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect([over.mock.calls.length, shown()]).toEqual([1, null]);

  // The second chest is closed by hand after 2000 ms and gone at 2300 ms. Its automatic close
  // would have come at 8000 ms, which is 5700 ms into the bronze chest. The bronze chest is still
  // open after 6000 ms, so the old timer did not touch it.
  void showChestReward({ tier: "gold", reward: XP }).then(over);
  await vi.advanceTimersByTimeAsync(2000);
  one("#chestCollectBtn").click();
  one("#chestCollectBtn").click();
  await vi.advanceTimersByTimeAsync(300);
  void showChestReward({ tier: "bronze", reward: XP });
  await vi.advanceTimersByTimeAsync(6000);
  expect([over.mock.calls.length, shown()]).toEqual([2, "Coffre de bronze"]);
});

test("the cards stay open during a card's question and for 15 s afterwards", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const data = loadData();
  data.profile.cards = { collection: { "01": 1 } };
  saveData(data);
  void afficherDropCartes(cards("01"));
  const question = () => document.querySelector("dialog");
  // One second before the cards would close by themselves, the question is opened. It then stays
  // open for a minute, far beyond the 15 s.
  await vi.advanceTimersByTimeAsync(14_000);
  one("[data-card-learning-open]").click();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(question()).not.toBeNull();
  closeCardLearningQuestion();
  // Closing the question starts a full 15 s again. With 10 ms left the card can still be pressed,
  // and the button of the overlay then also has to close the reopened question.
  await vi.advanceTimersByTimeAsync(14_990);
  one("[data-card-learning-open]").click();
  one(".reward .validate-btn").click();
  expect(question()).toBeNull();
  await vi.advanceTimersByTimeAsync(250);
  expect(shown()).toBeNull();
});

test("keys only reach the chest, not the game behind it: the first skips the animation, the second closes it", async () => {
  one("#app").innerHTML = '<button type="button">Rejouer</button>';
  const below = vi.fn();
  one("#app button").addEventListener("click", below);
  // The focus stays on the game's button, so an Enter key that got past the chest would press it
  // and call below.
  one("#app button").focus();
  // With a simulated clock, the chest stays open until the keys are pressed, however slow the computer is.
  vi.useFakeTimers({ toFake: ["performance", "setTimeout", "clearTimeout"] });
  void showChestReward({ tier: "gold", reward: XP });
  // The overlay starts to fade in with the next frame.
  await new Promise(requestAnimationFrame);
  // Paused animations keep the collect button at its first opacity, so a change to 1 can only come
  // from the key press.
  for (const animation of document.getAnimations()) animation.pause();
  const opacity = () => getComputedStyle(one("#chestCollectBtn")).opacity;
  // The press that ended the game may have been a double one.
  const enter = new KeyboardEvent("keydown", { key: "Enter", bubbles: true, cancelable: true });
  // dispatchEvent returns false when a listener has cancelled the event. This early press is
  // swallowed and does not skip the animation: the opacity is still 0.
  expect([document.activeElement!.dispatchEvent(enter), opacity()]).toEqual([false, "0"]);
  // After 750 ms on the simulated clock, a press counts as meant for the chest. The first shows
  // the final state, the next closes it within 300 ms.
  vi.advanceTimersByTime(750);
  await userEvent.keyboard("{Enter}");
  expect([opacity(), shown()]).toEqual(["1", "Coffre d'or"]);
  await userEvent.keyboard("{Enter}");
  vi.advanceTimersByTime(300);
  expect(shown()).toBeNull();
  // The button behind was never pressed, and it has the focus again once the chest is gone.
  expect([below.mock.calls.length, document.activeElement]).toEqual([0, one("#app button")]);
});

test("a chest from the account cannot add markup or addresses to the page", () => {
  const foreign = { src: "https://example.org/x.png", cssLight: "url(https://example.org/y.png)", icon: "<b>" };
  const label = '<img src="https://example.org/z.png">';
  // The overlays are not awaited, so the five of them stand on the page together and can be
  // searched in one go.
  for (const type of ["avatar", "background", "effect", "title", "xp"])
    void showChestReward({ tier: "gold", reward: { type, id: "", label, ...foreign } as unknown as ChestReward });
  expect(document.querySelectorAll(".reward")).toHaveLength(5);
  const elements = [...document.querySelectorAll(".reward *")];
  const attributes = elements.flatMap((element) => [...element.attributes].map(({ value }) => value));
  // The complete label may appear as plain text in an attribute. If it were parsed as markup, the
  // new image would have a src with just the address, which differs from the label and would be
  // reported.
  expect(attributes.filter((value) => value.includes("example.org") && value !== label)).toEqual([]);
});

// The columns are the cards already drawn today, the cards that came with the chest and the
// expected heading. Undefined means that the cards have yet to be drawn, while an empty list means
// that the draw gave none.
test.each([
  ["drawn with the chest", 0, cards("01", "02"), "Cartes Glimmerkins reçues !"],
  ["none, because five were drawn today", 5, [], "Quota de cartes atteint"],
  ["none, on a later day", 0, [], null],
  ["drawn now, with one left today", 4, undefined, "Cartes Glimmerkins reçues !"],
  ["drawn now, after the fifth", 5, undefined, "Quota de cartes atteint"],
])("cards of a gold chest: %s", async (_, today, drawn, heading) => {
  const data = loadData();
  // The quota is changed inside data, so getCardsState has to return the object that belongs to
  // this record, or saveData would store the old count.
  getCardsState(data).dailyQuota = { date: getTodayKey(), count: today };
  saveData(data);
  const before = localStorage.getItem("tallyfox_data");
  // An empty list is truthy and is passed on. For undefined the key is left out altogether, which
  // asks for a new draw.
  void deliverChestCards("gold", { ...(drawn && { drawn }) });
  await Promise.resolve();
  expect(shown()).toBe(heading);
  const wrote = localStorage.getItem("tallyfox_data") !== before;
  // Cards drawn earlier are shown without another write. Otherwise the draw fills the day up to
  // five: with 4 drawn there is a write and one card, with 5 neither.
  expect([wrote, document.querySelectorAll(".reward .glim").length]).toEqual(
    drawn ? [false, drawn.length] : [today < 5, 5 - today],
  );
});

const LOGIN = { day: 4, reward: { day: 4, type: "xp", bonusXp: 40, label: "+40 XP" } } as const;
test.each([
  [
    "chest with an avatar",
    () => showChestReward({ tier: "gold", reward: { type: "avatar", ...CHEST_EXCLUSIVE_AVATARS[4]! } }),
  ],
  [
    "chest with a background",
    () =>
      showChestReward({ tier: "bronze", reward: { type: "background", icon: "", ...CHEST_EXCLUSIVE_BACKGROUNDS[0]! } }),
  ],
  ["cards", () => afficherDropCartes(cards("01", "20", "30"))],
  ["quota", afficherQuotaAtteint],
  ["daily reward", () => afficherModalDailyReward(LOGIN)],
  [
    "waiting chests",
    () => {
      keepChests("a", "b");
      menuRecompensesApprentissage();
    },
  ],
])("accessible: %s", async (_, open) => {
  // axe checks the page as a whole, including its title and language, so both are set here, and a
  // main heading is added below.
  document.title = "Tallyfox";
  document.documentElement.lang = "fr";
  for (const theme of ["light", "dark"]) {
    document.documentElement.dataset["theme"] = theme;
    one("#app").innerHTML = "<h1>Résultats</h1>";
    // The simulated clock keeps overlays open that would close by themselves.
    vi.useFakeTimers({ toFake: ["setTimeout"] });
    void open();
    // The timers set by open() belong to the simulated clock, which is dropped before it moves, so
    // they do not fire. axe gets the real setTimeout.
    vi.useRealTimers();
    await new Promise(requestAnimationFrame);
    // Colours are measured in their final state. Endless animations are left out because finish()
    // throws an error for them.
    for (const animation of document.getAnimations())
      if (Number.isFinite(animation.effect!.getComputedTiming().endTime)) animation.finish();
    const { violations } = await axe.run();
    // Turning the violations into text makes a failed test name the rule, the element and the
    // reason.
    expect(violations.map(({ id, nodes }) => `${id}: ${nodes[0]!.html} ${nodes[0]!.failureSummary}`)).toEqual([]);
    for (const over of document.querySelectorAll(".reward, dialog")) over.remove();
  }
});

test("the results of an activity show new badges once, and the chest while it is closed", async () => {
  keepChests("a");
  const result: ProgressionResult = {
    ...{ savedData: loadData(), partie: null, xpGain: 64.5, newUnlocks: [], alreadyRecorded: false },
    ...{ newBadges: BADGE_DEFS.slice(0, 7), chest: { id: "a", tier: "silver", reward: XP }, rewardId: "a" },
  };
  // Both draws use the same session object, so the second one can tell that its badges were
  // already presented.
  const session = { _progressionResult: result };
  const draw = () => redraw(one("#app"), html`${renderEarnedChest(session)}${renderSpecialProgressionMarkup(session)}`);
  const places = () => [...document.querySelectorAll<HTMLElement>(".badge-card.is-new")].map((li) => li.style.cssText);
  draw();
  expect(one(".earned-line").textContent).toBe("+64 XP");
  // The place number stops at 4, so the seven badges get 0, 1, 2, 3, 4, 4, 4.
  expect(places()).toEqual([0, 1, 2, 3, 4, 4, 4].map((place) => `--i: ${place};`));
  expect(one("[data-learning-badge-id]").textContent).toContain(BADGE_DEFS[0]!.desc);
  draw();
  expect([places(), document.querySelectorAll("[data-learning-badge-id]").length]).toEqual([[], 7]);
  one("[data-learning-reward=a]").click();
  expect(one("[data-learning-reward=a]").textContent).toBe("Coffre ouvert");
  // Right after the click the button stays and says that the chest is open. The next draw leaves
  // it out, because the chest no longer waits.
  draw();
  expect(one("[data-learning-reward]")).toBeNull();

  const retry = vi.fn();
  // With persisted set to false, the gained XP is not announced and the retry button takes its
  // place.
  redraw(one("#app"), renderSpecialProgressionMarkup({ ...result, persisted: false }, { retry }));
  one("[data-learning-retry-save]").click();
  expect([retry.mock.calls.length, one(".earned-line")]).toEqual([1, null]);
});

// In the first column, undefined means that no activity is running, leave is the activity's own
// answer, and asks adds a question to the player. Pressing cancel keeps the player there even if
// the activity would agree.
test.each([
  [undefined, "", true],
  [{ leave: true, asks: false }, "", true],
  [{ leave: false, asks: false }, "", false],
  [{ leave: true, asks: true }, "cancel", false],
  [{ leave: true, asks: true }, "confirm", true],
])("the badges button leaves an activity of the kind %o after the answer %j", async (exit, pressed, opens) => {
  render(html`<p>7 × 8</p>`, { kind: "game" });
  if (exit)
    startActivity({ name: "room", leave: async () => exit.leave, ...(exit.asks && { quitQuestion: () => ({}) }) });
  // Not awaited yet, because the promise may be waiting for the button pressed in the next line.
  const opened = voirTropheesApprentissage();
  if (pressed) one(`.quit-modal-${pressed}`).click();
  expect(await opened).toBe(opens);
  expect(one(".badge-sections") !== null).toBe(opens);
  // The running activity is shared by the whole module, and after a refusal it is still there for
  // the next row.
  stopActivity();
});
