// The management of a guild: roles, settings, applications and actions on members.

import { labelled } from "../../../core/language/joined-texts.ts";
import { uiNumber } from "../../../core/language/localisation.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { selectField } from "../../../core/screen/select-field.ts";
import { MAX_SCHOOL_NAME } from "../../../rules/academy/school/guild-management.ts";
import { AcademyGuildRules } from "../../../rules/academy/school/guild-rules.ts";
import type { SchoolMemberView, SchoolPermissions, SchoolView } from "../../../rules/academy/school/school-view.ts";
import { academyPanel } from "../../session/academy-parts.ts";
import type { AcademyView } from "../../session/tabs.ts";
import { folded } from "../../workshop/tab-parts.ts";
import { areFieldsAccepted, fieldText } from "../membership.ts";
import { academyGuildCrest } from "../quests/crest.ts";
import { academyGuildAction } from "../school-client.ts";
import { isSchoolBusy, schoolState } from "../school-state.ts";
import { academyGuildPendingOperationMarkup } from "./pending.ts";
import { academyGuildRoleBadge, guildRoleGuide } from "./roles.ts";

/** Above this number of members, the actions of each member are folded away. */
const CROWD = 8;

/**
 * Returns false when guild management is not enabled, so a caller must accept a missing section.
 * The permissions are worked out once here and handed to the settings, the applications and the
 * roster, which keeps the three parts in agreement about what the player may do.
 */
export function academyGuildManagementMarkup(view: AcademyView, school: SchoolView): Markup | false {
  if (schoolState(view.session).features.guildManagementBeta !== true) return false;
  const { ownerId: playerId } = view.room;
  // Permissions that came with the school take precedence. The local rules are asked only when the
  // school has none.
  const permissions: SchoolPermissions = school.permissions ?? AcademyGuildRules.permissions(school, playerId);
  // Stays 0 for a player who may not review, even if the school holds a list of applications. The
  // panel heading then shows no chip.
  const waiting = permissions.reviewApplications ? (school.applications?.length ?? 0) : 0;
  // The empty object stands in for missing score details, so that reading the score yields
  // undefined instead of throwing.
  const { score } = school.scoreDetails ?? {};
  // A missing score, a fraction or a number too large to be exact counts as 0: 340 stays 340,
  // while 12.5 becomes 0. The assertion is needed because isSafeInteger does not narrow the type.
  const points = Number.isSafeInteger(score) ? score! : 0;
  // The points are passed twice: v0 is the formatted number to read, and n is the raw number that
  // chooses between singular and plural.
  return html`<section class="guild-hub"><header>${academyGuildCrest(school, true)}<div><p class="panel-kicker">${runtimeUi("Votre école, votre guilde")}</p><h3>${runtimeUi("Une équipe avec des rôles clairs")}</h3></div>
${academyGuildRoleBadge(AcademyGuildRules.role(school, playerId))}<span class="chip is-lit">${renderUiIcon("trophy")}${runtimeUi("{v0} {n|point|points} de guilde", { v0: uiNumber(points), n: points })}</span></header>
${academyPanel(view, "guildHub", {
  icon: "shield",
  heading: html`${runtimeUi("Membres et gestion de la guilde")}${waiting > 0 && html` <span class="chip">${runtimeUi("{v0} {v0|demande|demandes}", { v0: waiting })}</span>`}`,
  content: html`<div>${academyGuildPendingOperationMarkup(view)}</div>${guildRoleGuide()}
<div>${academyGuildSettingsMarkup(view, school, permissions)}</div><div>${academyGuildApplicationsMarkup(view, school, permissions)}</div>${roster(view, school, permissions)}`,
})}</section>`;
}

/**
 * Lists the members, each with a role badge and the actions that the player has over them. A note
 * about leaving follows when one applies.
 */
