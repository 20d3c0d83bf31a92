// The functions of higher areas that core uses.

import type { Activity } from "./activity.ts";
import type { SavedData } from "./record/saved-data-types.ts";
import type { Markup } from "./screen/markup.ts";

/** The sections of the navigation, including their older names. Not every player has all sections. "" keeps the current one. */
export type NavSection =
  | ""
  | "home"
  | "classroom"
  | "classes"
  | "sessions"
  | "progress"
  | "collection"
  | "personalization"
  | "homeworks"
  | "follow"
  | "family"
  | "family-progress"
  | "profile"
  | "settings";

/** A wallpaper as CSS backgrounds for both themes, or as a picture. */
export interface Wallpaper {
  id?: string;
  cssLight?: string;
  cssDark?: string;
  cssAccent?: string;
  src?: string;
}

interface VolumeControl {
  getVolume(): number;
  setVolume(value: number): void;
}

/** The background music. */
interface Music extends VolumeControl {
  /** Starts a playlist, unless music is playing. */
  menu?: () => void;
  game?: () => void;
  stop?: (immediate?: boolean) => void;
  /** The current track, also while it is muted. */
  _audio?: HTMLAudioElement | null;
  _type?: "menu" | "game" | null;
}

export type SoundName =
  "badge" | "bonus" | "combo" | "correct" | "notification" | "powerup" | "record" | "tick" | "timeout" | "wrong";

export interface GameStartOptions {
  totalQuestions?: number;
  /** The activity for which the game is played. Without it, the game is an ordinary one. */
  activity?: Activity;
  /** A round with the same questions for all its players, made by the frozen generator from `seed`. */
  round?: {
    id: string;
    seed: number;
    /** The level of the questions, if the game is shown with another one. */
    level?: string;
    targetScore?: number;
  };
}

declare module "./page.ts" {
  interface Page {
    // texts
    getCosmeticUiLabel: (
      item: { id: string; label?: string },
      type?: "avatar" | "background",
      language?: string,
    ) => string;

    // game
    SFX: VolumeControl & Partial<Record<SoundName, () => void>> & { correctCombo?: (combo: number) => void };
    BGM: Music;
    /** Returns true when the game started. */
    choisirStyle: (style: string, options?: GameStartOptions) => boolean;
    validerReponse: (timeout?: boolean) => unknown;
    closeCardLearningQuestion: (options: { restoreFocus: boolean }) => boolean;

    // home
    menuChoixRole: () => unknown;
    renderAppShell: (markup: Markup, section: NavSection) => Markup;
    shouldRenderAppShell: (options: { shell?: boolean }) => boolean;

    // online
    /** Returns false after showing a screen of its own, when the daily limit set by the parents is reached. */
    verifierAccesJeuParental: () => boolean;
    menuParametres: (options?: { notice?: string }) => unknown;
    menuProfil: () => unknown;
    demarrerCoopRejoindre: () => unknown;
    rejoindreEnLigne: () => unknown;
    getPersonalizationPreviewBackground: () => Wallpaper | null;
    resetPersonalizationPreview: () => void;
    clearAccountSyncStatus: () => void;
    /** Adds an entry to the journal of saves shown in the account's sync status. */
    recordAccountLocalSave: (record: SavedData, isSaved: boolean) => void;
  }
}
