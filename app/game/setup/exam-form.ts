// The form for an exam.

import { state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { type Choice, selectField } from "../../core/screen/select-field.ts";
import { choisirStyle } from "../play/start.ts";

const QUESTION_COUNTS = [10, 20, 30, 40, 50];
/**
 * Has to be one of QUESTION_COUNTS, just as DEFAULT_SECONDS has to be in the list of times, or the
 * field would have no option to preselect.
 */
const DEFAULT_COUNT = 20;
const DEFAULT_SECONDS = 10;

/**
 * Draws the form and keeps nothing of its own: the chosen values live in the page until
 * lancerExamen reads them.
 */
export function menuConfigExamen(): void {
  // Pairs of value and text. They are built on each call so that the texts follow the current
  // language. The value 0 stands for no limit.
  const seconds: [number, string][] = [
    [5, runtimeUi("5 secondes (difficile)")],
    [10, runtimeUi("10 secondes")],
    [15, runtimeUi("15 secondes")],
    [20, runtimeUi("20 secondes")],
    [30, runtimeUi("30 secondes (facile)")],
    [0, runtimeUi("Illimité")],
  ];
  const counts = QUESTION_COUNTS.map((v0): [number, string] => [v0, runtimeUi("{v0} questions", { v0 })]);

  renderScreen({
    title: renderUiLabel(runtimeUi("📝 Configuration de l’examen")),
    subtitle: runtimeUi("Mode strict : pas de bonus, pas de power-ups, pas de questions spéciales. Questions pures."),
    heroBadge: runtimeUi("Examen"),
    navSection: "home",
    compact: true,
    // The function is looked up on page at the moment of the press, and a missing one is simply
    // not called.
    backAction: () => page.menuStyle?.(),
    content: html`<form class="info-panel">
<div class="field"><label for="examName">${runtimeUi("Nom de l’élève")}</label>
<input class="form-input" id="examName" maxlength="40" autocomplete="off" placeholder="${runtimeUi("Élève")}" value="${loadData().profile.studentName}"></div>
${examChoice("examQuestions", runtimeUi("Nombre de questions"), counts, DEFAULT_COUNT)}
${examChoice("examTime", runtimeUi("Temps par question"), seconds, DEFAULT_SECONDS)}
<h2>${runtimeUi("Règles de l’examen")}</h2>
<p>${runtimeUi("• Questions classiques uniquement (pas de miroir, boss, bonus, piège)")}</p>
<p>${runtimeUi("• Pas de power-ups ni d’aide")}</p>
<p>${runtimeUi("• Pas de combo ni de multiplicateur")}</p>
<p>${runtimeUi("• Résultat imprimable à la fin")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(lancerExamen)}>${renderUiLabel(runtimeUi("📝 Lancer l’examen"))}</button>
</form>`,
  });
}

const examChoice = (id: string, label: string, options: readonly Choice<number>[], value: number): Markup =>
  selectField({ id, label, options, value });

/**
 * Gives undefined if the field is not on the page, which lets lancerExamen fall back to its
 * defaults.
 */
const field = (id: string): string | undefined =>
  document.querySelector<HTMLInputElement | HTMLSelectElement>(`#${id}`)?.value;

/**
 * Reads the three fields, stores the configuration and then starts the exam. A name of nothing but
 * spaces becomes the general word for a pupil.
 */
function lancerExamen(): void {
  // Field values are texts, so they are converted. The defaults replace only a missing field: a
  // time of "0" becomes the number 0 and stays unlimited.
  const questions = Number(field("examQuestions") ?? DEFAULT_COUNT);
  // Stored before choisirStyle is called, so that the configuration is in place when the exam
  // begins.
  state._examConfig = {
    questions,
    timePerQ: Number(field("examTime") ?? DEFAULT_SECONDS),
    examName: field("examName")?.trim() || runtimeUi("Élève"),
    date: new Date().toISOString(),
  };
  // The number of questions is also passed on directly, so a choice of 50 ends up in both the
  // configuration and the running game.
  choisirStyle("examen", { totalQuestions: questions });
}
