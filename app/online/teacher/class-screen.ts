// The screen of one class: how pupils join, the list of pupils, and links to all tools.

import { formatDay } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { TeacherClassView } from "../../rules/replies/class-replies.ts";
import { menuTournoisProf } from "../tournaments/teacher-tournaments.ts";
import { ajouterEleveClasse, PUPIL_CODE_FIELD, retirerEleve, scannerEleveClasse } from "./add-pupils.ts";
import { menuEvaluationPeriode } from "./assessment-screen.ts";
import { findClass } from "./class-progress.ts";
import { genererRapportClasse } from "./class-report.ts";
import { supprimerClasse } from "./delete-class.ts";
import { textField } from "./form-fields.ts";
import { demanderResetCodeEleve } from "./help-code.ts";
import { menuCreerDevoir } from "./homework-form.ts";
import { menuDevoirsClasse } from "./homework-list.ts";
import { menuAssocierNoms } from "./real-names-screen.ts";
import "./neighbours.ts";
import { menuProgressEleve } from "./progress-screen.ts";
import { menuRevisionProgramme } from "./revision-screens.ts";
import { drawTeacherScreen, openTeacherScreen } from "./teacher-request.ts";

/**
 * Only the class id is handed in, so the entry is looked up anew at every opening: `load` finds it
 * and `draw` turns it into the screen. `isAdding` is merely passed on to `drawClass`. The class
 * cards of the list leave it out, so they open the class without moving the focus.
 */
export const menuDetailClasse = (classId: string, isAdding = false): Promise<void> =>
  openTeacherScreen({
    frame: {
      title: t("teacher_class_title"),
      heroBadge: runtimeUi("Détail"),
      // Taken from `page` at the moment of the click, because classes-screen.ts imports this
      // module and an import back would close a circle. With nothing offered under that name, `?.`
      // makes the button do nothing.
      backAction: () => page.menuMesClasses?.(),
    },
    load: (request) => findClass(request, classId),
    // A class that is not found does not count as a failure: the teacher lands on the list of
    // classes, and the texts under `failed` are not used.
    draw: (found) => (found ? drawClass(found, isAdding) : page.menuMesClasses?.()),
    failed: {
      subtitle: t("teacher_class_error_subtitle"),
      // `||` rather than `??`, so that an empty reason is replaced by the general sentence too.
      message: (reason) => reason || runtimeUi("Impossible de charger la classe"),
    },
  });

/**
 * Draws from the one entry it is given, without a further request. The form and the tools appear
 * for an empty class as well, since that is where its first pupil is added.
 */
function drawClass(entry: TeacherClassView, isAdding: boolean): void {
  const { id, className, students } = entry;
  drawTeacherScreen(
    {
      title: html`${renderUiIcon("school")} ${className}`,
      subtitle: runtimeUi("{v0} {v0|élève|élèves}", { v0: students.length }),
      heroBadge: runtimeUi("Classe"),
      backAction: () => page.menuMesClasses?.(),
    },
    html`${addPupilForm(id)}
${
  students.length > 0
    ? html`<ul class="teacher-cards teacher-class">${students.map((pupil) => pupilCard(id, pupil))}</ul>`
    : html`<p>${runtimeUi("Aucun élève dans cette classe.")}</p>`
}
${tools(entry)}`,
  );
  // Has to come after `drawTeacherScreen`, because the field is part of the markup handed to it.
  // Without the field in the document, `?.` would skip the focus silently.
  if (isAdding) document.getElementById(PUPIL_CODE_FIELD)?.focus();
}

