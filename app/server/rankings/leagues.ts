// Weekly leagues of thirty players who play about the same amount. Only the experience of this week counts.
import { randomUUID } from "node:crypto";
import { WEEK_MS } from "../../core/durations.ts";
import { getCurrentLeagueWeekKey, getWeekStart } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import {
  LEAGUE_INACTIVITY_WEEKS,
  LEAGUE_PROMOTION_TOP,
  LEAGUE_RELEGATION_BOTTOM,
  LEAGUE_SIZE,
  LEAGUE_TIERS,
} from "../server-limits.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { mayEnd } from "../state/trusted-clock.ts";
import { bestExperienceIn } from "./best-scores.ts";
import type { League, LeagueMember } from "./league-table.ts";

/** The most experience that is accepted at once. Games that were played offline may add that much. */
const MAX_CREDIT = 1000;
/**
 * With thirty places and ten for relegation this is rank 21. It is counted from a full league, so
 * a league of 20 players or fewer relegates nobody by rank.
 */
const RELEGATION_START = LEAGUE_SIZE - LEAGUE_RELEGATION_BOTTOM + 1;

/** Milliseconds until Sunday, 23:59:59 UTC. */
export function getTimeUntilLeagueReset({ now }: ServerContext): number {
  const time = now();
  // Thirty seconds before Monday this gives 29,000. Within the last second of Sunday the
  // difference is negative and becomes 0.
  return Math.max(Date.parse(getWeekStart(time)) + WEEK_MS - 1000 - time, 0);
}

/** A player without an age counts as a pupil. */
const getLeagueCategoryForPlayer = (server: ServerContext, playerId: string): "adult" | "junior" =>
  Number.parseInt(String(server.rankings.get(playerId)?._syncedProfile?.age), 10) >= 18 ? "adult" : "junior";

/**
 * A step beyond either end of the list keeps the tier. A tier that is not in the list becomes the
 * first one, whatever the step.
 */
function tierBeside(tier: string, step: number): string {
  const place = LEAGUE_TIERS.findIndex(({ id }) => id === tier);
  return (place < 0 ? LEAGUE_TIERS[0] : (LEAGUE_TIERS[place + step] ?? LEAGUE_TIERS[place]!)).id;
}
const upgradeTier = (tier: string): string => tierBeside(tier, 1);
const downgradeTier = (tier: string): string => tierBeside(tier, -1);

function createLeague({ leagueData }: ServerContext, tier: string, category: string, weekKey: string): League {
  // Several leagues may share tier, category and week. The random part keeps their keys in the
  // table apart.
  const id = `${tier}-${category}-${weekKey}-${randomUUID().slice(0, 8)}`;
  const league: League = { id, tier, category, weekKey, players: new Map() };
  leagueData.leagues.set(id, league);
  return league;
}

function findOrCreateLeague(server: ServerContext, tier: string, category: string, weekKey: string): League {
  const open = server.leagueData.leagues.find(
    (league) =>
      league.tier === tier &&
      league.category === category &&
      league.weekKey === weekKey &&
      league.players.size < LEAGUE_SIZE,
  );
  return open ?? createLeague(server, tier, category, weekKey);
}

/**
 * Without `weekKey` a league of any week will do. ensurePlayerInLeague uses this to find the tier
 * of a player who has no league in the current week.
 */
const leagueOf = ({ leagueData }: ServerContext, playerId: string, weekKey?: string): League | undefined =>
  leagueData.leagues.find((league) => league.players.has(playerId) && (!weekKey || league.weekKey === weekKey));

/**
 * `credit` is left out, so a new member begins with the full MAX_CREDIT.
 */
const newMember = (server: ServerContext, playerId: string, playerName: string): LeagueMember => ({
  playerId,
  playerName,
  xp: 0,
  lastActiveAt: new Date(server.now()).toISOString(),
});

export function ensurePlayerInLeague(server: ServerContext, playerId: string, playerName = ""): League {
  const week = getCurrentLeagueWeekKey(server.now());
  const current = leagueOf(server, playerId, week);
  if (current) return current;
  // While the reset is held back, the player still stands in a league of the old week. Its tier
  // applies in the new week until the reset works out the earned one.
  const tier = leagueOf(server, playerId)?.tier ?? LEAGUE_TIERS[0].id;
  const league = findOrCreateLeague(server, tier, getLeagueCategoryForPlayer(server, playerId), week);
  const name = playerName || server.rankings.get(playerId)?.playerName || "Joueur";
  league.players.set(playerId, newMember(server, playerId, name));
  markRankingsDirty(server);
  return league;
}

export function submitXpToLeague(server: ServerContext, playerId: string, gain: number, playerName = ""): void {
  if (!playerId || !Number.isFinite(gain) || gain <= 0) return;
  checkLeagueReset(server);
  const member = ensurePlayerInLeague(server, playerId, playerName).players.get(playerId)!;
  const now = server.now();
  // A clock that went back counts as no time passed, and so does an unreadable date, whose NaN
  // becomes 0.
  const since = Math.max(now - Date.parse(member.lastActiveAt), 0) || 0;
  const credit = Math.min((member.credit ?? MAX_CREDIT) + bestExperienceIn(since), MAX_CREDIT);
  // With 200 credit left and 300.5 gained by waiting, a gain of 800 adds 500 points. The remaining
  // 0.5 stays in the credit for the next call.
  const earned = Math.min(Math.round(gain), Math.floor(credit));
  member.xp += earned;
  member.credit = credit - earned;
  // This moves on even when nothing was earned, because the time up to now is already in the
  // credit and would otherwise be counted twice.
  member.lastActiveAt = new Date(now).toISOString();
  markRankingsDirty(server);
}

