// The five sections of the workshop.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { canAction, type ForgeAction } from "../../rules/forge/actions.ts";
import { MATERIALS, RECIPES, type Recipe, recipe, SLOTS, WORKSHOPS, ZONES } from "../../rules/forge/catalogue.ts";
import { goal } from "../../rules/forge/goal.ts";
import {
  amountsOf,
  EMPTY,
  type ForgeView,
  forgeActionButton,
  forgeActionCard,
  forgeArt,
  ORE,
  postIcon,
  regionArt,
  resourceLabel,
  slotLabel,
} from "./forge-parts.ts";
import { type ForgeTab, forgeText } from "./forge-session.ts";

/**
 * The functions are declared further down and can be named here only because function declarations
 * are hoisted. Turned into `const` arrows, they would make the module fail while loading. Each one
 * draws its section from the view alone and keeps nothing between two drawings.
 */
export const TAB_BODIES: Readonly<Record<ForgeTab, (view: ForgeView) => Markup>> = {
  workshop: forgeWorkshopMarkup,
  recipes: forgeRecipesMarkup,
  equipment: forgeEquipmentMarkup,
  upgrades: forgeUpgradesMarkup,
  expeditions: forgeZonesMarkup,
};

/**
 * Changes the session in place, so other holders of the same object see the new tab.
 */
const opens = ({ does }: ForgeView, tab: ForgeTab) => does((session) => Object.assign(session, { tab }));

/**
 * Expects texts that are already translated; it does not pass them through `forgeText`.
 */
const heading = (title: string, note: string): Markup =>
  html`<div class="forge-heading"><h2>${title}</h2><p class="panel-desc">${note}</p></div>`;

/**
 * Goes from the introduction to the next goal, then to the materials and the folded help. The
 * introduction and the goal share `hasMade`, which decides which of their two buttons carries the
 * main style.
 */
function forgeWorkshopMarkup(view: ForgeView): Markup {
  const { stats } = view;
  const { focus, luck, hints, oreBonus, coinBonus } = stats;
  // The numbers of exercises are written into these sentences and do not come from the rules.
  // Changing a rule therefore means changing the texts and their translations too.
  const steps = [
    runtimeUi("Choisissez votre niveau scolaire : il adapte les exercices, sans changer le prix des objets."),
    runtimeUi(
      "Réussissez 3 exercices pour collecter, fabriquer ou améliorer. Les erreurs se retravaillent sans perdre de matériau.",
    ),
    runtimeUi("Équipez vos créations : leur puissance ouvre de nouvelles expéditions de 5 exercices."),
    runtimeUi("Vendez vos objets en trop pour gagner des pièces. Votre dernier exemplaire équipé reste protégé."),
  ];
  // With 0 discoveries the button for making an object has the main style; from 1 on it passes to
  // the button of the goal.
  const hasMade = stats.discoveries > 0;
  // The 5 is the base amount of a collection, so an `oreBonus` of 2 shows 7 ores; the extra ore of
  // a perfect series is only mentioned in the text. The picture has an empty `alt` because the
  // span around it already carries the description.
  return html`<section class="spotlight forge-hero"><div class="spotlight-copy">
<p class="panel-kicker">${renderUiIcon("anvil")} ${forgeText(stats.rankLabel)} · ${runtimeUi("{count}/10 créations", { count: stats.discoveries })}</p>
<h2>${runtimeUi("Chaque calcul fait grandir votre forge.")}</h2>
<p>${runtimeUi("Fabriquez vos outils, préparez votre équipement et partez à la découverte de nouvelles régions.")}</p>
<div class="network-actions"><button type="button" class="${hasMade ? "mini-action-btn" : "validate-btn"}" ${opens(view, "recipes")}>${runtimeUi("Fabriquer un objet")}</button>
<button type="button" class="mini-action-btn" ${opens(view, "expeditions")}>${runtimeUi("Explorer les régions")}</button></div></div>
<span class="forge-scene" role="img" aria-label="${runtimeUi("Un atelier lumineux, entre outils et instruments de mathématiques")}"><img src="assets/forge/workshop.png" alt="" data-fallback-icon="anvil"></span></section>
${nextGoal(view, hasMade)}
${heading(runtimeUi("Collecter les matériaux"), runtimeUi("3 exercices · aucun coût · 2 pièces par collecte"))}
<div class="forge-cards">${MATERIALS.map(
    ({ id, name, description }) => html`<article class="forge-card forge-ore">${forgeArt(ORE, id)}
<h3>${forgeText(name)}</h3><p>${forgeText(description)}</p>
<p class="forge-note">${runtimeUi("Collecte : {amount} minerais, +1 si la série est parfaite.", { amount: 5 + oreBonus })}</p>
${forgeActionCard(view, { type: "mine", target: id }, runtimeUi("Collecter"))}</article>`,
  )}</div>
<details class="fold"><summary>${renderUiIcon("help")} ${runtimeUi("Comment jouer ?")}</summary><div class="forge-help"><ol>${steps.map((text) => html`<li>${text}</li>`)}</ol>
<p>${runtimeUi("Votre atelier et vos défis sont enregistrés sur cet appareil. Avec un compte connecté, ils rejoignent la sauvegarde du compte lors de la synchronisation. Vous pouvez quitter et reprendre sans chronomètre.")}</p>
<p>${runtimeUi(
    "Précision : {focus} · Chance : {luck} · Coups de pouce : {hints}/série · Bonus de collecte : +{ore} · Bonus d’expédition : +{coins} pièces.",
    { focus, luck, hints, ore: oreBonus, coins: coinBonus },
  )}</p></div></details>`;
}

