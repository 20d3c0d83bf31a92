// Requests for rankings, leagues and information about the server.

import { localProfile, type Player } from "./identity.ts";
import { ask, operations, send } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

export type Period = "total" | "weekly" | "daily";

/** Lists show the id of the requesting player only. */
const me = () => ({ playerId: localProfile()?.playerId || undefined });

export const rankingOperations = operations({
  /** The search for a teacher's server on the local network sends many of these, with a short time limit in `options`. */
  fetchServerMeta: (options?: RequestOptions) => ask("GET /api/meta", {}, { options }),
  fetchOnlineActivity: () => ask("GET /api/stats", {}),
  fetchReleaseNotice: () => ask("GET /api/release-notice", {}),
  /** The time in the address keeps caches from answering with an old version. */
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
