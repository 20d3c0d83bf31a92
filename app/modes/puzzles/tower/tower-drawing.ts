// The drawing of the tower on its island. Finished floors have lit windows, and the floors to come are sketched behind
// scaffolding.

import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { viewData } from "../../../core/record/storage.ts";
import { mascotPicture } from "../../../core/screen/effects.ts";
import { html, type Markup, trusted } from "../../../core/screen/markup.ts";
import { redrawInPlace } from "../../../core/screen/redraw-in-place.ts";

/**
 * Without `previous` the current height is used, so no floor is marked as won or lost.
 */
interface TowerMarks {
  /** A floor that cannot be lost any more, or 0. */
  checkpoint?: number;
  /** The height before the last answer. Floors that were won or lost since are animated. */
  previous?: number;
}

/**
 * The x of the tower's axis in the 480 × 252 drawing. Walls, roof, door and signs are placed from
 * it.
 */
const MIDDLE = 232;
/**
 * The y of the line the tower stands on. As y grows downwards, higher floors have smaller values.
 */
const GROUND = 219;
/**
 * The width of the ground floor, the widest one. The scaffolding is measured from it too.
 */
const BASE = 170;
/** The difference in width between the ground floor and the top. */
const TAPER = 28;
/**
 * The centres of the windows as shares of the floor's width. A pane is a tenth of the width, so
 * the first covers 13 % to 23 %.
 */
const WINDOWS = [0.18, 0.4, 0.62, 0.84];
/** The number of floors of one colour, between two ledges. */
const BUNDLE = 5;

/**
 * Later parts are painted over earlier ones, so the order matters: the scaffolding lies behind the
 * floors, and the signs and the fox lie in front. Planned floors are drawn as well, so the full
 * height shows from the start. Screen readers get only the label, because the count and the
 * picture are hidden from them.
 */
export function buildTowerHtml(
  floors: number,
  target: number,
  { checkpoint = 0, previous = floors }: TowerMarks = {},
): Markup {
  const plan = planOf(target);
  const isComplete = floors >= target;
  const label = runtimeUi("Tour : {v0} {v0|étage construit|étages construits} sur {v1}", { v0: floors, v1: target });
  const all = Array.from({ length: target }, (_, i) => i + 1);
  return html`<div class="tower-drawing ${isComplete && "is-complete"}" role="img" aria-label="${label}">
<p class="tower-count num" aria-hidden="true">${renderUiIcon("school")} ${t("sm_floor")} <strong>${floors}</strong> / ${target}</p>
<svg viewBox="0 0 480 252" preserveAspectRatio="xMidYMax slice" aria-hidden="true">${LANDSCAPE}
${scaffolding(plan)}
${all.map((floor) => floorOf(plan, floor, floors, previous))}
${doorOf(plan, floors)}
${roofOf(plan, isComplete, isComplete && previous < target)}
${checkpoint > 0 && checkpointOf(plan, checkpoint, floors)}
${!viewData().settings.mascotHidden && foxOf(plan, floors, isComplete)}
${floors > 0 && !isComplete && tagOf(plan, floors)}</svg></div>`;
}

/** Changes the height of the drawn tower. Unchanged parts are not redrawn. */
export function updateTowerVisual(drawing: Markup): void {
  // Does nothing when no tower is on the screen, so callers need not check.
  const shown = document.querySelector("#app .tower-visual");
  if (shown) redrawInPlace(shown, drawing);
}

// ---- measures

interface Plan {
  target: number;
  /**
   * The height of one floor in units of the drawing.
   */
  step: number;
  /**
   * The y of a floor's upper edge. Floor 0 gives the ground.
   */
  top: (floor: number) => number;
  width: (floor: number) => number;
}

function planOf(target: number): Plan {
  // The whole tower has a fixed height, so more floors means flatter ones: 10 floors are 14.4
  // units each, 20 floors are 8. At 160 units the top is at y 59 and the flagpole above it ends at
  // y 6, which leaves little room for a higher tower.
  const step = (target > 10 ? 160 : 144) / target;
  return {
    target,
    step,
    // A floor begins where the one below ends. With 10 floors, the first reaches from 219 up to
    // 204.6.
    top: (floor) => GROUND - floor * step,
    // Floors get narrower by equal steps. With 10 floors, the first is 170 wide and the tenth
    // 144.8.
    width: (floor) => BASE - ((floor - 1) * TAPER) / target,
  };
}

/**
 * Rounds to two decimals, which keeps the paths short.
 */
const at = (value: number) => Math.round(value * 100) / 100;

// ---- tower

