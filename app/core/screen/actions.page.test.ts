/*
 * Draws small pieces of markup into an otherwise empty page, then clicks and presses keys on them
 * to check how actions are run. Importing page-listeners.ts connects the page's events to the
 * handlers, so the tests never call these directly. Most tests note which callbacks ran and in
 * what order. The registry of actions is shared by all tests, and each redraw removes entries
 * whose elements have left the page.
 */
import { afterEach, expect, test, vi } from "vitest";
import { promoteClickableCardsToButtons, redraw, uiActionAttrs } from "./actions.ts";
import { html, type Markup } from "./markup.ts";
import "./page-listeners.ts";

/**
 * The root must be in the document before redraw, which otherwise removes the new actions at once.
 */
function show(markup: Markup): HTMLElement {
  const root = document.createElement("main");
  document.body.replaceChildren(root);
  redraw(root, markup);
  promoteClickableCardsToButtons(root);
  return root;
}
/**
 * Returns false if a handler prevented the default, which needs a cancelable event.
 */
const press = (element: Element, key: string) =>
  element.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true, cancelable: true }));

afterEach(() => vi.restoreAllMocks());

test("a button inside a clickable card runs its own action only, and hides the click from the rest of the page", () => {
  const ran: string[] = [];
  const root = show(
    html`<div class="card" ${uiActionAttrs(() => ran.push("card"))}><b>open</b>
      <button ${uiActionAttrs(() => ran.push("button"), { stopPropagation: true })}><i>x</i></button></div>`,
  );
  root.addEventListener("click", () => ran.push("page"));
  root.querySelector("i")!.click();
  root.querySelector("b")!.click();
  // The first click starts inside the button, so the nearest action is the button's, and stopping
  // it keeps "page" out. The second reaches the card and then the page.
  expect(ran).toEqual(["button", "card", "page"]);
});

test("an element keeps its action only while it is in the document, and no key is used again", async () => {
  const ran: string[] = [];
  const old = show(html`<button ${uiActionAttrs(() => ran.push("old"))}>1</button>`).firstElementChild as HTMLElement;
  const root = show(html`<button ${uiActionAttrs(() => ran.push("new"))}>2</button>`);
  // The second show already removed the action of the old button, so putting the element back does
  // not revive it.
  root.append(old);
  for (const button of root.querySelectorAll("button")) button.click();
  expect(ran).toEqual(["new"]);
  expect(Number(root.querySelector("button")!.dataset["uiAction"])).toBeGreaterThan(Number(old.dataset["uiAction"]));
});

test("an action that fails, also asynchronously, is logged, and the page still works", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const thrown = new Error("now");
  const rejected = new Error("later");
  const root = show(html`
    <button ${uiActionAttrs(() => {
      throw thrown;
    })}>1</button>
    <button ${uiActionAttrs(() => Promise.reject(rejected))}>2</button>`);
  for (const button of root.querySelectorAll("button")) button.click();
  await vi.waitFor(() =>
    expect(log.mock.calls).toEqual([
      ["[UI action]", thrown],
      ["[UI action]", rejected],
    ]),
  );
});

test("a button that waits for a server ignores further presses, sends no form, and works again after the reply", async () => {
  const answers: (() => void)[] = [];
  const ask = (event: Event) => {
    event.preventDefault();
    return new Promise<void>((answer) => answers.push(answer));
  };
  const root = show(html`<form><button ${uiActionAttrs(ask, { asks: true })}>Rejoindre</button></form>`);
  const sent = vi.fn((event: Event) => event.preventDefault());
  root.addEventListener("submit", sent);
  const button = root.querySelector("button")!;
  button.click();
  button.click();
  // The second press asks nothing and is itself prevented, so the form stays unsent.
  expect([answers.length, button.ariaBusy, sent.mock.calls.length]).toEqual([1, "true", 0]);
  answers[0]!();
  // The busy mark goes only after the promise has settled, a little later than the answer.
  await vi.waitFor(() => expect(button.ariaBusy).toBeNull());
  button.click();
  expect(answers).toHaveLength(2);
});

test("clickable cards become buttons for keyboards and screen readers, and keep other roles", () => {
  const run = vi.fn();
  const root = show(html`
    <div class="card" ${uiActionAttrs(run)}>  ${"mot  ".repeat(40)}</div>
    <div class="feature-card" tabindex="3" ${uiActionAttrs(run)}><span class="card-title">Tour</span></div>
    <div class="card" role="link" ${uiActionAttrs(run)}>lien</div>
    <button class="card" ${uiActionAttrs(run)}>bouton</button>
    <div class="card">rien</div>`);
  const marks = [...root.children].map((card) => [card.role, card.getAttribute("tabindex"), card.ariaLabel]);
  // The first label is the text with its blanks collapsed, cut at 80 characters: 20 times "mot "
  // with the last blank kept. A card with a title gets no label.
  expect(marks).toEqual([
    ["button", "0", "mot ".repeat(20)],
    ["button", "3", null],
    ["link", null, null],
    [null, null, null],
    [null, null, null],
  ]);

  expect(press(root.children[0]!, " "), "space must not scroll the page").toBe(false);
  expect(press(root.children[3]!, "Enter"), "a native button presses itself").toBe(true);
  // The one call comes from the space key on the first card.
  expect(run).toHaveBeenCalledTimes(1);
});
