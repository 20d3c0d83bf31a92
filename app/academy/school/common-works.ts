// The projects and guardians to which all members of the school contribute.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { ProjectId, ProjectView, RaidId, RaidView, SchoolView } from "../../rules/academy/school/school-view.ts";
import { academyArt, greenhouseArt } from "../session/academy-pictures.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { guardianArt } from "../workshop/creation-pictures.ts";
import { academyStartProject, academyStartRaid, cannotContribute } from "./contribution/start-contribution.ts";
import { marketProgress } from "./counter/market-parts.ts";
import { schoolState } from "./school-state.ts";

/**
 * Functions, so that a picture is made when its card is drawn. `projectCard` looks up the project
 * id without a check, so a new project in the rules needs an entry here.
 */
const PICTURES: Readonly<Record<string, () => Markup>> = {
  library: () => academyArt(2),
  garden: greenhouseArt,
  observatory: () => academyArt(8),
};
/**
 * The guardians that get a card. `satisfies` has the compiler check the ids, while the type
 * `string[]` lets `includes` take any id from the service.
 */
const GUARDIANS: readonly string[] = ["bramble", "prism", "astral"] satisfies RaidId[];
/**
 * The text "Niveau {v0}/3" on the card repeats this number and must change with it.
 */
const LAST_LEVEL = 3;

/**
 * The cards follow the list in the rules, not the reply. A project that the school has no data for
 * is therefore still shown, with the starting values of `projectCard`.
 */
export const schoolProjects = (view: AcademyView, school: SchoolView): Markup =>
  html`<section class="school-part"><h3>${runtimeUi("Les projets de l’école")}</h3><p class="panel-desc">${runtimeUi("Cinq exercices adaptés à votre niveau apportent une contribution commune. Tous les niveaux scolaires contribuent de la même façon.")}</p>
<div class="academy-cards">${AcademyRules.PROJECTS.map(({ id, name, description }) => projectCard(view, school, id as ProjectId, academyText(name), academyText(description)))}</div>
${view.session.run && html`<p class="academy-note">${runtimeUi("Terminez ou annulez votre série personnelle avant de commencer un projet commun.")}</p>`}</section>`;

/**
 * Turns the state of one project into a card. Two independent conditions close it: it is fully
 * built, or other projects must come first. The button is also disabled when the session cannot
 * contribute at the moment.
 */
function projectCard(view: AcademyView, school: SchoolView, id: ProjectId, name: string, description: string): Markup {
  // The reply may lack this project or some of its values. An empty object then leads to level 0
  // with 0 of 3 contributions and no requirements.
  const known: Partial<ProjectView> = school.projects[id] ?? {};
  const { level = 0, progress: done = 0, goal = 3, unlocked, requirements = {} } = known;
  const isWhole = level >= LAST_LEVEL;
  // Only an explicit false locks the project. If the reply does not mention it, the project counts
  // as open.
  const isLocked = unlocked === false;
  // A requirement such as `{ library: 2 }` becomes the name of that project followed by "niveau
  // 2". A project unknown to the rules appears under its id, so the player still sees that
  // something is needed.
  const needed = Object.entries(requirements).map(([project, wanted]) =>
    runtimeUi("{v0} niveau {v1}", {
      v0: academyText(AcademyRules.project(project)?.name ?? project),
      v1: wanted,
    }),
  );
  // The bar is limited to the goal: 4 contributions with a goal of 3 fill it and go no further. At
  // the last level a sentence replaces the count, since no further improvement follows.
  return html`<article class="academy-card school-work" data-academy-project="${id}">${PICTURES[id]!()}<header><h4>${name}</h4><span class="chip">${runtimeUi("Niveau {v0}/3", { v0: level })}</span></header><p>${description}</p>
${marketProgress({ label: name, value: Math.min(done, goal), most: goal })}<p class="school-count">${isWhole ? runtimeUi("Projet entièrement aménagé") : runtimeUi("{v0}/{v1} contributions pour la prochaine amélioration", { v0: done, v1: goal })}</p>
${isLocked && html`<p class="academy-note">${renderUiIcon("lock")} ${runtimeUi("À préparer : {v0}", { v0: needed.join(" · ") })}</p>`}
<button type="button" class="mini-action-btn" ${(isWhole || isLocked || cannotContribute(view.session)) && "disabled"} ${view.does((open) => academyStartProject(open, id))}>${runtimeUi("Contribuer · 5 exercices")}</button></article>`;
}

