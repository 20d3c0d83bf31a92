/*
 * Defines the stored progress of a school's grand quests and decides whether a stored value can be
 * used. A new record is built from the quest rows, and the check walks the same rows, so record
 * and catalogue must agree on quests, recipes and quantities. Loading goes through normalize,
 * which returns either a copy of a valid record or a completely new one.
 */
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import { isContributor, isPlayerId, MAX_IDENTITIES } from "../player-ids.ts";
import { frozenOnFirstUse, lookup } from "../rule-module.ts";
import { type Counts, entryOf, hasExactly, idsOf, isMapOf, mapOf, sum } from "../values.ts";
import { type GrandQuest, type QuestStage, questRows } from "./quest-rows.ts";

export interface QuestState {
  /** 0: deposits for the opening, 1: vote, 2: deposits for the chosen proposal, 3: finished. */
  phase: 0 | 1 | 2 | 3;
  /** Deposited things by recipe, for the opening and for the chosen proposal. */
  opening: Counts;
  /**
   * Has a key for the recipes of every proposal, not just the chosen one; those that the choice
   * does not need stay at 0.
   */
  final: Counts;
  /** Proposal id by player. */
  votes: Record<string, string>;
  choice: string;
  /** Number of deposited things by player. */
  contributors: Counts;
}

export interface GrandQuestState {
  format: 1;
  quests: Record<string, QuestState>;
}

/**
 * Part of the validity check: with another number here, records stored under the old one are
 * replaced by new ones.
 */
export const FORMAT = 1;
export const MAX_VOTES = 30;
/**
 * Upper bound for one player in one quest. Each quest in the present rows takes 6 things in total,
 * so one player can deliver them all.
 */
const MAX_CONTRIBUTION = 12;

export const quests = frozenOnFirstUse(questRows);
export const quest = lookup(quests);

/** Recipes of all proposals: the record has an entry for each of them. */
const finalThings = ({ proposals }: GrandQuest): string[] => [
  ...new Set(proposals.flatMap(({ final }) => Object.keys(final.requirements))),
];

export const proposalOf = ({ proposals }: GrandQuest, id: unknown) => proposals.find((proposal) => proposal.id === id);

/**
 * Needs exact equality, so a surplus counts as incomplete. Other recipes in `delivered` are
 * ignored.
 */
export const isStageComplete = ({ requirements }: QuestStage, delivered: Readonly<Counts>): boolean =>
  Object.entries(requirements).every(([id, count]) => delivered[id] === count);

export const create = (): GrandQuestState => ({
  format: FORMAT,
  quests: mapOf(idsOf(quests()), (id): QuestState => {
    const { opening } = quest(id)!;
    return {
      phase: 0,
      opening: mapOf(Object.keys(opening.requirements), () => 0),
      final: mapOf(finalThings(quest(id)!), () => 0),
      votes: {},
      choice: "",
      contributors: {},
    };
  }),
});

function isQuestState(value: unknown, story: GrandQuest): value is QuestState {
  if (!hasExactly(value, ["phase", "opening", "final", "votes", "choice", "contributors"])) return false;
  const { phase, opening, final, votes, choice, contributors } = value;
  const chosen = proposalOf(story, choice);
  // The key check runs first, so entryOf cannot throw on a missing recipe. Without a stage each
  // limit is 0: before a choice nothing may be in `final`.
  const isDelivered = (counts: unknown, things: readonly string[], stage: QuestStage | undefined): counts is Counts =>
    isMapOf(counts, things, (count) => isCount(count)) &&
    things.every((id) => entryOf(counts as Counts, id) <= (stage?.requirements[id] ?? 0));

  if (!isCount(phase, 3) || (phase >= 2 ? !chosen : choice !== "")) return false;
  if (!isDelivered(opening, Object.keys(story.opening.requirements), story.opening)) return false;
  if (!isDelivered(final, finalThings(story), chosen?.final)) return false;
  // The phase must follow from the deposits: a full opening belongs to phase 1 or later, a partial
  // one to phase 0.
  if (isStageComplete(story.opening, opening) !== phase >= 1) return false;
  if (chosen && isStageComplete(chosen.final, final) !== (phase === 3)) return false;
  // Every deposit must be credited to someone: 3 opening things and 1 final thing require
  // contributor counts that add up to 4.
  return (
    isStorageRecord(votes) &&
    Object.keys(votes).length <= (phase === 0 ? 0 : MAX_VOTES) &&
    Object.entries(votes).every(([id, vote]) => isPlayerId(id) && proposalOf(story, vote)) &&
    isStorageRecord(contributors) &&
    Object.keys(contributors).length <= MAX_IDENTITIES &&
    Object.entries(contributors).every(([id, n]) => isContributor(id) && n !== 0 && isCount(n, MAX_CONTRIBUTION)) &&
    sum(Object.values(contributors as Counts)) === sum([...Object.values(opening), ...Object.values(final)])
  );
}

export const valid = (value: unknown): value is GrandQuestState =>
  hasExactly(value, ["format", "quests"]) &&
  value.format === FORMAT &&
  hasExactly(value.quests, idsOf(quests())) &&
  quests().every((story) => isQuestState((value.quests as GrandQuestState["quests"])[story.id], story));

/**
 * One invalid quest resets all of them. The clone lets callers change the result without touching
 * the stored value.
 */
export const normalize = (value: unknown): GrandQuestState => (valid(value) ? structuredClone(value) : create());
