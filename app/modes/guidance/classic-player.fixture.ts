// Plays classic games with the keyboard only.
import { userEvent } from "vitest/browser";
import { state } from "../../core/game-state.ts";
import { formatReponse } from "../../core/language/answer-text.ts";

export const shown = (): string => document.getElementById("app")!.innerText.replace(/\s+/g, " ");

/** Answers `of` questions, the first `right` of them correctly. */
export async function answer(right: number, of: number): Promise<void> {
  for (let n = 0; n < of; n++) {
    const { reponseCorrecte, reponseFracDen } = state;
    const solution = formatReponse(reponseCorrecte) + (reponseFracDen ? `/${reponseFracDen}` : "");
    await userEvent.keyboard(`${n < right ? solution : "99999"}{Enter}`);
    await userEvent.keyboard("{Enter}");
  }
}

/** Moves to the button with the Tab key and presses it. */
export async function press(label: string | RegExp): Promise<void> {
  const seen = new Set<Element>();
  for (;;) {
    await userEvent.keyboard("{Tab}");
    const focused = document.activeElement!;
    if (focused.matches("button") && (focused as HTMLElement).innerText.match(label)) break;
    if (seen.has(focused)) throw new Error(`No key leads to ${label}`);
    seen.add(focused);
  }
  await userEvent.keyboard("{Enter}");
}
