/*
 * Supplies refusals as rows in French, English, Spanish and Chinese, in this order.
 */
import type { Translations } from "../../core/language/text-pack.ts";

export const refusalRows = (): readonly Translations[] => [
  ["Méthode non autorisée.", "This method is not allowed.", "Método no permitido.", "不支持这种方法。"],
];
