// The ground of the courtyard. It is stretched to the size of its container, like the positions of the buildings.
// Objects on it keep their proportions.

import { html, type Markup } from "../../../core/screen/markup.ts";

/**
 * Size of the drawing in its own units. The paths of the ground and the positions in the lists
 * below are written for 900 by 560, so changing a number here without redrawing them would shift
 * everything.
 */
const WIDTH = 900;
const HEIGHT = 560;

/** Eight lines divide each side into nine parts. */
const paving = Array.from({ length: 8 }, (_, i) => {
  // Runs from 1/9 to 8/9. The values 0 and 1 would repeat the outline of the field.
  const t = (i + 1) / 9;
  const across = `M${90 + 362 * t} ${297 - 201 * t}L${452 + 363 * t} ${499 - 202 * t}`;
  // The first line joins the two left and right edges in one direction, the second in the other.
  // For t = 1/3 they run from 210.67 230 to 573 431.67, and from 573 163 to 210.67 364.33.
  return `${across}M${452 + 363 * t} ${96 + 201 * t}L${90 + 362 * t} ${297 + 202 * t}`;
}).join("");

/**
 * Turns a position into percentages, so that the thing moves with the stretched ground but is not
 * stretched itself: 452 and 297 become about 50.2% and 53%. Things are drawn around their origin,
 * partly at negative coordinates, which an inner svg would cut off without `overflow`.
 */
const standing = (x: number, y: number, thing: Markup): Markup =>
  html`<svg x="${(100 * x) / WIDTH}%" y="${(100 * y) / HEIGHT}%" overflow="visible"><g class="courtyard-thing">${thing}</g></svg>`;

/**
 * The origin is the foot of the lamp, so its position in the list is where it touches the ground.
 */
const lamp = html`<circle class="is-halo" cy="-40" r="34"/><ellipse class="is-shadow" rx="9" ry="4"/><path class="is-post" d="M0 0V-32"/><path class="is-light" d="M-6 -46H6L4 -32H-4Z"/><path class="is-hat" d="M-9 -46L0 -54L9 -46Z"/>`;
/**
 * The shade repeats the right half of the leaves. Change both paths together.
 */
const tree = html`<ellipse class="is-shadow" rx="17" ry="6"/><path class="is-trunk" d="M-3 0H3V-16H-3Z"/><path class="is-leaves" d="M0 -58L18 -34H11L22 -12H-22L-11 -34H-18Z"/><path class="is-shade" d="M0 -58L18 -34H11L22 -12H0Z"/>`;
/**
 * The blossoms are lines a tenth of a unit long without any area, so it takes a stroke to make
 * them visible.
 */
const bush = html`<ellipse class="is-shadow" rx="18" ry="5"/><path class="is-leaves" d="M-19 0Q-22 -13 -9 -14Q-4 -23 5 -17Q18 -18 18 0Z"/><path class="is-shade" d="M5 -17Q18 -18 18 0H3Q9 -8 5 -17Z"/><path class="is-blossom" d="M-10 -8h.1M-1 -12h.1M8 -6h.1"/>`;
/**
 * Here the origin is the middle of the basin, not a foot.
 */
const fountain = html`<ellipse class="is-halo" rx="92" ry="52"/><path class="is-rim" d="M-58 0L0 -29L58 0V9L0 38L-58 9Z"/><path class="is-rim-top" d="M-58 0L0 -29L58 0L0 29Z"/><path class="is-water" d="M-46 0L0 -23L46 0L0 23Z"/><path class="is-ripple" d="M-28 0L0 -14L28 0L0 14Z"/><path class="is-rim" d="M-5 6V-22H5V6Z"/><path class="is-crystal" d="M0 -62L13 -42L0 -20Z"/><path class="is-crystal is-lit" d="M0 -62L-13 -42L0 -20Z"/>`;
/** Stars in the dark theme, clouds in the light one. */
const sky = html`<path class="is-cloud" d="M-26 8Q-32 -3 -19 -6Q-14 -18 -2 -12Q10 -20 17 -7Q30 -5 26 8Z"/><path class="is-star" d="M0 -8Q1.600 -1.600 8 0Q1.600 1.600 0 8Q-1.600 1.600 -8 0Q-1.600 -1.600 0 -8Z"/>`;

/**
 * Near the four ends of the two crossing walks.
 */
const LAMPS = [
  [452, 115],
  [133, 300],
  [772, 300],
  [452, 477],
] as const;
const TREES = [
  [99, 264],
  [794, 264],
] as const;
const BUSHES = [
  [216, 120],
  [560, 84],
  [64, 400],
  [250, 474],
  [846, 378],
  [590, 500],
] as const;
const STARS = [
  [34, 52],
  [118, 92],
  [232, 30],
  [596, 28],
  [862, 66],
  [30, 506],
  [872, 520],
] as const;

/**
 * The outer svg has no `viewBox`, so percentages refer to its real size; the inner one stretches
 * the ground. Later things cover earlier ones: sky, bushes, trees, fountain, lamps.
 */
export const academyLivingCourtyardArt = (): Markup =>
  html`<svg class="courtyard-ground" aria-hidden="true" focusable="false"><svg viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="none" width="100%" height="100%">
<path class="is-shore" d="M14 322C2 196 130 74 318 54S720 24 838 150S912 424 792 504S420 562 232 546S24 446 14 322Z"/>
<path class="is-cliff" d="M34 326C24 210 146 94 322 74S708 48 816 162S884 424 772 492S420 544 244 528S42 440 34 326Z"/><path class="is-lawn" d="M34 312C24 196 146 80 322 60S708 34 816 148S884 410 772 478S420 530 244 514S42 426 34 312Z"/>
<path class="is-slab-edge" d="M62 298L452 514L842 298V328L452 544L62 328Z"/><path class="is-slab" d="M62 298L452 82L842 298L452 514Z"/><path class="is-field" d="M90 297L452 96L815 297L452 499Z"/>
<path class="is-paving" d="${paving}"/><path class="is-walk" d="M452 107V490M110 297H794"/><path class="is-walk-line" d="M452 107V490M110 297H794"/></svg>
${STARS.map(([x, y]) => standing(x, y, sky))}${BUSHES.map(([x, y]) => standing(x, y, bush))}${TREES.map(([x, y]) => standing(x, y, tree))}
${standing(452, 297, fountain)}${LAMPS.map(([x, y]) => standing(x, y, lamp))}</svg>`;
