// On a tablet that is handed on, an account may still be open. The lesson of whoever plays now would count for its owner, and
// keep that one out of the same room.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { hasHadAccount } from "../client/identity.ts";

/** The way out for who is not its owner. */
export function notYou(): Markup | "" {
  const name = hasHadAccount() ? givenName(viewData().profile) : "";
  return (
    name &&
    html`<div class="network-actions"><button type="button" class="text-btn" ${uiActionAttrs(() => page.changerUtilisateur?.())}>${runtimeUi("Tu n’es pas {name} ?", { name })}</button></div>`
  );
}
