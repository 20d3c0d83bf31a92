/** For a screen that stays: Enter in its answer field presses the button that checks the answer. */
export function answerWithEnter(event: KeyboardEvent): void {
  if (event.key !== "Enter" || event.isComposing || !(event.target instanceof HTMLInputElement)) return;
  event.preventDefault();
  document.querySelector<HTMLElement>(".answer-row .validate-btn, .numpad-ok")?.click();
}
