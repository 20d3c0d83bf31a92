// Applies the replies of the academy service to the page and to the player's record.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import { adopt, stampOf, tell } from "../../../modes/session/kept-exercises/keeping.ts";
import { interrupted } from "../../../online/client/request-error.ts";
import { AcademyRewards } from "../../../rules/academy/classroom/rewards.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { PersonalCosmetics, SchoolReply, SchoolView } from "../../../rules/academy/school/school-view.ts";
import { type AcademySession, academyRoom } from "../../session/academy-session.ts";
import { academyRememberCommerce } from "../counter/commerce-progress.ts";
import { newsOfApplication } from "../guild/declined-application.ts";
import { type SchoolEvent, schoolState } from "../school-state.ts";
import { mayAsk } from "./school-access.ts";

/**
 * Stores the content of the reply and then shows it. Returns false and changes nothing when storing fails. Throws when
 * the reply does not come from the academy service, since the result of the request is then unknown.
 */
export function academyApplySchoolResponse(session: AcademySession, reply: SchoolReply): boolean {
  // This comes before the record is read or changed. In `send`, the throw skips the line that
  // clears the pending operation after a successful reply.
  if (!reply.beta) throw interrupted();
  // The reply arrives after a wait, in which the player may have closed the academy or gone
  // offline. It is then dropped without a message.
  if (!mayAsk(session)) return false;
  const data = loadData();
  const { profile } = data;
  const before = academyRoom(data);
  const { ownerId } = before;
  // A room that is missing, invalid or made for another owner is passed over, and the rest of the
  // reply still counts. A valid one is merged with the stored room, so `room` can be used below in
  // both cases.
  const isOwnRoom = AcademyRules.isValidSnapshot(reply.marketRoom, ownerId);
  const room = isOwnRoom ? AcademyRules.merge(before, reply.marketRoom, ownerId) : before;
  const isNewRoom = !AcademyRules.matchesSnapshot(before, room, ownerId);
  const personal = academyPersonalSnapshot(reply.personal);
  // Comparing as text depends on the order of keys. `academyPersonalSnapshot` builds its result in
  // a fixed order, so rewards stored from here compare as equal when nothing changed. The same
  // rewards in another order in `owned` count as new.
  const isNewPersonal = personal !== null && JSON.stringify(personal) !== JSON.stringify(profile.academyRewards);
  // A changed room also ends the stored run. Both changes go into the same save, so the record
  // never holds the new room with the old run.
  if (isNewRoom) Object.assign(profile, { academyRoom: room, academyRun: null });
  if (isNewPersonal) profile.academyRewards = personal;
  // Without valid rewards in the reply, the stored ones serve for the guide, after the same
  // checks. If those fail too, this is null.
  const known = personal ?? academyPersonalSnapshot(profile.academyRewards);
  // Called on its own line because it writes to `data`. Inside the condition below, `||` would
  // skip it as soon as the room or the rewards are new.
  const isNewStep = academyRememberCommerce(data, room, reply.school, known);
  // Saving is tried only when something changed, so a reply without news cannot fail for lack of
  // space. The page is updated further down, after this point, and therefore does not show what
  // the device could not keep.
  if ((isNewRoom || isNewPersonal || isNewStep) && !saveData(data)) {
    const failure = runtimeUi(
      "Le comptoir est enregistré sur le serveur. Libérez de l’espace puis actualisez pour récupérer votre réserve.",
    );
    tell(session, failure, true);
    return false;
  }
  // Another window can also have changed the record.
  if (session.seen !== stampOf(session.game, data)) adopt(session, data);
  show(session, reply, personal);
  const news = newsOfApplication(ownerId, reply);
  if (news) tell(session, news);
  return true;
}

/**
 * The order matters: the pending answer and the market event are worked out from the old state,
 * which `Object.assign` then overwrites. Parts missing from the reply become null or empty, so a
 * player who is no longer in a school also loses it on the page.
 */
