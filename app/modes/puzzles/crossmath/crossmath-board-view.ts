// The grid of cross numbers and the numbers to place.

import { sentences } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { spokenMaths } from "../../../core/language/spoken-maths.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { type CrossmathValidation, getCrossmathValidation } from "../../../rules/puzzles/crossmath-check.ts";
import { type CrossmathCell, type CrossmathEquation, cellAt } from "../../../rules/puzzles/crossmath-grid.ts";
import { type CrossmathSession, isOver } from "./crossmath-moves.ts";

export function crossmathGrid(session: CrossmathSession, press: (blank: number) => unknown): Markup {
  const { grid, gridSize, placed, equations, hinted, showErrors } = session;
  const marks = showErrors ? getCrossmathValidation(session) : undefined;
  const filled = placed.filter((value) => value !== null).length;
  const label = runtimeUi("Grille de chiffres croisés {v4} par {v5}, {v6} sur {v7} cases remplies", {
    v4: gridSize,
    v5: gridSize,
    v6: filled,
    v7: placed.length,
  });
  const { across, down } = tracksOf(session);
  // Each equation has a band behind it, because neighbouring cells may belong to different equations.
  const bands = equations.map(
    (equation) =>
      html`<i class="cm-band ${equation === hinted && "is-hinted"}" style="grid-area:${areaOf(equation)}"><span id="${sumId(equation)}" hidden>${aloud(session, equation)}</span></i>`,
  );
  const cells = grid.flatMap((row, y) =>
    row.map((cell, x) => {
      if (cell.type === "empty") return false;
      const place = { v0: y + 1, v1: x + 1 };
      return cell.blankIdx === undefined ? printed(cell, place) : blank(session, cell.blankIdx, place, marks);
    }),
  );
  return html`<div class="cm-grid" role="group" aria-label="${label}" style="--columns:${across.text};--rows:${down.text}" ${uiActionAttrs((event) => press(pressed(event)))}>${bands}${cells}</div>`;
}

/** The grid and the list of numbers each have one click listener, so that unchanged buttons need not be redrawn. */
const pressed = ({ target }: MouseEvent): number => {
  const button = target instanceof Element && target.closest("button");
  return button ? Number(button.value) : -1;
};

const sumId = ({ dir, row, col }: CrossmathEquation) => `cmSum-${dir}${row}-${col}`;
const STEPS = [0, 1, 2, 3, 4];

/** The current equation as text. It describes its cells to screen readers. */
function aloud({ grid, placed }: CrossmathSession, equation: CrossmathEquation): string {
  const parts = STEPS.map((step) => {
    const [row, column] = cellAt(equation, step);
    const { blankIdx, value } = grid[row]![column]!;
    return blankIdx === undefined ? value : (placed[blankIdx] ?? "?");
  });
  return sentences(spokenMaths(parts.join(" ")));
}

const sumsOf = ({ equations }: CrossmathSession, { v0, v1 }: Place): string =>
  equations
    .filter((equation) => STEPS.some((step) => `${cellAt(equation, step)}` === `${v0 - 1},${v1 - 1}`))
    .map(sumId)
    .join(" ");

const areaOf = ({ dir, row, col }: CrossmathEquation) =>
  `${row + 1}/${col + 1}/span ${dir === "h" ? 1 : 5}/span ${dir === "h" ? 5 : 1}`;

/** Row and column, starting at 1. */
type Place = { v0: number; v1: number };
const at = ({ v0, v1 }: Place) => html`style="grid-area:${v0}/${v1}"`;

/**
 * Rows and columns with numbers are wide enough for a finger. Those with only signs are narrower, and empty ones at the edge
 * have no size.
 */
function tracksOf({ grid }: CrossmathSession) {
  const columns = grid.map((_, x) => grid.map((row) => row[x]!));
  return { across: tracks(columns, "--cell", "--sign"), down: tracks(grid, "--line", "--step") };
}

