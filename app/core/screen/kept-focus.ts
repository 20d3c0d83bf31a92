// Keeps the focus on a button when the part of the page around it is redrawn. Otherwise the focus would go to the top of the
// page, and users of a screen reader would lose their place.

const CONTROLS = "button, a[href], input, select, textarea, summary";

interface Place {
  name: string;
  /** The position among the controls with the same name. */
  index: number;
  count: number;
}

/** Longer than a server normally needs. A button that is still disabled then has done its work, such as saving a choice. */
const OFF_MS = 2000;

/** The buttons that are disabled until a reply arrives. They get the focus back afterwards. */
const waiting = new WeakMap<Element, Place>();

let shelter: HTMLElement | undefined;

/** Whether a button in this part gets the focus back when its reply arrives. */
export const isFocusPromised = (part: Element): boolean => waiting.has(part);

/** Numbers are ignored, because "Tout télécharger (12)" and "Tout télécharger (11)" are the same button. */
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

/** Draws a part of a screen and restores the focus. `draw` may set the focus itself, synchronously. */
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
    // If rows were added or removed, the control at this position could belong to another row.
    const same = all.length === place.count ? all[place.index] : undefined;
    if (same?.matches(":disabled")) {
      waiting.set(part, place);
      setTimeout(leadOn, OFF_MS, part, same);
    } else same?.focus({ preventScroll: true });
  });
}

/**
 * Moves the focus to the heading above the disabled button, so that the user knows the place. If the reply arrives later, the
 * button still gets the focus back.
 */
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
