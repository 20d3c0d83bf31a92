// Management of a school: settings, officers, applications and exclusions.

import { DAY_MS } from "../../core/durations.ts";
import { MAX_SCHOOL_NAME } from "../../rules/academy/school/guild-management.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { problem } from "../request/problem.ts";
import type { DecidedOn } from "./decided-on.ts";
import { addMember, detachMember } from "./members.ts";
import { digestOf } from "./receipt-digests.ts";
import { type Deed, type Journal, type MemberAction, once, type SchoolAction, schoolOf } from "./school-action.ts";
import { MAX_EXCLUSIONS } from "./school-check.ts";
import type { AcademySchool } from "./school-record.ts";
import { cleanText, refuseRudeness } from "./school-text.ts";

/**
 * An exclusion lasts seven days from the moment of the decision.
 */
const EXCLUSION_MS = 7 * DAY_MS;
const { MAX_DESCRIPTION, permissions, canModerate } = AcademyGuildRules;

/** Refuses when the player's school is no longer the one that the page showed. */
export function ownGuild({ state, playerId, body }: Deed): AcademySchool {
  // A player who no longer has a school gets the same refusal as one whose school has changed.
  const school = schoolOf(state, playerId);
  if (!school || body.schoolId !== school.id)
    throw problem(409, "Votre guilde a changé. Actualisez avant de réessayer.");
  return school;
}

/**
 * These receipts are kept apart from those of the counter, so many sales cannot push out a receipt
 * of guild management.
 */
const requests: Journal = {
  receipts: "guildRequests",
  kept: 100,
  malformed: "Demande de gestion de guilde invalide.",
  reused: "Ce reçu de gestion a déjà été utilisé pour une autre demande.",
  outdated: "La guilde a changé. Actualisez avant de réessayer.",
};

/**
 * One shape serves all the management actions, and fields that an action does not use become null.
 * The choice of operator matters: ?? keeps false, so rejecting an applicant (accept false) differs
 * from sending no decision, while || also turns an empty id into null.
 */
function fingerprintOf(action: string, { body }: Deed): string {
  const { schoolId, schoolRevision, targetId, role, applicantId, accept, name, description } = body;
  const { discoverable, recruitment, identity } = body;
  return digestOf({
    action,
    schoolId,
    schoolRevision,
    targetId: targetId || null,
    role: role || null,
    applicantId: applicantId || null,
    accept: accept ?? null,
    name: name ?? null,
    description: description ?? null,
    discoverable: discoverable ?? null,
    recruitment: recruitment ?? null,
    identity,
  });
}

/**
 * The id may come straight from a request. The strict comparison means that a missing or wrongly
 * typed id finds nobody.
 */
const memberOf = ({ members }: AcademySchool, playerId: unknown) =>
  members.find((member) => member.playerId === playerId);

/** A text above the limit is refused instead of cut, so that the player can shorten it. */
const isTextUpTo = (value: unknown, most: number): boolean => typeof value === "string" && value.trim().length <= most;

/**
 * All checks come before the two assignments at the end, so a refused change leaves both the name
 * and the settings untouched.
 */
const settings: MemberAction = ({ playerId, body }, school) => {
  if (!permissions(school, playerId).manageSettings)
    throw problem(403, "Seul le maître peut modifier les réglages de la guilde.");
  const { discoverable, recruitment, identity } = body;
  if (identity !== undefined && !AcademyGuildRules.validIdentity(identity))
    throw problem(400, "L’emblème ou les couleurs de la guilde sont invalides.");
  const name = cleanText(body.name, MAX_SCHOOL_NAME);
  // Starts from the current settings, so a request without an identity keeps the present emblem
  // and colours. The other fields are replaced even when the request omits them, and
  // validManagement then judges the result.
  const management = {
    ...AcademyGuildRules.settings(school),
    discoverable,
    recruitment,
    description: cleanText(body.description, MAX_DESCRIPTION),
    ...(identity !== undefined && { identity }),
  };
  // The lengths are measured on the texts as sent, not on the cleaned ones, which cleanText has
  // already handled with the same limits. A name that is empty after cleaning is refused too.
  const isComplete = name && isTextUpTo(body.name, MAX_SCHOOL_NAME) && isTextUpTo(body.description, MAX_DESCRIPTION);
  if (!isComplete || !AcademyGuildRules.validManagement(management))
    throw problem(400, "Les réglages de la guilde sont invalides.");
  refuseRudeness(name, management.description);
  school.name = name;
  school.management = AcademyGuildRules.normalizeManagement(management);
};

/**
 * Names or demotes an officer. Giving a member the role they already have is accepted and changes
 * nothing.
 */
