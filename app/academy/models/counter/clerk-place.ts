/**
 * The seller stands on a step behind the counter. In a lower or more distant place, the counter and its sign would hide
 * the face.
 */
export const CLERK_PLACE = [-0.35, 0.22, -2.76] as const;
