// Parts that the screens of the forge share: pictures, amounts, prices, and buttons for actions.

import { labelled } from "../../core/language/joined-texts.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { canAction, type ForgeAction, type ForgeStats } from "../../rules/forge/actions.ts";
import {
  type Cost,
  material,
  type Post,
  RESOURCES,
  type Resource,
  recipe,
  type Slot,
  workshop,
  type Zone,
  zone,
} from "../../rules/forge/catalogue.ts";
import type { ForgeEconomy } from "../../rules/forge/economy.ts";
import { startAction } from "../session/kept-exercises/acting.ts";
import type { KeptView } from "../session/kept-exercises/exercise-screen.ts";
import { type ForgeSession, forgeText } from "./forge-session.ts";

/** The data from which a screen is drawn. */
export interface ForgeView extends KeptView<ForgeSession> {
  economy: ForgeEconomy;
  stats: ForgeStats;
}

/** The name after an amount. Without an amount it is the name of the material. */
export const resourceLabel = (resource: Resource, amount = 1): string =>
  ({
    coins: runtimeUi("Pièces"),
    copper: runtimeUi("Cuivre"),
    iron: runtimeUi("Fer"),
    crystal: runtimeUi("{n|Cristal|Cristaux}", { n: Math.abs(amount) }),
  })[resource];

export const slotLabel = (slot: Slot): string =>
  ({ tool: runtimeUi("Outil"), guard: runtimeUi("Protection"), charm: runtimeUi("Talisman") })[slot];

export const resourceIcon = (resource: Resource): Markup =>
  html`<span class="forge-resource" data-resource="${resource}">${renderUiIcon(resource === "coins" ? "coin" : "gem")}</span>`;

/** Positions in the picture with all items. The first ten are the recipes. */
export const ORE = 10;
export const EMPTY = 11;

/** `ore` gives the common picture of all ores its colour. */
export const forgeArt = (place: number, ore = ""): Markup =>
  html`<span class="forge-art" data-ore="${ore}" aria-hidden="true"><img src="assets/forge/items.png" alt="" data-fallback-icon="${place < ORE ? "hammer" : "gem"}" style="--column:${place % 3};--row:${Math.floor(place / 3)}"></span>`;

/** A part of the picture that contains the three regions. */
export const regionArt = ({ icon }: Zone): Markup =>
  html`<span class="forge-region" aria-hidden="true"><img src="assets/forge/zones.png" alt="" data-fallback-icon="map" style="--column:${icon}"></span>`;

export const postIcon = (post: Post): Markup =>
  renderUiIcon(({ anvil: "anvil", bellows: "flame", library: "book" } as const)[post]);

/** The item, workshop, region or material that an action refers to. */
export const targetOf = ({ target }: ForgeAction): { name: string } =>
  recipe(target) ?? workshop(target) ?? zone(target) ?? material(target)!;

/** The picture of a challenge. */
export function artOf({ type, target }: ForgeAction): Markup {
  const region = zone(target);
  const post = workshop(target);
  if (region) return regionArt(region);
  if (post) return html`<span class="forge-art" aria-hidden="true">${postIcon(post.id)}</span>`;
  return type === "mine" ? forgeArt(ORE, target) : forgeArt(recipe(target)?.icon ?? EMPTY);
}

/** The amounts, sorted like `RESOURCES`. */
export const amountsOf = (amounts: Cost): (readonly [Resource, number])[] =>
  RESOURCES.flatMap((resource) => (amounts[resource] ? [[resource, amounts[resource]] as const] : []));

function forgeCost(cost: Cost): Markup {
  const amounts = amountsOf(cost);
  if (!amounts.length) return html`<p class="forge-cost">${runtimeUi("Aucune ressource à dépenser")}</p>`;
  return html`<ul class="forge-cost">${amounts.map(
    ([resource, amount]) =>
      html`<li>${resourceIcon(resource)}<strong class="num">${uiNumber(amount)}</strong> ${resourceLabel(resource, amount)}</li>`,
  )}</ul>`;
}

export function forgeActionButton(
  { economy, does }: ForgeView,
  action: ForgeAction,
  label: string,
  look = "mini-action-btn",
): Markup {
  const { ok } = canAction(economy, action);
  // The name of the item is added for screen readers, because up to ten such buttons follow each other.
  const name = labelled(label, forgeText(targetOf(action).name));
  return html`<button type="button" class="${look}" data-focus="${action.type}-${action.target}" aria-label="${name}" ${!ok && "disabled"} ${does((session) => startAction(session, action))}>${label}</button>`;
}

/** The price and the button of an action, with its description or the reason why it is not possible. */
export function forgeActionCard(view: ForgeView, action: ForgeAction, label: string): Markup {
  const { ok, cost, description, error } = canAction(view.economy, action);
  return html`<div class="forge-action">${forgeCost(cost)}${forgeActionButton(view, action, label)}<small>${forgeText(ok ? description : error)}</small></div>`;
}
