// An impatient hand presses twice. The second press must not hit what the first one brought.

/** Phones count each tap as a first click, so time and place tell. */
const AGAIN_MS = 350;
const SAME_PLACE_PX = 40;

let _first = { time: 0, x: 0, y: 0 };
let _viewChanged = false;
let _views = 0;

/** A screen or a dialog has just come under the pointer. */
export function noteNewView(): void {
  _viewChanged = true;
  _views++;
}

/** Against the clock nobody can wait: the next press is meant for the new view, however soon it comes. */
export function expectQuickPress(): void {
  _viewChanged = false;
}

/** Another number says that something new is looked at. */
export const viewsShown = (): number => _views;

/** Whether this click is the second half of a double one, and meant for the view before. */
export function isStraySecondPress(click: MouseEvent): boolean {
  const { timeStamp: time, clientX: x, clientY: y } = click;
  const isTouch = click instanceof PointerEvent && click.pointerType === "touch";
  const isTapAgain = isTouch && time - _first.time < AGAIN_MS && Math.hypot(x - _first.x, y - _first.y) < SAME_PLACE_PX;
  if (_viewChanged && (click.detail === 2 || isTapAgain)) return true;
  _first = { time, x, y };
  _viewChanged = false;
  return false;
}
