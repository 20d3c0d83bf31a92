// The statistics of all games.

import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { withTenths } from "../../core/language/answer-text.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, type TextKey, type TextPart, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import type { GameRecord, RecordEntry, SavedData } from "../../core/record/saved-data-types.ts";
import { clearAppLocalData, loadData } from "../../core/record/storage.ts";
import { currentStreak } from "../../core/record/streaks.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { dataTable } from "../../core/screen/data-table.ts";
import { getLevelTheme } from "../../core/screen/effects.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { render } from "../../core/screen/screen.ts";
import { percentOf, sumGames } from "./game-sums.ts";
import { menuCompetences } from "./skills-screen.ts";
import { accuracyTrend, activityCalendar, heatmap, scoreChart } from "./stats-charts.ts";
import { menuRapportProgression } from "./weekly-report.ts";

/**
 * The minimum also keeps accuracyTrend from averaging an empty list.
 */
const GAMES_FOR_A_TREND = 3;
const ROOMS_SHOWN = 8;

/**
 * Loads the data once and hands each panel its part. The summary and the calendar are always
 * drawn, while the other panels need games or records. The room table is left out in the solo
 * mode.
 */
export function menuStats(): void {
  const data = loadData();
  const { stats } = data;
  // A game without an operation name could not be grouped or labelled, so it is dropped before the
  // charts and tables see it. The summary is unaffected, because it reads the stored totals.
  const historique = data.historique.filter(({ operation }) => isText(operation));
  // This is the check for whole records defined below, not the number check of the same name that
  // the practice statistics import.
  const records = Object.values(data.records).filter(isWhole);
  const streaks = { current: currentStreak(stats), best: stats.bestStreak || 0 };
  // The figures above this line include all games.
  const span =
    (stats.totalParties ?? 0) > historique.length && _ti18nFormat(t("solomenu_stats_kept"), { n: historique.length });
  // The extra arrow function calls `action` without arguments, so nothing that the click handler
  // receives can reach the menus or the reset.
  const button = (key: TextKey, action: () => unknown, kind = "mini-action-btn") =>
    html`<button type="button" class="${kind}" ${uiActionAttrs(() => action(), { asks: true })}>${t(key)}</button>`;
  render(
    html`<div class="screen-shell">
<header class="stats-banner"><h1 class="title">${t("solomenu_stats_title")}</h1><img src="assets/hero-classroom.png" alt=""></header>
${summary(data)}
<div class="stats-panels">
${panel(t("solomenu_stats_calendar"), html`${activityCalendar(stats.activityDays)}<p class="panel-desc">${_ti18nFormat(t("solomenu_stats_streak_summary"), streaks)}</p>`)}
${historique.length > 0 && panel(t("solomenu_stats_heatmap"), heatmap(historique))}
${historique.length >= GAMES_FOR_A_TREND && trend(historique)}
${historique.length > 0 && panel(t("solomenu_stats_chart"), scoreChart(historique))}
</div>
${getActiveMode(data) !== "solo" && historique.length > 0 && rooms(historique, span)}
${records.length > 0 && recordTable(records)}
${historique.length > 0 && operations(historique, span)}
<div class="network-actions">${button("solomenu_stats_btn_report", menuRapportProgression, "validate-btn")}
${button("solomenu_stats_btn_skills", menuCompetences)}
${button("solomenu_stats_btn_back", () => page.menuPrincipal?.())}</div>
<div class="stats-reset">${button("solomenu_stats_btn_reset", reinitialiserDonneesDepuisStats, "mini-action-btn is-danger")}</div>
</div>`,
    { navSection: "progress", focusTitle: true },
  );
}

/**
 * An empty string counts as missing, like null or undefined. The history filter, the record check
 * and the room names all depend on this.
 */
const isText = (value: unknown): value is string => typeof value === "string" && value !== "";

/** Rows with missing values are not shown. */
const isWhole = (record: unknown): record is RecordEntry =>
  isStorageRecord(record) &&
  [record["niveau"], record["operation"], record["style"]].every(isText) &&
  [record["score"], record["correctes"], record["total"]].every(Number.isFinite);

const panel = (title: string, content: Markup): Markup =>
  html`<section class="info-panel"><h2>${title}</h2>${content}</section>`;

/**
 * Uses the running totals in `stats`, which can include games that the history no longer holds.
 * Missing totals count as 0.
 */
function summary({ profile, stats }: SavedData): Markup {
  const xp = stats.xp || 0;
  const { level, title, currentXp, nextLevelXp: nextXp, progressPct } = getLevelInfo(xp);
  const [questions, right] = [stats.totalQuestions || 0, stats.totalCorrectes || 0];
  const flame = renderUiIcon("flame");
  // Each key completes a label's text key. The third entry is passed to that text as `n`; figures
  // without one pass 0.
  const figures: [key: TextPart<"solomenu_stats_label_">, value: Fragment, n?: number][] = [
    ["player", profile.studentName || runtimeUi("Élève")],
    ["games", stats.totalParties || 0, stats.totalParties],
    ["questions", questions, questions],
    ["accuracy", `${percentOf(right, questions)}%`],
    ["combo", html`${flame} ${stats.meilleurCombo || 0}`],
    ["level", html`${renderUiIcon("star")} ${level}`],
    ["xp", xp],
    ["streak", html`${flame} ${currentStreak(stats)}`, currentStreak(stats)],
  ];
  return html`<section class="info-panel stats-summary ${getLevelTheme(level)}"><div class="stats">${figures.map(
    ([key, value, n = 0]) =>
      html`<div class="stat"><strong>${value}</strong><span>${_ti18nFormat(t(`solomenu_stats_label_${key}`), { n })}</span></div>`,
  )}</div>
<div class="xp-track"><span style="inline-size:${progressPct}%"></span></div>
<p class="panel-desc num">${_ti18nFormat(t("solomenu_stats_xp_track"), { title: runtimeUi(title), currentXp, nextXp })}</p></section>`;
}

