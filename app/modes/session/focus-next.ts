import { bringIntoView } from "../../core/screen/shared-height.ts";

/** Ignores a second press of Enter within this time, because it was meant for the previous button. */
const AGAIN_MS = 350;

/**
 * Focuses the button for the next step. This must happen at once, because a later change of focus would interrupt the
 * announcement about the answer.
 */
export function focusNext(button: HTMLElement | null | undefined): void {
  if (!button) return;
  const start = performance.now();
  button.addEventListener("keydown", (event) => {
    const isSame = event.repeat || performance.now() - start < AGAIN_MS;
    if (isSame && (event.key === "Enter" || event.key === " ")) event.preventDefault();
  });
  button.focus({ preventScroll: true });
  // Scrolls the button into view, together with the verdict above it.
  bringIntoView(button);
}
