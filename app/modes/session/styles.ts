// How long a series is and how many mistakes it allows, by style.
import { STYLES } from "../../core/catalogue/tables.ts";

export interface SeriesRules {
  totalQuestions: number;
  /** 999: no limit. */
  lives: number;
  isCalm?: boolean;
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

/** As many questions or lives as anybody wants. */
export const NO_LIMIT = 999;

export function getSpecialModeStyleConfig(style: string): SeriesRules {
  const totalQuestions = Object.hasOwn(STYLES, style) ? STYLES[style]!.questions : 10;
  switch (style) {
    case "calme":
      return { totalQuestions: 10, lives: NO_LIMIT, isCalm: true };
    case "expert":
      return { totalQuestions: NO_LIMIT, lives: 1 };
    case "vies":
      return { totalQuestions, lives: 3 };
    case "contre_montre":
      return { totalQuestions: NO_LIMIT, lives: NO_LIMIT, isContreMontre: true };
    case "examen":
      return { totalQuestions, lives: NO_LIMIT, isExamen: true };
    default:
      return { totalQuestions, lives: NO_LIMIT };
  }
}
