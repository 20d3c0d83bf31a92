// Pictures from the academy's sprite sheets. An icon replaces a picture that could not be loaded.

import type { UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { VISITORS, type VisitorId } from "../../rules/academy/visitors.ts";

type Sheet = "items" | "furniture" | "visitors";
const COLUMNS: Readonly<Record<Sheet, number>> = { items: 3, furniture: 5, visitors: 4 };

const cell = (sheet: Sheet, place: number, icon: UiIconName): Markup => {
  const columns = COLUMNS[sheet];
  return html`<span class="academy-art" data-sheet="${sheet}" aria-hidden="true"><img src="assets/academy/${sheet}.png" alt="" data-fallback-icon="${icon}" style="--column:${place % columns};--row:${Math.floor(place / columns)}"></span>`;
};

/** Positions in the sheet "items", which begins with the four pieces of furniture. */
export const ART = { knowledge: 4, wood: 5, crystal: 6, specialties: 7, school: 11 } as const;

export const academyArt = (place: number): Markup => cell("items", place, place < 4 ? "hammer" : "sparkles");

const EQUIPMENT = ["desks", "board", "library", "decor", "teacherDesk"];
/** A piece of furniture or the teacher's desk at this level. */
export const furnitureArt = (id: string, level: number): Markup =>
  cell("furniture", 5 * level + Math.max(0, EQUIPMENT.indexOf(id)), "hammer");

export const visitorArt = (id: VisitorId): Markup => cell("visitors", Object.keys(VISITORS).indexOf(id), "profile");
export const compassArt = (): Markup => cell("visitors", 6, "compass");
export const greenhouseArt = (): Markup => cell("visitors", 7, "leaf");
/** The full figure of an apprentice. */
export const pupilArt = (id: string): Markup =>
  cell("visitors", 8 + (AcademyRules.apprentice(id)?.index ?? 0), "profile");
