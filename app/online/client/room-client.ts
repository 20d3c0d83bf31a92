// All requests of the page to room servers: the public one, and those on teachers' computers. Every operation takes the
// server's address as its first argument, resolves with the whole answer and rejects with a `RoomRequestError`.
import { offer } from "../../core/page.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { academyOperations } from "./academy-operations.ts";
import { accountOperations, parsePairingCode } from "./account-operations.ts";
import { classOperations } from "./class-operations.ts";
import * as classroom from "./classroom-operations.ts";
import { competitionOperations } from "./competition-operations.ts";
import { conquestOperations } from "./conquest-operations.ts";
import { deleteAccount, syncAccount } from "./identity.ts";
import { leaderboardToCsv } from "./leaderboard-csv.ts";
import { liveOperations } from "./live-operations.ts";
import * as streams from "./live-streams.ts";
import { rankingOperations } from "./ranking-operations.ts";
import { describeHttpError } from "./request-error.ts";
import { buildAdminHeaders, joinSharedRoom } from "./room-access.ts";

export const RoomClient = {
  normalizeHostUrl,
  describeHttpError,
  buildAdminHeaders,

  syncAccount,
  deleteAccount,
  parsePairingCode,
  ...accountOperations,
  ...classOperations,
  ...rankingOperations,
  ...liveOperations,
  /** Null when the request failed. It is not sent again, because the next report contains the newer state. */
  sendDuelProgress: (...report: Parameters<typeof liveOperations.sendDuelProgress>) =>
    liveOperations.sendDuelProgress(...report).catch(() => null),
  ...streams,
  ...competitionOperations,
  ...conquestOperations,
  ...academyOperations,

  joinSharedRoom,
  ...classroom,
  leaderboardToCsv,
};

offer({ RoomClient });
