/*
 * Joins the rows of all cards into one catalogue, sorts the cards into albums of ten and offers a
 * lookup by id. Everything is built once when the module loads, and the albums and the lookup both
 * come from CARD_DEFS, so its order decides the order inside each album.
 */
import { CARDS_001_100 } from "./card-001-100-rows.ts";
import { CARDS_101_200 } from "./card-101-200-rows.ts";
import { CARDS_201_300 } from "./card-201-300-rows.ts";
import { CARDS_301_380 } from "./card-301-380-rows.ts";
import { ALBUM_LABELS } from "./card-albums.ts";
import type { CardDef, CardRarity } from "./card-def.ts";

export interface CardAlbum {
  id: string;
  label: string;
  /** Ten cards in the order of the catalogue. */
  cardIds: readonly string[];
}

export const CARD_RARITY: Readonly<Record<CardRarity, { label: string; color: string; glow: string }>> = {
  commune: { label: "Commune", color: "#9ca3af", glow: "rgba(156,163,175,0.3)" },
  rare: { label: "Rare", color: "#60a5fa", glow: "rgba(96,165,250,0.45)" },
  epique: { label: "Épique", color: "#f59e0b", glow: "rgba(245,158,11,0.5)" },
  legendaire: { label: "Légendaire", color: "#a855f7", glow: "rgba(168,85,247,0.65)" },
  special: { label: "Spéciale", color: "#fbbf24", glow: "rgba(251,191,36,0.75)" },
};

/** All lists of cards use this order. It follows the numbers, except between "35" and "50". */
export const CARD_DEFS: readonly CardDef[] = [
  ...CARDS_001_100,
  ...CARDS_101_200,
  ...CARDS_201_300,
  ...CARDS_301_380,
].map(([id, name, rarity, family, lore]) => ({ id, name, rarity, family, lore }));

/**
 * The id of an album holds the number of its first card: the fourth label gets "album_31".
 */
const albums = ALBUM_LABELS.map((label, album) => ({ id: `album_${10 * album + 1}`, label, cardIds: [] as string[] }));
// Card "35" gives ceil(3.5) − 1 = 3, the fourth album. "s01" gives NaN, which finds no album, so
// the trophy is left out.
for (const { id } of CARD_DEFS) albums[Math.ceil(Number(id) / 10) - 1]?.cardIds.push(id);
export const CARD_ALBUM_DEFS: readonly CardAlbum[] = albums;

const byId = new Map(CARD_DEFS.map((card) => [card.id, card]));

/** Ids are compared exactly: neither "7" nor "007" is card "07". */
export const getCardDef = (id: string): CardDef | null => byId.get(id) ?? null;
