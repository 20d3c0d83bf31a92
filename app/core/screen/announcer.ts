// Texts for screen readers. A message on the screen has `role="status"` and is announced when it appears or changes. `announce`
// is for texts that are not visible on the screen.
import { sentences } from "../language/joined-texts.ts";

/**
 * Screen readers announce changes in these elements themselves. Invisible elements are excluded, because they are used for
 * `announce`.
 */
const LIVE = ":is([role=status], [role=alert], [aria-live=polite]):not(.sr-only)";
const SPOKEN_AFTER_MS = 50;
/** "Chargement…" is only announced if it is still shown after this time. */
const LASTING_MS = 1000;
/**
 * Long enough for every screen reader. Afterwards the text is removed, so that nobody finds it at the end of a later screen.
 */
const KEPT_MS = 5000;

/** Texts that are announced next. */
let unspoken: string[] = [];
let spoken: { announcer?: Element; ending?: ReturnType<typeof setTimeout> } = {};

/**
 * Has a short text read by screen readers. The element is emptied first, so that the same text can be read twice. Texts
 * announced at the same time are joined, because the second one would interrupt the first.
 */
export function announce(text: string): void {
  const announcer = text && announcerNow();
  if (!announcer) return;
  announcer.textContent = "";
  unspoken.push(text);
  setTimeout(speak, SPOKEN_AFTER_MS, announcer);
}

function speak(prepared: Element): void {
  const announcer = announcerNow();
  if (!unspoken.length || !announcer) return;
  // A dialog was opened or closed in the meantime.
  if (announcer !== prepared) return void setTimeout(speak, SPOKEN_AFTER_MS, announcer);
  clearTimeout(spoken.ending);
  spoken.announcer?.replaceChildren();
  announcer.textContent = unspoken.length > 1 ? sentences(...new Set(unspoken)) : unspoken[0]!;
  unspoken = [];
  spoken = { announcer, ending: setTimeout(() => announcer.replaceChildren(), KEPT_MS) };
}

/** Screen readers ignore the page behind an open dialog, so the announcing element must be inside the dialog. */
function announcerNow(): Element | null {
  const own = document.getElementById("sr-announcer");
  const dialog = [...document.querySelectorAll("dialog[open]")].at(-1);
  if (!dialog || !own) return own;
  const inside = dialog.querySelector(":scope > .sr-only[role=status]");
  if (inside) return inside;
  const copy = own.cloneNode() as Element;
  copy.removeAttribute("id");
  dialog.append(copy);
  return copy;
}

const liveIn = (part: ParentNode): Element[] => [...part.querySelectorAll(LIVE)];

/**
 * Draws a part of the page and announces the messages in it. Screen readers only announce elements that change after they were
 * added.
 */
export function sayNewMessages(part: Element, draw: () => void): void {
  const known = new Set(liveIn(part));
  const shown = new Set([...known].map(textOf));
  draw();
  if (part.closest(LIVE)) return;
  const messages = liveIn(part).filter(
    (message) =>
      message.matches("[role=status]") &&
      !known.has(message) &&
      !message.parentElement!.closest("[role=status]") &&
      !shown.has(textOf(message)),
  );
  const news = messages.filter((message) => textOf(message) && !isWaiting(message));
  const waits = messages.filter(isWaiting);
  // Announced after the focus has been set, because a message with the focus is already being read.
  if (news.length) setTimeout(sayThose, 0, news);
  if (waits.length) setTimeout(() => sayThose(waits.filter(isWaiting)), LASTING_MS);
}

const isWaiting = (message: Element): boolean => textOf(message).endsWith("…");

function sayThose(messages: readonly Element[]): void {
  const others = new Set(
    liveIn(document)
      .filter((other) => !messages.includes(other))
      .map(textOf),
  );
  for (const message of messages)
    if (message.isConnected && !message.contains(document.activeElement) && !others.has(textOf(message)))
      announce(textOf(message));
}

/** Reads each line of the message as a sentence. */
function textOf(message: Element): string {
  const lines = new Map<Element | null, string>();
  const walker = document.createTreeWalker(message, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const text = walker.currentNode;
    if (text.parentElement!.closest("[aria-hidden=true], [hidden], button")) continue;
    const line = text.parentElement!.closest("p, h2, h3, li, div, section");
    lines.set(line, (lines.get(line) ?? "") + text.nodeValue);
  }
  const said = [...lines.values()].map((line) => line.replace(/\s+/g, " ").trim()).filter(Boolean);
  return said.length > 1 ? sentences(...said) : (said[0] ?? "");
}
