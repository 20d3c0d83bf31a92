// Who answers which path. The first family that answers ends the request, so the order matters where two could match:
//
//   public routes, public files, matchmaking, rankings, account devices, recovery and synchronisation, account deletion
//   with name check and solo rankings, duels in rooms, battle royale, permanent rooms, server facts and administration,
//   school war with classes, pairing codes, families, help codes, homework, class battles and tournaments, ascension with
//   leagues and release notice, co-operative bosses with music, classroom rooms.
import { accountSyncRoute } from "./account-sync-route.ts";
import { deviceRoutes } from "./device-routes.ts";
import { matchmakingRoutes } from "./matchmaking-routes.ts";
import { pairingRoutes } from "./pairing-routes.ts";
import { publicFiles } from "./public-files.ts";
import { publicRoutes } from "./public-routes.ts";
import { rankingRoutes } from "./rating-tables.ts";
import { recoveryRoutes } from "./recovery-routes.ts";
import { releaseNoticeRoutes } from "./release-notice.ts";
import type { RouteFamily } from "./server-context.ts";

export const routeFamilies: readonly RouteFamily[] = [
  //
  publicRoutes,
  publicFiles,
  matchmakingRoutes,
  rankingRoutes,
  deviceRoutes,
  recoveryRoutes,
  accountSyncRoute,
  pairingRoutes,
  releaseNoticeRoutes,
];
