// The menu of the climb: practice of a level without a clock, the rules with the start button, and the ranking of the week.

import { getLevelChoiceLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { addUiRows, appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { mascotPicture, spotlightFox } from "../../core/screen/effects.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { dailyPracticeLevel } from "../../game/progress/practice-stats.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { lancerAscension } from "./ascension-climb.ts";
import { ascensionRows } from "./ascension-ui-rows.ts";
import { hasRanking, rankingTable, weeklyClimbs } from "./ranking.ts";
import { getAscensionPracticeLevels } from "./recommendation.ts";
import { lancerEntrainementAscension } from "./stage-practice.ts";
import "../neighbours.ts";

// The function itself is handed over, not its result, and this runs while the module loads, before
// any screen here can be drawn. The practice texts below are then asked for by their French
// sentence, which has to match the first entry of a row character for character, curly apostrophes
// included.
addUiRows("ascension", ascensionRows);

/**
 * The screen is drawn at once with a short text in the ranking's place, and the ranking replaces
 * that text later. The practice and the start button therefore work while the server is still
 * being asked, or when it does not answer.
 */
function menuAscension(): void {
  cleanupSpecialModes();
  const data = loadData();
  renderScreen({
    title: t("ascension_title"),
    subtitle: t("ascension_subtitle"),
    heroBadge: t("ascension_badge"),
    navSection: "home",
    backAction: () => menuPrincipal(),
    content: html`${renderPracticePanel(data)}
<section class="spotlight"><div class="spotlight-copy">
<h2>${t("ascension_mechanic_kicker")}</h2><p>${trusted(t("ascension_mechanic_desc"))}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(lancerAscension)}>${renderUiIcon("play")}${t("ascension_btn_start")}</button></div>
${spotlightFox(mascotPicture("happy"))}</section>
${hasRanking() && html`<section class="info-panel"><p class="panel-kicker">${t("ascension_ranking_kicker")}</p><div id="climbRanking">${t(isOfflineMode() ? "ascension_offline" : "ascension_loading")}</div></section>`}`,
  });
  // This has to come after renderScreen, which puts `#climbRanking` on the page. hasRanking() is
  // the same condition that drew the element, so the `!` holds. Offline the request is left out
  // and the offline text stays.
  if (hasRanking() && !isOfflineMode()) void showRanking(document.getElementById("climbRanking")!);
}

/**
 * Takes the element and not its id: if the menu is opened again during the wait, a new element has
 * the same id, and the older request must not fill it.
 */
async function showRanking(place: Element): Promise<void> {
  let shown: Markup;
  try {
    const climbs = await weeklyClimbs();
    // weeklyClimbs turns a missing reply into an empty list, so that case shows the "empty" text
    // too. Only a request that throws reaches the error text below.
    shown = climbs.length ? rankingTable(climbs, "#", t("ascension_table_palier")) : html`${t("ascension_empty")}`;
  } catch (error) {
    shown = html`${_ti18nFormat(t("ascension_load_error"), { err: appErrorUi(error) })}`;
  }
  // The player may have left the menu during the wait. The old element is then no longer in the
  // document, and the result is dropped.
  if (place.isConnected) redraw(place, shown);
}

function renderPracticePanel(data: SavedData): Markup {
  const own = dailyPracticeLevel(data);
  // The choice is read when the button is pressed, because the player can change it after the
  // panel was drawn. Without the field, the player's own level is used.
  // lancerEntrainementAscension checks the level again, so the list is not the only limit.
  const start = () =>
    lancerEntrainementAscension(document.querySelector<HTMLSelectElement>("#climbPracticeLevel")?.value ?? own);
  // The list holds just the levels that the player can practise, with their own chosen at first. A
  // pupil in cm1 gets ce1, ce2 and cm1; an adult gets every level.
  return html`<section class="info-panel"><h2>${runtimeUi("Préparer un palier à votre rythme")}</h2>
<p class="panel-desc">${runtimeUi("10 calculs sans chronomètre. Objectif : 8 bonnes réponses. Cet entraînement améliore votre progression personnelle sans entrer au classement Ascension.")}</p>
<div class="code-form">${selectField<string>({
    id: "climbPracticeLevel",
    label: runtimeUi("Palier à travailler"),
    value: own,
    options: getAscensionPracticeLevels(data).map((level) => [level, getLevelChoiceLabel(level)]),
  })}
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(start)}>${runtimeUi("S’entraîner sur ce palier")}</button></div></div></section>`;
}

// The practice results go back to this menu through `page.menuAscension`. This module already
// imports stage-practice.ts, so an import in the other direction would make a circle.
offerScreens({ menuAscension });
