// Functions that the special games call through `page`, because an import would be circular.

import type { SavedData } from "../core/record/saved-data-types.ts";
import type { AscensionRanking, AscensionReply } from "../rules/replies/ranking-replies.ts";

export interface AscensionScore {
  playerId: string;
  accountToken: string;
  deviceId: string;
  playerName: string;
  score: number;
  /** The percentage of right answers. */
  accuracy: number;
  maxLevelIdx: number;
  maxLevelLabel: string;
  /** True when the last stage was completed. */
  concoursReussi: boolean;
}

declare module "../home/neighbours.ts" {
  interface RoomClient {
    fetchAscensionRankings?: (serverUrl: string, period: "weekly" | "all", limit: number) => Promise<AscensionRanking>;
    submitAscensionScore?: (serverUrl: string, score: AscensionScore) => Promise<AscensionReply>;
  }
}

declare module "../core/page.ts" {
  interface Page {
    // Offered by this area
    lancerHistoireBoss: (worldId: string) => unknown;
    lancerHistoireEtape: (worldId: string, stageId: string) => unknown;
    menuDailyPractice: () => unknown;
    menuHistoireMonde: (worldId: string) => unknown;

    // Offered by app/online
    /** Returns the name that other players see, and creates one if there is none. */
    ensureOnlinePseudo: () => string;
    /**
     * Books the time played since `start`, a time of the monotonic clock, on the days when it was played. Changes `data` if
     * given; otherwise changes the stored record and saves it.
     */
    enregistrerTempsJeuParental: (start: number, data?: SavedData) => unknown;
    /** Opens the publisher's page about mental arithmetic. */
    ouvrirAstucesCalcul: () => unknown;
  }
}
