// The report of one battle: the leading class, each pupil's points, and advice.

import { formatWeek } from "../../../core/language/format-date.ts";
import { labelled } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { ClassBattleReport } from "../../../rules/replies/competition-replies.ts";
import { type Column, sortableTable } from "../sortable-table.ts";
import { drawTeacherScreen } from "../teacher-request.ts";
import { exporterBatailleCsv, exporterBataillePdf, leaderOf } from "./battle-exports.ts";
import { themeLabel } from "./day-themes.ts";

/**
 * `battleId` is needed for the export buttons alone, because the screen takes its figures from the
 * report. `backAction` differs by caller: the current battles or the history.
 */
interface ReportOptions {
  battleId: string;
  backAction: () => unknown;
  fromArchive?: boolean;
}

/**
 * Derived from the reply type, so that a change to the reply shows up here as a type error.
 */
type BattlingClass = ClassBattleReport["classes"][number];
type Player = BattlingClass["allPlayers"][number];

/**
 * The gap must exceed this: 50 points give no advice, 51 do.
 */
const LARGE_GAP = 50;
/**
 * An average must be below this to be called low, so exactly 50 is not.
 */
const LOW_AVERAGE = 50;

/**
 * Each condition yields either its text or false, and the filter at the end removes the false
 * ones. Several can apply together: averages of 90 and 40 with a gap of 60, and players in both
 * classes, give the advice on the gap and then the one on the low average.
 */
export function battleAdvice({ classes, gap }: ClassBattleReport): string[] {
  const [first, second] = classes;
  // The texts compare two classes, so any other number gives no advice.
  if (!first || !second || classes.length > 2) return [];
  // With equal averages the comparison is false and the second class is named: 40 and 40 give the
  // second.
  const weaker = first.avgScore < second.avgScore ? first : second;
  // The advice on the average requires both averages above 0. A class that has not scored is
  // therefore not told that its average is low.
  return [
    gap > LARGE_GAP &&
      runtimeUi("L'écart est important ({v0} pts). Encouragez la classe en retard à jouer davantage.", { v0: gap }),
    first.playerCount + second.playerCount === 0 &&
      runtimeUi("Aucun élève n'a encore joué. Partagez le lien de l'application à vos classes !"),
    first.playerCount > 0 &&
      second.playerCount === 0 &&
      runtimeUi("Seule la classe « {v0} » a des participants. Motivez l'autre classe !", { v0: first.className }),
    first.avgScore > 0 &&
      second.avgScore > 0 &&
      weaker.avgScore < LOW_AVERAGE &&
      runtimeUi("La moyenne de « {v0} » est basse ({v1} pts). Proposez une séance d'entraînement ciblée.", {
        v0: weaker.className,
        v1: weaker.avgScore,
      }),
  ].filter((advice) => advice !== false);
}

/**
 * Draws from the given report without asking the server, which lets the same screen serve a fresh
 * report and an archived one.
 */
