import type { GameRecord, SavedData } from "../core/record/saved-data-types.ts";
import type { Markup } from "../core/screen/markup.ts";
import type { ClassReplies, StudentHomework } from "../rules/replies/class-replies.ts";
import type { ReleaseNotice, VersionManifest } from "../rules/replies/ranking-replies.ts";

/** Requests to the maker's server. Every call rejects if the server cannot be reached or refuses the request. */
export interface RoomClient {
  fetchMyFamily: (
    serverUrl: string,
    parentId: string,
    accountToken: string,
  ) => Promise<ClassReplies["GET /api/family/mine"]>;
  fetchReleaseNotice?: (serverUrl: string) => Promise<{ ok?: boolean; notice?: ReleaseNotice }>;
  fetchTeacherClasses: (
    serverUrl: string,
    teacherId: string,
    accountToken: string,
  ) => Promise<ClassReplies["GET /api/classes/list"]>;
  fetchVersionManifest?: (serverUrl: string, options?: { signal?: AbortSignal }) => Promise<VersionManifest>;
}

declare module "../core/page.ts" {
  interface Page {
    // game
    menuNiveau: () => unknown;

    // home
    changerLangue: (language: string) => unknown;
    menuHubChallenges: () => void;
    menuHubCollection: () => void;
    menuHubTraining: (category?: unknown) => void;
    /** The button on the results screen that leads back to the weekly mission, if the game has advanced it. */
    renderWeeklyGameMissionProgress: (game?: GameRecord) => Markup;

    // modes
    getFusionSavedRun: (data: SavedData) => unknown;
    hasForgeRun: (data: SavedData) => boolean;
    lancerCalculEnchaine: (niveau?: string, style?: string) => unknown;
    lancerContreMontrePro: (niveau?: string, style?: string) => unknown;
    menuAscension: () => unknown;
    menuAstucesCalcul: () => unknown;
    menuChiffresCroises: () => unknown;
    menuDetectiveCalcul: (niveau?: string) => unknown;
    menuDivisionPosee: (niveau?: string, style?: string) => unknown;
    menuEntrainement: () => unknown;
    menuEquations2Inconnues: (niveau?: string, style?: string) => unknown;
    menuForge: () => unknown;
    menuFusionGlimmerkins: (
      niveau?: string,
      difficulty?: string,
      companionId?: string | null,
      mode?: string,
    ) => unknown;
    menuHistoire: () => unknown;
    menuMemoCalculs: (niveau?: string, discovery?: boolean, pairs?: number) => unknown;
    menuNombreCible: (niveau?: string) => unknown;
    menuProblemes: (niveau?: string, style?: string) => unknown;
    menuSudoku: (size?: number, difficulty?: string) => unknown;
    menuSuiteLogique: (niveau?: string, style?: string) => unknown;
    menuTourDeCalcul: (niveau?: string, parcours?: string) => unknown;
    menuTrachtenberg: (lessonId?: string) => unknown;
    renderDailyMathFactBubble: (data: SavedData) => Markup;
    renderDailyPracticeHomeCard: (data: SavedData) => Markup;
    reprendreSudoku: () => unknown;
    resumeFusionGame: () => unknown;
    validateSudokuRun: (run: unknown) => { completed: boolean } | null;

    // online
    _pendingHomeworks: () => readonly StudentHomework[];
    /** Whether the server has sent this player's homework since the page was opened. */
    knowsHomework: () => boolean;
    chargerBataillesEleve: (slotId: string) => Promise<unknown>;
    checkPendingHomeworks: () => Promise<unknown>;
    donnerDevoirEnfantFamilleParId: (
      familyId: string,
      childId: string,
      childName: string,
      schoolLevel?: string,
    ) => unknown;
    hydraterDemandesExercice: () => Promise<unknown>;
    /** Resolves when the account has sent what the player did on other devices, or at once if there is no account to ask. */
    hearOtherDevices: () => Promise<unknown>;
    lancerSeanceEnseignantSimplifiee: () => unknown;
    lancerSeanceRapideDepuisAccueil: () => unknown;
    menuAccueilEnLigne: (options?: { notice?: string }) => unknown;
    menuChoixLangue: () => unknown;
    menuClassementSolo: () => unknown;
    menuDetailEnfantFamille: (childId: string) => unknown;
    menuFamille: () => unknown;
    menuLobbyEnseignant: () => unknown;
    menuMesClasses: () => unknown;
    menuParentLogin: () => unknown;
    menuParentSetup: () => unknown;
    menuPersonnalisation: () => unknown;
    menuProfilEnseignant: () => unknown;
    menuProfilSolo: () => unknown;
    /** With `origin` "onboarding", the back button leads to the first start. */
    menuRecupererCompte: (origin?: string) => unknown;
    menuTournoisProf: () => unknown;
    nettoyerContexteDevoir: () => void;
    ouvrirAssistantDemarrage: () => unknown;
    /** Asks for confirmation first. */
    quitterSalleEnseignant: () => unknown;
    ouvrirAssistantEnseignantRapide: () => unknown;
    renderAccountSyncStatus: (options: { compact: boolean; data: SavedData }) => Markup;
    renderBonusChestCard: () => Markup;
    renderDemandeExerciceCard: () => Markup;
    renderHomeworkCards: () => Markup;
    /** Returns to the lesson that was running when the page was closed or reloaded. */
    reprendreSeanceClasse: () => unknown;
    RoomClient: RoomClient;
    startHomeworkPolling: () => void;
    startOnlineActivityPolling: () => void;
    stopBrListPolling: () => void;
    stopHomeworkPolling: () => void;
    stopOnlineActivityPolling: () => void;
    voirDevoirsFamille: (familyId: string) => unknown;
    /** Sends a request of the account. If the server refuses the token, the token is repaired and the request repeated once. */
    withReauthRetry: <T>(request: () => Promise<T>) => Promise<T>;

    // academy
    hasAcademyRun: (data: SavedData) => boolean;
    menuAcademieSavoirs: () => unknown;
    openAcademyInventionExperience: (
      id: string,
      options: { preview: boolean; back: () => void; onComplete: () => boolean },
    ) => unknown;
  }
}
