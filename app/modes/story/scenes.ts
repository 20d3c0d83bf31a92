// The pictures of the worlds with their guardians: flat shapes, lit from the left, in shades of the world's colour. A guardian
// looks worried until the lantern of its world is lit.

import { viewData } from "../../core/record/storage.ts";
import { mascotPicture } from "../../core/screen/effects.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import type { StoryWorld } from "./worlds.ts";

/** Written out, so that a search for a colour finds where it is used. */
const TONES = {
  body: "var(--body)",
  shade: "var(--shade)",
  far: "var(--far)",
  mid: "var(--mid)",
  near: "var(--near)",
  deep: "var(--deep)",
  eye: "var(--eye)",
};
/**
 * A misspelled tone in a scene is a type error, because the names come from the keys of `TONES`.
 */
type Tone = keyof typeof TONES;

/**
 * One filled outline. `more` goes into the tag as it stands, so it has to be complete SVG
 * attributes. The helpers here join plain strings and escape nothing; the result becomes Markup at
 * `trusted` in `sceneOf` and `guardianOf`.
 */
const shape = (d: string, tone: Tone, more = "") => `<path d="${d}" fill="${TONES[tone]}" ${more}/>`;
/**
 * The drawing is scaled around its own origin first and moved afterwards, so `x` and `y` are in
 * the units of whatever surrounds it and don't change with `scale`.
 */
