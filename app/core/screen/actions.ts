// Clicks. Markup carries a key, never code: the function behind it, with every name and code it holds, stays here.
import { typeset } from "../language/typeset.ts";
import { sayNewMessages } from "./announcer.ts";
import { keepFocus } from "./kept-focus.ts";
import { html, type Markup } from "./markup.ts";
import { isStraySecondPress, noteNewView } from "./second-press.ts";

interface ActionOptions {
  /** No other click handler of the page runs for this click. */
  stopPropagation?: boolean;
  /** It asks a server: until the answer is there, the button shows it and is not pressed twice. */
  asks?: boolean;
}

type Action = (event: MouseEvent) => unknown;

const _uiActions = new Map<string, Required<ActionOptions> & { callback: Action }>();
let _uiActionSequence = 0;

/** For inside a start tag: html`<button ${uiActionAttrs(() => play(id))}>…</button>` */
export function uiActionAttrs(callback: Action, options: ActionOptions = {}): Markup {
  const key = String(++_uiActionSequence);
  _uiActions.set(key, { callback, stopPropagation: false, asks: false, ...options });
  return html`data-ui-action="${key}"`;
}

/** Forgets the actions whose element is gone. */
export function pruneUiActions(): void {
  const shown = new Set<string | null>();
  for (const element of document.querySelectorAll("[data-ui-action]"))
    shown.add(element.getAttribute("data-ui-action"));
  for (const key of _uiActions.keys()) if (!shown.has(key)) _uiActions.delete(key);
}

/** Writes new markup into a part of the page. The element must stand in the document, or its actions are forgotten. */
export function redraw(element: Element, markup: Markup): void {
  const draw = () => {
    element.innerHTML = typeset(markup.markup);
  };
  // A whole screen says itself where it begins.
  sayNewMessages(element, () => (element.id === "app" ? draw() : keepFocus(element, draw)));
  pruneUiActions();
}

/** Puts one element over the page, outside the screen: dialogs, messages, effects. Whoever adds it removes it. */
export function addToPage(markup: Markup): HTMLElement {
  sayNewMessages(document.body, () => document.body.insertAdjacentHTML("beforeend", typeset(markup.markup)));
  const added = document.body.lastElementChild as HTMLElement;
  if (added.matches("dialog, [role=dialog]")) noteNewView();
  return added;
}

/** Runs before every other click handler of the page. */
export function dispatchUiAction(event: MouseEvent): void {
  if (isStraySecondPress(event)) {
    // Nor may it send a form, tick a box or open a link.
    event.preventDefault();
    event.stopImmediatePropagation();
    return;
  }
  const control = event.target instanceof Element ? event.target.closest("[data-ui-action]") : null;
  if (!control || control.matches(":disabled")) return;
  const action = _uiActions.get(control.getAttribute("data-ui-action")!);
  if (!action) return;
  if (action.stopPropagation) event.stopImmediatePropagation();
  if (!action.asks) void run(action.callback, event);
  else if (control.ariaBusy === "true") event.preventDefault();
  else {
    control.ariaBusy = "true";
    void run(action.callback, event).then(() => control.removeAttribute("aria-busy"));
  }
}

async function run(callback: Action, event: MouseEvent): Promise<void> {
  try {
    await callback(event);
  } catch (error) {
    console.error("[UI action]", error);
  } finally {
    pruneUiActions();
  }
}

/** Enter and space press what is a button in role only. */
export function pressRoleButton(event: KeyboardEvent): void {
  const target = event.target;
  if ((event.key !== "Enter" && event.key !== " ") || !(target instanceof HTMLElement)) return;
  if (target.getAttribute("role") !== "button" || target.matches("button, a")) return;
  event.preventDefault();
  target.click();
}

/**
 * Enter in a field sends its form, half filled in or not. Where that could not be taken back, the form has no submit
 * button: there Enter only leaves the field, and puts the keyboard of a phone away.
 */
export function leaveFieldByEnter(event: KeyboardEvent): void {
  const { key, isComposing, target } = event;
  if (key !== "Enter" || isComposing || !(target instanceof HTMLInputElement) || !target.form) return;
  if ([...target.form.elements].some((element) => (element as HTMLButtonElement).type === "submit")) return;
  // A browser sends a form with a single field by itself.
  event.preventDefault();
  target.blur();
}

/** Cards that do something on a click are reached by keyboard and named by screen readers. */
export function promoteClickableCardsToButtons(root: Element | null): void {
  for (const card of root?.querySelectorAll(":is(.card, .feature-card)[data-ui-action]:not(button)") ?? []) {
    if ((card.getAttribute("role") ?? "button") !== "button") continue;
    card.setAttribute("role", "button");
    if (!card.hasAttribute("tabindex")) card.setAttribute("tabindex", "0");
    if (card.hasAttribute("aria-label") || card.querySelector(".card-title")) continue;
    const text = (card.textContent ?? "").trim().replace(/\s+/g, " ").slice(0, 80);
    if (text) card.setAttribute("aria-label", text);
  }
}
