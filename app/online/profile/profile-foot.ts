// What the profiles show below their fields: the account, the last games, and links to the player's other pages.

import { knownOperation } from "../../core/catalogue/tables.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { getLevelLabel, getOperationLabel, getOperationSymbol } from "../../core/language/labels.ts";
import { type TextKey, type TextPart, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { menuCollection } from "../../game/cards/card-screens.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { getHubProfile, type HubAction, hubButton } from "../../home/pages/hub-kit.ts";
import { menuParametres } from "../settings/settings.ts";
import "./neighbours.ts";
import { renderRecoveryCode } from "../recovery/recovery-code.ts";
import { fold } from "./profile-frame.ts";

/**
 * Counts from the end of the history: of 12 games, the table shows the 12th down to the 3rd.
 */
const GAMES_SHOWN = 10;

const link = (key: TextKey, action: HubAction) => hubButton(renderUiLabel(t(key)), action);

/** `more`: further links. */
export function renderProfileLinks(data: SavedData, more: Markup = NOTHING): Markup {
  // The collection is left out for teachers, in line with `plays`. `changerUtilisateur` is looked
  // up at the press, so it may be offered after this was drawn. Until then the press does nothing.
  return html`<div class="network-actions">${plays(data) && link("profile_my_collection", menuCollection)}
${link("profile_settings_btn", menuParametres)}
${more}${link("profile_change_user", () => page.changerUtilisateur?.())}</div>`;
}

/** False for teachers, whose profile shows the games of the class. Parents play too. */
const plays = (data: SavedData): boolean => getHubProfile(data) !== "teacher";

/**
 * Teachers get no fold at all. A player without games still gets one, with a sentence inside.
 */
export const renderLastGames = (data: SavedData): Markup =>
  plays(data) ? fold("profile_last_games", lastGames(data.historique)) : NOTHING;

/**
 * Expects the oldest game first: `slice` takes the end of the list and `reverse` puts the newest
 * on top. `slice` also makes a copy, so reversing leaves the saved history as it is.
 */
function lastGames(history: readonly GameRecord[]): Markup {
  if (!history.length) return html`<p>${t("profile_no_games")}</p>`;
  const row = ({ date, niveau, operation, score, correctes, total }: GameRecord) => {
    // A record may name an operation that the catalogue does not know. It then shows a label made
    // from the raw id, since a symbol can be asked for only with a known one.
    const known = knownOperation(operation);
    return html`<tr><td>${formatDay(date)}</td><td>${getLevelLabel(niveau)}</td><td>${known ? getOperationSymbol(known) : getOperationLabel(operation)}</td><td class="is-number">${score}</td><td class="is-number">${percentOf(correctes, total)}%</td></tr>`;
  };
  // `isNumber` gives a heading the same class as the number cells below it. It has to be set for
  // the columns whose cells carry `is-number`, here score and percentage.
  const head = (name: TextPart<"profile_table_">, isNumber = false) =>
    html`<th scope="col" ${isNumber && html`class="is-number"`}>${t(`profile_table_${name}`)}</th>`;
  // `tabindex` lets keyboard users focus the box and scroll a table wider than the screen, and the
  // role and label tell screen readers what they have reached. An attribute cannot hold markup,
  // hence `uiLabelText` instead of `renderUiLabel`.
  return html`<div class="table-scroll" tabindex="0" role="group" aria-label="${uiLabelText(t("profile_last_games"))}"><table class="data-table"><thead><tr>${head("date")}${head("level")}${head("op")}${head("score", true)}${head("pct", true)}</tr></thead>
<tbody>${history.slice(-GAMES_SHOWN).reverse().map(row)}</tbody></table></div>`;
}

/** The recovery code, or a notice that the account was deleted. */
export const renderAccount = (data: SavedData): Markup =>
  data.profile.remoteAccountDeleted
    ? html`<section class="notice"><div><h2 class="hub-small-title">${runtimeUi("Compte en ligne supprimé")}</h2><p>${runtimeUi("Ta progression reste sur cet appareil. La synchronisation de cet ancien compte est désactivée.")}</p></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => page.creerNouveauCompteEnLigne?.())}>${runtimeUi("Créer un nouveau compte en ligne")}</button></section>`
    : renderRecoveryCode(data);
