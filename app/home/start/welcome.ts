// The frame of the first screens: a panel on the hill, the fox beside it, and one stroke for each step done.
import { mascotPicture } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { render } from "../../core/screen/screen.ts";

interface WelcomeScreen {
  /** 1 to 5. */
  step: number;
  title: Markup | string;
  subtitle: string;
  badge: string;
  content: Markup;
  /** More to read than elsewhere. */
  wide?: boolean;
  /** The fox and what it says. */
  guide?: Markup;
}

const STEPS = 5;

export function renderWelcome({ step, title, subtitle, badge, content, wide, guide }: WelcomeScreen): void {
  render(html`<div class="welcome ${wide && "is-wide"}"><div class="screen-shell info-panel">
<div class="tally" aria-hidden="true" style="--of:${STEPS}"><span style="inline-size:${(step / STEPS) * 100 - 2}%"></span></div>
<header class="hero-panel hero-compact"><div class="hero-copy">
<div class="hero-top-line"><span class="hero-badge">${badge}</span></div>
<h1 class="title" tabindex="-1">${title}</h1><p class="subtitle">${subtitle}</p>
</div></header>
${content}</div>
<div class="welcome-guide">${guide ?? html`<img class="welcome-fox" src="${mascotPicture("happy")}" alt="">`}</div></div>`);
  // The button that led here is gone: reading and the Tab key go on from the new title.
  if (step > 1) document.querySelector<HTMLElement>(".welcome .title")?.focus({ preventScroll: true });
}