export function renderBattleReportScreen(report: ClassBattleReport, options: ReportOptions): void {
  const { battleId, backAction, fromArchive = false } = options;
  // `history` gets a default and `today` is read with `?.`, so a report lacking either can still
  // be drawn.
  const { class1Name, class2Name, week, today, classes, gap, history = [] } = report;
  // Without a leader the heading has two cases: a draw if some class has points this week,
  // otherwise the text that nobody has played yet.
  const leader = leaderOf(report);
  const advice = battleAdvice(report);
  drawTeacherScreen(
    {
      title: `${class1Name} vs ${class2Name}`,
      subtitle: html`${formatWeek(week)} • ${renderUiLabel(today?.icon ?? "")} ${themeLabel(today)}`,
      heroBadge: fromArchive ? runtimeUi("Archive") : runtimeUi("Rapport quotidien"),
      backAction,
    },
    html`${fromArchive && html`<p class="notice">${renderUiIcon("file")} <span>${runtimeUi("Rapport archivé localement — snapshot à l'instant de la dernière consultation.")}</span></p>`}
<section class="info-panel battle-result"><h2>${leader ? html`${renderUiIcon("trophy")} ${runtimeUi("{v1} mène", { v1: leader })}` : html`${renderUiIcon("handshake")} ${classes.some(({ weeklyTotal }) => weeklyTotal > 0) ? runtimeUi("Égalité") : runtimeUi("Personne n’a encore joué")}`}</h2>
${gap > 0 && html`<p>${runtimeUi("+{gap} {gap|point|points} d'avance", { gap })}</p>`}</section>
<div class="teacher-pair">${classes.map((entry, i) => classPanel(entry, i, Boolean(leader)))}</div>
${advice.length > 0 && html`<section class="info-panel"><h2>${runtimeUi("Recommandations")}</h2><ul>${advice.map((text) => html`<li>${text}</li>`)}</ul></section>`}
${history.length > 0 && pastWeeks(history)}
<section class="info-panel teacher-acts"><h2>${runtimeUi("Exporter ce rapport")}</h2><p class="panel-desc">${runtimeUi("Téléchargez le rapport complet (totaux par classe + détail par élève) dans le format de votre choix.")}</p>
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => exporterBatailleCsv(battleId))}>${renderUiIcon("download")} ${runtimeUi("Exporter CSV (Excel)")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => exporterBataillePdf(battleId))}>${renderUiIcon("printer")} ${runtimeUi("Exporter PDF")}</button></div></section>`,
  );
}

/**
 * `place` is the position in the report's list. On a draw `hasLeader` is false, and neither class
 * gets a place or a trophy.
 */
function classPanel(
  { className, playerCount, weeklyTotal, avgScore, allPlayers }: BattlingClass,
  place: number,
  hasLeader: boolean,
): Markup {
  // The leader is found by position and not by comparing totals, so the list must have the leading
  // class first.
  const leads = hasLeader && place === 0;
  // The rank is the position in `allPlayers` as received. It is keyed by the player object, so a
  // pupil keeps the same number when the rows are sorted by name or attempts. The lookup works
  // with those same objects and not with copies.
  const ranks = new Map((allPlayers ?? []).map((player, i) => [player, i + 1]));
  // `order` gives the value to sort by and `cell` what is shown. The "#" column has no `order`.
  const columns: Column<Player>[] = [
    { title: "#", cell: (player) => ranks.get(player) },
    {
      title: runtimeUi("Élève"),
      kind: "is-name",
      order: (player) => player.playerName,
      cell: (player) => player.playerName,
    },
    {
      title: runtimeUi("Score"),
      // The cell is markup, so sorting needs the plain number separately.
      order: (player) => player.bestScore,
      cell: (player) => html`<strong>${player.bestScore}</strong>`,
    },
    { title: runtimeUi("Essais"), order: (player) => player.attempts, cell: (player) => player.attempts },
  ];
  return html`<section class="info-panel battle-class ${leads && "is-ahead"}">${hasLeader && html`<p class="panel-kicker">${leads ? runtimeUi("1ère place") : runtimeUi("2ème place")}</p>`}<h2>${leads && renderUiIcon("trophy")} ${className}</h2>
<p>${runtimeUi("{n} {n|joueur|joueurs} • {total} pts • Moy. {average}", { n: playerCount, total: weeklyTotal, average: avgScore })}</p>
${allPlayers?.length ? sortableTable(className, columns, allPlayers) : html`<p>${runtimeUi("Aucun participant encore.")}</p>`}</section>`;
}

/**
 * Lists the past weeks in the reverse of the order received. The copy matters because `reverse()`
 * works in place and the same report object is also handed to the archive. For each week the first
 * class is shown as the best, and a week without classes says that there are no results.
 */
const pastWeeks = (history: ClassBattleReport["history"]): Markup =>
  html`<section class="info-panel"><h2>${runtimeUi("Historique des semaines précédentes")}</h2><ul>${[...history]
    .reverse()
    .map(({ week, classes: [best] }) => {
      const result = best
        ? runtimeUi("{name} ({points} pts, {n} {n|joueur|joueurs})", {
            name: best.className,
            points: best.weeklyTotal,
            n: best.playerCount,
          })
        : runtimeUi("Pas de résultats");
      return html`<li><strong>${formatWeek(week)}</strong>${labelled("", result)}</li>`;
    })}</ul></section>`;
