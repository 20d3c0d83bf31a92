// The landscape behind the places of the map, in the same units. It is stretched to the size of the map, like the
// positions of the places.
import { html, type Markup } from "../../core/screen/markup.ts";
import { bosses, routes } from "../../rules/academy/journey/journey-catalogues.ts";
import { guardianPoint, type MapPoint, routePoint, SCHOOL } from "./map-journey.ts";

/**
 * Writes points for a polyline, in the order of travel: the school and then a route's place at
 * 440, 90 give "110,250 440,90". It serves the fixed roads, which have three points each, and the
 * highlighted way, which has just two when a trip has no route.
 */
const along = (points: readonly MapPoint[]): string => points.map(({ x, y }) => `${x},${y}`).join(" ");

/**
 * The shape is drawn around 0, 0 and scaled there before it is moved, so size does not shift its
 * place on the map. That point is the top of the trunk: the trunk goes 12 units down from it and
 * the leaves reach 34 up. So tree(520, 70, 1.1) reaches from y = 32.6 to y = 83.2.
 */
const tree = (x: number, y: number, size: number): Markup =>
  html`<g transform="translate(${x} ${y}) scale(${size})"><path class="is-trunk" d="M-3 0H3V12H-3Z"/><path class="is-tree" d="M0 -34L15 -8H8L18 6H-18L-8 -8H-15Z"/></g>`;
/**
 * Reaches 30 units above its point and 14 below, before scaling. The glint has to come second,
 * because SVG paints later paths over earlier ones and it covers part of the body.
 */
const crystal = (x: number, y: number, size: number): Markup =>
  html`<g transform="translate(${x} ${y}) scale(${size})"><path class="is-crystal" d="M0 -30L10 -14V8L0 14L-10 8V-14Z"/><path class="is-glint" d="M0 -30L-10 -14L-2 -10Z"/></g>`;
/**
 * Is 36 units wide and reaches from 36 above its point to 10 below. The pages follow the wall for
 * the same reason of paint order; the other way round, the wall would hide them.
 */
const bookshelf = (x: number, y: number, size: number): Markup =>
  html`<g transform="translate(${x} ${y}) scale(${size})"><path class="is-ruin" d="M-18 10V-26L0 -36L18 -26V10Z"/><path class="is-page" d="M-12 4V-18H-6V4ZM-3 4V-22H3V4ZM6 4V-18H12V4Z"/></g>`;
/**
 * A single path, so it carries the transform itself and needs no group. It is centred on its point
 * and reaches 10 units each way: with size 0.7 at x = 720 it covers 713 to 727.
 */
const star = (x: number, y: number, size: number): Markup =>
  html`<path class="is-star" transform="translate(${x} ${y}) scale(${size})" d="M0 -10Q2 -2 10 0Q2 2 0 10Q-2 2 -10 0Q-2 -2 0 -10Z"/>`;

/** `way`: the chosen or current route. */
export const mapTerrain = (way: readonly MapPoint[]): Markup =>
  html`<svg class="map-terrain" viewBox="0 0 1000 500" preserveAspectRatio="none" aria-hidden="true" focusable="false">
<path class="is-shore" d="M-20 30C70 10 170 60 206 130C250 190 222 300 214 350C200 450 90 500 -20 480Z"/>
<path class="is-land" d="M-20 52C60 34 150 76 184 140C224 200 198 296 190 342C176 424 84 468 -20 458Z"/>
<path class="is-river" d="M-10 142C50 128 62 168 112 158S168 116 216 132"/>
<path class="is-shore" d="M300 92C306 22 420 10 486 24S604 50 590 104S500 168 426 158S292 148 300 92Z"/><path class="is-grove" d="M318 92C324 34 424 24 482 38S582 62 572 102S496 150 430 142S312 138 318 92Z"/>
<path class="is-shore" d="M316 250C304 186 430 176 500 186S596 214 584 262S490 326 430 316S326 308 316 250Z"/><path class="is-ruins" d="M334 250C324 200 432 190 496 200S576 224 566 260S488 308 434 300S342 298 334 250Z"/>
<path class="is-shore" d="M298 412C292 346 420 336 492 348S606 370 588 424S486 488 424 476S304 470 298 412Z"/><path class="is-archives" d="M316 412C312 360 424 350 488 362S586 380 570 422S484 470 428 460S320 458 316 412Z"/>
${[90, 250, 410].map((y, i) => html`<ellipse class="is-shore" cx="850" cy="${y + 4}" rx="${124 - 8 * i}" ry="70"/><ellipse class="is-far" cx="850" cy="${y}" rx="${108 - 8 * i}" ry="58"/>`)}
${[tree(346, 84, 1), tree(372, 120, 0.8), tree(520, 70, 1.1), tree(548, 106, 0.9), tree(492, 128, 0.7), tree(52, 96, 0.9), tree(36, 420, 1), tree(150, 388, 0.8)]}
${[crystal(356, 238, 1), crystal(378, 276, 0.7), crystal(520, 230, 1.1), crystal(546, 262, 0.8)]}
${[bookshelf(352, 404, 0.9), bookshelf(528, 396, 1), star(690, 60, 1), star(720, 180, 0.7), star(676, 320, 0.8), star(742, 470, 1), star(958, 172, 0.9), star(966, 330, 0.8), star(256, 196, 0.7), star(252, 420, 0.6)]}
<g class="is-road">${routes().map(({ id }, i) => html`<polyline points="${along([SCHOOL, routePoint(id), guardianPoint(bosses()[i]!.id)])}"/>`)}</g>
<polyline class="is-way" points="${along(way)}" data-academy-map-path/></svg>`;
