// The three posts in the classroom. An apprentice with a post is shown at work, but does not produce anything.

import { labelled } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectList } from "../../core/screen/select-field.ts";
import { actAtOnce } from "../../modes/session/kept-exercises/acting.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import type { DutyStatus } from "../../rules/academy/classroom/duties.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { pupilArt } from "../session/academy-pictures.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";

/**
 * The keys must match the post ids from the rules. `dutyCard` casts the id to these keys, so the
 * compiler does not report a new post that has no icon here.
 */
const ICONS = { prep: "book", craft: "hammer", presentation: "sparkles" } as const;

// One status call supplies both the posts and the candidates, so the cards agree with each other
// about who is already assigned.
fillPlace("furnishing", (view) => {
  const { roles, apprentices } = AcademyRules.LIFE.status(view.room);
  return html`<section class="duties" data-academy-staff><h3>${runtimeUi("Les postes des apprentis")}</h3><p class="academy-note">${runtimeUi("Les apprentis animent les postes. Les créations se gagnent toujours avec vos exercices.")}</p>
<div class="duty-list">${roles.map((post) => dutyCard(view, post, apprentices))}</div></section>`;
});

/**
 * Derived from the status type, so the card follows a change in the rules without a second
 * definition.
 */
type Post = DutyStatus["roles"][number];

function dutyCard({ session, does }: AcademyView, post: Post, apprentices: DutyStatus["apprentices"]): Markup {
  const { id, name, description, apprenticeId, installed, active, away } = post;
  // The controls are off while a series is open, and for a post with neither furniture nor holder.
  // A post that has a holder but no installed furniture stays usable, so the apprentice can still
  // be released.
  const isOff = session.run !== null || !(installed || apprenticeId);
  // Travel is tested first: a holder who is away is announced as travelling even if the post also
  // counts as active.
  const state = away ? runtimeUi("En expédition · Reprise au retour") : active && runtimeUi("Au travail dans la salle");
  // The current holder stays in the list even when unavailable. Otherwise the select would have no
  // option for the person who holds the post.
  const listed = apprentices.filter((candidate) => candidate.available || candidate.id === apprenticeId);
  const option = (candidate: DutyStatus["apprentices"][number]) => {
    const isHolder = candidate.id === apprenticeId;
    // The holder is never marked as taken, or the selected option would be disabled. Another
    // candidate is taken when travelling or assigned to a post, and appears disabled with the
    // reason after the name. Travel is named first if both apply.
    const taken = !isHolder && (candidate.away || candidate.assignedRole !== "");
    const why = taken && (candidate.away ? runtimeUi("En expédition") : runtimeUi("Déjà à un poste"));
    return html`<option value="${candidate.id}" ${isHolder && "selected"} ${taken && "disabled"}>${candidate.name}${why && ` · ${why}`}</option>`;
  };
  // A held post shows its apprentice, and a free one shows the icon of the post.
  return html`<article class="duty ${active && "is-active"}" data-academy-duty="${id}">${apprenticeId ? pupilArt(apprenticeId) : html`<span class="duty-free">${renderUiIcon(ICONS[id as keyof typeof ICONS])}</span>`}
<div><h4>${academyText(name)}</h4><p class="academy-note">${installed ? academyText(description) : runtimeUi("Installez le mobilier de ce poste pour l’activer.")}</p>${state && html`<p class="duty-state">${state}</p>`}</div>
<div class="duty-choice">${selectList({
    label: `${runtimeUi("Choisir un apprenti")} · ${academyText(name)}`,
    attributes: html`data-key="${apprenticeId}" ${isOff && "disabled"}`,
    options: html`<option value="">${apprenticeId ? runtimeUi("Laisser le poste libre") : runtimeUi("Poste libre")}</option>${listed.map(option)}`,
  })}
<button type="button" class="mini-action-btn" ${isOff && "disabled"} aria-label="${labelled(runtimeUi("Affecter"), academyText(name))}" ${does((open) => assign(open, id))}>${runtimeUi("Affecter")}</button></div></article>`;
}

/**
 * The choice is read from the page at the moment of the click, because picking an option does not
 * save anything by itself. The first option stands for leaving the post free and goes through the
 * same action.
 */
function assign(session: AcademySession, target: string): void {
  // The card is found by its post id, as each post has a select of its own. The `!` requires that
  // card to be on the page when the button is pressed.
  const choice = document.querySelector<HTMLSelectElement>(`#app [data-academy-duty="${target}"] select`)!.value;
  const failure = runtimeUi("Le poste n’a pas pu être enregistré. Libérez de l’espace puis réessayez.");
  // The confirmation appears only if `actAtOnce` reports success. The failure text is handed over
  // beforehand.
  if (actAtOnce(session, { type: "assignStaff", target, choice }, failure))
    tell(
      session,
      runtimeUi("Poste enregistré. Les apprentis font vivre votre classe sans fabriquer d’objets automatiquement."),
    );
}
