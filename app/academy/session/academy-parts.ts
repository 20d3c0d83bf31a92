// Shared parts of the academy's screens: amounts, prices, panels and action buttons.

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

/** The singular or plural that fits the amount; without an amount the plural. */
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

/** Such as "+7" or "−4". */
export const signed = (amount: number): string => `${amount > 0 ? "+" : ""}${uiNumber(amount)}`.replace("-", "−");

export const amountsOf = (amounts: Amounts): (readonly [ResourceId, number])[] =>
  RESOURCES.flatMap((resource) => (amounts[resource] ? [[resource, amounts[resource]] as const] : []));

/**
 * A list of amounts with pictures and names. `write`: formats an amount, for example with a sign. `thing`: a further
 * entry that is not a resource.
 */
export const academyAmounts = (amounts: Amounts, write: (amount: number) => string = uiNumber, thing = ""): Markup =>
  html`<ul class="academy-amounts">${amountsOf(amounts).map(
    ([resource, amount]) =>
      html`<li data-resource="${resource}">${academyArt(ART[resource])}<strong class="num">${write(amount)}</strong> <span>${resourceLabel(resource, amount)}</span></li>`,
  )}${thing && html`<li><strong class="num">${write(1)}</strong> <span>${thing}</span></li>`}</ul>`;

export const academyCost = (cost: Amounts): Markup =>
  amountsOf(cost).length
    ? academyAmounts(cost)
    : html`<p class="academy-note">${runtimeUi("Aucune ressource à dépenser")}</p>`;

/** Starts an action. Disabled while the rules refuse the action or a series is open. */
export function academyActionButton(
  { session, room, does }: AcademyView,
  action: AcademyAction,
  label: Fragment,
  look = "validate-btn",
  /** Added to the accessible name when several buttons have the same label. */
  thing = "",
): Markup {
  const isOff = session.run !== null || !AcademyRules.canAction(room, action).ok;
  return html`<button type="button" class="${look}" data-academy-action="${action.type}" data-academy-target="${action.target}" ${thing && html`aria-label="${labelled(String(label), thing)}"`} ${isOff && "disabled"} ${does((open) => startAction(open, action))}>${label}</button>`;
}

interface Panel {
  heading: Fragment;
  content: Fragment;
  icon?: UiIconName;
  /** Text below the heading, also visible while the panel is closed. */
  hint?: Fragment;
  /** Initial state, until the player opens or closes the panel. */
  open?: boolean;
}

/** A panel that stays open or closed while the academy is open. */
export const academyPanel = (
  { session }: AcademyView,
  key: string,
  { heading, content, icon, hint, open = false }: Panel,
): Markup =>
  html`<details class="fold academy-panel" data-academy-panel="${key}" ${(session.panels[key] ?? open) && "open"}><summary>${icon && renderUiIcon(icon)}<span><strong>${heading}</strong>${hint && html`<small>${hint}</small>`}</span></summary><div class="academy-panel-body">${content}</div></details>`;