function roster(view: AcademyView, school: SchoolView, permissions: SchoolPermissions): Markup {
  // Two owners meet here: the owner of the room is the player who looks at the page, and the owner
  // of the school is the one who must hand it over before leaving. The renaming keeps them apart.
  const { ownerId: playerId } = view.room;
  const { members, ownerId } = school;
  // The order of the cases matters. An owner who is alone gets the note about closing the guild,
  // not the one about a successor, as there is nobody to hand over to. For an ordinary member
  // among others the result is false and no note appears.
  const farewell =
    members.length === 1
      ? runtimeUi(
          "Vous êtes le dernier membre. Votre départ fermera cette guilde ; votre classe et vos récompenses personnelles restent acquises.",
        )
      : ownerId === playerId && runtimeUi("Pour quitter la guilde, transmettez d’abord la maîtrise à un autre membre.");
  const row = (member: SchoolMemberView): Markup => {
    const v0 = member.alias;
    const name = html`<strong>${member.playerId === playerId ? runtimeUi("{v0} · Vous", { v0 }) : v0}</strong>${academyGuildRoleBadge(AcademyGuildRules.role(school, member.playerId))}`;
    // Gives false when the player can do nothing to this member. That false passes through powers,
    // so the row holds just the name and is not folded, however large the guild is.
    const actions = academyGuildMemberActionsMarkup(view, school, member, permissions);
    const powers = actions && html`<span class="guild-powers">${actions}</span>`;
    // With 8 members the actions stand open beside the name; with 9 they are folded under it. The
    // member's id goes into the name of the fold, so that each row has its own.
    return html`<li data-key="${member.playerId}">${powers && members.length > CROWD ? folded(view, `guild-${member.playerId}`, name, powers, { group: "guild-roster" }) : [name, powers]}</li>`;
  };
  return html`<section class="school-part"><h4>${runtimeUi("Les membres de la guilde")}</h4><ul class="guild-roster">${members.map(row)}</ul>
${farewell && html`<p class="academy-note">${renderUiIcon("info")} ${farewell}</p>`}
<p class="academy-note">${renderUiIcon("coin")} ${runtimeUi("Le maître et les officiers financent les améliorations avec la caisse commune. Chaque membre peut déposer des objets et vendre les commandes.")}</p></section>`;
}

/**
 * Without the right to manage settings, the player gets the description as plain text, or a
 * default sentence if it is empty. Otherwise this is a form whose field ids must match those that
 * save reads.
 */
function academyGuildSettingsMarkup(
  { session, does }: AcademyView,
  school: SchoolView,
  { manageSettings }: SchoolPermissions,
): Markup {
  const { description, discoverable, recruitment } = AcademyGuildRules.settings(school);
  if (!manageSettings)
    return html`<p class="panel-desc">${description || runtimeUi("Une école à faire grandir ensemble.")}</p>`;
  const isOff = isSchoolBusy(session) && "disabled";
  // A function and not a ready object, because the fields must be read at the click. Values taken
  // while drawing would miss everything typed since. A missing checkbox counts as not
  // discoverable, and an empty recruitment choice as "open".
  const save = () => ({
    name: fieldText("academyGuildName"),
    description: fieldText("academyGuildDescription"),
    discoverable: document.querySelector<HTMLInputElement>("#academyGuildDiscoverable")?.checked === true,
    recruitment: fieldText("academyGuildRecruitment") || "open",
  });
  // The button checks name and description first; if either is refused, the && stops there and
  // nothing is sent.
  return html`<section class="school-part guild-settings"><h4>${runtimeUi("Identité et recrutement")}</h4>
<div class="field"><label for="academyGuildName">${runtimeUi("Nom de la guilde")}</label><input class="form-input" id="academyGuildName" maxlength="${MAX_SCHOOL_NAME}" autocomplete="off" value="${school.name}" ${isOff}></div>
<div class="field"><label for="academyGuildDescription">${runtimeUi("Présentation courte")}</label><textarea class="form-input" id="academyGuildDescription" maxlength="${AcademyGuildRules.MAX_DESCRIPTION}" rows="3" ${isOff}>${description}</textarea></div>
<label><input type="checkbox" id="academyGuildDiscoverable" ${discoverable && "checked"} ${isOff}>${runtimeUi("Afficher cette guilde dans la recherche et le classement")}</label>
${selectField({
  id: "academyGuildRecruitment",
  label: runtimeUi("Recrutement des joueurs qui trouvent la guilde"),
  options: [
    ["open", runtimeUi("Ouvert · Rejoindre directement")],
    ["approval", runtimeUi("Sur demande · Accord du maître ou d’un officier")],
  ],
  value: recruitment,
  attributes: isOff,
})}
<p class="academy-note">${runtimeUi("Le nom, la présentation et le score deviennent visibles si vous rendez la guilde publique. Le code d’invitation reste réservé aux membres.")}</p>
<button type="button" class="validate-btn" ${isOff} ${does((open) => areFieldsAccepted("academyGuildName", "academyGuildDescription") && academyGuildAction(open, "guild-settings", save()))}>${runtimeUi("Enregistrer la guilde")}</button></section>`;
}

