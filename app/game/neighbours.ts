// Functions that the games use from higher areas, and from each other where an import would be circular.

import type { GameRecord, SavedData, SavedProfile } from "../core/record/saved-data-types.ts";
import type { Markup } from "../core/screen/markup.ts";
import type { AcademyRules } from "../rules/academy/room/academy-rules.ts";

declare module "../core/page.ts" {
  interface Page {
    // game
    afficherResultats: () => void;
    choisirNiveau: (level: string) => void;
    envoyerCarte: (cardId: string) => boolean;
    menuAlbumsCartes: () => void;
    menuHistoriqueEnvoisCartes: () => void;
    menuRecevoirCarte: () => void;
    menuStats: () => void;
    menuStyle: () => void;
    questionSuivante: () => void;
    quitterPartieSolo: () => Promise<boolean>;

    // home
    advanceWeeklyGameMission: (data: SavedData, game: GameRecord) => void;
    menuPrincipal: (options?: { notice?: string }) => void;

    // modes
    ensureCustomModeBadgeDefs: () => void;
    lancerAscension: () => unknown;
    lancerChiffresCroises: (difficulty: string, options: { zen: boolean; calculationLevel: string }) => unknown;
    lancerEntrainementAscension: (niveau: string) => unknown;
    /** Repeats the activity of a finished game. Returns false if the game was no activity or its activity is not available. */
    replayLearningActivity: (game: GameRecord) => boolean;
    /** The badges that the player's progress in the story earns, including those already owned. */
    storyBadges: (data: SavedData) => string[];
    specialModeSessionOwned: (session: object, data?: SavedData) => boolean;

    // online
    confirmerEffacementDonneesParental: () => Promise<boolean>;
    demarrerSuiviTempsClassiqueParental: () => void;
    enregistrerTempsPartieClassiqueParental: () => unknown;
    homeworkCount: () => string;
    menuAccueilClasse: (options?: { notice?: string; remedy?: Markup }) => unknown;
    menuBatailleDeClasses: () => unknown;
    menuGuerreDesEcoles: () => unknown;
    menuCoop: () => unknown;
    onlineUiText: (french: string) => string;
    rejouerDevoirEnCours: () => boolean;
    sendWhatCanBeSent: () => Promise<void>;
    sendRoomPresence: (profile: SavedProfile, status: string, extra?: { lastScore?: number }) => Promise<unknown>;
    showOnlineToast: (message: string, action?: (() => void) | null) => void;
    soumettreResultatDevoir: (
      operation: string,
      niveau: string,
      style: string,
      score: number,
      correctes: number,
      total: number,
    ) => Promise<unknown>;
    submitSharedScore: (profile: SavedProfile, game: GameRecord) => Promise<unknown>;
    submitSoloScore: (profile: SavedProfile, score: number, niveau: string) => Promise<unknown>;
    syncAccountInBackground: () => void;

    // academy
    AcademyRules: typeof AcademyRules;
  }
}
