// The three puzzles: a number on a scale, the hand of a dial, and cells in a mirror.

import { sentences } from "../../../core/language/joined-texts.ts";
import { uiNumber } from "../../../core/language/localisation.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import type { Arithmometer, Harmonograph, InventionPuzzle, Orrery } from "../../../rules/forge/invention-puzzles.ts";

/** The lit cells of the mirror, or a number for the other puzzles. */
export type Setting = number | readonly number[];
/**
 * Turns a new setting into the attributes of a button that applies it. The boards keep no state:
 * they draw the setting they are given and offer the next ones.
 */
type Change = (next: Setting) => Markup;

export function firstSetting(puzzle: InventionPuzzle): Setting {
  // The mirror starts with no lit cell, the dial on the planet's own sector and the scale at 0.
  if (puzzle.id === "harmonograph") return [];
  return puzzle.id === "orrery" ? puzzle.start : 0;
}

/**
 * Texts for screen readers: the task and the current setting. `state` is empty for the mirror, whose buttons announce
 * their own state.
 */
export function boardAloud(puzzle: InventionPuzzle, setting: Setting): { task: string; state: string } {
  // The type does not tie a setting to its puzzle, so the casts here and in `puzzleBoard` rely on
  // the caller. A setting must come from `firstSetting` or from a board of the same puzzle.
  switch (puzzle.id) {
    case "arithmometer":
      return { task: scaleTask(), state: balanceOf(puzzle, setting as number) };
    case "orrery":
      return { task: dialTask(puzzle), state: positionOf(setting as number) };
    case "harmonograph": {
      const lit = puzzle.source.map(({ row, column }) => cellName(row, column));
      const where = runtimeUi("Cases allumées à gauche, sur {v0} colonnes :", { v0: puzzle.columns });
      return { task: sentences(mirrorTask(), where, ...lit), state: "" };
    }
  }
}

export function puzzleBoard(puzzle: InventionPuzzle, setting: Setting, solved: boolean, change: Change): Markup {
  switch (puzzle.id) {
    case "arithmometer":
      return scale(puzzle, setting as number, solved, change);
    case "orrery":
      return dial(puzzle, setting as number, solved, change);
    case "harmonograph":
      return mirror(puzzle, setting as readonly number[], solved, change);
  }
}

/**
 * Keeps two decimals, so that repeated steps do not collect floating-point errors: 0.1 + 0.2 gives
 * 0.3.
 */
const rounded = (value: number) => Math.round(value * 100) / 100;
/**
 * Limits a value to the range from `-most` to `most`: 30 with a limit of 12 becomes 12, and -30
 * becomes -12.
 */
const within = (value: number, most: number) => Math.min(Math.max(value, -most), most);
/**
 * Writes the sign apart from the number, to continue a sum: -3 becomes "− 3" and 0 becomes "+ 0".
 */
const signed = (value: number) => `${value < 0 ? "−" : "+"} ${uiNumber(Math.abs(value))}`;

/** Two buttons with the current value between them. */
const setter = (
  solved: boolean,
  [down, downLabel, less]: readonly [Fragment, string, Markup],
  value: Fragment,
  [up, upLabel, more]: readonly [Fragment, string, Markup],
): Markup =>
  html`<div class="experience-setter"><button type="button" class="mini-action-btn" aria-label="${downLabel}" ${solved && "disabled"} ${less}>${down}</button><output>${value}</output><button type="button" class="mini-action-btn" aria-label="${upLabel}" ${solved && "disabled"} ${more}>${up}</button></div>`;

/**
 * The highest number that can be set on the scale; the lowest is 0.
 */
const MOST = 100;
/** Distance from the centre of the beam to a pan, in units of the drawing. */
const ARM = 130;

const scaleTask = () => runtimeUi("Réglez le nombre pour que les deux plateaux soient à la même hauteur.");

