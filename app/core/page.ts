/**
 * What the areas above offer to the files below them. Downwards you import, upwards you ask `page.choisirStyle?.(…)`.
 * The files below say what they ask for, in a `neighbours.ts` of their area, and the owner offers it:
 *
 *     declare module "./page.ts" { interface Page { choisirStyle: (style: string) => boolean } }
 *     offer({ choisirStyle });
 */
// biome-ignore lint/suspicious/noEmptyInterface: the areas fill it by declaration merging
export interface Page {}

export const page: Partial<Page> = {};

export function offer(functions: Partial<Page>): void {
  Object.assign(page, functions);
}
