// Everything that the page stores about its player. The record has no version number: each read repairs the known fields and
// keeps unknown ones, which a newer version may have written. The fields of the sections are in `record-fields.ts`.
import type { SectionOf } from "./field-kinds.ts";
import type { PROFILE_FIELDS, RECORD_FIELDS, SETTINGS_FIELDS, STATS_FIELDS } from "./record-fields.ts";

export type SavedProfile = SectionOf<typeof PROFILE_FIELDS>;
export type SavedSettings = SectionOf<typeof SETTINGS_FIELDS>;
export type SavedStats = SectionOf<typeof STATS_FIELDS>;

interface Parts {
  profile: SavedProfile;
  settings: SavedSettings;
  stats: SavedStats;
  records: Record<string, RecordEntry>;
  collections: Record<string, CollectionEntry>;
  /** Oldest first, at most 200. */
  historique: GameRecord[];
  badges: BadgeAward[];
  battleArchive: Record<string, unknown>[];
}

/** A part without a row in `RECORD_FIELDS` does not compile. */
export type SavedData = { -readonly [Name in keyof typeof RECORD_FIELDS]: Parts[Name] };

export interface RecordEntry {
  score: number;
  date: string;
  niveau: string;
  operation: string;
  style: string;
  correctes: number;
  total: number;
}

export interface CollectionEntry {
  id: string;
  label: string;
  current: number;
  goal: number;
  unit: string;
  completed: boolean;
  progressPct: number;
}

export interface BadgeAward {
  id: string;
  date: string;
}

/** A finished game, as passed to `sauvegarderPartie` and stored in the history. */
export interface GameRecord {
  niveau: string;
  operation: string;
  style: string;
  score: number;
  correctes: number;
  total: number;
  meilleurCombo?: number;
  tempsMoyen?: number;
  reponsesRapides?: number;
  date?: string;
  rewardId?: string;
  [key: string]: unknown;
}