function show(session: AcademySession, reply: SchoolReply, personal: PersonalCosmetics | null): void {
  const state = schoolState(session);
  const { school = null, features = {}, application = null, challenge = null } = reply;
  // Null means that the reply had no valid rewards; the page then keeps those it has.
  if (personal) state.personal = personal;
  const { pendingAnswer } = state;
  // A pending answer belongs to one exercise of one challenge. If it was given at index 2 and the
  // reply says 3, it is dropped together with the typed text, so that it is not sent for the next
  // exercise. With no challenge the ids already differ, and `challenge.index` is not read.
  if (pendingAnswer && (pendingAnswer.challengeId !== challenge?.id || pendingAnswer.index !== challenge.index)) {
    state.pendingAnswer = null;
    session.typed = "";
  }
  // On another tab this is false, and an earlier event stays in the state.
  const event = session.tab === "school" && academyRemoteMarketEvent(state.school, school);
  if (event) state.event = event;
  Object.assign(state, { school, features, application, challenge, isLoaded: true });
  // An unfinished challenge leaves the flag as it was: a reply can close the exercises but does
  // not open them.
  if (!challenge || challenge.completed) state.challengeOpen = false;
}

const MOST_REVISIONS = 1_000_000_000;

/** A copy of valid rewards, or null. */
export function academyPersonalSnapshot(raw: unknown): PersonalCosmetics | null {
  // The checks go from the outside in, and each relies on those before it. One failure refuses the
  // whole object; nothing is repaired or taken over in part.
  if (!isStorageRecord(raw)) return null;
  const { owned, equipped, revision } = raw;
  // `item` is taken out of its object and handed directly to `every`, so it has to work without
  // `this` and cope with values that may not be strings.
  const { KINDS, ITEMS, item } = AcademyRewards;
  // The length is checked before the set is built, which limits the work on an oversized list.
  // Duplicates show in the size: `["fern", "fern"]` has length 2 but a set of 1.
  const isOwnedList =
    Array.isArray(owned) && owned.length <= ITEMS.length && new Set(owned).size === owned.length && owned.every(item);
  if (!isOwnedList || !isCount(revision, MOST_REVISIONS)) return null;
  // The number of keys rules out additional kinds. If an unknown key replaces a known one, the
  // number is right, but `isWorn` then finds undefined for the missing kind and fails.
  if (!isStorageRecord(equipped) || Object.keys(equipped).length !== KINDS.length) return null;
  // A kind may be empty. Otherwise its reward must be owned and of that same kind: an owned
  // `starlamp` under `outfit` is refused.
  const isWorn = (kind: (typeof KINDS)[number]) =>
    equipped[kind] === "" || (owned.includes(equipped[kind]) && item(equipped[kind])?.kind === kind);
  if (!KINDS.every(isWorn)) return null;
  const { decor, outfit, effect } = equipped as PersonalCosmetics["equipped"];
  // New objects are built, so later changes to the reply do not reach the record, and unknown
  // properties of `raw` are left behind.
  return { owned: [...owned], equipped: { decor, outfit, effect }, revision };
}

/** A sale or an upgrade by other members since the last reply for the same school. */
function academyRemoteMarketEvent(before: SchoolView | null, after: SchoolView | null): SchoolEvent | null {
  // The first reply has nothing to be compared with, and the totals of two different schools say
  // nothing about each other.
  if (!before?.market || !after?.market || before.id !== after.id) return null;
  // A total that is missing or not a count is taken as 0, so the sums below remain numbers.
  const count = (value: unknown) => (isCount(value) ? value : 0);
  const sales = ({ market }: SchoolView) => count(market.completed) + count(market.repeatCompleted);
  const stage = ({ market }: SchoolView) => count(market.level) + count(market.monumentLevel);
  // The id contains the new total. If sales go from 4 to 6 between two replies, one event ending
  // in `:sale:6` results, not two. When sales and levels both rose, only the sale is reported.
  if (sales(after) > sales(before)) return { id: `${after.id}:sale:${sales(after)}`, kind: "sale" };
  if (stage(after) > stage(before)) return { id: `${after.id}:build:${stage(after)}`, kind: "upgrade" };
  return null;
}
