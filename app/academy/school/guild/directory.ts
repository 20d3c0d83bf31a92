// The pages of the public list of guilds.

import { uiNumber } from "../../../core/language/localisation.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { PublicGuildView } from "../../../rules/academy/school/guild-directory.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { academyLoadGuildDirectory } from "../client/directory.ts";
import { areFieldsAccepted, fieldText } from "../membership.ts";
import { academyGuildCrest } from "../quests/crest.ts";
import { academyGuildAction } from "../school-client.ts";
import { type DirectoryKind, isSchoolBusy, schoolState } from "../school-state.ts";

/**
 * Used when the stored reply gives no page size, or 0.
 */
const PAGE_SIZE = 20;
/**
 * Used when an entry has no valid maximum.
 */
const MOST_MEMBERS = 30;

/**
 * Accepts whole numbers from `least` upwards and replaces the rest, such as text, fractions, NaN
 * or a missing value. `countOr("12", 0)` gives 0, and `countOr(0, 30, 1)` gives 30.
 */
const countOr = (value: unknown, otherwise: number, least = 0): number =>
  Number.isSafeInteger(value) && (value as number) >= least ? (value as number) : otherwise;

/**
 * Has three results: an invitation to load, a message for an empty reply, or the list with its
 * page buttons. Drawing it requests nothing; the buttons do.
 */
export function academyGuildDirectoryMarkup(view: AcademyView, kind: DirectoryKind): Markup {
  const { session, does } = view;
  const { directory } = schoolState(session);
  // Ranking and search each keep their own page, so loading one does not replace the other here.
  const stored = directory[kind];
  const isOff = isSchoolBusy(session);
  const isRanking = kind === "ranking";
  // Pages count from 0. The query comes from the state, so turning a page continues the same
  // search.
  const load = (page: number) => does((open) => academyLoadGuildDirectory(open, kind, directory.query, page));
  if (!stored)
    return html`<div class="empty">${renderUiIcon(isRanking ? "trophy" : "search")}<p>${isRanking ? runtimeUi("Chargez le classement pour découvrir les écoles qui avancent ensemble.") : runtimeUi("Recherchez une guilde par son nom ou parcourez les guildes publiques.")}</p>
<button type="button" class="mini-action-btn" ${isOff && "disabled"} ${load(0)}>${isRanking ? runtimeUi("Afficher le classement") : runtimeUi("Parcourir les guildes")}</button></div>`;
  const { entries } = stored;
  // Negative numbers become 0, which keeps the page number and the positions below from going
  // under their start. The cast restores the three fixed places that `map` loses.
  const [page, pages, total] = [stored.page, stored.pages, stored.total].map((value) => Math.max(0, value)) as [
    number,
    number,
    number,
  ];
  // Position of the first entry in the whole list. Page 2 with 20 entries a page starts at 40.
  const first = page * (stored.pageSize || PAGE_SIZE);
  // The buttons for pages appear from two pages on. The player sees page 0 as 1, and the last page
  // is `pages - 1`, where the next button is disabled.
  return html`<p role="status" class="academy-note">${runtimeUi("{v0} {v0|guilde publique|guildes publiques}", { v0: total })}</p>
${
  entries.length
    ? html`<ul class="guild-list">${entries.map((entry, i) => academyGuildDirectoryEntryMarkup(view, entry, kind, first + i))}</ul>`
    : html`<p class="empty">${runtimeUi("Aucune guilde publique ne correspond à cette recherche.")}</p>`
}
${
  pages > 1 &&
  html`<nav class="guild-pages" aria-label="${runtimeUi("Pages des guildes")}"><button type="button" class="mini-action-btn" ${(isOff || page === 0) && "disabled"} ${load(page - 1)}>${runtimeUi("Précédent")}</button><span class="num">${runtimeUi("Page {v0}/{v1}", { v0: page + 1, v1: pages })}</span><button type="button" class="mini-action-btn" ${(isOff || page >= pages - 1) && "disabled"} ${load(page + 1)}>${runtimeUi("Suivant")}</button></nav>`
}`;
}

/** `position`: index in the whole list, from 0. */
function academyGuildDirectoryEntryMarkup(
  { session, does }: AcademyView,
  entry: PublicGuildView,
  kind: DirectoryKind,
  position: number,
): Markup {
  const { school, application } = schoolState(session);
  const { id, name, description } = entry;
  const members = countOr(entry.membersCount, 0);
  // The least value of 1 matters: a maximum of 0 would make even an empty guild look full.
  const most = countOr(entry.maxMembers, MOST_MEMBERS, 1);
  // Without a valid rank the position in the list stands in: position 43 becomes rank 44.
  const rank = countOr(entry.rank, position + 1, 1);
  const points = countOr(entry.score, 0);
  const isOwn = school?.id === id;
  const isFull = members >= most;
  const asksFirst = entry.recruitment === "approval";
  // Compares with null, so an undefined school or application would also disable the button. A
  // pending application blocks every guild, not just the one it was sent to.
  const isOff = isSchoolBusy(session) || school !== null || application !== null || isFull;
  // The own guild is tested first, so that its members read that they belong to it even when it is
  // full. A busy school or a pending application disables the button without changing its label.
  const label = isOwn
    ? runtimeUi("Déjà membre")
    : isFull
      ? runtimeUi("Guilde complète")
      : asksFirst
        ? runtimeUi("Demander à rejoindre")
        : runtimeUi("Rejoindre");
  // Nothing is sent while the field is not accepted. The pseudonym typed beside the list takes
  // precedence over the one from the founding form. Open guilds and those that ask first use the
  // same action.
  const join = (open: AcademySession) =>
    areFieldsAccepted("academyGuildAlias") &&
    academyGuildAction(open, "join-public", {
      schoolId: id,
      alias: fieldText("academyGuildAlias") || fieldText("academyAlias"),
    });
  // `n` carries the plain number that selects singular or plural, while `v0` is the formatted text
  // the player reads.
  return html`<li class="guild-entry ${isOwn && "is-own"}" data-academy-guild="${id}" data-key="${id}"><div class="guild-crest">${academyGuildCrest(entry, true)}${kind === "ranking" && html`<strong class="num">#${rank}</strong>`}</div>
<div class="guild-about"><h4>${name}${isOwn && html` <span class="chip">${runtimeUi("Votre guilde")}</span>`}</h4>${description && html`<p>${description}</p>`}
<ul class="guild-facts"><li>${renderUiIcon("group")}${runtimeUi("{v0}/{v1} membres", { v0: members, v1: most })}</li><li>${renderUiIcon("trophy")}${runtimeUi("{v0} {n|point|points}", { v0: uiNumber(points), n: points })}</li><li>${asksFirst ? runtimeUi("Sur demande") : runtimeUi("Recrutement ouvert")}</li></ul></div>
<button type="button" class="mini-action-btn" ${isOff && "disabled"} ${does(join)}>${label}</button></li>`;
}