/** Sorted by experience, the best first. Equal players keep the order in which they joined. */
const ranked = ({ players }: ReadonlyRow<League>): LeagueMember[] => [...players.values()].sort((a, b) => b.xp - a.xp);

/**
 * Idle weeks are judged before the rank, so even the first of a league falls after a long absence.
 * In a small league the low ranks can still be promotion ranks: the last of 8 players rises.
 */
function nextTier(tier: string, rank: number, idleWeeks: number): string {
  // Written as a negation, so that an unreadable date (NaN) counts as idle.
  if (!(idleWeeks < LEAGUE_INACTIVITY_WEEKS)) return downgradeTier(tier);
  if (rank <= LEAGUE_PROMOTION_TOP) return upgradeTier(tier);
  return rank >= RELEGATION_START ? downgradeTier(tier) : tier;
}

/** When the week has ended, starts a new one and moves each player to the earned tier. */
export function checkLeagueReset(server: ServerContext): void {
  const { leagueData, now } = server;
  const week = getCurrentLeagueWeekKey(now());
  const ended = leagueData.weekKey;
  // Until mayEnd agrees, the old leagues stay untouched, and players who are active meanwhile join
  // leagues of the new week beside them.
  if (ended === week || (ended && !mayEnd(server))) return;
  leagueData.weekKey = week;
  if (!ended) return;
  console.log(`[Leagues] Reset hebdo : ${ended} → ${week}`);

  const places = new Map<string, { playerName: string; tier: string; category: string }>();
  /** Players who have already played in the new week, while the clock was not yet trusted. */
  const early = new Map<string, LeagueMember>();
  // Leagues of both weeks are read in one pass, in whatever order they come. An early entry is
  // written just where no place exists, while the ended week overwrites it, so the earned tier
  // wins either way. Leagues of any other week are dropped, along with players who appear nowhere
  // else.
  for (const league of leagueData.leagues.values()) {
    const { tier, category, weekKey } = league;
    if (weekKey === week)
      for (const [playerId, member] of league.players) {
        early.set(playerId, member);
        if (!places.has(playerId)) places.set(playerId, { playerName: member.playerName, tier, category });
      }
    if (weekKey !== ended) continue;
    ranked(league).forEach(({ playerId, playerName, lastActiveAt }, i) => {
      const idleWeeks = (now() - Date.parse(lastActiveAt)) / WEEK_MS;
      const tier = nextTier(league.tier, i + 1, idleWeeks);
      places.set(playerId, { playerName, tier, category: league.category });
    });
  }

  // `places` and `early` now hold all that is carried over. The table must be emptied before
  // createLeague adds the new leagues to it.
  leagueData.leagues.clear();
  // The last league of each kind, which may have a free place. Searching all leagues for each player would block the server.
  const open = new Map<string, League>();
  for (const [playerId, { playerName, tier, category }] of places) {
    const kind = `${tier}-${category}`;
    let league = open.get(kind);
    if (!league || league.players.size >= LEAGUE_SIZE) league = createLeague(server, tier, category, week);
    open.set(kind, league);
    // An early player keeps the member record with the experience and credit of the new week.
    // Everyone else starts again at 0.
    league.players.set(playerId, early.get(playerId) ?? newMember(server, playerId, playerName));
  }
  markRankingsDirty(server);
}

/** Returns null when the player has no league this week. */
export function getPlayerLeagueView(server: ServerContext, playerId: string) {
  checkLeagueReset(server);
  const weekKey = getCurrentLeagueWeekKey(server.now());
  const league = leagueOf(server, playerId, weekKey);
  if (!league) return null;
  // The ids of the other players are replaced by their rank, such as `place_3`, so the view gives
  // away just the names.
  const players = ranked(league).map((member, i) => ({
    rank: i + 1,
    playerId: member.playerId === playerId ? playerId : `place_${i + 1}`,
    playerName: member.playerName,
    xp: member.xp,
    isMe: member.playerId === playerId,
    willPromote: i < LEAGUE_PROMOTION_TOP,
    willRelegate: i + 1 >= RELEGATION_START,
  }));
  // leagueOf found this league by its member, so the player is certainly in the list.
  const me = players.find(({ isMe }) => isMe)!;
  // An unknown tier borrows label, icon and colour from the first tier, while the `tier` field of
  // the view keeps the stored id.
  const tier = LEAGUE_TIERS.find(({ id }) => id === league.tier) ?? LEAGUE_TIERS[0];
  return {
    leagueId: league.id,
    tier: league.tier,
    tierLabel: tier.label,
    tierIcon: tier.icon,
    tierColor: tier.color,
    category: league.category,
    weekKey,
    myRank: me.rank,
    myXp: me.xp,
    promotionRank: LEAGUE_PROMOTION_TOP,
    relegationStartRank: RELEGATION_START,
    totalPlayers: players.length,
    players,
    timeLeftMs: getTimeUntilLeagueReset(server),
  };
}
