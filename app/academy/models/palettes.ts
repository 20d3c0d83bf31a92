/*
 * Holds the shared colour tables and turns arbitrary values into keys for them. Colours are
 * numbers in the form 0xRRGGBB. A specialty that is not in the table falls back to potions, so
 * paletteOf finds a palette for any input. An ambience falls back to "classic", which has no
 * entry, so whoever looks it up must handle undefined. The tables are frozen because all models
 * read the same objects.
 */
import type { SpecialtyId } from "../../rules/academy/resources.ts";

/** Colours of the materials that all models share. */
export const COLORS = Object.freeze({
  wood: 0x91623e,
  woodLight: 0xb98654,
  woodDark: 0x593d2c,
  gold: 0xd4ab58,
  goldLight: 0xf3d48a,
  parchment: 0xf4e5bd,
  iron: 0x43585e,
  stone: 0xe6d3ad,
  stoneDark: 0xc4ab82,
  chalk: 0xe7eee0,
});

export interface Palette {
  readonly cloth: number;
  readonly accent: number;
  readonly glow: number;
}

/** By specialty. */
export const PALETTES: Readonly<Record<SpecialtyId, Palette>> = Object.freeze({
  potions: Object.freeze({ cloth: 0x7352a4, accent: 0xb98be8, glow: 0xa5e4d8 }),
  astronomy: Object.freeze({ cloth: 0x345a89, accent: 0x82a7d9, glow: 0x9fcee6 }),
  geometry: Object.freeze({ cloth: 0x257e7e, accent: 0x77c8b5, glow: 0xb9dfb4 }),
  inventions: Object.freeze({ cloth: 0x9a5738, accent: 0xe2a768, glow: 0x9dd2df }),
});

interface AmbiencePalette {
  readonly floor: number;
  readonly wall: number;
  readonly accent: number;
  readonly glass: number;
}

/** The classic ambience has no palette, so the room keeps its default colours. */
export const AMBIENCE_PALETTES: Readonly<Record<string, AmbiencePalette>> = Object.freeze({
  dawn: Object.freeze({ floor: 0xd9b494, wall: 0xfae8d4, accent: 0xe8ad76, glass: 0xf7dbab }),
  botanical: Object.freeze({ floor: 0xbaa47c, wall: 0xdcebd5, accent: 0x66a47c, glass: 0xb9ded0 }),
  astral: Object.freeze({ floor: 0x9fa9c4, wall: 0xe4e6f6, accent: 0x8b86c8, glass: 0xafc8ea }),
});

/**
 * Follows the order in which PALETTES lists its keys.
 */
export const SPECIALTIES = Object.freeze(Object.keys(PALETTES) as SpecialtyId[]);

/**
 * Looks at own keys only. With the "in" operator, inherited names such as "toString" would pass as
 * specialties.
 */
const isSpecialty = (value: unknown): value is SpecialtyId =>
  typeof value === "string" && Object.hasOwn(PALETTES, value);

export const specialtyOf = (value: unknown): SpecialtyId => (isSpecialty(value) ? value : "potions");
/**
 * Goes through specialtyOf first, so the lookup cannot miss: "alchemy" gives the palette of
 * potions.
 */
export const paletteOf = (specialty: unknown): Palette => PALETTES[specialtyOf(specialty)];
export const ambienceOf = (value: unknown): string =>
  typeof value === "string" && Object.hasOwn(AMBIENCE_PALETTES, value) ? value : "classic";
