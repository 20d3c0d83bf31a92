/*
 * Turns a stored quest record into what one player sees, and into that player's share for an
 * export. Both entry points normalize the value first, so the later lookups can rely on every
 * quest and recipe being present. The chosen proposal then decides which stage is shown, which
 * deposits are counted and whose votes matter. Results are built from copies, so changing a view
 * alters neither the record nor the catalogue.
 */
import { amountOf } from "../player-ids.ts";
import { type Counts, entryOf, mapOf } from "../values.ts";
import { normalize, proposalOf, type QuestState, quests } from "./quest-record.ts";
import type { GrandQuest, QuestReward, QuestStage } from "./quest-rows.ts";

export interface QuestView {
  id: string;
  title: string;
  intro: string;
  phase: QuestState["phase"];
  status: "collect" | "vote" | "final" | "complete";
  decisionTitle: string;
  /**
   * Stays on the opening during the vote, with every entry of `missing` at 0, and switches to the
   * final stage once a proposal is chosen.
   */
  stage: QuestStage & { id: "opening" | "final"; delivered: Counts; missing: Counts };
  choices: { id: string; title: string; description: string; votes: number }[];
  /** The proposal for which the requesting player has voted. */
  voted: string | null;
  votesTotal: number;
  selectedChoice: { id: string; title: string } | null;
  complete: boolean;
  /**
   * Already set in phase 2, before the monument is built; only a complete quest adds it to
   * `monuments`.
   */
  reward: QuestReward | null;
}

export interface GrandQuestView {
  format: 1;
  quests: QuestView[];
  monuments: (QuestReward & { questId: string; choice: string })[];
}

/**
 * Indexed by phase, so the order must match 0 to 3.
 */
const STATUS = ["collect", "vote", "final", "complete"] as const;

const voteOf = ({ votes }: QuestState, playerId: unknown): string | null =>
  typeof playerId === "string" && Object.hasOwn(votes, playerId) ? (votes[playerId] ?? null) : null;

/** In the order of the catalogue. */
export const countVotes = ({ proposals }: GrandQuest, votes: readonly (string | null)[]) =>
  proposals.map((proposal) => ({ proposal, votes: votes.filter((vote) => vote === proposal.id).length }));

/**
 * The Set keeps a repeated id from voting twice. Members without a vote give null, which matches
 * no proposal.
 */
export const votesOfMembers = (state: QuestState, memberIds: readonly string[]) =>
  [...new Set(memberIds)].map((id) => voteOf(state, id));

function viewQuest(story: GrandQuest, state: QuestState, playerId: unknown, memberIds: readonly string[]): QuestView {
  const { id, title, intro, decisionTitle } = story;
  const { phase, choice } = state;
  const chosen = proposalOf(story, choice);
  const stage = chosen?.final ?? story.opening;
  // After the choice this can also hold recipes of the other proposal, at 0, while `missing` lists
  // only those of the stage.
  const delivered = { ...(chosen ? state.final : state.opening) };
  const missing = mapOf(
    Object.keys(stage.requirements),
    (thing) => entryOf(stage.requirements, thing) - entryOf(delivered, thing),
  );
  // During the vote, votes of members who have left the school do not count.
  const counted = countVotes(story, chosen ? Object.values(state.votes) : votesOfMembers(state, memberIds));
  return {
    id,
    title,
    intro,
    phase,
    status: STATUS[phase],
    decisionTitle,
    stage: { id: chosen ? "final" : "opening", ...structuredClone(stage), delivered, missing },
    choices: counted.map(({ proposal, votes }) => ({
      id: proposal.id,
      title: proposal.title,
      description: proposal.description,
      votes,
    })),
    voted: voteOf(state, playerId),
    votesTotal: counted.reduce((total, { votes }) => total + votes, 0),
    selectedChoice: chosen ? { id: chosen.id, title: chosen.title } : null,
    complete: phase === 3,
    reward: chosen ? { ...chosen.reward } : null,
  };
}

/**
 * Without memberIds an open vote shows 0 votes for each proposal. If three players voted and one
 * has left, the total is 2 until the choice is made and 3 afterwards.
 */
export function view(value: unknown, playerId: unknown, memberIds: readonly string[] = []): GrandQuestView {
  const state = normalize(value);
  const views = quests().map((story) => viewQuest(story, entryOf(state.quests, story.id), playerId, memberIds));
  return {
    format: 1,
    quests: views,
    monuments: views.flatMap(({ id, complete, reward, selectedChoice }) =>
      complete && reward && selectedChoice ? [{ ...reward, questId: id, choice: selectedChoice.id }] : [],
    ),
  };
}

/** The player's part of the quests, for the export of personal data. */
export function exportPlayer(value: unknown, playerId: string) {
  const state = normalize(value);
  // Quests in which the player neither deposited nor voted are left out, so the list can be empty.
  return quests()
    .map(({ id }) => {
      const own = entryOf(state.quests, id);
      return { questId: id, contributed: amountOf(own.contributors, playerId), vote: voteOf(own, playerId) };
    })
    .filter(({ contributed, vote }) => contributed > 0 || vote !== null);
}
