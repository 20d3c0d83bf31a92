// The recovery code restores an account on another device. The player can read, copy or scan it, or send it with his own mail
// program. In the address of the recovery page the code is behind the "#", so it is never sent to a server.

import { type TextKey, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { localQrDataUrl, localQrPngBlob } from "../../core/sharing/qr-make.ts";
import { copyToClipboard, followLink } from "../../core/sharing/sharing.ts";
import { accountUiLabel } from "../account/account-ui.ts";
import { fold } from "../profile/profile-frame.ts";

const DISPLAY = "recoveryCodeDisplay";
/**
 * The button with this id also serves as the state of the section: as long as it is in the page,
 * the code counts as hidden.
 */
const SHOW = "recoveryCodeShow";
const IMAGE_NAME = "tallyfox-recuperation.png";
const COPIED_MS = 1500;
/**
 * The browser may still be reading the address after the click on the link, so it is released a
 * little later. Without the release the image would stay in memory as long as the page is open.
 */
const ADDRESS_LIFE_MS = 2000;

/**
 * Used by the QR code and the mail alike. For the code ABCD2345 the address ends in
 * "/recuperer.html#code=ABCD2345", a form that extractRecoveryCode reads back.
 */
export const recoveryPage = (code: string) => `${SITE_URL}/recuperer.html#code=${encodeURIComponent(code)}`;

/** "" when the server has deleted the account: its code is no longer valid. */
export const validCode = ({ profile }: SavedData) => (profile.remoteAccountDeleted ? "" : profile.recoveryCode);

/**
 * Always eight dots, so the display does not reveal the length of the code.
 */
const HIDDEN = "••••••••";

/** The code and its QR code are hidden until the player opens the section, because other people may see the screen. */
export function renderRecoveryCode(data: SavedData): Markup {
  const code = validCode(data);
  // Without a valid code the whole section is left out, including its buttons. This covers a
  // deleted account as well as a profile that has no code yet.
  if (!code) return NOTHING;
  const button = (key: TextKey, action: () => unknown) =>
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => action())}>${renderUiLabel(t(key))}</button>`;
  return html`<section class="info-panel recovery"><h2>${renderUiIcon("key")} ${t("recoveryCode")}</h2>
