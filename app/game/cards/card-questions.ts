// One question about each card. The card itself contains the answer. The player can neither win nor lose anything.
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { getCardDef } from "./card-catalog.ts";
import type { CardDef } from "./card-def.ts";
import { CARD_QUESTION_ROWS } from "./card-question-rows.ts";
import { cardCountInState, getCardsState } from "./card-state.ts";

export interface CardLearningQuestion {
  readonly prompt: string;
  /** Three answers, in the same order for all players. */
  readonly choices: readonly string[];
  /** The position of the right answer. */
  readonly answer: number;
  /** The text of the card. */
  readonly explanation: string;
}

/**
 * Distributes the right answers over all positions. The result must not change, because translations are stored by position.
 */
const answerPosition = (cardId: string): number =>
  [...cardId].reduce((hash, character) => hash * 31 + character.charCodeAt(0), 0) % 3;

function buildQuestions(): ReadonlyMap<string, CardLearningQuestion> {
  const questions = new Map<string, CardLearningQuestion>();
  for (const [cardId, prompt, ...answers] of CARD_QUESTION_ROWS) {
    const card = getCardDef(cardId);
    if (!card) throw new Error(`Carte absente pour la miniquestion ${cardId}`);
    if (questions.has(cardId)) throw new Error(`Miniquestion dupliquée pour ${cardId}`);
    const answer = answerPosition(cardId);
    const choices = Object.freeze(answers.map((_, position) => answers[(position - answer + 3) % 3]!));
    questions.set(cardId, Object.freeze({ prompt, choices, answer, explanation: card.lore }));
  }
  return questions;
}

export const CARD_LEARNING_QUESTIONS = buildQuestions();

export const getCardLearningQuestion = (cardId: string): CardLearningQuestion | null =>
  CARD_LEARNING_QUESTIONS.get(cardId) ?? null;

/** Null if the player does not own the card or the card has no question. */
export function getOwnedCardLearningDefinition(
  cardId: string,
  data?: SavedData,
): { card: CardDef; question: CardLearningQuestion } | null {
  const card = getCardDef(cardId);
  const question = getCardLearningQuestion(cardId);
  return card && question && cardCountInState(getCardsState(data), cardId) > 0 ? { card, question } : null;
}
