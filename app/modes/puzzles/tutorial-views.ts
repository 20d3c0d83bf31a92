// The boards of the first lessons.

import { IS_MOBILE_APP } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import {
  answerActivityTutorialFusion,
  answerActivityTutorialSudoku,
  chooseActivityTutorialOperation,
  FUSION_STEPS,
  type Lesson,
  SUDOKU_STEPS,
  selectActivityTutorialTile,
} from "./tutorial-lessons.ts";

/** Turns a move of the player into an action for a button. The move returns the selector of the element that gets the focus. */
export type Try = (act: (lesson: Lesson) => string | undefined) => () => void;

/**
 * Gets the focus after a right answer, when the controls of the step are disabled.
 */
const NEXT = ".lesson-next";
/**
 * An id without "#", as the label and the numpad take it; the selectors add the sign themselves.
 */
const ANSWER = "lessonAnswer";

/**
 * Needs a step that still exists. At the end of the lesson step equals the number of steps and the
 * lookup below would find nothing.
 */
export function sudokuLesson({ step, solved, grid }: Lesson, attempt: Try): Markup {
  const { cell: asked, marked, heading, instruction } = SUDOKU_STEPS[step]!;
  const cells = grid.map((value, cell) => {
    // Row and column counted from 1 for the spoken label: cell 9 gives row 3, column 2.
    const [v0, v1] = [Math.floor(cell / 4) + 1, (cell % 4) + 1];
    // An empty cell holds 0, which is falsy, so the label takes the words instead.
    const label = runtimeUi("Ligne {v0}, colonne {v1} : {v2}", { v0, v1, v2: value || runtimeUi("case à compléter") });
    // The lines between the blocks come after the second column and the second row. Marks that do
    // not apply are false and are filtered out.
    const marks = [
      marked.includes(cell) && "is-related",
      cell === asked && "is-asked",
      v1 === 2 && "block-right",
      v0 === 2 && "block-bottom",
    ];
    return html`<span class="sudoku-cell ${marks.filter(Boolean).join(" ")}" role="img" aria-label="${label}"><b data-key="${value}">${value || "?"}</b></span>`;
  });
  // The move works on the lesson that attempt passes in, not on the values unpacked above, which
  // belong to this drawing. A wrong number names no element for the focus.
  const answer = (value: number) =>
    attempt((lesson) => (answerActivityTutorialSudoku(lesson, value) ? NEXT : undefined));
  return html`<div class="sudoku-board" data-size="4" role="group" aria-label="${runtimeUi("Mini-grille de Sudoku 4 par 4")}">${cells}</div>
<div class="lesson-words"><h2>${heading()}</h2><p>${instruction()}</p>
<p class="panel-desc">${runtimeUi("Le Sudoku 4 × 4 utilise les nombres 1 à 4, une fois par ligne, par colonne et dans chacun des quatre blocs.")}</p>
<div class="tiles" role="group" aria-label="${runtimeUi("Nombre à inscrire dans la case encadrée")}">${[1, 2, 3, 4].map((value) => html`<button type="button" class="tile" ${solved && "disabled"} ${uiActionAttrs(answer(value))}>${value}</button>`)}</div></div>`;
}

/**
 * Draws one step from the current state. Choosing a tile or a sign only changes the lesson; the
 * sum is judged when check runs. As for the sudoku, the step must exist.
 */
export function fusionLesson({ step, solved, selected, operation }: Lesson, attempt: Try): Markup {
  const { tiles, target, heading, instruction } = FUSION_STEPS[step]!;
  const isReady = selected.length === 2;
  // Reads the selection after the move, whereas isReady describes it before. The focus goes to the
  // field as soon as the second tile is chosen.
  const toAnswer = ({ selected: chosen }: Lesson) => (chosen.length === 2 ? `#${ANSWER}` : undefined);
  const check = attempt((lesson) => {
    // The typed text is not part of the lesson, so it is read from the field at the moment of
    // checking.
    const typed = document.querySelector<HTMLInputElement>(`#${ANSWER}`)!.value;
    // After a mistake the focus returns to the field for another try.
    return answerActivityTutorialFusion(lesson, typed) ? NEXT : `#${ANSWER}`;
  });
  const tile = (value: number, place: number) => {
    const select = attempt((lesson) => {
      selectActivityTutorialTile(lesson, place);
      return toAnswer(lesson);
    });
    // The colour follows the value: 6 % 6 = 0, the same number that the prepared tile below has
    // written out. aria-pressed needs the word "false" as well, hence String.
    return html`<button type="button" class="tile fusion-tile" data-colour="${value % 6}" aria-pressed="${String(selected.includes(place))}" aria-label="${runtimeUi("Tuile {v0}", { v0: value })}" ${solved && "disabled"} ${uiActionAttrs(select)}>${value}</button>`;
  };
  // The parameter is the sign of this button, operation the one in force; comparing them shows
  // which is pressed.
  const sign = (sought: Lesson["operation"]) => {
    const choose = attempt((lesson) => {
      chooseActivityTutorialOperation(lesson, sought);
      return toAnswer(lesson);
    });
    return html`<button type="button" class="tile" aria-pressed="${String(sought === operation)}" ${solved && "disabled"} ${uiActionAttrs(choose)}>${sought}</button>`;
  };
  // In the app the field cannot be typed in directly and the check button is left out, so the
  // answer comes through the numpad, which gets the same check. In a browser the field asks for a
  // numeric keyboard.
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="numeric"`;
  // The numpad appears only with two tiles chosen and disappears once the step is solved. The
  // prepared tile is drawn only after the second step is solved, as a picture of what the third
  // one starts with.
  return html`<div class="lesson-board"><p class="fusion-goal">${runtimeUi("Cible ")}<b>${target}</b></p>
<div class="tiles" role="group" aria-label="${runtimeUi("Tuiles de l’initiation")}">${tiles.map(tile)}</div>
<div>${step === 1 && solved && html`<p class="lesson-prepared num" role="img" aria-label="${runtimeUi("La combinaison de 2 et 4 prépare une tuile 6")}">2 + 4 → <b class="tile fusion-tile" data-colour="0">6</b></p>`}</div></div>
<div class="lesson-words"><h2>${heading()}</h2><p>${instruction()}</p>
<div class="tiles" role="group" aria-label="${runtimeUi("Opération")}">${sign("+")}${sign("−")}</div>
<p class="lesson-sum num">${isReady ? `${tiles[selected[0]!]} ${operation} ${tiles[selected[1]!]}` : runtimeUi("Choisissez deux tuiles")}</p>
<div class="answer-row"><label for="${ANSWER}">${runtimeUi("Votre résultat")}</label><input class="form-input answer-input" id="${ANSWER}" type="text" placeholder=" " maxlength="3" autocomplete="off" ${typing} ${solved && "disabled"}>
${!IS_MOBILE_APP && html`<button type="button" class="validate-btn" ${solved && "disabled"} ${uiActionAttrs(check)}>${runtimeUi("Vérifier ce calcul")}</button>`}</div>
<div>${isReady && !solved && buildNumpad(ANSWER, check)}</div></div>`;
}
