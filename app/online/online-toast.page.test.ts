/*
 * Checks when online messages appear, wait, replace each other and close, by reading the `.toast`
 * elements in the page. Fake timers stand in for real waiting, so the tests move the clock
 * themselves. Messages with an action behave as invitations: they outlast a press, wait for the
 * end of a game and return after being replaced, unless they are marked as passing. Each test
 * leaves an empty body and real timers behind.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Activity, startActivity, stopActivity } from "../core/activity.ts";
import "../core/screen/page-listeners.ts";
import { html } from "../core/screen/markup.ts";
import { render, type ScreenKind } from "../core/screen/screen.ts";
import { SFX } from "../game/sound/sfx.ts";
import { showOnlineToast } from "./online-toast.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

function show(kind: ScreenKind): void {
  document.body.innerHTML = '<main id="app"></main>';
  render(html`<p>7 × 8</p>`, { kind });
}

const toasts = () => [...document.querySelectorAll(".toast")].map((toast) => toast.querySelector("p")!.textContent);

test("only the newest message is shown, for twelve seconds, and its text is escaped", () => {
  showOnlineToast("Première");
  vi.advanceTimersByTime(8000);
  showOnlineToast("🎵 <b>Deuxième</b>");
  // The emoji is gone from the paragraph, while the tags remain as readable text instead of
  // becoming an element.
  expect(toasts()).toEqual([" <b>Deuxième</b>"]);
  // This is 19 seconds after the first message but only 11 after the second, so the timer of the
  // replaced message must not close its successor.
  vi.advanceTimersByTime(11_000);
  expect(toasts()).toHaveLength(1);
  vi.advanceTimersByTime(1400);
  expect(toasts()).toEqual([]);
});

test("a message waits until the chest and its cards are closed, even if the cards appear a moment later", () => {
  const reward = () => {
    const stage = document.createElement("div");
    stage.className = "overlay reward";
    document.body.append(stage);
    return stage;
  };
  const chest = reward();
  showOnlineToast("Devoir : 1/3");
  vi.advanceTimersByTime(20_000);
  chest.remove();
  // The gap without an overlay lasts only 700 ms, too short for the message to slip in between the
  // chest and the cards.
  vi.advanceTimersByTime(700);
  const cards = reward();
  vi.advanceTimersByTime(20_000);
  expect(toasts()).toEqual([]);
  cards.remove();
  vi.advanceTimersByTime(1100);
  expect(toasts()).toEqual(["Devoir : 1/3"]);
});

test("unread invitations replaced by other messages are shown afterwards, but not an outdated count", async () => {
  show("game");
  for (const text of ["Ta recherche s’est arrêtée", "Ton duel est terminé"]) showOnlineToast(text, () => {});
  show("menu");
  // With fake timers, `vi.waitFor` also moves the clock forward at each check, so a delayed
  // message can appear.
  await vi.waitFor(() => expect(toasts()).toEqual(["Ton duel est terminé"]));
  showOnlineToast("2 joueurs attendent", () => {}, { isPassing: true });
  for (const text of ["Devoir : 1/4", "Devoir : 2/4", "Nouveau badge"]) showOnlineToast(text);
  const seen: string[] = [];
  // Each round notes the visible message and lets its twelve seconds run out. The loop ends when
  // nothing follows. The newest message comes first, then the two invitations from newest to
  // oldest; the passing count and the replaced homework messages do not return.
  for (let [text] = toasts(); text; [text] = toasts()) {
    seen.push(text);
    vi.advanceTimersByTime(12_400);
  }
  expect(seen).toEqual(["Nouveau badge", "Ton duel est terminé", "Ta recherche s’est arrêtée"]);
});

test("a message closes with the next press after three seconds, an invitation stays", () => {
  // The second value is the number of messages left after the last press: 0 without an action, 1
  // with one.
  for (const [action, left] of [
    [null, 0],
    [() => {}, 1],
  ] as const) {
    const button = document.createElement("button");
    document.body.replaceChildren(button);
    button.onclick = () => showOnlineToast("Devoir envoyé", action);
    // The message is created during this press, which must not close it at once.
    button.click();
    expect(toasts()).toHaveLength(1);
    // Without this, the later presses would create new messages and hide whether the old one
    // closed.
    button.onclick = null;
    vi.advanceTimersByTime(2900);
    button.click();
    expect(toasts()).toHaveLength(1);
    vi.advanceTimersByTime(200);
    // By now 3100 ms have passed, yet a press inside a dialog leaves the message open. Only the
    // press on the button outside it counts.
    const dialog = document.createElement("dialog");
    document.body.append(dialog);
    dialog.click();
    expect(toasts()).toHaveLength(1);
    button.click();
    expect(toasts()).toHaveLength(left);
  }
});

test("an invitation waits for the end of the game, without a sound", async () => {
  const notification = vi.spyOn(SFX, "notification");
  show("game");
  showOnlineToast("2 joueurs attendent", () => {});
  // During the game there is neither a message nor a sound; both come once the results are shown.
  expect([toasts(), notification.mock.calls.length]).toEqual([[], 0]);
  show("results");
  await vi.waitFor(() => expect(toasts()).toEqual(["2 joueurs attendent"]));
  expect(notification).toHaveBeenCalledOnce();
  notification.mockRestore();
});

test.each([
  ["a temporary one is dropped", true, []],
  ["a personal one is shown later", false, ["Ton duel est terminé"]],
])("an invitation closes when the player enters a room with friends: %s", async (_, isPassing, later) => {
  const enter = async (activity: Activity | null) => {
    if (activity) startActivity(activity);
    else stopActivity();
    document.body.dataset["tfxView"] = "menu";
    // Lets the microtasks queued by the change of activity or view run before the test looks at
    // the page.
    await Promise.resolve();
  };
  showOnlineToast("Ton duel est terminé", () => {}, { isPassing });
  await enter(null);
  expect(toasts()).toHaveLength(1);
  await enter({ name: "private-salon", leave: () => true });
  expect(toasts()).toEqual([]);
  await enter(null);
  expect(toasts()).toEqual(later);
});

test("joining closes the message first, and a message without an action has no button to join", () => {
  // The check sits inside the action, so it sees the page at the moment of joining, when the
  // message must already be gone.
  const join = vi.fn(() => expect(toasts()).toEqual([]));
  showOnlineToast("2 joueurs attendent", join);
  document.querySelector<HTMLElement>(".mini-action-btn")!.click();
  expect(join).toHaveBeenCalledOnce();
  showOnlineToast("Seul", null);
  expect(document.querySelectorAll("#onlineToast button")).toHaveLength(1);
});
