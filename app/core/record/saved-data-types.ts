// All that the page keeps about its player. The record has no version: `normalizeData` repairs what it knows on every read,
// and what a newer version has stored beside it stays. The fields of its sections stand in `record-fields.ts`.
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

/** A part without a row of its own does not compile. */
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

/** One finished game as handed to `sauvegarderPartie` and kept in the history. */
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
