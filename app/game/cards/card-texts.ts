// Registers the translated names of cards, albums and rarities. The French names come from the catalogues.
import { registerOnFirstUse } from "../../core/language/localisation.ts";
import { registerRows, type UiTextRow } from "../../core/language/text-pack.ts";
import { catalogueTranslations } from "../../texts/card-catalogue.ts";
import { BADGE_GROUPS } from "../rewards/badge-catalog.ts";
import { CARD_ALBUM_DEFS, CARD_RARITY } from "./card-catalog.ts";
import { DIAGRAM_LABELS, INSTRUMENTS, SCHOLARS } from "./card-pictures.ts";

/**
 * Pairs of a key and its French name. In SCHOLARS an empty name marks a cell without a portrait:
 * it gives no pair, but the cell number comes from the whole list, so the names after a gap keep
 * their numbers.
 */
export const CATALOGUE_NAMES: readonly (readonly [key: string, french: string])[] = [
  ...Object.entries(CARD_RARITY).map(([id, { label }]) => [`rarity.${id}`, label] as const),
  ...CARD_ALBUM_DEFS.map(({ id, label }) => [`album.name.${id}`, label] as const),
  ...Object.entries(DIAGRAM_LABELS).map(([key, label]) => [`art.diagram.${key}`, label] as const),
  ...Object.entries(INSTRUMENTS).map(([cell, label]) => [`art.instrument.${cell}`, label] as const),
  ...Object.entries(SCHOLARS).flatMap(([sheet, names]) =>
    names.flatMap((name, cell) => (name ? [[`art.${sheet}.${cell}`, name] as const] : [])),
  ),
  ...BADGE_GROUPS.flatMap(({ id, label, desc }) => [
    [`badge.group.${id}.name`, label] as const,
    [`badge.group.${id}.desc`, desc] as const,
  ]),
];

registerOnFirstUse("cards", () => {
  // A row is the key, the French name and then the translations, in that order. A name without
  // translations gives an empty list, which flatMap drops, so no row with gaps is registered.
  const rows = CATALOGUE_NAMES.flatMap(([key, french]): UiTextRow[] => {
    const translations = catalogueTranslations(french);
    return translations ? [[key, french, ...translations]] : [];
  });
  // Registered under "cards", the same prefix that cardUiText puts before its keys.
  registerRows("cards", rows);
});
