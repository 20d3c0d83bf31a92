// Who has collected the most badges. Anybody may read it: never a pupil's school.
import type { BadgeCollector } from "../../rules/replies/ranking-replies.ts";
import { routes } from "../request/routes.ts";
import type { Exchange } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { askedLimit, bestOf } from "./standings.ts";

/** More than anybody earns. */
const XP_END = 1e12;

const badgesOf = ({ _syncedProfile: profile }: AccountEntry): number =>
  Array.isArray(profile?.badges) ? profile.badges.length : 0;

/** Experience decides between equal numbers of badges. */
function scoreOf(account: AccountEntry): number | undefined {
  const badges = badgesOf(account);
  return badges ? badges * XP_END + Math.min(Number(account._syncedProfile?.xp) || 0, XP_END - 1) : undefined;
}

function list({ server, query, reply }: Exchange<"GET /api/badge-rankings">): true {
  const rankings = bestOf(server.rankings, scoreOf, askedLimit(query, 100)).map(
    ({ playerId, entry }, i): BadgeCollector => {
      const { nationality, gender, level, xp } = entry._syncedProfile!;
      return {
        playerId,
        playerName: entry.playerName,
        nationality: entry.nationality || String(nationality || ""),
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
