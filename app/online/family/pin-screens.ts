// The screens in front of the parents' area: the first one creates the PIN, later ones ask for it.

import { t } from "../../core/language/legacy-text.ts";
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { showProfileSaveFailure } from "../../home/start/profile-write.ts";
import { menuParametres } from "../settings/settings.ts";
import { menuParentDashboard } from "./dashboard.ts";
import { parentsUiRows } from "./parents-ui-rows.ts";
import { _messageErreurPin, isPin, verifierPinParental } from "./pin.ts";
import { clearPinAttempts } from "./pin-attempts.ts";
import { pinError, pinField, showPinError, triesPin, typedPin } from "./pin-field.ts";
import { hashPin } from "./pin-hash.ts";

// Runs when the module loads, before one of its screens can be drawn.
addUiRows("parents", parentsUiRows);

/**
 * Draws the frame that both PIN screens share. `fields` must bring its own error line, since
 * `triesPin` empties the `.pin-error` of the form at each press and `submit` writes the next
 * message there.
 */
function pinScreen(subtitle: string, fields: Markup, label: string, submit: () => unknown): void {
  renderScreen({
    title: renderUiLabel(t("parent_title")),
    subtitle,
    heroBadge: t("parent_badge"),
    accent: "hero-style",
    navSection: "settings",
    compact: true,
    backAction: () => menuParametres(),
    content: html`<form class="info-panel pin-form">${fields}<button class="validate-btn" ${uiActionAttrs(triesPin(submit))}>${label}</button></form>`,
  });
  // Finds the first match, so on the setup screen the new PIN gets the focus and not its
  // confirmation.
  document.querySelector<HTMLElement>(".pin-input")?.focus();
}

function menuParentSetup(): void {
  // Both fields name the same error line, so a single `pinError` serves them.
  const fields = html`<h2>${t("parent_pin_section")}</h2>
${pinField("parentPin", t("parent_pin_label"), "parentSetupError")}
${pinField("parentPinConfirm", t("parent_pin_confirm_label"), "parentSetupError")}
${pinError("parentSetupError")}`;
  pinScreen(t("parent_setup_subtitle"), fields, t("parent_pin_define"), validerParentSetup);
}

/**
 * Stores the PIN only when it has four digits and was typed twice alike. A mismatch marks the
 * second field, other refusals the first.
 */
async function validerParentSetup(): Promise<void> {
  const pin = typedPin("parentPin");
  const refuse = (message: string, field = "parentPin") => showPinError("parentSetupError", message, field);
  if (!isPin(pin)) return refuse(t("parent_err_4digits"));
  if (pin !== typedPin("parentPinConfirm")) return refuse(t("parent_err_mismatch"), "parentPinConfirm");
  const parentPinHash = await hashPin(pin);
  // Hashing takes a while, and the user may have left meanwhile. Then nothing is stored and no
  // other screen is replaced.
  if (!document.getElementById("parentPin")) return;
  saveSettings({ parentPinHash });
  // Without this check, a PIN that was not stored would open the area once and never again.
  if (viewData().settings.parentPinHash !== parentPinHash) return void showProfileSaveFailure();
  // Wrong attempts at an earlier PIN must not block the new one. They are cleared only once the
  // new hash is known to be stored.
  clearPinAttempts();
  menuParentDashboard();
}

function menuParentLogin(): void {
  const fields = html`${pinField("parentLoginPin", t("parent_pin_login_label"), "parentLoginError")}${pinError("parentLoginError")}`;
  pinScreen(t("parent_login_subtitle"), fields, t("parent_pin_login_btn"), validerParentLogin);
}

/**
 * Leaves the counting of wrong PINs and the block to `verifierPinParental`. Input without four
 * digits is refused before that call, which would count it as a failure.
 */
async function validerParentLogin(): Promise<void> {
  const pin = typedPin("parentLoginPin");
  const refuse = (message: string) => showPinError("parentLoginError", message, "parentLoginPin");
  if (!isPin(pin)) return refuse(t("parent_err_4digits_short"));
  const answer = await verifierPinParental(pin);
  if (!answer.ok) return refuse(_messageErreurPin(answer));
  // Opens the area only when the user is still on this screen.
  if (document.getElementById("parentLoginPin")) menuParentDashboard();
}

// Offered by name, so that other screens can open these two without importing this module.
offerScreens({ menuParentLogin, menuParentSetup });