/** `isMain` is false before the first object is made, because then the main button of the page is the one for making it. */
function nextGoal(view: ForgeView, isMain: boolean): Markup {
  // A goal may come without an action. Then there is neither a button nor a refusal, only the
  // title and the description.
  const { title, description, action, complete } = goal(view.economy);
  const refusal = action && canAction(view.economy, action).error;
  // A refused action keeps its button and gets the reason below it, so the player can read what is
  // still needed.
  return html`<section class="info-panel forge-goal">${renderUiIcon(complete ? "award" : "sparkles")}
<div><h2>${forgeText(title)}</h2><p class="panel-desc">${forgeText(description)}</p></div>
${action && forgeActionButton(view, action, runtimeUi("Poursuivre cet objectif"), isMain ? "validate-btn" : "mini-action-btn")}${refusal && html`<small>${forgeText(refusal)}</small>`}</section>`;
}

function forgeRecipesMarkup(view: ForgeView): Markup {
  const note = runtimeUi(
    "Dix plans à découvrir. Trois exercices par fabrication. Une série parfaite fait progresser votre maîtrise et le prix de vente du plan.",
  );
  // Leaves out `owned`, so every recipe appears as a plan here, even when the player holds copies
  // of it.
  return html`${heading(runtimeUi("Le carnet des créations"), note)}
<div class="forge-cards">${RECIPES.map((item) => forgeRecipeMarkup(view, item))}</div>`;
}

/** Shows the recipe as a plan, or with `owned` as an item of the player. */
function forgeRecipeMarkup(view: ForgeView, item: Recipe, owned = false): Markup {
  // `equipment` is indexed by slot and holds a recipe id; the other four are indexed by recipe id.
  // A recipe without an entry counts as 0, so a new player needs no prepared records.
  const { inventory, crafted, equipment, tempering, mastery } = view.economy;
  const { id, slot, tier, icon, name, description, stats, sellPrice } = item;
  const count = inventory[id] ?? 0;
  // The same action decides below whether the card looks locked and what its main button does, so
  // the two cannot disagree.
  const main: ForgeAction = { type: owned ? "temper" : "craft", target: id };
  // Compares recipe ids, not single copies: with three copies of one hammer, the one card stands
  // for all of them and shows as equipped.
  const isEquipped = equipment[slot] === id;
  // Holding one copy is enough to keep a card from looking locked, even when the action is refused
  // at the moment. Cards in the inventory have a count above 0, so this only concerns plans.
  const isLocked = !count && !canAction(view.economy, main).ok;
  // Both values belong to the recipe and not to a copy, which is why all copies gain from one
  // reinforcement.
  const [steps, skill] = [tempering[id] ?? 0, mastery[id] ?? 0];
  // A plan looks at `crafted` and not at the count, so a recipe can be marked as made while the
  // player has no copy left.
  const state = owned
    ? runtimeUi("{count} {count|possédé|possédés}", { count })
    : crafted[id]
      ? runtimeUi("Plan déjà fabriqué")
      : runtimeUi("À découvrir");
  // Reinforcement raises power alone: a base of 4 with 2 steps shows 6, while focus and luck stay
  // at their base values.
  const figures = [
    runtimeUi("Puissance {value}", { value: stats.power + steps }),
    runtimeUi("Précision {value}", { value: stats.focus }),
    runtimeUi("Chance {value}", { value: stats.luck }),
  ];
  // The price on the sell button is the base price plus the mastery, for example 6 + 2 = 8 coins.
  // Plans get only the card for making them; equipping, selling and reinforcing need an owned
  // copy. An equipped item keeps its equip button, with another label.
  return html`<article class="forge-card ${isEquipped && "is-equipped"} ${isLocked && "is-locked"}" data-tier="${tier}">${forgeArt(icon)}
<p class="forge-tags"><span>${slotLabel(slot)} · ${runtimeUi("Palier {tier}", { tier })}</span><span>${state}</span></p>
<h3>${forgeText(name)}</h3><p>${forgeText(description)}</p>
<ul class="forge-figures num">${figures.map((text) => html`<li>${text}</li>`)}</ul>
${
  owned
    ? html`<p class="forge-note">${runtimeUi("Renforcement {level}/3 · Maîtrise {mastery}/3", { level: steps, mastery: skill })}</p>
<div class="network-actions">${forgeActionButton(view, { type: "equip", target: id }, isEquipped ? runtimeUi("Équipé") : runtimeUi("Équiper"))}
${forgeActionButton(view, { type: "sell", target: id }, runtimeUi("Vendre · {coins} pièces", { coins: sellPrice + skill }), "text-btn")}</div>
${forgeActionCard(view, main, runtimeUi("Renforcer · +1 puissance"))}`
    : forgeActionCard(view, main, runtimeUi("Fabriquer"))
}</article>`;
}

