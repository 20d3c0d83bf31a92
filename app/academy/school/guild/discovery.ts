// The panel to find a guild by name or by rank.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { MAX_QUERY } from "../../../rules/academy/school/guild-directory.ts";
import { MAX_ALIAS } from "../../../rules/academy/school/guild-management.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyLoadGuildDirectory } from "../client/directory.ts";
import { fieldText } from "../membership.ts";
import { type DirectoryKind, isSchoolBusy, schoolState } from "../school-state.ts";
import { academyGuildDirectoryMarkup } from "./directory.ts";
import { academyGuildPendingMarkup, academyGuildPendingOperationMarkup } from "./pending.ts";

/**
 * Draws the panel in which a player looks for guilds by name or by ranking, or a plain message
 * that the server needs an update unless the feature flag is exactly true. The outer function
 * checks the flag and sets up the panel; the inner one builds its content from the directory part
 * of the school state. The buttons leave that state alone and hand the session to
 * academyLoadGuildDirectory. What the player typed is read from the page at the click, while the
 * last query kept in the state refills the field on each drawing.
 */
export function academyGuildDiscoveryMarkup(view: AcademyView): Markup {
  if (schoolState(view.session).features.guildManagementBeta !== true)
    return html`<section class="school-part"><h3>${runtimeUi("Recherche et gestion des guildes")}</h3><p class="panel-desc">${runtimeUi("Le serveur doit être mis à jour pour proposer les rôles, les candidatures et le classement des guildes.")}</p></section>`;
  return academyPanel(view, "guildDiscovery", {
    icon: "search",
    heading: runtimeUi("Trouver une guilde"),
    hint: runtimeUi("Recherche, candidatures et classement"),
    // A pending application must be visible at once.
    open: schoolState(view.session).application !== null,
    content: discovery(view),
  });
}

/**
 * Shows the pending operation only to a player without a school, because the management panel in
 * hub.ts carries the same notice for members. The notice of a pending application is asked for in
 * both cases.
 */
function discovery(view: AcademyView): Markup {
  const { session, does } = view;
  const { school, alias, directory } = schoolState(session);
  const { kind, query, error, isBusy } = directory;
  // Either false or the attribute's own name, so it can stand directly in the tag of each button.
  const isOff = isSchoolBusy(session) && "disabled";
  // Going back to the search repeats the stored query, not the text in the field. With "lune"
  // stored and "lac" typed but not submitted, this button loads "lune"; only the button next to
  // the field reads "lac". The ranking has no use for a query and passes an empty one.
  const toggle = (to: DirectoryKind, icon: UiIconName, label: string) =>
    html`<button type="button" class="mini-action-btn" aria-pressed="${String(kind === to)}" ${isOff} ${does((open) => academyLoadGuildDirectory(open, to, to === "search" ? query : "", 0))}>${renderUiIcon(icon)}${label}</button>`;
  // An empty alias also falls back to the default name, since the field uses || on it. Error and
  // loading state are tested separately, so both messages can appear together.
  return html`<div class="guild-news">${!school && academyGuildPendingOperationMarkup(view)}${academyGuildPendingMarkup(view)}</div>
<div class="guild-switch" role="group" aria-label="${runtimeUi("Explorer les guildes")}">${toggle("search", "search", runtimeUi("Rechercher"))}${toggle("ranking", "trophy", runtimeUi("Classement"))}</div>
${
  kind === "ranking"
    ? html`<p class="panel-desc">${runtimeUi("Le classement récompense les contributions aux projets, les gardiens et les commandes vendues. Tous les niveaux scolaires contribuent de la même façon.")}</p>`
    : html`<div class="guild-search" data-school-form><div class="field"><label for="academyGuildQuery">${runtimeUi("Nom de la guilde")}</label><input class="form-input" id="academyGuildQuery" maxlength="${MAX_QUERY}" autocomplete="off" value="${query}"></div><button type="button" class="mini-action-btn" ${isOff} ${does((open) => academyLoadGuildDirectory(open, "search", fieldText("academyGuildQuery"), 0))}>${renderUiIcon("search")}${runtimeUi("Rechercher")}</button></div>`
}
${
  school
    ? html`<p class="academy-note">${runtimeUi("Vous appartenez déjà à une guilde. Quittez-la avant d’en rejoindre une autre.")}</p>`
    : html`<div class="field guild-alias"><label for="academyGuildAlias">${runtimeUi("Votre pseudo pour rejoindre une guilde")}</label><input class="form-input" id="academyGuildAlias" maxlength="${MAX_ALIAS}" autocomplete="nickname" value="${alias || runtimeUi("Apprenti")}"></div>`
}
<div class="guild-news">${error && html`<p class="notice is-error" role="alert">${error}</p>`}${isBusy && html`<p class="academy-note" role="status">${runtimeUi("Chargement des guildes…")}</p>`}</div>
<div class="guild-directory" data-key="${kind}">${academyGuildDirectoryMarkup(view, kind)}</div>
<p class="academy-note">${runtimeUi("Seules les guildes rendues publiques par leur maître apparaissent ici. Les codes d’invitation et les profils des membres restent privés.")}</p>`;
}
