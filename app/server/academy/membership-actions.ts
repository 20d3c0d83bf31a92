// Founding a school, entering it by its code or by the directory, leaving it.
import { isDeepStrictEqual } from "node:util";
import { WEEK_MS } from "../../core/durations.ts";
import type { UnknownRecord } from "../../core/record/record-shapes.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import {
  createManagement,
  MAX_ALIAS,
  MAX_DESCRIPTION,
  MAX_SCHOOL_NAME,
  validManagement,
} from "../../rules/academy/school/guild-management.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { problem } from "../request/problem.ts";
import { generateRoomCode } from "../rooms/room-codes.ts";
import { openSchool } from "./academy-draft.ts";
import { addMember, detachMember, MAX_MEMBERS, withdrawApplications } from "./members.ts";
import { MAX_APPLICATIONS, MAX_APPLICATIONS_PER_GUILD, MAX_SCHOOLS, newId, newSchool } from "./new-school.ts";
import { bump, checkDecision, type Deed, type SchoolAction, schoolOf } from "./school-action.ts";
import { APPLICATION_MS } from "./school-check.ts";
import type { AcademySchool, AcademyState } from "./school-record.ts";
import { cleanText, refuseRudeness } from "./school-text.ts";

/**
 * Draws up to 100 random codes of eight characters and takes the first that no school in the state
 * has. After 100 collisions the request is refused with 503, so a run of bad luck cannot loop
 * forever.
 */
function newCode({ schools }: AcademyState): string {
  for (let attempt = 0; attempt < 100; attempt++) {
    const code = generateRoomCode(8);
    if (!schools.some((school) => school.code === code)) return code;
  }
  throw problem(503, "Aucun code d’école disponible pour le moment.");
}

/**
 * The callers treat an empty alias as a missing one and refuse the request.
 */
const aliasOf = ({ alias }: UnknownRecord): string => cleanText(alias, MAX_ALIAS);

/**
 * A `management` object in the request is taken whole, and the single fields are then ignored.
 * Without one, the single fields are laid over the defaults. `||` turns an empty `recruitment`
 * into "open" too, while `??` replaces just null and undefined.
 */
function settingsOf({ management, discoverable, recruitment, description }: UnknownRecord) {
  const settings = management ?? {
    ...createManagement(),
    discoverable: discoverable ?? false,
    recruitment: recruitment || "open",
    description: cleanText(description, MAX_DESCRIPTION),
  };
  // Both branches pass this check, because the single fields also come straight from the request
  // body.
  if (!validManagement(settings)) throw problem(400, "Les réglages de la guilde sont invalides.");
  return settings;
}

/** A school with only its founder and without any contribution. */
const isUnused = (school: AcademySchool): boolean =>
  school.members.length === 1 &&
  !school.members[0]!.contributions &&
  AcademyGuildRules.score(school) === 0 &&
  isDeepStrictEqual(school.market, AcademyMarketRules.create()) &&
  isDeepStrictEqual(school.grandQuests, AcademyGrandQuests.create());

/**
 * When the list is full, the unused school without a change for the longest time is deleted, so that invented schools
 * cannot block new ones for good. An unused school is safe for its first week.
 */
function makePlace({ state, now, mayEnd }: Deed): void {
  // Below the limit nothing is deleted, so old unused schools stay as long as there is room.
  if (state.schools.length < MAX_SCHOOLS) return;
  // A school with a running challenge is spared, even if it looks unused otherwise.
  const isAtWork = new Set(state.challenges.map(({ schoolId }) => schoolId));
  // Without `mayEnd` there is no candidate, and a full list leads to the refusal below. The
  // reduction keeps the earlier school on a tie: with `updatedAt` values of 30, 10 and 10 the
  // second school is chosen. The initial undefined makes an empty selection yield undefined
  // instead of throwing.
  const stillest = state.schools
    .filter((school) => mayEnd && now - school.updatedAt > WEEK_MS && !isAtWork.has(school.id) && isUnused(school))
    .reduce<AcademySchool | undefined>((a, b) => (a && a.updatedAt <= b.updatedAt ? a : b), undefined);
  if (!stillest) throw problem(503, "Les écoles disponibles sont momentanément complètes.");
  // `isUnused` has made sure that there is a single member, so detaching the owner empties the
  // school and thereby deletes it.
  detachMember(state, openSchool(state, stillest.id), stillest.ownerId);
}

