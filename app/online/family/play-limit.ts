// The parents' daily limit. Every game asks here before it starts.

import { clearTimer } from "../../core/clocks.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { mascotPicture, spotlightFox } from "../../core/screen/effects.ts";
import { html } from "../../core/screen/markup.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuCollection } from "../../game/cards/card-screens.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { _supprimerGardesPartie } from "../../game/play/guards.ts";
import { hubButton, opens } from "../../home/pages/hub-kit.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import {
  bookAhead,
  demarrerSuiviTempsClassiqueParental,
  enregistrerTempsJeuParental,
  enregistrerTempsPartieClassiqueParental,
  expectGame,
} from "./book-minutes.ts";
import { minutesPlayedToday } from "./played-minutes.ts";

/** Whether the player has reached the limit today. */
export function isTimeUp(): boolean {
  const data = viewData();
  const limit = data.settings.parentTimeLimit ?? 0;
  return limit > 0 && minutesPlayedToday(data) >= limit;
}

/** Whether a game may start. If not, the current screen is replaced by one that says why. */
export function verifierAccesJeuParental(): boolean {
  if (isTimeUp()) {
    const minutes = minutesPlayedToday(viewData());
    clearTimer();
    removeKeyHandler();
    cleanupSpecialModes();
    _supprimerGardesPartie();
    showLimit(minutes, viewData().settings.parentTimeLimit!);
    return false;
  }
  expectGame();
  return true;
}

/** This screen appears instead of a game, so it praises the player and offers other things to do. */
function showLimit(minutes: number, limit: number): void {
  const data = viewData();
  const figures = { minutes: Math.round(minutes), limit };
  renderScreen({
    title: t("solomenu_limit_title"),
    subtitle: t("solomenu_limit_subtitle"),
    heroBadge: t("solomenu_limit_badge"),
    accent: "hero-home",
    navSection: "home",
    backAction: () => menuPrincipal(),
    content: html`<section class="spotlight" aria-labelledby="playLimit"><div class="spotlight-copy">
<h2 id="playLimit">${t("solomenu_limit_panel_title")}</h2><p>${_ti18nFormat(t("solomenu_limit_panel_desc"), figures)}</p>
<div class="network-actions">${hubButton(renderUiLabel(t("card_view_collection")), menuCollection, "validate-btn")}
${hubButton(html`${renderUiIcon("lock")} ${t("parent_dashboard_title")}`, Boolean(data.settings.parentPinHash) && opens("menuParentLogin"), "text-btn")}</div>
</div>${spotlightFox(mascotPicture("happy"))}</section>`,
  });
}

document.addEventListener("visibilitychange", bookAhead);
window.addEventListener("pagehide", bookAhead);
// The player may continue in a second window beside this one. That window checks the limit with the minutes booked here.
window.addEventListener("blur", bookAhead);

offer({
  demarrerSuiviTempsClassiqueParental,
  enregistrerTempsJeuParental,
  enregistrerTempsPartieClassiqueParental,
  verifierAccesJeuParental,
});
