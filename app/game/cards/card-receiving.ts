// Receives a card from a friend, by its code or the QR code.

import { IS_MOBILE_APP } from "../../core/device.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { openQRScanner } from "../../core/sharing/qr-scan.ts";
import { decoderCodeCarte } from "./card-codes.ts";
import type { CardDef } from "./card-def.ts";
import { cardLearningButtonHTML } from "./card-question-dialog.ts";
import { cardStageHTML, cardStoryHTML, menuCollection, renderCardScreen } from "./card-screens.ts";
import { type ReceiveRefusal, receiveCard } from "./card-transfers.ts";
import { cardUiText } from "./card-ui.ts";

/**
 * Searched at each use, because the field exists only while its screen is shown. Callers must
 * expect null.
 */
const codeField = () => document.getElementById("cardCodeInput") as HTMLInputElement | null;

/**
 * Offers two ways to give a code, scanning and typing. Both end in `traiterCodeCarteRecu`, so the
 * same refusals apply to both.
 */
export function menuRecevoirCarte(): void {
  // The button has no type, so inside the form it submits. Enter in the field triggers it as well.
  // Without `preventDefault`, the browser would send the form and reload the page.
  const validate = uiActionAttrs((event) => {
    event.preventDefault();
    validerCodeCarte();
  });
  renderCardScreen(() => ({
    title: renderUiLabel(t("card_receive_title")),
    subtitle: t("card_receive_subtitle"),
    // Wrapped in a function because `menuCollection` takes options and must not receive whatever
    // the back button passes.
    backAction: () => menuCollection(),
    content: html`<section class="info-panel receive-panel"><p class="panel-kicker">${renderUiLabel(t("card_receive_quick_method"))}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(scannerQrCarte)}>${renderUiLabel(t("card_receive_scan_qr"))}</button>
<p class="panel-desc">${t("card_receive_scan_hint")}</p></section>
<form class="info-panel receive-panel"><p class="panel-kicker">${renderUiLabel(t("card_receive_or_type"))}</p>
<div class="field"><label for="cardCodeInput">${t("card_receive_code_label")}</label>
<input class="form-input card-code-input" id="cardCodeInput" maxlength="10" placeholder="${t("card_receive_code_placeholder")}" autocomplete="off" autocapitalize="characters" spellcheck="false"></div>
<button class="mini-action-btn" ${validate}>${renderUiLabel(t("card_receive_validate"))}</button>
<p class="panel-desc">${t("card_receive_format_hint")}</p></form>`,
  }));
  // On a phone, the keyboard would cover the scanner's button.
  if (!IS_MOBILE_APP) setTimeout(() => codeField()?.focus(), 50);
}

/**
 * Returns at once. The outcome arrives through the two callbacks, not through the discarded
 * result.
 */
function scannerQrCarte(): void {
  void openQRScanner({
    title: t("card_scan_title"),
    instructions: t("card_scan_instructions"),
    // Only recognises the format and records nothing. A well-formed code can still be refused
    // later, for example as already used.
    parse: (raw) => {
      const code = decoderCodeCarte(raw)?.code;
      return code ? { ok: true, code } : { ok: false, error: t("card_scan_qr_unrecognized") };
    },
    onCode: traiterCodeCarteRecu,
  });
}

function validerCodeCarte(): void {
  const field = codeField();
  if (field) traiterCodeCarteRecu(field.value);
}

/** Returns true when the card was added and is shown. */
function traiterCodeCarteRecu(text: string): boolean {
  // The card is recorded here. On a refusal, only a message appears and no other screen is drawn,
  // so a typed code need not be entered again.
  const result = receiveCard(text);
  if ("refusal" in result) showMessage(refusalText(result.refusal));
  else showReceivedCard(result.card, result.count);
  return !("refusal" in result);
}

/**
 * There is no default case, so the compiler reports a newly added refusal that has no text.
 */
function refusalText(refusal: ReceiveRefusal): string {
  switch (refusal) {
    case "no card code":
      return t("card_invalid_code_alert");
    case "used":
      return t("card_already_used_alert");
    case "own code":
      return cardUiText(
        "receive.ownCode",
        "Ce code appartient à l’un de vos propres envois. Demandez le code d’une carte à votre ami.",
      );
    case "not saved":
      return cardUiText("receive.saveFailed", "La carte n’a pas pu être sauvegardée. Conservez le code et réessayez.");
  }
}

/**
 * Call it only once the card is in the record: the question button is drawn only for a card that
 * the player owns.
 */
function showReceivedCard(card: CardDef, count: number): void {
  // The count already includes the card just received. 1 therefore means a new card, while 3 shows
  // the duplicate title with the number 3.
  const isNew = count === 1;
  renderCardScreen(() => ({
    title: renderUiLabel(t(isNew ? "card_received_new_title" : "card_received_dup_title")),
    subtitle: isNew ? t("card_received_new_subtitle") : _ti18nFormat(t("card_received_dup_subtitle"), { n: count }),
    accent: "hero-success",
    backAction: () => menuCollection(),
    content: cardStageHTML(
      card,
      html`<div class="card-beside animate-pop">${cardStoryHTML(card)}</div>
<div class="card-actions">${cardLearningButtonHTML(card)}
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuCollection())}>${renderUiLabel(t("card_view_collection"))}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(menuRecevoirCarte)}>${renderUiLabel(t("card_receive_another"))}</button></div>`,
    ),
  }));
}
