/*
 * Gives tests an in-memory `localStorage` and complete game records.
 */
import { vi } from "vitest";
import type { GameRecord } from "../../core/record/saved-data-types.ts";

/** A storage whose writes can be made to fail. */
export function stubStorage() {
  const stored = new Map<string, string>();
  // `text` reads the map directly, so a test can check what was stored. Setting `full` on the
  // returned object makes later writes throw.
  const storage = { full: false, text: () => stored.get("tallyfox_data") };
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => {
      if (storage.full) throw new Error("QuotaExceededError");
      stored.set(key, value);
    },
  });
  return storage;
}

/**
 * `changes` is spread last, so it overrides the defaults.
 */
export const game = (changes: Partial<GameRecord> = {}): GameRecord => ({
  niveau: "ce2",
  operation: "addition",
  style: "normal",
  score: 80,
  correctes: 10,
  total: 10,
  meilleurCombo: 10,
  tempsMoyen: 4,
  reponsesRapides: 0,
  ...changes,
});
