// The form that assigns the real names of the school register to the players' names.

import { labelled } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import type { TeacherClassView } from "../../rules/replies/class-replies.ts";
import { menuEvaluationPeriode } from "./assessment-screen.ts";
import { findClass } from "./class-progress.ts";
import "./neighbours.ts";
import { getStudentRealNames, type RealNameMap, saveStudentRealNames } from "./real-names.ts";
import { drawTeacherScreen, openTeacherScreen } from "./teacher-request.ts";

/**
 * Shows a form with two name fields per pupil and saves what the teacher enters in this browser's
 * local storage. The class is loaded first, and nameRows fills the fields with the names already
 * stored. Each input carries its player id and name part as data attributes, and sauverNomsReels
 * reads them back from the document, so both functions must use the same attributes. After saving,
 * the teacher chooses between an assessment and the class.
 */
export function menuAssocierNoms(classId: string): Promise<void> {
  const back = () => page.menuDetailClasse?.(classId);
  const frame = {
    title: html`${renderUiIcon("edit")} ${runtimeUi("Noms réels")}`,
    subtitle: t("teacher_lsu_subtitle"),
    heroBadge: runtimeUi("LSU / Pronote"),
    backAction: back,
  };
  return openTeacherScreen({
    frame,
    load: (request) => findClass(request, classId),
    draw(entry) {
      // When the class is not found there is nobody to name, so the list of classes opens instead
      // of an empty form.
      if (!entry) {
        page.menuMesClasses?.();
        return;
      }
      // The save button has no type and therefore submits the form. Without preventDefault the
      // browser would reload the page before the names are handled.
      const save = (event: MouseEvent) => {
        event.preventDefault();
        return sauverNomsReels(classId);
      };
      drawTeacherScreen(
        frame,
        html`<section class="notice">${renderUiIcon("lock")}<div><h2>${runtimeUi("Pourquoi ?")}</h2><p>${runtimeUi("Les élèves jouent sous un pseudonyme. Pour exporter vers Pronote, École Directe, Educartable ou le LSU, associez chaque pseudonyme au vrai nom de l’élève (par exemple RenardMalin → MARTIN Léa).")}</p>
<p><strong>${runtimeUi("Ces noms restent sur cet appareil. Ils ne sont jamais envoyés.")}</strong></p></div></section>
<form class="info-panel teacher-names">${nameRows(entry)}
<div class="network-actions"><button class="validate-btn" ${uiActionAttrs(save)}>${runtimeUi("Enregistrer")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(back)}>${runtimeUi("Retour")}</button></div></form>`,
      );
    },
    failed: { message: (reason) => reason || runtimeUi("Erreur") },
  });
}

function nameRows({ id, students }: TeacherClassView): Markup[] {
  // Read once for all rows, so that not every field parses the stored text again.
  const names = getStudentRealNames(id);
  return students.map(({ playerId, playerName, pseudo }) => {
    const name = playerName || runtimeUi("Inconnu");
    const field = (part: "nom" | "prenom", label: string, example: string) =>
      html`<input class="form-input" data-real-name="${part}" data-player="${playerId}" aria-label="${labelled(label, name)}" placeholder="${example}" value="${names[playerId]?.[part]}" autocomplete="off" spellcheck="false">`;
    return html`<div class="teacher-name"><p><strong>${name}</strong><small>${pseudo ? labelled(runtimeUi("Pseudo dans l'app"), pseudo) : runtimeUi("Pseudo dans l'app")}</small></p>
${field("nom", runtimeUi("Nom"), runtimeUi("NOM"))}${field("prenom", runtimeUi("Prénom"), runtimeUi("Prénom"))}</div>`;
  });
}

async function sauverNomsReels(classId: string): Promise<void> {
  // The names of pupils who have left the class are kept, because they may return.
  const names: RealNameMap = { ...getStudentRealNames(classId) };
  // Each pupil has two inputs, so the loop meets every player twice, once for each part of the
  // name.
  for (const field of document.querySelectorAll<HTMLInputElement>("[data-real-name]")) {
    const { realName, player } = field.dataset;
    // Keeps the part already there and replaces only the one this input holds. For a new player, "
    // MARTIN " first gives nom "MARTIN" with an empty prenom, and the second input then adds
    // "Léa". A cleared field is stored as empty, and getRealName then falls back to the player's
    // name.
    names[player!] = { ...(names[player!] ?? { nom: "", prenom: "" }), [realName!]: field.value.trim() };
  }
  // Ends here when the device refuses to save, so the message of success below cannot appear for
  // names that were not stored.
  if (!saveStudentRealNames(classId, names))
    return showMessage(
      `⚠️ ${runtimeUi("Cet appareil n’a pas pu enregistrer les noms. Libérez de la place et réessayez.")}`,
    );
  const goesOn = await showQuitConfirmModal({
    title: runtimeUi("Noms enregistrés !"),
    message: runtimeUi(
      "Ils seront utilisés dans les exports CSV (Pronote, École Directe, Educartable, LSU) et PDF. Voulez-vous générer maintenant une évaluation par période ?",
    ),
    warning: "",
    confirmLabel: runtimeUi("Évaluer une période"),
    cancelLabel: runtimeUi("Retour à la classe"),
  });
  // Both answers leave the form, which is fine because the names are already stored.
  if (goesOn) menuEvaluationPeriode(classId);
  else page.menuDetailClasse?.(classId);
}
