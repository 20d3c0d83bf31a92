// Informs the player about a newer version, in the way that suits the device.

import { APP_VERSION, IS_IOS, IS_MOBILE_APP } from "../../core/device.ts";
import { DAY_MS } from "../../core/durations.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { ouvrirLienExterne } from "../../core/sharing/sharing.ts";
import type { VersionManifest } from "../../rules/replies/ranking-replies.ts";
import { desktopBridge, phonePlatform } from "../shell/native-hosts.ts";
import { showPageNotice } from "../shell/page-notice.ts";
import { declencherInstallMaintenant } from "./install-update.ts";
import { whenAtHome } from "./quiet-moment.ts";
import { compareVersionsSimple, webAddress } from "./versions.ts";

type Downloads = VersionManifest["downloads"];

/**
 * After this time the request for the manifest is aborted and no notice appears.
 */
const MANIFEST_MS = 8000;
const STORE_PAGE = "https://play.google.com/store/apps/details?id=com.quorvane.tallyfox";

/**
 * Settings and offline mode are checked before the request, and the version, the snooze and the
 * ignored version after it. Phones then get a dialog and other devices a banner. On iOS nothing is
 * shown.
 */
export async function checkAppUpdate(): Promise<void> {
  const { settings } = loadData();
  if (settings.disableUpdateCheck || isOfflineMode()) return;
  try {
    const { version, downloads } = await fetchManifest();
    // The player may have gone offline while the request was running.
    if (!version || isOfflineMode() || compareVersionsSimple(version, APP_VERSION) <= 0) return;
    // A snooze hides every version until its time has passed. Without a saved value the limit is
    // 0, which is long over.
    if ((settings.updateReminderSnoozeUntil ?? 0) > Date.now()) return;
    // Only this exact version stays hidden, so the next release is announced again.
    if (settings.updateReminderIgnoredVersion === version || IS_IOS) return;
    // The dialog would cover a game, so it waits for the home screen. The banner is shown at once.
    if (IS_MOBILE_APP) whenAtHome(() => afficherPopupMiseAJourMobile(version, downloads));
    else afficherBannerMiseAJour(version, downloads);
  } catch {
    // If the server does not reply, no notice is shown.
  }
}

/**
 * Gives an empty manifest when there is no client or no result. The caller then finds no version
 * and stops.
 */
async function fetchManifest(): Promise<VersionManifest> {
  const request = new AbortController();
  const timer = setTimeout(() => request.abort(), MANIFEST_MS);
  try {
    const { signal } = request;
    // The await is needed inside the try. With a plain return of the promise, finally would clear
    // the timer at once and a silent server could keep the request open without a limit.
    return (await page.RoomClient?.fetchVersionManifest?.(ONLINE_SERVER_URL, { signal })) ?? {};
  } finally {
    clearTimeout(timer);
  }
}

/** Android is checked first, because its browsers also identify themselves as Linux. */
export function detectDownloadUrlForPlatform(
  downloads: Downloads,
  browser: string = navigator.userAgent,
  platform: string = phonePlatform() ?? "",
): string | undefined {
  const agent = browser.toLowerCase();
  // The desktop window gives no downloads. The result is then undefined and the banner has no
  // link.
  if (!downloads) return;
  if (platform === "android" || agent.includes("android")) return downloads["android"];
  // Must come before the test for "mac", because iPhone browsers contain "like Mac OS X".
  if (platform === "ios" || /iphone|ipad|ipod/.test(agent)) return downloads["ios"];
  if (agent.includes("win")) return downloads["windows"];
  if (agent.includes("mac")) return downloads["macos"];
  // The AppImage is preferred, and the deb package is used only when there is no AppImage.
  if (agent.includes("linux")) return downloads["linux_appimage"] || downloads["linux_deb"];
  // An unknown browser such as "something else" gets the Windows download.
  return downloads["windows"];
}

