/*
 * Opens the quit question over a page with a focused answer field and answers it by button,
 * background, key or call. The tests follow three things: the promise that callers wait for, the
 * focus, which goes into the dialog and back to the field, and the keys, which must not reach the
 * page behind. Synthetic events are enough for the dialog's own handlers, but the last test needs
 * real input, because only that makes the browser move the focus and press buttons.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import "./page-listeners.ts";
import { closeQuitConfirmModal, showQuitConfirmModal } from "./quit-modal.ts";

beforeEach(() => {
  document.body.innerHTML = '<input id="answer">';
  document.getElementById("answer")!.focus();
});
const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
const press = (key: string, more = {}) =>
  document.activeElement!.dispatchEvent(
    new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true, ...more }),
  );

test.each<[string, () => unknown, boolean]>([
  ["the button that stays", () => find(".quit-modal-cancel").click(), false],
  ["the button that leaves", () => find(".quit-modal-confirm").click(), true],
  ["the dark background", () => find(".quit-modal-overlay").click(), false],
  ["Escape", () => press("Escape"), false],
  ["a time-out", closeQuitConfirmModal, false],
])("all callers get the answer given with %s, and the focus returns", async (_, answer, leaves) => {
  const first = showQuitConfirmModal();
  // A second call gets the very same promise, so one answer settles both callers.
  expect(showQuitConfirmModal()).toBe(first);
  // This click inside the box bubbles to the overlay, but its target is not the overlay itself, so
  // the question must stay open.
  find(".quit-modal").click();
  // The button gets the focus by a timer of 30 ms, hence the wait.
  await vi.waitFor(() => expect(document.activeElement).toBe(find(".quit-modal-cancel")));
  answer();
  expect(await first).toBe(leaves);
  expect(find(".quit-modal-overlay")).toBeNull();
  expect(document.activeElement!.id).toBe("answer");
});

test("Tab moves between the two buttons only, and the page does not receive the dialog's keys", () => {
  const heard = vi.fn();
  document.addEventListener("keydown", heard);
  // An empty warning leaves its paragraph out, whereas a missing one would be replaced by the
  // default text. The tag in the title must appear as typed.
  void showQuitConfirmModal({ warning: "", title: "<i>Partir ?" });
  expect(find("#quitModalTitle").textContent).toContain("<i>Partir ?");
  expect(find(".quit-modal-warn")).toBeNull();
  const path = [{}, {}, {}, { shiftKey: true }].map((more) => {
    press("Tab", more);
    return document.activeElement!.className;
  });
  // Three Tabs go to cancel, confirm and round to cancel again; Shift+Tab then goes backwards past
  // the first button to confirm.
  expect(path.map((name) => name.replace("quit-modal-", ""))).toEqual(["cancel", "confirm", "cancel", "confirm"]);
  // An Escape during text composition belongs to the input method, so it does not close the
  // dialog. It is also the one key that the page hears, as the last check shows.
  press("Escape", { isComposing: true });
  expect(find(".quit-modal-overlay")).not.toBeNull();
  press("Escape");
  expect(heard.mock.calls.map(([event]) => event.isComposing)).toEqual([true]);
  document.removeEventListener("keydown", heard);
});

test("after a click on its text, the dialog still receives the keys, not the question behind it", async () => {
  void showQuitConfirmModal();
  await vi.waitFor(() => expect(document.activeElement).toBe(find(".quit-modal-cancel")));
  await userEvent.click(find(".quit-modal p"));
  // If the click had taken the focus away from the cancel button, Enter would not press it and the
  // dialog would still be open.
  await userEvent.keyboard("4{Enter}");
  expect([find(".quit-modal"), (find("#answer") as HTMLInputElement).value]).toEqual([null, ""]);
});
