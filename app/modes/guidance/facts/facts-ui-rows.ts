/*
 * Supplies the one interface text that the fact dialog adds itself, the label of the fold that
 * hides the answer to a riddle.
 */
import type { Translations } from "../../../core/language/text-pack.ts";

/**
 * The texts stand in the order French, English, Spanish, Chinese, and riddle asks for the label by
 * its French text.
 */
export const factsRows = (): readonly Translations[] => [
  ["Voir la réponse", "See the answer", "Ver la respuesta", "看答案"],
];
