// A tablet that is handed on may still have the previous pupil's account open. A lesson played on it would count for that pupil,
// and keep him out of the same room.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { hasHadAccount } from "../client/identity.ts";

/** A button for a pupil who is not the owner of the open account. */
export function notYou(): Markup | "" {
  const name = hasHadAccount() ? givenName(viewData().profile) : "";
  return (
    name &&
    html`<div class="network-actions"><button type="button" class="text-btn" ${uiActionAttrs(() => page.changerUtilisateur?.({ isNextPlayer: true }))}>${runtimeUi("Tu n’es pas {name} ?", { name })}</button></div>`
  );
}
