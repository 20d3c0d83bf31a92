// Five counters of all games ever played. They are stored separately, because the history only keeps 200 games and devices are
// merged. History, records and collections can only raise a counter to their own total; a new game adds to it.
import {
  collectionCounter,
  isStorageRecord,
  listOf,
  RESERVED_NAMES,
  recordOf,
  sectionOf,
  type UnknownRecord,
} from "./record-shapes.ts";
import type { CollectionEntry } from "./saved-data-types.ts";

type CollectionId = "speedster" | "mirror" | "boss" | "endurance" | "cycles";

export interface CollectionProgress {
  schema: 1;
  totals: Record<CollectionId, number>;
  /** The school levels that were played. */
  levels: string[];
}

interface CollectionDef {
  id: CollectionId;
  /** The field of the game that is added to the counter. Without it, the counter is the number of played levels. */
  field?: string;
  goal: number;
  label: string;
  unit: string;
}

const COLLECTIONS: readonly CollectionDef[] = [
  { id: "speedster", field: "reponsesRapides", goal: 25, label: "Éclairs", unit: "réponses rapides" },
  { id: "mirror", field: "miroirReussies", goal: 12, label: "Miroirs", unit: "miroirs réussis" },
  { id: "boss", field: "bossReussies", goal: 8, label: "Boss", unit: "boss battus" },
  { id: "endurance", field: "correctes", goal: 250, label: "Endurance", unit: "bonnes réponses" },
  { id: "cycles", goal: 6, label: "Explorateur", unit: "niveaux joués" },
];

const isLevelKey = (value: unknown): value is string =>
  typeof value === "string" && /^[\w-]{1,32}$/.test(value) && !RESERVED_NAMES.has(value);

const sum = (a: number, b: number) => Math.min(a + b, Number.MAX_SAFE_INTEGER);

function normalizeCollectionProgress(record: UnknownRecord): CollectionProgress {
  const stats = sectionOf(record, "stats");
  const prior = recordOf(stats.collectionProgress);
  const priorTotals = recordOf(prior.totals);
  const shown = recordOf(record.collections);
  const games = listOf(record.historique).filter(isStorageRecord);
  const best = Object.values(recordOf(record.records)).filter(isStorageRecord);
  const played = [...listOf(prior.levels), ...[...games, ...best].map(({ niveau }) => niveau)];
  const levels = [...new Set(played.filter(isLevelKey))].sort();

  const totals = { speedster: 0, mirror: 0, boss: 0, endurance: 0, cycles: 0 };
  for (const { id, field, goal } of COLLECTIONS) {
    const entry = recordOf(shown[id]);
    totals[id] = Math.max(
      collectionCounter(priorTotals[id]),
      collectionCounter(entry.current),
      entry.completed === true ? goal : 0,
      field ? games.reduce((all, game) => sum(all, collectionCounter(game[field])), 0) : levels.length,
    );
  }
  totals.endurance = Math.max(
    totals.endurance,
    collectionCounter(stats.totalCorrectes),
    collectionCounter(stats.totalCorrect),
  );
  const progress: CollectionProgress = { schema: 1, totals, levels };
  stats.collectionProgress = progress;
  return progress;
}

/** Adds a new game. Must be called before the game is in the history, because the history would already count it. */
export function incrementCollectionProgress(record: UnknownRecord, game: UnknownRecord): void {
  const { totals } = normalizeCollectionProgress(record);
  for (const { id, field } of COLLECTIONS) if (field) totals[id] = sum(totals[id], collectionCounter(game[field]));
}

/** Merges the counters of two devices. Either may be missing or damaged. */
export function mergeCollectionProgress(one: unknown, other: unknown): CollectionProgress {
  const [a, b] = [one, other].map((collectionProgress) =>
    normalizeCollectionProgress({ stats: { collectionProgress } }),
  ) as [CollectionProgress, CollectionProgress];
  const levels = [...new Set([...a.levels, ...b.levels])].sort();
  const totals = { ...a.totals };
  for (const { id } of COLLECTIONS) totals[id] = Math.max(a.totals[id], b.totals[id]);
  totals.cycles = Math.max(totals.cycles, levels.length);
  return { schema: 1, totals, levels };
}

/** Updates the collections shown on the screens and keeps all other entries of `collections`. */
export function computeCollections(record: UnknownRecord): Record<string, CollectionEntry> {
  const { totals } = normalizeCollectionProgress(record);
  const collections = sectionOf(record, "collections") as Record<string, CollectionEntry>;
  for (const { id, label, goal, unit } of COLLECTIONS) {
    const current = totals[id];
    const progressPct = Math.min(Math.round((current / goal) * 100), 100);
    collections[id] = { id, label, current, goal, unit, completed: current >= goal, progressPct };
  }
  return collections;
}
