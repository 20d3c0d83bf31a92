// Pictures of rewards and buildings from their sprite sheet.

import type { UiIconName } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRewards } from "../../../rules/academy/classroom/rewards.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import { idsOf } from "../../../rules/academy/values.ts";

/**
 * Places run from 0 along rows of three: place 7 is column 1, row 2.
 */
const cell = (place: number, icon: UiIconName): Markup =>
  html`<span class="academy-art" data-sheet="counter" aria-hidden="true"><img src="assets/academy/counter.png" alt="" data-fallback-icon="${icon}" style="--column:${place % 3};--row:${Math.floor(place / 3)}"></span>`;

/**
 * The place is the reward's position in ITEMS, so changing that order changes the pictures.
 */
export const rewardArt = (id: string): Markup => cell(idsOf(AcademyRewards.ITEMS).indexOf(id), "award");

/**
 * Rewards have places 0 to 5, and counter upgrades 6 to 8. A seventh reward or a fourth counter
 * upgrade would show a picture of the next group.
 */
const FIRST = { counter: 6, monument: 9 } as const;
/** `number`: index of the upgrade, from 0. */
export const buildingArt = (kind: keyof MarketView["upgrades"], number: number): Markup =>
  cell(FIRST[kind] + number, kind === "counter" ? "school" : "sparkles");
