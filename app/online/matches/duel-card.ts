// The card for winning a duel. The server decides its rarity, the page draws the card.
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { CARD_DEFS } from "../../game/cards/card-catalog.ts";
import { tellCardsNotSaved } from "../../game/cards/card-delivery.ts";
import {
  addCardToCollection,
  cardCountInState,
  getCardCount,
  getCardsState,
  putCard,
} from "../../game/cards/card-state.ts";
import { getCardUiPresentation } from "../../game/cards/card-translations.ts";
import { cardVisualHTML, getCardRarityLabel } from "../../game/cards/card-ui.ts";
import type { DuelView } from "../../rules/replies/live-replies.ts";
import { deliver } from "../client/deliver.ts";
import { syncAccount } from "../client/identity.ts";
import { isCurrentAccount, withReauthRetry } from "../client/reauth.ts";
import type { WonCard } from "./duel-session.ts";

/**
 * Stores the card at once, because the player may be on any screen when the duel ends. Returns nothing when the duel card of
 * the day was won before.
 */
export function winDuelCard(
  { rarity, reason }: NonNullable<DuelView["cardReward"]>,
  owner: Owner,
): WonCard | undefined {
  const pool = CARD_DEFS.filter((card) => card.rarity === rarity);
  const card = pool[Math.floor(Math.random() * pool.length)];
  if (reason === "duel_won_capped" || !card) return;
  const copies = getCardCount(card.id) + 1;
  const won: WonCard = { card, owner, isNew: copies === 1, copies, isStored: false };
  storeCard(won);
  if (!won.isStored) {
    storeLater(won);
    void keepInAccount(won);
  }
  return won;
}

function storeCard(won: WonCard): void {
  if (won.isStored || !isCurrentOwner(won.owner)) return;
  // The synchronised account may already have brought the card.
  const isThere = () => getCardCount(won.card.id) >= won.copies;
  if (!isThere()) addCardToCollection(won.card.id);
  won.isStored = isThere();
  if (won.isStored) showAgain(won);
}

function showAgain(won: WonCard): void {
  const notice = document.getElementById(WAITING);
  if (notice) redraw(notice.parentElement!, renderDuelCard(won));
}

async function keepInAccount(won: WonCard): Promise<void> {
  const { card, owner } = won;
  const send = () => {
    const cards = getCardsState();
    if (cardCountInState(cards, card.id) < won.copies) putCard(cards, card.id, new Date().toISOString());
    return syncAccount(ONLINE_SERVER_URL, { ...currentOwner(), profileData: { cards } });
  };
  try {
    await deliver(() => withReauthRetry(send, owner), { isWanted: () => !won.isStored && isCurrentAccount(owner) });
    won.isInAccount = true;
    if (!won.isStored) showAgain(won);
  } catch {
    // The card stays in memory, as the notice tells the player.
  }
}

/** Tries again after each later save, on any screen: a successful save means that there is space again. */
function storeLater(won: WonCard): void {
  const waiting = new AbortController();
  const { signal } = waiting;
  const tryAgain = () => {
    storeCard(won);
    if (won.isStored) waiting.abort();
  };
  // Runs after the other save has finished, because that one may write its own copy of the record again.
  addEventListener("tfx:settings-changed", () => setTimeout(tryAgain), { signal });
}

const WAITING = "duelCardWaits";

function askAgain(won: WonCard): void {
  storeCard(won);
  if (!won.isStored) tellCardsNotSaved();
}

const whereItWaits = ({ isInAccount }: WonCard): string =>
  isInAccount
    ? runtimeUi(
        "Il n’y a plus de place sur cet appareil. Ton compte garde ta carte : libère de l’espace, et elle arrivera.",
      )
    : runtimeUi(
        "Il n’y a plus de place sur cet appareil. Libère de l’espace, puis réessaie : elle est gardée jusqu’à ce que tu fermes l’application.",
      );

const waitingCard = (won: WonCard): Markup =>
  html`<section class="notice is-warning" id="${WAITING}" role="status">${renderUiIcon("cards")}<div><strong>${runtimeUi("Ta carte de victoire attend.")}</strong><p>${whereItWaits(won)}</p></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => askAgain(won))}>${runtimeUi("Réessayer")}</button></section>`;

export const renderDuelCard = (won: WonCard | undefined): Markup =>
  won && !won.isStored
    ? waitingCard(won)
    : won
      ? html`<section class="info-panel duel-card" data-card-rarity="${won.card.rarity}">
<div class="card-frame">${cardVisualHTML(won.card)}</div>
<div><p class="panel-kicker">${renderUiIcon("award")} ${runtimeUi("Carte de victoire {v1} !", { v1: getCardRarityLabel(won.card.rarity) })}</p>
<h2>${getCardUiPresentation(won.card).name}</h2>
<p>${won.isNew ? html`${renderUiIcon("sparkles")} ${runtimeUi("Nouvelle carte !")}` : runtimeUi("Doublon (utile pour échanger)")}</p>
<p class="panel-desc">${runtimeUi("Précision ≥ 80% pour rare. 1 carte/jour max via duel.")}</p></div></section>`
      : html`<section class="notice">${renderUiIcon("cards")}<div><strong>${runtimeUi("Carte du jour")}</strong><p>${t("online_duel_card_done_desc")}</p></div></section>`;
