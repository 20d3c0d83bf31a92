// The screen that restores an account on this device, by a typed or scanned code.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { whenComplete } from "../../core/later.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { openQRScanner } from "../../core/sharing/qr-scan.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { menuOnboarding } from "../../home/start/onboarding.ts";
import { accountRenderScope, accountUiLabel } from "../account/account-ui.ts";
import { extractRecoveryCode } from "./recovery-reader.ts";
import { HELP_CODE, OWN_CODE, type RecoveryWay, recoverAccountRequest } from "./recovery-request.ts";

/** `origin` "onboarding": the back button leads to the first-start screen. */
const menuRecupererCompte = (origin?: string): void => accountRenderScope(() => renderRecovery(origin));

/**
 * Both ways stand on one screen, each with its own field and status element, so a refusal appears
 * below the field it concerns. `origin` chooses the back button here and is also handed to each
 * launch, which keeps it in the attempt as `from`.
 */
function renderRecovery(origin?: string): void {
  renderScreen({
    navSection: "profile",
    title: renderUiLabel(runtimeUi("🔑 Récupérer mon compte")),
    subtitle: runtimeUi(
      "Entre ton code de récupération (ou scanne le QR) pour retrouver ton compte sur ce nouvel appareil.",
    ),
    heroBadge: runtimeUi("Récupération"),
    accent: "hero-home",
    compact: true,
    backAction: origin === "onboarding" ? menuOnboarding : menuChoixRole,
    content: html`<div class="recovery-ways">${ownCode(origin)}${helpCode(origin)}</div>`,
  });
}

/**
 * A recovery link fills the field from the page address, and the player still has to submit it.
 * Without a code in the address the value is "". `maxlength` does not shorten a value set by the
 * markup, so a longer code from a link is refused on submission by the form of OWN_CODE. The first
 * button has no type and therefore submits the form, while the scan button needs type="button" so
 * that it does not.
 */
const ownCode = (origin?: string): Markup => html`<form class="info-panel settings-group">
<div class="notice"><div><strong>${runtimeUi("Comment ça marche ?")}</strong><p>${runtimeUi("Ton code de récupération et son QR code se trouvent dans")} <strong>${runtimeUi("Modifier le profil → Code de récupération")}</strong> ${runtimeUi("de ton autre appareil. Le code a 8 caractères (ex. ABCD1234). Sur smartphone, tu peux aussi scanner directement le QR code avec le bouton ci-dessous.")}</p></div></div>
${codeField(OWN_CODE, runtimeUi("Code de récupération"), "ABCD1234", 8, extractRecoveryCode(location.href))}
<div class="network-actions">
<button class="validate-btn" ${uiActionAttrs(submits(() => lancerRecuperation(origin)))}>${accountUiLabel("{v1} Rechercher mon compte", "search")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => scannerRecuperation(origin))}>${accountUiLabel("{v3} Scanner le QR code", "camera")}</button></div>
</form>`;

/**
 * Seven characters leave room for the separator: "ABC-234" fits, and "ABC 234" becomes "ABC234"
 * when the request removes the spaces. No value is passed to this field, because a code in the
 * page address belongs to the other form.
 */
const helpCode = (origin?: string): Markup => html`<form class="info-panel">
<h2>${accountUiLabel("{v4} J'ai perdu mon code", "key")}</h2>
<p class="panel-desc">${runtimeUi("Cherche-le dans ton profil sur un autre appareil où tu joues, sur la feuille ou dans l’e-mail où tu l’as gardé.")}</p>
<p class="panel-desc">${runtimeUi("Sinon, demande à l’adulte qui te suit s’il peut te donner un code d’aide. Saisis-le ici ou scanne son QR. Il est valable 1 heure.")}</p>
${codeField(HELP_CODE, runtimeUi("Code d'aide (6 caractères)"), "ABC-123", 7)}
<div class="network-actions">
<button class="mini-action-btn" ${uiActionAttrs(submits(() => lancerRedeemReset(origin)))}>${accountUiLabel("{v6} Récupérer avec ce code", "unlock")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => scannerResetCode(origin))}>${accountUiLabel("{v8} Scanner", "camera")}</button></div>
</form>`;

