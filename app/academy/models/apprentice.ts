/*
 * Turns a loose set of options into a jointed figure that can be animated. The options are first
 * reduced to known values, then each limb, the head and the body is modelled in its own clay,
 * which gives six meshes that can turn separately. The limbs and the head hang from the body, and
 * an outer group carries the apprentice's proportions. The returned animate function hands the rig
 * to pose, so the geometry is built once and only the groups move afterwards.
 */
import { Group } from "three";
import { isCount } from "../../core/record/record-shapes.ts";
import { partOf } from "../../rules/academy/values.ts";
import { type Clay, createClay } from "./clay.ts";
import { type EarnedAccessory, modelBaggage, modelCosmetics, modelEarned, modelRank, modelTorso } from "./clothes.ts";
import { type Movement, pose, type Rig } from "./gestures.ts";
import { modelHandItem } from "./hand-items.ts";
import { modelHead } from "./head.ts";
import { COLORS } from "./palettes.ts";
import { type Appearance, appearanceFor, cosmeticSettings } from "./settings.ts";
import type { Vec } from "./shapes.ts";

export interface ApprenticeOptions {
  /** Index of the appearance; after the eighth, the first one comes again. */
  index?: number;
  specialty?: string;
  /**
   * Typed as unknown because cosmeticSettings turns it into usable settings.
   */
  cosmetics?: unknown;
  staffRole?: string;
  /**
   * Also limits the earned accessory, whose tier is checked against this rank.
   */
  mentorRank?: number;
  /** The accessory that the apprentice has earned. */
  earnedAccessory?: { kind: string; tier: number } | null;
  /**
   * Matters only for an accessory of tier 3, together with storyChoice.
   */
  storyComplete?: boolean;
  storyChoice?: string;
}

export interface Apprentice {
  group: Group;
  rig: Rig;
  animate: (seconds: number, movement?: Movement) => void;
}

const DUTIES = ["prep", "craft", "presentation"];
const ACCESSORIES = ["pouch", "starglass", "ruler", "toolbelt"];
/**
 * Keyed by the outfit in the cosmetics. An outfit without an entry leaves the apprentice's own
 * colours.
 */
const UNIFORMS: Record<string, Pick<Appearance, "outfitColor" | "trimColor">> = {
  "astral-uniform": { outfitColor: 0x7566bf, trimColor: 0xe5c675 },
  "botanist-uniform": { outfitColor: 0x428969, trimColor: 0xb9d398 },
};

/**
 * Returns null unless the kind is known and the tier is a count that fits the rank. Tier 0 means
 * no accessory.
 */
function earnedAccessory(options: ApprenticeOptions, rank: number): EarnedAccessory | null {
  const [kind, tier] = [partOf(options.earnedAccessory, "kind"), partOf(options.earnedAccessory, "tier")];
  if (!ACCESSORIES.includes(kind as string) || !isCount(tier, rank) || tier === 0) return null;
  // Tier 3 needs a completed story that ended in "explore" or "share". Tiers 1 and 2 don't look at
  // the story.
  const isTold = options.storyComplete === true && ["explore", "share"].includes(options.storyChoice ?? "");
  return tier < 3 || isTold ? ({ kind, tier } as EarnedAccessory) : null;
}

/** A group that rotates around its joint. */
function limb(joint: Vec, model: (clay: Clay) => void): Group {
  const clay = createClay();
  model(clay);
  const group = new Group();
  group.position.set(...joint);
  group.add(clay.mesh());
  return group;
}

/**
 * Modelled downwards from the hip. The joint is at 0.3 and the sole ends at -0.29 - 0.01 = -0.3,
 * so the foot stands exactly on the floor.
 */
function modelLeg(clay: Clay, { trouserColor }: Appearance): void {
  clay.cylinder([0.057, 0.06, 0.19], trouserColor, [0, -0.095, 0]);
  clay.box([0.135, 0.11, 0.22], COLORS.woodDark, [0, -0.235, 0.035], { bevel: 0.022 });
  clay.box([0.14, 0.02, 0.225], 0x342f2a, [0, -0.29, 0.035], { bevel: 0.004 });
}

/**
 * Hangs from the shoulder at the origin, so that turning the group swings the whole arm. The cuff
 * hides the seam between sleeve and hand.
 */
function modelArm(clay: Clay, { outfit, outfitColor, trimColor, skin }: Appearance): void {
  const sleeve = outfit === "vest" ? COLORS.parchment : outfitColor;
  clay.ball(0.071, sleeve, [0, 0, 0]);
  clay.cylinder([0.071, 0.06, 0.22], sleeve, [0, -0.1, 0]);
  clay.cylinder([0.066, 0.066, 0.035], trimColor, [0, -0.2, 0]);
  clay.ball(0.062, skin, [0, -0.255, 0]);
}

export function createApprentice(options: ApprenticeOptions = {}): Apprentice {
  // A missing, negative or non-numeric index becomes 0, and 2.7 becomes 2.
  const index = Math.max(0, Math.floor(Number(options.index) || 0));
  const cosmetics = cosmeticSettings(options.cosmetics);
  // The uniform is spread last so that its two colours win. This must come before the limbs are
  // built, since they take their colours from look.
  const look: Appearance = { ...appearanceFor(index, options.specialty), ...UNIFORMS[cosmetics.outfit] };
  // An unknown duty becomes an empty string, which is then passed to modelHandItem and stored in
  // userData.
  const duty = DUTIES.find((id) => id === options.staffRole) ?? "";
  const rank = isCount(options.mentorRank, 3) ? options.mentorRank : 0;
  const earned = earnedAccessory(options, rank);

  const rig: Rig = {
    leftLeg: limb([-0.095, 0.3, 0], (clay) => modelLeg(clay, look)),
    rightLeg: limb([0.095, 0.3, 0], (clay) => modelLeg(clay, look)),
    leftArm: limb([-0.225, 0.68, 0], (clay) => modelArm(clay, look)),
    rightArm: limb([0.225, 0.68, 0], (clay) => {
      modelArm(clay, look);
      // This is the centre of the hand in modelArm. The item goes into the same clay, so it swings
      // with the arm.
      clay.within([0, -0.255, 0], {}, () => modelHandItem(clay, duty, look));
    }),
    head: limb([0, 0.94, 0.025], (clay) => modelHead(clay, index, look)),
    body: limb([0, 0, 0], (clay) => {
      modelTorso(clay, look);
      modelBaggage(clay, look);
      modelRank(clay, rank);
      modelCosmetics(clay, cosmetics);
      if (earned) modelEarned(clay, earned, look);
    }),
  };
  // The joints are given in the body's coordinates. Moving or leaning the body therefore carries
  // the limbs and the head along.
  rig.body.add(rig.leftLeg, rig.rightLeg, rig.leftArm, rig.rightArm, rig.head);

  const group = new Group();
  group.name = `academy-apprentice-${index}`;
  // The scale sits on the outer group, apart from the groups that pose receives in the rig.
  group.scale.set(look.widthScale, look.heightScale, look.widthScale);
  group.add(rig.body);
  group.userData = {
    apprentice: true,
    appearance: look,
    cosmetics,
    staffRole: duty,
    mentorRank: rank,
    livingAccessory: earned,
    personalityId: look.id,
  };
  const animate: Apprentice["animate"] = (seconds, movement = {}) => pose(rig, index, seconds, movement);
  // Gives the figure its starting pose, so it looks right even if it is never animated.
  animate(0);
  return { group, rig, animate };
}
