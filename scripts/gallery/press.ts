/** The result of a press appears a moment later. */
export const settle = (): Promise<void> => new Promise((resolve) => setTimeout(resolve, 30));

/** Presses the first control that contains the text. The click happens synchronously, so awaiting the result is optional. */
export function press(selector: string, text = ""): Promise<void> {
  const controls = [...document.querySelectorAll<HTMLElement>(selector)];
  const found = controls.find(({ textContent }) => textContent!.includes(text));
  if (!found) throw new Error(`${selector} ${text} is not there`);
  found.click();
  return settle();
}
