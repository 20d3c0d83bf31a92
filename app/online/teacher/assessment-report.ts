// The printed assessment of a class.
import { formatDay } from "../../core/language/format-date.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import type { AssessedPupil, Assessment } from "./assessment.ts";
import type { CompetenceEvaluation, Status } from "./competences.ts";
import { periodLabel, periodMonths, schoolYearOf } from "./periods.ts";

/** Different shapes, which can be told apart on a black and white print. */
const MARKS: Readonly<Record<Status, string>> = {
  acquis: "●",
  en_cours: "◐",
  non_acquis: "○",
  non_evalue: "–",
};
/**
 * Gives the columns of the summary table and their order. The status non_evalue has no column, so
 * the three shares of a row can add up to less than 100%.
 */
const JUDGED = ["acquis", "en_cours", "non_acquis"] as const;

/**
 * The table of labels is built inside the function, so the texts are looked up each time a report
 * is drawn and not once when the module loads.
 */
const statusLabel = (status: Status): string =>
  ({
    acquis: runtimeUi("Acquis"),
    en_cours: runtimeUi("En cours"),
    non_acquis: runtimeUi("Non acquis"),
    non_evalue: runtimeUi("Non évalué"),
  })[status];

/**
 * The status does two jobs here: it picks the symbol in MARKS and it is the class name that STYLE
 * colours. The title stays empty in the legend and in the column headings; the table by pupil
 * fills it with the figures.
 */
const mark = (status: Status, title = ""): Markup =>
  html`<span class="mark ${status}" title="${title}">${MARKS[status]}</span>`;

/**
 * The report carries its own styles. The class names .acquis, .en_cours, .non_acquis and
 * .non_evalue are the Status values written by mark(), so a renamed status must be renamed here as
 * well. The first column of the pupil table holds the names and is left out of the centring rules.
 */
const STYLE = trusted(`<style>
.mark { font-size: 17px; line-height: 1; font-weight: 700; }
.acquis { color: #0b6e47; } .en_cours { color: #8a5a00; } .non_acquis { color: #b3261e; } .non_evalue { color: #55637e; }
.pupils th:not(:first-child), .pupils td:not(:first-child) { text-align: center; }
.pupils th:not(:first-child) { font-size: 9.5px; line-height: 1.3; vertical-align: bottom; }
.pupils td { padding-block: 3px; }
.legend { display: flex; flex-wrap: wrap; gap: 4px 20px; margin: 12px 0; font-size: 11px; }
footer { margin-top: 24px; color: #55637e; font-size: 10.5px; }
</style>`);

/**
 * The family name comes first. Without a first name, the name stands alone, with no space after
 * it.
 */
const nameOf = ({ nom, prenom }: AssessedPupil): string => (prenom ? `${nom} ${prenom}` : nom);

/**
 * The limits are written out in these texts and are not computed from the rule that gives the
 * verdicts, so a change to that rule must be repeated here. As the texts put it, with a target of
 * 80%, "en cours" would start at 56%.
 */
const legend = (): Markup => {
  const line = (status: Status, text: string) => html`<span>${mark(status)} ${text}</span>`;
  return html`<div class="legend">${line("acquis", runtimeUi("Acquis — réussite ≥ objectif de l’entraînement"))}
${line("en_cours", runtimeUi("En cours d'acquisition — réussite entre 70% et 100% du seuil"))}
${line("non_acquis", runtimeUi("Non acquis — réussite en dessous de 70% du seuil"))}
${line("non_evalue", runtimeUi("Non évalué — aucune partie exploitable pour ce niveau et cette famille d’exercices"))}</div>`;
};

const explanation = () =>
  runtimeUi(
    "Résultats indicatifs des exercices réalisés au niveau de la classe. Ils ne certifient pas la maîtrise du programme scolaire. Les parties sans niveau ou compteurs fiables et les anciens parcours Expert de niveaux mélangés sont exclus.",
  );

/**
 * Today's date on this device, not a date of the assessed period. The screen uses it too, for the
 * title of the printed document.
 */
export const reportDate = (): string => formatDay(new Date(), { day: "numeric", month: "long", year: "numeric" });

/**
 * Builds the whole document from the finished assessment and loads nothing itself. The position of
 * a competence in the list is also the position of its result in each pupil's results, and both
 * tables rely on this.
 */
export function assessmentReport(assessment: Assessment): Markup {
  const { className, period, span, niveau, competences, pupils } = assessment;
  // The school year comes from the span, which holds real dates, and not from the period.
  const meta = `${periodLabel(period)} (${periodMonths(period)}) • ${runtimeUi("Année scolaire {year}", { year: schoolYearOf(span) })} • ${runtimeUi("Niveau {level}", { level: getLevelLabel(niveau) })} • ${reportDate()}`;
  // Counts the pupils who have this status for the competence at this index. The "!" holds because
  // assess() makes one result per competence, in the same order.
  const share = (index: number, status: Status) => {
    const count = pupils.filter(({ results }) => results[index]!.status === status).length;
    // The share is taken of all pupils, including those not assessed: 5 out of 20 gives "5 (25%)",
    // even if 10 of the 20 have no verdict.
    return `${count} (${percentOf(count, pupils.length)}%)`;
  };
  return html`${STYLE}<h1>${runtimeUi("Bilan d’entraînement — {name}", { name: className })}</h1><p class="meta">${meta}</p><p>${explanation()}</p>
<h2>${runtimeUi("Synthèse par famille d’exercices")}</h2>
<table><thead><tr><th>${runtimeUi("Exercices")}</th>${JUDGED.map((status) => html`<th>${mark(status)} ${statusLabel(status)}</th>`)}</tr></thead>
<tbody>${competences.map(({ label }, i) => html`<tr><td>${runtimeUi(label)}</td>${JUDGED.map((status) => html`<td>${share(i, status)}</td>`)}</tr>`)}</tbody></table>
<h2>${runtimeUi("Détail par élève")}</h2>
<table class="pupils"><thead><tr><th>${runtimeUi("Élève")}</th>${competences.map(({ label }) => html`<th>${runtimeUi(label)}</th>`)}</tr></thead>
<tbody>${pupils.map((pupil) => html`<tr><td><strong>${nameOf(pupil)}</strong></td>${pupil.results.map((result) => html`<td>${mark(result.status, figures(result))}</td>`)}</tr>`)}</tbody></table>
<h2>${runtimeUi("Légende des symboles")}</h2>${legend()}
<footer>${runtimeUi("Tallyfox — Bilan d’entraînement généré automatiquement •")} ${SITE_URL}<br>${runtimeUi("Export CSV compatible Pronote / École Directe / Educartable. L’enseignant conserve l’appréciation des compétences scolaires ; ce bilan porte uniquement sur les exercices disponibles et les parties récentes synchronisées.")}</footer>`;
}

/**
 * Text for the title of a mark, such as "85% (3 parties)"; the number of games selects the
 * singular or the plural. It is declared after assessmentReport, which works because it is called
 * when a report is drawn, after the module has loaded.
 */
const figures = ({ pct, games }: CompetenceEvaluation): string =>
  runtimeUi("{pct}% ({games} {games|partie|parties})", { pct, games });