function floorOf({ step, top, width }: Plan, floor: number, floors: number, previous: number): Markup {
  const [y, wide] = [top(floor), width(floor)];
  const left = MIDDLE - wide / 2;
  const isBuilt = floor <= floors;
  // A fall from 7 to 5 marks floors 6 and 7 as lost. A rise from 5 to 7 marks the same two as new.
  const isLost = !isBuilt && floor <= previous;
  const marks = `${isBuilt ? "is-built" : "is-planned"} ${isBuilt && floor > previous ? "is-new" : ""} ${isLost ? "is-lost" : ""}`;
  // Panes take 52 % of the floor's height and start 26 % below its upper edge, so they scale with
  // flat and high floors alike.
  const [pane, high] = [wide * 0.1, step * 0.52];
  const panes = WINDOWS.map((share) => {
    const x = left + share * wide - pane / 2;
    return `M${at(x)} ${at(y + step * 0.26)}h${at(pane)}v${at(high)}h${at(-pane)}z`;
  }).join("");
  // Floors 5, 10, 15 and so on carry a ledge, whether they are built or only planned.
  const hasLedge = floor % BUNDLE === 0;
  // `data-bundle` is 0 for floors 1 to 5 and 1 for floors 6 to 10. `--i` is the distance from the
  // old height: after a rise from 5 to 7, floor 6 has 1 and floor 7 has 2.
  return html`<g class="tower-floor ${marks}" data-bundle="${Math.floor((floor - 1) / BUNDLE)}" style="--i:${Math.abs(floor - previous)}"><path class="tower-wall" d="M${at(left)} ${at(y)}h${at(wide)}v${at(step)}h${at(-wide)}z"/><path class="tower-shade" d="M${MIDDLE} ${at(y)}h${at(wide / 2)}v${at(step)}h${at(-wide / 2)}z"/><path class="tower-panes" d="${panes}"/>${hasLedge && ledge(left, wide, y)}</g>`;
}

/** A ledge with a lantern at each end. */
const ledge = (left: number, wide: number, y: number): Markup =>
  html`<path class="tower-ledge" d="M${at(left - 5)} ${at(y + 0.75)}h${at(wide + 10)}"/><path class="tower-lanterns" d="M${at(left - 5)} ${at(y + 5)}v0M${at(left + wide + 5)} ${at(y + 5)}v0"/>`;

/**
 * The door is 22 units high, so it waits until the built part reaches 25. That takes two floors of
 * 14.4 units, but four floors of 8.
 */
function doorOf({ step }: Plan, floors: number): Markup | false {
  return (
    floors * step >= 25 &&
    html`<path class="tower-door" d="M${MIDDLE - 9} ${GROUND}v-13a9 9 0 0 1 18 0v13z"/><path class="tower-door-light" d="M${MIDDLE - 5} ${GROUND}v-12a5 5 0 0 1 10 0v12z"/>`
  );
}

/**
 * The roof is drawn from the start as planned. It sits on the top floor and juts out 7 units on
 * each side. It counts as new only for the answer that completes the tower.
 */
function roofOf({ target, top, width }: Plan, isBuilt: boolean, isNew: boolean): Markup {
  const y = top(target);
  const half = width(target) / 2 + 7;
  const roof = `M${at(MIDDLE - half)} ${at(y)}Q${MIDDLE - 22} ${at(y - 8)} ${MIDDLE} ${at(y - 34)}Q${MIDDLE + 22} ${at(y - 8)} ${at(MIDDLE + half)} ${at(y)}z`;
  const shade = `M${MIDDLE} ${at(y - 34)}Q${MIDDLE + 22} ${at(y - 8)} ${at(MIDDLE + half)} ${at(y)}H${MIDDLE}z`;
  return html`<g class="tower-roof ${isBuilt ? "is-built" : "is-planned"} ${isNew && "is-new"}"><path class="tower-wall" d="${roof}"/><path class="tower-shade" d="${shade}"/><path class="tower-pole" d="M${MIDDLE} ${at(y - 33)}v-20"/><path class="tower-pennant" d="M${MIDDLE} ${at(y - 53)}q9 -4 15 0t13 0l-6 5.500 6 5.500q-7 4 -13 0t-15 0z"/><circle class="tower-prize" cx="${MIDDLE}" cy="${at(y - 10)}" r="8"/><path class="tower-prize-star" d="M${MIDDLE} ${at(y - 15.5)}l1.600 3.500 3.800.4-2.800 2.600.8 3.700-3.400-1.900-3.400 1.900.8-3.700-2.800-2.600 3.800-.4z"/></g>`;
}