/**
 * The weight on the right pan: a coefficient of 2, a fixed part of 3 and the number 4 weigh 11.
 */
const weightOf = ({ coefficient, fixed }: Arithmometer, value: number) => rounded(coefficient * value + fixed);

/**
 * The same sum as text, without a coefficient of 1: "2 × 4 + 3", but "4 + 3".
 */
const sumOf = ({ coefficient, fixed }: Arithmometer, value: number) =>
  `${coefficient === 1 ? "" : `${uiNumber(coefficient)} × `}${uiNumber(value)} ${signed(fixed)}`;

const balanceOf = (puzzle: Arithmometer, value: number) =>
  runtimeUi("À gauche {v0}, à droite {v1}", {
    v0: uiNumber(puzzle.target),
    v1: `${sumOf(puzzle, value)} = ${uiNumber(weightOf(puzzle, value))}`,
  });

function scale(puzzle: Arithmometer, value: number, solved: boolean, change: Change): Markup {
  const { target, step } = puzzle;
  const weight = weightOf(puzzle, value);
  // At either end the button stays enabled and gives the same number again.
  const moved = (by: number) => change(rounded(Math.min(Math.max(value + by, 0), MOST)));
  // Two degrees for each unit of difference, up to 12. With a target of 20, a weight of 23 tilts
  // the beam by 6 degrees, and from 26 on it tilts no further. A positive angle turns clockwise,
  // so the heavier right side sinks.
  const tilt = within((weight - target) * 2, 12);
  // How far an end of the beam moves up or down: at 6 degrees, 130 × sin 6° is about 13.59. The
  // pans are shifted by this amount instead of being turned with the beam, so they stay upright.
  const drop = rounded(ARM * Math.sin((tilt * Math.PI) / 180));
  // A pan with a sum has two lines, so its weight is written lower, at 172 instead of 164. The
  // left pan gets an empty sum and shows only the target.
  const pan = (x: number, y: number, weighs: number, sum: string) =>
    html`<g style="translate:0 ${y}px"><path class="is-string" d="M${x} 36L${x - 62} 122M${x} 36L${x + 62} 122"/><path class="is-pan" d="M${x - 68} 122H${x + 68}Q${x + 60} 186 ${x} 186T${x - 68} 122Z"/><text x="${x}" y="${sum ? 144 : 160}" class="is-sum" font-size="15">${sum}</text><text x="${x}" y="${sum ? 172 : 164}" font-size="27">${uiNumber(weighs)}</text></g>`;
  return html`<p class="panel-desc">${scaleTask()}</p>
<svg class="experience-scale" viewBox="0 0 400 226" role="img" aria-label="${balanceOf(puzzle, value)}"><path class="is-wood" d="M200 36V212M150 216H250"/><g class="is-beam" style="rotate:${tilt}deg"><path class="is-wood" d="M${200 - ARM} 36H${200 + ARM}"/></g><circle cx="200" cy="36" r="12"/>${pan(200 - ARM, -drop, target, "")}${pan(200 + ARM, drop, weight, sumOf(puzzle, value))}</svg>
${setter(solved, ["−", runtimeUi("Diminuer le nombre"), moved(-step)], html`<strong class="num">${uiNumber(value)}</strong>`, ["+", runtimeUi("Augmenter le nombre"), moved(step)])}`;
}

/**
 * A negative `advance` means backwards. The sentence names the direction, so the number is given
 * without its sign: start 5 and advance -2 ask to go back 2 notches from 5.
 */
function dialTask({ start, advance }: Orrery): string {
  const values = { v0: start, v1: Math.abs(advance) };
  return advance < 0
    ? runtimeUi("La planète est sur {v0}. Faites-la reculer de {v1} {v1|cran|crans}.", values)
    : runtimeUi("La planète est sur {v0}. Faites-la avancer de {v1} {v1|cran|crans}.", values);
}

const positionOf = (v0: number) => runtimeUi("Position : {v0}", { v0 });

