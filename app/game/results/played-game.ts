// Calculates once everything that the results page shows about the game.

import { state } from "../../core/game-state.ts";
import { withTenths } from "../../core/language/answer-text.ts";
import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import type { AnswerResult } from "../../core/question.ts";
import { type ActiveMode, getActiveMode } from "../../core/record/active-mode.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { isExamMode } from "../play/exam-rules.ts";
import type { GameEarnings } from "../progress/game-save.ts";

export interface PlayedGame {
  data: SavedData;
  record: GameRecord;
  right: number;
  total: number;
  /** The share of right answers in whole per cent. */
  pct: number;
  /** The average time per answer in seconds, formatted. */
  seconds: string;
  errors: readonly AnswerResult[];
  level: string;
  operation: string;
  style: string;
  mode: ActiveMode;
  exam: boolean;
  /** True for a revision of errors or a practice, which earn nothing. */
  revision: boolean;
  /** True for a practice with new questions. */
  adapted: boolean;
  isRecord: boolean;
  /** What the save has returned. Empty for a revision. */
  gains: Partial<GameEarnings>;
}

export function describePlayedGame(data: SavedData, record: GameRecord): PlayedGame {
  const { niveau, resultats } = state;
  const { correctes: right, total } = record;
  const revision = Boolean(state._retryMode);
  const practice = state._learningReviewPractice;
  return {
    data,
    record,
    right,
    total,
    pct: total ? Math.round((100 * right) / total) : 0,
    seconds: withTenths(total ? resultats.reduce((sum, { temps }) => sum + temps, 0) / total : 0),
    errors: resultats.filter(({ correct }) => !correct),
    level: getLevelLabel(niveau),
    operation: getOperationLabel(state.operation),
    style: getStyleLabel(state.style),
    mode: getActiveMode(data),
    exam: isExamMode(),
    revision,
    adapted: revision && Boolean(practice?.kind) && practice?.kind !== "errors",
    isRecord: !revision && isBestOfItsKind(data, record),
    gains: (!revision && state._earned) || {},
  };
}

/** The first game of its kind is a record, and so is one that equals the best. A game without points is none. */
function isBestOfItsKind({ records }: SavedData, { niveau, operation, style, score, date }: GameRecord): boolean {
  const best = records[`${niveau}_${operation}_${style}`];
  return score > 0 && best?.score === score && best.date === date;
}
