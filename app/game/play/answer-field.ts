import { IS_MOBILE_APP } from "../../core/device.ts";

/** Enter is meant for the answer, whatever was pressed before. On phones our own keypad types. */
export function focusAnswer(): void {
  if (!IS_MOBILE_APP) document.getElementById("answerInput")?.focus({ preventScroll: true });
}
