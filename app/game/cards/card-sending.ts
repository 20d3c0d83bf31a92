// Gives a card away: asks for confirmation, then shows a code and its QR code for the friend. The code can be found again in
// the history.

import { renderEmpty } from "../../core/empty.ts";
import { t } from "../../core/language/legacy-text.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { localQrDataUrl } from "../../core/sharing/qr-make.ts";
import { copyToClipboard } from "../../core/sharing/sharing.ts";
import type { SentCard } from "../../rules/card-merge.ts";
import { getCardDef } from "./card-catalog.ts";
import type { CardDef } from "./card-def.ts";
import { cardStageHTML, menuCollection, menuDetailCarte, renderCardScreen } from "./card-screens.ts";
import { getCardCount } from "./card-state.ts";
import { getCardTransferHistory, isCardTransferable, type SendRefusal, sendCard } from "./card-transfers.ts";
import { cardTextHTML, cardTransferDateLabel, cardUiDefinition, cardUiText, cardVisualHTML } from "./card-ui.ts";

/** The card on the confirmation screen. The first click removes it, so that a second one gives nothing away. */
let _pendingCardTransfer: { cardId: string; playerId: string } | null = null;

const nameHTML = (card: CardDef): Markup => cardTextHTML(cardUiDefinition(card).name);
/**
 * A function and not a constant, so that the text is looked up at each draw and can follow
 * translations that arrive late.
 */
const historyLabel = () => cardUiText("transfer.history", "Mes envois");
const button = (label: string, open: () => unknown, kind = "mini-action-btn"): Markup =>
  html`<button type="button" class="${kind}" ${uiActionAttrs(open)}>${label}</button>`;
const showDuplicates = () => menuCollection({ filter: "duplicates" });

/** Asks for confirmation. Returns false if the card cannot be given away. */
export function envoyerCarte(cardId: string): boolean {
  // Cleared before the checks, so that a refused card does not leave an earlier request open.
  _pendingCardTransfer = null;
  const card = getCardDef(cardId);
  // The code below uses `card` as a definition, so an id without one has to be stopped here as
  // well.
  if (!isCardTransferable(card)) {
    showMessage(
      cardUiText("transfer.personalAlert", "Cette carte est un trophée personnel et ne peut pas être envoyée."),
    );
    return false;
  }
  const count = getCardCount(cardId);
  // Two copies are the minimum, because one always stays with the player.
  if (count < 2) {
    showMessage(t("card_need_2_copies_alert"));
    return false;
  }
  // Set only after both checks have passed. The player is stored too, so that
  // `confirmerEnvoiCarte` can refuse if another player's record is loaded by then.
  _pendingCardTransfer = { cardId, playerId: loadData().profile.playerId };

  // `count` is only displayed here: with 3 copies the text announces that 2 remain. `sendCard`
  // reports a last copy itself when the player confirms.
  renderCardScreen(() => ({
    title: cardUiText("transfer.confirmTitle", "Confirmer l’envoi"),
    subtitle: nameHTML(card),
    backAction: () => menuDetailCarte(cardId),
    content: cardStageHTML(
      card,
      html`<h2>${cardUiText("transfer.confirmHeading", "Envoyer un exemplaire à un ami")}</h2>
<p>${cardUiText("transfer.confirmCount", "Vous possédez {count} exemplaires. Après confirmation, il en restera {remaining} dans votre collection.", { count, remaining: count - 1 })}</p>
<p>${cardUiText("transfer.keepLast", "Votre dernier exemplaire est toujours conservé. Le code et le QR seront disponibles dans")} <strong>${historyLabel()}</strong>.</p>
<p class="panel-desc">${cardUiText("transfer.separate", "C’est un envoi par code. Pour échanger, votre ami vous envoie aussi une de ses cartes ; les deux envois sont séparés.")}</p>
<div class="network-actions">${button(cardUiText("transfer.confirm", "Confirmer l’envoi d’un exemplaire"), () => confirmerEnvoiCarte(cardId), "validate-btn")}${button(cardUiText("cancel", "Annuler"), () => annulerEnvoiCarte(cardId))}</div>`,
    ),
  }));
  // True means that the confirmation is on screen. No copy has left the collection yet.
  return true;
}

function annulerEnvoiCarte(cardId: string): void {
  // Ends the request before the card is shown again, so sending it later has to go through the
  // checks of `envoyerCarte` once more.
  _pendingCardTransfer = null;
  menuDetailCarte(cardId);
}

/** Returns true when the copy was removed and its code is shown. */
function confirmerEnvoiCarte(cardId: string): boolean {
  const pending = _pendingCardTransfer;
  // Cleared before anything can return or fail, so each request allows a single attempt. After a
  // refusal the player has to start again from the card.
  _pendingCardTransfer = null;
  const card = getCardDef(cardId);
  // On a second click `pending` is null, so `pending?.cardId` is undefined and differs from the
  // id. The condition is then already true, and `pending.playerId` is not read from null.
  if (pending?.cardId !== cardId || pending.playerId !== loadData().profile.playerId || !card) return false;
  const result = sendCard(card);
  if ("refusal" in result) {
    showMessage(refusalText(result.refusal));
    return false;
  }
  // Only the code is passed on, and the card is found again in the history. This works only if
  // `sendCard` has recorded the transfer by the time it returns.
  afficherEnvoiCarte(result.code);
  return true;
}