/**
 * Applications may be absent from the school, and the default then gives an empty list. The list
 * is shown only to a player who may review it.
 */
function academyGuildApplicationsMarkup(
  { session, does }: AcademyView,
  { applications = [] }: SchoolView,
  { reviewApplications }: SchoolPermissions,
): Markup | false {
  if (!reviewApplications) return false;
  const isOff = isSchoolBusy(session) && "disabled";
  // Produces attributes for the inside of a button tag, not a whole button: the label with the
  // applicant's name, the disabled state and the click. Both answers are the same operation and
  // differ only in accept.
  const answer = (applicantId: string, alias: string, accept: boolean) =>
    html`${named(accept ? runtimeUi("Accueillir") : runtimeUi("Refuser"), alias)} ${isOff} ${does((open) => academyGuildAction(open, "guild-review", { applicantId, accept }))}`;
  // The count is shown here even when it is 0, unlike in the panel heading.
  return html`<section class="school-part"><h4>${runtimeUi("Demandes pour rejoindre la guilde")} <span class="chip num">${applications.length}</span></h4>
${
  applications.length
    ? html`<ul class="guild-roster">${applications.map(({ playerId, alias }) => html`<li data-key="${playerId}"><strong>${alias}</strong><span class="guild-powers"><button type="button" class="mini-action-btn" ${answer(playerId, alias, true)}>${runtimeUi("Accueillir")}</button><button type="button" class="text-btn" ${answer(playerId, alias, false)}>${runtimeUi("Refuser")}</button></span></li>`)}</ul>`
    : html`<p class="academy-note">${runtimeUi("Aucune candidature en attente.")}</p>`
}</section>`;
}

/** Adds the member's name to the label for screen readers. */
const named = (label: string, alias: string): Markup => html`aria-label="${labelled(label, alias)}"`;

/**
 * Offers up to three actions, each under its own condition: changing the role, handing over the
 * guild and excluding. A player with only one of these rights sees only that button.
 */
function academyGuildMemberActionsMarkup(
  { session, room, does }: AcademyView,
  school: SchoolView,
  { playerId: targetId, alias }: SchoolMemberView,
  { manageRoles, transfer }: SchoolPermissions,
): Markup | false {
  const role = AcademyGuildRules.role(school, targetId);
  // Excluding depends on both the player and the target, so it is asked for each member and is not
  // part of the permissions used here.
  const mayExclude = AcademyGuildRules.canModerate(school, room.ownerId, targetId);
  // The player's own row and the master's row have no actions. The result must be false rather
  // than a template with three empty places, because the roster tests it to decide whether there
  // is anything to show or fold.
  if (targetId === room.ownerId || role === "master" || !(manageRoles || transfer || mayExclude)) return false;
  const isOff = isSchoolBusy(session) && "disabled";
  // One button serves both directions: an officer is offered "member", and a member with another
  // role is offered "officer". The role sent and the text shown are chosen together so that they
  // cannot disagree.
  const [next, change] =
    role === "officer" ? ["member", runtimeUi("Rendre membre")] : ["officer", runtimeUi("Nommer officier")];
  // Each text is used twice below, as the visible label and, joined with the alias, as the label
  // for screen readers.
  const [handOver, exclude] = [runtimeUi("Transmettre la maîtrise"), runtimeUi("Exclure pendant 7 jours")];
  return html`${manageRoles && html`<button type="button" class="mini-action-btn" ${named(change, alias)} ${isOff} ${does((open) => academyGuildAction(open, "guild-role", { targetId, role: next }))}>${change}</button>`}
${transfer && html`<button type="button" class="text-btn" ${named(handOver, alias)} ${isOff} ${does((open) => academyGuildAction(open, "guild-transfer", { targetId }))}>${handOver}</button>`}
${mayExclude && html`<button type="button" class="mini-action-btn is-danger" ${named(exclude, alias)} ${isOff} ${does((open) => academyGuildAction(open, "guild-kick", { targetId }))}>${exclude}</button>`}`;
}
