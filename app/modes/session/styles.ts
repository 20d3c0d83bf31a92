// The length of a series and its number of lives, depending on the style.
import { STYLES } from "../../core/catalogue/tables.ts";

export interface SeriesRules {
  /** Null means no limit. */
  totalQuestions: number | null;
  /** Null means no limit. */
  lives: number | null;
  isContreMontre?: boolean;
  isExamen?: boolean;
}

export const SERIES_STYLES: readonly string[] = [
  "calme",
  "normal",
  "endurant",
  "expert",
  "vies",
  "contre_montre",
  "examen",
];

const LIVES: Readonly<Record<string, number>> = { expert: 1, vies: 3 };

export const getSpecialModeStyleConfig = (style: string): SeriesRules => ({
  totalQuestions: Object.hasOwn(STYLES, style) ? STYLES[style]!.questions : 10,
  lives: Object.hasOwn(LIVES, style) ? LIVES[style]! : null,
  isContreMontre: style === "contre_montre",
  isExamen: style === "examen",
});
