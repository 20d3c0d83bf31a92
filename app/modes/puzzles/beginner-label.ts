import { keyedText } from "../../core/language/text-pack.ts";

/**
 * A key of its own, because "Initiation" is also the name of the first lessons, which other languages translate differently.
 */
export const beginnerLabel = (): string => keyedText("puzzles.beginner", "Initiation");
