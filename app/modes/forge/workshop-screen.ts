// The frame of the workshop: the resources, the tabs, and an open challenge.

import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { canAction } from "../../rules/forge/actions.ts";
import { RESOURCES } from "../../rules/forge/catalogue.ts";
import type { ForgeRun } from "../../rules/forge/run.ts";
import { said } from "../session/exercise-parts.ts";
import { tell } from "../session/kept-exercises/keeping.ts";
import { cancel, resume } from "../session/kept-exercises/solving.ts";
import { tfxMiniLevelOptions } from "../session/short-game.ts";
import { artOf, type ForgeView, resourceIcon, resourceLabel } from "./forge-parts.ts";
import { FORGE_TABS, type ForgeTab, forgeText } from "./forge-session.ts";
import { TAB_BODIES } from "./workshop-tabs.ts";

/**
 * The resources, the message and the tabs are drawn in both cases; only the part below them
 * depends on `run`. While a challenge waits, a tab can still be pressed and is remembered in the
 * session, but its body appears only once `run` is gone.
 */
export function forgeWorkshopScreen(view: ForgeView): Markup {
  const { run, niveau, tab } = view.session;
  // The level field is left out while a run waits, because the questions of that run already
  // exist.
  const body = run
    ? waitingChallenge(view, run)
    : html`${selectField({ id: "forgeLevel", label: runtimeUi("Niveau des exercices"), options: tfxMiniLevelOptions(niveau), isInline: true })}
${TAB_BODIES[tab](view)}`;
  return html`${forgeHud(view)}${said(view.session)}${tabs(view)}${body}`;
}

/**
 * The amount is passed to `resourceLabel` as well, so that the label can agree with the number.
 * Power is not one of the `RESOURCES`, so it comes from `stats` and gets its own last item.
 */
const forgeHud = ({ economy, stats }: ForgeView): Markup =>
  html`<ul class="forge-hud" aria-label="${runtimeUi("Ressources et puissance")}">${RESOURCES.map(
    (resource) =>
      html`<li>${resourceIcon(resource)}<strong class="num">${uiNumber(economy.resources[resource])}</strong> <span>${resourceLabel(resource, economy.resources[resource])}</span></li>`,
  )}<li>${renderUiIcon("shield")}<strong class="num">${stats.power}</strong> <span>${runtimeUi("Puissance équipée")}</span></li></ul>`;

/**
 * The `Record` type makes the compiler ask for an icon as soon as `ForgeTab` gains a member; the
 * same holds for `labels` below.
 */
const TAB_ICONS: Readonly<Record<ForgeTab, UiIconName>> = {
  workshop: "anvil",
  recipes: "hammer",
  equipment: "bag",
  upgrades: "sparkles",
  expeditions: "map",
};

function tabs({ session, does }: ForgeView): Markup {
  // Built at each drawing, so the texts are looked up at that moment and not once when the module
  // loads.
  const labels: Readonly<Record<ForgeTab, string>> = {
    workshop: runtimeUi("Atelier"),
    recipes: runtimeUi("Fabrication"),
    equipment: runtimeUi("Équipement"),
    upgrades: runtimeUi("Améliorations"),
    expeditions: runtimeUi("Expéditions"),
  };
  // Returns what `does` makes of the handler, which the template places among the attributes of
  // the button. The tab is written before `tell`, so whoever is told finds the new value in the
  // session.
  const open = (tab: ForgeTab) =>
    does(() => {
      session.tab = tab;
      tell(session);
    });
  // `aria-pressed` needs the word "false" on the closed tabs too, since a missing attribute would
  // no longer mark them as toggle buttons.
  return html`<nav class="forge-tabs" aria-label="${runtimeUi("Sections de la forge")}">${FORGE_TABS.map(
    (tab) =>
      html`<button type="button" class="mini-action-btn" data-focus="tab-${tab}" aria-pressed="${String(tab === session.tab)}" ${open(tab)}>${renderUiIcon(TAB_ICONS[tab])}<span>${labels[tab]}</span></button>`,
  )}</nav>`;
}

/**
 * `index` doubles as the number of finished exercises: with index 1 and three questions the text
 * says 1/3. Of the answer of `canAction` only the description is used here, so a refusal does not
 * hide the challenge. `resume` and `cancel` go to `does` directly and receive the same arguments
 * as any other handler.
 */
const waitingChallenge = ({ economy, does }: ForgeView, { action, index, questions }: ForgeRun): Markup =>
  html`<section class="info-panel forge-waiting">${artOf(action)}<div><h2>${runtimeUi("Un défi vous attend")}</h2>
<p>${forgeText(canAction(economy, action).description)} ${runtimeUi("{done}/{total} exercices validés.", { done: index, total: questions.length })}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${does(resume)}>${runtimeUi("Reprendre mon défi")}</button>
<button type="button" class="mini-action-btn" ${does(cancel)}>${runtimeUi("Annuler le défi")}</button></div>
<p class="forge-note">${runtimeUi("Vos matériaux sont conservés tant que la commande n’est pas terminée.")}</p></div></section>`;
