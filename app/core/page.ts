/**
 * What the areas above offer to the files below them; each area adds its own functions here:
 *
 *     declare module "./page.ts" { interface Page { choisirStyle: typeof choisirStyle } }
 *     page.choisirStyle = choisirStyle;
 *
 * Downwards you import, upwards you ask `page.choisirStyle?.(…)`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the areas fill it by declaration merging
export interface Page {}

export const page: Partial<Page> = {};
