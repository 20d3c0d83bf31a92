// Long quests of a whole school: members deposit things, vote on a proposal, and deposit what the winner needs.
// Deposits stay when their member leaves the school.
import { isCount } from "../../../core/record/record-shapes.ts";
import { ANONYMOUS, add, amountOf, isPlayerId, MAX_IDENTITIES, passToSchool } from "../player-ids.ts";
import { ruleModule } from "../rule-module.ts";
import { change, entryOf, sum } from "../values.ts";
import type { GrandQuestState } from "./quest-record.ts";
import * as record from "./quest-record.ts";
import { countVotes, exportPlayer, view, votesOfMembers } from "./quest-view.ts";

/**
 * Answer of the operations that can be refused. Callers show `error` and store `state`;
 * `contribute` and `resolve` add one field of their own.
 */
export interface QuestResult {
  ok: boolean;
  /** The record after the change, or the unchanged record after a refusal; null for an invalid record. */
  state: GrandQuestState | null;
  /**
   * Empty after a success, otherwise one of the texts in `ERRORS`.
   */
  error: string;
}

const ERRORS = Object.freeze({
  invalid: "Les données de la grande quête sont invalides.",
  request: "Choisissez une grande quête et un objet demandés à cette étape.",
  quantity: "Choisissez une quantité de un à dix objets pour la grande quête.",
  excess: "Cette étape possède déjà les objets demandés. Actualisez la grande quête.",
  stage: "Cette étape de la grande quête n’accepte plus de livraison.",
  vote: "Choisissez une proposition disponible pour cette grande quête.",
  duplicate: "Votre vote est déjà enregistré pour cette grande quête.",
  noVotes: "Un membre présent doit voter avant de confirmer le choix collectif.",
  noDecision: "La grande quête n’attend pas de choix collectif à cette étape.",
  capacity: "La grande quête a atteint sa capacité de contributeurs.",
});

const MAX_DELIVERY = 10;

const { create, valid, normalize, quest, quests, proposalOf, isStageComplete } = record;
const accept = (state: GrandQuestState) => ({ ok: true, state, error: "" });
/**
 * Hands back a copy of the state, so that a caller who edits the result does not alter the record
 * passed in. Without a state the result holds null, which is how invalid records are answered.
 */
const refuse = (reason: keyof typeof ERRORS, state?: GrandQuestState): QuestResult => ({
  ok: false,
  state: state ? structuredClone(state) : null,
  error: ERRORS[reason],
});

/**
 * Deposits things for the current stage. All checks come before the first change, and the changes
 * go to a clone, so a refusal leaves nothing half done and the caller's record stays as it was.
 */
function contribute(
  state: unknown,
  { questId, recipeId, quantity, playerId }: { questId: string; recipeId: string; quantity: number; playerId: string },
): QuestResult & { completed?: boolean } {
  if (!valid(state)) return refuse("invalid");
  const story = quest(questId);
  if (!story || !isPlayerId(playerId)) return refuse("request", state);
  // Zero passes as a count, so it needs its own check.
  if (!isCount(quantity, MAX_DELIVERY) || quantity === 0) return refuse("quantity", state);
  const next = structuredClone(state);
  const own = entryOf(next.quests, questId);
  // Phases 0 and 2 collect things, for the opening and for the chosen proposal. Phase 1 waits for
  // the vote and phase 3 is finished.
  if (own.phase === 1 || own.phase === 3) return refuse("stage", state);

  // Before the vote there is no chosen proposal, so the opening list applies. After it, the list
  // of the winner does.
  const stage = proposalOf(story, own.choice)?.final ?? story.opening;
  const delivered = own.phase === 0 ? own.opening : own.final;
  // The own-key check keeps an id such as "toString" from reaching an inherited member of the
  // list.
  if (!Object.hasOwn(stage.requirements, recipeId)) return refuse("request", state);
  // A delivery that is too large is refused whole, not cut down: three compasses where two are
  // needed store none.
  if (entryOf(delivered, recipeId) + quantity > entryOf(stage.requirements, recipeId)) return refuse("excess", state);
  // The limit concerns new names only. A player who has already contributed can go on when the
  // list is full.
  const isNew = amountOf(own.contributors, playerId) === 0;
  if (isNew && Object.keys(own.contributors).length >= MAX_IDENTITIES) return refuse("capacity", state);

  change(delivered, recipeId, quantity);
  add(own.contributors, playerId, quantity);
  // The phase moves in the same call as the last missing thing, from 0 to 1 or from 2 to 3. The
  // next delivery therefore meets the phase check above.
  if (isStageComplete(stage, delivered)) own.phase = own.phase === 0 ? 1 : 3;
  // True just for the delivery that finishes the quest, since phase 3 accepts no more.
  return { ...accept(next), completed: own.phase === 3 };
}

