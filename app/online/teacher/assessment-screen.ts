// The screen that selects the period to assess, prints the report and exports the file for the school register.

import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal, showMessage } from "../../core/screen/modal.ts";
import { printHtmlDocument } from "../../core/screen/report.ts";
import { downloadTextFile } from "../../core/sharing/sharing.ts";
import { GAMES_KEPT } from "../../game/progress/game-save.ts";
import { isStaleRequest } from "../client/reauth.ts";
import { assessClass } from "./assessment.ts";
import { assessmentReport, reportDate } from "./assessment-report.ts";
import "./neighbours.ts";
import { currentPeriod, lastSpan, PERIODES_SCOLAIRES, periodLabel, periodMonths } from "./periods.ts";
import { registerCsv, registerFile } from "./register-csv.ts";
import { drawTeacherScreen, loadingRows, teacherErrorMessage, teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Draws the list of periods without asking the server for anything. Each card has two actions, one
 * to print and one to export, and both receive ids and load the assessment when they are pressed.
 */
export function menuEvaluationPeriode(classId: string): void {
  // The cards find the current period with ===, so currentPeriod() must return one of the objects
  // of PERIODES_SCOLAIRES. A copy would leave no card highlighted.
  const current = currentPeriod();
  drawTeacherScreen(
    {
      title: t("teacher_eval_title"),
      subtitle: t("teacher_eval_subtitle"),
      heroBadge: runtimeUi("Évaluation"),
      // The page of the class is reached through the page object and not by an import. If it is
      // not there, the back button does nothing.
      backAction: () => page.menuDetailClasse?.(classId),
    },
    html`<section class="info-panel"><h2>${runtimeUi("Comment ça marche")}</h2><p class="panel-desc">${runtimeUi("Choisissez une période : les résultats des élèves sont analysés et donnent un bilan indicatif des exercices faits au niveau de la classe. Chaque famille d’exercices est jugée :")}</p>
<p class="teacher-verdicts"><strong data-tone="good">${runtimeUi("Acquis")}</strong><strong data-tone="fair">${runtimeUi("En cours")}</strong><strong data-tone="weak">${runtimeUi("Non acquis")}</strong></p>
<p class="panel-desc">${runtimeUi("Imprimez chaque bilan à la fin de sa période : d’un élève, seules les {n} dernières parties sont gardées.", { n: GAMES_KEPT })}</p></section>
<ul class="teacher-cards">${PERIODES_SCOLAIRES.map((period) => {
      const { id } = period;
      const isCurrent = period === current;
      const { from, until } = lastSpan(period);
      const isRunning = new Date() < until;
      const months = `${periodMonths(period)} ${from.getFullYear()}${isRunning ? ` ${runtimeUi("(période en cours)")}` : ""}`;
      const csv = runtimeUi("Exporter en CSV");
      return html`<li class="card ${isCurrent && "is-current"}">${renderUiIcon("calendar")}
<button type="button" class="teacher-opens" ${uiActionAttrs(() => lancerEvaluationPeriode(classId, id))}><strong>${periodLabel(period)}</strong><span>${months}</span></button>
<button type="button" class="icon-btn" title="${csv}" aria-label="${labelled(csv, periodLabel(period))}" ${uiActionAttrs(() => exporterEvaluationCSV(classId, id), { asks: true, stopPropagation: true })}>${renderUiIcon("download")}</button></li>`;
    })}</ul>`,
  );
}

/**
 * Undefined for an unknown id; both callers then stop without a message.
 */
const periodCalled = (id: string) => PERIODES_SCOLAIRES.find((period) => period.id === id);

/**
 * Shows a loading screen, assesses the class, returns to the list of periods, prints, and then
 * offers the CSV. Every step after the wait depends on the outcome of the one before it.
 */
async function lancerEvaluationPeriode(classId: string, periodeId: string): Promise<void> {
  const period = periodCalled(periodeId);
  if (!period) return;
  // Serves as the back button and also as the way out after success or failure, so the loading
  // screen does not stay behind.
  const back = () => menuEvaluationPeriode(classId);
  // Shared by the loading screen and the screen for an empty class, which differ in their subtitle
  // and content.
  const frame = {
    title: html`${renderUiIcon("edit")} ${periodLabel(period)}`,
    heroBadge: runtimeUi("Évaluation"),
    backAction: back,
  };
  drawTeacherScreen(
    { ...frame, subtitle: t("teacher_report_loading") },
    loadingRows(runtimeUi("Chargement des données élèves…")),
  );
  // Kept in a variable because isCurrent() is asked again after the wait, both here and in the
  // catch block.
  const request = teacherRequest();
  try {
    const assessment = await assessClass(request, classId, period);
    // The teacher may have moved on during the wait. A late answer must neither replace the newer
    // screen nor start a print.
    if (!request.isCurrent()) return;
    // assessClass gives undefined instead of throwing when there is nobody to assess, so this case
    // gets its own screen and no error message. The back button in the frame still leads to the
    // list.
    if (!assessment)
      return drawTeacherScreen(
        { ...frame, subtitle: runtimeUi("Aucun élève à évaluer") },
        html`<div class="empty">${renderUiIcon("group")}<h2>${runtimeUi("Cette classe ne contient aucun élève.")}</h2><p>${runtimeUi("Ajoute des élèves à la classe avant de lancer une évaluation par période.")}</p></div>`,
      );
    const title = runtimeUi("Bilan {v0} - {v1} - {v2}", {
      v0: assessment.className,
      v1: periodLabel(period),
      v2: reportDate(),
    });
    // Drawn before printing, so the list of periods is already in place of the loading screen when
    // the print ends or does not take place.
    back();
    // A falsy answer ends here, because the dialog that follows says that the report was
    // generated. An exception while printing goes to the catch block, like a failed request.
    if (!(await printHtmlDocument(title, assessmentReport(assessment)))) return;
  } catch (error) {
    // An error of an outdated request is dropped without a message.
    if (isStaleRequest(error)) return;
    // The list is redrawn if this request is still the current one. The message below is shown in
    // either case.
    if (request.isCurrent()) back();
    // The general text is used when teacherErrorMessage has nothing to say, an empty string
    // included.
    const reason = teacherErrorMessage(error) || runtimeUi("Impossible de générer l'évaluation");
    return showMessage(`⚠️ ${runtimeUi("Erreur : {reason}", { reason })}`);
  }
  // The export loads and assesses the class again and does not reuse the printed assessment, so
  // games that arrived in between can change the figures.
  offerCsv(() => exporterEvaluationCSV(classId, periodeId));
}

/** Confirms that the report was printed, and offers the register file. */
function offerCsv(exportCsv: () => unknown): void {
  // The dialog is closed first, because the export may open a message of its own, for an error or
  // a class without pupils. The variable modal is assigned below, before a button can be pressed.
  const take = () => {
    modal.close();
    return exportCsv();
  };
  const modal: Modal =
    openModal(html`<dialog class="dialog" aria-labelledby="reportDoneTitle"><h2 id="reportDoneTitle">${renderUiIcon("check-circle")} ${runtimeUi("Bilan PDF généré !")}</h2>
<p>${runtimeUi("Voulez-vous aussi exporter en CSV (compatible Pronote / École Directe / LSU) ?")}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(take)}>${renderUiIcon("download")} ${runtimeUi("Exporter en CSV")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Fermer")}</button></div></dialog>`);
}

/**
 * Called from the card and from the dialog after printing. It draws no screen, so it needs neither
 * a loading frame nor a way back: the result is a file or a message.
 */
async function exporterEvaluationCSV(classId: string, periodeId: string): Promise<void> {
  const period = periodCalled(periodeId);
  if (!period) return;
  try {
    const assessment = await assessClass(teacherRequest(), classId, period);
    if (!assessment) return showMessage(runtimeUi("Aucun élève."));
    downloadTextFile(registerFile(assessment), registerCsv(assessment), "text/csv;charset=utf-8");
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur"));
  }
}
