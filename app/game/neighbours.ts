// What the games ask of the areas above them, and of each other where an import would run in a circle. The owner of a
// function only assigns it: page.showOnlineToast = …
import type { UiLanguage } from "../core/localisation.ts";
import type { Question } from "../core/question.ts";
import type { GameRecord, SavedData } from "../core/saved-data-types.ts";

type Catalogue = readonly { id: string }[];

declare module "../core/page.ts" {
  interface Page {
    // texts
    getLegacyBadgeUiPresentation: <Badge extends { id: string }>(badge: Badge) => Badge & { _uiLang: UiLanguage };

    // game
    menuStyle: () => void;
    updateTimer: () => void;

    // home
    advanceWeeklyGameMission: (data: SavedData, game: GameRecord) => void;

    // modes
    ensureCustomModeBadgeDefs: () => void;
    genererQuestionEntrainement: () => Question;
    specialModeSessionOwned: (session: object, data?: SavedData) => boolean;

    // online
    showOnlineToast: (message: string, action?: (() => void) | null) => void;
    syncAccountInBackground: () => void;

    // academy
    AcademyRules: Readonly<
      Record<"MISSIONS" | "EQUIPMENT" | "APPRENTICES" | "RESEARCH" | "BOSSES" | "ORDERS", Catalogue> & {
        WORKSHOP: Readonly<Record<"RECIPES" | "ASSEMBLIES", Catalogue>>;
      }
    >;
  }
}
