// A sample school with five members, built with the academy's rules, as a reply of its service.

import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { raidOf } from "../../rules/academy/school/raids.ts";
import type {
  ProjectedRoom,
  RaidId,
  RaidView,
  SchoolMemberView,
  SchoolReply,
} from "../../rules/academy/school/school-view.ts";
import { noRewards } from "./school-state.ts";

const DAY = 86_400_000;
/**
 * Larger samples go through this list again. Upgrades that are not named keep the level of a new
 * room.
 */
const FRIENDS = [
  { alias: "Nour", specialty: "astronomy", upgrades: { desks: 3, board: 2, library: 2 } },
  { alias: "Élio", specialty: "potions", upgrades: { desks: 1, decor: 3 } },
  { alias: "Mei", specialty: "geometry", upgrades: { desks: 2, library: 3, board: 3 } },
  { alias: "Capitaine Racine", specialty: "inventions", upgrades: {} },
] as const;

export interface SampleSchool {
  /** Number of sold orders. The campaign has twelve. */
  sales?: number;
  /** Number of upgrades of counter and monument, if the tokens are sufficient. */
  upgrades?: number;
  /**
   * With "officer" or "member", the first friend becomes master, so the sample then needs at least
   * two members.
   */
  role?: "master" | "officer" | "member";
  /** Phase of the first grand quest. */
  questPhase?: 0 | 1 | 2 | 3;
  /**
   * Includes the player.
   */
  members?: number;
  /** Number of applications. */
  applications?: number;
}

/**
 * Reduces a room to what other members get to see. `classroom` and `life` are left out when
 * absent, instead of being present as undefined.
 */
const projected = (room: AcademyRoom): ProjectedRoom => {
  const { roomLevel, comfort, apprentices } = AcademyRules.stats(room);
  const { specialty, upgrades, layout, classroom, life } = room;
  return {
    ...{ specialty, upgrades, layout, roomLevel, comfort, apprentices },
    ...(classroom && { classroom }),
    ...(life && { life }),
  };
};

/** Throws when the rules refuse the action. */
function done<Result extends { ok: boolean; error: string }>(result: Result): Result {
  if (!result.ok) throw new Error(result.error);
  return result;
}

/**
 * Plays the market through its own rules, so the result is a state that they accept. There is one
 * turn more than there are sales: the last turn only fills part of the reserve.
 */
function playedMarket(playerIds: readonly string[], sales: number, upgrades: number) {
  let market = AcademyMarketRules.create();
  for (let sale = 0; sale <= sales; sale++) {
    const order = AcademyMarketRules.currentOrder(market)!;
    // The reserve has half of the next order.
    for (const [place, [recipeId, wanted]] of Object.entries(order.requirements).entries()) {
      // For a sale, only what the stock lacks is deposited. In the last turn the first recipe gets
      // half, rounded up, and the others nothing: if 5 and 4 are wanted, 3 and 0 are deposited.
      let left = sale < sales ? wanted - market.stock[recipeId]! : place ? 0 : Math.ceil(wanted / 2);
      for (let i = 0; left > 0; i++) {
        // At most two pieces for each deposit, so 5 become 2, 2 and 1 from three successive
        // members. Adding `sale` to the index lets another member begin each time.
        const quantity = Math.min(left, 2);
        const playerId = playerIds[(i + sale) % playerIds.length]!;
        market = done(AcademyMarketRules.deposit(market, { playerId, recipeId, quantity })).market!;
        left -= quantity;
      }
    }
    if (sale < sales) market = done(AcademyMarketRules.fulfill(market)).market!;
  }
  for (let i = 0; i < upgrades; i++) {
    // Two upgrades give one of each kind. A refused one is skipped instead of thrown, and the loop
    // goes on because the other kind may still be possible.
    const { ok, market: next } = AcademyMarketRules.upgrade(market, { kind: i % 2 ? "monument" : "counter" });
    if (ok) market = next!;
  }
  return market;
}

/**
 * Each phase builds on the one before: 0 is untouched, 1 has the opening delivered and votes cast,
 * 2 has the vote decided, and 3 has the final delivery as well.
 */
function playedQuests(playerIds: readonly string[], phase: number) {
  let state = AcademyGrandQuests.create();
  const [first] = AcademyGrandQuests.QUESTS;
  const questId = first!.id;
  // The list must not be empty. Its first id makes all the deliveries.
  const [playerId] = playerIds as [string];
  const deliver = (requirements: Readonly<Record<string, number>>) => {
    for (const [recipeId, quantity] of Object.entries(requirements))
      state = done(AcademyGrandQuests.contribute(state, { questId, recipeId, quantity, playerId })).state!;
  };
  if (phase === 0) return state;
  deliver(first!.opening.requirements);
  // The player has not voted yet, unless there are no other members.
  for (const [i, voter] of playerIds.slice(playerIds.length > 1 ? 1 : 0).entries())
    state = done(AcademyGrandQuests.vote(state, { questId, choice: first!.proposals[i % 2]!.id, playerId: voter }))
      .state!;
  if (phase === 1) return state;
  // With five members, the four voters split two to two between the first two proposals, so the
  // rules settle the choice. The final delivery therefore reads it from the state.
  state = done(AcademyGrandQuests.resolve(state, { questId, memberIds: [...playerIds] })).state!;
  if (phase === 3) deliver(first!.proposals.find(({ id }) => id === state.quests[questId]!.choice)!.final.requirements);
  return state;
}

