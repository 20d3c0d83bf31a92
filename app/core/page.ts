/**
 * Functions that a file calls although it cannot import them, because they belong to a higher area, would close a circle or load
 * with a later script: `page.choisirStyle?.(…)`. The caller's area declares them in its `neighbours.ts`, their own file offers
 * them:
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

type Opens = (...values: unknown[]) => Promise<unknown>;

/** Functions whose result no caller uses, so that their screen may open later. */
export type AwaitableScreen = { [Name in keyof Page]: Opens extends Page[Name] ? Name : never }[keyof Page];

/**
 * For screens in a script that loads after the home screen. They can be opened from the start: `later.ts` then waits for the
 * script.
 */
export const offerScreens = (screens: Partial<Pick<Page, AwaitableScreen>>): void => offer(screens);
