import { clearTimer } from "../../core/clocks.ts";
import { gameRules, state } from "../../core/game-state.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { render } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { scrollToTop } from "../../core/screen/shared-height.ts";

/** Rounds with other players are left through the navigation, unless their activity has a button for it. */
export const hasQuitButton = (): boolean => Boolean(gameRules().quitButton ?? !state.sharedRoundId);

/** On phones the navigation is hidden during a game, unless it is the only way to leave. */
export const leftBy = (): Markup | false => !hasQuitButton() && html`data-left-by="navigation"`;

let shown: Element | null = null;

/**
 * Shows a question or its feedback. Within a game only the middle of the page is drawn again. Drawing the navigation too would
 * take twice as long and flicker.
 */
export function renderGameScreen(markup: Markup): void {
  const middle = state.resultats.length > 0 && shown?.isConnected && shown.parentElement;
  if (middle) {
    clearTimer();
    removeKeyHandler();
    noteNewView();
    redraw(middle, markup);
    scrollToTop();
  } else {
    render(markup, { kind: "game" });
  }
  shown = document.querySelector("#app :is(.game-shell, .tfx-feedback)");
}
