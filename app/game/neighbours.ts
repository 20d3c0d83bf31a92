// What the games ask of the areas above them, and of each other where an import would run in a circle. The owner of a
// function only assigns it: page.showOnlineToast = …
import type { GameState } from "../core/game-state.ts";
import type { UiLanguage, UiValues } from "../core/language/localisation.ts";
import type { AnswerResult, Question } from "../core/question.ts";
import type { GameRecord, SavedData, SavedProfile } from "../core/record/saved-data-types.ts";
import type { Markup } from "../core/screen/markup.ts";
import type { CardDef } from "./cards/card-def.ts";

type Catalogue = readonly { id: string }[];

/** A co-operative fight as the room server tells it. Nothing in it can be relied on. */
export interface CoopRoom {
  bossName?: unknown;
  bossHp?: unknown;
  bossMaxHp?: unknown;
  sharedLives?: unknown;
  sharedLivesMax?: unknown;
}

/** What a story mission came to, as its part of the game save found out. */
export interface StoryResult {
  worldId: string;
  stageId: string;
  isBoss: boolean;
  stageSuccess: boolean;
  world: unknown;
  completed: string[];
  bossBeaten: boolean;
  earnedStars: number;
  bestStars: number;
  branch: "assist" | "explore" | "";
}

/** A quit routine: false when the player stayed. */
type Leave = () => unknown;

declare module "../core/page.ts" {
  interface Page {
    // texts
    /** A copy that points at the drawing made for the language of the page. */
    getCardIllustrationUi: <Illustration extends { src: string }>(illustration: Illustration) => Illustration;
    getCardLearningUiPresentation: <Question extends object>(
      cardId: string,
      question: Question,
    ) => Question & { _uiLang: UiLanguage };
    getCardUiPresentation: <Card extends CardDef>(card: Card, language?: UiLanguage) => Card & { _uiLang: UiLanguage };

    // game
    afficherResultats: () => void;
    choisirNiveau: (level: string) => void;
    menuNegatifs: () => void;
    envoyerCarte: (cardId: string) => boolean;
    menuAlbumsCartes: () => void;
    menuBadges: () => void;
    menuHistoriqueEnvoisCartes: () => void;
    menuRecevoirCarte: () => void;
    menuStats: () => void;
    menuStyle: () => void;
    questionSuivante: () => void;
    quitterPartieSolo: () => Promise<boolean>;
    updateTimer: () => void;

    // home
    advanceWeeklyGameMission: (data: SavedData, game: GameRecord) => void;
    confirmAppShellActivityExit: () => Promise<boolean>;
    /** How to leave the running activity; undefined when there is none. */
    getAppShellActivityExit: () => { confirm?: boolean; leave: () => Promise<boolean> } | undefined;
    menuPrincipal: (options?: { notice?: string }) => void;

