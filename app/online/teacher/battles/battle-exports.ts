// Exports one battle as a spreadsheet or for printing.

import { APP_VERSION } from "../../../core/device.ts";
import { formatDay, formatWeek } from "../../../core/language/format-date.ts";
import { getUiLocale } from "../../../core/language/localisation.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { getArchivedClassBattle } from "../../../core/record/battle-archive.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { showMessage } from "../../../core/screen/modal.ts";
import { printHtmlDocument } from "../../../core/screen/report.ts";
import { downloadTextFile } from "../../../core/sharing/sharing.ts";
import type { ClassBattleReport } from "../../../rules/replies/competition-replies.ts";

/** "" for a draw. The server names a leader even when both classes have the same points. */
export const leaderOf = ({ leader, gap }: Pick<ClassBattleReport, "leader" | "gap">): string =>
  !leader || leader === "Égalité" || !gap ? "" : leader;

/**
 * Turns one value into one cell; null and undefined become an empty cell. The apostrophe is added
 * before the quoting, so it ends up inside the quotes.
 */
function cellOf(value: unknown): string {
  // A spreadsheet would run a cell that begins like a formula, and read the class "6E1" as the number 60.
  const text = String(value ?? "").replace(/^(?:[=+\-@|%\r\t]|\d+e\d+$)/i, "'$&");
  // A cell that contains a separator, a quote or a line break is put in quotes, and its own quotes
  // are doubled. Dupont; Jean therefore stays one cell and does not push the rest of its row to
  // the right.
  return /[",\n;]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}

/**
 * Puts three blocks in one sheet, separated by empty rows: the battle, the totals by class and the
 * pupils. The rank is the position in allPlayers and starts again at 1 for each class, so it
 * relies on the order in the report; nothing is sorted here. A class without a list of players
 * adds no rows to the last block.
 */
export function battleReportToCsv(report: ClassBattleReport, now = new Date()): string {
  const { class1Name, class2Name, week, gap, classes } = report;
  const rows: unknown[][] = [
    [runtimeUi("Bataille de Classes")],
    [`${class1Name} vs ${class2Name}`],
    [runtimeUi("Semaine"), week],
    [runtimeUi("Exporté le"), now.toLocaleString(getUiLocale())],
    [runtimeUi("Classe en tête"), leaderOf(report) || runtimeUi("Égalité")],
    [runtimeUi("Écart (pts)"), gap || 0],
    [],
    [runtimeUi("── Totaux par classe ──")],
    [runtimeUi("Classe"), runtimeUi("Joueurs"), runtimeUi("Total hebdo"), runtimeUi("Moyenne")],
    ...classes.map(({ className, playerCount, weeklyTotal, avgScore }) => [
      ...[className, playerCount || 0, weeklyTotal || 0, avgScore || 0],
    ]),
    [],
    [runtimeUi("── Détail par élève ──")],
    [
      ...[runtimeUi("Classe"), runtimeUi("Rang classe"), runtimeUi("Élève")],
      ...[runtimeUi("Meilleur score"), runtimeUi("Tentatives")],
    ],
    ...classes.flatMap(({ className, allPlayers }) =>
      (allPlayers ?? []).map(({ playerName, bestScore, attempts }, i) => [
        ...[className, i + 1, playerName, bestScore, attempts],
      ]),
    ),
  ];
  // Each value passes through cellOf, headings included. The separator is a semicolon, which
  // spreadsheets expect where the comma is the decimal sign, as in French.
  return rows.map((row) => row.map(cellOf).join(";")).join("\r\n");
}

/**
 * Applies to each class name separately, so a long first name cannot push the second one out of
 * the file name.
 */
const LONGEST_PART = 30;

/**
 * Accepts an incomplete report: missing or empty names and weeks are replaced by fixed words.
 */
export function battleFile({ class1Name, class2Name, week }: Partial<ClassBattleReport>): string {
  // A whole run of other characters becomes one underscore, and accented letters count among them:
  // "6e A / B" gives "6e_A_B" and "École A" gives "_cole_A". The cut comes after the replacement.
  const part = (name: string) => name.replace(/[^A-Za-z0-9]+/g, "_").slice(0, LONGEST_PART);
  // Unlike in the class names, hyphens are kept, so a week written with hyphens is not altered.
  const weekPart = (week || "semaine").replace(/[^A-Za-z0-9-]+/g, "_");
  return `bataille-${part(class1Name || "classe1")}-vs-${part(class2Name || "classe2")}-${weekPart}.csv`;
}

/** Exports use the report stored on this device, so they work offline. */
function archived(battleId: string): ClassBattleReport | undefined {
  // The archive entry is loosely typed, so the cast proves nothing. The test for classes below is
  // what rejects a missing or incomplete report, since both exports go through that list.
  // Otherwise the message is shown here, and the callers just stop.
  const report = getArchivedClassBattle(battleId)?.["report"] as ClassBattleReport | null | undefined;
  if (report?.classes) return report;
  showMessage(
    runtimeUi(
      "Rapport introuvable dans l'archive locale. Ouvrez d'abord le rapport depuis le menu Bataille de Classes.",
    ),
  );
  return;
}

export function exporterBatailleCsv(battleId: string): void {
  const report = archived(battleId);
  // The byte order mark lets spreadsheets such as Excel recognise UTF-8; without it, accented
  // letters may come out garbled. It is added here, so battleReportToCsv returns the plain text.
  if (report) downloadTextFile(battleFile(report), `\ufeff${battleReportToCsv(report)}`, "text/csv;charset=utf-8");
}

export async function exporterBataillePdf(battleId: string): Promise<void> {
  const report = archived(battleId);
  if (!report) return;
  // Taken once for both the title and the page, so the two cannot differ around midnight.
  const date = formatDay(new Date(), { day: "numeric", month: "long", year: "numeric" });
  const { class1Name: v0, class2Name: v1 } = report;
  await printHtmlDocument(runtimeUi("Bataille {v0} vs {v1} - {v2}", { v0, v1, v2: date }), printed(report, date));
}

/**
 * The gap is printed next to the leader's name, so a draw shows neither. A class whose list of
 * players is missing or empty keeps its heading and gets a sentence in place of the table. As in
 * the CSV, the rank is the position in the list.
 */
const printed = (
  report: ClassBattleReport,
  date: string,
): Markup => html`<h1>${report.class1Name} vs ${report.class2Name}</h1>
<p class="meta">${formatWeek(report.week)} • ${runtimeUi("Rapport édité le {date}", { date })}</p>
<div class="card"><strong>${runtimeUi("Résultat :")}</strong> ${leaderOf(report) ? `${leaderOf(report)} (+${report.gap} pts)` : runtimeUi("Égalité")}</div>
${report.classes.map(
  ({ className, weeklyTotal, playerCount, avgScore, allPlayers }) => html`<h2>${className} — ${weeklyTotal} pts</h2>
<p class="meta">${runtimeUi("{n} {n|joueur|joueurs} • Moyenne {average}", { n: playerCount, average: avgScore })}</p>
${
  allPlayers?.length
    ? html`<table><thead><tr><th>#</th><th>${runtimeUi("Élève")}</th><th>${runtimeUi("Score")}</th><th>${runtimeUi("Essais")}</th></tr></thead>
<tbody>${allPlayers.map(({ playerName, bestScore, attempts }, i) => html`<tr><td>${i + 1}</td><td>${playerName}</td><td><strong>${bestScore}</strong></td><td>${attempts}</td></tr>`)}</tbody></table>`
    : html`<p>${runtimeUi("Aucun participant.")}</p>`
}`,
)}
<p class="meta">${runtimeUi("Exporté depuis Tallyfox — {version} • Quorvane", { version: APP_VERSION })}</p>`;