/** The number of rows and columns, from which the style sheet calculates the height of the grid. */
export function crossmathLines(session: CrossmathSession): string {
  const { across, down } = tracksOf(session);
  return `--across:${across.numbers};--across-signs:${across.signs};--down:${down.numbers};--down-signs:${down.signs}`;
}

function tracks(lines: readonly (readonly CrossmathCell[])[], number: string, sign: string) {
  const isUsed = (line: readonly CrossmathCell[]) => line.some(({ type }) => type !== "empty");
  const [first, last] = [lines.findIndex(isUsed), lines.findLastIndex(isUsed)];
  const holds = lines.map((line) => line.some(({ type }) => type === "number"));
  const text = holds.map((has, i) => (i < first || i > last ? "0" : `var(${has ? number : sign})`)).join(" ");
  const numbers = holds.filter(Boolean).length;
  return { text, numbers, signs: last - first + 1 - numbers };
}

const SPOKEN: Readonly<Record<string, () => string>> = {
  "+": () => runtimeUi("plus"),
  "−": () => runtimeUi("moins"),
  "×": () => runtimeUi("fois"),
  "÷": () => runtimeUi("divisé par"),
  "=": () => runtimeUi("égal"),
};

function printed({ type, value }: CrossmathCell, place: Place): Markup {
  const isClue = type === "number";
  const said = isClue ? runtimeUi("Nombre fixe {v0}", { v0: value! }) : SPOKEN[value!]!();
  return html`<span class="cm-cell ${isClue ? "cm-clue" : "cm-sign"}" ${at(place)} role="img" aria-label="${said}">${value}</span>`;
}

function blank(session: CrossmathSession, index: number, place: Place, marks?: CrossmathValidation): Markup {
  const value = session.placed[index]!;
  const [look, state] = lookOf(session, index, marks);
  const label = runtimeUi("Case {v2}, {v3}", { v2: runtimeUi("ligne {v0}, colonne {v1}", place), v3: state });
  return html`<button type="button" class="cm-cell ${look}" value="${index}" ${at(place)} aria-label="${label}" aria-describedby="${sumsOf(session, place)}" ${isOver(session) && "disabled"}>${
    value !== null && html`<b data-key="${value}">${value}</b>`
  }</button>`;
}

/** The class and the spoken state of a cell. */
function lookOf(session: CrossmathSession, index: number, marks?: CrossmathValidation): [string, string] {
  const v0 = session.placed[index]!;
  if (v0 === null) return ["cm-blank", runtimeUi("vide, cliquer pour placer le nombre sélectionné")];
  if (isOver(session) || marks?.correct.has(index)) return ["cm-correct", runtimeUi("contient {v0}, correct", { v0 })];
  if (marks?.incorrect.has(index)) return ["cm-wrong", runtimeUi("contient {v0}, incorrect", { v0 })];
  return ["cm-placed", runtimeUi("contient {v0}, cliquer pour retirer", { v0 })];
}

export function crossmathBank(session: CrossmathSession, press: (index: number) => unknown): Markup {
  const { bank, bankUsed, selectedBank, missesNumber } = session;
  return html`<section class="cm-bank ${missesNumber && "is-asked"}"><h2>${renderUiIcon("folder")} ${runtimeUi("Nombres à placer")}</h2>
<div class="cm-numbers" ${uiActionAttrs((event) => press(pressed(event)))}>${bank.map((value, index) => {
    const isChosen = index === selectedBank;
    const state = bankUsed[index]
      ? runtimeUi("déjà placé")
      : isChosen
        ? runtimeUi("sélectionné, cliquer sur une case vide pour placer")
        : runtimeUi("disponible, cliquer pour sélectionner");
    return html`<button type="button" class="cm-number" value="${index}" aria-pressed="${String(isChosen)}" aria-label="${runtimeUi("Nombre {v5}, {v6}", { v5: value, v6: state })}" ${bankUsed[index] && "disabled"}>${value}</button>`;
  })}</div></section>`;
}
