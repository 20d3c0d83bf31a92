// What the screens of the academy are built from: pictures, amounts, prices, panels, and the buttons that begin something.

import { labelled } from "../../core/language/joined-texts.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import type { AcademyAction } from "../../rules/academy/action.ts";
import { type Amounts, RESOURCES, type ResourceId } from "../../rules/academy/resources.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { ART, academyArt } from "./academy-pictures.ts";
import type { AcademyView } from "./tabs.ts";

/** Behind an amount; without one it names them all. */
export const resourceLabel = (resource: ResourceId, amount = 2): string => {
  const n = Math.abs(amount);
  return {
    knowledge: runtimeUi("{n|Savoir|Savoirs}", { n }),
    wood: runtimeUi("Bois"),
    crystal: runtimeUi("{n|Cristal|Cristaux}", { n }),
  }[resource];
};

const RESOURCE_ICONS: Readonly<Record<ResourceId, UiIconName>> = { knowledge: "book", wood: "leaf", crystal: "gem" };
export const resourceIcon = (resource: ResourceId): Markup =>
  html`<span class="academy-resource" data-resource="${resource}">${renderUiIcon(RESOURCE_ICONS[resource])}</span>`;

/** "+7", "−4" */
export const signed = (amount: number): string => `${amount > 0 ? "+" : ""}${uiNumber(amount)}`.replace("-", "−");

export const amountsOf = (amounts: Amounts): (readonly [ResourceId, number])[] =>
  RESOURCES.flatMap((resource) => (amounts[resource] ? [[resource, amounts[resource]] as const] : []));

/** Amounts with their pictures and names. `write` turns each into text, with a sign for example. `thing` is one that is no resource. */
export const academyAmounts = (amounts: Amounts, write: (amount: number) => string = uiNumber, thing = ""): Markup =>
  html`<ul class="academy-amounts">${amountsOf(amounts).map(
    ([resource, amount]) =>
      html`<li data-resource="${resource}">${academyArt(ART[resource])}<strong class="num">${write(amount)}</strong> <span>${resourceLabel(resource, amount)}</span></li>`,
  )}${thing && html`<li><strong class="num">${write(1)}</strong> <span>${thing}</span></li>`}</ul>`;

export const academyCost = (cost: Amounts): Markup =>
  amountsOf(cost).length
    ? academyAmounts(cost)
    : html`<p class="academy-note">${runtimeUi("Aucune ressource à dépenser")}</p>`;

/** Begins an action. It cannot be pressed while the rules refuse or a series waits. */
export function academyActionButton(
  { session, room, does }: AcademyView,
  action: AcademyAction,
  label: Fragment,
  look = "validate-btn",
  /** What it is about, where several of that label stand on the screen. */
  thing = "",
): Markup {
  const isOff = session.run !== null || !AcademyRules.canAction(room, action).ok;
  return html`<button type="button" class="${look}" data-academy-action="${action.type}" data-academy-target="${action.target}" ${thing && html`aria-label="${labelled(String(label), thing)}"`} ${isOff && "disabled"} ${does((open) => startAction(open, action))}>${label}</button>`;
}

interface Panel {
  heading: Fragment;
  content: Fragment;
  icon?: UiIconName;
  /** A line under the heading, while it is closed too. */
  hint?: Fragment;
  /** Open until the player closes it. */
  open?: boolean;
}

/** Opens and closes, and stays so while the academy is open. */
export const academyPanel = (
  { session }: AcademyView,
  key: string,
  { heading, content, icon, hint, open = false }: Panel,
): Markup =>
  html`<details class="fold academy-panel" data-academy-panel="${key}" ${(session.panels[key] ?? open) && "open"}><summary>${icon && renderUiIcon(icon)}<span><strong>${heading}</strong>${hint && html`<small>${hint}</small>`}</span></summary><div class="academy-panel-body">${content}</div></details>`;