/**
 * Once the picture is taken out, `n` and `avg` remain and fill the title. The history must not be
 * empty, or the average is NaN.
 */
function trend(history: readonly GameRecord[]): Markup {
  const { picture, ...figures } = accuracyTrend(history);
  return panel(_ti18nFormat(t("solomenu_stats_trend"), figures), picture);
}

/** Columns from `firstFigure` on contain numbers and are aligned to the right. `span` says which games they include. */
function table(
  title: string,
  columns: readonly string[],
  firstFigure: number,
  rows: readonly (readonly Fragment[])[],
  span: string | false = false,
): Markup {
  // `firstFigure` counts from zero: the room table passes 3, so rank, room and team stay text and
  // the score is the first number.
  const heads = columns.map((name, i) => ({ title: name, isNumber: i >= firstFigure }));
  const figures = dataTable(heads, rows, { name: title, look: "stats-table" });
  // With 500 games played and 200 in the history, the note mentions 200. If the history holds them
  // all, `span` is false and the table stands without a note.
  return panel(title, html`${span && html`<p class="panel-desc">${span}</p>`}${figures}`);
}

/**
 * The order of the keys is the order of the columns, so each row must list its cells in the same
 * order.
 */
const heads = (...keys: TextPart<"solomenu_stats_th_">[]) => keys.map((key) => t(`solomenu_stats_th_${key}`));

/**
 * Adds up the games per pair of room and team. Names pass through shownName before the grouping,
 * so two names that are shown alike share one row. Games without names fall under the default room
 * and team.
 */
function rooms(history: readonly GameRecord[], span: string | false): Markup {
  // The key is a JSON array, so the two names can be separated again whatever characters they
  // contain. Joined with a dash, "A-B" with "C" and "A" with "B-C" would become the same group.
  const group = ({ roomName, teamName }: GameRecord) =>
    JSON.stringify([
      shownName(isText(roomName) ? roomName : "Salle A"),
      shownName(isText(teamName) ? teamName : "Équipe 1"),
    ]);
  // Ranks are given after the sort and the cut, so they run from 1 to at most 8. Teams with equal
  // scores get different ranks and keep the order in which sumGames returned them.
  const rows = [...sumGames(history, group)]
    .sort(([, a], [, b]) => b.score - a.score)
    .slice(0, ROOMS_SHOWN)
    .map(([names, { score, parties, correctes, total }], i) => {
      const [room, team] = JSON.parse(names) as [string, string];
      return [i + 1, room, team, score, parties, `${percentOf(correctes, total)}%`];
    });
  const columns = ["#", ...heads("room", "team", "score_cumul", "games", "success")];
  return table(t("solomenu_stats_teams"), columns, 3, rows, span);
}

/**
 * The rows keep the order of the stored records. No `span` is passed, since that note is about the
 * games in the history.
 */
const recordTable = (records: readonly RecordEntry[]): Markup =>
  table(
    t("solomenu_stats_records"),
    heads("level", "op", "style", "score", "success", "date"),
    3,
    records.map(({ niveau, operation, style, score, correctes, total, date }) => [
      getLevelLabel(niveau),
      getOperationLabel(operation),
      getStyleLabel(style),
      score,
      `${correctes}/${total}`,
      formatDay(date),
    ]),
  );

/**
 * The average time is per question, not per game: 90 seconds over 20 questions give 4.5. The
 * division is skipped for a group without questions. Rows follow the order of the groups from
 * sumGames.
 */
const operations = (history: readonly GameRecord[], span: string | false): Markup =>
  table(
    t("solomenu_stats_ops"),
    heads("op", "games", "success", "rate", "avgtime"),
    1,
    [...sumGames(history, ({ operation }) => operation)].map(([id, { parties, correctes, total, seconds }]) => [
      getOperationLabel(id),
      parties,
      `${correctes}/${total}`,
      `${percentOf(correctes, total)}%`,
      `${total > 0 ? withTenths(seconds / total) : "—"}s`,
    ]),
    span,
  );

/**
 * Asks the player first and then, if such a check is registered on `page`, a parent. Either
 * refusal ends the function before anything is sent or erased.
 */
async function reinitialiserDonneesDepuisStats(): Promise<void> {
  if (!confirm(t("solomenu_stats_reset_confirm"))) return;
  if (page.confirmerEffacementDonneesParental && !(await page.confirmerEffacementDonneesParental())) return;
  // Must finish before the local data is cleared, because what is erased can no longer be sent. If
  // it rejects, the function stops here and the data stays on the device.
  await page.sendWhatCanBeSent?.();
  // After the reload, the next player goes through the first start.
  if (clearAppLocalData({ preserveDeviceId: false })) location.reload();
  else alert(runtimeUi("Les données de cet appareil n’ont pas pu être effacées entièrement. Réessaie."));
}

// The skills screen returns through `page.menuStats`. A direct import there would create a cycle,
// since this module already imports menuCompetences.
offer({ menuStats });
