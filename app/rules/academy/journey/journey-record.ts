/*
 * Defines the stored form of a journey, creates a new one, checks an unknown value against it and
 * brings accepted values to the current format. The check allows older records with fewer keys,
 * and normalize then fills in what they lack. A record that breaks a single rule is replaced as a
 * whole, not repaired. The keys of the maps come from the catalogues, so a renamed id there makes
 * records with the old id invalid.
 */
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import { type Counts, entryOf, hasExactly, idsOf, isMapOf, LIMIT, mapOf } from "../values.ts";
import { ambience, apprentices, chapters, orders, researches } from "./journey-catalogues.ts";
import type { StoryBranchId } from "./story-rows.ts";
import { copyExpedition, type ExpeditionRecord, validExpedition } from "./trip.ts";

export interface JourneyRecord {
  /** Rank by apprentice, 0 to 3: how often the player has accompanied them. */
  mentors: Counts;
  /** Finished series by research, 0 to 9. */
  research: Counts;
  /** Ids of the celebrated chapters, in the order of the catalogue. */
  chapters: string[];
  /**
   * Id of an ambience that needs no chapter or whose chapter is among the celebrated ones.
   */
  ambience: string;
  expedition: ExpeditionRecord | null;
  expeditionsCompleted: number;
  format: 2;
  /**
   * Choice by apprentice, null until a branch is chosen.
   */
  storyChoices: Record<string, StoryBranchId | null>;
  orders: Counts;
}

const NEEDED = ["mentors", "research", "chapters", "ambience"];
/**
 * Each of these may be absent on its own from a record.
 */
const SINCE_EXPEDITIONS = ["expedition", "expeditionsCompleted"];
/**
 * These come together: a record with a format key needs all three, and one without it may have
 * none.
 */
const SINCE_FORMAT_2 = ["format", "storyChoices", "orders"];

/**
 * Builds new maps and arrays on each call, so two journeys share no state. The ambience must be
 * one without a chapter, because no chapter is celebrated yet.
 */
export const create = (): JourneyRecord => ({
  mentors: mapOf(idsOf(apprentices()), () => 0),
  research: mapOf(idsOf(researches()), () => 0),
  chapters: [],
  ambience: "classic",
  expedition: null,
  expeditionsCompleted: 0,
  format: 2,
  storyChoices: mapOf(idsOf(apprentices()), () => null),
  orders: mapOf(idsOf(orders()), () => 0),
});

/** Also accepts records from before format 2, which have no story choices and no orders, and the oldest no expeditions. */
export function valid(value: unknown): value is JourneyRecord {
  if (!isStorageRecord(value)) return false;
  const { mentors, research, expedition = null, expeditionsCompleted = 0 } = value;
  // The presence of the key decides, not its value. A format that is present but not 2 is refused
  // below.
  const isCurrent = Object.hasOwn(value, "format");
  const names = [
    ...NEEDED,
    ...SINCE_EXPEDITIONS.filter((name) => Object.hasOwn(value, name)),
    ...(isCurrent ? SINCE_FORMAT_2 : []),
  ];
  // Extra keys fail as well as missing ones, so a record with orders but no format is invalid.
  if (!hasExactly(value, names)) return false;

  if (isCurrent) {
    const isChoice = (choice: unknown) => choice === null || choice === "explore" || choice === "share";
    if (value.format !== 2 || !isMapOf(value.storyChoices, idsOf(apprentices()), isChoice)) return false;
    if (!isMapOf(value.orders, idsOf(orders()), (count) => isCount(count, LIMIT))) return false;
  } else if (isStorageRecord(expedition) && expedition.format === 2) return false;

  // The celebrated chapters must be an unbroken start of the catalogue: chapter1 followed by
  // chapter3 fails at position 1. The ambience is tested last because it searches the list, which
  // must already be known to be an array.
  const celebrated = value.chapters;
  const colours = ambience(value.ambience);
  return (
    isMapOf(mentors, idsOf(apprentices()), (rank) => isCount(rank, 3)) &&
    isMapOf(research, idsOf(researches()), (series) => isCount(series, 9)) &&
    Array.isArray(celebrated) &&
    celebrated.every((id, position) => id === chapters()[position]?.id) &&
    (expedition === null || validExpedition(expedition)) &&
    isCount(expeditionsCompleted, LIMIT) &&
    colours !== undefined &&
    (colours.chapterId === null || celebrated.includes(colours.chapterId))
  );
}

/**
 * A copy in the current format. An invalid journey starts again from the beginning, so that the rest of the room stays
 * usable.
 */
export function normalize(value: unknown): JourneyRecord {
  const fresh = create();
  if (!valid(value)) return fresh;
  const { mentors, research, chapters, ambience, expedition, expeditionsCompleted, storyChoices, orders } = value;
  // The keys and their order come from the fresh journey and the values from the stored one. When
  // an older record has no such map, the default makes the fresh map its own source, which gives
  // null choices and counts of 0.
  const inOrder = <Value>(names: Record<string, Value>, from: Record<string, Value> = names) =>
    mapOf(Object.keys(names), (name) => entryOf(from, name));
  return {
    mentors: inOrder(fresh.mentors, mentors),
    research: inOrder(fresh.research, research),
    chapters: [...chapters],
    ambience,
    expedition: expedition ? copyExpedition(expedition) : null,
    expeditionsCompleted: expeditionsCompleted ?? 0,
    format: 2,
    storyChoices: inOrder(fresh.storyChoices, storyChoices),
    orders: inOrder(fresh.orders, orders),
  };
}
