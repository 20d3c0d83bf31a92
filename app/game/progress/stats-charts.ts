// The charts of the statistics screen. For screen readers, each chart is one picture with a text that describes its content.

import { formatDay } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { getUiLocale } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { masteryOf } from "../../rules/mastery.ts";
import { percentOf } from "./game-sums.ts";

/** The last local days including today, oldest first. */
function lastDays(count: number): Date[] {
  const now = new Date();
  // Date carries day numbers below 1 into the previous month: on the 1st, a count of 3 gives the
  // days -1, 0 and 1. Stepping by calendar day and not by 24 hours keeps the list right when the
  // clocks change.
  return Array.from(
    { length: count },
    (_, i) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - count + 1 + i),
  );
}

/**
 * The result of masteryOf becomes part of a CSS variable name, so each grade needs its own
 * `--chart-` colour.
 */
const colourOf = (pct: number) => `var(--chart-${masteryOf(pct)})`;

/**
 * Days are compared as strings, so `activityDays` must use the format of toLocalDateString.
 * Repeated entries and days before the 30 shown do not add to the count in the label.
 */
export function activityCalendar(activityDays: readonly string[]): Markup {
  const days = lastDays(30).map((day) => toLocalDateString(day));
  const marked = new Set(activityDays);
  const label = runtimeUi("{v0} {v0|jour|jours} de jeu sur {v1}", {
    v0: days.filter((day) => marked.has(day)).length,
    v1: days.length,
  });
  return html`<div class="day-squares" role="img" aria-label="${label}">${days.map((day) =>
    marked.has(day) ? html`<i class="is-played" title="${day} ✓"></i>` : html`<i title="${day}"></i>`,
  )}</div>`;
}

/**
 * One game gives 30, two or three give 55, and four or more give 85. Zero would give 30 too, so
 * heatmap sets no shade on empty days.
 */
const shadeOf = (games: number) => (games >= 4 ? 85 : games >= 2 ? 55 : 30);

export function heatmap(history: readonly GameRecord[]): Markup {
  const days = lastDays(28);
  // A game without a date matches no square and is therefore missing from the total in the label
  // as well.
  const played = history.map(({ date }) => date && toLocalDateString(date));
  const cells = days.map((day) => {
    const key = toLocalDateString(day);
    return { day, count: played.filter((date) => date === key).length };
  });
  const parties = (v0: number) => runtimeUi("{v0} {v0|partie|parties}", { v0 });
  // Weekdays repeat every seven squares, so the first seven days provide the letters for all four
  // weeks. The first letter depends on today's weekday.
  const letters = days.slice(0, 7).map((day) => day.toLocaleDateString(getUiLocale(), { weekday: "narrow" }));
  const total = cells.reduce((sum, { count }) => sum + count, 0);
  return html`<div class="heatmap" role="img" aria-label="${parties(total)}">${letters.map((letter) => html`<b>${letter}</b>`)}${cells.map(
    ({ day, count }) =>
      html`<i title="${labelled(formatDay(day), parties(count))}" ${count > 0 && html`style="--shade:${shadeOf(count)}%"`}></i>`,
  )}</div>`;
}

interface Trend {
  n: number;
  /** The average success rate in whole per cent. */
  avg: number;
  picture: Markup;
}

/**
 * Needs at least one game: for an empty history the average is 0 / 0, which is NaN.
 */
export function accuracyTrend(history: readonly GameRecord[]): Trend {
  const games = history.slice(-10);
  const rates = games.map(({ correctes, total }) => (total > 0 ? (correctes / total) * 100 : 0));
  const n = games.length;
  // Rates of 100%, 50% and 0% land at y 10, 55 and 100, exactly on the guide lines below. x runs
  // from 10 to 290, and a single game stays at 10 because the divisor is at least 1.
  const points = rates.map((rate, i) => ({
    rate,
    x: Math.round((i / Math.max(1, n - 1)) * 280) + 10,
    y: Math.round(100 - rate * 0.9),
  }));
  const avg = Math.round(rates.reduce((sum, rate) => sum + rate, 0) / n);
  const guides = [
    [10, "100%"],
    [55, "50%"],
    [100, "0%"],
  ] as const;
  const picture = html`<svg class="trend" viewBox="0 0 300 110" role="img" aria-label="${rates.map((rate) => `${Math.round(rate)}%`).join(", ")}">
${guides.map(([y, label]) => html`<line x1="0" x2="300" y1="${y}" y2="${y}"></line><text x="0" y="${y - 2}">${label}</text>`)}
<polyline points="${points.map(({ x, y }) => `${x},${y}`).join(" ")}"></polyline>
${points.map(({ rate, x, y }) => html`<circle cx="${x}" cy="${y}" r="3" fill="${colourOf(rate)}"></circle>`)}</svg>`;
  return { n, avg, picture };
}

export function scoreChart(history: readonly GameRecord[]): Markup {
  const games = history.slice(-20);
  // The minimum of 1 avoids a division by zero when all scores are 0. With a highest score of 200,
  // a score of 50 gives a bar of 30px, and a score of 0 still gets 4px.
  const highest = Math.max(1, ...games.map(({ score }) => score));
  return html`<div class="score-bars ${highest >= 1000 && "is-long"}" role="img" aria-label="${games.map(({ score }) => score).join(", ")}">${games.map(
    ({ score, correctes, total }) => {
      const pct = percentOf(correctes, total);
      const height = Math.max(4, Math.round((score / highest) * 120));
      return html`<span title="${runtimeUi("{score} pts", { score })} (${pct}%)"><i style="block-size:${height}px;background:${colourOf(pct)}"></i><small class="num">${score}</small></span>`;
    },
  )}</div>`;
}
