// The player's rights over stored data: export it, change the consent, or erase everything.

import { type TextKey, type TextPart, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { clearAppLocalData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { SUPPORT_EMAIL } from "../../core/sharing/addresses.ts";
import { menuRgpdConsent } from "../../home/start/privacy-consent.ts";
import { confirmerEffacementDonneesParental } from "../family/wipe-guard.ts";
import { fold } from "../profile/profile-frame.ts";
import { exporterDonneesRgpd } from "./data-export.ts";
import { sendWhatCanBeSent } from "./last-send.ts";

/**
 * Draws one foldable part of the profile with three sections. The server deletion is looked up on
 * the page object at the click, so it need not be registered when this is drawn, and without it
 * the button does nothing.
 */
export function renderDataRights(): Markup {
  // The action is wrapped so that it is called without arguments, whatever the click handling
  // passes on.
  const button = (key: TextKey, action: () => unknown, danger = false) =>
    html`<button type="button" class="mini-action-btn ${danger && "is-danger"}" ${uiActionAttrs(() => action(), { asks: true })}>${renderUiLabel(t(key))}</button>`;
  // The name selects the texts: "export" leads to profile_rgpd_export_kicker and
  // profile_rgpd_export_desc.
  const right = (name: TextPart<"profile_rgpd_", "_kicker">, actions: Markup) =>
    html`<section><h3>${renderUiLabel(t(`profile_rgpd_${name}_kicker`))}</h3><p class="panel-desc">${t(`profile_rgpd_${name}_desc`)}</p><div class="network-actions">${actions}</div></section>`;
  return fold(
    "profile_rgpd_section",
    html`<div class="data-rights">
${right("export", html`${button("profile_rgpd_export_btn", exporterDonneesRgpd)}<a class="text-btn" href="mailto:${SUPPORT_EMAIL}">${t("profile_rgpd_access_link")}</a>`)}
${right("consent", button("profile_rgpd_consent_btn", menuRgpdConsent))}
${right("delete", html`${button("profile_rgpd_delete_server", () => page.supprimerDonneesServeur?.(), true)}${button("profile_rgpd_delete_local", supprimerDonneesLocales, true)}`)}
<p id="deleteStatus" role="status"></p></div>`,
  );
}

/** Erases everything and reloads the page, which then starts like on a new device. */
async function supprimerDonneesLocales(): Promise<void> {
  // The parents' guard comes before the player's own question. A refusal at either one leaves
  // everything as it was.
  if (!(await confirmerEffacementDonneesParental())) return;
  const question =
    "Supprimer toutes les données locales ?\n\nHistorique, badges, records, profil et paramètres seront effacés.\nCette action est irréversible.";
  if (!confirm(runtimeUi(question))) return;
  // Has to come before the erasure, which removes what would be sent. Its result is not read, so
  // it does not decide whether the erasure goes on.
  await sendWhatCanBeSent();
  // The device id is erased as well. The page reloads only after a complete erasure; otherwise it
  // stays open and tells the player.
  if (clearAppLocalData({ preserveDeviceId: false })) location.reload();
  else
    showMessage(
      runtimeUi(
        "Les données locales n’ont pas pu être entièrement effacées. Vérifie l’accès au stockage de cet appareil.",
      ),
    );
}
