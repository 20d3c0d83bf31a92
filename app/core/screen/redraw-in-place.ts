// Changes a part of the page without replacing its elements, so that focus, scrolling and animations continue. Used for parts
// that are being touched, such as a board. A part that appears and disappears needs a wrapper of its own, otherwise the
// elements after it are shifted and changed.
import { typeset } from "../language/typeset.ts";
import { pruneUiActions } from "./actions.ts";
import { sayNewMessages } from "./announcer.ts";
import { keepFocus } from "./kept-focus.ts";
import type { Markup } from "./markup.ts";

/**
 * Changes `element` until its content equals `markup`. An element with a new `data-key` is replaced. An element with
 * `data-kept` is not changed, because other code draws its content.
 */
export function redrawInPlace(element: Element, markup: Markup): void {
  const wanted = document.createElement("template");
  wanted.innerHTML = typeset(markup.markup);
  sayNewMessages(element, () => keepFocus(element, () => adoptChildren(element, wanted.content)));
  pruneUiActions();
}

function adoptChildren(shown: Node, wanted: Node): void {
  const nodes = [...wanted.childNodes];
  for (const [i, node] of nodes.entries()) {
    const present = shown.childNodes[i];
    if (!present) shown.appendChild(node);
    else if (present.isEqualNode(node)) continue;
    else if (present instanceof Element && node instanceof Element && isSame(present, node)) {
      if (!node.hasAttribute("data-kept")) adopt(present, node);
    } else if (present.nodeType !== Node.TEXT_NODE || node.nodeType !== Node.TEXT_NODE)
      shown.replaceChild(node, present);
    else if (present.nodeValue !== node.nodeValue) present.nodeValue = node.nodeValue;
  }
  while (shown.childNodes.length > nodes.length) shown.lastChild!.remove();
}

const isSame = (one: Element, other: Element): boolean =>
  one.tagName === other.tagName && one.getAttribute("data-key") === other.getAttribute("data-key");

function adopt(shown: Element, wanted: Element): void {
  // A heading only keeps the focus while it has its `tabindex`.
  const isHeld = (name: string) => name === "tabindex" && shown === document.activeElement;
  for (const { name } of [...shown.attributes])
    if (!wanted.hasAttribute(name) && !isHeld(name)) shown.removeAttribute(name);
  for (const { name, value } of wanted.attributes)
    if (shown.getAttribute(name) !== value) shown.setAttribute(name, value);
  adoptChildren(shown, wanted);
}
