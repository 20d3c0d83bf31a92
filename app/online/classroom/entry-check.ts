// Where the teacher lets pupils in who do not get into the room, and puts out whom he does not know.

import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { RoomClient } from "../client/room-client.ts";
import { textField } from "../profile/profile-fields.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";

/**
 * Shared by the rendered field and the lookup in `letIn`; both must use the same id.
 */
const FIELD = "entryNumber";
const ANSWER = "entryAnswer";

/**
 * The lobby may have gone from the page while a request was running; the text is then dropped.
 */
const say = (text: string): void => {
  const answer = document.getElementById(ANSWER);
  if (answer) answer.textContent = text;
};

async function letIn(event: MouseEvent): Promise<void> {
  // The button has no `type`, so a press or the Enter key would submit the form and reload the
  // page.
  event.preventDefault();
  const field = document.querySelector<HTMLInputElement>(`input#${FIELD}`);
  // An empty number, or one of spaces only, sends nothing and puts the cursor back in the field.
  if (!field?.value.trim()) return field?.focus();
  try {
    // Sent as typed: a number entered as "123 456" still has its space here.
    await RoomClient.letPupilIn(getRoomApiProfile(), field.value);
    say(runtimeUi("L’élève entre dans quelques secondes."));
    // Cleared only after a success. When the request fails, the number stays so that the teacher
    // can correct it.
    field.value = "";
  } catch (error) {
    say(appErrorUi(error));
  }
  // Reached after success and failure alike, so the next number can be typed at once.
  field.focus();
}

async function putOthersOut(): Promise<void> {
  const isSure = await showQuitConfirmModal({
    title: runtimeUi("Faire sortir les élèves entrés sans numéro ?"),
    message: runtimeUi("Eux et les suivants verront un numéro : tape-le ici pour les faire entrer."),
    warning: "",
    confirmLabel: runtimeUi("Faire sortir"),
    cancelLabel: runtimeUi("Annuler"),
  });
  // Declining sends nothing. A failure is shown in the same status line that `letIn` uses, while a
  // success writes no text there.
  if (isSure) await RoomClient.putOthersOut(getRoomApiProfile()).catch((error) => say(appErrorUi(error)));
}

/** Stays as it is while the lobby is drawn again: somebody may be typing. */
export const renderEntryCheck = (): Markup =>
  html`<details class="class-check" data-kept><summary class="text-btn">${runtimeUi("Faire entrer ou sortir des élèves")}</summary>
<form class="info-panel"><p class="panel-desc">${runtimeUi("Un élève qui n’entre pas voit un numéro. Tape-le pour le faire entrer.")}</p>
${textField({ id: FIELD, label: runtimeUi("Numéro de l’élève"), value: "", placeholder: "123 456", maxLength: 7 })}
<p role="status" id="${ANSWER}"></p>
<div class="network-actions"><button class="mini-action-btn" ${uiActionAttrs(letIn, { asks: true })}>${runtimeUi("Faire entrer")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(putOthersOut, { asks: true })}>${runtimeUi("Faire sortir les élèves entrés sans numéro")}</button></div></form></details>`;
