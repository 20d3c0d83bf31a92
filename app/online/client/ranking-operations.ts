// Rankings, leagues, and what the server says about itself.

import { localProfile, type Player } from "./identity.ts";
import { ask, operations, send } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

export type Period = "total" | "weekly" | "daily";

/** Lists name nobody but who asks. */
const me = () => ({ playerId: localProfile()?.playerId || undefined });

export const rankingOperations = operations({
  /** Whoever looks for a teacher's server on the network asks many and gives each a short time. */
  fetchServerMeta: (options?: RequestOptions) => ask("GET /api/meta", {}, { options }),
  fetchOnlineActivity: () => ask("GET /api/stats", {}),
  fetchReleaseNotice: () => ask("GET /api/release-notice", {}),
  /** Never from a cache: it says whether something new has come. */
  fetchVersionManifest: (options?: RequestOptions) =>
    ask("GET /downloads/version.json", { _: Date.now() }, { options: { ...options, cache: "no-store" } }),

  fetchRankings: (limit = 50, period: Period = "total") => ask("GET /api/rankings", { limit, period, ...me() }),
  fetchPlayerRank: (playerId: string) => ask("GET /api/rankings/:playerId", { playerId }),
  submitSoloScore: send("POST /api/solo-rankings/submit", "playerId"),
  fetchSoloRankings: (limit = 100, period: Period = "total") =>
    ask("GET /api/solo-rankings", { limit, period, ...me() }),
  fetchSoloPlayerRank: (playerId: string) => ask("GET /api/solo-rankings/:playerId", { playerId }),
  fetchBadgeRankings: (limit = 100) => ask("GET /api/badge-rankings", { limit, ...me() }),
  submitAscensionScore: send("POST /api/ascension/submit", "playerId"),
  fetchAscensionRankings: (period: "weekly" | "all" = "weekly", limit = 100) =>
    ask("GET /api/ascension/rankings", { period, limit, ...me() }),
  fetchMyLeague: ({ playerId, accountToken, playerName = "" }: Player & { playerName?: string }) =>
    ask("GET /api/league/me", { playerId, playerName }, { speaker: { playerId, accountToken } }),
  submitLeagueXp: send("POST /api/league/submit-xp", "playerId"),
});
