// Shared parts of the counter's sections.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { isCount } from "../../../core/record/record-shapes.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { MarketView } from "../../../rules/academy/school/market-view.ts";
import { idsOf } from "../../../rules/academy/values.ts";
import { roomState } from "../../room/room-state.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import { isSchoolBusy } from "../school-state.ts";

/** Missing or invalid numbers from another version of the service count as 0. */
export const academyMarketCount = (value: unknown): number => (isCount(value) ? value : 0);

export function academyMarketRecipeName(id: string): string {
  const recipe = AcademyRules.WORKSHOP.RECIPES.find((known) => known.id === id);
  return recipe ? academyText(recipe.name) : runtimeUi("Création inconnue");
}

type Order = NonNullable<MarketView["nextOrder"]>;

interface Need {
  id: string;
  count: number;
  /** Quantity in the reserve, at most the requested one. */
  there: number;
}

/** The requirements of the order, without recipes that this version does not know. */
export const needsOf = ({ requirements }: Order, { stock }: MarketView): Need[] =>
  Object.entries(requirements)
    .map(([id, count]) => ({ id, count: academyMarketCount(count), there: academyMarketCount(stock[id]) }))
    .filter(({ id, count }) => count > 0 && idsOf(AcademyRules.WORKSHOP.RECIPES).includes(id))
    .map(({ id, count, there }) => ({ id, count, there: Math.min(there, count) }));

/**
 * Whether trading is blocked. An unsaved placement of furniture also blocks it, since the next reply would discard the
 * placement.
 */
export const isMarketBusy = (session: AcademySession): boolean =>
  isSchoolBusy(session) || roomState(session).draft !== null;

export const gains = (...gained: readonly Fragment[]): Markup =>
  html`<ul class="market-gains">${gained.map((gain) => html`<li>${gain}</li>`)}</ul>`;

export const coins = (text: string): Markup => html`${renderUiIcon("coin")}${text}`;
export const fame = (text: string): Markup => html`${renderUiIcon("star")}${text}`;

interface Progress {
  label: string;
  value: number;
  most: number;
  /** Shows strokes instead of a bar. */
  strokes?: boolean;
}

export function marketProgress({ label, value, most, strokes = false }: Progress): Markup {
  const all = Math.max(most, 1);
  return html`<div class="${strokes ? "tally" : "bar"}" style="--of:${all}" role="progressbar" aria-label="${label}" aria-valuemin="0" aria-valuemax="${all}" aria-valuenow="${value}"><span style="inline-size:${(100 * value) / all}%"></span></div>`;
}
