// Whoever pressed a button stays on it when the part around it is drawn anew. Without this the focus falls to the top of
// the page, and a player who does not see it has lost his place.

const CONTROLS = "button, a[href], input, select, textarea, summary";

interface Place {
  name: string;
  /** Among those of that name. */
  index: number;
  count: number;
}

/** Longer than a server takes. What is still off has done its work, such as a choice that is kept. */
const OFF_MS = 2000;

/** While a button waits for its answer it is off, and takes the focus back afterwards. */
const waiting = new WeakMap<Element, Place>();

let shelter: HTMLElement | undefined;

/** Whether a button of this part gets the focus with its answer. */
export const isFocusPromised = (part: Element): boolean => waiting.has(part);

/** "Tout télécharger (12)" is the same button with 11. */
const nameOf = (control: Element): string =>
  [control.tagName, control.id || (control.ariaLabel ?? control.textContent).replace(/\d+/g, "").trim()].join(":");

const alike = (part: Element, name: string): HTMLElement[] =>
  [...part.querySelectorAll<HTMLElement>(CONTROLS)].filter((control) => nameOf(control) === name);

function placeOf(part: Element, control: Element): Place {
  const name = nameOf(control);
  const all = alike(part, name);
  return { name, index: all.indexOf(control as HTMLElement), count: all.length };
}

export const isLost = (): boolean =>
  document.activeElement === document.body || !!document.activeElement?.matches(":disabled");

/** Draws a part of a screen. Whoever draws may place the focus himself, at once. */
export function keepFocus(part: Element, draw: () => void): void {
  const held = document.activeElement;
  const isWaiting = isLost() || held === shelter;
  const place =
    held?.matches(CONTROLS) && part.contains(held) ? placeOf(part, held) : isWaiting ? waiting.get(part) : undefined;
  draw();
  waiting.delete(part);
  if (!place) return;
  queueMicrotask(() => {
    if (!isLost() || !part.isConnected) return;
    const all = alike(part, place.name);
    // Rows may have come or gone: the one in that place could be another's.
    const same = all.length === place.count ? all[place.index] : undefined;
    if (same?.matches(":disabled")) {
      waiting.set(part, place);
      setTimeout(leadOn, OFF_MS, part, same);
    } else same?.focus({ preventScroll: true });
  });
}

/** The heading above tells the player where he is. A late answer still gives the button its focus back. */
function leadOn(part: Element, control: HTMLElement): void {
  if (!isLost() || !control.isConnected || !control.matches(":disabled")) return;
  const headings = [...part.querySelectorAll<HTMLElement>("h1, h2, h3, h4")];
  const above = headings.filter(
    (heading) => heading.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING,
  );
  const heading = above.at(-1);
  if (!heading) return;
  shelter = heading;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}
