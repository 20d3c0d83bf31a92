// One class: what to do next, how each pupil's week went, and the way to every tool.

import { listed } from "../../core/language/joined-texts.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { TeacherClassView, TeacherHomework } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuTournoisProf } from "../tournaments/teacher-tournaments.ts";
import { ajouterEleveClasse, PUPIL_CODE_FIELD, scannerEleveClasse } from "./add-pupils.ts";
import { menuEvaluationPeriode } from "./assessment-screen.ts";
import { classProgress, findClass } from "./class-progress.ts";
import { genererRapportClasse } from "./class-report.ts";
import { adviceFor, isHelped, type PupilWeek, quietPupils, weekOf } from "./class-week.ts";
import { supprimerClasse } from "./delete-class.ts";
import { textField } from "./form-fields.ts";
import { menuCreerDevoir } from "./homework-form.ts";
import { homeworkRow, menuDevoirsClasse } from "./homework-list.ts";
import { menuAssocierNoms } from "./real-names-screen.ts";
import "./neighbours.ts";
import { pupilTable } from "./pupil-table.ts";
import { helpPupils } from "./quick-homework.ts";
import { menuRevisionProgramme } from "./revision-screens.ts";
import { drawTeacherScreen, openTeacherScreen, type TeacherRequest, teacherRequest } from "./teacher-request.ts";

const WEEK = "classWeek";

export const menuDetailClasse = (classId: string, isAdding = false): Promise<void> =>
  openTeacherScreen({
    frame: {
      title: t("teacher_class_title"),
      heroBadge: runtimeUi("Détail"),
      backAction: () => page.menuMesClasses?.(),
    },
    load: (request) => findClass(request, classId),
    draw: (found) => (found ? drawClass(found, isAdding) : page.menuMesClasses?.()),
    failed: {
      subtitle: t("teacher_class_error_subtitle"),
      message: (reason) => reason || runtimeUi("Impossible de charger la classe"),
    },
  });

function drawClass(entry: TeacherClassView, isAdding: boolean): Promise<void> | undefined {
  const { id, className, niveau, students } = entry;
  drawTeacherScreen(
    {
      title: html`${renderUiIcon("school")} ${className}`,
      subtitle: [niveau && getLevelLabel(niveau), runtimeUi("{v0} {v0|élève|élèves}", { v0: students.length })]
        .filter(Boolean)
        .join(" • "),
      heroBadge: runtimeUi("Classe"),
      backAction: () => page.menuMesClasses?.(),
    },
    students.length > 0
      ? html`<div class="teacher-desk" id="${WEEK}">${classWeek(
          entry,
          students.map((pupil) => ({ pupil, days: [] })),
        )}</div>
<details class="fold" ${isAdding && "open"}><summary>${renderUiIcon("user-add")} ${runtimeUi("Ajouter un élève")}</summary>${addPupilForm(id, "mini-action-btn")}</details>
${foot(entry)}`
      : html`<section class="info-panel"><h2>${runtimeUi("Ajouter un élève")}</h2><p class="panel-desc">${runtimeUi("Aucun élève dans cette classe.")}</p>${addPupilForm(id, "validate-btn")}</section>${tools(entry)}${foot(entry)}`,
  );
  if (isAdding) document.getElementById(PUPIL_CODE_FIELD)?.focus();
  return students.length > 0 ? fillWeek(entry) : undefined;
}

/** The class stands at once; what its pupils did comes a moment later. */
async function fillWeek(entry: TeacherClassView): Promise<void> {
  const slot = document.getElementById(WEEK)!;
  const request = teacherRequest();
  const [progress, homeworks] = await Promise.all([
    classProgress(request, entry.students),
    openHomeworks(request, entry.id),
  ]).catch(() => [[], []]);
  if (!request.isCurrent() || !slot.isConnected) return;
  const now = Date.now();
  const weeks = entry.students.map((pupil, i) => weekOf(pupil, progress[i], now));
  redraw(slot, classWeek(entry, weeks, homeworks));
}

const openHomeworks = ({ ask }: TeacherRequest, classId: string): Promise<TeacherHomework[]> =>
  ask((id, token) => RoomClient.fetchTeacherHomeworks(ONLINE_SERVER_URL, id, token)).then(
    ({ homeworks }) => homeworks.filter((homework) => homework.classId === classId && !homework.isExpired),
    () => [],
  );

/** `homeworks` is missing while the week is on its way. */
const classWeek = (
  entry: TeacherClassView,
  weeks: readonly PupilWeek[],
  homeworks?: readonly TeacherHomework[],
): Markup => html`${nextStep(entry, weeks, homeworks)}
${
  homeworks?.length
    ? html`<section><div class="section-head"><h2>${runtimeUi("Devoirs en cours")}</h2></div><ul class="teacher-cards">${homeworks.map((homework) => homeworkRow(homework, "teacher"))}</ul></section>`
    : NOTHING
}
${tools(entry)}
${pupilTable(entry.id, weeks, !homeworks)}`;

const MOST_NAMES = 6;

const namesOf = (weeks: readonly PupilWeek[]): string => {
  const names = weeks.map(({ pupil }) => pupil.playerName || runtimeUi("Inconnu"));
  const more = names.length - MOST_NAMES;
  return listed(more > 0 ? [...names.slice(0, MOST_NAMES), runtimeUi("{n} de plus", { n: more })] : names);
};

