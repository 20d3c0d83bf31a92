// Asks for the parents' PIN before an action that a child must not do alone.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { _messageErreurPin, isPin, verifierPinParental } from "./pin.ts";
import { pinError, pinField, showPinError, triesPin, typedPin } from "./pin-field.ts";

/**
 * The markup, `typedPin` and `showPinError` find the field and its error line by these ids, so
 * each id may be in the document only once.
 */
const FIELD = "askedPin";
const ERROR = "askedPinError";

/** Resolves to true only after the right PIN; false when the question is closed. */
export function _confirmerParentPin(question = t("parent_pin_login_label")): Promise<boolean> {
  // The promise is settled in one place, the callback given to `openModal`, which reads `isKnown`.
  return new Promise((resolve) => {
    let isKnown = false;
    const check = async () => {
      const pin = typedPin(FIELD);
      // `verifierPinParental` counts malformed input as a wrong PIN, so three typed digits must be
      // turned away before it is called.
      if (!isPin(pin)) return showPinError(ERROR, t("parent_err_4digits_short"), FIELD);
      const answer = await verifierPinParental(pin);
      if (!answer.ok) return showPinError(ERROR, _messageErreurPin(answer), FIELD);
      // Must come before `modal.close()`, because the callback reads it. After a refusal it stays
      // false and the dialog stays open for another try.
      isKnown = true;
      modal.close();
    };
    const modal: Modal = openModal(
      html`<dialog class="dialog" aria-labelledby="pinQuestion"><h2 id="pinQuestion">${renderUiIcon("lock")} ${t("parent_title")}</h2>
<form class="pin-form">${pinField(FIELD, question, ERROR)}${pinError(ERROR)}
<div class="network-actions"><button class="validate-btn" ${uiActionAttrs(triesPin(check))}>${t("parent_pin_login_btn")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Annuler")}</button></div></form></dialog>`,
      () => resolve(isKnown),
    );
    document.getElementById(FIELD)?.focus();
  });
}
