import type { CardDef, CardRarity } from "./card-def.ts";
import { INSTRUMENTS, SCHOLARS } from "./card-pictures.ts";

export type { CardDef, CardFamily, CardRarity } from "./card-def.ts";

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

/** The cards of the places 35 to 50, where the catalogue does not follow the numbers. */
const SHUFFLED = "37 38 39 40 36 35 41 43 45 47 49 42 46 48 44 50".split(" ");

/** The special card has no number and comes last. */
function placeOf({ id }: CardDef): number {
  const shuffled = SHUFFLED.indexOf(id);
  return shuffled >= 0 ? 35 + shuffled : Number(id) || Number.MAX_SAFE_INTEGER;
}

export const inCatalogueOrder = (cards: readonly CardDef[]): CardDef[] =>
  [...cards].sort((a, b) => placeOf(a) - placeOf(b));

const ALBUM_LABELS: readonly string[] = [
  ...["Premiers mystères", "Gardiens du savoir", "Légendes du calcul", "Voyages mathématiques"],
  ...["Défis et découvertes", "Machines à calculer", "Jeux et casse-tête", "Constantes célèbres"],
  ...["Les chiffres", "Formes géométriques", "Paroles de mathématiciens", "Concepts en images"],
  // Ten cards about one person, then ten about one machine, in the order of their pictures.
  ...[...SCHOLARS["scholars-a"], ...SCHOLARS["scholars-b"]].slice(0, 19),
  ...Array.from({ length: 7 }, (_, machine) => INSTRUMENTS[machine]!),
];

export const albumsOf = (cards: readonly CardDef[]): CardAlbum[] =>
  ALBUM_LABELS.map((label, album) => {
    const first = 10 * album + 1;
    const isInside = ({ id }: CardDef) => Number(id) >= first && Number(id) < first + 10;
    return { id: `album_${first}`, label, cardIds: cards.filter(isInside).map(({ id }) => id) };
  });

export const CARD_DEFS: readonly CardDef[] = inCatalogueOrder([]);
export const CARD_ALBUM_DEFS: readonly CardAlbum[] = albumsOf(CARD_DEFS);

const byId = new Map(CARD_DEFS.map((card) => [card.id, card]));

/** Ids are compared as written: neither "7" nor "007" is card "07". */
export const getCardDef = (id: string): CardDef | null => byId.get(id) ?? null;
