/*
 * Offers a screen action that opens the calculation tips on the public site, in the language of
 * the interface.
 */
import { getUiLanguage } from "../core/language/localisation.ts";
import { offerScreens } from "../core/page.ts";
import { SITE_URL } from "../core/sharing/addresses.ts";
import { ouvrirLienExterne } from "../core/sharing/sharing.ts";

/** Opens the publisher's page about mental arithmetic. */
function ouvrirAstucesCalcul(): void {
  // The French page lies at the root of the site; other languages have a folder, as in
  // `/en/calculation-tips.html`.
  const language = getUiLanguage();
  ouvrirLienExterne(`${SITE_URL}/${language === "fr" ? "astuces-calcul.html" : `${language}/calculation-tips.html`}`);
}

offerScreens({ ouvrirAstucesCalcul });
