// The counter as a picture of 1000 × 560 units, shown while the 3D view loads and on devices without 3D. The light
// comes from the left.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { apprentices } from "../../../rules/academy/journey/journey-catalogues.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { emblems, guildColors, identity } from "../../../rules/academy/school/guild-identity.ts";
import { grandQuestSettings, type MarketLook, type Monument, marketSettings } from "../../models/settings.ts";
import { pupilArt } from "../../session/academy-pictures.ts";
import { creationArt } from "../../workshop/creation-pictures.ts";
import type { CounterSchool } from "./counter-scene-host.ts";
import { monumentDrawing } from "./monument-drawings.ts";

/** Positions of the visitors in percent of the picture; each level adds one. */
const STANDS = [
  [42, 90],
  [60, 93],
  [31, 93],
  [70, 89],
  [51, 95],
  [23, 88],
] as const;
/**
 * Index in `apprentices()`, counted from 0. The visitors use 0 to 5, one for each place in
 * `STANDS`, so the seller never stands among them as well. The list needs at least seven entries.
 */
const SELLER = 6;

/**
 * Drawn around x = 0 and moved sideways only, so its heights are those of the whole picture. The
 * shaded half lies on the right, away from the light.
 */
const lamp = (x: number) =>
  html`<g transform="translate(${x})"><circle class="is-glow" cy="334" r="78"/><circle class="is-glow" cy="334" r="50"/><path class="is-dark" d="M-5 362H5V486H-5ZM-22 486H22L28 498H-28ZM-26 304H26L18 292H-18Z"/><path fill="#ffd68a" d="M-20 304H20L15 362H-15Z"/><path class="is-shaded" d="M0 304H20L15 362H0Z"/></g>`;
/**
 * The origin is near the rim of the pot, at height 450. The leaves rise 120 units to 330, and the
 * pot ends at 494.
 */
const plant = (x: number) =>
  html`<g transform="translate(${x} 450)"><path fill="#4e9a6b" d="M0 0Q-54-30-46-92Q-8-70 0 0ZM0 0Q-16-66 6-120Q30-64 0 0ZM0 0Q10-58 50-88Q52-26 0 0Z"/><path class="is-shaded" d="M0 0Q30-64 6-120ZM0 0Q10-58 50-88Q52-26 0 0Z"/><path fill="#d9774a" d="M-32-6H32L24 44H-24Z"/><path class="is-shaded" d="M0-6H32L24 44H0Z"/></g>`;

/**
 * Drawn around its own origin, which `counter` puts at (868, 318), so it reaches from 214 down to
 * 440. That is the place of the right window, which `hall` leaves out as soon as there is a
 * monument level.
 */
const clock = html`<path class="is-school" d="M-34-96H34V96H-34Z"/><path class="is-shaded" d="M0-96H34V96H0Z"/><path class="is-gold" d="M-44 84H44V100H-44ZM-42-104H42V-92H-42Z"/><path class="is-dark" d="M-58 100H58L66 122H-66Z"/><circle class="is-gold" cy="-48" r="40"/><circle fill="#fff6e3" cy="-48" r="32"/><path class="is-line" d="M0-48V-70M0-48L13-40"/>`;
/**
 * Stands on the clock: the post ends at 50 - 152 = -102, just inside the clock's top edge at -104.
 * Moving one means moving the other.
 */
const planets = html`<g transform="translate(0 -152)"><path class="is-gold" d="M-4 0H4V50H-4Z"/><g class="is-orbits"><ellipse rx="44" ry="13" transform="rotate(18)"/><ellipse rx="62" ry="18" transform="rotate(-20)"/></g><circle fill="#ffd27a" r="20"/><circle fill="#78c8c0" cx="42" cy="14" r="8"/><circle fill="#9f94d0" cx="-55" cy="24" r="9"/></g>`;

/**
 * The frame comes last, so that its bars lie over the sky, the hill and the sun.
 */
const windowAt = (x: number) =>
  html`<g class="is-window" transform="translate(${x})"><path class="is-sky" d="M-56 250V130Q-56 74 0 74T56 130V250Z"/><path class="is-hill" d="M-56 250V216Q-14 176 18 204Q38 192 56 212V250Z"/><circle class="is-sun" cx="24" cy="122" r="14"/><path class="is-frame" d="M-56 250V130Q-56 74 0 74T56 130V250ZM0 74V250M-56 160H56M-66 252H66"/></g>`;

const awning = Array.from({ length: 10 }, (_, i) => {
  // Ten strips spread from 476 units at the top, the width of the shelf from 262 to 738, to 500 at
  // the bottom, from 250 to 750. Strip 3 starts at 262 + 142.8 = 404.8 above and at 400 below.
  const [top, bottom] = [262 + 47.6 * i, 250 + 50 * i];
  // The arc's radius of 25 is half the strip's lower width, so each strip ends in a half ellipse
  // that hangs from 104 to 123.
  return html`<path class="${i % 2 ? "is-parchment" : "is-school"}" d="M${top} 62H${top + 47.6}L${bottom + 50} 98V104A25 19 0 0 1 ${bottom} 104V98Z"/>`;
});

/**
 * Drawn around the origin, because `hall` repeats it at a scale of 0.84 over the gold one. The
 * gold that stays visible forms an even border.
 */
const SHIELD = "M0 44Q-34 24-34-4V-34Q0-46 34-34V-4Q34 24 0 44Z";
/**
 * The hall and the counter are separate layers so that the shelf and the seller can stand between
 * them. Both stretch without keeping their proportions, so a place in percent matches the drawing
 * in a box of any shape: 50% is always x = 500.
 */
