// The panel at the top of every results screen: the fox, the result and the next steps.

import { sentences } from "../../core/language/joined-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { mascotPicture, spotlightFox } from "../../core/screen/effects.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { ProgressionResult, ProgressionSession } from "../../game/progress/learning-results.ts";
import { renderEarnedChest } from "../../game/rewards/learning-rewards.ts";

interface ResultPanel {
  /** The name of the region for screen readers. */
  label: string;
  heading: Fragment;
  content: Fragment;
  /** If set, the chest of the game is opened in this panel instead of below it. */
  earned?: ProgressionSession | ProgressionResult | null | undefined;
  /** The first button is the recommended next step. */
  buttons: readonly (readonly [icon: string, label: string, action: () => unknown])[];
  face: "celebrate" | "happy" | "idle";
}

/** Announces the text of the panel, except for a heading with the focus, which is already being read. */
export function sayResult(): void {
  const lines = document.querySelectorAll(".spotlight.tfx-play-results :is(h2, h2 ~ p):not(:focus)");
  announce(sentences(...[...lines].map(({ textContent }) => textContent.trim())));
}

export function resultPanel({ label, heading, content, earned, buttons, face }: ResultPanel): Markup {
  return html`<section class="spotlight tfx-play-results" aria-label="${label}"><div class="spotlight-copy">
<h2 class="num" tabindex="-1">${heading}</h2>
${content}
${renderEarnedChest(earned)}
<div class="network-actions">${buttons.map(
    ([icon, text, action], i) =>
      html`<button type="button" class="${i ? "mini-action-btn" : "validate-btn"}" ${uiActionAttrs(action)}>${renderUiIcon(icon)}${text}</button>`,
  )}</div>
</div>${spotlightFox(mascotPicture(face))}</section>`;
}
