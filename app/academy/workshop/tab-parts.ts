// Shared parts of the academy's tabs: headings with folded advice, folds, and links to cards.

import { labelled } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import type { AcademySession, TabId } from "../session/academy-session.ts";
import { openAcademyTab } from "../session/main-screen.ts";
import type { AcademyView } from "../session/tabs.ts";

interface Fold {
  open?: boolean;
  /** Only one fold of a group is open at a time. */
  group?: string;
  /** Added to the accessible name when several folds have the same label. */
  about?: string;
}

/** A fold that stays open or closed while the academy is open. */
export const folded = (
  { session }: AcademyView,
  key: string,
  summary: Fragment,
  content: Fragment,
  { open = false, group = "", about = "" }: Fold = {},
): Markup =>
  html`<details class="academy-folded" data-academy-panel="${key}" ${group && html`name="${group}"`} ${(session.panels[key] ?? open) && "open"}><summary ${about && html`aria-label="${labelled(String(summary), about)}"`}>${summary}</summary><div>${content}</div></details>`;

interface TabHeading {
  kicker: string;
  title: string;
  advice: readonly string[];
}

export const tabHeading = (view: AcademyView, key: string, { kicker, title, advice }: TabHeading): Markup =>
  html`<header class="academy-heading"><p class="panel-kicker">${kicker}</p><h2>${title}</h2>${folded(
    view,
    `${key}Advice`,
    html`${renderUiIcon("help")}${runtimeUi("Règles et conseils")}`,
    advice.map((text) => html`<p>${text}</p>`),
  )}</header>`;

/** A list of named steps with the completed ones marked. */
export function stepList(label: string, steps: readonly string[], done: number, later = (i: number) => i + 1): Markup {
  return html`<ol class="academy-stages" aria-label="${label}">${steps.map((step, i) => {
    const isDone = i < done;
    return html`<li class="${isDone && "is-done"}" ${i === done && html`aria-current="step"`}><span>${isDone ? renderUiIcon("check", { label: runtimeUi("Terminé") }) : later(i)}</span>${step}</li>`;
  })}</ol>`;
}

export const amountBar = (value: number, most: number): Markup =>
  html`<span class="bar" aria-hidden="true"><span style="inline-size:${Math.min(100, (100 * value) / most)}%"></span></span>`;

/** Opens all folds around the card, scrolls to it and marks it. The focus moves to its heading. */
export function revealCard(selector: string): boolean {
  const card = document.querySelector<HTMLElement>(`#app [data-academy-tab] ${selector}`);
  if (!card) return false;
  for (const notes of card.querySelectorAll<HTMLDetailsElement>(":scope > details")) notes.open = true;
  for (let fold = card.closest("details"); fold; fold = fold.parentElement!.closest("details")) fold.open = true;
  for (const other of document.querySelectorAll("#app .is-pointed-at")) other.classList.remove("is-pointed-at");
  card.classList.add("is-pointed-at");
  (card.querySelector<HTMLElement>("[tabindex='-1'], :scope > summary") ?? card).focus({ preventScroll: true });
  card.scrollIntoView({ block: "nearest", behavior: "instant" });
  return true;
}

/** For a button that leads to a card on another tab. */
export const leadTo = (session: AcademySession, tab: TabId, selector: string) => (): void => {
  openAcademyTab(session, tab);
  renderAcademy(session);
  revealCard(selector);
};
