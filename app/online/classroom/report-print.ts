// The printed session report: one page about the class, then the errors of each pupil.

import { formatIsoDate } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { printHtmlDocument } from "../../core/screen/report.ts";
import { withPowers } from "../../game/questions/question-layout.ts";
import { recommendationsFor } from "./report-advice.ts";
import { answerText, askedText, renderPupilTable, renderTable } from "./report-tables.ts";
import type { PupilErrors, TeacherReport } from "./session-report.ts";

/**
 * Uses the same pupil tables and recommendations as the report on screen, so a change to those
 * shows in both. The errors of each pupil start on a new page, and without errors that heading is
 * left out too, so no empty page is printed.
 */
function renderTeacherReportHtml(report: TeacherReport): Markup {
  const { participantCount, averageAccuracy, averageScore, completionRate, strongestTeam, weakestTeam } = report;
  // Takes the French source text as its label and translates it here. The value is printed as it
  // comes, so the caller adds the unit, as in "72 %".
  const card = (label: string, value: string | number) =>
    html`<div class="card"><strong>${runtimeUi(label)}</strong><br>${value}</div>`;
  // The dash stands for a missing team. It appears only when one of the two is missing: when both
  // are the same empty value, they count as equal below and neither line is printed.
  const team = (place: TeacherReport["strongestTeam"]) =>
    place ? runtimeUi("{v0} ({v1} pts)", { v0: shownName(place.teamName), v1: place.score }) : "—";
  // The labels are still source texts and are translated when the line is put together. `as const`
  // keeps each entry a pair of label and value.
  const facts = [
    ["Séance", report.sessionTitle],
    ["Niveau", report.levelLabel],
    ["Opération", report.operationLabel],
    ["Fin", formatIsoDate(report.finishedAt)],
  ] as const;
  // The two teams are compared as objects, not by name, so a single team is recognised only when
  // both fields hold the very same object. The recommendations go through `withPowers` because
  // they can quote questions.
  return html`<h1>${report.title}</h1><p class="meta">${facts.map(([label, value]) => labelled(runtimeUi(label), value)).join(" • ")}</p>
<div class="grid">${card("Participants", participantCount)}${card("Réussite moyenne", `${averageAccuracy} %`)}
${card("Score moyen", runtimeUi("{n} pts", { n: averageScore }))}${card("Taux de remise", `${completionRate} %`)}</div>
<h2>${runtimeUi("Élèves en réussite")}</h2>${renderPupilTable(report, "topStudents")}
<h2>${runtimeUi("Élèves à accompagner")}</h2>${renderPupilTable(report, "studentsNeedingHelp")}
<h2>${runtimeUi("Lecture de classe")}</h2><ul>${
    // With a single team, both lines would name it.
    strongestTeam !== weakestTeam &&
    html`<li>${labelled(runtimeUi("Équipe la plus en réussite"), team(strongestTeam))}</li><li>${labelled(runtimeUi("Équipe à soutenir"), team(weakestTeam))}</li>`
  }${recommendationsFor(report).map((text) => html`<li>${withPowers(text)}</li>`)}</ul>
${report.studentErrors.length > 0 && html`<h2 style="break-before:page">${runtimeUi("Détail des erreurs par élève")}</h2>${report.studentErrors.map(errorsOfOne)}`}`;
}

/** Kept on one page, so that the teacher can cut it out for the pupil. */
const errorsOfOne = ({ studentName, accuracy, errors }: PupilErrors): Markup =>
  html`<section style="break-inside:avoid;margin-top:18px"><h3>${runtimeUi("{name} ({accuracy} % de réussite — {n} {n|erreur|erreurs})", { name: shownName(studentName), accuracy, n: errors.length })}</h3>
${renderTable(
  errors,
  [
    { label: "Question", value: ({ question }) => withPowers(askedText(question)) },
    { label: "Réponse attendue", value: ({ expected }) => html`<strong>${answerText(expected)}</strong>` },
    {
      label: "Réponse donnée",
      value: ({ given }) => html`<span style="color:#b3261e">${answerText(given)}</span>`,
    },
  ],
  "",
)}</section>`;

/**
 * The title is used twice: in the name of the printed document and as the heading on the page. The
 * promise is the one from `printHtmlDocument`, passed on unchanged.
 */
export const imprimerBilanEnseignant = (report: TeacherReport): Promise<boolean> =>
  printHtmlDocument(runtimeUi("Bilan enseignant - {v0}", { v0: report.title }), renderTeacherReportHtml(report));
