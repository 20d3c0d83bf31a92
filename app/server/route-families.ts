// The route families, in the order in which they are asked. The first one that answers ends the request, which matters where
// two of them match the same path.
import type { Line } from "../rules/replies/replies.ts";
import { accountRoutes, nameCheckRoutes } from "./accounts/account-routes.ts";
import { accountSyncRoute } from "./accounts/account-sync-route.ts";
import { deviceRoutes } from "./accounts/device-routes.ts";
import { pairingRoutes } from "./accounts/pairing-routes.ts";
import { recoveryRoutes } from "./accounts/recovery-routes.ts";
import { classRoutes } from "./classes/class-routes.ts";
import { familyRoutes } from "./classes/family-routes.ts";
import { helpCodeRoutes } from "./classes/help-code-routes.ts";
import { homeworkRequestRoutes } from "./classes/homework-request-routes.ts";
import { homeworkRoutes } from "./classes/homework-routes.ts";
import { pupilProgressRoutes } from "./classes/pupil-progress.ts";
import { battleArchiveRoutes } from "./contests/battle-archive-routes.ts";
import { classBattleRoutes } from "./contests/class-battle-routes.ts";
import { schoolWarRoutes } from "./contests/school-war-routes.ts";
import { tournamentRoutes } from "./contests/tournament-routes.ts";
import { arenaRoutes } from "./matches/arena-routes.ts";
import { coopRoutes } from "./matches/coop-routes.ts";
import { rematchRoutes } from "./matches/duel-rematch.ts";
import { duelRoutes } from "./matches/duel-routes.ts";
import { permanentRoutes } from "./matches/permanent-routes.ts";
import { adminRoutes } from "./operator/admin-routes.ts";
import { releaseNoticeEditing, releaseNoticeRoutes } from "./operator/release-notice.ts";
import { serverFacts } from "./operator/server-facts.ts";
import { ascensionRoutes } from "./rankings/ascension-ranking.ts";
import { badgeRankingRoutes } from "./rankings/badge-ranking.ts";
import { leagueRoutes } from "./rankings/league-routes.ts";
import { matchmakingRoutes } from "./rankings/matchmaking-routes.ts";
import { rankingRoutes } from "./rankings/rating-tables.ts";
import { soloRankingRoutes } from "./rankings/solo-rankings.ts";
import { musicLibrary, musicSorting } from "./request/music-library.ts";
import { publicFiles } from "./request/public-files.ts";
import { publicRoutes } from "./request/public-routes.ts";
import { roomAddressRoutes, roomRoutes } from "./rooms/room-routes.ts";
import type { AcademyService, ConquestService, RouteFamily } from "./server-context.ts";

/** The services are asked before all route families. */
type Services = AcademyService["handle"] | ConquestService["handle"];
/**
 * The conditional type is applied to each member of a union separately, so a union of families
 * gives the union of all their lines. Anything that is not a `RouteFamily` adds nothing.
 */
type LinesOf<Family> = Family extends RouteFamily<infer Lines> ? Lines : never;
/**
 * The lines that neither a family nor a service answers. The services have to be included, or
 * their lines would be reported as missing although they are answered earlier. When nothing is
 * missing this is `never`, and the record that `answeringAll` asks for is empty, so a plain array
 * fits. Otherwise the array would need a property named after the missing line, which an array
 * literal does not have, and the type error shows that name.
 */
type Unanswered<Family> = Exclude<Line, LinesOf<Family | Services>>;

/** Reports a type error for every request of the page that no family answers. */
const answeringAll = <Family extends RouteFamily<Line>>(
  families: Family[] & Record<Unanswered<Family>, never>,
): readonly RouteFamily<Line>[] => families;

/**
 * The type check covers missing lines only, not the order, so a new family must be placed with
 * care: if it shares a path with another one, the earlier of the two gets the request. The duel
 * and co-operative families stand before `roomRoutes` and are therefore asked before it.
 * `answeringAll` returns the array unchanged, so this order is the one used at run time.
 */
export const routeFamilies = answeringAll([
  publicRoutes,
  publicFiles,
  matchmakingRoutes,
  rankingRoutes,
  deviceRoutes,
  recoveryRoutes,
  accountSyncRoute,
  accountRoutes,
  nameCheckRoutes,
  soloRankingRoutes,
  duelRoutes,
  rematchRoutes,
  arenaRoutes,
  permanentRoutes,
  serverFacts,
  badgeRankingRoutes,
  adminRoutes,
  schoolWarRoutes,
  classRoutes,
  pairingRoutes,
  familyRoutes,
  helpCodeRoutes,
  pupilProgressRoutes,
  homeworkRoutes,
  homeworkRequestRoutes,
  classBattleRoutes,
  battleArchiveRoutes,
  tournamentRoutes,
  ascensionRoutes,
  leagueRoutes,
  releaseNoticeRoutes,
  releaseNoticeEditing,
  coopRoutes,
  musicLibrary,
  musicSorting,
  roomRoutes,
  roomAddressRoutes,
]);
