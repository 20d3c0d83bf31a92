// What the parts of the school's counter share.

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

/** What another version of the service leaves out, or says in its own way, counts as nothing. */
export const academyMarketCount = (value: unknown): number => (isCount(value) ? value : 0);

export function academyMarketRecipeName(id: string): string {
  const recipe = AcademyRules.WORKSHOP.RECIPES.find((known) => known.id === id);
  return recipe ? academyText(recipe.name) : runtimeUi("Création inconnue");
}

type Order = NonNullable<MarketView["nextOrder"]>;

interface Need {
  id: string;
  count: number;
  /** In the common reserve, and no more than asked for. */
  there: number;
}

/** What this version knows of the things that an order asks for. */
export const needsOf = ({ requirements }: Order, { stock }: MarketView): Need[] =>
  Object.entries(requirements)
    .map(([id, count]) => ({ id, count: academyMarketCount(count), there: academyMarketCount(stock[id]) }))
    .filter(({ id, count }) => count > 0 && idsOf(AcademyRules.WORKSHOP.RECIPES).includes(id))
    .map(({ id, count, there }) => ({ id, count, there: Math.min(there, count) }));

/** Neither goods nor tokens can change hands now. A chair half-way across the room would be lost with the next answer. */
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
  /** Strokes, for things that are counted one by one. */
  strokes?: boolean;
}

export function marketProgress({ label, value, most, strokes = false }: Progress): Markup {
  const all = Math.max(most, 1);
  return html`<div class="${strokes ? "tally" : "bar"}" style="--of:${all}" role="progressbar" aria-label="${label}" aria-valuemin="0" aria-valuemax="${all}" aria-valuenow="${value}"><span style="inline-size:${(100 * value) / all}%"></span></div>`;
}