/** Phones only install packages from the maker's own server with one of two known names. */
export function trustedMobileUpdateDownload(raw: unknown): string | undefined {
  try {
    // There is no base address, so relative or missing values throw and end in the catch.
    const { origin, username, password, pathname } = new URL(String(raw));
    const { host } = new URL(ONLINE_SERVER_URL);
    // The origin includes scheme and port, so http or an added port such as 8443 does not match. A
    // user name or password is not part of the origin and needs its own test.
    const isOurs = origin === `https://${host}` && !username && !password;
    // The result is built from the tested parts only. "Tallyfox.apk?from=mail#top" therefore loses
    // everything after ".apk".
    return isOurs && /^\/downloads\/Tallyfox(-GooglePlay)?\.apk$/.test(pathname) ? origin + pathname : undefined;
  } catch {
    return;
  }
}

/** Also called by the desktop window, with the version only. */
export function afficherBannerMiseAJour(newVersion: string, downloads?: Downloads): void {
  const address = webAddress(detectDownloadUrlForPlatform(downloads));
  // Both ids are used in install-update.ts: "update-banner" to close the notice and
  // "update-banner-install" to change the button. The install button needs the desktop bridge, and
  // the link needs a usable address, so either can be absent.
  showPageNotice({
    id: "update-banner",
    icon: "sparkles",
    text: html`<strong>${runtimeUi("Nouvelle version {v1}", { v1: newVersion })}</strong> ${runtimeUi("disponible !")}`,
    actions: html`${desktopBridge() && html`<button type="button" class="mini-action-btn" id="update-banner-install" ${uiActionAttrs(declencherInstallMaintenant)}>${renderUiIcon("settings")}${runtimeUi("Installer maintenant")}</button>`}
${address && html`<a class="text-btn" href="${address}" target="_blank" rel="noopener">${renderUiIcon("download")}${runtimeUi("Télécharger manuellement")}</a>`}`,
  });
}

/**
 * The open dialog, or null. It prevents a second one and lets the buttons close the first.
 */
let phoneNotice: Modal | null = null;

/**
 * The page cannot find out how the application was installed, and the two ways of installing cannot be mixed. So the player
 * chooses.
 */
function afficherPopupMiseAJourMobile(newVersion: string, downloads?: Downloads): void {
  if (phoneNotice) return;
  // If the address is refused, the APK button is left out and Google Play remains as the way to
  // update.
  const address = trustedMobileUpdateDownload(detectDownloadUrlForPlatform(downloads));
  // Makes the click handler for one address. The dialog is closed before the player leaves the
  // app.
  const leave = (url: string) => () => {
    phoneNotice?.close();
    ouvrirLienExterne(url);
  };
  phoneNotice = openModal(
    html`<dialog class="dialog" id="update-modal-mobile" aria-labelledby="updateModalTitle" aria-describedby="updateModalText">
<h2 id="updateModalTitle">${renderUiIcon("sparkles")} ${runtimeUi("Nouvelle version disponible !")}</h2>
<p class="chip">v${newVersion}</p>
<p id="updateModalText">${runtimeUi("Application installée depuis Google Play : utilise Google Play. Installée avec un fichier APK : utilise le fichier du site.")}</p>
<div class="dialog-choices">
<button type="button" class="validate-btn" data-update-channel="google-play" ${uiActionAttrs(leave(STORE_PAGE))}>${runtimeUi("Ouvrir Google Play")}</button>
${address && html`<button type="button" class="mini-action-btn" data-update-channel="website-apk" ${uiActionAttrs(leave(address))}>${renderUiIcon("download")}${runtimeUi("Télécharger le fichier APK du site")}</button>`}
<button type="button" class="mini-action-btn" ${uiActionAttrs(snoozeUpdateReminder)}>${renderUiIcon("clock")}${runtimeUi("Plus tard (rappel dans 24h)")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => ignoreUpdateVersion(newVersion))}>${runtimeUi("Ignorer cette version")}</button>
</div></dialog>`,
    () => {
      // Without this reset the check at the top would block every later notice while the page
      // stays open.
      phoneNotice = null;
    },
  );
}

function snoozeUpdateReminder(): void {
  // The 24 hours count from the press, not from the moment the dialog appeared. checkAppUpdate
  // compares this time with the clock.
  saveSettings({ updateReminderSnoozeUntil: Date.now() + DAY_MS });
  phoneNotice?.close();
}

function ignoreUpdateVersion(version: string): void {
  // Stored as the exact text from the manifest, because checkAppUpdate tests it for equality and
  // not for order.
  saveSettings({ updateReminderIgnoredVersion: version });
  phoneNotice?.close();
}
