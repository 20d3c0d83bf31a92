// The family of a parent: its members, and what each child is doing. The family is stored on the server only.

import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { creerNouveauCompteEnLigne } from "../account/new-account.ts";
import { markRemoteAccountDeleted } from "../client/deleted-account.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { menuParametres } from "../settings/settings.ts";
import { familyRequest } from "./family-request.ts";
import { familyView } from "./family-view.ts";
import { countHomework } from "./homework-counts.ts";
import { newFamilyForms } from "./new-family.ts";
import { followLabelField } from "./parent-label.ts";

const SLOT = "familyContent";

/**
 * Shared by the offline notice and the loading screen, so that the title and the way back are the
 * same in both.
 */
function frame(subtitle: string, heroBadge: string, content: Markup): void {
  renderScreen({
    title: t("family_title"),
    subtitle,
    heroBadge,
    content,
    backAction: menuChoixRole,
    navSection: "family",
  });
}

/**
 * Draws a frame with a loading text first, then replaces the content of its slot with the family,
 * the forms for a new one or an error. Without a player id there is nothing to ask for, so the
 * parent is sent back to the choice of role.
 */
export async function menuFamille(): Promise<void> {
  const request = familyRequest();
  const { owner, playerId, accountToken } = request;
  if (!playerId) {
    showOnlineToast(t("family_toast_signin"));
    menuChoixRole();
    return;
  }
  // Checked before the loading frame is drawn, so that offline no request is started.
  if (isOfflineMode())
    return frame(
      t("family_offline_subtitle"),
      t("family_badge"),
      html`<section class="info-panel"><p>${t("family_offline_msg")}</p>
<p class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => menuParametres())}>${runtimeUi("Ouvrir les paramètres")}</button></p></section>`,
    );

  frame(
    t("family_subtitle"),
    t("family_badge_parent"),
    html`<div id="${SLOT}" class="family"><p>${t("family_loading")}</p></div>`,
  );
  // Present for certain, because `frame` has just drawn it.
  const slot = document.getElementById(SLOT)!;
  // Asked a second time because `isCurrent` is tied to the screen shown at that moment: the
  // request from the start belongs to the screen that was there before `frame`.
  const { isCurrent } = familyRequest();
  // The slot is tested too, since the same screen may have been drawn again. The older call then
  // holds a detached slot and must not go on.
  const isWanted = () => isCurrent() && slot.isConnected;
  try {
    const { family } = await RoomClient.fetchMyFamily(ONLINE_SERVER_URL, playerId, accountToken);
    // The homework is counted only if there is a family and the screen is still wanted. Leaving
    // meanwhile makes `counts` false, and the next line returns before this could pass for "no
    // family".
    const counts = family && isWanted() && (await countHomework(family, owner));
    if (!isWanted()) return;
    if (!family || !counts) {
      redraw(slot, newFamilyForms());
      // The fields exist only after the redraw above, so this order must stay.
      followLabelField("Create");
      followLabelField("Join");
      return;
    }
    redraw(slot, familyView(family, playerId, counts));
    // Comes after the family is drawn, whose markup holds the banner for homework requests. A
    // failure is ignored, so it cannot replace the family with an error.
    page.hydraterDemandesExercice?.().catch(() => {});
  } catch (error) {
    if (isWanted()) redraw(slot, failure(error as RoomRequestError, playerId));
  }
}

/** What went wrong, with a button for what helps. */
function failure(error: RoomRequestError, playerId: string): Markup {
  // The account was deleted on another device of this parent.
  const isDeleted = error.code === "account_deleted";
  // A side effect while the markup is built: the local account is marked as deleted before the
  // button for a new one is offered.
  if (isDeleted) markRemoteAccountDeleted(playerId);
  // Trying again runs the whole loading anew, with a new request and a new slot.
  const [label, action] = isDeleted
    ? ["Créer un nouveau compte en ligne", () => creerNouveauCompteEnLigne()]
    : ["Réessayer", menuFamille];
  return html`<p class="notice is-warning" role="alert">${renderUiIcon("warning")}<span>${appErrorUi(error)}</span></p>
<p class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(action)}>${runtimeUi(label)}</button></p>`;
}

// Lets the actions in children.ts come back to this screen through `page` without importing it.
offerScreens({ menuFamille });
