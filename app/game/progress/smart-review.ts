// The operations with recent errors, each as a card that starts a short calm game.

import { NIVEAUX } from "../../core/catalogue/tables.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { page } from "../../core/page.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";

import { lancerRevisionCiblee } from "../setup/quick-games.ts";
import { percentOf } from "./game-sums.ts";
import { dailyPracticeLevel, defaultFocus, recentPracticeStats, weakestFirst } from "./practice-stats.ts";

/**
 * The limit applies after the filter on level and date, so games at other levels do not use up any
 * of the 40.
 */
const GAMES_LOOKED_AT = 40;
const MOST_CARDS = 5;

/**
 * The screen is worked out anew from the saved data on each call. A player without recent errors
 * still gets one card, for the operation from defaultFocus.
 */
export function menuRevisionIntelligente(): void {
  const data = loadData();
  const level = dailyPracticeLevel(data);
  const stats = recentPracticeStats(data, toLocalDateString(new Date()), level, GAMES_LOOKED_AT);
  // The cut comes after the sort, so the highest error rates remain. Equal rates, such as 2 in 10
  // and 4 in 20, are ordered by the more recent game.
  const weak = weakestFirst(stats).slice(0, MOST_CARDS);
  const card = (operation: string, description = "") =>
    html`<button type="button" class="card" style="--accent:var(--accent-2)" ${uiActionAttrs(() => lancerRevisionCiblee(operation))}>${renderGameIcon("modes/icon-revision-intelligente", "", data)}<span class="card-title">${_ti18nFormat(t("solomenu_review_card_title"), { label: getOperationLabel(operation) })}</span><span>${description}</span></button>`;
  // The text takes the success rate beside the errors: 4 errors in 16 questions pass 12 of 16 to
  // percentOf.
  const cards = weak.map(({ operation, total, errors }) =>
    card(operation, _ti18nFormat(t("solomenu_review_card_desc"), { pct: percentOf(total - errors, total), errors })),
  );
  renderScreen({
    title: t("solomenu_review_title"),
    subtitle: runtimeUi("{level} · 5 questions à votre rythme", { level: NIVEAUX[level].label }),
    navSection: "home",
    // Looked up only when the player goes back. Without a registered menu the call does nothing.
    backAction: () => page.menuHubTraining?.(),
    content: html`<div class="card-list menu-grid">${cards.length ? cards : card(defaultFocus(level))}</div>`,
  });
}
