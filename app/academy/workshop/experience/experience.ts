// Tries out an invention of the workshop: three puzzles without a time limit or score. The weekly mission opens one
// also for players who have not built the invention yet.

import { startActivity, stopActivity } from "../../../core/activity.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { offerScreens } from "../../../core/page.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { redrawInPlace } from "../../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { SFX } from "../../../game/sound/sfx.ts";
import { menuHubTraining } from "../../../home/pages/catalogue.ts";
import { makeWay } from "../../../modes/puzzles/make-way.ts";
import { sayAloud } from "../../../modes/session/aloud.ts";
import { focusNext } from "../../../modes/session/focus-next.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "../../../modes/session/play-time.ts";
import {
  asksFirst,
  finishSpecialModeSession,
  leaveForHome,
  mayGoOn,
  prepareSpecialModeSession,
  type SpecialModeSession,
} from "../../../modes/session/session.ts";
import { tfxMiniLevel } from "../../../modes/session/short-game.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { InventionGames } from "../../../rules/forge/invention-games.ts";
import type { InventionPuzzle } from "../../../rules/forge/invention-puzzles.ts";
import { menuAcademieSavoirs } from "../../session/academy.ts";
import { academyRoom } from "../../session/academy-session.ts";
import { academyText } from "../../session/academy-text.ts";
import { academySteps } from "../../session/exercise-parts.ts";
import { creationArt } from "../creation-pictures.ts";
import { boardAloud, firstSetting, puzzleBoard, type Setting } from "./boards.ts";

interface ExperienceOptions {
  /** Allows an invention that the player has not built. */
  preview?: boolean;
  /**
   * Where leaving leads. By default a preview returns to the training page, and a built invention
   * to the workshop.
   */
  back?: () => void;
  /** Saves the completion. Returns false when saving fails. */
  onComplete?: () => boolean;
}

/**
 * The whole state of one visit. The steps change this object and then `draw` shows it; `newRound`
 * replaces the fields of a round, while `isUnsaved` belongs to the whole visit.
 */
interface Experience extends SpecialModeSession, ExperienceOptions {
  puzzle: InventionPuzzle;
  setting: Setting;
  solved: boolean;
  /** Whether the task was announced to screen readers. */
  isHeard: boolean;
  /** The last message. */
  message: string;
  /** Whether `onComplete` has failed. */
  isUnsaved: boolean;
}

const ROUNDS = 3;
/** Interval for checking the parents' time limit, which also counts without any input. */
const ASK_EVERY_MS = 15_000;

/** Returns false when the invention is not built yet, or when the parents' time limit is reached. */
export function openAcademyInventionExperience(rawId: string, options: ExperienceOptions = {}): boolean {
  // All later lookups use this form of the id, not the one that was passed in.
  const id = InventionGames.canonicalId(rawId);
  const built = AcademyRules.workshopStatus(academyRoom()).assemblies.find((assembly) => assembly.id === id);
  // The id must name an assembly even for a preview, which only lifts the condition that one has
  // been built. `makeWay` is asked last, so a refused invention never gets that far.
  if (!built || !(options.preview || built.crafted) || !makeWay()) return false;
  // The order of the spreads matters: a `back` from the caller replaces the default, and the first
  // round is set after the options.
  const experience: Experience = {
    back: options.preview ? () => menuHubTraining() : () => void menuAcademieSavoirs("workshop"),
    ...options,
    ...newRound(id, 0),
    isUnsaved: false,
  };
  prepareSpecialModeSession(experience);
  startActivity({
    name: "academy_invention",
    // Agrees to leave without a question.
    leave() {
      stopActivity();
      return true;
    },
    stop: () => finishSpecialModeSession(experience),
  });
  // Stores the time before asking about the limit, because the limit is judged by the stored time.
  // On a hidden page the time is still stored, but the question waits for a later turn.
  experience._timerId = setInterval(() => {
    keepTime(experience);
    if (!document.hidden) mayGoOn(experience);
  }, ASK_EVERY_MS);
  draw(experience);
  return true;
}

/** The time limit is based on the saved playing time. */
function keepTime(experience: Experience): void {
  const data = loadData();
  collectSpecialModeCheckpointTime(experience, data);
  // The time is committed only once it has been saved, so a failed save does not count as stored.
  if (saveData(data)) commitSpecialModeCheckpointTime(experience);
}

/**
 * Gives a fresh puzzle with its first setting and clears everything that belonged to the last
 * round. Rounds count from 0, and `isHeard` is false again so that the new task is announced.
 */
function newRound(
  id: string,
  round: number,
): Pick<Experience, "puzzle" | "setting" | "solved" | "isHeard" | "message"> {
  const puzzle = InventionGames.create(tfxMiniLevel(), id, round)!;
  return { puzzle, setting: firstSetting(puzzle), solved: false, isHeard: false, message: "" };
}

const stepName = (v0: number) => runtimeUi("Réglage {v0} sur 3", { v0 });

/**
 * With three rounds the last has number 2. Reaching it is not enough; it must also be solved.
 */
const isOver = ({ puzzle, solved }: Experience): boolean => solved && puzzle.round === ROUNDS - 1;

