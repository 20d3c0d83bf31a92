// The player's cards, and the cards drawn from chests. They are drawn into the record that is being saved, so that the chest,
// its cards and the number of the day are stored together.

import type { ChestTier } from "../../core/catalogue/chest-tables.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import { isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { isStorageRecord, recordOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import type { SentCard } from "../../rules/card-merge.ts";
import { CARD_DEFS } from "./card-catalog.ts";
import type { CardDef, CardRarity } from "./card-def.ts";

/** `profile.cards` in the player's record. It is synchronised as a whole. */
export interface CardState {
  /** The number of copies by card id. It can be 0 after the last copy was given away. */
  collection: Record<string, number>;
  /** The date on which the first copy of each card was received. */
  acquiredAt: Record<string, string>;
  /** Exchange codes received on this device, oldest first. */
  usedCodes: string[];
  /** Cards given away, oldest first. */
  sentTransfers: SentCard[];
  /** The number of cards drawn from chests on a UTC day. */
  dailyQuota?: { date: string; count: number };
}

/** `isNew` is true if the player had no copy before. */
export type DrawnCard = CardDef & { isNew: boolean };

/** The player who earned a reward. Stored at that moment, and compared before anything is given or shown later. */
export type RewardOwner = Pick<Owner, "playerId"> & Partial<Owner>;

export const CHEST_CARD_COUNT: Readonly<Record<ChestTier, number>> = { bronze: 1, silver: 2, gold: 3 };
export const DAILY_CARD_LIMIT = 5;

/** In per cent. Special cards are never in a chest. */
const CHEST_RARITY_WEIGHTS: Readonly<Record<ChestTier, Readonly<Partial<Record<CardRarity, number>>>>> = {
  bronze: { commune: 85, rare: 13, epique: 2, legendaire: 0 },
  silver: { commune: 60, rare: 30, epique: 9, legendaire: 1 },
  gold: { commune: 35, rare: 40, epique: 20, legendaire: 5 },
};

// ------------------------------------------------------------------ reading

/** Repairs the cards in the record without copying it. */
function ensureCardState(data: SavedData = loadData()): SavedData {
  if (!isStorageRecord(data.profile)) data.profile = {} as SavedData["profile"];
  const stored = recordOf(data.profile.cards);
  for (const map of ["collection", "acquiredAt"]) if (!isStorageRecord(stored[map])) stored[map] = {};
  for (const list of ["usedCodes", "sentTransfers"]) if (!Array.isArray(stored[list])) stored[list] = [];
  data.profile.cards = stored;
  return data;
}

const stateOf = (data: SavedData) => ensureCardState(data).profile.cards as CardState;

const countOr0 = (value: unknown): number => {
  const count = Number(value);
  return Number.isSafeInteger(count) && count > 0 ? count : 0;
};

export const getCardsState = (data: SavedData = loadData()): CardState => stateOf(data);

export const cardCountInState = ({ collection }: CardState, cardId: string): number =>
  Object.hasOwn(collection, cardId) ? countOr0(collection[cardId]) : 0;

export const getCardCount = (cardId: string): number => cardCountInState(getCardsState(), cardId);

const dropsToday = ({ dailyQuota }: CardState) => (dailyQuota?.date === getTodayKey() ? countOr0(dailyQuota.count) : 0);

const getDropsToday = (): number => dropsToday(getCardsState());
export const getQuotaRemaining = (): number => Math.max(DAILY_CARD_LIMIT - getDropsToday(), 0);

// ------------------------------------------------------------------ writing one thing

function change(edit: (state: CardState) => void): void {
  const data = loadData();
  edit(stateOf(data));
  saveData(data);
}

/** Changes a state that the caller saves. The date of the first copy stays, also if the card was given away in between. */
export function putCard(state: CardState, cardId: string, now: string): void {
  const before = cardCountInState(state, cardId);
  state.collection[cardId] = before + 1;
  if (before === 0) state.acquiredAt[cardId] ||= now;
}

/** Returns the number of copies that the player owns. It has not changed if saving failed. */
export function addCardToCollection(cardId: string): number {
  change((state) => putCard(state, cardId, new Date().toISOString()));
  return getCardCount(cardId);
}

function countDrops(state: CardState, cards: number): void {
  state.dailyQuota = { date: getTodayKey(), count: dropsToday(state) + cards };
}

// ------------------------------------------------------------------ cards of a chest

export function tirerRarete(tier: ChestTier): CardRarity {
  const weights = CHEST_RARITY_WEIGHTS[tier] ?? CHEST_RARITY_WEIGHTS.bronze;
  let chance = Math.random() * 100;
  for (const [rarity, weight] of Object.entries(weights)) {
    if (chance < weight) return rarity as CardRarity;
    chance -= weight;
  }
  return "commune";
}

function tirerCarteDeRarete(rarity: CardRarity): CardDef | null {
  const cards = CARD_DEFS.filter((card) => card.rarity === rarity);
  return cards[Math.floor(Math.random() * cards.length)] ?? null;
}

/** Draws the cards of a chest into the record, which the caller saves. */
export function prepareChestCardsReward(data: SavedData, tier: ChestTier): DrawnCard[] {
  if (!isStorageRecord(data) || !Object.hasOwn(CHEST_CARD_COUNT, tier)) return [];
  const state = stateOf(data);
  const slots = Math.min(CHEST_CARD_COUNT[tier], DAILY_CARD_LIMIT - dropsToday(state));
  const now = new Date().toISOString();
  const drawn: DrawnCard[] = [];
  for (let slot = 0; slot < slots; slot++) {
    const card = tirerCarteDeRarete(tirerRarete(tier));
    if (!card) continue;
    drawn.push({ ...card, isNew: cardCountInState(state, card.id) === 0 });
    putCard(state, card.id, now);
  }
  if (drawn.length) countDrops(state, drawn.length);
  return drawn;
}

/**
 * For a chest that was stored without cards: draws and saves them. `storageFailed` distinguishes a failed save from an empty
 * draw.
 */
export function tirerCartesCoffre(tier: ChestTier): DrawnCard[] & { storageFailed?: true } {
  const data = loadData();
  const drawn = prepareChestCardsReward(data, tier);
  return !drawn.length || saveData(data) ? drawn : Object.assign([], { storageFailed: true as const });
}

/** A reward without an owner belongs to nobody. */
export const cardRewardOwnerMatches = (owner: RewardOwner | null | undefined, data?: Readonly<SavedData>): boolean =>
  Boolean(owner?.playerId) && isCurrentOwner(owner!, data);
