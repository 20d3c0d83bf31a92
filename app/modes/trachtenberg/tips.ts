// Tips for calculating: the chapter in the application, and links to the maker's site.

import { getUiLanguage } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offerScreens, page } from "../../core/page.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { ouvrirLienExterne } from "../../core/sharing/sharing.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { menuHubTraining } from "../../home/pages/catalogue.ts";
import { hubButton, opens } from "../../home/pages/hub-kit.ts";
import "../neighbours.ts";

/**
 * Ends special modes before drawing the page. The chapter button looks up its screen on page only
 * when pressed, and does nothing if none is registered there. The section with links to the site
 * is drawn only when public internet use is allowed, so the chapter itself remains available
 * without it.
 */
export function menuAstucesCalcul(): void {
  cleanupSpecialModes();
  renderScreen({
    title: runtimeUi("Astuces de calcul"),
    subtitle: runtimeUi("Comprendre une méthode, puis la mettre en pratique."),
    heroBadge: runtimeUi("Aide au calcul"),
    navSection: "home",
    // The arrow function calls menuHubTraining without arguments, whatever the caller of
    // backAction passes.
    backAction: () => menuHubTraining(),
    content: html`<section class="spotlight"><div class="spotlight-copy"><span class="chip is-lit">${runtimeUi("Un nouveau chapitre")}</span>
<h2>${runtimeUi("La méthode Trachtenberg")}</h2>
<p>${runtimeUi("Neuf règles de multiplication, expliquées chiffre par chiffre. Observez les retenues, comprenez la règle et entraînez-vous sans chronomètre.")}</p>
${hubButton(runtimeUi("Découvrir Trachtenberg"), () => page.menuTrachtenberg?.(), "validate-btn")}</div></section>
${
  canUsePublicInternet() &&
  html`<section class="info-panel"><h2>${runtimeUi("Les autres astuces de calcul")}</h2>
<p class="panel-desc">${runtimeUi("Doubles, compléments, arrondis, pourcentages et exemples du quotidien se retrouvent dans l’aide du site.")}</p>
<div class="network-actions">${hubButton(runtimeUi("Ouvrir les astuces générales sur le site"), opens("ouvrirAstucesCalcul"))}
${hubButton(runtimeUi("Lire le chapitre Trachtenberg sur le site"), openChapterOnSite)}</div></section>`
}`,
  });
}

/**
 * The French page lies at the root of the site under its own file name. Each other language has a
 * folder named after its code, with one file name shared by all of them, so a new interface
 * language needs such a page too.
 */
function openChapterOnSite(): void {
  const language = getUiLanguage();
  ouvrirLienExterne(
    `${SITE_URL}/${language === "fr" ? "methode-trachtenberg.html" : `${language}/trachtenberg-method.html`}`,
  );
}

// Runs when this module is loaded, so it must be imported before another screen can open this one
// by name.
offerScreens({ menuAstucesCalcul });