const nameOfficer: MemberAction = ({ playerId, body }, school) => {
  if (!permissions(school, playerId).manageRoles)
    throw problem(403, "Seul le maître peut nommer ou rétrograder les officiers.");
  const target = memberOf(school, body.targetId);
  const { role } = body;
  // The master cannot be a target: mastership is held in ownerId, not in a role, and passes on
  // only through transfer.
  if (!target || target.playerId === school.ownerId || (role !== "officer" && role !== "member"))
    throw problem(400, "Choisissez un membre et un rôle valides.");
  target.role = role;
};

const transfer: MemberAction = ({ playerId, body }, school) => {
  if (!permissions(school, playerId).transfer)
    throw problem(403, "Seul le maître peut transmettre la direction de la guilde.");
  const target = memberOf(school, body.targetId);
  if (!target || target.playerId === playerId) throw problem(400, "Choisissez un autre membre pour devenir maître.");
  // The three changes belong together. When A hands over to the officer B, A becomes an officer,
  // B's stored role becomes member, and ownerId becomes B. B's rank now comes from ownerId alone,
  // so no officer role is left behind if it moves on again.
  memberOf(school, playerId)!.role = "officer";
  target.role = "member";
  school.ownerId = target.playerId;
};

const exclude: MemberAction = ({ state, playerId, body, now }, school) => {
  const { targetId } = body;
  // canModerate weighs both players, since the right to exclude depends on the target as well as
  // on the one who acts.
  if (!canModerate(school, playerId, targetId)) throw problem(403, "Votre rôle ne permet pas d’exclure ce membre.");
  // Dropping the oldest exclusion instead would end it too early.
  if (school.exclusions.length >= MAX_EXCLUSIONS)
    throw problem(409, "La guilde a atteint sa limite d’exclusions temporaires. Réessayez après une expiration.");
  // Recorded before the member is detached, and only once there is room for it, so nobody is
  // removed without an exclusion. While the entry stays in the list, review refuses to accept this
  // player again.
  school.exclusions.push({ playerId: targetId as string, until: now + EXCLUSION_MS });
  detachMember(state, school, targetId as string);
};

const review: MemberAction = ({ state, playerId, body, now }, school) => {
  if (!permissions(school, playerId).reviewApplications)
    throw problem(403, "Seuls le maître et les officiers peuvent examiner les candidatures.");
  const { applicantId, accept } = body;
  // The search is limited to the reviewer's own school, so an application to another school cannot
  // be decided here.
  const application = state.applications.find(
    ({ schoolId, playerId: applicant }) => schoolId === school.id && applicant === applicantId,
  );
  // A missing decision is not taken as a rejection. When two officers decide on the same
  // application, the second finds it gone and gets this refusal.
  if (!application || typeof accept !== "boolean") throw problem(409, "Cette candidature n’est plus disponible.");
  if (accept) {
    // The applicant may have joined another school since applying. This refusal and the next one
    // throw before the application is removed, so it stays in the list and can still be rejected.
    if (schoolOf(state, application.playerId)) throw problem(409, "Ce joueur appartient déjà à une guilde.");
    if (school.exclusions.some((exclusion) => exclusion.playerId === application.playerId))
      throw problem(403, "Ce joueur ne peut pas encore rejoindre cette guilde après son exclusion.");
    addMember(state, school, application, now);
  }
  // Removes the application after either decision. Comparing the object itself leaves the player's
  // applications to other schools alone.
  state.applications = state.applications.filter((other) => other !== application);
};

/**
 * The keys are also the action names that enter the fingerprint and decidedOn, so renaming one
 * affects both.
 */
const actions: Readonly<Record<string, MemberAction>> = {
  "guild-settings": settings,
  "guild-role": nameOfficer,
  "guild-transfer": transfer,
  "guild-kick": exclude,
  "guild-review": review,
};

/** The review of an application depends on the application alone, not on the state of the school. */
function decidedOn(action: string, { targetId }: Deed["body"]): DecidedOn | undefined {
  if (action === "guild-review") return;
  // Changing a role, transferring and excluding depend on the target's rank alone. If another
  // member is promoted in the meantime, the request stays valid; if the target is, it is outdated.
  return action === "guild-settings"
    ? ["settings", "Les réglages de la guilde viennent de changer. Les voici."]
    : [`member ${targetId}`, "Ce membre vient de changer de rôle ou de quitter la guilde."];
}

/**
 * Turns each MemberAction into an action that finds the school itself. ownGuild runs first, since
 * once needs the school, and the change is passed as a callback so that once decides whether it
 * runs.
 */
export const guildActions: Readonly<Record<string, SchoolAction>> = Object.fromEntries(
  Object.entries(actions).map(([name, act]): [string, SchoolAction] => [
    name,
    (deed) => {
      const school = ownGuild(deed);
      return once(requests, deed, school, fingerprintOf(name, deed), decidedOn(name, deed.body), () =>
        act(deed, school),
      );
    },
  ]),
);
