import { keyedText } from "../../core/language/text-pack.ts";

/** First lessons are called "Initiation" too, and other languages have another word for those. */
export const beginnerLabel = (): string => keyedText("puzzles.beginner", "Initiation");
