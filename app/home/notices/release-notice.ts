// The maker's short announcement that a newer version is required or recommended.

import { APP_VERSION } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { ouvrirLienExterne } from "../../core/sharing/sharing.ts";
import type { ReleaseNotice } from "../../rules/replies/ranking-replies.ts";
import { showPageNotice } from "../shell/page-notice.ts";
import { compareVersionsSimple, webAddress } from "./versions.ts";

let __tfxReleaseNoticeDismissed = false;

export async function checkReleaseNotice(): Promise<void> {
  if (isOfflineMode()) return;
  try {
    const { ok, notice } = (await page.RoomClient?.fetchReleaseNotice?.(ONLINE_SERVER_URL)) ?? {};
    if (!ok || !notice?.active || __tfxReleaseNoticeDismissed) return;
    if (notice.minVersion && compareVersionsSimple(APP_VERSION, notice.minVersion) >= 0) return;
    afficherBannereReleaseNotice(notice);
  } catch {
    // If the server cannot be reached, no notice is shown.
  }
}

export function afficherBannereReleaseNotice({ title, message, ctaUrl, ctaLabel }: ReleaseNotice): void {
  const address = webAddress(ctaUrl);
  showPageNotice({
    id: "appReleaseNoticeBanner",
    icon: "rocket",
    text: html`<strong>${title || runtimeUi("Mise à jour disponible")}</strong> ${message}`,
    actions:
      address &&
      html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => ouvrirLienExterne(address))}>${ctaLabel || runtimeUi("Mettre à jour")}</button>`,
    onClose: dismissReleaseNoticeBanner,
  });
}

/** Hides the notice until the page is closed, so that an important one appears again at the next start. */
function dismissReleaseNoticeBanner(): void {
  __tfxReleaseNoticeDismissed = true;
}