const addPupilForm = (classId: string): Markup => {
  const send = (event: MouseEvent) => {
    // The button "Ajouter" has no `type`, so inside a form it submits, also when Enter is pressed
    // in the field. Without this line the browser would send the form itself and load the page
    // anew.
    event.preventDefault();
    // The code that was typed is not passed along, only the class. The field carries the id
    // `PUPIL_CODE_FIELD`, which comes from the same module as this action.
    return ajouterEleveClasse(classId);
  };
  // Serves both scan buttons: `false` for a single QR code, `true` for the whole class in one go.
  const scan = (batch: boolean) => uiActionAttrs(() => scannerEleveClasse(classId, batch));
  return html`<form class="info-panel teacher-form"><h2>${runtimeUi("Ajouter un élève")}</h2>${textField(
    PUPIL_CODE_FIELD,
    runtimeUi("Code de rattachement de l’élève"),
    {
      longest: 40,
      example: "ABCD-EFGH-JKLM",
      help: runtimeUi(
        "Dans le profil de l’élève, génère un code de rattachement pour Classe. Il expire après 15 minutes et ne donne aucun accès à la récupération du compte.",
      ),
    },
  )}
<p class="panel-desc"><small>${runtimeUi("L’élève le trouve ici : Profil → « Rattacher à une famille ou une classe » → « Classe ».")} ${runtimeUi("Un élève peut créer ce code à partir de 15 ans. Les plus jeunes jouent dans une séance, sans rattachement.")}</small></p>
<div class="network-actions"><button class="validate-btn" ${uiActionAttrs(send, { asks: true })}>${renderUiIcon("plus")} ${runtimeUi("Ajouter")}</button>
<button type="button" class="mini-action-btn" ${scan(false)}>${renderUiIcon("camera")} ${runtimeUi("Scanner un QR")}</button>
<button type="button" class="mini-action-btn" ${scan(true)}>${renderUiIcon("scan")} ${runtimeUi("Scanner toute la classe")}</button></div></form>`;
};

/**
 * The card holds its buttons side by side, since HTML does not allow a button within a button.
 */
function pupilCard(classId: string, pupil: TeacherClassView["students"][number]): Markup {
  const { playerId, playerName, level, xp, lastPlayedDate, canHelpRecovery } = pupil;
  const played = formatDay(lastPlayedDate, { day: "numeric", month: "short", year: "numeric" });
  // A pupil without level or points is shown as level 1 with 0 XP. If `played` is empty, the
  // second part is falsy and is filtered out before joining, so no bullet is left at the end.
  const line = [
    runtimeUi("Niv. {level} • {xp} XP", { level: level || 1, xp: xp || 0 }),
    played && labelled(runtimeUi("Dernière activité"), played),
  ];
  // These buttons show an icon only. The label read aloud adds the pupil's name, otherwise the
  // same two buttons would sound alike on every card.
  const button = (icon: UiIconName, label: string, act: () => unknown) =>
    html`<button type="button" class="icon-btn" title="${label}" aria-label="${labelled(label, playerName)}" ${uiActionAttrs(act, { stopPropagation: true })}>${renderUiIcon(icon)}</button>`;
  // "Inconnu" replaces a missing name only in what is shown here; the actions get `playerName` as
  // it came.
  return html`<li class="card"><button type="button" class="teacher-opens" ${uiActionAttrs(() => menuProgressEleve(playerId, classId))}><strong>${playerName || runtimeUi("Inconnu")}</strong><span class="num">${line.filter(Boolean).join(" • ")}</span></button>
${canHelpRecovery && button("key", runtimeUi("Aider à récupérer le compte"), () => demanderResetCodeEleve(classId, playerId, playerName))}
${button("trash", runtimeUi("Retirer de la classe"), () => retirerEleve(classId, playerId, playerName))}</li>`;
}

const tool = (icon: UiIconName, label: string, open: () => unknown): Markup =>
  html`<button type="button" class="mini-action-btn" ${uiActionAttrs(open, { asks: true })}>${renderUiIcon(icon)} ${label}</button>`;

/**
 * Most tools need only the id. The tournaments get nothing, as they are not opened for one class,
 * and deleting also takes the name, which its question quotes.
 */
const tools = ({ id, className }: TeacherClassView): Markup =>
  html`<nav class="network-actions" aria-label="${runtimeUi("Outils de la classe")}">${tool("edit", runtimeUi("Noms réels (LSU / Pronote / École Directe)"), () => menuAssocierNoms(id))}
${tool("book", runtimeUi("Donner un devoir"), () => menuCreerDevoir(id))}
${tool("graduation", runtimeUi("Révision programme"), () => menuRevisionProgramme(id))}
${tool("file", runtimeUi("Voir les devoirs"), () => menuDevoirsClasse(id))}
${tool("printer", runtimeUi("Rapport de classe (PDF)"), () => genererRapportClasse(id))}
${tool("chart", runtimeUi("Évaluation par période"), () => menuEvaluationPeriode(id))}
${tool("trophy", runtimeUi("Tournois bracket"), () => menuTournoisProf())}
<button type="button" class="mini-action-btn is-danger" ${uiActionAttrs(() => supprimerClasse(id, className))}>${renderUiIcon("trash")} ${runtimeUi("Supprimer cette classe")}</button></nav>`;

// Lets other modules open this screen through `page` without importing it, the way this one
// reaches the list of classes.
offerScreens({ menuDetailClasse });