const create: SchoolAction = (deed) => {
  const { state, playerId, body, now } = deed;
  if (schoolOf(state, playerId))
    throw problem(409, "Vous appartenez déjà à une école. Quittez-la avant d’en créer une autre.");
  // The input is checked completely before `makePlace`, so that a request with a bad name, alias
  // or setting does not cost another school its place.
  const [name, alias] = [cleanText(body.name, MAX_SCHOOL_NAME), aliasOf(body)];
  if (!name || !alias) throw problem(400, "Un nom d’école et votre pseudonyme sont requis.");
  const management = settingsOf(body);
  refuseRudeness(name, alias, management.description);
  makePlace(deed);
  // The founder becomes a member at once, so an application still waiting at another guild must
  // not remain.
  withdrawApplications(state, playerId);
  // `management` stands after the spread, because `newSchool` already brings default settings that
  // the chosen ones must replace.
  state.schools.push({ ...newSchool({ code: newCode(state), name }, { playerId, alias }, now), management });
  return undefined;
};

/** Returns false when the player is already a member, and throws a refusal otherwise. */
function mayEnter({ state, playerId }: Deed, school: AcademySchool): boolean {
  const current = schoolOf(state, playerId);
  // Entering one's own school again is no error: the callers then change nothing, so a repeated
  // request does no harm.
  if (current === school) return false;
  if (current) throw problem(409, "Quittez votre école actuelle avant d’en rejoindre une autre.");
  // An entry blocks the player for as long as it is in the list; `until` is not compared here.
  if (school.exclusions.some((exclusion) => exclusion.playerId === playerId))
    throw problem(403, "Vous pourrez rejoindre cette guilde après la fin de votre exclusion temporaire.");
  if (school.members.length >= MAX_MEMBERS)
    throw problem(409, "Cette école accueille déjà le nombre maximal de membres.");
  return true;
}

/**
 * The given school serves just for its id. The changes go to the object that `openSchool` returns
 * for this state.
 */
function enter({ state, playerId, now }: Deed, { id }: AcademySchool, alias: string): void {
  refuseRudeness(alias);
  const school = openSchool(state, id);
  addMember(state, school, { playerId, alias }, now);
  bump(school, now);
}

/** The invitation code admits a player whatever the recruitment setting is. */
const join: SchoolAction = (deed) => {
  const { state, body } = deed;
  // The limit is one above the length of a code, so that a ninth character can still reach the
  // pattern and fail there. Lower case is accepted: "abcd2345" becomes "ABCD2345".
  const [code, alias] = [cleanText(body.code, 9).toUpperCase(), aliasOf(body)];
  // The digits 0 and 1 are not part of the code alphabet, so "ABCD1234" is refused here with 400
  // and is not looked up.
  if (!/^[A-Z2-9]{8}$/.test(code) || !alias)
    throw problem(400, "Indiquez le code de huit caractères et votre pseudonyme.");
  const school = state.schools.find((one) => one.code === code);
  if (!school) throw problem(404, "École introuvable. Vérifiez le code d’invitation.");
  if (mayEnter(deed, school)) enter(deed, school, alias);
  return undefined;
};

/**
 * When the list of all applications is full, the guild with the longest queue loses its last application, so that one
 * guild cannot fill the list.
 */
