// The ranking of players by their number of badges. It is public, so it never contains a pupil's school.
import { listOf } from "../../core/record/record-shapes.ts";
import type { BadgeCollector } from "../../rules/replies/ranking-replies.ts";
import { routes } from "../request/routes.ts";
import type { Exchange } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { listedIds, shownBadges, shownNationality } from "./shown-player.ts";
import { askedLimit, bestOf } from "./standings.ts";

/** More experience than any player can earn. */
const XP_END = 1e12;

const badgesOf = ({ _syncedProfile: profile }: AccountEntry): number => shownBadges(profile).length;

/**
 * Players with equal badges are sorted by experience. Accounts that cannot reach `least` are skipped, because checking every
 * badge of every account would take a tenth of a second.
 */
function scoreOf(account: AccountEntry, least = 0): number | undefined {
  const claimed = listOf(account._syncedProfile?.badges).length;
  if ((claimed + 1) * XP_END <= least) return;
  const badges = badgesOf(account);
  return badges ? badges * XP_END + Math.min(Number(account._syncedProfile?.xp) || 0, XP_END - 1) : undefined;
}

function list(exchange: Exchange<"GET /api/badge-rankings">): true {
  const { server, query, reply } = exchange;
  const idOf = listedIds(exchange);
  const rankings = bestOf(server.rankings, scoreOf, askedLimit(query, 100)).map(
    ({ playerId, entry }, i): BadgeCollector => {
      const { nationality, gender, level, xp } = entry._syncedProfile!;
      return {
        playerId: idOf(playerId, i + 1),
        playerName: entry.playerName,
        nationality: shownNationality(entry.nationality, nationality),
        gender: gender === "M" || gender === "F" ? gender : "",
        school: "",
        badgeCount: badgesOf(entry),
        level: level || 1,
        xp: xp || 0,
        position: i + 1,
      };
    },
  );
  return reply({ rankings, totalPlayers: rankings.length });
}

export const badgeRankingRoutes = routes({ "GET /api/badge-rankings": list });
