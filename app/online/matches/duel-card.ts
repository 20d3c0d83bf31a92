// The card of a won duel. The server grants its rarity, the page draws the card.
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { CARD_DEFS } from "../../game/cards/card-catalog.ts";
import { addCardToCollection, getCardCount } from "../../game/cards/card-state.ts";
import { getCardUiPresentation } from "../../game/cards/card-translations.ts";
import { cardVisualHTML, getCardRarityLabel } from "../../game/cards/card-ui.ts";
import type { DuelView } from "../client/live-replies.ts";

export function _appliquerRecompenseDuel({ rarity, reason }: NonNullable<DuelView["cardReward"]>): void {
  const slot = document.getElementById("duelCardRewardSlot");
  if (!slot) return;
  if (reason === "duel_won_capped" || !rarity) {
    redraw(
      slot,
      html`<section class="notice">${renderUiIcon("cards")}<div><strong>${runtimeUi("Carte du jour")}</strong><p>${t("online_duel_card_done_desc")}</p></div></section>`,
    );
    return;
  }
  const pool = CARD_DEFS.filter((card) => card.rarity === rarity);
  const card = pool[Math.floor(Math.random() * pool.length)];
  if (!card) return;
  const isNew = getCardCount(card.id) === 0;
  addCardToCollection(card.id);
  redraw(
    slot,
    html`<section class="info-panel duel-card" data-card-rarity="${rarity}">
<div class="card-frame">${cardVisualHTML(card)}</div>
<div><p class="panel-kicker">${renderUiIcon("award")} ${runtimeUi("Carte de victoire {v1} !", { v1: getCardRarityLabel(rarity) })}</p>
<h2>${getCardUiPresentation(card).name}</h2>
<p>${isNew ? html`${renderUiIcon("sparkles")} ${runtimeUi("Nouvelle carte !")}` : runtimeUi("Doublon (utile pour échanger)")}</p>
<p class="panel-desc">${runtimeUi("Précision ≥ 80% pour rare. 1 carte/jour max via duel.")}</p></div></section>`,
  );
}
