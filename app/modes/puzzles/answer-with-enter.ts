/** For a screen that stays after an answer: Enter in the answer field presses the button that checks it. */
export function answerWithEnter(event: KeyboardEvent): void {
  if (event.key !== "Enter" || event.isComposing || !(event.target instanceof HTMLInputElement)) return;
  event.preventDefault();
  document.querySelector<HTMLElement>(".answer-row .validate-btn, .numpad-ok")?.click();
}
