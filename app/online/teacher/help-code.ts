// Creates a help code for a pupil who has lost his recovery code. The teacher hands it over in person.
import { getUiLocale } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { localQrDataUrl } from "../../core/sharing/qr-make.ts";
import { copyToClipboard } from "../../core/sharing/sharing.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { confirmTeacher, teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Nothing is requested until the teacher has confirmed. The code, its expiry and the remaining
 * quota all come from the server's reply. An empty `playerName` becomes "l'élève" in the question
 * and the name from the reply in the dialog.
 */
export async function demanderResetCodeEleve(classId: string, playerId: string, playerName: string): Promise<void> {
  const question = runtimeUi("Générer un code d'aide à la récupération pour {v0} ?", {
    v0: playerName || runtimeUi("l'élève"),
  });
  const rules = runtimeUi("Le code est valable 1 heure et à transmettre EN PERSONNE. Quota : 20 par mois.");
  if (!(await confirmTeacher(question, rules, runtimeUi("Générer le code")))) return;
  const { ask, isCurrent } = teacherRequest();
  try {
    const grant = await ask((teacherId, accountToken) =>
      RoomClient.requestResetCode(ONLINE_SERVER_URL, { teacherId, accountToken, classId, playerId }),
    );
    // The reply can arrive late, so `isCurrent()` is asked after the wait and not before it. The
    // dialog opens only if the answer is still yes.
    if (isCurrent()) showHelpCode(grant, playerName || grant.playerName);
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur lors de la génération du code."));
  }
}

/**
 * Used both to make the picture and as its width and height in the dialog, so the two stay in
 * step.
 */
const QR_SIDE = 200;

interface HelpCode {
  resetCode: string;
  expiresAt: string;
  /**
   * If missing, the dialog shows "-". A quota of 0 is still shown as 0, because `??` replaces only
   * null and undefined.
   */
  remaining?: number;
}

export function showHelpCode({ resetCode, expiresAt, remaining }: HelpCode, name: string): void {
  // Gives the hour and minute in the time zone of this device, without a date.
  const until = new Date(expiresAt).toLocaleTimeString(getUiLocale(), { hour: "2-digit", minute: "2-digit" });
  // If this gives nothing, the image is left out and the pupil can still type the letters below
  // it.
  const picture = localQrDataUrl(resetCode, QR_SIDE);
  const copy = async () => {
    if (await copyToClipboard(resetCode)) showOnlineToast(runtimeUi("📋 Copié !"));
  };
  // The close button refers to `modal` inside the expression that creates it. This works because
  // the arrow function reads the constant only when it is clicked, after `openModal` has returned.
  const modal: Modal = openModal(html`<dialog class="dialog help-code" aria-labelledby="helpCodeTitle">
<h2 id="helpCodeTitle">${renderUiIcon("key")} ${runtimeUi("Code d'aide pour {name}", { name })}</h2>
<p>${runtimeUi("Valable jusqu'à {time} · Usage unique", { time: until })}</p>
${picture && html`<img src="${picture}" width="${QR_SIDE}" height="${QR_SIDE}" alt="${runtimeUi("QR code {code}", { code: resetCode })}">`}
<p class="help-code-letters">${resetCode}</p>
<p>${runtimeUi("Donne ce code à l'élève en personne. Il le saisira (ou scannera le QR) dans l'écran « J'ai perdu mon code » pour récupérer son compte.")}</p>
<p><small>${runtimeUi("Quota restant ce mois : {count}", { count: remaining ?? "-" })}</small></p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(copy)}>${renderUiIcon("copy")} ${runtimeUi("Copier")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Fermer")}</button></div></dialog>`);
}
