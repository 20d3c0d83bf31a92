// What the special games ask of the areas above them, and of each other where an import would run in a circle.

import type { SavedData } from "../core/record/saved-data-types.ts";
import type { AscensionRanking, AscensionReply } from "../rules/replies/ranking-replies.ts";

export interface AscensionScore {
  playerId: string;
  accountToken: string;
  deviceId: string;
  playerName: string;
  score: number;
  /** Per cent of right answers. */
  accuracy: number;
  maxLevelIdx: number;
  maxLevelLabel: string;
  /** The last stage was completed. */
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
    // modes
    lancerHistoireBoss: (worldId: string) => unknown;
    lancerHistoireEtape: (worldId: string, stageId: string) => unknown;
    menuDailyPractice: () => unknown;
    menuHistoireMonde: (worldId: string) => unknown;

    // online
    /** The name under which others see the player; makes one when there is none. */
    ensureOnlinePseudo: () => string;
    /**
     * Books the minutes since a reading of the monotonic clock, day by day: into the record that is handed over, else into
     * the stored one, which it saves.
     */
    enregistrerTempsJeuParental: (start: number, data?: SavedData) => unknown;
    /** The tips for mental arithmetic on the maker's site. */
    ouvrirAstucesCalcul: () => unknown;
  }
}
