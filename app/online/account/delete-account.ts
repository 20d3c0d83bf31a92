// Deletes the player's account on the server. What is on this device stays.

import { listed } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { listOf } from "../../core/record/record-shapes.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL, SUPPORT_EMAIL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { markRemoteAccountDeleted } from "../client/deleted-account.ts";
import { RoomClient } from "../client/room-client.ts";
import type { Reply } from "../client/transport.ts";
import { accountUiLabel } from "./account-ui.ts";
import { menuProfilSolo } from "./solo-profile.ts";

const QUESTION =
  "Supprimer définitivement ton compte en ligne ?\n\nTon classement, ton ELO et tes scores en ligne seront effacés.\nTes données locales (historique, badges) ne sont pas affectées.";

const slot = () => document.getElementById("deleteStatus");

function tell(message: Markup, look = ""): void {
  const status = slot();
  if (!status) return;
  redraw(status, html`<span class="notice ${look}"><span>${message}</span></span>`);
  status.scrollIntoView({ block: "nearest" });
}

export async function supprimerDonneesServeur(): Promise<void> {
  const { profile } = viewData();
  const { playerId, accountToken } = profile;
  const status = slot();
  if (profile["remoteAccountDeleted"] || !playerId || !accountToken)
    return tell(accountUiLabel("{v0} Aucun compte en ligne à supprimer.", "warning"), "is-warning");
  if (!canUsePublicInternet())
    return tell(
      html`${t("profile_rgpd_delete_network_disabled")} <a href="mailto:${SUPPORT_EMAIL}">${SUPPORT_EMAIL}</a>`,
    );
  if (!confirm(runtimeUi(QUESTION))) return;
  tell(html`${runtimeUi("Suppression en cours…")}`);
  try {
    const reply: Reply & { deleted?: unknown } = await RoomClient.deleteAccount(ONLINE_SERVER_URL, {
      playerId,
      accountToken,
    });
    markRemoteAccountDeleted(playerId);
    const isOnScreen = Boolean(status) && status === slot();
    // Its recovery code opens nothing any more.
    if (isOnScreen) showProfileAgain();
    const kinds = listOf(reply.deleted).map((kind) => runtimeUi(kind));
    const v1 = listed(kinds.length ? kinds : [runtimeUi("compte")]);
    tell(accountUiLabel("{v0} Données supprimées du serveur : {v1}.", "check", { v1 }), "is-done");
  } catch (error) {
    const message = appErrorUi(error) || runtimeUi("Impossible de contacter le serveur");
    tell(html`${renderUiIcon("error")} ${message}`, "is-error");
  }
}

/** The answer stands in a part that is folded away at first. */
function showProfileAgain(): void {
  menuProfilSolo();
  const fold = slot()?.closest("details");
  if (fold) fold.open = true;
}

offer({ supprimerDonneesServeur });
