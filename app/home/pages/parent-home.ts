/*
 * Builds the parent's home as markup and decides how the parental controls open. The buttons get
 * their actions from `familyPage`, from `opens` or from the caller, and the panel for parental
 * controls appears only if `page.menuParentSetup` exists. The list of children starts with a
 * loading message and the banner for homework requests starts empty; both are found by their ids,
 * which therefore must not change.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { familyPage, menuHubFamilyAssignment, menuHubFamilyHomeworks, menuHubFamilyProgress } from "./family-pages.ts";
import { hubButton, hubHero, opens } from "./hub-kit.ts";

/** `playForMyself` opens a player's home. */
export function renderHubParentHome(playForMyself: () => void): Markup {
  const assignment = familyPage(menuHubFamilyAssignment);
  return html`<div class="hub" data-hub-role="parent">
<section><div class="section-head"><h2>${runtimeUi("Vos enfants")}</h2>${hubButton(runtimeUi("Gérer ma famille →"), opens("menuFamille"), "text-btn")}</div>
<div id="hubFamilyChildren"><p role="status">${runtimeUi("Chargement de votre famille…")}</p></div></section>
${hubHero({
  title: runtimeUi("Une activité à partager"),
  description: runtimeUi("Proposez un devoir adapté à votre enfant."),
  label: runtimeUi("Préparer un devoir"),
  action: assignment,
  more: hubButton(runtimeUi("Retrouver les devoirs envoyés →"), familyPage(menuHubFamilyHomeworks), "text-btn"),
  mascot: true,
})}
<div id="homeworkRequestsBanner"></div>
${
  page.menuParentSetup &&
  html`<section class="info-panel hub-line"><div><h2>${runtimeUi("Contrôle parental")}</h2><p class="panel-desc">${runtimeUi("Limites et autorisations du profil sur cet appareil.")}</p></div>
${hubButton(runtimeUi("Voir les protections"), menuHubParentalControl)}</section>`
}
<div class="network-actions">
${hubButton(runtimeUi("Voir le suivi de la famille →"), familyPage(menuHubFamilyProgress), "text-btn")}
${hubButton(runtimeUi("Jouer pour moi →"), playForMyself, "text-btn")}
</div></div>`;
}

/** Asks for the parents' code, or lets them create one. */
export function menuHubParentalControl(): void {
  // A stored hash means that a code exists, so the login opens. Without one, or with an empty one,
  // the setup opens. If the chosen function is not on `page`, the press does nothing.
  if (loadData().settings.parentPinHash) page.menuParentLogin?.();
  else page.menuParentSetup?.();
}
