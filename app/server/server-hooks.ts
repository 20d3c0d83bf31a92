// The functions behind `server.hooks`, each beside the file that holds or will hold it. To fill one: import it here and
// name it in place of the neutral function.
import { isRateLimited } from "./abuse-guards.ts";
import { validateAccount } from "./accounts.ts";
import { migrateStoredAddresses, trackAnalytics } from "./analytics.ts";
import { requirePlayer } from "./auth-guards.ts";
import { hashIpForLog, logConnection } from "./connection-log.ts";
import { loadServerErrorsFromDisk, recordServerError, saveServerErrorsToDisk } from "./error-journal.ts";
import { purgeIdentityReferences } from "./identity-purge.ts";
import { checkLeagueReset } from "./leagues.ts";
import { sampleOnlinePlayers } from "./online-counts.ts";
import { createRecoveryLimiter } from "./recovery-limiter.ts";
import { cleanupExpiredRooms } from "./retention.ts";
import type { ServerHooks } from "./server-context.ts";

const nothing = () => {};

export const serverHooks: ServerHooks = {
  isRateLimited,
  cleanupExpiredRooms,

  loadServerErrorsFromDisk,
  recordServerError,
  saveServerErrorsToDisk,

  logConnection,
  hashIpForLog,
  sampleOnlinePlayers,
  trackAnalytics,
  migrateStoredAddresses,

  validateAccount,
  requirePlayer,

  purgeIdentityReferences,

  createRecoveryLimiter,

  checkLeagueReset,

  // room-view.ts
  broadcastRoom: nothing,

  // duels.ts
  createDuel: null,

  // permanent-rooms.ts
  initPermanentRooms: nothing,

  // conquest-server.ts, academy-server.ts
  createConquestService: null,
  createAcademyService: null,
};