/**
 * Draws the guardians, or a notice in their place if the service does not offer them. The projects
 * are drawn separately and do not depend on this.
 */
export function academySchoolRaidsMarkup(view: AcademyView, school: SchoolView): Markup {
  // Two things are needed: the feature must be exactly true, and the reply must contain the
  // guardians. The cast adds undefined to the type, because the declared type alone would make the
  // second check look needless.
  const raids =
    schoolState(view.session).features.raidsBeta === true && (school.raids as SchoolView["raids"] | undefined);
  if (!raids)
    return html`<section class="school-part"><h3>${runtimeUi("Les gardiens de votre école")}</h3><p class="panel-desc">${runtimeUi("Les défis collectifs de cette bêta nécessitent une mise à jour du serveur. Les projets communs et votre salle restent disponibles.")}</p></section>`;
  // The cards keep the order of the reply. Guardians that are not in `GUARDIANS` are left out
  // before `guardianCard` asks for their picture.
  return html`<section class="school-part"><p class="panel-kicker">${runtimeUi("Toute l’école avance ensemble")}</p><h3>${runtimeUi("Les gardiens de l’école")}</h3>
<p class="panel-desc">${runtimeUi("Cinq exercices de votre niveau ajoutent une contribution au gardien choisi. Chaque niveau scolaire apporte la même aide. Les victoires débloquent des insignes pour l’école, sans dépenser les ressources de votre salle.")}</p>
<p class="academy-note">${runtimeUi("Les objectifs sont permanents. Un nouveau tour du même gardien s’ouvre après chaque victoire.")}</p>
<div class="academy-cards">${Object.values(raids)
    .filter(({ id }) => GUARDIANS.includes(id))
    .map((raid) => guardianCard(view, raid))}</div>
<p class="academy-note">${runtimeUi("Les réponses sont vérifiées et la contribution est sauvegardée par le serveur. Les gardiens d’école n’accordent pas d’XP ni de butin personnel supplémentaire.")}</p></section>`;
}

/**
 * Unlike a project, a guardian has no last level: a new round opens after a victory, so the button
 * depends only on whether the session can contribute.
 */
function guardianCard({ session, does }: AcademyView, raid: RaidView): Markup {
  const { id, goal, round, victories, progress: done } = raid;
  const [name, badge] = [academyText(raid.name), academyText(raid.badge)];
  // One victory is enough for the badge, and it stays won during later rounds. In round 2 after 1
  // victory, the bar can be at 0 while the badge reads "Acquis".
  const isWon = victories > 0;
  // `{v1|victoire|victoires}` chooses the singular or plural by the number in `v1`.
  return html`<article class="academy-card school-work" data-academy-raid="${id}">${guardianArt(id)}<header><h4>${name}</h4><span class="chip">${runtimeUi("Tour {v0} · {v1} {v1|victoire|victoires}", { v0: round, v1: victories })}</span></header><p>${academyText(raid.description)}</p>
${marketProgress({ label: runtimeUi("Contributions : {v0}", { v0: name }), value: Math.min(done, goal), most: goal })}<p class="school-count">${runtimeUi("{v0}/{v1} contributions communes", { v0: Math.min(done, goal), v1: goal })}</p>
<p class="school-badge ${isWon && "is-won"}">${renderUiIcon("star")} ${isWon ? runtimeUi("{v0} · Acquis", { v0: badge }) : runtimeUi("{v0} · À gagner pour l’école", { v0: badge })}</p>
<button type="button" class="mini-action-btn" ${cannotContribute(session) && "disabled"} ${does((open) => academyStartRaid(open, id))}>${runtimeUi("Aider mon école · 5 exercices")}</button></article>`;
}