/**
 * Records one vote per player, which cannot be changed afterwards. The proposal is checked before
 * the phase, so an unknown choice gives the `vote` error even when no vote is open.
 */
function vote(
  state: unknown,
  { questId, choice, playerId }: { questId: string; choice: string; playerId: string },
): QuestResult {
  if (!valid(state)) return refuse("invalid");
  const story = quest(questId);
  if (!story || !isPlayerId(playerId) || !proposalOf(story, choice)) return refuse("vote", state);
  const next = structuredClone(state);
  const { phase, votes } = entryOf(next.quests, questId);
  if (phase !== 1) return refuse("noDecision", state);
  if (Object.hasOwn(votes, playerId)) return refuse("duplicate", state);
  // Counts all stored votes, also those of players who are no longer members. `removeMember` frees
  // a place.
  if (Object.keys(votes).length >= record.MAX_VOTES) return refuse("capacity", state);
  votes[playerId] = choice;
  return accept(next);
}

/** Counts the votes of current members and builds the winner. In a tie the first proposal of the catalogue wins. */
function resolve(
  state: unknown,
  { questId, memberIds = [] }: { questId: string; memberIds?: readonly string[] },
): QuestResult & { choice?: string } {
  if (!valid(state)) return refuse("invalid");
  const story = quest(questId);
  if (!story) return refuse("vote", state);
  const next = structuredClone(state);
  const own = entryOf(next.quests, questId);
  if (own.phase !== 1) return refuse("noDecision", state);
  // Votes of players outside `memberIds` stay in the record but do not count. With the default
  // empty list the result is `noVotes`.
  const counted = countVotes(story, votesOfMembers(own, memberIds));
  if (sum(counted.map(({ votes }) => votes)) === 0) return refuse("noVotes", state);
  // The sort is stable, so proposals with equal votes keep their order from the count: at two
  // votes each, the garden stays ahead of the stars. The sum above is not zero, so there is a
  // first element.
  const [winner] = counted.sort((a, b) => b.votes - a.votes);
  own.choice = winner!.proposal.id;
  // Must change together with the choice: `contribute` picks the required list by the choice, but
  // the tally of deliveries by the phase.
  own.phase = 2;
  return { ...accept(next), choice: own.choice };
}

/** Removes the member's vote while it is still open. A decision already made stays. */
function removeMember(value: unknown, playerId: string): GrandQuestState {
  const state = normalize(value);
  for (const { phase, votes } of Object.values(state.quests)) if (phase === 1) delete votes[playerId];
  return state;
}

/**
 * Unlike `removeMember`, deletes the vote in every phase, also after the decision, which itself
 * stays. The player's contributions pass to the shared anonymous key, so their total does not
 * shrink.
 */
function forgetPlayer(value: unknown, playerId: string): GrandQuestState {
  const state = normalize(value);
  for (const { votes, contributors } of Object.values(state.quests)) {
    delete votes[playerId];
    passToSchool(contributors, playerId);
  }
  return state;
}

export const AcademyGrandQuests = ruleModule(
  {
    FORMAT: record.FORMAT,
    ERRORS,
    ANONYMOUS,
    create,
    valid,
    normalize,
    quest,
    contribute,
    vote,
    resolve,
    view,
    removeMember,
    forgetPlayer,
    exportPlayer,
  },
  { QUESTS: quests },
);
