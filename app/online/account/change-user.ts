// Lets the next player use this device. First the current player's account is saved online; then a new profile begins, which
// keeps only the settings of the device.

import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import { givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { accountAgeNote } from "../../core/sharing/age-note.ts";
import { localQrDataUrl } from "../../core/sharing/qr-make.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { menuRgpdConsent } from "../../home/start/privacy-consent.ts";
import { hasHadAccount } from "../client/identity.ts";
import { stopOnlineActivityPolling } from "../home/online-activity.ts";
import { stopHomeworkPolling } from "../homework/polling.ts";
import { menuProfil } from "../profile/profile-menu.ts";
import { recoveryPage, validCode } from "../recovery/recovery-code.ts";
import { newPlayersRecord } from "../sync/restored-record.ts";
import { accountUiLabel } from "./account-ui.ts";
import { sendAll } from "./last-send.ts";

/**
 * Stays set after closing; whether its element is still in the page tells if the dialog is open.
 */
let dialog: Modal | null = null;

interface ChangeOptions {
  /** The next player has opened the dialog, so it must not show the recovery code of the current one. */
  isNextPlayer?: boolean;
}

/**
 * Opens the dialog with one of four explanations and one of two main buttons. A profile that
 * exists only on this device gets a button to change the name, so the switch, which would erase
 * it, is not offered there.
 */
function changerUtilisateur({ isNextPlayer = false }: ChangeOptions = {}): void {
  if (dialog?.element.isConnected) return;
  const data = viewData();
  const name = givenName(data.profile) || runtimeUi("Joueur");
  const code = validCode(data);
  const staysHere = isOnlyHere(data);
  // The order matters: a profile that cannot be saved online comes first, then a missing code.
  // Only when a code exists does it matter who is looking: the next player reads just a sentence,
  // the current one sees the code itself.
  const explanation = () => {
    if (staysHere) return onlyHere(data);
    if (!code) return noCode();
    return isNextPlayer
      ? html`<p>${runtimeUi("{name} retrouvera son compte avec son propre code de récupération.", { name })}</p>`
      : codeToNote(code);
  };
  dialog = openModal(html`<dialog class="dialog" id="change-user-modal" aria-labelledby="change-user-title">
<h2 id="change-user-title">${renderUiIcon("group")} ${runtimeUi("Changer d'utilisateur")}</h2>
<p>${runtimeUi("Profil actuel :")} <strong>${name}</strong></p>
${explanation()}
<p id="change-user-status" role="status"></p>
<div class="network-actions">${
    staysHere
      ? html`<button type="button" class="validate-btn" ${uiActionAttrs(changeName)}>${renderUiIcon("edit")} ${runtimeUi("Changer mon nom")}</button>`
      : html`<button type="button" class="validate-btn" ${uiActionAttrs(confirmerChangerUtilisateur)}>${accountUiLabel("{v4} Sauvegarder et continuer", "check-circle")}</button>`
  }
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => dialog?.close())}>${renderUiLabel(runtimeUi("← Annuler"))}</button></div></dialog>`);
}

/** The account was never saved online, and the player's age or parents forbid it: changing the user would erase it. */
const isOnlyHere = (data: Readonly<SavedData>): boolean =>
  !hasHadAccount() && (countsAsMinor(data) || Boolean(data.settings.parentBlockOnline));

/**
 * The age note is added for minors only, since a block set by the parents leads here too.
 */
const onlyHere = (data: Readonly<SavedData>): Markup =>
  html`<p class="notice"><span>${runtimeUi("Ce profil n’existe que sur cet appareil. Si tu changes d’utilisateur, il sera effacé.")}</span></p>
<p>${runtimeUi("Pour jouer sous un autre nom, change seulement ton nom : tu gardes ta progression. Pour une autre progression, un adulte peut ajouter un utilisateur dans les réglages de l’ordinateur ou de la tablette.")}</p>
${countsAsMinor(data) && html`<p class="panel-desc">${accountAgeNote()}</p>`}`;

/**
 * Uses the name field already on the page, or opens the profile to get one. The field is looked up
 * again afterwards, because the first lookup may have found nothing.
 */
function changeName(): void {
  dialog?.close();
  const field = () => document.querySelector<HTMLInputElement>("#studentName");
  if (!field()) menuProfil();
  field()?.select();
}

/**
 * The code is written out beside the picture, so it can still be noted when no QR picture could be
 * made.
 */
function codeToNote(code: string): Markup {
  const picture = localQrDataUrl(recoveryPage(code), 200);
  return html`<div class="recovery-qr">${picture && html`<img src="${picture}" width="140" height="140" alt="${runtimeUi("QR code de récupération")}">`}
<div><p class="panel-kicker">${accountUiLabel("{v0} Ton code de récupération", "key")}</p><output class="secret-code">${code}</output></div></div>
<p>${runtimeUi("Note bien ce code. La sauvegarde en ligne doit réussir avant le changement pour pouvoir retrouver ce compte.")}</p>`;
}

/**
 * A warning only: the button to save and continue stays available below it.
 */
const noCode = (): Markup =>
  html`<p class="notice is-warning"><span>${accountUiLabel("{v0} Aucun code de récupération n'est associé à ce profil. Si tu changes maintenant, tu ne pourras pas récupérer ce compte.", "warning")}</span></p>
<p>${runtimeUi("Pas de code = pas de retour possible. Crée un code de récupération avant si tu veux préserver ce profil.")}</p>`;

/** True once the new player's profile has replaced the old one. */
async function confirmerChangerUtilisateur(): Promise<boolean> {
  // Keeps this dialog in a local variable, because the shared one may point to another by the time
  // the waits below are over.
  const open = dialog;
  const button = open?.element.querySelector<HTMLButtonElement>(".validate-btn");
  // The disabled button serves as the lock: a second click during the save ends here.
  if (!open || !button || button.disabled) return false;
  button.disabled = true;
  const say = (text: string) => open.element.querySelector("#change-user-status")!.replaceChildren(text);
  try {
    cleanupSpecialModes();
    // The owner is remembered before any wait, to be compared with the stored record afterwards.
    const { profile: owner } = viewData();
    // An account deleted from the server cannot be saved there, so the player is asked to accept
    // the loss instead of waiting for a send.
    if (owner.remoteAccountDeleted) {
      const question = runtimeUi(
        "Ce compte a été supprimé du serveur. Sa progression locale ne pourra pas être récupérée après ce changement. Continuer ?",
      );
      if (!confirm(question)) return false;
    } else {
      say(runtimeUi("Sauvegarde du compte en cours…"));
      // The error goes to the catch below, which shows its text in the dialog. Nothing has been
      // replaced at this point.
      if (!(await sendAll()))
        throw new Error(
          "La sauvegarde en ligne n’a pas abouti. Le profil reste ouvert et ses données sont conservées. Active le mode en ligne et vérifie ta connexion avant de changer d’utilisateur.",
        );
    }
    // Read afresh, because the record may have changed during the send. If it now belongs to
    // someone else, or the dialog has left the page, the switch is dropped without a message.
    const data = loadData();
    if (!isCurrentOwner(owner, data) || !open.element.isConnected) return false;
    // This single write replaces the old profile. If it is refused, the steps for the new player
    // below are not reached.
    if (!saveData(newPlayersRecord(data)))
      throw new Error(
        "Le changement de profil n’a pas pu être enregistré. Le compte actuel a été conservé. Vérifie l’espace disponible.",
      );
  } catch (error) {
    // An error without a displayable text falls back to the general sentence.
    if (open.element.isConnected) say(appErrorUi(error) || runtimeUi("Impossible de changer de profil."));
    return false;
  } finally {
    // Runs on each way out, including a refused question, so that the player can try again.
    button.disabled = false;
  }
  // Reached only once the new profile is stored. Polling started for the previous player stops
  // before the new one is asked for consent.
  open.close();
  stopOnlineActivityPolling();
  stopHomeworkPolling();
  menuRgpdConsent();
  return true;
}

offer({ changerUtilisateur });
