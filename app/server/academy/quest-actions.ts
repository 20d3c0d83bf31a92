// Actions in the grand quests: members deposit things and vote, then a leader confirms the result of the vote.
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { AcademyGrandQuests, type QuestResult } from "../../rules/academy/school/grand-quests.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import type { GrandQuestState } from "../../rules/academy/school/quest-record.ts";
import { entryOf } from "../../rules/academy/values.ts";
import { problem } from "../request/problem.ts";
import type { DecidedOn } from "./decided-on.ts";
import { checkRoom } from "./giving-away.ts";
import { ownGuild } from "./guild-actions.ts";
import * as ledger from "./market-ledger.ts";
import { digestOf } from "./receipt-digests.ts";
import { type Deed, type Journal, once, type SchoolAction } from "./school-action.ts";
import type { AcademySchool } from "./school-record.ts";

/** Returns the quests after the action. */
type QuestAction = (deed: Deed, school: AcademySchool) => GrandQuestState;

/**
 * Tells `once` which list of the school holds the receipts of these actions and which sentences to
 * refuse with.
 */
const requests: Journal = {
  receipts: "questRequests",
  kept: 100,
  malformed: "Demande de grande quête invalide.",
  reused: "Ce reçu de grande quête a déjà été utilisé pour une autre demande.",
  outdated: "La grande quête a changé. Actualisez avant de réessayer.",
};

/**
 * Identifies the content of a request, so that a used `requestId` with different content can be
 * told from a true repetition. Missing optional fields become null and thus give the same digest
 * as an explicit null. The room counts just for contributions, after normalising. The order of the
 * fields is part of the digest and must stay.
 */
function fingerprintOf(action: string, { body, playerId }: Deed): string {
  const { schoolId, schoolRevision, questId, choice, recipeId, quantity, room } = body;
  return digestOf({
    action,
    schoolId,
    schoolRevision,
    questId,
    choice: choice ?? null,
    recipeId: recipeId ?? null,
    quantity: quantity ?? null,
    ...(action === "quest-contribute" && { room: AcademyRules.normalize(room, playerId) }),
  });
}

/**
 * Turns a result of the rules into the new quests or into a refusal with status 409, so the
 * actions below need not check it themselves.
 */
function accepted({ ok, state, error }: QuestResult): GrandQuestState {
  if (!ok || !state) throw problem(409, error);
  return state;
}

/**
 * The casts check nothing at run time; the values go to the rules as they were sent, and a refusal
 * comes back through `accepted`.
 */
const vote: QuestAction = ({ playerId, body }, { grandQuests }) =>
  accepted(
    AcademyGrandQuests.vote(grandQuests, { questId: body.questId as string, choice: body.choice as string, playerId }),
  );

const resolve: QuestAction = ({ playerId, body }, school) => {
  // Confirming a vote needs the same permission as spending the treasury.
  if (!AcademyGuildRules.permissions(school, playerId).spendTreasury)
    throw problem(403, "Seuls le maître et les officiers peuvent confirmer le choix de la grande quête.");
  const memberIds = school.members.map((member) => member.playerId);
  return accepted(AcademyGrandQuests.resolve(school.grandQuests, { questId: body.questId as string, memberIds }));
};

/** Things for a quest leave the player's room in the same way as things for the counter. */
const contribute: QuestAction = (deed, school) => {
  const { state, playerId, body, now } = deed;
  const { room, requestId } = body;
  const gift = { playerId, recipeId: body.recipeId as string, quantity: body.quantity as number };
  // Computed first but not yet stored: if the quest does not accept the gift, the refusal comes
  // before anything leaves the player's room. The caller stores the returned quests at the end.
  const quests = accepted(
    AcademyGrandQuests.contribute(school.grandQuests, { questId: body.questId as string, ...gift }),
  );
  checkRoom(deed, {
    hasChanged: "Votre réserve a changé. Synchronisez votre salle avant de contribuer à la grande quête.",
    isPlaying: "Terminez votre série personnelle avant de contribuer à la grande quête.",
  });
  const given = ledger.deposit(state.marketAccounts, { ...gift, schoolId: school.id, room, requestId, now });
  // The ledger has already booked this `requestId` for another deposit, so nothing new has left
  // the room. Accepting the quests anyway would count the same things twice.
  if (given.alreadyApplied) throw problem(409, "Ce reçu d’objet appartient déjà à une autre contribution.");
  state.marketAccounts = given.accounts;
  return quests;
};

const actions: Readonly<Record<string, QuestAction>> = {
  "quest-vote": vote,
  "quest-resolve": resolve,
  "quest-contribute": contribute,
};

export const questActions: Readonly<Record<string, SchoolAction>> = Object.fromEntries(
  Object.entries(actions).map(([name, act]): [string, SchoolAction] => [
    name,
    (deed) => {
      // Wraps each quest action in the same steps: find the player's guild, compare the request
      // with its receipts through `once`, and run the action inside the callback.
      const school = ownGuild(deed);
      const decidedOn: DecidedOn = [
        `quest ${deed.body.questId}`,
        "Cette grande quête vient de passer à l’étape suivante. La voici.",
      ];
      return once(requests, deed, school, fingerprintOf(name, deed), decidedOn, () => {
        // The action receives the school and returns the new quests, which are stored in this
        // single place.
        school.grandQuests = act(deed, school);
        const [id, questId] = [deed.body.requestId as string, deed.body.questId as string];
        // Read after the action, so the event reports the phase that the action has led to. Phase
        // 3 is the completed one.
        const { phase } = entryOf(school.grandQuests.quests, questId);
        return { questEvent: { id, kind: "quest", questId, phase, completed: phase === 3 } };
      });
    },
  ]),
);
