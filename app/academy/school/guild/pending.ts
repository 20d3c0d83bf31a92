// The notice of an unconfirmed guild operation, with the button that repeats it.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { pendingNotice } from "../pending-notice.ts";
import { academyGuildAction } from "../school-client.ts";
import { isSchoolBusy, schoolState } from "../school-state.ts";

/**
 * Draws two separate notices: one for a guild operation that still awaits confirmation, and one
 * for an application that a guild has yet to answer. Both return false when there is nothing to
 * show, and both act through academyGuildAction.
 */
export const academyGuildPendingOperationMarkup = (view: AcademyView): Markup | false =>
  pendingNotice(view, "guild", {
    text: html`<strong>${runtimeUi("Une gestion de guilde attend confirmation")}</strong><br>${runtimeUi("Confirmez cette opération pour retrouver les commandes de la guilde.")}`,
    label: runtimeUi("Confirmer l’opération de guilde"),
    // Null takes the place of an operation name, and no details go with it: this confirms what is
    // already pending instead of describing something new.
    confirm: (open) => academyGuildAction(open, null),
  });

/**
 * Cancelling needs both the school and the application, so both ids are sent. The school's name
 * may be empty, and a general wording then replaces it.
 */
export function academyGuildPendingMarkup({ session, does }: AcademyView): Markup | false {
  const { application } = schoolState(session);
  if (!application) return false;
  const { id: applicationId, schoolId, schoolName } = application;
  return html`<section class="notice">${renderUiIcon("timer")}<div><strong>${runtimeUi("Demande en attente")}</strong><p>${runtimeUi("Votre demande a été envoyée à {v0}.", { v0: schoolName || runtimeUi("cette guilde") })}</p></div>
<button type="button" class="mini-action-btn" ${isSchoolBusy(session) && "disabled"} ${does((open) => academyGuildAction(open, "guild-cancel", { schoolId, applicationId }))}>${runtimeUi("Annuler ma demande")}</button></section>`;
}
