import { getUiLanguage } from "./localisation.ts";
import { withMinus } from "./minus.ts";

/** Writes the decimal mark of the player's language. */
const marked = (text: string): string => (["fr", "es"].includes(getUiLanguage()) ? text.replace(".", ",") : text);

/** An expected answer as the player would write it. */
export const formatReponse = (value: unknown): string =>
  withMinus(typeof value === "number" && !Number.isInteger(value) ? marked(String(value)) : String(value));

/** For prices, such as "12,50". */
export const withHundredths = (value: number): string => marked(value.toFixed(2));

/** For clocks and averages. A zero is kept, as in "30,0", so that the number does not change its width. */
export const withTenths = (value: number): string => marked(value.toFixed(1));
