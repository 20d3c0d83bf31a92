// The version of the program, its news, and how to contact the publisher.

import { APP_VERSION } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { copierInfosSupport, signalerProbleme } from "../../core/screen/report.ts";
import { ouvrirConfidentialite } from "../../core/sharing/sharing.ts";
import { APP_CHANGELOG, getChangelogUiText } from "../../texts/release-notes.ts";
import { accountUiLabel } from "../account/account-ui.ts";

const SHOWN_NOTES = 8;

/**
 * The part up to and including the first colon is set in small type. The position is searched in
 * the translated text, because its length can differ from the original. Without a colon, indexOf
 * gives -1, `start` is 0, and the whole note follows an empty small part.
 */
const list = (notes: readonly string[]) =>
  html`<ul class="release-notes">${notes.map((note) => {
    const text = getChangelogUiText(note);
    const start = text.indexOf(":") + 1;
    return html`<li><small>${text.slice(0, start)}</small>${text.slice(start)}</li>`;
  })}</ul>`;

export function aboutContent(): Markup {
  // The spaces on both sides keep similar numbers apart: " v1.2 " is not found in a note for
  // v1.2.1.
  const isCurrent = (note: string) => note.includes(` v${APP_VERSION} `);
  const current = APP_CHANGELOG.filter(isCurrent);
  // Notes of the current version that exceed the limit open the history, so none is lost: of 11
  // current notes, 8 are shown directly and 3 come first in the fold. If nothing is left over, the
  // fold is omitted.
  const others = [...current.slice(SHOWN_NOTES), ...APP_CHANGELOG.filter((note) => !isCurrent(note))];
  return html`<div><p class="panel-kicker">${runtimeUi("Version du logiciel")}</p><h3>Tallyfox ${APP_VERSION}</h3></div>
${current.length ? list(current.slice(0, SHOWN_NOTES)) : html`<p>${runtimeUi("Pas de nouveautés indiquées pour cette version.")}</p>`}
${others.length > 0 && html`<details class="fold"><summary>${accountUiLabel("{v0} Voir l’historique complet des versions", "file")}</summary><div class="all-notes" tabindex="0">${list(others)}</div></details>`}
<p class="panel-desc">${runtimeUi("Éditeur : Quorvane")}</p>
<div class="network-actions">
<button type="button" class="mini-action-btn" ${uiActionAttrs(copierInfosSupport)}>${accountUiLabel("{v32} Copier les infos de support", "copy")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(signalerProbleme)}>${accountUiLabel("{v33} Signaler un problème", "message")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(ouvrirConfidentialite)}>${accountUiLabel("{v34} Politique de confidentialité", "lock")}</button>
</div>`;
}
