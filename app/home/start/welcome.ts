// The frame of the first screens: a panel on the hill, the fox beside it, and one stroke for each completed step.
import { t } from "../../core/language/legacy-text.ts";
import { renderUiIcon, uiLabelText } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { mascotPicture } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { goBack, isGoingBack, render } from "../../core/screen/screen.ts";

interface WelcomeScreen {
  /** From 1 to 5. */
  step: number;
  title: Markup | string;
  subtitle: string;
  badge: string;
  content: Markup;
  /** A wider panel for long texts. */
  wide?: boolean;
  /** The fox and its speech bubble. */
  guide?: Markup;
  backAction?: (() => unknown) | false;
}

const STEPS = 5;

export function renderWelcome({ step, title, subtitle, badge, content, wide, guide, backAction }: WelcomeScreen): void {
  render(html`<div class="welcome ${wide && "is-wide"}"><div class="screen-shell info-panel">
<div class="tally" aria-hidden="true" style="--of:${STEPS}"><span style="inline-size:${(step / STEPS) * 100 - 2}%"></span></div>
<header class="hero-panel hero-compact">${
    backAction &&
    html`<button type="button" class="hero-back-btn" ${uiActionAttrs(() => goBack(backAction))} aria-label="${uiLabelText(t("back_button"))}">${renderUiIcon("back")}</button>`
  }<div class="hero-copy">
<div class="hero-top-line"><span class="hero-badge">${badge}</span></div>
<h1 class="title" tabindex="-1">${title}</h1><p class="subtitle">${subtitle}</p>
</div></header>
${content}</div>
<div class="welcome-guide">${guide ?? html`<img class="welcome-fox" src="${mascotPicture("happy")}" alt="">`}</div></div>`);
  // The pressed button no longer exists, so the new title gets the focus.
  if (step > 1 || isGoingBack()) document.querySelector<HTMLElement>(".welcome .title")?.focus({ preventScroll: true });
}
