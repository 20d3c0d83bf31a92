/*
 * Builds the teacher's home as markup, with a lead box that depends on whether a room is open.
 * With an open room it leads back to the room or ends the session; otherwise it leads to the
 * preparation of one. Everything below the lead box is the same in both cases, and the tools for
 * classes appear only if there is an action that opens them.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { hubButton, hubCard, hubHero, opens } from "./hub-kit.ts";
import { competitionsPage, hasOpenRoom, sessionsPage } from "./teacher-pages.ts";

/** `playForMyself` opens a player's home. */
export function renderHubTeacherHome(data: SavedData, playForMyself: () => void): Markup {
  // One action serves the button of the class panel and all three tool cards. If it is missing,
  // the whole section of tools is left out, heading included.
  const classes = opens("menuMesClasses");
  const { roomCode: code } = data.profile;
  // Both variants have the same four keys, and only the open room adds `more`. The room code is
  // shown only in that case, where `hasOpenRoom` has checked that it is not empty.
  const lesson = hasOpenRoom(data)
    ? {
        title: runtimeUi("Votre séance est ouverte."),
        description: runtimeUi("Salle {code}", { code }),
        label: runtimeUi("Retour dans la salle"),
        action: opens("menuLobbyEnseignant"),
        more: hubButton(runtimeUi("Terminer la séance"), opens("quitterSalleEnseignant"), "text-btn"),
      }
    : {
        title: runtimeUi("Une séance pour progresser ensemble."),
        description: runtimeUi("Choisissez une activité et préparez votre séance."),
        label: runtimeUi("Préparer une séance"),
        action: sessionsPage(),
      };
  // The badge is set before `lesson` is spread, so a badge added to one of the variants would
  // replace it.
  return html`<div class="hub" data-hub-role="teacher"><div class="hub-lead">${hubHero({
    badge: runtimeUi("Animer la classe"),
    ...lesson,
  })}
<section class="info-panel"><h2>${runtimeUi("Vos classes")}</h2><div class="panel-desc" id="teacherClassesPreview" aria-live="polite">${runtimeUi("Retrouvez vos élèves et leurs activités.")}</div>${hubButton(runtimeUi("Ouvrir mes classes"), classes)}</section></div>
${
  classes &&
  html`<section><div class="section-head"><h2>${runtimeUi("Les outils du quotidien")}</h2></div><div class="card-list menu-grid">${hubCard(
    runtimeUi("Mes classes"),
    runtimeUi("Élèves, devoirs et activités par classe."),
    classes,
    "ui/icon-mes-classes",
    { accent: 2, data },
  )}${hubCard(
    runtimeUi("Donner un devoir"),
    runtimeUi("Ouvrez une classe pour préparer une activité."),
    classes,
    "ui/donner-un-devoir",
    { accent: 5, data },
  )}${hubCard(
    runtimeUi("Suivi & évaluations"),
    runtimeUi("Compétences, rapports et évaluations de vos classes."),
    classes,
    "ui/icon-statistiques",
    { accent: 4, data },
  )}</div></section>`
}
<div id="homeworkRequestsBanner"></div>
<div class="network-actions">
${hubButton(runtimeUi("Compétitions de classe"), competitionsPage(), "text-btn")}
${hubButton(runtimeUi("Assistant de démarrage"), opens("ouvrirAssistantEnseignantRapide"), "text-btn")}
${hubButton(runtimeUi("Jouer pour moi →"), playForMyself, "text-btn")}
</div></div>`;
}
