// Fusion Glimmerkins: the menu, and the start or continuation of an expedition.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../../core/look/game-icons.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { offerScreens } from "../../../core/page.ts";
import { redraw, uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { showQuitConfirmModal } from "../../../core/screen/quit-modal.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { selectField } from "../../../core/screen/select-field.ts";
import { verifierAccesJeuParental } from "../../../game/stand-ins.ts";
import { menuHubTraining } from "../../../home/pages/catalogue.ts";
import { createFusionSession } from "../../../rules/puzzles/fusion-start.ts";
import { tfxMiniLevel, tfxMiniLevelOptions } from "../../session/short-game.ts";
import { makeWay } from "../make-way.ts";
import { maybeShowActivityTutorial, showActivityTutorial } from "../tutorials.ts";
import {
  fusionCompanion,
  fusionCompanionMarkup,
  fusionCompanionUiName,
  getFusionCompanions,
  isStarter,
} from "./fusion-companions.ts";
import { openFusionGame } from "./fusion-game.ts";
import { FUSION_POWERS, type FusionPower, fusionPowerText } from "./fusion-powers.ts";
import { finishFusionGame } from "./fusion-result.ts";
import { getFusionSavedRun } from "./fusion-run.ts";
import { type FusionExpedition, forgetFusionRun, resumedSession, startFusionSession } from "./fusion-session.ts";

/**
 * The settings of the menu, passed on to a new expedition and back to the menu when it is shown
 * again. A companionId of null leaves the choice to fusionCompanion.
 */
interface Choices {
  difficulty: string;
  companionId: string | null;
  mode: string;
}

/** Shows the menu when no level is given. Returns false when the parents' time limit is reached or the player has cancelled. */
export function menuFusionGlimmerkins(
  niveau?: string,
  difficulty = "decouverte",
  companionId: string | null = null,
  mode = "strategie",
): boolean | Promise<boolean> {
  const choices = { difficulty, companionId, mode };
  // With a level the menu is skipped and the result is a promise, because the player may first
  // have to answer a dialog. This comes before makeWay, so that a cancelled dialog does not stop
  // the running activity.
  if (niveau) return startExpedition(niveau, choices);
  if (!makeWay()) return false;
  // Handed to the tutorial as the way back. The level stays undefined, so that this shows the menu
  // with the same choices instead of starting an expedition.
  const again = () => menuFusionGlimmerkins(undefined, difficulty, companionId, mode);
  // When the tutorial takes the screen, the menu is not drawn over it. The function returns true
  // in both cases.
  if (!maybeShowActivityTutorial("fusion", again)) showMenu(choices);
  return true;
}

/**
 * Goes from harmless steps to final ones: check the time, ask the player, stop the running
 * activity, delete the stored run, begin. Each refusal returns false and leaves the later steps
 * undone.
 */
async function startExpedition(niveau: string, { difficulty, companionId, mode }: Choices): Promise<boolean> {
  // Checked before the dialog, so that nobody is asked about an expedition that may not begin.
  // makeWay checks again, because time passes while the dialog is open.
  if (!verifierAccesJeuParental()) return false;
  const stored = getFusionSavedRun();
  if (stored && !(await mayReplace())) return false;
  // The player agreed to lose the run that was read before the dialog. If another window has
  // replaced or deleted it since, the ids differ and nothing is touched. Without a stored run both
  // sides are undefined and the start goes on. The order matters too: makeWay stops the running
  // activity, so it comes after the comparison.
  if (getFusionSavedRun()?.id !== stored?.id || !makeWay()) return false;
  // Done last, so that the stored expedition is only deleted when the new one begins.
  if (!forgetFusionRun()) {
    // The notice belongs to the menu. When the start comes from another screen there may be none,
    // and the caller just gets false.
    const notice = document.querySelector(".fusion-notice");
    if (notice) redraw(notice, html`${notSaved()}`);
    return false;
  }
  // The id is taken from the companion that was found, so that the session gets a real one even
  // when companionId is null.
  const session = createFusionSession(tfxMiniLevel(niveau), difficulty, fusionCompanion(companionId).id, mode);
  play(session);
  return true;
}

const mayReplace = (): Promise<boolean> =>
  showQuitConfirmModal({
    title: runtimeUi("Une nouvelle expédition"),
    message: runtimeUi("Commencer une nouvelle expédition effacera la reprise locale précédente. Continuer ?"),
    warning: "",
    confirmLabel: runtimeUi("Commencer l’expédition"),
    cancelLabel: runtimeUi("Annuler"),
  });

/**
 * Shown when the stored run could not be deleted. The new expedition does not begin in that case.
 */
const notSaved = () =>
  runtimeUi("La reprise locale n’a pas pu être enregistrée. Libérez de l’espace, puis réessayez avant de continuer.");

/**
 * Returns false without a stored run, when the time is used up, or when the run has changed while
 * the other activity was being stopped. In the last case that activity has already ended.
 */
export function resumeFusionGame(): boolean {
  const wanted = getFusionSavedRun();
  if (!wanted || !makeWay()) return false;
  // Read a second time because stopping the activity may have changed the record. The session is
  // built from this newer copy, and a different id means that it is no longer the run the player
  // wanted.
  const run = getFusionSavedRun();
  if (run?.id !== wanted.id) return false;
  play(resumedSession(run));
  return true;
}

/**
 * The common last step of new and resumed expeditions. The session is started before its screen
 * opens.
 */
function play(session: FusionExpedition): void {
  startFusionSession(session);
  // Taken from the session and not from the menu, so that a resumed expedition can also be
  // repeated with its own settings.
  const { niveau, difficulty, companionId, mode } = session;
  // The two ways on from the result. Playing again passes a level and therefore goes through
  // startExpedition with its checks; the menu call has none and shows the default choices.
  const after = {
    again: () => menuFusionGlimmerkins(niveau, difficulty, companionId, mode),
    menu: () => menuFusionGlimmerkins(),
  };
  openFusionGame(session, () => finishFusionGame(session, after));
}

// ---- menu

const chosen = (id: string) => document.querySelector<HTMLSelectElement>(`#${id}`)!.value;

/**
 * Reads the fields at the moment of the click. The ids must match those given in showMenu, because
 * a missing field would throw.
 */
const startFusionFromMenu = () =>
  menuFusionGlimmerkins(
    tfxMiniLevel(chosen("fusionLevel")),
    chosen("fusionDifficulty"),
    chosen("fusionCompanion"),
    chosen("fusionMode"),
  );

/**
 * Redraws the preview alone, so that the other fields keep what the player has already chosen.
 */
function previewFusionCompanion(): void {
  redraw(document.querySelector(".fusion-preview")!, preview(chosen("fusionCompanion")));
}

/**
 * Used for the first drawing, where the id can be null, and for each change of the field. With
 * null no option is marked and the browser selects the first one, so the preview fits the field as
 * long as fusionCompanion also gives the first companion.
 */
function preview(id: string | null): Markup {
  const companion = fusionCompanion(id);
  return html`${fusionCompanionMarkup(companion)}<strong>${fusionCompanionUiName(companion)}</strong>`;
}

const choice = (id: string, label: string, options: Markup): Markup => selectField({ id, label, options });

const option = (value: string, label: string, isChosen: boolean): Markup =>
  html`<option value="${value}" ${isChosen && "selected"}>${label}</option>`;

/**
 * Draws the menu with the given choices marked. A mode other than "entrainement" is shown as
 * strategy, and a difficulty other than "defi" as discovery, so that an unknown value still marks
 * one option.
 */
function showMenu({ difficulty, companionId, mode }: Choices): void {
  // Decides three parts of the page: the height class of the spotlight, the offer to continue, and
  // the look of the start button, which is the main one only when there is nothing to resume.
  const run = getFusionSavedRun();
  const companions = getFusionCompanions().map((companion) => {
    const origin = isStarter(companion) ? runtimeUi(" · gratuit") : runtimeUi(" · de votre collection");
    return option(companion.id, fusionCompanionUiName(companion) + origin, companion.id === companionId);
  });
  renderScreen({
    title: runtimeUi("Fusion Glimmerkins"),
    subtitle: runtimeUi("Préparez vos combinaisons et faites équipe avec votre compagnon."),
    heroBadge: runtimeUi("Une nouvelle expédition"),
    navSection: "home",
    backAction: () => menuHubTraining(),
    content: html`<section class="spotlight ${!run && "is-low"}"><div class="spotlight-copy">${
      run &&
      html`<p class="panel-kicker">${runtimeUi("Reprise locale disponible")}</p>
<p>${runtimeUi("{hits} cibles réussies. Reprenez entre les gardiens sur cet appareil, avec le même profil.", { hits: run.hits })}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(resumeFusionGame)}>${runtimeUi("Reprendre l’expédition")}</button>`
    }
<h2>${runtimeUi("Neuf cibles, trois gardiens.")}</h2>
<p>${runtimeUi("Environ 3 à 5 minutes, à votre rythme. Aucun chronomètre ne vous presse.")}</p></div>${renderGameIcon("fusion", "spotlight-figure")}</section>
${steps()}
${preparing()}
<section class="info-panel"><div class="fusion-settings">
${choice("fusionMode", runtimeUi("Façon de jouer"), html`${option("strategie", runtimeUi("Stratégie · choisir les combinaisons"), mode !== "entrainement")}${option("entrainement", runtimeUi("Entraînement · écrire les résultats"), mode === "entrainement")}`)}
${choice("fusionLevel", runtimeUi("Niveau des calculs"), tfxMiniLevelOptions(tfxMiniLevel()))}
${choice("fusionDifficulty", runtimeUi("Expédition"), html`${option("decouverte", runtimeUi("Découverte · 24 coups et 5 vies"), difficulty !== "defi")}${option("defi", runtimeUi("Défi · 18 coups et 3 vies"), difficulty === "defi")}`)}
</div>
<p>${runtimeUi("En Stratégie : premier gardien libre, deuxième avec une tuile préparée, dernier en changeant d’opération entre les attaques.")}</p>
<p class="panel-desc fusion-notice" aria-live="polite">${runtimeUi("Une reprise est enregistrée localement entre les gardiens. Elle ne remplace pas la sauvegarde en ligne de votre progression.")}</p>
<p>${runtimeUi("Chaque réponse utilise un coup. En Défi, une tuile supplémentaire arrive tous les deux calculs réussis. Si elle ne peut pas entrer, la pression du plateau retire une vie.")}</p></section>
${powers()}
<section class="info-panel"><div class="fusion-settings">${choice("fusionCompanion", runtimeUi("Votre compagnon"), html`${companions}`)}
<div class="fusion-preview">${preview(companionId)}</div></div>
<p class="panel-desc">${runtimeUi("Tous les compagnons ont les mêmes capacités. Jouer avec une carte ne la consomme pas ; le compagnon d’accueil n’ajoute pas de carte à la collection.")}</p>
<div class="network-actions"><button type="button" class="${run ? "mini-action-btn" : "validate-btn"}" ${uiActionAttrs(startFusionFromMenu)}>${runtimeUi("Commencer l’expédition")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => showActivityTutorial("fusion", () => menuFusionGlimmerkins()))}>${runtimeUi("Revoir les règles en jouant")}</button></div></section>`,
  });
  // The field exists only after the screen has been drawn, so the listener cannot be added
  // earlier.
  document.querySelector("#fusionCompanion")!.addEventListener("change", previewFusionCompanion);
}

