// What core asks of the areas above it.

import type { Activity } from "./activity.ts";
import type { SavedData } from "./record/saved-data-types.ts";
import type { Markup } from "./screen/markup.ts";

/** The sections of the navigation, by all their names. Not every player has each of them. "" is where he was before. */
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

/** A wallpaper as the page paints it: colourings for both themes, or a picture. */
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
  /** Start a playlist, unless music is playing. */
  menu?: () => void;
  game?: () => void;
  stop?: (immediate?: boolean) => void;
  /** The track that is running, also while it is muted. */
  _audio?: HTMLAudioElement | null;
  _type?: "menu" | "game" | null;
}

export type SoundName =
  "badge" | "bonus" | "combo" | "correct" | "notification" | "powerup" | "record" | "tick" | "timeout" | "wrong";

export interface GameStartOptions {
  totalQuestions?: number;
  /** What the game is played for; left out, it is played for its own sake. */
  activity?: Activity;
  /** Questions that others get too: made by the frozen engine from the seed. */
  round?: {
    id: string;
    seed: number;
    /** Of the questions, where the game is called by another one. */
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
    /** True when the game started. */
    choisirStyle: (style: string, options?: GameStartOptions) => boolean;
    validerReponse: (timeout?: boolean) => unknown;
    closeCardLearningQuestion: (options: { restoreFocus: boolean }) => boolean;

    // home
    menuChoixRole: () => unknown;
    renderAppShell: (markup: Markup, section: NavSection) => Markup;
    shouldRenderAppShell: (options: { shell?: boolean }) => boolean;

    // online
    /** False when the parents' daily limit is reached; it has shown its own screen then. */
    verifierAccesJeuParental: () => boolean;
    menuParametres: (options?: { notice?: string }) => unknown;
    menuProfil: () => unknown;
    demarrerCoopRejoindre: () => unknown;
    rejoindreEnLigne: () => unknown;
    getPersonalizationPreviewBackground: () => Wallpaper | null;
    resetPersonalizationPreview: () => void;
    clearAccountSyncStatus: () => void;
    /** For the journal of saves that the account keeps. */
    recordAccountLocalSave: (record: SavedData, isSaved: boolean) => void;
  }
}
