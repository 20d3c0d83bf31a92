// Rankings, leagues, and what the server says about itself.

import type { RankingReplies } from "../../rules/replies/ranking-replies.ts";
import type { Player } from "./identity.ts";
import { get, operations, path, post } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

export type Period = "total" | "weekly" | "daily";

export const rankingOperations = operations<RankingReplies>()({
  fetchServerMeta: () => get("/api/meta"),
  fetchOnlineActivity: () => get("/api/stats"),
  fetchReleaseNotice: () => get("/api/release-notice"),
  /** Never from a cache: it says whether something new has come. */
  fetchVersionManifest: (options?: RequestOptions) =>
    get("/downloads/version.json", { _: Date.now() }, "", { ...options, cache: "no-store" }),

  fetchRankings: (limit = 50, period: Period = "total") => get("/api/rankings", { limit, period }),
  fetchPlayerRank: (playerId: string) => get(path`/api/rankings/${playerId}`),
  submitSoloScore: post("/api/solo-rankings/submit", [
    "playerId",
    "accountToken",
    "deviceId",
    "playerName",
    "nationality",
    "school",
    "score",
    "level",
  ]),
  fetchSoloRankings: (limit = 100, period: Period = "total") => get("/api/solo-rankings", { limit, period }),
  fetchSoloPlayerRank: (playerId: string) => get(path`/api/solo-rankings/${playerId}`),
  fetchBadgeRankings: (limit = 100) => get("/api/badge-rankings", { limit }),
  submitAscensionScore: post("/api/ascension/submit", [
    "playerId",
    "accountToken",
    "deviceId",
    "playerName",
    "score",
    "accuracy",
    "maxLevelIdx",
    "maxLevelLabel",
    "concoursReussi",
  ]),
  fetchAscensionRankings: (period: "weekly" | "all" = "weekly", limit = 100) =>
    get("/api/ascension/rankings", { period, limit }),
  fetchMyLeague: ({ playerId, accountToken, playerName = "" }: Player & { playerName?: string }) =>
    get("/api/league/me", { playerId, playerName }, accountToken),
  submitLeagueXp: post("/api/league/submit-xp", ["playerId", "accountToken", "xpDelta", "playerName"]),
});
