import { clearTimer } from "../../core/clocks.ts";
import { state } from "../../core/game-state.ts";
import { redraw } from "../../core/screen/actions.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { render } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";

let shown: Element | null = null;

/**
 * Shows a question or its feedback. Within a game only the middle of the page is drawn again: the navigation around it
 * would cost half of the time, and flicker.
 */
export function renderGameScreen(markup: Markup): void {
  const middle = state.resultats.length > 0 && shown?.isConnected && shown.parentElement;
  if (middle) {
    clearTimer();
    removeKeyHandler();
    noteNewView();
    redraw(middle, markup);
    window.scrollTo({ top: 0, left: 0, behavior: "instant" });
  } else {
    render(markup);
  }
  shown = document.querySelector("#app :is(.game-shell, .tfx-feedback)");
}
