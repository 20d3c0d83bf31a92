// The routes of families: one or two parents who follow their children.

import { randomUUID } from "node:crypto";
import { containsProfanity } from "../../rules/player-names.ts";
import type { Done } from "../../rules/replies/done.ts";
import { provenFields, requireProof } from "../accounts/proven-fields.ts";
import { finishRecoveryAttempt, reserveRecoveryAttempt } from "../accounts/recovery-attempts.ts";
import { normalizedRecoveryCode } from "../accounts/recovery-codes.ts";
import { dateNow } from "../date-now.ts";
import { logConnection } from "../operator/connection-log.ts";
import { routes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import { MAX_CHILDREN_PER_FAMILY, MAX_PARENTS_PER_FAMILY } from "../server-limits.ts";
import { growing } from "../state/growth-share.ts";
import { findFamilyByParentId, isFamily, labelOfParent, pupilNames, pupilOf, pupilView } from "./class-members.ts";
import { leaveClass, type TeacherClass } from "./class-table.ts";
import { countWrongFamilyCode, familiesHere, mayTryFamilyCode } from "./family-guesses.ts";
import { dropStrayHomework } from "./homework.ts";
import { linkPupil } from "./pairing.ts";
import { makeShortCode } from "./short-codes.ts";

const MAX_NAME = 40;
/**
 * Counted in whole code points, not in UTF-16 units.
 */
const MAX_LABEL = 20;
const FIELDS_MISSING = "Champs requis manquants";

/** What the children call this parent, in letters of any alphabet. "" when a refusal was sent. */
function parentLabel({ body, refuse }: Exchange): string {
  // NFKC turns decorative letters into normal ones, so that rude words are recognised.
  const letters = sanitizeText(body.parentLabel)
    .normalize("NFKC")
    .replace(/[^\p{L} '-]/gu, "")
    .trim();
  // Spreading the string keeps a character made of two UTF-16 units from being cut in half. A
  // label such as "123" has no letters left and becomes "Parent", so an empty result can only mean
  // a refusal.
  const label = [...letters].slice(0, MAX_LABEL).join("") || "Parent";
  // Checks the shortened label, which is the text that gets stored.
  if (!containsProfanity(label)) return label;
  refuse(400, "Cette étiquette contient un mot inapproprié. Choisis-en une autre.");
  return "";
}

function create(exchange: Exchange<"POST /api/family/create">): true {
  const { server, body, reply, refuse } = exchange;
  const label = parentLabel(exchange);
  // The && skips the proof when the label was refused, since a second refusal must not be sent for
  // the same request.
  const parentId = label && provenFields(exchange, ["parentId", "accountToken"], FIELDS_MISSING)?.parentId;
  if (!parentId) return true;
  // A parent belongs to one family at most. The other routes rely on this, as they find the family
  // by the parent's id alone.
  if (findFamilyByParentId(server, parentId))
    return refuse(409, "Tu fais déjà partie d'une famille. Quitte-la pour en créer une autre.");

  const className = sanitizeText(body.familyName, "Famille").slice(0, MAX_NAME);
  const id = randomUUID();
  // Classes contribute undefined to this set, which never equals a code.
  const taken = new Set(Array.from(server.teacherClasses.values(), (entry) => entry.inviteCode));
  // Codes must be unique, because join takes the first family that matches.
  const inviteCode = makeShortCode((code) => taken.has(code));
  // The creator is both the owner and the first entry of parentIds.
  server.teacherClasses.set(id, {
    id,
    type: "family",
    teacherId: parentId,
    parentIds: [parentId],
    parentLabels: { [parentId]: label },
    className,
    niveau: "",
    students: [],
    inviteCode,
    createdAt: dateNow(server),
  });
  markRankingsDirty(server);
  logConnection(exchange, "family_create", { playerId: parentId, extra: `family=${className}` });
  return reply({ familyId: id, inviteCode });
}

/**
 * The steps depend on their order: label, proof and membership are checked before any attempt is
 * spent, and the place for an attempt is reserved before the code is compared. Every attempt that
 * was reserved is then finished with its result before the reply about the code is sent.
 */
function join(exchange: Exchange<"POST /api/family/join">): true {
  const { server, reply, refuse } = exchange;
  const label = parentLabel(exchange);
  const fields = label && provenFields(exchange, ["parentId", "accountToken", "inviteCode"], FIELDS_MISSING);
  if (!fields) return true;
  const { parentId } = fields;
  // Comes before the limits, so a parent who already has a family does not use up attempts of his
  // address.
  if (findFamilyByParentId(server, parentId)) return refuse(409, "Tu fais déjà partie d'une famille.");

  // Only checks the daily counts. They are raised further down, once a code has proved wrong.
  if (!mayTryFamilyCode(exchange, parentId)) return true;
  // Uses the key for families, so these attempts are kept apart from those with recovery codes.
  const ticket = reserveRecoveryAttempt(exchange, familiesHere(exchange));
  if (!ticket) return true;
  const code = normalizedRecoveryCode(fields.inviteCode, true);
  // A malformed code must not reach the comparison, and isFamily keeps classes out of it.
  const family = code ? server.teacherClasses.find((entry) => isFamily(entry) && entry.inviteCode === code) : undefined;
  // On false the refusal has already been sent, even if the code was right.
  if (!finishRecoveryAttempt(exchange, ticket, family !== undefined)) return true;
  // A malformed code cannot belong to a family, so it returns before the daily count of wrong
  // codes is raised.
  if (!code) return refuse(400, "Code invalide");
  if (!family) {
    countWrongFamilyCode(exchange, parentId);
    return refuse(404, "Code d'invitation invalide");
  }
  const parentIds = family.parentIds ?? [];
  // Checked after the code, so a full family is revealed only to someone who has its code, and
  // this does not count as a wrong code.
  if (parentIds.length >= MAX_PARENTS_PER_FAMILY)
    return refuse(400, `Maximum ${MAX_PARENTS_PER_FAMILY} parents par famille.`);
  family.parentIds = [...parentIds, parentId];
  // The labels of the other parents are kept, and only this parent's entry is set.
  family.parentLabels = { ...family.parentLabels, [parentId]: label };
  markRankingsDirty(server);
  logConnection(exchange, "family_join", { playerId: parentId, extra: `family=${family.id}` });
  return reply({ familyId: family.id });
}

function updateLabel(exchange: Exchange<"POST /api/family/update-label">): true {
  const { server, reply, refuse } = exchange;
  const label = parentLabel(exchange);
  const parentId = label && provenFields(exchange, ["parentId", "accountToken"], "Champs requis")?.parentId;
  if (!parentId) return true;
  const family = findFamilyByParentId(server, parentId);
  if (!family) return refuse(404, "Tu n'es dans aucune famille.");
  // The same update as in join, so a parent can change his own label but not the other's.
  family.parentLabels = { ...family.parentLabels, [parentId]: label };
  markRankingsDirty(server);
  logConnection(exchange, "family_update_label", { playerId: parentId, extra: `label=${label}` });
  // Sends back the cleaned label, which can differ from what was typed: "爸爸 2!" is stored as "爸爸".
  return reply({ parentLabel: label });
}

function mine(exchange: Exchange<"GET /api/family/mine">): true {
  const { server, reply } = exchange;
  const fields = provenFields(exchange, ["parentId", "accountToken"], FIELDS_MISSING);
  if (!fields) return true;
  const family = findFamilyByParentId(server, fields.parentId);
  // Having no family is a normal state here, so the reply is null and not a 404.
  if (!family) return reply({ family: null });
  const { id, className, inviteCode = "", parentIds = [], parentLabels = {}, students, createdAt } = family;
  // Based on all children of the family, so that two with the same first name can be told apart.
  const names = pupilNames(server, family);
  return reply({
    family: {
      id,
      familyName: className,
      inviteCode,
      parentIds,
      parentLabels,
      students: students.map((student) => pupilView(server, student, names.get(student.playerId)!)),
      createdAt,
    },
  });
}

/**
 * Either parent can add a child, since the family is found by any of its parents and not only by
 * its owner.
 */
function addChild(exchange: Exchange<"POST /api/family/add-child">): true {
  const { server, reply, refuse } = exchange;
  const fields = provenFields(exchange, ["parentId", "accountToken"], "Champs requis");
  if (!fields) return true;
  const { parentId } = fields;
  const family = findFamilyByParentId(server, parentId);
  if (!family) return refuse(404, "Tu n'as pas encore créé ou rejoint de famille.");
  // Comes before linkPupil, so a full family does not use up the child's code.
  if (family.students.length >= MAX_CHILDREN_PER_FAMILY)
    return refuse(400, `Maximum ${MAX_CHILDREN_PER_FAMILY} enfants par famille.`);
  // The purpose "family" makes codes that were created for a class fail here.
  const child = linkPupil(exchange, family, "family", parentId);
  if (!child) return true;
  const { playerId, playerName } = child;
  logConnection(exchange, "family_add_child", { playerId: parentId, extra: `child=${playerId}` });
  return reply({ playerId, playerName });
}

/**
 * Shared by the parents' route and the child's own. A child who is not in the family gives the
 * same successful reply, so a request can be repeated.
 */
function detachChild({ server, reply }: Exchange<Done>, family: TeacherClass, childId: string): true {
  family.students = family.students.filter(({ playerId }) => playerId !== childId);
  markRankingsDirty(server);
  return reply({});
}

function removeChild(exchange: Exchange<"POST /api/family/remove-child">): true {
  const { server, body, refuse } = exchange;
  const parentId = sanitizeText(body.parentId);
  // The id comes from the body and proves nothing until this check has passed. On failure the
  // refusal has already been sent.
  if (!requireProof(exchange, parentId)) return true;
  const family = findFamilyByParentId(server, parentId);
  return family ? detachChild(exchange, family, sanitizeText(body.childId)) : refuse(404, "Famille introuvable");
}

/**
 * The child proves his own identity and names the family, since he may belong to several.
 */
function leaveAsChild(exchange: Exchange<"POST /api/family/leave-as-child">): true {
  const { server, body, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!requireProof(exchange, playerId)) return true;
  const family = server.teacherClasses.get(sanitizeText(body.familyId));
  // Without isFamily a pupil could use this route with a class id to leave a teacher's class.
  return family && isFamily(family) ? detachChild(exchange, family, playerId) : refuse(404, "Famille introuvable");
}

function leave(exchange: Exchange<"POST /api/family/leave">): true {
  const { server, body, reply } = exchange;
  const parentId = sanitizeText(body.parentId);
  if (!requireProof(exchange, parentId)) return true;
  const family = findFamilyByParentId(server, parentId);
  // Leaving again, or without a family, succeeds and changes nothing.
  if (!family) return reply({});
  // Changes the family in place and returns true while a parent remains. It must run before the
  // homework is passed on, because only then does teacherId name the parent who stays.
  if (leaveClass(family, { playerIds: new Set([parentId]) })) {
    // The parent's homework for the children passes to the other parent, who can then delete it.
    server.homeworks.changeEach((homework) => {
      // Homework that the other parent gave, or that belongs to a class, is left alone.
      const isLeft = homework.classId === family.id && homework.teacherId === parentId;
      if (isLeft) homework.teacherId = family.teacherId;
      return isLeft;
    });
  } else {
    // No parent is left. The family is deleted first, and then the homework that belonged to it
    // can be dropped.
    server.teacherClasses.delete(family.id);
    dropStrayHomework(server);
  }
  markRankingsDirty(server);
  return reply({});
}

/** Children get all their families and classes, parents the family that they share. */
function whereAmI(exchange: Exchange<"GET /api/family/where-am-i">): true {
  const { server, query, reply, refuse } = exchange;
  const playerId = sanitizeText(query.get("playerId"));
  if (!playerId) return refuse(400, "playerId required");
  // Without a requester the player asks about himself and must prove his own id.
  const requesterId = sanitizeText(query.get("requesterId"), playerId);
  if (!requireProof(exchange, requesterId)) return true;
  // The player himself sees each of his families, anyone else only those in which he is a parent.
  // A stranger therefore gets an empty list.
  const families = [...server.teacherClasses.values()].filter(
    (entry) =>
      isFamily(entry) &&
      pupilOf(entry, playerId) &&
      (requesterId === playerId || entry.parentIds?.includes(requesterId)),
  );
  // Classes are shown to the pupil alone: for a parent who asks, the first condition fails for
  // each entry.
  const classes = [...server.teacherClasses.values()].filter(
    (entry) => requesterId === playerId && !isFamily(entry) && pupilOf(entry, playerId),
  );
  return reply({
    classes: classes.map(({ id, className }) => ({ id, className })),
    families: families.map((family) => ({
      id: family.id,
      familyName: family.className,
      parents: (family.parentIds ?? []).map((parentId) => ({
        parentId,
        label: labelOfParent(family, parentId),
        playerName: server.rankings.peek(parentId)?.playerName || "Inconnu",
      })),
    })),
  });
}

/**
 * Only create is wrapped in growing, as it alone adds an entry to the table. The other routes
 * change or read a family that exists.
 */
export const familyRoutes = routes({
  "POST /api/family/create": growing(create),
  "POST /api/family/join": join,
  "POST /api/family/update-label": updateLabel,
  "GET /api/family/mine": mine,
  "POST /api/family/add-child": addChild,
  "POST /api/family/remove-child": removeChild,
  "POST /api/family/leave": leave,
  "POST /api/family/leave-as-child": leaveAsChild,
  "GET /api/family/where-am-i": whereAmI,
});