function scaffolding({ target, top }: Plan): Markup {
  // The outer poles stand 11 units outside the ground floor, at x 136 and 328, and the upper rung
  // lies 6 units above the top floor.
  const [left, right, high] = [MIDDLE - BASE / 2 - 11, MIDDLE + BASE / 2 + 11, top(target) - 6];
  const part = (GROUND - high) / 4;
  const rungs = [1, 2, 3, 4].map((n) => {
    const y = at(GROUND - n * part);
    // Each rung juts out 4 units beyond the outer poles. Its two braces run down to the inner
    // poles at the height of the next rung, or to the ground.
    return `M${left - 4} ${y}H${right + 4}M${left} ${y}l11 ${at(part)}M${right} ${y}l-11 ${at(part)}`;
  });
  const poles = [left, left + 11, right - 11, right].map((x) => `M${x} ${GROUND}V${at(high - 4)}`);
  return html`<path class="tower-scaffold" d="${[...poles, ...rungs].join("")}"/>`;
}

// ---- signs

function checkpointOf({ top, width }: Plan, checkpoint: number, floors: number): Markup {
  const y = at(top(checkpoint));
  const half = width(checkpoint) / 2;
  const left = at(MIDDLE - half - 34);
  // A checkpoint that is reached shows a lock. Until then the sign shows the number of its floor.
  const isHeld = floors >= checkpoint;
  return html`<g class="tower-checkpoint ${isHeld && "is-held"}"><path d="M${left + 12} ${y}H${at(MIDDLE + half + 16)}"/><circle cx="${left}" cy="${y}" r="11"/>${
    isHeld
      ? html`<path class="tower-lock" d="M${left - 5} ${y - 1}h10v7h-10z"/><path class="tower-shackle" d="M${left - 3} ${y - 1}v-2.500a3 3 0 0 1 6 0v2.500"/>`
      : html`<text x="${left}" y="${y + 4}">${checkpoint}</text>`
  }</g>`;
}

function tagOf({ top, width }: Plan, floors: number): Markup {
  const x = at(MIDDLE + width(floors) / 2 + 16);
  // The tag reaches 9 units below its middle, so it is kept that far above the ground. A first
  // floor of 8 units has its top at 211, and the tag moves up to 210.
  const y = at(Math.min(top(floors), GROUND - 9));
  return html`<g class="tower-tag"><path d="M${x - 9} ${y}l9 -9h22a4 4 0 0 1 4 4v10a4 4 0 0 1 -4 4h-22z"/><text x="${x + 10}" y="${y + 4.5}">${floors}</text></g>`;
}

/** The fox stands on the last finished floor, and beside a complete tower. */
function foxOf({ top }: Plan, floors: number, isComplete: boolean): Markup {
  const face = isComplete ? "celebrate" : "happy";
  // Foot is the line the fox stands on, from which the upper edge of the image is worked out. With
  // no floors it stands on the ground at the tower's place. Beside a complete tower it starts at x
  // 320, just right of the ground floor, which ends at 317.
  const [x, foot, size] = isComplete ? [320, GROUND + 8, 56] : [MIDDLE - 56, top(floors) + 1, 36];
  return html`<image class="tower-fox" href="${mascotPicture(face)}" x="${x}" y="${at(foot - size)}" width="${size}" height="${size}"/>`;
}

/** The sky with mathematical signs, the mountains, the sea, and the island with a fence of tally marks. */
const LANDSCAPE = trusted(`<circle class="tower-moon" cx="410" cy="54" r="21"/>
<path class="tower-signs" d="M36 78h14M43 71v14M104 84l9 9M113 84l-9 9M58 122h12M338 30h10M442 116h12M448 109v1M448 122v1M86 52h10M86 57h10M362 104l7 7M369 104l-7 7"/>
<path class="tower-far" d="M0 196L46 158 78 180 128 136 176 178 214 160 262 186 318 146 356 174 398 150 480 194V236H0z"/>
<path class="tower-near" d="M0 214Q60 186 128 204T268 200 396 198 480 208V238H0z"/>
<path class="tower-sea" d="M0 230H480V252H0z"/><path class="tower-waves" d="M24 240h34M78 246h20M386 241h40M440 247h24M336 248h22"/>
<path class="tower-isle" d="M68 238Q84 219 132 219H352Q404 219 420 238Q330 250 244 249T68 238z"/>
<path class="tower-firs" d="M396 222l-11 -1 7 -11h-4l8 -13h-3l8 -14 8 14h-3l8 13h-4l7 11zM376 220l-8 -1 5 -8h-3l6 -10 6 10h-3l5 8z"/>
<path class="tower-fence" d="M84 224v-12M90 223v-12M96 222v-12M102 221v-12M80 220l27 -6"/>`);
