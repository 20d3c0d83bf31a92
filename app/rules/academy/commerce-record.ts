// Steps of the guide to the school's economy. The player's record keeps them among the tutorials.
export const COMMERCE_STEPS = ["craft", "school", "deposit", "sale", "reward"] as const;

export type CommerceStepId = (typeof COMMERCE_STEPS)[number];

/** Key of a map that holds 1 for each step done. */
export const COMMERCE_PROGRESS = "academyCommerceProgress081";
/** Key that holds 1 once the player has hidden the guide. */
export const COMMERCE_SKIPPED = "academyCommerce081";
