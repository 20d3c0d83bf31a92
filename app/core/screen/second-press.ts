// Ignores the second half of a double click if the first click has opened a new screen or dialog.

/** On phones, `detail` is 1 for every tap, so the time and the position are compared. */
const AGAIN_MS = 350;
const SAME_PLACE_PX = 40;

let _first = { time: 0, x: 0, y: 0 };
let _viewChanged = false;
let _views = 0;

/** Called when a new screen or dialog appears under the pointer. */
export function noteNewView(): void {
  _viewChanged = true;
  _views++;
}

/** For games against the clock: the next click is meant for the new view, however soon it follows. */
export function expectQuickPress(): void {
  _viewChanged = false;
}

/** The number changes with every new screen or dialog. */
export const viewsShown = (): number => _views;

/** Whether this click is the second half of a double click that was meant for the previous view. */
export function isStraySecondPress(click: MouseEvent): boolean {
  const { timeStamp: time, clientX: x, clientY: y } = click;
  const isTouch = click instanceof PointerEvent && click.pointerType === "touch";
  const isTapAgain = isTouch && time - _first.time < AGAIN_MS && Math.hypot(x - _first.x, y - _first.y) < SAME_PLACE_PX;
  if (_viewChanged && (click.detail === 2 || isTapAgain)) return true;
  _first = { time, x, y };
  _viewChanged = false;
  return false;
}
