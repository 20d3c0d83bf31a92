// The home of the conquest: the rules, and the forms to create a room or to join one.

import { getLevelChoiceLabel } from "../../core/language/labels.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { getSpecialModeProfileLevel } from "../../modes/session/levels.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { conquestMascotOptions } from "./camps.ts";
import { conquestLevels, creerConquete, rejoindreConquete } from "./conquest-entry.ts";
import { leaveConquestRoom, leaveFormerRoom } from "./conquest-leave.ts";
import { conquestServerRows } from "./conquest-server-ui-rows.ts";
import { type ConquestVisit, conquestAccess, conquestResumeCode, currentVisit, openVisit } from "./conquest-session.ts";
import { conquestRows } from "./conquest-ui-rows.ts";

/**
 * These signatures have to stay in step with the two functions passed to offerScreens at the end
 * of the module.
 */
declare module "../../core/page.ts" {
  interface Page {
    menuConquete: (options?: { notice?: string }) => unknown;
    /** Rejoins the room that this device has not left. */
    reprendreConquete: () => unknown;
  }
}

// Both calls run on import, so the rows are registered before a screen of this module asks
// runtimeUi for a text.
addUiRows("conquest", conquestRows);
addUiRows("conquestServer", conquestServerRows);

/**
 * Reads the field at the moment of the call and throws when it is not on the page, so it may only
 * run while the home is drawn.
 */
const chosenIn = (id: string): string => document.querySelector<HTMLInputElement | HTMLSelectElement>(`#${id}`)!.value;

/**
 * The label finds its input by `id`, but the helper does not set it: the markup passed as `input`
 * must carry the same id.
 */
const field = (id: string, label: string, input: Markup): Markup =>
  html`<div class="field"><label for="${id}">${label}</label>${input}</div>`;

const select = (id: string, label: string, options: Markup): Markup => selectField({ id, label, options });

/**
 * The figures are plain text and are not read from the match rules, so a change to the round
 * count, the 45 seconds or the points has to be made here as well.
 */
const rules = (): Markup =>
  html`<section class="info-panel conquest-rules"><h2>${runtimeUi("Un plateau, deux camps, six manches.")}</h2>
<p>${runtimeUi("À deux joueurs ou en équipes de deux, choisissez une case voisine de votre territoire et construisez son nombre avec les trois nombres proposés.")}</p>
<ul><li>${renderUiIcon("star")}${runtimeUi("Une case vaut 1 point, une étoile 2 points.")}</li>
<li>${renderUiIcon("sparkles")}${runtimeUi("Votre premier alignement de trois cases conquises rapporte 3 points supplémentaires.")}</li>
<li>${renderUiIcon("timer")}${runtimeUi("Les deux camps jouent en même temps, pendant 45 secondes. La priorité en cas de conflit alterne et est annoncée.")}</li>
<li>${renderUiIcon("group")}${runtimeUi("En équipe, chaque joueur réalise une étape du calcul. Les rôles changent à chaque manche.")}</li></ul>
<p class="panel-desc">${runtimeUi("Le niveau est commun au salon. Les Glimmerkins représentent les camps, sans modifier les calculs ni les points.")}</p>
<p class="panel-desc">${runtimeUi("Exemple : avec 2, 3 et 4, on peut atteindre 18 en faisant (2 + 4) × 3. En CE1, on commence par de petites additions et soustractions.")}</p></section>`;

/**
 * The resume button takes its mascot from the select of the joining form, so this section works
 * only on a page that also holds that form.
 */
function resume(visit: ConquestVisit, code: string): Markup {
  // When leaveFormerRoom returns false, the player chose to stay or the error is already in the
  // notice, so the page is left as it is.
  const forget = async () => {
    const isOut = await leaveFormerRoom(code);
    // The request and the confirmation can take a while. If another visit has been opened
    // meanwhile, drawing the home again would replace the screen the player has moved on to.
    if (isOut && currentVisit() === visit)
      menuConquete({ notice: runtimeUi("Vous avez quitté le salon {code}.", { code }) });
  };
  return html`<section class="notice conquest-resume">${renderUiIcon("replay")}<div><h2>${runtimeUi("Votre salon {code}", { code })}</h2><p>${runtimeUi("Reprenez la partie avec le même compte après une coupure ou un changement de page.")}</p></div>
<button type="button" class="validate-btn" ${uiActionAttrs(() => rejoindreConquete(visit, code, chosenIn("conquestJoinMascot")))}>${runtimeUi("Reprendre le salon")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(forget, { asks: true })}>${runtimeUi("Oublier ce salon")}</button></section>`;
}