function dial(puzzle: Orrery, value: number, solved: boolean, change: Change): Markup {
  const { sectors, start } = puzzle;
  // Adding `sectors` keeps the remainder from being negative: with 8 sectors, one step back from 0
  // gives 7 and not -1.
  const turned = (by: number) => change((value + by + sectors) % sectors);
  const place = (i: number, radius: number) => {
    // Sector 0 is at the top and the numbers run clockwise; the cosine is subtracted because y
    // grows downwards in SVG. With 8 sectors, sector 2 at radius 128 lies at (278, 150).
    const angle = (i / sectors) * 2 * Math.PI;
    return [rounded(150 + radius * Math.sin(angle)), rounded(150 - radius * Math.cos(angle))] as const;
  };
  // The planet is drawn at the top, on sector 0, and then turned: 2 of 8 sectors make 90 degrees.
  // Its centre is 96 above the middle, the radius of the orbit and of the marks, so it lands on
  // them.
  return html`<p class="panel-desc">${dialTask(puzzle)}</p>
<svg class="experience-dial" viewBox="0 0 300 300" role="img" aria-label="${positionOf(value)}"><circle class="is-orbit" cx="150" cy="150" r="96"/>${Array.from(
    { length: sectors },
    (_, i) => {
      const [x, y] = place(i, 128);
      const [dotX, dotY] = place(i, 96);
      return html`<circle class="is-mark ${i === start && "is-start"}" cx="${dotX}" cy="${dotY}" r="${i === start ? 9 : 5}"/><text x="${x}" y="${y}">${i}</text>`;
    },
  )}<circle class="is-sun" cx="150" cy="150" r="34"/><g class="is-planet" style="rotate:${(value * 360) / sectors}deg"><path d="M150 116V70"/><circle cx="150" cy="54" r="17"/></g></svg>
${setter(solved, ["↶", runtimeUi("Reculer d’un cran"), turned(-1)], html`<strong class="num">${value}</strong>`, ["↷", runtimeUi("Avancer d’un cran"), turned(1)])}`;
}

const mirrorTask = () => runtimeUi("La ligne du milieu est un miroir. Allumez les reflets des cases de gauche.");

/**
 * Rows and columns count from 0 in the puzzle and from 1 for the player.
 */
const cellName = (row: number, column: number) =>
  runtimeUi("Ligne {v0}, colonne {v1}", { v0: row + 1, v1: column + 1 });

function mirror(
  { rows, columns, source }: Harmonograph,
  lit: readonly number[],
  solved: boolean,
  change: Change,
): Markup {
  const cell = (i: number) => {
    // Cells count row by row: with 4 columns, cell 6 is row 1, column 2.
    const [row, column] = [Math.floor(i / columns), i % columns];
    const label = cellName(row, column);
    // The left half shows the model and cannot be changed. Only cells of the right half become
    // buttons, so only their numbers can enter the setting.
    if (column < columns / 2) {
      const isLit = source.some((model) => model.row === row && model.column === column);
      return html`<span role="img" class="${isLit && "is-lit"}" aria-label="${label} · ${isLit ? runtimeUi("allumée") : runtimeUi("éteinte")}"></span>`;
    }
    const isLit = lit.includes(i);
    // A click switches the cell. The new list is a copy, so the current setting stays as it was:
    // from [2], cell 6 gives [2, 6], and a second click on it gives [2] again.
    const next = isLit ? lit.filter((other) => other !== i) : [...lit, i];
    return html`<button type="button" aria-label="${label}" aria-pressed="${String(isLit)}" ${solved && "disabled"} ${change(next)}></button>`;
  };
  return html`<p class="panel-desc">${mirrorTask()}</p>
<div class="experience-mirror" role="group" aria-label="${runtimeUi("Dessin à compléter par symétrie")}" style="--columns:${columns}">${Array.from({ length: rows * columns }, (_, i) => cell(i))}</div>`;
}
