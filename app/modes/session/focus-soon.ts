/** An impatient hand presses Enter twice: the second must not press what the first one brought. */
const AGAIN_MS = 350;

export function focusSoon(element: HTMLElement | null | undefined): void {
  const before = document.activeElement;
  setTimeout(() => {
    const { activeElement } = document;
    // The player may have gone elsewhere meanwhile.
    if (element?.isConnected && (activeElement === before || activeElement === document.body))
      element.focus({ preventScroll: true });
  }, AGAIN_MS);
}
