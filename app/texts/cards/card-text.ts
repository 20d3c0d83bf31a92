/**
 * Fixes the column order of card texts and card questions.
 */
export type CardText = readonly [id: string, name: string, lore: string];
export type CardQuestionText = readonly [id: string, prompt: string, right: string, wrong: string, wrong2: string];
