import type { Operation } from "./catalogue/tables.ts";

/**
 * A generated question. Its French text must not change: translations and stored results find the question by its exact
 * wording.
 */
export interface Question {
  texte: string;
  reponse: number;
  /** Trusted markup made by a generator, shown instead of the text. */
  html?: string;
  /** The denominator when the answer is written as "?/d". */
  fracDen?: number | null;
  accept?: string[] | null;
  _decimal?: boolean;
  special?: "boss" | "miroir" | "bonus" | "piege" | "loot" | "story";
  specialLabel?: string;
  specialHint?: string;
  _lootId?: PowerupId;
  bonusMultiplier?: number;
  operation?: Operation | null;
  niveau?: string;
}

export type PowerupId = "timeBonus" | "shield" | "reveal";

/** An answered question. */
export interface AnswerResult {
  num: number;
  question: string;
  questionHtml: string;
  operation: string;
  reponseFracDen: number | null;
  reponseAccept: string[] | null;
  isDecimal: boolean;
  reponseCorrecte: number;
  reponseJoueur: number | string | null;
  correct: boolean;
  temps: number;
  points: number;
  timeout: boolean;
  combo: number;
  multiplier: number;
  questionMode: string;
  miroirBonus: number;
  bossBonus: number;
}
