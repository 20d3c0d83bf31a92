/**
 * Accepts any name and leaves the fields `unknown`, so a reader must narrow each value before
 * using it.
 */
export type CompetitionReplies = Record<string, Record<string, unknown>>;
