/*
 * Defines which crests a school can have: a list of emblems, a list of colours, and a check that a
 * crest names one of each. Stored crests hold ids, while names, icons and colour values stay in
 * the lists. `identity` turns whatever it is given into a valid crest, so its callers need no case
 * for a missing one.
 */
import { frozenOnFirstUse, lookup } from "../rule-module.ts";
import { hasExactly, partOf } from "../values.ts";

/** Name parts and colours of a school's crest. */
export interface GuildIdentity {
  emblem: string;
  /**
   * The id of a guild colour, such as "teal", not its "#58b5ab" value.
   */
  color: string;
}

interface Emblem {
  readonly id: string;
  readonly name: string;
  readonly icon: string;
}

interface GuildColor {
  readonly id: string;
  readonly name: string;
  readonly color: string;
  /** `color` as a number, for the 3D scene. */
  readonly hex: number;
}

export const emblems = frozenOnFirstUse((): readonly Emblem[] => [
  { id: "star", name: "Étoile des savoirs", icon: "star" },
  { id: "book", name: "Livre des découvertes", icon: "book" },
  { id: "compass", name: "Compas des explorateurs", icon: "compass" },
  { id: "tree", name: "Arbre des connaissances", icon: "tree" },
  { id: "gear", name: "Rouage des inventeurs", icon: "settings" },
  { id: "moon", name: "Lune des chercheurs", icon: "moon" },
]);

/**
 * `hex` is derived from `color` so that the two cannot differ: "#58b5ab" loses its "#" and is read
 * in base 16, which gives 5813675.
 */
export const guildColors = frozenOnFirstUse((): readonly GuildColor[] =>
  [
    { id: "teal", name: "Turquoise", color: "#58b5ab" },
    { id: "gold", name: "Or lumineux", color: "#d6ad5a" },
    { id: "violet", name: "Violet astral", color: "#947ade" },
    { id: "coral", name: "Corail", color: "#df9684" },
    { id: "blue", name: "Bleu des explorateurs", color: "#6aa4d9" },
    { id: "emerald", name: "Vert émeraude", color: "#76ad89" },
  ].map((entry) => ({ ...entry, hex: Number.parseInt(entry.color.slice(1), 16) })),
);

export const validIdentity = (value: unknown): value is GuildIdentity =>
  hasExactly(value, ["emblem", "color"]) &&
  lookup(emblems)(value.emblem) !== undefined &&
  lookup(guildColors)(value.color) !== undefined;

/** Takes a school, its settings or a crest. Without a valid crest the result is the default one. */
export function identity(value: unknown): GuildIdentity {
  // Looks in the order school, settings, crest. The first one found decides: if it is invalid, the
  // default follows and the later places are not tried.
  const found = partOf(partOf(value, "management"), "identity") ?? partOf(value, "identity") ?? value;
  return validIdentity(found) ? { emblem: found.emblem, color: found.color } : { emblem: "star", color: "teal" };
}