function refusalText(refusal: SendRefusal): string {
  // The same text as in `envoyerCarte`, for a copy that has gone between opening the confirmation
  // and confirming. Below, every refusal other than "no code" gets the text about saving.
  if (refusal === "last copy") return t("card_need_2_copies_alert");
  return refusal === "no code"
    ? cardUiText("transfer.codeFailed", "Le code n’a pas pu être créé. Aucun exemplaire n’a été envoyé.")
    : cardUiText("transfer.saveFailed", "L’envoi n’a pas pu être sauvegardé. Aucun exemplaire n’a été envoyé.");
}

/** Shows the code of a card that was given away before. This removes no card. */
function afficherEnvoiCarte(code: string): void {
  // The code alone identifies the transfer, so this works both right after sending and from the
  // history. A code that is not in the list opens the history instead.
  const sent = getCardTransferHistory().find((known) => known.code === code);
  if (!sent) {
    menuHistoriqueEnvoisCartes();
    return;
  }
  // Relies on every recorded transfer naming a card that is still in the catalogue, as `sentPanel`
  // does too. Removing a card from the catalogue would break both screens for players who have
  // sent it.
  const card = getCardDef(sent.cardId)!;
  const copy = async () => {
    // The message waits for the result, so it appears only once copying has succeeded.
    if (await copyToClipboard(code)) showMessage(t("card_code_copied"));
  };

  renderCardScreen(() => ({
    title: cardUiText("transfer.codeTitle", "Code d’envoi de la carte"),
    subtitle: nameHTML(card),
    backAction: menuHistoriqueEnvoisCartes,
    content: cardStageHTML(
      card,
      html`<h2>${cardUiText("transfer.share", "À transmettre à votre ami")}</h2>
<p class="card-code"><span class="sr-only">${cardUiText("transfer.codeAria", "Code d’envoi : {code}", { code: [...code].join(" ") })}</span><span aria-hidden="true">${code}</span></p>
<img class="card-qr" width="180" height="180" src="${localQrDataUrl(code, 200)}" alt="${cardUiText("transfer.qrAria", "QR du code d’envoi {code}", { code })}">
<p>${cardUiText("transfer.debited", "Un exemplaire a été retiré à la confirmation. Réafficher ce code ne retire aucune autre carte.")}</p>
<p class="panel-desc">${cardUiText("transfer.offline", "Le code est créé hors ligne. Il n’y a pas de suivi de réception ni de troc simultané garanti. Chaque ami doit confirmer séparément son propre envoi.")}</p>
<div class="network-actions">${button(cardUiText("transfer.copy", "Copier le code"), copy, "validate-btn")}${button(historyLabel(), menuHistoriqueEnvoisCartes)}${button(cardUiText("transfer.duplicates", "Mes doublons"), showDuplicates)}</div>`,
    ),
  }));
}

export function menuHistoriqueEnvoisCartes(): void {
  // The history can be opened while a confirmation is pending, and that request must not outlive
  // its screen.
  _pendingCardTransfer = null;
  // Transfers are stored oldest first and listed newest first. `reverse` changes the array in
  // place, so `getCardTransferHistory` must not hand out the stored list itself. Done outside the
  // callback, it is not repeated when the screen is drawn again.
  const history = getCardTransferHistory().reverse();
  renderCardScreen(() => ({
    title: cardUiText("transfer.historyTitle", "Mes envois de cartes"),
    subtitle: cardUiText("transfer.historySubtitle", "Retrouvez les codes et QR de vos 100 derniers envois."),
    // Wrapped in a function because `menuCollection` takes an options object and would otherwise
    // receive any argument that the caller passes.
    backAction: () => menuCollection(),
    content: html`<section class="info-panel"><p>${cardUiText("transfer.historyIntro", "Chaque code correspond à un exemplaire déjà retiré de votre collection. Vous pouvez le réafficher sans retirer une autre carte.")}</p>
<p class="panel-desc">${cardUiText("transfer.historyLocal", "Les envois sont locaux : cette liste ne confirme pas leur réception.")}</p></section>
${history.length ? html`<div class="card-list">${history.map(sentPanel)}</div>` : nothingSent()}`,
  }));
}

/**
 * The button reopens the transfer by its code and not by its card, because the same card can have
 * been sent several times.
 */
function sentPanel({ cardId, code, sentAt }: SentCard): Markup {
  const card = getCardDef(cardId)!;
  return html`<section class="info-panel sent-card"><span class="album-cover" aria-hidden="true">${cardVisualHTML(card, { compact: true })}</span>
<div><h2>${nameHTML(card)}</h2>
<p>${cardUiText("transfer.codeLabel", "Code :")} <strong>${code}</strong></p>
<p class="panel-desc">${cardUiText("transfer.created", "Envoi créé le {date}", { date: cardTransferDateLabel(sentAt) })}</p>
${button(cardUiText("transfer.reopen", "Retrouver le code et le QR"), () => afficherEnvoiCarte(code))}</div></section>`;
}

/**
 * Leads to the duplicates, where every card listed has a copy that can be sent.
 */
const nothingSent = (): Markup =>
  renderEmpty(
    "cards",
    html`<h2>${cardUiText("transfer.emptyTitle", "Aucun envoi pour le moment")}</h2>`,
    cardUiText("transfer.empty", "Ouvrez une carte dans vos doublons pour envoyer un exemplaire à un ami."),
    button(cardUiText("transfer.viewDuplicates", "Voir mes doublons"), showDuplicates),
  );
