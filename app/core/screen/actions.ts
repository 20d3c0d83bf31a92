// Click handlers. Markup only contains a key. The function for it, with all the names and codes it uses, is kept here.
import { typeset } from "../language/typeset.ts";
import { sayNewMessages } from "./announcer.ts";
import { keepFocus } from "./kept-focus.ts";
import { html, type Markup } from "./markup.ts";
import { isStraySecondPress, noteNewView } from "./second-press.ts";

interface ActionOptions {
  /** No other click handler of the page runs for this click. */
  stopPropagation?: boolean;
  /** The action sends a request. Until the reply arrives, the button shows that it is waiting and ignores further presses. */
  asks?: boolean;
}

type Action = (event: MouseEvent) => unknown;

const _uiActions = new Map<string, Required<ActionOptions> & { callback: Action }>();
let _uiActionSequence = 0;

/** For use inside a start tag: html`<button ${uiActionAttrs(() => play(id))}>…</button>` */
export function uiActionAttrs(callback: Action, options: ActionOptions = {}): Markup {
  const key = String(++_uiActionSequence);
  _uiActions.set(key, { callback, stopPropagation: false, asks: false, ...options });
  return html`data-ui-action="${key}"`;
}

/** Removes the actions whose elements are no longer in the document. */
export function pruneUiActions(): void {
  const shown = new Set<string | null>();
  for (const element of document.querySelectorAll("[data-ui-action]"))
    shown.add(element.getAttribute("data-ui-action"));
  for (const key of _uiActions.keys()) if (!shown.has(key)) _uiActions.delete(key);
}

/** Writes new markup into a part of the page. The element must be in the document, or the actions in the markup are removed. */
export function redraw(element: Element, markup: Markup): void {
  const draw = () => {
    element.innerHTML = typeset(markup.markup);
  };
  // For a whole screen, the calling code sets the focus.
  sayNewMessages(element, () => (element.id === "app" ? draw() : keepFocus(element, draw)));
  pruneUiActions();
}

/** Adds an element above the screen, such as a dialog, a message or an effect. The caller must remove it. */
export function addToPage(markup: Markup): HTMLElement {
  sayNewMessages(document.body, () => document.body.insertAdjacentHTML("beforeend", typeset(markup.markup)));
  const added = document.body.lastElementChild as HTMLElement;
  if (added.matches("dialog, [role=dialog]")) noteNewView();
  return added;
}

/** Runs before all other click handlers of the page. */
export function dispatchUiAction(event: MouseEvent): void {
  if (isStraySecondPress(event)) {
    // The click must not send a form, tick a box or open a link either.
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

/** Makes Enter and space work on elements that only have the role of a button. */
export function pressRoleButton(event: KeyboardEvent): void {
  const target = event.target;
  if ((event.key !== "Enter" && event.key !== " ") || !(target instanceof HTMLElement)) return;
  if (target.getAttribute("role") !== "button" || target.matches("button, a")) return;
  event.preventDefault();
  target.click();
}

/**
 * Enter in a field normally sends its form, even if it is incomplete. A form whose action cannot be undone has no submit
 * button: there, Enter only leaves the field and closes the keyboard of a phone.
 */
export function leaveFieldByEnter(event: KeyboardEvent): void {
  const { key, isComposing, target } = event;
  if (key !== "Enter" || isComposing || !(target instanceof HTMLInputElement) || !target.form) return;
  if ([...target.form.elements].some((element) => (element as HTMLButtonElement).type === "submit")) return;
  // Browsers send a form with a single field even without a submit button.
  event.preventDefault();
  target.blur();
}

/** Makes clickable cards focusable and gives them the role of a button. */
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