/** Runs a step of the player and redraws the screen. */
const does = (experience: Experience, step: () => void): Markup =>
  uiActionAttrs(() => {
    // The time limit may have been reached since the last drawing. Then neither the step nor the
    // redraw runs, as this screen may no longer be the current one.
    if (!mayGoOn(experience)) return;
    step();
    draw(experience);
  });

/**
 * Judges the setting and prepares the message and the sound; the redraw is left to `does`. The
 * completion is recorded here, before that redraw, so a failed save already shows on the first
 * picture of the end.
 */
function verify(experience: Experience): void {
  const { puzzle, setting } = experience;
  experience.solved = InventionGames.correct(puzzle, setting);
  experience.message = experience.solved
    ? runtimeUi("C’est réglé : tout tombe juste !")
    : runtimeUi("Pas encore. Changez un réglage et regardez ce qui bouge.");
  SFX[experience.solved ? "correct" : "wrong"]();
  if (isOver(experience)) record(experience);
}

function record(experience: Experience): void {
  // Only an explicit false is a failure. Without `onComplete` the value is undefined, and nothing
  // is reported as unsaved.
  experience.isUnsaved = experience.onComplete?.() === false;
  if (experience.isUnsaved)
    experience.message = runtimeUi("L’enregistrement a échoué. Libérez de l’espace sur cet appareil, puis réessayez.");
}

/**
 * The first call builds the whole screen; later calls find the section and redraw only its
 * content. After the drawing it looks after the focus and then the announcement.
 */
function draw(experience: Experience): void {
  const { puzzle, preview, back } = experience;
  // A function and not a value, because the section does not exist yet on the first call and must
  // be found again after `renderScreen`.
  const screen = () => document.querySelector<HTMLElement>("#app [data-experience]");
  const content = experienceMarkup(experience);
  if (screen()) redrawInPlace(screen()!, content);
  else
    renderScreen({
      kind: "game",
      title: academyText(AcademyRules.theoryRecipe(puzzle.id)!.name),
      subtitle: runtimeUi("Trois réglages à trouver, sans chronomètre"),
      heroBadge: runtimeUi(preview ? "Aperçu" : "Essayer l’invention"),
      compact: true,
      navSection: "home",
      backAction: asksFirst(() => back!()),
      homeAction: leaveForHome,
      content: html`<section class="tfx-game-screen experience" data-experience="${puzzle.id}">${content}</section>`,
    });
  // The focused button was removed.
  if (document.activeElement === document.body)
    focusNext(screen()!.querySelector<HTMLElement>(".experience-board button:enabled, .validate-btn"));
  const { task, state } = boardAloud(puzzle, experience.setting);
  // A message takes precedence over the task. Without one, the first drawing of a round announces
  // the step, the task and the state, and later drawings only the state. Moving the scale from 4
  // to 5 therefore reads out the new balance, not the whole task.
  if (experience.message) sayAloud(experience.message, isOver(experience) && runtimeUi("L’invention fonctionne !"));
  else sayAloud(...(experience.isHeard ? [] : [stepName(puzzle.round + 1), task]), state);
  experience.isHeard = true;
}

function experienceMarkup(experience: Experience): Markup {
  const { puzzle, setting, solved, message, isUnsaved, back } = experience;
  const { id, round } = puzzle;
  // Every change clears the message, so the verdict on an old setting does not stand beside a new
  // one.
  const change = (next: Setting) => does(experience, () => Object.assign(experience, { setting: next, message: "" }));
  // The main button has three roles: check while unsolved, next round once solved, and finish
  // after the last. The message counts as an error while unsolved, but also when the last round is
  // solved and could not be saved; then a second button runs `record` again.
  return html`<header class="experience-head">${creationArt(id)}${academySteps({
    index: round,
    count: ROUNDS,
    isSolved: solved,
    label: runtimeUi("Réglages trouvés"),
    stepName,
  })}</header>
<div class="experience-board" data-key="${round}">${puzzleBoard(puzzle, setting, solved, change)}</div>
<div class="experience-said">${message && html`<p class="said ${(!solved || isUnsaved) && "is-error"}">${message}</p>`}</div>
<div class="network-actions" data-key="${round}-${String(solved)}">${
    isOver(experience)
      ? html`<h2>${renderUiIcon("sparkles")} ${runtimeUi("L’invention fonctionne !")}</h2>${isUnsaved && html`<button type="button" class="mini-action-btn" ${does(experience, () => record(experience))}>${runtimeUi("Enregistrer de nouveau")}</button>`}<button type="button" class="validate-btn" ${uiActionAttrs(asksFirst(() => back!()))}>${runtimeUi("Terminer")}</button>`
      : solved
        ? html`<button type="button" class="validate-btn" ${does(experience, () => Object.assign(experience, newRound(id, round + 1)))}>${runtimeUi("Réglage suivant")}</button>`
        : html`<button type="button" class="validate-btn" ${does(experience, () => verify(experience))}>${runtimeUi("Vérifier")}</button>`
  }</div>`;
}

offerScreens({ openAcademyInventionExperience });