/** Moves the notice below the pressed button: on a phone the top of the page is out of sight. */
const answerBelow = ({ target }: Event): void =>
  (target as Element).closest(".info-panel")!.append(document.querySelector("#app [data-conquest-notice]")!);

function creation(visit: ConquestVisit): Markup {
  const levels = conquestLevels();
  const own = getSpecialModeProfileLevel(viewData());
  // The level of the profile may not be offered in this mode. The first level of the list is then
  // preselected, so the form starts with a valid choice.
  const chosen = levels.includes(own) ? own : levels[0];
  const create = (event: Event) => {
    // Moves the notice before the request starts, so that a message written during the request
    // already appears in this panel. The element is moved and not copied, so conquestNotice still
    // finds a single one.
    answerBelow(event);
    return creerConquete(visit, {
      mode: chosenIn("conquestMode"),
      level: chosenIn("conquestLevel"),
      mascotId: chosenIn("conquestMascot"),
    });
  };
  return html`<section class="info-panel"><h2>${runtimeUi("Créer un salon")}</h2>
${select("conquestMode", runtimeUi("Joueurs"), html`<option value="1v1">${runtimeUi("Duel : 1 contre 1")}</option><option value="2v2">${runtimeUi("Équipes : 2 contre 2")}</option>`)}
${select("conquestLevel", runtimeUi("Niveau commun"), html`${levels.map((level) => html`<option value="${level}" ${level === chosen && "selected"}>${getLevelChoiceLabel(level)}</option>`)}`)}
${select("conquestMascot", runtimeUi("Votre Glimmerkin"), conquestMascotOptions("01"))}
<button type="button" class="validate-btn" ${uiActionAttrs(create, { asks: true })}>${runtimeUi("Créer le salon")}</button></section>`;
}

/**
 * Shared by the label, the input and the reading in `join`, which all have to name the same
 * element.
 */
const CODE_FIELD = "conquestCode";

function joining(visit: ConquestVisit): Markup {
  const join = (event: Event) => {
    // A button without a type submits its form. Without this call the browser would load the page
    // again and the request would be lost.
    event.preventDefault();
    answerBelow(event);
    // The code is passed on exactly as typed. The autocapitalize attribute only steers on-screen
    // keyboards, so lower-case letters can still arrive here.
    return rejoindreConquete(visit, chosenIn(CODE_FIELD), chosenIn("conquestJoinMascot"));
  };
  return html`<form class="info-panel"><h2>${runtimeUi("Rejoindre des amis")}</h2>
${field(CODE_FIELD, runtimeUi("Code à six caractères"), html`<input class="form-input conquest-code num" id="${CODE_FIELD}" autocomplete="off" autocapitalize="characters" spellcheck="false">`)}
${select("conquestJoinMascot", runtimeUi("Votre Glimmerkin"), conquestMascotOptions("02"))}
<button class="mini-action-btn" ${uiActionAttrs(join, { asks: true })}>${runtimeUi("Rejoindre le salon")}</button></form>`;
}

/** False when online play is closed or the parents' limit is reached. */
export function menuConquete({ notice = "" }: { notice?: string } = {}): boolean {
  // Checked before openVisit, so a refusal leaves the current visit and the screen of this device
  // untouched by this function.
  if (!conquestAccess()) return false;
  // The visit has to exist before the markup is built, because the handlers of the three sections
  // keep it and pass it on when they are pressed.
  const visit = openVisit(leaveConquestRoom);
  const code = conquestResumeCode();
  renderScreen({
    activity: "conquete",
    title: runtimeUi("Conquête des nombres"),
    subtitle: runtimeUi("Construisez vos calculs. Choisissez votre territoire."),
    heroBadge: runtimeUi("Stratégie à plusieurs"),
    navSection: "home",
    // The arrow keeps any argument of the back action away from menuAccueilEnLigne, whose own
    // parameter is an options object.
    backAction: () => menuAccueilEnLigne(),
    content: html`<div class="conquest-home" data-conquest="home">${rules()}
<p class="conquest-notice" role="status" data-conquest-notice>${notice}</p>
${code && resume(visit, code)}${creation(visit)}${joining(visit)}</div>`,
  });
  // Tells reprendreConquete that the visit is open and the form fields can be read.
  return true;
}

function reprendreConquete(): void {
  const code = conquestResumeCode();
  // The home is drawn first, because rejoining needs the visit it opens and the mascot field it
  // shows. Without a saved code nothing happens, and a refused access ends here too.
  if (code && menuConquete()) void rejoindreConquete(currentVisit()!, code, chosenIn("conquestJoinMascot"));
}

offerScreens({ menuConquete, reprendreConquete });
