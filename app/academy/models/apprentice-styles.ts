// The appearance of each apprentice. All have different outlines, also from behind.
import { frozenOnFirstUse } from "../../rules/academy/rule-module.ts";

/**
 * Each of these eight styles belongs to exactly one apprentice in the list below, which helps to
 * tell the heads apart.
 */
export type HairStyle = "curls" | "puff" | "braid" | "ponytail" | "short" | "buns" | "bob" | "twin-braids";
/**
 * Decides the shape of the torso in modelTorso. A vest also changes the sleeves, which modelArm
 * then makes in parchment, and a robe adds a cape. Each outfit is worn by two apprentices.
 */
type Outfit = "tunic" | "vest" | "jacket" | "robe";
/**
 * modelBaggage draws the parts worn on the body. It has no branch for "wizard-hat" and "goggles",
 * and for "glasses" it adds just a strip on the back.
 */
type Accessory = "satchel" | "glasses" | "scroll" | "scarf" | "wizard-hat" | "goggles" | "backpack" | "star-pin";

/**
 * Colours are numbers in the form 0xRRGGBB.
 */
export interface ApprenticeStyle {
  /** Id of the apprentice in the rules. */
  readonly id: string;
  /**
   * Used for the neck and the hands as well, so these match each other.
   */
  readonly skin: number;
  readonly hairStyle: HairStyle;
  readonly hairColor: number;
  /**
   * A uniform from the cosmetics replaces this colour and trimColor in createApprentice; the other
   * colours stay.
   */
  readonly outfitColor: number;
  /**
   * Colours the cuffs, the collar and parts of the baggage, and an earned accessory of tier 1.
   */
  readonly trimColor: number;
  readonly trouserColor: number;
  readonly outfit: Outfit;
  readonly accessory: Accessory;
  /**
   * Scales the finished figure from the floor up, so the feet stay at height 0. The values here
   * lie between 0.94 and 1.04.
   */
  readonly heightScale: number;
  /**
   * Applies to width and depth alike, which keeps the figure's round parts round when seen from
   * above.
   */
  readonly widthScale: number;
  readonly eyeColor: number;
}

/**
 * The order counts, because an apprentice is also chosen by index. Adding, removing or moving an
 * entry changes who appears for a given index. The ids count too: modelRobe treats "elya"
 * differently from the other robe wearer.
 */
export const apprenticeStyles = frozenOnFirstUse((): readonly ApprenticeStyle[] => [
  {
    id: "rowan",
    skin: 0xf0bf96,
    hairStyle: "curls",
    hairColor: 0xa74c2c,
    outfitColor: 0x3e8668,
    trimColor: 0xe5bd68,
    trouserColor: 0x364d55,
    outfit: "tunic",
    accessory: "satchel",
    heightScale: 0.95,
    widthScale: 1.02,
    eyeColor: 0x3c5b45,
  },
  {
    id: "sora",
    skin: 0x75492f,
    hairStyle: "puff",
    hairColor: 0x302632,
    outfitColor: 0x407bb4,
    trimColor: 0xe5bc69,
    trouserColor: 0x283c58,
    outfit: "vest",
    accessory: "glasses",
    heightScale: 0.99,
    widthScale: 0.98,
    eyeColor: 0x3c2a25,
  },
  {
    id: "leonie",
    skin: 0xbb805c,
    hairStyle: "braid",
    hairColor: 0x302b32,
    outfitColor: 0xab4e5e,
    trimColor: 0xe4b76f,
    trouserColor: 0x48394e,
    outfit: "jacket",
    accessory: "scroll",
    heightScale: 1.04,
    widthScale: 0.96,
    eyeColor: 0x4a3427,
  },
  {
    id: "iris",
    skin: 0xf2cba6,
    hairStyle: "ponytail",
    hairColor: 0xd6a647,
    outfitColor: 0xc88038,
    trimColor: 0x64aaa2,
    trouserColor: 0x3b5661,
    outfit: "tunic",
    accessory: "scarf",
    heightScale: 0.97,
    widthScale: 0.97,
    eyeColor: 0x426b7d,
  },
  {
    id: "milo",
    skin: 0xd6a27c,
    hairStyle: "short",
    hairColor: 0xa7b5c1,
    outfitColor: 0x535f96,
    trimColor: 0xd8bc72,
    trouserColor: 0x343955,
    outfit: "robe",
    accessory: "wizard-hat",
    heightScale: 0.96,
    widthScale: 1,
    eyeColor: 0x445b62,
  },
  {
    id: "aya",
    skin: 0x976443,
    hairStyle: "buns",
    hairColor: 0x332937,
    outfitColor: 0x528e9e,
    trimColor: 0xe0a16e,
    trouserColor: 0x304c55,
    outfit: "jacket",
    accessory: "goggles",
    heightScale: 0.94,
    widthScale: 1.01,
    eyeColor: 0x4f3628,
  },
  {
    id: "noe",
    skin: 0xe4b28a,
    hairStyle: "bob",
    hairColor: 0x69422e,
    outfitColor: 0x74844d,
    trimColor: 0xd9bb75,
    trouserColor: 0x42513f,
    outfit: "vest",
    accessory: "backpack",
    heightScale: 1.02,
    widthScale: 0.99,
    eyeColor: 0x4b6155,
  },
  {
    id: "elya",
    skin: 0xbe8c73,
    hairStyle: "twin-braids",
    hairColor: 0x65506d,
    outfitColor: 0x925b9e,
    trimColor: 0xb7c780,
    trouserColor: 0x43455a,
    outfit: "robe",
    accessory: "star-pin",
    heightScale: 1,
    widthScale: 0.96,
    eyeColor: 0x3c4956,
  },
]);
