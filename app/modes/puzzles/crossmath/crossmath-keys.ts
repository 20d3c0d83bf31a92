// Keyboard control of cross numbers: arrow keys move between cells, digits choose a number, Enter places it.
import { digitOf } from "../../../core/screen/menu-keys.ts";

/** Digits typed within this time belong to the same number. */
const SAME_NUMBER_MS = 900;

const DIRECTIONS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

const middleOf = (element: Element) => {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { x: left + width / 2, y: top + height / 2 };
};

/** The nearest button in the direction of the arrow key. Sideways distance counts double. */
function neighbour(from: Element, buttons: Iterable<HTMLElement>, [right, down]: readonly [number, number]) {
  const start = middleOf(from);
  let best: { button: HTMLElement; far: number } | undefined;
  for (const button of buttons) {
    const { x, y } = middleOf(button);
    const [dx, dy] = [x - start.x, y - start.y];
    const ahead = dx * right + dy * down;
    const far = ahead + 2 * Math.abs(dx * down + dy * right);
    if (ahead > 1 && (!best || far < best.far)) best = { button, far };
  }
  return best?.button;
}

/** `choose` gets the digits typed so far and returns whether a number starts with them. */
export function playByKeyboard(screen: HTMLElement, choose: (typed: string) => boolean): void {
  let typed = "";
  let last = 0;
  screen.addEventListener("keydown", (event) => {
    if (event.ctrlKey || event.metaKey || event.altKey || !(event.target instanceof Element)) return;
    const digit = digitOf(event);
    if (digit) {
      event.preventDefault();
      const longer = event.timeStamp - last < SAME_NUMBER_MS ? typed + digit : digit;
      typed = choose(longer) ? longer : digit;
      if (typed !== longer) choose(digit);
      last = event.timeStamp;
      return;
    }
    typed = "";
    const arrow = event.target.matches(".cm-cell, .cm-number") && DIRECTIONS[event.key];
    if (!arrow) return;
    event.preventDefault();
    const buttons = screen.querySelectorAll<HTMLElement>(":is(.cm-cell, .cm-number):enabled");
    neighbour(event.target, buttons, arrow)?.focus();
  });
}
