// What the special games ask of the areas above them, and of each other where an import would run in a circle.
import type { SavedData } from "../core/record/saved-data-types.ts";

declare module "../core/page.ts" {
  interface Page {
    // modes
    lancerHistoireBoss: (worldId: string) => unknown;
    lancerHistoireEtape: (worldId: string, stageId: string) => unknown;
    menuDailyPractice: () => unknown;
    menuHistoireMonde: (worldId: string) => unknown;

    // online
    /**
     * Books the minutes since a reading of the monotonic clock, day by day: into the record that is handed over, else into
     * the stored one, which it saves.
     */
    enregistrerTempsJeuParental: (start: number, data?: SavedData) => unknown;
  }
}