/** Each step shows with tiles what its text explains. */
function steps(): Markup {
  // The remainder gives one of six colours, 0 to 5: the tiles 3, 5 and 8 get the colours 3, 5 and
  // 2.
  const tile = (value: number) => html`<b class="fusion-tile" data-colour="${value % 6}">${value}</b>`;
  // The tiles are hidden from screen readers because the text beside them explains the same step.
  return html`<ol class="fusion-steps"><li><span aria-hidden="true">${tile(3)}${tile(5)}</span>${runtimeUi("Choisissez deux tuiles, n’importe où dans la grille.")}</li>
<li><span class="num" aria-hidden="true">3 + 5 = ${tile(8)}</span>${runtimeUi("En Stratégie, confirmez une combinaison : son résultat est calculé. En Entraînement, écrivez vous-même le résultat.")}</li>
<li><span class="fusion-resistance" aria-hidden="true"><i></i><i></i><i></i></span>${runtimeUi("Atteignez trois cibles pour vaincre un gardien, puis gagnez un pouvoir.")}</li></ol>`;
}

const preparing = (): Markup =>
  html`<details class="fold"><summary>${renderUiIcon("branch")}${runtimeUi("Préparer une combinaison")}</summary><div class="fusion-told">
<p>${runtimeUi("Un calcul qui atteint la cible utilise les deux tuiles et lance une attaque. Sinon, son résultat reste sur une tuile : pour viser 20, vous pouvez préparer 2 + 3 = 5, puis calculer 5 × 4 = 20 avec une autre tuile. L’ordre compte pour − et ÷.")}</p>
<p>${runtimeUi("En Découverte, le premier gardien propose surtout de petits calculs d’addition ou de soustraction, puis les cibles grandissent avec les étapes et votre niveau.")}</p></div></details>`;

/**
 * The list follows the order of the keys in FUSION_POWERS, so a power added there also appears
 * here.
 */
const powers = (): Markup =>
  html`<details class="fold"><summary>${renderUiIcon("shield")}${runtimeUi("Comprendre les trois pouvoirs")}</summary><div class="fusion-told">
<p>${runtimeUi("Libérer et Renouveler ont une charge au départ. Le bouclier peut être gagné avant le dernier gardien.")}</p>
<ul class="lesson-powers">${(Object.keys(FUSION_POWERS) as FusionPower[]).map((power) => html`<li>${renderUiIcon(FUSION_POWERS[power].icon)}<span><strong>${fusionPowerText(power, "name", "menu")}</strong> ${fusionPowerText(power, "description", "menu")}</span></li>`)}</ul>
<p>${runtimeUi("Un pouvoir ciblé ne dépense sa charge qu’après le choix d’une tuile occupée. Un second clic sur le bouton l’annule.")}</p></div></details>`;

offerScreens({ menuFusionGlimmerkins, resumeFusionGame });
