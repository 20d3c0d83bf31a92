// Drawings of the buildings around the courtyard. All share one shape, and each specialty has its own roof. The light
// comes from the left.

import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import type { SpecialtyId } from "../../../rules/academy/resources.ts";
import { PALETTES } from "../../models/palettes.ts";

/**
 * Icons for the round medal on the gable. The drawing shifts a 15 unit icon by 51.5 and 90.5, so
 * its middle falls at 59 and 98, the centre of the medal. A new size needs a new shift. The
 * counter shows a bag instead and does not look here.
 */
const SEALS: Readonly<Record<SpecialtyId, UiIconName>> = {
  potions: "beaker",
  astronomy: "star",
  geometry: "compass",
  inventions: "settings",
};

/** A symbol of the specialty. It is drawn before the roof, which hides its lower part. */
const ROOF_TOPS: Readonly<Record<SpecialtyId, Markup>> = {
  potions: html`<g class="is-steam"><circle cx="122" cy="17" r="7"/><circle cx="132" cy="8" r="4.500"/><circle cx="115" cy="6" r="3"/></g><path class="is-stone" d="M112 26H128V56H112Z"/><path class="is-shade" d="M120 26H128V56H120Z"/><path class="is-trim" d="M109 22H131V29H109Z"/>`,
  astronomy: html`<path class="is-tube" d="M101 24L123 3L129 9L107 30Z"/><path class="is-trim" d="M121 1L131 11L128 13L119 4Z"/><path class="is-stone" d="M80 46A20 20 0 0 1 120 46V56H80Z"/><path class="is-shade" d="M100 26A20 20 0 0 1 120 46V56H100Z"/><path class="is-slit" d="M97 26A20 20 0 0 1 106 27V50H97Z"/>`,
  geometry: html`<path class="is-glow" d="M100 4L78 44L100 56Z"/><path class="is-facet" d="M100 4L124 38L100 56Z"/><path class="is-edge" d="M100 4L78 44L100 56L124 38ZM100 4V56"/>`,
  inventions: html`<g class="is-cog"><path class="is-tube" d="M96 8H104L106 15L112 18L119 14L124 20L120 26L122 32L129 35V42L122 45L119 51L96 56L80 51L78 45L71 42V35L78 32L80 26L76 20L81 14L88 18L94 15Z"/><circle class="is-trim" cx="100" cy="37" r="10"/><circle class="is-hub" cx="100" cy="37" r="4"/></g>`,
};

/** The posts that carry the awning above the table. */
const POSTS = [0, 1, 2, 3, 4, 5, 6];
/**
 * The paths are computed once, when the module loads. Each post stands 10.7 to the right of the
 * last and 5.35 higher, the slope of the table's front edge: post 0 starts at 102 161 and post 6
 * at 166.2 128.9. The stripes skip every second step, which leaves gaps as wide as the stripes
 * themselves: they start at x 97.7, 117.1 and 136.5. The stall comes last in the building, so it
 * covers the walls behind it.
 */
const STALL = html`<g class="is-stall"><path class="is-table" d="M100 146L168 112V128L100 162Z"/><path class="is-top" d="M100 146L92 142L160 108L168 112Z"/><path class="is-posts" d="${POSTS.map((i) => `M${102 + 10.7 * i} ${161 - 5.35 * i}V${121 - 5.35 * i}`).join("")}"/>
<path class="is-awning" d="M88 104L156 70L172 84L104 118Z"/><path class="is-stripes" d="${[0, 2, 4].map((i) => `M${97.7 + 9.7 * i} ${99.2 - 4.86 * i}l9.700 -4.860l16 14l-9.700 4.860Z`).join("")}"/><path class="is-fringe" d="M104 118L172 84V90L104 124Z"/></g>`;

/**
 * Lines across the roof, parallel to the ridge. A part of 0 would fall on the ridge and 1 on the
 * eaves, which have their own paths, so just the quarters between are listed. For 0.5 the line
 * runs from 70.5 90.5 to 154.5 48.5.
 */
const tiles = [0.25, 0.5, 0.75].map(
  (part) => `M${58 + 25 * part} ${65 + 51 * part}L${142 + 25 * part} ${23 + 51 * part}`,
);

/**
 * Expects a whole number from 0 to 0xffffff. The padding keeps leading zeros: 0x00ff00 gives
 * "ff00", and without the zeros CSS would read "#ff00" as a short colour with transparency.
 */
const colour = (value: number): string => `#${value.toString(16).padStart(6, "0")}`;
/** The same colours as in the rooms of this specialty. */
function colours(specialty: SpecialtyId): string {
  // There is no fallback here: a specialty without a palette would throw, so callers must pass a
  // known one.
  const { cloth, accent, glow } = PALETTES[specialty];
  // These properties sit on the svg element and are inherited by its shapes, so buildings of
  // different specialties can stand side by side without sharing colours.
  return `--roof:${colour(cloth)};--trim:${colour(accent)};--glow:${colour(glow)}`;
}

/** A classroom of this specialty, or the common counter. */
export const academyLivingBuildingArt = (specialty: SpecialtyId, isCounter = false): Markup =>
  html`<svg class="courtyard-building" viewBox="0 0 200 190" style="${colours(specialty)}" aria-hidden="true" focusable="false">
<path class="is-shadow" d="M12 142L88 180L188 130L199 137L93 190L19 153Z"/>
<path class="is-slab" d="M12 134L88 172L188 122V130L88 180L12 142Z"/><path class="is-paving" d="M12 134L112 84L188 122L88 172Z"/><path class="is-joints" d="M31 143.500L131 93.500M50 153L150 103M69 162.500L169 112.500M37 121.500L113 159.500M62 109L138 147M87 96.500L163 134.500"/>
<path class="is-spill" d="M53 140.500L70 149L48 164L24 150Z"/>
${ROOF_TOPS[specialty]}
<path class="is-wall" d="M44 136L88 158V106L66 61L44 84Z"/><path class="is-wall is-far" d="M88 158L156 124V72L88 106Z"/><path class="is-base" d="M44 136L88 158V151L44 129Z"/><path class="is-base is-far" d="M88 158L156 124V117L88 151Z"/>
<path class="is-door-frame" d="M50.500 141V113Q61 101 72.500 123V152Z"/><path class="is-doorway" d="M53 140.500V115Q61 105 70 124V149Z"/>
<path class="is-window" d="M77 144V128L84 131.500V147.500Z"/><path class="is-window" d="M99 139V119L117 110V130ZM127 125V105L145 96V116Z"/><path class="is-bars" d="M108 114.500V134.500M99 129L117 120M136 100.500V120.500M127 115L145 106M77 136L84 139.500"/>
<path class="is-roof" d="M58 65L142 23L167 74L83 116Z"/><path class="is-tiles" d="${tiles.join("")}"/><path class="is-eaves" d="M83 116L167 74V79L83 121Z"/><path class="is-gable" d="M33 91L58 65L83 116V121L58 74L33 97Z"/><path class="is-ridge" d="M58 65L142 23"/>
<circle class="is-medal" cx="59" cy="98" r="11.500"/><g class="is-seal" transform="translate(51.500 90.500)">${renderUiIcon(isCounter ? "bag" : SEALS[specialty], { size: 15 })}</g>
${isCounter && STALL}</svg>`;
