// The catalogue of badges speaks French. Each text stands once, beside its translations.
import { fillText, type UiValues } from "../core/language/localisation.ts";
import type { UiTextRow } from "../core/language/text-pack.ts";

/** The French name and goal of a row. */
export function frenchOf(rows: readonly UiTextRow[]) {
  const texts = new Map(rows.map(([key, french]) => [key, french]));
  return (row: string, values: UiValues = {}): { nom: string; desc: string } => ({
    nom: fillText(texts.get(`${row}.name`) ?? "", values, "fr"),
    desc: fillText(texts.get(`${row}.desc`)!, values, "fr"),
  });
}
