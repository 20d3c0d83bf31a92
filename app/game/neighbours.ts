// What the games ask of the areas above them, and of each other where an import would run in a circle. The owner of a
// function only assigns it: page.showOnlineToast = …
import type { GameState } from "../core/game-state.ts";
import type { UiLanguage } from "../core/localisation.ts";
import type { Markup } from "../core/markup.ts";
import type { AnswerResult, Question } from "../core/question.ts";
import type { GameRecord, SavedData, SavedProfile } from "../core/saved-data-types.ts";

type Catalogue = readonly { id: string }[];

/** A co-operative fight as the room server tells it. Nothing in it can be relied on. */
export interface CoopRoom {
  bossName?: unknown;
  bossHp?: unknown;
  bossMaxHp?: unknown;
  sharedLives?: unknown;
  sharedLivesMax?: unknown;
}

/** A quit routine: false when the player stayed. */
type Leave = () => unknown;

declare module "../core/page.ts" {
  interface Page {
    // texts
    getLegacyBadgeUiPresentation: <Badge extends { id: string }>(badge: Badge) => Badge & { _uiLang: UiLanguage };

    // game
    afficherResultats: () => void;
    menuStats: () => void;
    menuStyle: () => void;
    questionSuivante: () => void;
    quitterPartieSolo: () => Promise<boolean>;
    updateTimer: () => void;

    // home
    advanceWeeklyGameMission: (data: SavedData, game: GameRecord) => void;
    menuPrincipal: (options?: { notice?: string }) => void;

    // modes
    afficherTransitionAscension: (level: string) => void;
    buildLearningSessionReview: (
      answers: readonly AnswerResult[],
      context: { operation: string | null },
    ) => { total: number; recommendation?: string | null } | null;
    cleanupSpecialModes: () => void;
    ensureCustomModeBadgeDefs: () => void;
    genererQuestionEntrainement: () => Question;
    getStoryQuestionOverride: (question: Question) => Question;
    isLearningReviewRestrictedContext: (
      context: GameState & { classBattle: boolean; classroom: boolean; exam: boolean },
    ) => boolean;
    lancerEntrainement: (operation: string, table: number, style: string) => void;
    learningReviewOperationFor: (answer: AnswerResult, fallback?: string | null) => string;
    renderStoryMissionHud: () => Markup;
    specialModeSessionOwned: (session: object, data?: SavedData) => boolean;
    validateDailyPracticeContext: (context: unknown, data?: SavedData) => object | null;

    // online
    abandonnerBatailleDeClasses: Leave;
    abandonnerDuel: Leave;
    abandonnerGuerreDesEcoles: Leave;
    abandonnerTournoi: Leave;
    confirmerEffacementDonneesParental: () => Promise<boolean>;
    demarrerSuiviTempsClassiqueParental: () => void;
    enregistrerTempsPartieClassiqueParental: () => unknown;
    envoyerProgressionDuel: () => void;
    getOnlineBossUiPresentation: <T extends object>(room: T) => T;
    mettreAJourOverlayDuel: () => void;
    onlineUiText: (french: string) => string;
    quitterCoop: Leave;
    rejouerDevoirEnCours: () => boolean;
    renderCoopMissionHud: (room: CoopRoom) => Markup;
    sendRoomPresence: (profile: SavedProfile, status: string, extra?: { lastScore?: number }) => Promise<unknown>;
    showOnlineToast: (message: string, action?: (() => void) | null) => void;
    soumettreReponseCoop: (correct: boolean, points: number, milliseconds: number) => void;
    syncAccountInBackground: () => void;

    // academy
    AcademyRules: Readonly<
      Record<"MISSIONS" | "EQUIPMENT" | "APPRENTICES" | "RESEARCH" | "BOSSES" | "ORDERS", Catalogue> & {
        WORKSHOP: Readonly<Record<"RECIPES" | "ASSEMBLIES", Catalogue>>;
      }
    >;
  }
}
