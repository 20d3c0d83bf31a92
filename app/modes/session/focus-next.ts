import { bringIntoView } from "../../core/screen/shared-height.ts";

/** An impatient hand presses Enter twice: the second must not press what the first one brought. */
const AGAIN_MS = 350;

/**
 * Puts the player on the button that leads on. At once: a focus that moves later would cut short what is being said about
 * the answer.
 */
export function focusNext(button: HTMLElement | null | undefined): void {
  if (!button) return;
  const start = performance.now();
  button.addEventListener("keydown", (event) => {
    const isSame = event.repeat || performance.now() - start < AGAIN_MS;
    if (isSame && (event.key === "Enter" || event.key === " ")) event.preventDefault();
  });
  button.focus({ preventScroll: true });
  // Not below the window: a verdict and the way on belong together.
  bringIntoView(button);
}