function makePlaceInQueue({ state, now }: Deed, { id }: AcademySchool): void {
  // The own guild starts with 0, so that the map has an entry for it even without applications and
  // the reduction below has at least one element.
  const queues = new Map([[id, 0]]);
  for (const { schoolId } of state.applications) queues.set(schoolId, (queues.get(schoolId) ?? 0) + 1);
  // Only a strictly longer queue replaces the current one, so on a tie the guild that comes first
  // in the map stays.
  const [longest, length] = [...queues].reduce((most, some) => (some[1] > most[1] ? some : most));
  const own = queues.get(id)!;
  const isFull = state.applications.length >= MAX_APPLICATIONS;
  // With a full list, another queue must be at least two longer than the own one. If the own guild
  // has 4, a longest queue of 5 leads to a refusal, while one of 6 gives up an application and
  // both end with 5. This also means that a guild does not push out its own applications.
  if (own >= MAX_APPLICATIONS_PER_GUILD || (isFull && length <= own + 1))
    throw problem(503, "Les candidatures sont momentanément complètes. Réessayez plus tard.");
  if (!isFull) return;
  // New applications are appended to the list, so the last one of the guild is its newest and
  // those who have waited longer keep their place.
  const last = state.applications.findLast(({ schoolId }) => schoolId === longest);
  state.applications = state.applications.filter((application) => application !== last);
  // The guild that loses an application has changed as well, not just the one that gains one.
  bump(openSchool(state, longest), now);
}

const joinPublic: SchoolAction = (deed) => {
  const { state, playerId, body, now } = deed;
  const school = state.schools.find(({ id }) => id === body.schoolId);
  // An unknown id and a guild that is not discoverable get the same answer, so the reply does not
  // reveal that a hidden guild exists.
  if (!school?.management.discoverable) throw problem(404, "Cette guilde n’est pas disponible dans la recherche.");
  const alias = aliasOf(body);
  if (!alias) throw problem(400, "Choisissez un pseudo de jeu pour rejoindre la guilde.");
  if (!mayEnter(deed, school)) return;
  // An open guild admits the player immediately; with another setting the request goes on to
  // become an application.
  if (school.management.recruitment === "open") return void enter(deed, school, alias);

  // A player has at most one application here. Repeating it for the same guild changes nothing,
  // while one for a second guild is refused until the first is cancelled.
  const waiting = state.applications.find((application) => application.playerId === playerId);
  if (waiting?.schoolId === school.id) return;
  if (waiting) throw problem(409, "Annulez votre candidature actuelle avant d’en envoyer une autre.");
  refuseRudeness(alias);
  makePlaceInQueue(deed, school);
  const application = { id: newId(), schoolId: school.id, playerId, alias, createdAt: now };
  state.applications.push({ ...application, expiresAt: now + APPLICATION_MS });
  bump(openSchool(state, school.id), now);
  return undefined;
};

const leave: SchoolAction = ({ state, playerId, body: { schoolId, schoolRevision }, now }) => {
  const school = schoolOf(state, playerId);
  // A player without a school has nothing to leave, so a repeated request ends quietly.
  if (!school) return;
  // A missing id stands for the current school. A given one must match, so that a late request
  // meant for a former guild does not take the player out of the new one.
  if ((schoolId ?? school.id) !== school.id)
    throw problem(409, "Votre guilde a changé. Actualisez avant de réessayer.");
  // The school is deleted with its last member, so the player must know whether other members are left.
  checkDecision(school, schoolRevision ?? school.revision, "La guilde a changé. Actualisez avant de réessayer.", [
    "company",
    school.members.length > 1
      ? "Vous n’êtes plus seul dans la guilde."
      : "Vous êtes maintenant seul dans la guilde : elle fermera si vous partez.",
  ]);
  // A master who is alone may leave, which closes the school. With other members the role must be
  // handed over first, or the guild would have no master among its members.
  if (school.ownerId === playerId && school.members.length > 1)
    throw problem(409, "Transmettez le rôle de maître avant de quitter la guilde.");
  if (detachMember(state, school, playerId)) bump(school, now);
  return undefined;
};

const cancel: SchoolAction = ({ state, playerId, body: { schoolId, applicationId }, now }) => {
  const application = state.applications.find((one) => one.playerId === playerId && one.schoolId === schoolId);
  if (!application) return;
  // Each application has its own id. If a player has withdrawn and applied again to the same
  // guild, a late cancellation of the first application is refused and the second one stays.
  if (application.id !== applicationId)
    throw problem(409, "Cette candidature a changé. Actualisez avant de réessayer.");
  withdrawApplications(state, playerId);
  bump(openSchool(state, application.schoolId), now);
  return undefined;
};

export const membershipActions: Readonly<Record<string, SchoolAction>> = {
  create,
  join,
  "join-public": joinPublic,
  leave,
  "guild-cancel": cancel,
};
