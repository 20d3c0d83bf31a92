// Pictures of inventions and guardians from their sprite sheet.

import type { UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { idsOf } from "../../rules/academy/values.ts";

/**
 * The sheet has four columns, and places count row by row from 0: place 11 is column 3, row 2.
 */
const cell = (place: number, icon: UiIconName): Markup =>
  html`<span class="academy-art" data-sheet="creations" aria-hidden="true"><img src="assets/academy/creations.png" alt="" data-fallback-icon="${icon}" style="--column:${place % 4};--row:${Math.floor(place / 4)}"></span>`;

/** The picture of a recipe or an assembly. */
export const creationArt = (id: string): Markup => {
  const { RECIPES, ASSEMBLIES } = AcademyRules.WORKSHOP;
  // Recipes come first, then assemblies, so their order must match the sheet. An id that is not
  // found gives -1, which is raised to the first picture.
  return cell(Math.max(0, idsOf([...RECIPES, ...ASSEMBLIES]).indexOf(id)), "sparkles");
};
export const schoolArt = (): Markup => cell(11, "school");
export const guardianArt = (id: string): Markup => cell(12 + idsOf(AcademyRules.BOSSES).indexOf(id), "shield");
