import { cardCatalogueRows } from "./card-catalogue-rows.ts";

let byFrench: ReadonlyMap<string, readonly [en: string, es: string, zh: string]> | undefined;

/** English, Spanish and Chinese; undefined for a text that stays French. */
export function catalogueTranslations(french: string) {
  byFrench ??= new Map(cardCatalogueRows().map(([text, ...others]) => [text, others]));
  return byFrench.get(french);
}
