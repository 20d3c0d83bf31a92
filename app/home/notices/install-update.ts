// The button "Installer maintenant". The school's update agent installs the new version if there is one, otherwise the player
// downloads it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { redraw } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { ouvrirLienExterne } from "../../core/sharing/sharing.ts";
import { type DesktopBridge, desktopBridge, type UpdateAnswer } from "../shell/native-hosts.ts";
import { closePageNotice } from "../shell/page-notice.ts";
import { webAddress } from "./versions.ts";

/**
 * The success text stays readable for four seconds before the banner closes.
 */
const DONE_MS = 4000;

/**
 * Takes the button through its states: busy while the install runs, then done, manual download or
 * failed. Only success leaves it disabled, because the banner then closes by itself. In the other
 * cases the player can press again. Without a desktop bridge nothing happens.
 */
export async function declencherInstallMaintenant(): Promise<void> {
  const bridge = desktopBridge();
  if (!bridge) return;
  // The button is disabled before the first await, so a second press cannot start another install
  // meanwhile.
  label("timer", runtimeUi("Installation en cours…"), true);
  try {
    const answer = await install(bridge);
    if (answer.ok) {
      label("check-circle", runtimeUi("Installation lancée en arrière-plan"), true);
      announce(
        runtimeUi("Installation lancée en arrière-plan par l'agent système. L'app redémarrera automatiquement."),
      );
      setTimeout(closePageNotice, DONE_MS, "update-banner");
    } else if (answer.reason === "manual_install_required") {
      // The address comes from the reply. If it is missing or not http(s), webAddress gives
      // undefined and the site opens instead.
      ouvrirLienExterne(webAddress(answer.downloadUrl) ?? SITE_URL);
      label("download", runtimeUi("Télécharger sur le site"));
      announce(runtimeUi("La page de téléchargement est ouverte. Installe la nouvelle version depuis le site."));
    } else {
      label("warning", runtimeUi("Échec, réessayer"));
      showMessage(runtimeUi("Installation impossible. Télécharge la nouvelle version depuis le site."));
    }
  } catch {
    // Reached for example when installUpdateNow rejects. Without this the button would stay
    // disabled with the busy text.
    label("warning", runtimeUi("Échec, réessayer"));
  }
}

/** The agent installs the update alone. If it cannot start, the window's reply says what else can be done. */
async function install(bridge: DesktopBridge): Promise<UpdateAnswer> {
  // A rejected call becomes a plain failure without a reason, so the next line goes on to the
  // window's own installer.
  const agent = await bridge.triggerSystemAgent().catch((): UpdateAnswer => ({ ok: false }));
  // A required manual install is a final answer, so the second way is not tried after it.
  return agent.ok || agent.reason === "manual_install_required" ? agent : await bridge.installUpdateNow();
}

function label(icon: UiIconName, text: string, busy = false): void {
  // Looked up on each call, because the banner may have been closed while the install was running.
  const button = document.querySelector<HTMLButtonElement>("#update-banner-install");
  if (!button) return;
  button.disabled = busy;
  redraw(button, html`${renderUiIcon(icon)}${text}`);
}
