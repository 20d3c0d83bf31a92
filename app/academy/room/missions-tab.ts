/*
 * Builds the tab with the missions and registers it as soon as the module is loaded. Each card
 * combines a mission from the rules with the reward it announces and a button that starts it; what
 * other modules have placed under "missions" follows below the cards.
 */
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton, academyAmounts } from "../session/academy-parts.ts";
import { ART, academyArt } from "../session/academy-pictures.ts";
import { academyText } from "../session/academy-text.ts";
import { type AcademyView, addAcademyTab, placed } from "../session/tabs.ts";

const gain = (amount: number) => `+${uiNumber(amount)}`;

function missionsTab(view: AcademyView): Markup {
  // The bonus is added to every card, even if the mission itself gives no knowledge: no knowledge
  // and a bonus of 2 are shown as +2. The spread makes a copy, so the reward in the rules stays as
  // it is.
  const { knowledgeBonus } = view.stats;
  // Pictures go by position, starting at ART.knowledge, so a new order of MISSIONS also changes
  // which picture a mission gets.
  return html`<section class="academy-missions"><h2>${runtimeUi("Faire vivre votre salle")}</h2>
<p class="panel-desc">${runtimeUi("Trois exercices par mission, sans coût ni chronomètre. Les ressources sont gagnées à la fin de la série.")}</p>
<div class="academy-cards">${AcademyRules.MISSIONS.map(({ id, name, description, reward }, i) => {
    const loot = { ...reward, knowledge: (reward.knowledge ?? 0) + knowledgeBonus };
    return html`<article class="academy-card" data-academy-mission="${id}">${academyArt(ART.knowledge + i)}
<h3 tabindex="-1">${academyText(name)}</h3><p>${academyText(description)}</p>${academyAmounts(loot, gain)}
${academyActionButton(view, { type: "mission", target: id }, runtimeUi("Commencer la mission"), "mini-action-btn", academyText(name))}</article>`;
  })}</div>
<p class="academy-note">${runtimeUi("Une série parfaite apporte un bonus de ressource.")}</p></section>
${placed("missions", view)}`;
}

// The label is a function, so its text is looked up when the tab is drawn and not while the module
// loads.
addAcademyTab("missions", { icon: "target", label: () => runtimeUi("Missions"), content: missionsTab });
