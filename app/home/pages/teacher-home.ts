import type { SavedData } from "../../core/record/saved-data-types.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { hubButton, hubCard, hubHero, hubUi, opens } from "./hub-kit.ts";
import { competitionsPage, sessionsPage } from "./teacher-pages.ts";

/** `playForMyself` is the way to a player home. */
export function renderHubTeacherHome(data: SavedData, playForMyself: () => void): Markup {
  const classes = opens("menuMesClasses");
  return html`<div class="hub" data-hub-role="teacher"><div class="hub-lead">${hubHero({
    badge: hubUi("Animer la classe"),
    title: hubUi("Une séance pour progresser ensemble."),
    description: hubUi("Choisissez une activité et préparez votre séance."),
    label: hubUi("Préparer une séance"),
    action: sessionsPage(),
    data,
  })}
<section class="info-panel"><h2>${hubUi("Vos classes")}</h2><div class="panel-desc" id="teacherClassesPreview" aria-live="polite">${hubUi("Retrouvez vos élèves et leurs activités.")}</div>${hubButton(hubUi("Ouvrir mes classes"), classes)}</section></div>
${
  classes &&
  html`<section><div class="section-head"><h2>${hubUi("Les outils du quotidien")}</h2></div><div class="card-list menu-grid">${hubCard(
    hubUi("Mes classes"),
    hubUi("Élèves, devoirs et activités par classe."),
    classes,
    "ui/icon-mes-classes",
    { accent: 2, data },
  )}${hubCard(
    hubUi("Donner un devoir"),
    hubUi("Ouvrez une classe pour préparer une activité."),
    classes,
    "ui/donner-un-devoir",
    { accent: 5, data },
  )}${hubCard(
    hubUi("Suivi & évaluations"),
    hubUi("Compétences, rapports et évaluations de vos classes."),
    classes,
    "ui/icon-statistiques",
    { accent: 4, data },
  )}</div></section>`
}
<div id="homeworkRequestsBanner"></div>
<div class="network-actions">
${hubButton(hubUi("Compétitions de classe"), competitionsPage(), "text-btn")}
${hubButton(hubUi("Assistant de démarrage"), opens("ouvrirAssistantEnseignantRapide"), "text-btn")}
${hubButton(hubUi("Jouer pour moi →"), playForMyself, "text-btn")}
</div></div>`;
}