const layer = (content: Fragment) =>
  html`<svg class="academy-backdrop counter-hall" viewBox="0 0 1000 560" preserveAspectRatio="none" aria-hidden="true" focusable="false">${content}</svg>`;

/** The background behind the seller. */
const hall = ({ level, monumentLevel }: MarketLook): Markup =>
  layer(html`<path class="is-wall" d="M0 0H1000V400H0Z"/><path class="is-accent" d="M0 318H1000V338H0Z"/><path class="is-floor" d="M0 338H1000V560H0Z"/><path class="is-planks" d="M0 400H1000M0 470H1000M200 338L70 560M400 338L350 560M600 338L650 560M800 338L930 560"/>
${windowAt(130)}${monumentLevel === 0 && windowAt(870)}
<path class="is-shelf" d="M262 92H738V340H262Z"/><path class="is-shelf-back" d="M276 92H724V212H276ZM276 222H724V330H276Z"/>
<path class="is-dark" d="M288 8H712V64H288Z"/><path class="${level ? "is-school" : "is-velvet"}" d="M297 16H703V56H297Z"/>${level > 0 && awning}
<path class="is-gold" d="M400 36L409 24L418 36L409 48ZM582 36L591 24L600 36L591 48Z"/>
<g transform="translate(500 42)"><path class="is-gold" d="${SHIELD}"/><path class="is-school" d="${SHIELD}" transform="scale(0.84)"/><path class="is-shaded" d="${SHIELD}" transform="scale(0.84)"/></g>`);

/** The counter with the upgrades and monuments of the school. */
const counter = ({ level, monumentLevel }: MarketLook, monuments: readonly Monument[]): Markup =>
  layer(html`<ellipse class="${level > 1 ? "is-school" : "is-velvet"}" cx="500" cy="488" rx="330" ry="58"/><ellipse class="is-rug-line" cx="500" cy="488" rx="304" ry="48"/>
<path class="is-desk" d="M244 340H756V442H244Z"/>${[276, 432, 588].map(
    (x) =>
      html`<path class="is-dark" d="M${x} 358H${x + 136}V430H${x}Z"/><path class="${level ? "is-school" : "is-light"}" d="M${x + 8} 366H${x + 128}V422H${x + 8}Z"/>${level > 0 && html`<path class="is-gold" d="M${x + 68} 380L${x + 78} 394L${x + 68} 408L${x + 58} 394Z"/>`}`,
  )}<path class="is-shaded" d="M500 340H756V442H500Z"/><path class="is-top" d="M232 316H768L776 344H224Z"/>
<g transform="translate(306 322)"><path fill="#fff6e3" d="M-44 4Q-22-8 0 2Q22-8 44 4L40 10H-40Z"/><path class="is-shaded" d="M0 2Q22-8 44 4L40 10H0Z"/></g>
<g transform="translate(706 318)"><path fill="#ffd27a" d="M-22 4Q-22-20 0-20T22 4Z"/><path class="is-shaded" d="M0-20Q22-20 22 4H0Z"/><path class="is-dark" d="M-27 3H27V9H-27ZM-4-27H4V-19H-4Z"/></g>
${monumentLevel > 0 && html`<g transform="translate(868 318)">${clock}${monumentLevel > 1 && planets}</g>`}
${level > 2 && [plant(46), plant(954)]}${level > 1 && [lamp(186), lamp(786)]}${monuments.map(({ id }) => monumentDrawing(id))}`);

/** The shelf has a place for every invention of the workshop, also for those that are not in stock. */
export function illustratedCounter(school: CounterSchool): Markup {
  const { market, name } = school;
  const { emblem, color } = identity(school);
  // The emblem from `identity` must exist in `emblems()`, and its colour in `guildColors()`, since
  // neither lookup has a fallback.
  const { icon } = emblems().find(({ id }) => id === emblem)!;
  // Both layers use this one result, so their upgrades fit together. Level 1 adds the awning and
  // coloured panels, level 2 the coloured rug and the lamps, level 3 the plants. Monument level 1
  // brings the clock and level 2 the planets on top.
  const look = marketSettings(market);
  const people = apprentices();
  // The order of the parts is their depth: hall, crest, shelf, seller, counter, visitors. The desk
  // thus covers the seller's lower part, and the visitors stand in front. Three visitors come at
  // level 0 and six at level 3; a higher level adds none, as `STANDS` has six places.
  return html`<div class="academy-picture counter-picture" role="img" aria-label="${runtimeUi("Comptoir : {v0}, niveau {v1}", { v0: name, v1: look.level })}" style="--school:${guildColors().find(({ id }) => id === color)!.color}">
${hall(look)}
<span class="counter-crest">${renderUiIcon(icon as UiIconName)}</span>
<div class="counter-shelf">${AcademyRules.WORKSHOP.RECIPES.map(({ id }) => {
    const stock = market.stock[id] ?? 0;
    return html`<span class="${!stock && "is-empty"}">${creationArt(id)}${stock > 0 && html`<small class="num">×${stock}</small>`}</span>`;
  })}</div>
<span class="academy-standing counter-seller">${pupilArt(people[SELLER]!.id)}</span>
${counter(look, grandQuestSettings(school.grandQuests))}
${STANDS.slice(0, 3 + look.level).map(
  ([x, y], i) => html`<span class="academy-standing" style="--x:${x}%;--y:${y}%">${pupilArt(people[i]!.id)}</span>`,
)}<span class="counter-air" data-kept></span></div>`;
}