/**
 * Builds the members first, then the school, and last the fields that the guild rules derive from
 * that school. The owner of `room` becomes the player.
 */
export function sampleReply(room: AcademyRoom, sample: SampleSchool = {}): SchoolReply {
  const { sales = 4, upgrades = 2, role = "master", questPhase = 1, members: count = 5, applications = 1 } = sample;
  const playerId = room.ownerId;
  const now = Date.now();
  // Friends joined half a day apart, starting 20 days ago, and so after the player. Contributions
  // fall from 9 by 2 each and stop at 0. A fifth friend would be called "Nour 5".
  const friends = Array.from({ length: count - 1 }, (_, i): SchoolMemberView => {
    const { alias, specialty, upgrades } = FRIENDS[i % FRIENDS.length]!;
    const friendId = `friend-${i + 1}`;
    const own = AcademyRules.create(friendId);
    Object.assign(own, { specialty, upgrades: { ...own.upgrades, ...upgrades } });
    return {
      ...{ playerId: friendId, alias: i < FRIENDS.length ? alias : `${alias} ${i + 1}` },
      ...{ joinedAt: now - (20 - i / 2) * DAY, contributions: Math.max(0, 9 - 2 * i) },
      ...{ role: i === 1 ? "officer" : "member", room: projected(own), cosmetics: noRewards().equipped },
    };
  });
  const self: SchoolMemberView = {
    ...{ playerId, alias: "Comète", joinedAt: now - 21 * DAY, contributions: 6, role },
    ...{ room: projected(room), cosmetics: noRewards().equipped },
  };
  if (role !== "master" && friends[0]) friends[0].role = "master";
  // The player must come first: the quests treat the first id as the player, and the owner is
  // taken from the second when the player is not master.
  const members = [self, ...friends];
  const ids = members.map((member) => member.playerId);
  // Kept apart from the reply because permissions and score are computed from this object below.
  const school = {
    ...{ id: "school-1", code: "KLXM7P2Q", name: "L’Académie des étoiles", createdAt: now - 21 * DAY, updatedAt: now },
    ...{ ownerId: role === "master" ? playerId : ids[1]!, revision: 57, members },
    management: {
      ...{ format: 1 as const, discoverable: true, recruitment: "approval" as const },
      description: "On calcule le soir après l’école. Tout le monde est le bienvenu.",
      identity: { emblem: "compass", color: "violet" },
    },
    projects: {
      library: project("library", 2, 4, 9),
      garden: project("garden", 1, 3, 10),
      observatory: { ...project("observatory", 0, 0, 7), unlocked: false, requirements: { library: 2, garden: 2 } },
    },
    raids: {
      bramble: raid("bramble", 2),
      prism: raid("prism", 0),
      astral: raid("astral", 0),
    },
    market: AcademyMarketRules.view(playedMarket(ids, sales, upgrades), playerId)!,
    grandQuests: AcademyGrandQuests.view(playedQuests(ids, questPhase), playerId, ids),
  };
  // Only a master or an officer receives the applications; for a member the field is absent, not
  // empty.
  return {
    ...{ ok: true, beta: true, application: null, personal: noRewards(), marketRoom: null, challenge: null },
    features: {
      ...{ raidsBeta: true, marketBeta: true, marketLifeBeta: true, guildManagementBeta: true },
      grandProjectsBeta: true,
    },
    school: {
      ...school,
      yourRole: role,
      permissions: AcademyGuildRules.permissions(school, playerId),
      scoreDetails: AcademyGuildRules.scoreDetails(school),
      ...(role !== "member" && {
        applications: Array.from({ length: applications }, (_, i) => ({
          ...{ id: `asks-${i}`, playerId: `asks-${i}`, alias: i ? `Pixel ${i + 1}` : "Pixel" },
          ...{ createdAt: now - DAY, expiresAt: now + 29 * DAY },
        })),
      }),
    },
  };
}

/**
 * The defaults describe an unlocked project without requirements; the observatory overrides both.
 * As a constant it exists only once the module has loaded, which is early enough for calls from
 * outside.
 */
const project = (id: "library" | "garden" | "observatory", level: number, progress: number, goal: number) => {
  const { name } = AcademyRules.PROJECTS.find((known) => known.id === id)!;
  return { id, name, level, progress, goal, complete: false, unlocked: true, requirements: {} };
};

/**
 * The round in progress follows the victories: 2 victories mean round 3.
 */
const raid = (id: RaidId, victories: number): RaidView => ({
  ...raidOf(id)!,
  ...{ round: victories + 1, progress: 1, victories, complete: false },
});
