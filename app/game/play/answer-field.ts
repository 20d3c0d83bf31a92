import { IS_MOBILE_APP } from "../../core/device.ts";

/**
 * Gives the answer field the focus, so that Enter submits the answer and does not press the last button again. On phones,
 * answers are typed on the page's own keypad.
 */
export function focusAnswer(): void {
  if (!IS_MOBILE_APP) document.getElementById("answerInput")?.focus({ preventScroll: true });
}
