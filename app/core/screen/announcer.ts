// What a player hears who does not see the page. A message on the screen is a `role="status"`, whether it comes with its
// text or gets another one; `announce` is for what does not stand there.
import { sentences } from "../language/joined-texts.ts";

/** A screen reader says by itself what changes in these. What nobody sees is no message, but another voice. */
const LIVE = ":is([role=status], [role=alert], [aria-live=polite]):not(.sr-only)";
const SPOKEN_AFTER_MS = 50;
/** "Chargement…" is no news where it has gone by the time one would hear it. */
const LASTING_MS = 1000;
/** Long enough for every screen reader to take it. Then nobody finds it at the foot of a later screen. */
const KEPT_MS = 5000;

/** What is about to be spoken. */
let unspoken: string[] = [];
let spoken: { announcer?: Element; ending?: ReturnType<typeof setTimeout> } = {};

/**
 * Speaks a short text through screen readers. Emptied first, so the same text is read twice. What comes at the same time
 * is read as one: the second text would silence the first.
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
  // A dialog has come in between.
  if (announcer !== prepared) return void setTimeout(speak, SPOKEN_AFTER_MS, announcer);
  clearTimeout(spoken.ending);
  spoken.announcer?.replaceChildren();
  announcer.textContent = unspoken.length > 1 ? sentences(...new Set(unspoken)) : unspoken[0]!;
  unspoken = [];
  spoken = { announcer, ending: setTimeout(() => announcer.replaceChildren(), KEPT_MS) };
}

/** Under an open dialog the page is silent: whoever speaks then does it inside. */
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

/** Draws a part of the page, and says the messages that have come with it: a screen reader only hears them change. */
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
  // By then the focus is where it belongs, and what has the focus is being read already.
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

/** Each of its lines is a sentence. */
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