    // modes
    afficherResultatAscension: () => unknown;
    afficherResultatEntrainementAscension: () => unknown;
    afficherTransitionAscension: (level: string) => void;
    appliquerDailyPracticeResult: (snapshot: SavedData, game: GameRecord, step: unknown) => boolean;
    buildLearningSessionReview: (
      answers: readonly AnswerResult[],
      context: { operation: string | null },
    ) => { total: number; recommendation?: string | null } | null;
    cleanupSpecialModes: () => void;
    clearDailyPracticeRuntime: () => void;
    dailyPracticeOwnerMatches: (step: unknown, data: SavedData) => boolean;
    ensureCustomModeBadgeDefs: () => void;
    genererQuestionEntrainement: () => Question;
    getDailyPracticeResultContext: (step: unknown, data: SavedData) => object | null;
    getStoryQuestionOverride: (question: Question) => Question;
    isLearningReviewRestrictedContext: (
      context: GameState & { classBattle: boolean; classroom: boolean; exam: boolean },
    ) => boolean;
    lancerChiffresCroises: (difficulty: string, options: { zen: boolean; calculationLevel: string }) => unknown;
    lancerEntrainement: (operation: string, table: number, style: string) => void;
    lancerEntrainementAscension: (niveau: string) => unknown;
    learningReviewOperationFor: (answer: AnswerResult, fallback?: string | null) => string;
    learningReviewText: (key: string, values?: UiValues) => string;
    menuHistoireMonde: (worldId: string) => unknown;
    preparerProgressionHistoire: (snapshot: SavedData, game: GameRecord) => StoryResult | null;
    /** Starts the activity of a finished game again, like that game. False when it was none, or none that is there. */
    replayLearningActivity: (game: GameRecord) => boolean;
    renderDailyPracticeResultMarkup: (step: unknown) => Markup;
    renderLearningSessionReview: (
      answers: readonly AnswerResult[],
      context: {
        operation: string | null;
        restricted: boolean;
        classroom: boolean;
        exam: boolean;
        sharedRoundId: string | null;
        practice: boolean;
        allowActions: boolean;
      },
    ) => Markup;
    renderStoryMissionHud: () => Markup;
    renderStoryPath: (result: StoryResult | null) => Markup;
    specialModeSessionOwned: (session: object, data?: SavedData) => boolean;
    terminerProgressionHistoire: (result: StoryResult | null) => void;
    unlockCustomModeBadges: (mode: string, result: object) => unknown;
    validateDailyPracticeContext: (context: unknown, data?: SavedData) => object | null;

    // online
    abandonnerBatailleDeClasses: Leave;
    abandonnerDuel: Leave;
    abandonnerGuerreDesEcoles: Leave;
    abandonnerTournoi: Leave;
    afficherAttenteCoop: () => unknown;
    confirmerEffacementDonneesParental: () => Promise<boolean>;
    demarrerSuiviTempsClassiqueParental: () => void;
    enregistrerTempsPartieClassiqueParental: () => unknown;
    envoyerProgressionDuel: () => void;
    getOnlineBossUiPresentation: <T extends object>(room: T) => T;
    menuAccueilClasse: (options?: { notice?: string }) => unknown;
    menuBatailleDeClasses: () => unknown;
    menuGuerreDesEcoles: () => unknown;
    menuCoop: () => unknown;
    mettreAJourOverlayDuel: () => void;
    onlineUiText: (french: string) => string;
    quitterCoop: Leave;
    rejouerDevoirEnCours: () => boolean;
    renderCoopMissionHud: (room: CoopRoom) => Markup;
    sendRoomPresence: (profile: SavedProfile, status: string, extra?: { lastScore?: number }) => Promise<unknown>;
    showOnlineToast: (message: string, action?: (() => void) | null) => void;
    soumettreReponseCoop: (correct: boolean, points: number, milliseconds: number) => void;
    soumettreResultatDevoir: (
      operation: string,
      niveau: string,
      style: string,
      score: number,
      correctes: number,
      total: number,
    ) => Promise<unknown>;
    /** Over when the reply stands in `_classBattleResult`. */
    soumettreScoreBatailleDeClasses: () => Promise<unknown>;
    /** Over when the reply stands in `_schoolWarResult`. */
    soumettreScoreGuerreDesEcoles: () => Promise<unknown>;
    soumettreScoreTournoi: (score: number, accuracy: number) => Promise<unknown>;
    submitSharedScore: (profile: SavedProfile, game: GameRecord) => Promise<unknown>;
    submitSoloScore: (profile: SavedProfile, score: number, niveau: string) => Promise<unknown>;
    syncAccountInBackground: () => void;
    terminerDuel: () => unknown;
    terminerRoundBR: () => unknown;
    terminerRoundSalon: () => unknown;

    // academy
    AcademyRules: Readonly<
      Record<"MISSIONS" | "EQUIPMENT" | "APPRENTICES" | "RESEARCH" | "BOSSES" | "ORDERS", Catalogue> & {
        WORKSHOP: Readonly<Record<"RECIPES" | "ASSEMBLIES", Catalogue>>;
      }
    >;
  }
}