/**
 * The ids come from the RecoveryWay, so the request finds the same field and status element again.
 * The empty status element must be drawn from the start, since the request gives up without it.
 */
const codeField = ({ fieldId, statusId }: RecoveryWay, label: string, example: string, length: number, value = "") =>
  html`<div class="field"><label for="${fieldId}">${label}</label>
<input class="form-input secret-code" id="${fieldId}" maxlength="${length}" placeholder="${example}" value="${value}" autocomplete="off" autocapitalize="characters" spellcheck="false"></div>
<div id="${statusId}"></div>`;

/** Pressing Enter submits the form too. The default action would reload the page. */
const submits = (act: () => unknown) => (event: MouseEvent) => {
  // Enter in the field makes the browser click the submit button, so cancelling the click stops
  // the submission for both keyboard and pointer.
  event.preventDefault();
  return act();
};

const lancerRecuperation = (origin?: string): Promise<boolean> => recoverAccountRequest(OWN_CODE, origin);
const lancerRedeemReset = (origin?: string): Promise<boolean> => recoverAccountRequest(HELP_CODE, origin);

/** Fills the field with the scanned code and starts the request. The scanner closes without waiting for the answer. */
function use({ fieldId }: RecoveryWay, code: string, launch: () => unknown): void {
  // The field is looked up only now, after the scan. If the screen has changed in the meantime,
  // the code is dropped and no request starts.
  const field = document.querySelector<HTMLInputElement>(`#${fieldId}`);
  if (!field) return;
  // This must come before the launch, because the request takes its code from the field and not
  // from an argument.
  field.value = code;
  void launch();
}

const scannerRecuperation = (origin?: string): Promise<void> =>
  openQRScanner({
    title: "📷 Scanne ton QR code de récupération",
    instructions: "Vise le QR code affiché dans le profil de ton autre appareil.",
    parse(raw) {
      // The scanned text may be a link or the bare code: "abcd1234" gives "ABCD1234". Lengths from
      // 6 to 12 pass here, and the request then insists on exactly 8.
      const code = extractRecoveryCode(raw);
      return code ? { ok: true, code } : { ok: false, error: "Ce QR n’est pas un code de récupération valide." };
    },
    onCode: (code) => use(OWN_CODE, code, () => lancerRecuperation(origin)),
  });

const scannerResetCode = (origin?: string): Promise<void> =>
  openQRScanner({
    title: "📷 Scanne le code d'aide",
    instructions: "Vise le QR code affiché par ton enseignant.",
    parse(raw) {
      // The text must be the code itself, with or without the hyphen: "abc-234" becomes "ABC-234"
      // and passes. extractRecoveryCode would not do here, since its format for a bare code has no
      // hyphen.
      const code = raw.trim().toUpperCase();
      // Help codes never contain 0 or 1.
      return /^[A-Z2-9]{3}-?[A-Z2-9]{3}$/.test(code)
        ? { ok: true, code }
        : { ok: false, error: "Ce QR n'est pas un code d'aide valide." };
    },
    onCode: (code) => use(HELP_CODE, code, () => lancerRedeemReset(origin)),
  });

/** Called when the page was opened by a recovery link. On the first start, the player must give his consent first. */
function openFromLink(): void {
  // No origin is passed, so the back button leads to menuChoixRole.
  if (extractRecoveryCode(location.href) && viewData().settings.onboardingCompleted) menuRecupererCompte();
}

offerScreens({ menuRecupererCompte });
// Nothing is read at this point: the address and the saved settings are looked at when
// whenComplete runs the function.
whenComplete(openFromLink);
