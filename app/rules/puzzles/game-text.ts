import { fillText, type UiValues, uiT } from "../../core/language/localisation.ts";

/** A text of the puzzles in the player's language; the French one stands in where no translation is loaded. */
export function gameText(key: string, french: string, values: UiValues = {}): string {
  const name = `games.${key}`;
  const text = uiT(name, values);
  return text === name ? fillText(french, values, "fr") : text;
}
