// For what is under a finger while it changes, such as a board: the elements stay, and with them focus, scrolling and
// whatever moves. Parts that come and go need a place of their own, or those behind them move up and change.
import { typeset } from "../language/typeset.ts";
import { pruneUiActions } from "./actions.ts";
import { sayNewMessages } from "./announcer.ts";
import { keepFocus } from "./kept-focus.ts";
import type { Markup } from "./markup.ts";

/**
 * Makes a part of the page look like the markup. An element with another `data-key` than before is a new one; one with
 * `data-kept` stays whole, because somebody else draws in it.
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
  // A heading has the focus by its tabindex only.
  const isHeld = (name: string) => name === "tabindex" && shown === document.activeElement;
  for (const { name } of [...shown.attributes])
    if (!wanted.hasAttribute(name) && !isHeld(name)) shown.removeAttribute(name);
  for (const { name, value } of wanted.attributes)
    if (shown.getAttribute(name) !== value) shown.setAttribute(name, value);
  adoptChildren(shown, wanted);
}
