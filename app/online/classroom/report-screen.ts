/*
 * Shows the teacher a session report on screen and offers to print it. The room is turned into a
 * `TeacherReport` once, and all sections, the recommendations and the print button read that same
 * object, so paper and screen agree even if the room changes meanwhile. Sections about errors
 * appear only when there are some. Labels are passed around as French source texts and translated
 * where they are drawn.
 */
import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { withPowers } from "../../game/questions/question-layout.ts";
import { MASTERED } from "../../rules/mastery.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { recommendationsFor } from "./report-advice.ts";
import { imprimerBilanEnseignant } from "./report-print.ts";
import { askedText, renderErrors, renderPupilTable, renderTable } from "./report-tables.ts";
import { buildTeacherReport, type TeacherReport } from "./session-report.ts";

/** `back` returns to the screen from which the report was opened. */
export function afficherBilanEnseignant(room: RoomView | null, back: () => unknown): void {
  // Without a room, the report is built from an empty object, so the screen still opens and can be
  // left again.
  const report = buildTeacherReport(room ?? {});
  // Translates the title itself, so callers pass the source text and not a translated one.
  const section = (title: string, content: Markup) =>
    html`<section class="info-panel"><h2>${runtimeUi(title)}</h2>${content}</section>`;
  // The pupils are already sorted into groups here. The limits of 60 and 80 % on the chips are
  // only wording, so they have to be changed together with the sorting in `buildTeacherReport`.
  const { accuracyBuckets: groups } = report;
  // The session title is left out when it repeats the heading, and `filter(Boolean)` also removes
  // empty labels, so no separator is left without text beside it.
  renderScreen({
    title: renderUiLabel(t("teacher_bilan_title")),
    subtitle: t("teacher_bilan_subtitle"),
    heroBadge: runtimeUi("Synthèse pédagogique"),
    navSection: "sessions",
    backAction: back,
    content: html`<div class="class-page"><section class="info-panel"><p class="panel-kicker">${runtimeUi("Séance express terminée")}</p><h2>${report.title}</h2>
<p class="panel-desc">${[report.sessionTitle !== report.title && report.sessionTitle, report.levelLabel, report.operationLabel].filter(Boolean).join(" • ")}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => imprimerBilanEnseignant(report))}>${renderUiIcon("printer")} ${runtimeUi("Imprimer le bilan")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => page.menuClassementPartage?.())}>${runtimeUi("Retour à la salle")}</button></div></section>
${section("Indicateurs utiles", renderIndicators(report))}
<div class="collections-strip">${group("Fragiles", "{n} {n|élève|élèves} < 60 %", groups.fragile)}
${group("À consolider", "{n} {n|élève|élèves} de 60 à 79 %", groups.a_consolider)}${group("Acquis", "{n} {n|élève|élèves} ≥ 80 %", groups.acquis)}</div>
${section("Élèves en réussite", renderPupilTable(report, "topStudents"))}
${section("Élèves à accompagner", renderPupilTable(report, "studentsNeedingHelp"))}
${report.studentErrors.length > 0 && section("Erreurs par élève", renderErrors(report.studentErrors))}
${
  report.commonErrors.length > 0 &&
  section(
    "Questions les plus ratées",
    html`<div class="collections-strip">${report.commonErrors.map(
      ({ question, count }) =>
        html`<span class="chip"><span>${withPowers(askedText(question))} · ${runtimeUi("{n} {n|erreur|erreurs}", { n: count })}</span></span>`,
    )}</div>`,
  )
}
${section("Recommandations pédagogiques", html`<ul class="class-advice">${recommendationsFor(report).map((text) => html`<li>${withPowers(text)}</li>`)}</ul>`)}</div>`,
  });
}

/**
 * The number fills the text and also chooses its form: 1 gives "1 élève < 60 %", 3 gives "3 élèves
 * < 60 %".
 */
const group = (label: string, text: string, n: number) =>
  html`<span class="chip">${labelled(runtimeUi(label), runtimeUi(text, { n }))}</span>`;

/** A table of figures, each explained in one line. */
function renderIndicators(report: TeacherReport): Markup {
  const { participantCount, averageAccuracy, averageScore, completionRate, scoreSpread } = report;
  const points = (n: number) => runtimeUi("{n} pts", { n });
  // Used three times: as a figure, to choose the reading of the completion rate, and as the number
  // that sets singular or plural in the readings.
  const lost = report.idleOrLeftParticipants;
  // Each row holds a label, a value and the reading that fits it, tested from the best case down.
  // A completion rate of 95 % is praised; 60 % is put down to lost pupils if there are any,
  // otherwise to a round closed early. The limits of 65 for accuracy and 20 for the score spread
  // also stand in `recommendationsFor`; if only one place is changed, the table and the advice can
  // contradict each other.
  const rows: [label: string, value: string | number, reading: string][] = [
    [
      "Participants",
      participantCount,
      participantCount ? "La classe a participé à la séance." : "Aucune réponse reçue.",
    ],
    [
      "Réussite moyenne",
      `${averageAccuracy} %`,
      averageAccuracy >= MASTERED
        ? "Automatismes solides."
        : averageAccuracy >= 65
          ? "Compétence en cours de consolidation."
          : "Remédiation à prévoir.",
    ],
    [
      "Score moyen",
      points(averageScore),
      averageScore >= 30 ? "Bon engagement global." : "Prévoir une séance plus guidée.",
    ],
    [
      "Taux de remise",
      `${completionRate} %`,
      completionRate >= 90
        ? "Connexion et consignes bien tenues."
        : lost
          ? "{n|Un élève a|Des élèves ont} décroché ou quitté la salle."
          : "Tout le monde n’avait pas fini quand la manche a été close.",
    ],
    [
      "Écart de score",
      points(scoreSpread),
      scoreSpread >= 20 ? "Hétérogénéité forte : différencier la prochaine manche." : "Écarts de performance contenus.",
    ],
    [
      "Connexions perdues",
      lost,
      lost ? "Prévoir un sas de reconnexion avant la suite." : "Aucun décrochage réseau détecté.",
    ],
  ];
  // Every reading is translated with the number of lost pupils, although only the one on the
  // completion rate uses it: 1 gives "Un élève a", 2 gives "Des élèves ont". A new reading with
  // `{n}` would get this number too, not the value of its own row.
  return renderTable(
    rows,
    [
      { label: "Indicateur", value: ([label]) => runtimeUi(label) },
      { label: "Valeur", isNumber: true, value: ([, value]) => value },
      { label: "Lecture rapide", value: ([, , reading]) => runtimeUi(reading, { n: lost }) },
    ],
    "",
  );
}
