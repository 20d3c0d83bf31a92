// The functions behind `server.hooks`, each beside the file that holds or will hold it. To fill one: import it here and
// name it in place of the neutral function.
import { validateAccount } from "./accounts.ts";
import { requirePlayer } from "./auth-guards.ts";
import { checkLeagueReset } from "./leagues.ts";
import { createRecoveryLimiter } from "./recovery-limiter.ts";
import type { ServerHooks } from "./server-context.ts";

const nothing = () => {};

export const serverHooks: ServerHooks = {
  // abuse-guards.ts
  isRateLimited: () => false,

  // retention.ts
  cleanupExpiredRooms: async () => {},

  // error-journal.ts
  loadServerErrorsFromDisk: nothing,
  recordServerError: nothing,
  saveServerErrorsToDisk: async () => true,

  // connection-log.ts, online-counts.ts
  logConnection: nothing,
  hashIpForLog: () => "",
  sampleOnlinePlayers: nothing,

  // analytics.ts
  trackAnalytics: nothing,
  migrateStoredAddresses: () => false,

  validateAccount,
  requirePlayer,

  // identity-purge.ts
  purgeIdentityReferences: nothing,

  createRecoveryLimiter,

  checkLeagueReset,

  // permanent-rooms.ts
  initPermanentRooms: nothing,

  // conquest-server.ts, academy-server.ts
  createConquestService: null,
  createAcademyService: null,
};
