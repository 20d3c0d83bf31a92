// Who follows the player: families, which he can leave, and classes, which only their teacher ends.

import { listed } from "../../core/language/joined-texts.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import type { ClassOfPupil, FamilyOfChild } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import { familyRequest } from "./family-request.ts";
import { familySuggestedLabel } from "./parent-label.ts";

/** Fills its place. It stays empty when nobody follows him, or nobody can be asked. Gives how many there are. */
export async function showFollowers(slot: Element): Promise<number | undefined> {
  const { playerId, accountToken, isCurrent } = familyRequest();
  // Undefined means that the number is unknown, while 0 means that nobody follows him. A failed
  // request becomes null below and ends the same way, leaving the place as it was.
  if (!playerId || !accountToken || !canUsePublicInternet()) return;
  const reply = await RoomClient.fetchMyFamilies(ONLINE_SERVER_URL, playerId, accountToken).catch(() => null);
  // Asked after the wait, because the reply may come too late for this place.
  if (!reply || !isCurrent()) return;
  // Older servers name no classes.
  const { families, classes = [] } = reply;
  const count = families.length + classes.length;
  // Two families and one class give 3. At 0 the place is emptied, which also removes the list
  // after he has left the last family.
  redrawInPlace(slot, count ? followers(slot, families, classes) : NOTHING);
  return count;
}

/**
 * The place is handed down to each family's button, so that leaving can fill the same place again.
 * Classes get no button.
 */
const followers = (slot: Element, families: readonly FamilyOfChild[], classes: readonly ClassOfPupil[]): Markup =>
  html`<section class="info-panel"><h2>${renderUiIcon("eye")} ${runtimeUi("Qui suit ta progression")}</h2><ul class="followers">
${families.map((family) => familyRow(slot, family))}
${classes.map(({ className }) => html`<li><div><strong>${className}</strong><p>${runtimeUi("Classe. Pour la quitter, demande à ton enseignant.")}</p></div></li>`)}</ul></section>`;

function familyRow(slot: Element, family: FamilyOfChild): Markup {
  const parents = listed(family.parents.map(({ label }) => familySuggestedLabel(label)));
  return html`<li><div><strong>${family.familyName}</strong><p>${runtimeUi("Famille, avec {v0}", { v0: parents })}</p></div>
<button type="button" class="mini-action-btn is-danger" ${uiActionAttrs(() => leaveFamily(slot, family))}>${runtimeUi("Quitter cette famille")}</button></li>`;
}

/**
 * Asks first, then sends, then draws the list again from a new reply.
 */
async function leaveFamily(slot: Element, { id, familyName }: FamilyOfChild): Promise<void> {
  const leaves = await showQuitConfirmModal({
    title: runtimeUi("Quitter la famille « {v0} » ?", { v0: familyName }),
    message: runtimeUi("Elle ne verra plus ta progression et ne pourra plus te donner de devoirs."),
    warning: "",
    confirmLabel: runtimeUi("Quitter cette famille"),
    cancelLabel: runtimeUi("Annuler"),
  });
  if (!leaves) return;
  // Read after the question, since the dialog may stay open for a while; the request then carries
  // the account in use when he confirms.
  const { playerId, accountToken, isCurrent } = familyRequest();
  // Assumes success and is replaced on failure, so both outcomes share the check and the redraw
  // below.
  let message = runtimeUi("✅ Tu as quitté la famille « {v0} ».", { v0: familyName });
  try {
    await RoomClient.leaveFamilyAsChild(ONLINE_SERVER_URL, { playerId, accountToken, familyId: id });
  } catch (error) {
    message = `⚠️ ${appErrorUi(error)}`;
  }
  if (!isCurrent()) return;
  showOnlineToast(message);
  // Asks the server again instead of removing the row, so after a failed request a family he still
  // belongs to stays listed.
  await showFollowers(slot);
}
