// The school's tab for a member: the courtyard, the common projects and the management of the guild.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { SchoolView } from "../../rules/academy/school/school-view.ts";
import { academyPanel } from "../session/academy-parts.ts";
import type { AcademyView } from "../session/tabs.ts";
import { academySchoolRaidsMarkup, schoolProjects } from "./common-works.ts";
import { academyResumeOnline, openContribution } from "./contribution/start-contribution.ts";
import { academyCommerceHelpMarkup } from "./counter/commerce-help.ts";
import { academyMarketMarkup } from "./counter/counter-section.ts";
import { academyLivingMapMarkup } from "./courtyard/courtyard.ts";
import { academyGuildDiscoveryMarkup } from "./guild/discovery.ts";
import { academyGuildManagementMarkup } from "./guild/hub.ts";
import { memberRooms } from "./members.ts";
import { academyCopyCode, academyLeaveSchool, mustHandOver } from "./membership.ts";
import { academyGuildIdentityMarkup } from "./quests/crest.ts";
import { academyGrandQuestsMarkup } from "./quests/grand-quests.ts";
import { academyRefreshSchool } from "./school-client.ts";
import { schoolState } from "./school-state.ts";

/**
 * Puts the tab together from the current session state. Nothing here updates itself: a button that
 * is disabled during an operation becomes usable again only when the tab is rendered anew.
 */
export function campus(view: AcademyView, school: SchoolView): Markup {
  // A school with a single member shows its invitation code at the top.
  const controls = html`${school.members.length === 1 && copyButton(view, school, html`<span class="sr-only">${runtimeUi("Copier le code")} </span><span class="num">${school.code}</span>`)}${refreshButton(view)}`;
  // The controls are built first because they have two possible places: inside the courtyard, or
  // in the plain header below.
  const courtyard = academyLivingMapMarkup(view, school, controls);
  // If the courtyard gives empty markup, a header with the school's name takes its place, so the
  // tab keeps a heading and the controls.
  return html`<div>${courtyard.markup ? courtyard : html`<header class="section-head"><h2 tabindex="-1">${school.name}</h2>${controls}</header>`}</div>
<div>${waitingContribution(view)}</div>
${academyMarketMarkup(view, school)}
${academyGrandQuestsMarkup(view, school)}
${academyPanel(view, "schoolProjects", {
  icon: "hammer",
  heading: runtimeUi("Projets et défis de l’école"),
  content: [schoolProjects(view, school), academySchoolRaidsMarkup(view, school)],
})}
${academyPanel(view, "guild", { icon: "shield", heading: runtimeUi("Gérer la guilde"), content: management(view, school) })}
<div>${academyCommerceHelpMarkup(view)}</div>`;
}

/**
 * Used with two labels: the code itself at the top of a school with one member, and a plain text
 * in the management panel. The handler copies the code of the school that was rendered, whatever
 * the label says.
 */
const copyButton = ({ does }: AcademyView, { code }: SchoolView, label: Fragment): Markup =>
  html`<button type="button" class="mini-action-btn" ${does((open) => academyCopyCode(open, code))}>${renderUiIcon("copy")}${label}</button>`;

function refreshButton({ session, does }: AcademyView): Markup {
  // The button shows only an icon, so the same text serves as its name for screen readers and as
  // its tooltip.
  const label = runtimeUi("Actualiser");
  // Looks at isBusy alone and not at quietRead, so the button is also disabled while a quiet read
  // keeps the school busy.
  return html`<button type="button" class="icon-btn" aria-label="${label}" title="${label}" ${schoolState(session).isBusy && "disabled"} ${does((open) => academyRefreshSchool(open))}>${renderUiIcon("refresh")}</button>`;
}

/**
 * Returns false if no contribution is open, and the caller then leaves its place empty.
 */
function waitingContribution({ session, does }: AcademyView): Markup | false {
  const contribution = openContribution(session);
  // The index is shown as the number of validated exercises: index 3 gives "3/5". While a run is
  // in progress the notice stays visible, but the contribution can't be resumed.
  return (
    contribution !== null &&
    html`<section class="notice school-waiting">${renderUiIcon("hammer")}<div><h2>${runtimeUi("Une contribution vous attend")}</h2><p>${runtimeUi("{v0}/5 exercices validés.", { v0: contribution.index })}</p></div>
<button type="button" class="validate-btn" ${session.run && "disabled"} ${does(academyResumeOnline)}>${runtimeUi("Reprendre ma contribution")}</button></section>`
  );
}

/**
 * Shows the invitation code for any number of members, so a school with a single member has it
 * here and at the top.
 */
function management(view: AcademyView, school: SchoolView): Markup {
  const { session, does } = view;
  const { isBusy, pending } = schoolState(session);
  // Leaving has to wait for running requests and for a guild operation without confirmation, and
  // it is barred while the direction must be handed over. A pending operation of another family,
  // such as the counter's, doesn't block it by itself.
  const cannotLeave = isBusy || pending?.family === "guild" || mustHandOver(session);
  return html`<p class="school-invite"><span>${runtimeUi("Code d’invitation : ")}<strong class="num">${school.code}</strong></span>
${copyButton(view, school, runtimeUi("Copier le code"))}</p>
<div>${academyGuildManagementMarkup(view, school)}</div>
<div>${academyGuildIdentityMarkup(view, school)}</div>
<div>${academyGuildDiscoveryMarkup(view)}</div>
${memberRooms(view, school)}
<div class="school-leave"><button type="button" class="mini-action-btn is-danger" ${cannotLeave && "disabled"} ${does(academyLeaveSchool)}>${renderUiIcon("logout")}${runtimeUi("Quitter l’école")}</button>
<p class="academy-note">${runtimeUi("Votre salle et ses améliorations restent acquises. Les projets communs restent à l’école.")}</p></div>`;
}
