// What the player's record remembers of the first loop of the school's economy, among his tutorials.
export const COMMERCE_STEPS = ["craft", "school", "deposit", "sale", "reward"] as const;

export type CommerceStepId = (typeof COMMERCE_STEPS)[number];

/** Holds 1 for each step that was ever done. */
export const COMMERCE_PROGRESS = "academyCommerceProgress081";
/** 1: the player has hidden the guide. */
export const COMMERCE_SKIPPED = "academyCommerce081";
