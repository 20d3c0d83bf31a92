// Suggests schools while the player types. Only the typed text is sent, and only if the public Internet is allowed.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { accountUiLabel } from "../account/account-ui.ts";
import { DIRECTORY_NAMES, findSchools, type School } from "./school-directories.ts";

const FIELD = "schoolSearch";
const LIST = "schoolResults";
const PAUSE_MS = 400;
const SHORTEST = 3;
const MOST = 10;

/**
 * One typed text on its way to the directories, with what was true when it was typed: the player
 * and the list element to fill.
 */
interface Search {
  owner: string;
  list: Element;
  request: AbortController;
  pause?: ReturnType<typeof setTimeout>;
}

/**
 * At most one search counts. A search that is no longer this very object must not draw anything.
 */
let running: Search | null = null;

/**
 * Changes when another player or account becomes the current one. A profile with neither value
 * gives ":".
 */
const ownerOf = ({ profile }: Readonly<SavedData>) => `${profile.playerId || ""}:${profile.accountToken || ""}`;

export const renderSchoolResults = (): Markup =>
  html`<div id="${LIST}" class="school-results" role="status" aria-live="polite"></div>`;

export const schoolSearchNotice = (): string =>
  runtimeUi(
    "Recherche facultative : le texte saisi et votre adresse IP sont transmis aux annuaires {v0} et {v1}. Vous pouvez saisir le nom manuellement sans recherche en mode hors ligne ou LAN.",
    { v0: DIRECTORY_NAMES[0], v1: DIRECTORY_NAMES[1] },
  );

/** Call it after the field was drawn. */
export function connectSchoolSearch(): void {
  const field = document.querySelector<HTMLInputElement>(`#${FIELD}`);
  field?.addEventListener("input", () => rechercherEtablissement(field.value));
  // The same function is passed on every call, and addEventListener ignores a listener it already
  // has, so drawing the screen again does not add a second one.
  window.addEventListener("tfx:settings-changed", stopWhenForbidden);
}

/**
 * Covers both phases: clearing the timer stops a search still in its pause, and the abort stops
 * one whose requests are under way. With no search running it does nothing.
 */
function cancelSchoolSearch(): void {
  clearTimeout(running?.pause);
  running?.request.abort();
  running = null;
}

/**
 * The element itself is compared, not just its id: a redrawn screen has a new list with the same
 * id, and an old search must not write into it.
 */
const isCurrent = (search: Search): boolean => {
  const data = viewData();
  return (
    search === running &&
    search.owner === ownerOf(data) &&
    canUsePublicInternet(data) &&
    document.getElementById(LIST) === search.list
  );
};

function stopWhenForbidden(): void {
  if (running && !isCurrent(running)) cancelSchoolSearch();
}

function rechercherEtablissement(query: string): void {
  // Comes before every check, so a text that is now too short or forbidden also drops the search
  // for the previous text.
  cancelSchoolSearch();
  const list = document.getElementById(LIST);
  if (!list) return;
  const typed = query.trim();
  const isAllowed = canUsePublicInternet();
  const refusal = accountUiLabel(
    "{v0} Recherche en ligne désactivée pour ce profil. Tape le nom complet de ton établissement à la main.",
    "lock",
  );
  redraw(list, isAllowed ? NOTHING : refusal);
  // Counted after trimming: " ab " has two characters and starts no search, "abc" does.
  if (!isAllowed || typed.length < SHORTEST) return;
  const search: Search = { owner: ownerOf(viewData()), list, request: new AbortController() };
  // Must be set before look runs, because isCurrent compares the search with it.
  running = search;
  search.pause = setTimeout(() => void look(search, typed), PAUSE_MS);
}

async function look(search: Search, typed: string): Promise<void> {
  if (!isCurrent(search)) return;
  const { list, request } = search;
  redraw(list, html`${runtimeUi("Recherche…")}`);
  const schools = await findSchools(typed, request.signal);
  // Checked again because the player may have typed, left or gone offline during the wait. An
  // aborted search also gets here, with an empty list, as findSchools catches the abort; without
  // this check it would announce that nothing was found.
  if (!isCurrent(search)) return;
  // The three requests ask for 6, 3 and 4 rows, so up to 13 schools can arrive, of which the first
  // 10 are shown.
  redraw(
    list,
    schools.length
      ? html`${schools.slice(0, MOST).map(proposal)}`
      : accountUiLabel(
          "{v0} Pas trouvé dans les annuaires ? Tape le nom complet de ton établissement et valide.",
          "hint",
        ),
  );
}

function proposal({ name, city, type, tag }: School): Markup {
  const choose = () => choisirEtablissement(city ? `${name} - ${city}` : name);
  // Empty parts are left out together with their separator: "Paris · Collège", or just "Collège"
  // without a city.
  return html`<button type="button" class="mini-action-btn" ${uiActionAttrs(choose)}><span><strong>${name}</strong> ${[city, type].filter(Boolean).join(" · ")}</span><span class="chip">${runtimeUi(tag)}</span></button>`;
}

/** Only fills the field. The school is saved with the rest of the profile. */
function choisirEtablissement(name: string): void {
  // Stops a search that is still running, so that it cannot fill the list again after the choice.
  cancelSchoolSearch();
  const field = document.querySelector<HTMLInputElement>(`#${FIELD}`);
  const list = document.getElementById(LIST);
  if (!field || !list) return;
  // Setting the value from code fires no "input" event, so the choice does not start a new search.
  field.value = name;
  redraw(list, NOTHING);
  field.focus();
}
