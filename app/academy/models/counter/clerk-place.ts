/** On a step behind the counter: lower or further back, counter and sign would hide the face. */
export const CLERK_PLACE = [-0.35, 0.22, -2.76] as const;
