// A report of the last seven days, to read or to share.

import { getOperationLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { copyToClipboard, shareOrCopy } from "../../core/sharing/sharing.ts";
import { percentOf, sumGames } from "./game-sums.ts";

/**
 * Shown in place of an operation when there is no favourite or too little to rank.
 */
const NONE = "—";
/** With fewer questions, the success rate of an operation is not meaningful. */
const QUESTIONS_TO_RANK = 3;

/** The games since midnight six days ago. Games dated after today were played before the clock was set back. */
function gamesOfTheWeek(games: readonly GameRecord[]): GameRecord[] {
  // Counts in calendar days, not in blocks of 24 hours, so a change to or from summer time does
  // not move the limits. A day below 1 rolls back into the previous month: on 3 March 2026, -6
  // gives 25 February.
  const midnight = (days: number) => {
    const now = new Date();
    return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days).getTime();
  };
  const [start, end] = [midnight(-6), midnight(1)];
  return games.filter(({ date }) => {
    // A missing or unreadable date gives NaN, which fails both comparisons, so that game is left
    // out. This is what allows the `date!` in weeklyFigures.
    const played = Date.parse(date ?? "");
    return played >= start && played < end;
  });
}

/**
 * Filters the history first, then derives all the figures from the same games. The totals and the
 * ranking both start from the sums by operation.
 */
export function weeklyFigures(history: readonly GameRecord[]) {
  const games = gamesOfTheWeek(history);
  const operations = [...sumGames(games, ({ operation }) => operation)];
  const sum = (field: "correctes" | "total") => operations.reduce((all, [, sums]) => all + sums[field], 0);
  // Operations with too few questions are dropped before sorting, so one lucky answer cannot
  // become the strong point. The best rate comes first, and equal rates keep the order of the
  // sums.
  const ranked = operations
    .filter(([, { total }]) => total >= QUESTIONS_TO_RANK)
    .map(([operation, { correctes, total }]) => ({ operation, pct: percentOf(correctes, total) }))
    .sort((a, b) => b.pct - a.pct);
  // Sorts a copy, because sort() changes its array. The number of games counts here, not the
  // number of questions, so an operation too small for the ranking can still be the favourite.
  const [favourite] = [...operations].sort(([, a], [, b]) => b.parties - a.parties);
  const said = (entry?: (typeof ranked)[number]) =>
    entry ? `${getOperationLabel(entry.operation)} (${entry.pct}%)` : NONE;
  // With a single ranked operation, `weak` stays empty; otherwise the same operation would be
  // named as both strong and weak. `days` counts distinct local dates, so two games on one day
  // count once.
  return {
    games: games.length,
    questions: sum("total"),
    accuracy: percentOf(sum("correctes"), sum("total")),
    days: new Set(games.map(({ date }) => toLocalDateString(date!))).size,
    fav: favourite ? getOperationLabel(favourite[0]) : NONE,
    strong: said(ranked[0]),
    weak: said(ranked.length > 1 ? ranked.at(-1) : undefined),
  };
}

/**
 * Computes the figures from the saved history each time the screen is opened, and shows the empty
 * notice if the week has no games.
 */
export function menuRapportProgression(): void {
  const figures = weeklyFigures(loadData().historique);
  renderScreen({
    title: t("solomenu_report_title"),
    subtitle: t("solomenu_report_subtitle"),
    heroBadge: t("solomenu_report_badge"),
    accent: "hero-stats",
    navSection: "progress",
    // The handler is looked up when the player goes back, not when the screen is drawn, and
    // nothing happens if it is not set.
    backAction: () => page.menuStats?.(),
    content: html`<section class="info-panel">${figures.games ? report(figures) : nothingYet()}
<button type="button" class="text-btn" ${uiActionAttrs(() => page.menuStats?.())}>${t("solomenu_report_btn_back")}</button></section>`,
  });
}

const nothingYet = (): Markup =>
  html`<h2>${t("solomenu_report_empty_title")}</h2><p class="panel-desc">${t("solomenu_report_empty_desc")}</p>`;

/**
 * Builds the figures on screen and, from the same object, the plain text that both buttons send
 * out.
 */
function report(figures: ReturnType<typeof weeklyFigures>): Markup {
  const { games, questions, accuracy, days, fav, strong, weak } = figures;
  const text = _ti18nFormat(t("solomenu_report_text"), figures);
  const copied = runtimeUi("Résumé copié !");
  // The message appears only if the copy is reported as successful.
  const copy = async () => {
    if (await copyToClipboard(text)) showMessage(copied);
  };
  const share = () => shareOrCopy(text, { title: runtimeUi("Rapport Tallyfox"), successMessage: copied });
  const figure = (label: string, value: string | number) =>
    html`<div class="stat"><strong>${value}</strong><span>${label}</span></div>`;
  // The key is completed from the name of the figure, so a text must exist for both "games" and
  // "questions". The number is passed too, although the label stands apart from the value.
  const counted = (key: "games" | "questions", n: number) => _ti18nFormat(t(`solomenu_stats_label_${key}`), { n });
  const line = (icon: UiIconName, key: TextKey, value: string) =>
    html`<p>${renderUiIcon(icon)}<span>${t(key)}</span> <strong>${value}</strong></p>`;
  return html`<div class="stats">${figure(counted("games", games), games)}${figure(counted("questions", questions), questions)}
${figure(runtimeUi("Précision"), `${accuracy}%`)}${figure(runtimeUi("Jours joués"), `${days}/7`)}</div>
<section class="report-analysis"><h2>${t("solomenu_report_analysis")}</h2>
${line("heart", "solomenu_report_op_fav", fav)}${line("star", "solomenu_report_strong", strong)}${line("target", "solomenu_report_weak", weak)}</section>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(copy)}>${renderUiIcon("copy")} ${runtimeUi("Copier le résumé")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(share)}>${renderUiIcon("upload")} ${t("solomenu_report_share")}</button></div>`;
}
