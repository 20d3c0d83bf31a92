// Shows teachers and parents which children have asked for an exercise.

import { formatIsoDate } from "../../core/language/format-date.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import type { HomeworkWish } from "../../rules/replies/class-replies.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { donnerDevoirEnfantFamilleParId } from "../family/child-homework.ts";
import { menuCreerDevoir } from "../teacher/homework-form.ts";
import "../family/neighbours.ts";

/**
 * Fills the banner of the screen that is open now. Without that element, offline or without a
 * complete account, nothing is requested. It also runs after each dismissal, so the rows then come
 * from a fresh server list and are not removed one by one here.
 */
export async function hydraterDemandesExercice(): Promise<void> {
  const banner = document.getElementById("homeworkRequestsBanner");
  const owner = currentOwner();
  if (!banner || isOfflineMode() || !owner.playerId || !owner.accountToken) return;
  // A failed request becomes null, which leaves the banner as it was. An empty list from the
  // server is different: it is drawn, and so clears the banner.
  const reply = await RoomClient.listHomeworkRequests(ONLINE_SERVER_URL, owner.playerId, owner.accountToken).catch(
    () => null,
  );
  // The screen or the account may have changed while the request ran. The reply belongs to the
  // owner read at the start, so it is dropped in both cases.
  if (reply && banner.isConnected && isCurrentAccount(owner)) redraw(banner, requestList(reply.requests));
}

const requestList = (requests: readonly HomeworkWish[]): Markup =>
  requests.length
    ? html`<section class="info-panel homework-wishes"><h2 class="panel-kicker">${renderUiIcon("mail")} ${runtimeUi("{n} {n|demande|demandes} d'exercice en attente", { n: requests.length })}</h2>
<ul>${requests.map(requestRow)}</ul></section>`
    : NOTHING;

/**
 * `toISOString` throws on an invalid date, so one request with an unreadable `createdAt` would
 * stop the whole list from being drawn.
 */
const requestRow = (request: HomeworkWish): Markup =>
  html`<li><p><strong>${runtimeUi("{v1} demande un exercice", { v1: request.studentName })}</strong>
<small>${formatIsoDate(new Date(request.createdAt).toISOString())}</small></p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => creerDevoirDepuisDemande(request))}>${renderUiIcon("book")} ${runtimeUi("Créer")}</button>
<button type="button" class="icon-btn" aria-label="${runtimeUi("Refuser cette demande")}" title="${runtimeUi("Refuser cette demande")}" ${uiActionAttrs(() => rejeterDemandeExercice(request.id))}>${renderUiIcon("close")}</button></li>`;

/**
 * A failed dismissal is ignored: the list is fetched again either way, and a request that the
 * server still holds stays visible.
 */
async function rejeterDemandeExercice(requestId: string): Promise<void> {
  const { accountToken = "" } = viewData().profile;
  await RoomClient.dismissHomeworkRequest(ONLINE_SERVER_URL, requestId, accountToken).catch(() => {});
  await hydraterDemandesExercice();
}

/** Opens the homework form for the child who has asked, not for the whole class. */
function creerDevoirDepuisDemande({
  id,
  classId,
  recipientType,
  studentId,
  studentName,
  schoolLevel,
}: HomeworkWish): void {
  // Not awaited, so the form opens without waiting for the server. The request is dismissed as
  // soon as the form is opened, not when the homework is given.
  void rejeterDemandeExercice(id);
  if (recipientType === "family") donnerDevoirEnfantFamilleParId(classId, studentId, studentName, schoolLevel);
  else menuCreerDevoir(classId, { pupil: { playerId: studentId, name: studentName }, niveau: schoolLevel });
}

offer({ hydraterDemandesExercice });