<div class="network-actions"><output id="${DISPLAY}">${HIDDEN}</output><button type="button" class="mini-action-btn" id="${SHOW}" ${uiActionAttrs(showCode)}>${renderUiIcon("eye")}${runtimeUi("Afficher")}</button></div>
<p>${t("profile_recovery_note")}</p>
<div class="network-actions">${button("profile_recovery_copy", copierCodeRecuperation)}${button("profile_recovery_email", envoyerCodeParEmail)}</div>
<small>${renderUiLabel(t("profile_recovery_no_email_stored"))}</small>
<div class="recovery-qr" hidden><img src="${localQrDataUrl(recoveryPage(code), 200)}" width="120" height="120" alt="${runtimeUi("QR code de récupération")}">
<div><h3>${accountUiLabel("{v8} Installer sur téléphone", "smartphone")}</h3><p>${runtimeUi("Ce QR restaure ton compte sur un autre appareil. Garde-le secret. Pour rejoindre une famille ou une classe, génère un code de rattachement temporaire.")}</p></div></div>
${isOfflineMode() && html`<p class="notice is-warning"><span>${accountUiLabel("{v0} Tu es en mode hors ligne. Ce code ne fonctionnera sur un autre appareil qu’après une première connexion en ligne.", "warning")}</span></p>`}
</section>`;
}

/**
 * Opens the section for good: removing the button is what tells copierCodeRecuperation that the
 * code may stay visible. It needs the section in the page, since the display and the QR block are
 * taken for granted.
 */
function showCode(): void {
  document.getElementById(SHOW)?.remove();
  document.querySelector<HTMLElement>(".recovery-qr")!.hidden = false;
  document.getElementById(DISPLAY)!.textContent = viewData().profile.recoveryCode;
}

/** Shown even after the account was deleted: the player needs the code to ask the publisher about that account. */
export const renderStoredCode = ({ profile }: SavedData): Markup =>
  fold(
    "profile_recovery_code",
    html`<p>${t("profile_recovery_code_kicker")}</p><output class="secret-code">${profile.recoveryCode}</output><p>${t("profile_recovery_code_warn")}</p>`,
  );

async function copierCodeRecuperation(): Promise<void> {
  const code = viewData().profile.recoveryCode;
  // If there is no code or copying fails, the display stays as it is and no success is announced.
  if (!code || !(await copyToClipboard(code))) return;
  // Looked up again at each use, because the screen may have been left or redrawn before the timer
  // ends.
  const display = () => document.getElementById(DISPLAY);
  const shown = display();
  if (shown) redraw(shown, renderUiLabel(runtimeUi("✅ Copié !")));
  // The state is read when the timer fires, not when the copy was made. If the player copies and
  // then opens the section within the 1500 ms, the button is gone by then and the code is put back
  // instead of the dots.
  setTimeout(() => display()?.replaceChildren(document.getElementById(SHOW) ? HIDDEN : code), COPIED_MS);
}

const fetchRecoveryQrBlob = async (code: string): Promise<Blob | null> =>
  code ? localQrPngBlob(recoveryPage(code), 480) : null;

/** True when the download has started. */
function telechargerBlob(blob: Blob, filename: string): boolean {
  try {
    // An exception here or in followLink gives false, and the mail then explains how to take a
    // screenshot instead of naming a saved file.
    const address = URL.createObjectURL(blob);
    followLink(address, filename);
    setTimeout(() => URL.revokeObjectURL(address), ADDRESS_LIFE_MS);
    return true;
  } catch {
    return false;
  }
}

/**
 * Tries the share sheet first, as it can carry the image and the text together. Otherwise it saves
 * the image on the device and opens a mail, because a mailto address cannot attach a file. The
 * player then has to attach it, and the letter says so.
 */
async function envoyerCodeParEmail(): Promise<void> {
  const data = viewData();
  const code = validCode(data);
  // validCode is empty for a deleted account, so no letter is written about a code that no longer
  // works.
  if (!code) return;
  const say = runtimeUi;
  const subject = say("Mon code de récupération Tallyfox");
  // A function, because the letter exists in two forms: without extra lines when the image is
  // shared along with it, and with lines about the QR code when it goes by mail. Those lines come
  // just before the link.
  const letter = (attachment: readonly string[] = []) => [
    say("Bonjour {name} !", { name: givenName(data.profile) || say("Joueur") }),
    "",
    say("Voici ton code de récupération pour Tallyfox :"),
    "",
    `    ${code}`,
    "",
    `⚠️${say(" IMPORTANT : garde précieusement ce code !")}`,
    say("Il te permet de retrouver ton compte (badges, scores, avatars,"),
    say("progression) sur n'importe quel autre appareil."),
    "",
    `${say("Pour l'utiliser : télécharge l'app sur ")}${SITE_URL},`,
    say("puis au premier lancement choisis « Récupérer mon compte »"),
    say("et colle ce code."),
    "",
    ...attachment,
    say("Ou ouvre ce lien pour retrouver ton compte :"),
    recoveryPage(code),
    "",
    say("À bientôt !"),
    say("— Tallyfox"),
  ];

  const image = await fetchRecoveryQrBlob(code);
  // Must come before the download: when sharing succeeds or the player closes the sheet, nothing
  // is saved and no mail opens.
  if (image && (await shareImage(image, subject, letter().join("\n")))) return;
  // A missing image and a failed download lead to the same second text. The file name written in
  // the first text has to match IMAGE_NAME.
  const attachment =
    image && telechargerBlob(image, IMAGE_NAME)
      ? [
          say("📎 Le QR code a été enregistré sur ton appareil"),
          say("(fichier : tallyfox-recuperation.png)."),
          say("Pense à l’attacher en pièce jointe à cet email avant de l’envoyer."),
          "",
        ]
      : [
          `⚠️${say(" Le QR code n’a pas pu être enregistré automatiquement.")}`,
          say("Ouvre l’app, va dans Paramètres > Mon profil et fais une capture"),
          say("d’écran du QR code pour l’attacher à cet email."),
          "",
        ];
  // Mail addresses expect line breaks as CR LF, which are encoded as "%0D%0A"; the shared text
  // above uses plain "\n".
  const body = letter(attachment).join("\r\n");
  // Both parts are encoded because the letter contains a link: its "#" becomes "%23" and does not
  // cut off the rest of the body.
  followLink(`mailto:?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`);
}

/** True when the image was shared, or when the player closed the share sheet: in both cases no mail is opened. */
async function shareImage(image: Blob, title: string, text: string): Promise<boolean> {
  const files = [new File([image], IMAGE_NAME, { type: "image/png" })];
  try {
    // A browser without canShare gives undefined here, which counts as unable to share files.
    if (!navigator.canShare?.({ files })) return false;
    await navigator.share({ title, text, files });
    return true;
  } catch (error) {
    // Any other error, such as a refusal by the browser, gives false, so the player still gets the
    // download and the mail.
    return error instanceof DOMException && error.name === "AbortError";
  }
}