const at = (x: number, y: number, scale: number, drawing: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${drawing}</g>`;

/** Two eyes at a distance of `gap`, wide open or closed in a smile. */
const eyes = (x: number, y: number, gap: number, size = 1) =>
  at(
    x,
    y,
    size,
    `<g class="is-worried" fill="var(--eye)"><circle cx="${-gap}" r="6"/><circle cx="${gap}" r="6"/><g fill="var(--deep)"><circle cx="${-gap - 2}" cy="1" r="2.6"/><circle cx="${gap - 2}" cy="1" r="2.6"/></g></g><g class="is-happy" fill="none" stroke="var(--eye)" stroke-width="3.4" stroke-linecap="round"><path d="M${-gap - 6} 2q6 -8 12 0M${gap - 6} 2q6 -8 12 0"/></g>`,
  );

/** In a dark world the only light is the lantern of the fox. */
const withLantern = (picture: string) =>
  picture &&
  `<circle class="glow" cx="-46" cy="0" r="40" fill="var(--lamp-fill)"/><image href="${picture}" x="-112" y="-52" width="84" height="92"/><path d="M-41 6H-27L-25 24H-43Z" fill="var(--lamp-fill)"/><path d="M-44 24H-24V28H-44ZM-42 3H-26V7H-42ZM-38 3Q-34 -6 -30 3" fill="none" stroke="var(--deep)" stroke-width="2.6"/>`;

/**
 * An empty string means no fox: `withLantern` then returns it as it is, and the lantern stands
 * alone on its post. The setting is read at each call, so a change shows the next time a scene is
 * drawn.
 */
const fox = (): string => (viewData().settings.mascotHidden ? "" : mascotPicture("idle"));

/** The lantern of a world, on a post. */
const lantern = (x: number, y: number, traveller: string) =>
  at(
    x,
    y,
    1,
    `${withLantern(traveller)}<circle class="is-happy glow" cy="-52" r="52" fill="var(--lamp-fill)"/><path d="M14 40V-82H0V-72" fill="none" stroke="var(--deep)" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/><path d="M-11 -66H11L14 -36H-14Z" fill="var(--near)"/><path class="is-happy" d="M-9 -63H9L11 -39H-11Z" fill="var(--lamp-fill)"/><path d="M-14 -36H14V-31H-14ZM-11 -71H11V-65H-11Z" fill="var(--deep)"/>`,
  );

/**
 * The lowest branches end at y 0 and the trunk goes 10 further down, so the origin is at the foot
 * of the tree and a larger pine grows upwards from the same ground.
 */
const PINE = "M0 -58L17 -26H10L23 0H3V10H-3V0H-23L-10 -26H-17Z";
/**
 * With y 196 and scale 1.2 the tip is at 196 - 58 * 1.2 = 126.4, and the trunk ends at 196 + 10 *
 * 1.2 = 208.
 */
const pine = (x: number, y: number, scale: number, tone: Tone) => at(x, y, scale, shape(PINE, tone));
/**
 * Four points, each 7 units from the origin, so a star is placed by its middle.
 */
const STAR = "M0 -7Q1 -1 7 0Q1 1 0 7Q-1 1 -7 0Q-1 -1 0 -7Z";
/**
 * The pieces are joined by hand, because an array put into a template string would leave commas
 * between them.
 */
const stars = (...places: [x: number, y: number, scale: number][]) =>
  places.map(([x, y, scale]) => at(x, y, scale, shape(STAR, "eye"))).join("");

/**
 * Keyed by the id of a world, as `GUARDIANS` is; a world needs an entry in both, since the lookups
 * don't check. Later shapes cover earlier ones, so the order runs from the background to the
 * guardian, the ground in front and the lantern. Both faces are in each drawing, and `freed`
 * changes nothing but the class on the svg. The crops in `GUARDIANS` use these same coordinates,
 * so a guardian that moves needs a new crop too.
 */
const SCENES: Readonly<Record<string, (traveller: string) => string>> = {
  // The ground starts at x -1600 although the view starts at 380. `sceneOf` aligns the view to the
  // right, so a wide element shows more on the left: at 1300 by 260 it reaches back to x 800 -
  // 1300 = -500. Without the long ground, that part would be bare. The trunk comes before the
  // crown, which hides its upper end.
  foret: (traveller) => `
${shape("M-1600 196C-1100 152 -500 226 0 196C130 150 270 168 400 178S660 138 800 160V260H-1600Z", "far")}
${pine(330, 190, 0.9, "mid")}${pine(372, 196, 1.2, "mid")}${pine(426, 190, 0.8, "mid")}${pine(742, 176, 1.3, "mid")}${pine(778, 184, 1, "mid")}
${shape("M566 236C578 206 576 176 566 150L592 164L598 128L610 162L640 146C628 176 630 208 642 236Z", "deep")}
${shape("M524 152C492 146 484 108 512 94C504 60 542 40 566 56C580 26 628 26 640 56C668 42 700 66 690 96C716 110 706 148 676 152C664 174 628 174 614 158C598 176 564 176 552 160C544 164 530 162 524 152Z", "body")}
${shape("M606 34C624 34 634 44 640 56C668 42 700 66 690 96C716 110 706 148 676 152C664 174 628 174 614 158C640 130 640 70 606 34Z", "shade")}
${eyes(602, 108, 17, 1.15)}
${shape("M-1600 236C-1100 192 -500 266 0 236C180 214 330 216 500 226S700 214 800 222V260H-1600Z", "near")}
${lantern(462, 190, traveller)}`,

  // The flames come after the mountain, so their lower tongues run over the rim of the crater. The
  // glow behind them is written as a plain circle because its colour is not one of the `TONES`.
  volcan: (traveller) => `
${shape("M-1600 206C-1100 162 -500 236 0 206C120 178 240 196 380 196S640 180 800 190V260H-1600Z", "far")}
${shape("M452 236L560 72Q572 84 588 76T616 80T648 72L764 236Z", "mid")}
${shape("M616 80T648 72L764 236H634Z", "shade")}
<circle class="glow" cx="604" cy="56" r="42" fill="var(--fox)"/>
${shape("M556 78C562 48 580 64 586 38C600 54 604 24 616 20C616 44 632 40 632 56C646 50 650 66 652 76C646 96 640 86 634 104C628 122 618 104 610 96C602 90 598 116 588 128C578 134 580 104 572 96C564 92 560 88 556 78Z", "body")}
${eyes(604, 74, 14)}
${shape("M-1600 240C-1100 196 -500 270 0 240C160 216 340 226 520 228S720 220 800 226V260H-1600Z", "near")}
${lantern(430, 194, traveller)}`,

  // The guardian reaches down to y 236, but the middle wave is drawn after it at about y 206, so
  // it seems to rise out of the water. Drawn earlier, the wave would lie behind its body. With the
  // post at x 392 the fox stands at 280 to 364, left of the view, in the extra room of a wide
  // element.
  ocean: (traveller) => `
<circle cx="700" cy="62" r="30" fill="var(--eye)" opacity=".8"/>
${shape("M-1600 176C-1100 132 -500 206 0 176C40 164 60 164 100 176S160 188 200 176S260 164 300 176S360 188 400 176S460 164 500 176S560 188 600 176S660 164 700 176S760 188 800 176V260H-1600Z", "far")}
${shape("M468 236C452 196 470 150 452 122C446 108 462 100 470 112C492 146 484 190 512 236ZM716 236C736 200 720 158 742 130C752 116 736 108 728 120C700 150 712 196 676 236Z", "body")}
${shape("M524 236C508 160 536 88 594 88S680 160 664 236Z", "body")}
${shape("M594 88C652 88 680 160 664 236H622C640 190 634 118 594 88Z", "shade")}
${eyes(592, 146, 20, 1.25)}
${shape("M-1600 206C-1100 162 -500 236 0 206C40 194 70 194 110 206S180 218 220 206S290 194 330 206S400 218 440 206S510 194 550 206S620 218 660 206S730 194 770 206L800 210V260H-1600Z", "mid")}
${shape("M-1600 238C-1100 194 -500 268 0 238C180 226 330 230 500 236S700 228 800 234V260H-1600Z", "near")}
${lantern(392, 204, traveller)}`,

  // The two sides of the pyramid share the edge from its top at 738 96 to 752 200, and both must
  // move together or a gap opens. The eyes at x 562 are centred between the dark shapes, whose
  // tops are at 520 and 604.
  desert: (traveller) => `
<circle cx="470" cy="70" r="34" fill="var(--eye)" opacity=".85"/>
${shape("M-1600 206C-1100 162 -500 236 0 206C100 166 220 166 330 196S560 172 800 184V260H-1600Z", "far")}
${shape("M668 196L738 96L800 186V200Z", "mid")}${shape("M738 96L800 186V200H752Z", "shade")}
${shape("M520 236V206H500Q488 206 488 220V236ZM520 236V112Q520 66 562 66T604 112V150H660Q706 150 706 196V236Z", "body")}
${shape("M604 112V150H660Q706 150 706 196V236H640Q650 176 590 170Q600 140 584 76Q604 84 604 112Z", "shade")}
${shape("M520 104L508 158H530ZM604 104L616 158H594Z", "deep")}
${eyes(562, 112, 16)}
${shape("M-1600 240C-1100 196 -500 270 0 240C140 208 320 216 480 230S700 222 800 230V260H-1600Z", "near")}
${lantern(424, 196, traveller)}`,

  // The circle of the planet ends at 613.9 and not at 614, because SVG leaves out an arc that ends
  // exactly where it starts. The ring is an open line with both ends at the edge of the planet, so
  // its missing part seems to pass behind. The eyes come after the ring, which would otherwise
  // cross them.
  espace: (traveller) => `
${stars([330, 50, 1], [392, 110, 0.7], [452, 34, 1.2], [520, 78, 0.6], [742, 40, 1], [770, 120, 0.7], [712, 190, 0.6], [300, 128, 0.6], [480, 150, 0.8])}
<circle class="glow" cx="614" cy="112" r="84" fill="var(--body)"/>
${shape("M614 46A66 66 0 1 1 613.9 46Z", "body")}${shape("M614 46A66 66 0 0 1 614 178A92 92 0 0 0 614 46Z", "shade")}
<path d="M548 132C500 152 496 172 540 168C602 162 686 128 716 100C740 76 716 68 676 84" fill="none" stroke="var(--eye)" stroke-width="7" stroke-linecap="round" opacity=".75"/>
${eyes(606, 104, 18, 1.15)}
${shape("M-1600 236C-1100 192 -500 266 0 236C120 206 300 202 460 224S700 238 800 220V260H-1600Z", "mid")}${shape("M90 224a16 5 0 1 0 32 0a16 5 0 1 0 -32 0M300 222a22 6 0 1 0 44 0a22 6 0 1 0 -44 0M640 240a18 5 0 1 0 36 0a18 5 0 1 0 -36 0", "near")}
${lantern(412, 190, traveller)}`,

  // This guardian also has a mouth, drawn once for each mood with the same two classes as the
  // eyes; a mouth without them would show in both states. `gap` counts from the middle to each eye
  // and is scaled as well: 34 at size 1.5 puts the eyes at x 566 - 51 = 515 and 566 + 51 = 617.
  // The plants are part of the path of the ground and share its colour.
  abysses: (traveller) => `
${shape("M800 20C760 60 778 120 740 150S700 220 800 240Z", "mid")}
${shape("M420 236C410 130 500 60 606 66C706 72 770 150 764 236Z", "body")}
${shape("M606 66C706 72 770 150 764 236H676C706 170 676 100 606 66Z", "shade")}
${shape("M566 70L584 34L604 66ZM640 72L668 44L676 86Z", "body")}
${eyes(566, 140, 34, 1.5)}
<path class="is-worried" d="M548 190q20 -12 40 0" fill="none" stroke="var(--deep)" stroke-width="5" stroke-linecap="round"/><path class="is-happy" d="M542 182q26 24 52 0" fill="none" stroke="var(--deep)" stroke-width="5" stroke-linecap="round"/>
<g fill="none" stroke="var(--eye)" stroke-width="2.5" opacity=".6"><circle cx="392" cy="60" r="7"/><circle cx="408" cy="92" r="4"/><circle cx="380" cy="112" r="5"/><circle cx="720" cy="42" r="6"/></g>
${shape("M-1600 238C-1100 194 -500 268 0 238C160 216 340 222 500 232S720 220 800 228V260H-1600ZM330 232C322 200 342 192 334 162C350 186 340 204 350 232ZM744 232C738 206 752 198 746 176C760 196 752 210 760 232Z", "near")}
${lantern(448, 196, traveller)}`,
};

/** `freed` lights the lantern, and `isHere` adds the player's fox. The colour comes from the element around the picture. */
export const sceneOf = (worldId: string, freed: boolean, isHere = false): Markup =>
  html`<svg class="story-scene ${freed && "is-freed"}" viewBox="380 0 420 260" preserveAspectRatio="xMaxYMax meet" aria-hidden="true">${trusted(SCENES[worldId]!(isHere ? fox() : ""))}</svg>`;

/** The part of each picture that shows the guardian's face. */
const GUARDIANS: Readonly<Record<string, string>> = {
  foret: "495 16 212 212",
  volcan: "510 12 188 188",
  ocean: "490 68 208 168",
  desert: "470 54 186 186",
  espace: "508 16 212 188",
  abysses: "470 18 240 240",
};

/** The face of the guardian, worried until the lantern is lit. */
export const guardianOf = ({ id, color }: StoryWorld, freed: boolean): Markup =>
  html`<svg class="story-guardian ${freed && "is-freed"}" style="--world:${color}" viewBox="${GUARDIANS[id]}" preserveAspectRatio="xMidYMid slice">${trusted(SCENES[id]!(""))}</svg>`;

/** A text of the story in the picture of its world. */
export const tellIn = ({ id, color }: StoryWorld, freed: boolean, told: string): Markup =>
  html`<section class="story-band" style="--world:${color}">${sceneOf(id, freed, !freed)}<p class="story-told">${told}</p></section>`;
