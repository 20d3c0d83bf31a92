// Shows a question of the process in a dialog of the page.
import type { BridgeQuestion } from "./messages.ts";
import { questionRows } from "./question-rows.ts";

/** The process sends French texts. The page knows the player's language. */
function inPlayersLanguage(french: string): string {
  const column = ["fr", "en", "es", "zh"].indexOf(document.documentElement.lang);
  return questionRows().find(([text]) => text === french)?.[Math.max(column, 0)] ?? french;
}

export function showQuestion(
  { title, message, detail, buttons, cancel }: BridgeQuestion,
  answer: (chosen: number) => void,
): void {
  const box = document.createElement("dialog");
  box.className = "dialog";
  box.setAttribute("aria-label", inPlayersLanguage(title));
  const add = (tag: string, text: string, parent: Element = box) => {
    const element = document.createElement(tag);
    element.textContent = inPlayersLanguage(text);
    parent.append(element);
    return element;
  };
  add("h2", title);
  add("p", message).style.fontWeight = "700";
  add("p", detail);
  const choices = add("div", "");
  choices.className = "dialog-choices";

  const choose = (chosen: number) => {
    box.remove();
    answer(chosen);
  };
  const controls = buttons.map((text, index) => {
    const button = add("button", text, choices) as HTMLButtonElement;
    button.type = "button";
    button.className = "mini-action-btn";
    // Scripts must not answer: their clicks are not trusted.
    button.addEventListener("click", (event) => event.isTrusted && choose(index));
    return button;
  });
  box.addEventListener("cancel", () => choose(cancel));
  // The screen behind the dialog must not receive key events.
  for (const name of ["keydown", "keyup", "keypress"]) box.addEventListener(name, (event) => event.stopPropagation());

  document.body.append(box);
  box.showModal();
  controls[cancel]?.focus();
}