/** No advice can mean four things. */
function calmNews(weeks: readonly PupilWeek[], homeworks: readonly TeacherHomework[]): string {
  const troubled = weeks.filter(({ weakness }) => weakness);
  if (troubled.length > 0)
    return troubled.every((week) => isHelped(week, homeworks))
      ? runtimeUi("{n|L’élève qui peine a|Ceux qui peinent ont} déjà un devoir.", { n: troubled.length })
      : runtimeUi("Ce qui bloque n’est pas au programme de la classe.");
  return weeks.some(({ success }) => success !== undefined)
    ? runtimeUi("Rien ne bloque en ce moment.")
    : runtimeUi("Pas encore de partie à analyser.");
}

/** What the teacher can do today for those who need her, at one click. */
function nextStep(
  { id, niveau }: TeacherClassView,
  weeks: readonly PupilWeek[],
  homeworks?: readonly TeacherHomework[],
): Markup {
  if (!homeworks)
    return html`<section class="info-panel teacher-next" aria-busy="true"><h2>${runtimeUi("La semaine de vos élèves…")}</h2></section>`;
  const advice = adviceFor(weeks, niveau, homeworks);
  const quiet = quietPupils(weeks, Date.now());
  const sleeping =
    quiet.length > 0 &&
    html`<p class="teacher-quiet">${renderUiIcon("moon")} ${runtimeUi("Pas joué depuis une semaine : {names}", { names: namesOf(quiet) })}</p>`;
  if (!advice)
    return html`<section class="info-panel teacher-next"><h2>${calmNews(weeks, homeworks)}</h2>
${sleeping}<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => menuCreerDevoir(id))}>${renderUiIcon("book")} ${runtimeUi("Donner un devoir")}</button></div></section>`;

  const { operation, pupils } = advice;
  const send = async () => {
    const ids = pupils.map(({ pupil }) => pupil.playerId);
    if (await helpPupils(id, advice.niveau, operation, ids)) await menuDetailClasse(id);
  };
  return html`<section class="info-panel teacher-next"><p class="panel-kicker">${renderUiIcon("hint")} ${runtimeUi("À faire maintenant")}</p>
<h2>${runtimeUi("{operation} : {n} {n|élève a besoin|élèves ont besoin} d’entraînement", { operation: getOperationLabel(operation), n: pupils.length })}</h2>
<p class="panel-desc">${namesOf(pupils)}</p>${sleeping}
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(send, { asks: true })}>${renderUiIcon("book")} ${runtimeUi("{n|Lui|Leur} donner 3 parties ({level})", { n: pupils.length, level: getLevelLabel(advice.niveau) })}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => menuCreerDevoir(id))}>${runtimeUi("Donner un devoir à la classe")}</button></div></section>`;
}

const addPupilForm = (classId: string, kind: "validate-btn" | "mini-action-btn"): Markup => {
  const send = (event: MouseEvent) => {
    event.preventDefault();
    return ajouterEleveClasse(classId);
  };
  const scan = (batch: boolean) => uiActionAttrs(() => scannerEleveClasse(classId, batch));
  return html`<form class="teacher-form">${textField(PUPIL_CODE_FIELD, runtimeUi("Code de rattachement de l’élève"), {
    longest: 40,
    example: "ABCD-EFGH-JKLM",
    help: runtimeUi(
      "Dans le profil de l’élève, génère un code de rattachement pour Classe. Il expire après 15 minutes et ne donne aucun accès à la récupération du compte.",
    ),
  })}
<p class="panel-desc"><small>${runtimeUi("Un élève peut créer ce code à partir de 15 ans. Les plus jeunes jouent dans une séance, sans rattachement.")}</small></p>
<div class="network-actions"><button class="${kind}" ${uiActionAttrs(send, { asks: true })}>${renderUiIcon("plus")} ${runtimeUi("Ajouter")}</button>
<button type="button" class="mini-action-btn" ${scan(false)}>${renderUiIcon("camera")} ${runtimeUi("Scanner un QR")}</button>
<button type="button" class="mini-action-btn" ${scan(true)}>${renderUiIcon("scan")} ${runtimeUi("Scanner toute la classe")}</button></div></form>`;
};

const tool = (icon: UiIconName, label: string, open: () => unknown): Markup =>
  html`<button type="button" class="mini-action-btn" ${uiActionAttrs(open, { asks: true })}>${renderUiIcon(icon)} ${label}</button>`;

/** Above the tools of a class with pupils stands its next step, which gives homework already. */
const tools = ({ id, students }: TeacherClassView): Markup =>
  html`<nav class="network-actions" aria-label="${runtimeUi("Outils de la classe")}">${students.length === 0 && tool("book", runtimeUi("Donner un devoir"), () => menuCreerDevoir(id))}
${tool("graduation", runtimeUi("Révision programme"), () => menuRevisionProgramme(id))}
${tool("file", runtimeUi("Voir les devoirs"), () => menuDevoirsClasse(id))}
${tool("chart", runtimeUi("Évaluation par période"), () => menuEvaluationPeriode(id))}
${tool("printer", runtimeUi("Rapport de classe (PDF)"), () => genererRapportClasse(id))}
${tool("edit", runtimeUi("Noms réels (LSU / Pronote / École Directe)"), () => menuAssocierNoms(id))}
${tool("trophy", runtimeUi("Tournois bracket"), () => menuTournoisProf())}</nav>`;

const foot = ({ id, className }: TeacherClassView): Markup =>
  html`<div class="network-actions"><button type="button" class="mini-action-btn is-danger" ${uiActionAttrs(() => supprimerClasse(id, className))}>${renderUiIcon("trash")} ${runtimeUi("Supprimer cette classe")}</button></div>`;

offer({ menuDetailClasse });
