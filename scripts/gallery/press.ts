/** What a press changes is on the screen a moment later. */
export const settle = (): Promise<void> => new Promise((resolve) => setTimeout(resolve, 30));

/** Presses the first control that holds the text. The click happens at once, for whoever does not wait. */
export function press(selector: string, text = ""): Promise<void> {
  const controls = [...document.querySelectorAll<HTMLElement>(selector)];
  const found = controls.find(({ textContent }) => textContent!.includes(text));
  if (!found) throw new Error(`${selector} ${text} is not there`);
  found.click();
  return settle();
}
