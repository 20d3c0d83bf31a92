// Deletes the player's account on the server and keeps the data on this device. The network settings do not prevent it: a
// player who has gone offline, or is too young, must be able to remove his public data.

import { listed } from "../../core/language/joined-texts.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { listOf } from "../../core/record/record-shapes.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { markRemoteAccountDeleted } from "../client/deleted-account.ts";
import { hasHadAccount, type Player } from "../client/identity.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import type { Reply } from "../client/transport.ts";
import { menuProfil } from "../profile/profile-menu.ts";
import { accountUiLabel } from "./account-ui.ts";

const QUESTION =
  "Supprimer définitivement ton compte en ligne ?\n\nTon classement, ton ELO et tes scores en ligne seront effacés.\nTes données locales (historique, badges) ne sont pas affectées.";

const slot = () => document.getElementById("deleteStatus");

function tell(message: Markup, look = ""): void {
  const status = slot();
  if (!status) return;
  redraw(status, html`<span class="notice ${look}"><span>${message}</span></span>`);
  status.scrollIntoView({ block: "nearest" });
}

async function supprimerDonneesServeur(): Promise<void> {
  const { profile } = viewData();
  const { playerId, accountToken } = profile;
  const status = slot();
  if (profile.remoteAccountDeleted || !playerId || !accountToken)
    return tell(accountUiLabel("{v0} Aucun compte en ligne à supprimer.", "warning"), "is-warning");
  if (!confirm(runtimeUi(QUESTION))) return;
  tell(html`${runtimeUi("Suppression en cours…")}`);
  try {
    const reply = await endAccount({ playerId, accountToken });
    markRemoteAccountDeleted(playerId);
    const isOnScreen = Boolean(status) && status === slot();
    // Redraws the profile, because the recovery code on it is no longer valid.
    if (isOnScreen) showProfileAgain();
    const kinds = listOf(reply.deleted).map((kind) => runtimeUi(kind));
    const v1 = listed(kinds.length ? kinds : [runtimeUi("compte")]);
    tell(accountUiLabel("{v0} Données supprimées du serveur : {v1}.", "check", { v1 }), "is-done");
  } catch (error) {
    if ((error as RoomRequestError).status === 403) {
      const message = hasHadAccount()
        ? html`${renderUiIcon("warning")} ${runtimeUi("Cette connexion n’est plus autorisée. Récupère ton compte avec ton code.")}`
        : accountUiLabel("{v0} Aucun compte en ligne n’est lié à cet appareil.", "warning");
      return tell(message, "is-warning");
    }
    const message = appErrorUi(error) || runtimeUi("Impossible de contacter le serveur");
    tell(html`${renderUiIcon("error")} ${message}`, "is-error");
  }
}

/** Another device may have deleted the account first. That counts as a success. */
async function endAccount(player: Required<Player>): Promise<Reply & { deleted?: unknown }> {
  try {
    return await RoomClient.deleteAccount(ONLINE_SERVER_URL, player);
  } catch (error) {
    if ((error as RoomRequestError).code === "account_deleted") return {};
    throw error;
  }
}

/** The message is inside a section that is closed after drawing. */
function showProfileAgain(): void {
  menuProfil();
  const fold = slot()?.closest("details");
  if (fold) fold.open = true;
}

offer({ supprimerDonneesServeur });