function forgeEquipmentMarkup(view: ForgeView): Markup {
  const { equipment, inventory } = view.economy;
  // Drops recipes with a count of 0 as well as those without an entry, and keeps the order of
  // `RECIPES`.
  const owned = RECIPES.filter(({ id }) => inventory[id]);
  const note = runtimeUi("Les bonus s’appliquent aux objets équipés. Renforcer un plan améliore tous ses exemplaires.");
  // An empty slot yields no recipe, so it falls back to the `EMPTY` picture and a text instead of
  // a name. The slots are shown even when the inventory below is empty.
  return html`${heading(runtimeUi("Votre équipement"), note)}
<ul class="forge-slots">${SLOTS.map((slot) => {
    const item = recipe(equipment[slot]);
    return html`<li class="${item && "is-filled"}">${forgeArt(item?.icon ?? EMPTY)}<span>${slotLabel(slot)}</span><strong>${item ? forgeText(item.name) : runtimeUi("Aucun objet équipé")}</strong></li>`;
  })}</ul>
<h2>${runtimeUi("Votre inventaire")}</h2>
${
  owned.length
    ? html`<div class="forge-cards">${owned.map((item) => forgeRecipeMarkup(view, item, true))}</div>`
    : html`<p class="panel-desc">${runtimeUi("Votre premier marteau vous attend dans les plans de fabrication.")}</p>`
}`;
}

function forgeUpgradesMarkup(view: ForgeView): Markup {
  const note = runtimeUi("Chaque poste possède 3 niveaux. Une amélioration se prépare avec 3 exercices.");
  // The width of the bar is the share of levels reached: level 2 of 3 gives about 67%, level 0 an
  // empty bar. The bar is hidden from screen readers because the text beside it says the same.
  // That text has its 3 written in, while the bar follows `maxLevel`.
  return html`${heading(runtimeUi("Faire grandir l’atelier"), note)}
<div class="forge-cards">${WORKSHOPS.map(({ id, name, description, maxLevel }) => {
    const level = view.economy.workshop[id];
    return html`<article class="forge-card forge-post">${postIcon(id)}
<h3>${forgeText(name)}</h3><p class="forge-level"><span class="tally" style="--of:${maxLevel}" aria-hidden="true"><span style="inline-size:${(level / maxLevel) * 100}%"></span></span>${runtimeUi("Niveau {level}/3", { level })}</p>
<p>${forgeText(description)}</p>${forgeActionCard(view, { type: "workshop", target: id }, runtimeUi("Améliorer"))}</article>`;
  })}</div>`;
}

function forgeZonesMarkup(view: ForgeView): Markup {
  const note = runtimeUi(
    "5 exercices par expédition. Les thèmes restent adaptés à votre niveau scolaire, dans chaque région.",
  );
  // A region looks locked when `canAction` refuses the expedition for whatever reason, not just
  // for a lack of power. A count of 0 shows the region as undiscovered. The loot is the plain
  // reward, without the effect of luck, and each amount goes to `resourceLabel` so that the name
  // fits the number.
  return html`${heading(runtimeUi("La route des savants"), note)}
<div class="forge-cards forge-regions">${ZONES.map((region) => {
    const { id, name, description, minPower, reward } = region;
    const action: ForgeAction = { type: "expedition", target: id };
    const count = view.economy.zones[id];
    const visits = count
      ? runtimeUi("{count} {count|exploration|explorations}", { count })
      : runtimeUi("Région à découvrir");
    const loot = amountsOf(reward).map(
      ([resource, amount]) => `${amount} ${resourceLabel(resource, amount).toLowerCase()}`,
    );
    return html`<article class="forge-card ${!canAction(view.economy, action).ok && "is-locked"}">
${regionArt(region)}
<h3>${forgeText(name)}</h3><p class="forge-tags"><span>${visits}</span><span>${runtimeUi("Puissance {value}", { value: minPower })}</span></p>
<p>${forgeText(description)}</p>
<p class="forge-note">${runtimeUi("Butin de base : {loot}. Votre chance peut l’améliorer ; votre précision apporte des coups de pouce.", { loot: loot.join(" · ") })}</p>
${forgeActionCard(view, action, runtimeUi("Partir en expédition"))}</article>`;
  })}</div>`;
}
