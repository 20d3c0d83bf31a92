// The page's one way to the room servers: the maker's, and the ones that teachers run on their computers. Every operation
// takes the address of the server first, resolves with the whole answer and rejects with a `RoomRequestError`.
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
  /** Null when it was not heard: the next report says more. */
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
