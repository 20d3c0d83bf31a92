import { getUiLanguage } from "./localisation.ts";
import { withMinus } from "./minus.ts";

/** With the decimal mark of the player's language. */
const marked = (text: string): string => (["fr", "es"].includes(getUiLanguage()) ? text.replace(".", ",") : text);

/** An expected answer, as the player would write it. */
export const formatReponse = (value: unknown): string =>
  withMinus(typeof value === "number" && !Number.isInteger(value) ? marked(String(value)) : String(value));

/** For prices: "12,50". */
export const withHundredths = (value: number): string => marked(value.toFixed(2));

/** For clocks and means: "30,0" too, so that the number keeps its width. */
export const withTenths = (value: number): string => marked(value.toFixed(1));
