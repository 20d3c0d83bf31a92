// The flags beside the names of players. They are drawn as SVG, because Windows has no flag emoji.

import { renderUiIcon } from "../../core/look/icons.ts";
import type { Fragment } from "../../core/screen/markup.ts";
import { drawnFlag, flagStar, renderFlag } from "../../home/flags.ts";

/** Vertical stripes, from left to right. */
const upright = (...colours: string[]) =>
  colours
    .map(
      (colour, i) => `<path fill="${colour}" d="M${(36 / colours.length) * i} 0H36V24H${(36 / colours.length) * i}z"/>`,
    )
    .join("");
/** Horizontal stripes, from top to bottom. */
const lying = (...colours: string[]) =>
  colours.map((colour, i) => `<path fill="${colour}" d="M0 ${(24 / colours.length) * i}H36V24H0z"/>`).join("");
/**
 * Coordinates and radius are in units of the flag's area, which is 36 wide and 24 high.
 */
const disc = (x: number, y: number, radius: number, colour: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"/>`;

/**
 * Each value is a function, so a drawing is put together only when its code is asked for. A later
 * shape covers an earlier one, so the order within a string matters.
 */
const DRAWINGS: Readonly<Record<string, () => string>> = {
  be: () => upright("#1d1d1b", "#fdda24", "#e8404a"),
  // A single colour given to `lying` fills the whole area and serves as the background.
  ch: () => `${lying("#da291c")}<path fill="#fff" d="M15.5 5h5v4.5H25v5h-4.500V19h-5v-4.500H11v-5h4.500z"/>`,
  // Four stripes of 36 / 4 = 9 start at 0, 9, 18 and 27, so the two white ones join into a field
  // 18 wide.
  ca: () =>
    `${upright("#d8343f", "#fff", "#fff", "#d8343f")}<path fill="#d8343f" d="M18 5l1.6 3 1.9-1-.6 4 2.3-1.7.4 1.3 2.3-.2-1.5 3.1-4.7 2.6.2 2.500h-1v-2.600h-1.800v2.600h-1l.2-2.5-4.7-2.6-1.5-3.1 2.3.2.4-1.300L15.1 11l-.6-4 1.9 1z"/>`,
  lu: () => lying("#e8404a", "#fff", "#51adda"),
  ma: () => `${lying("#c1272d")}${flagStar(18, 12, 1.3, "#0b6b3a")}`,
  // The smaller white disc, 2 further right, leaves a crescent of the red one. It also covers some
  // of the green stripe, so the path paints green again up to the middle at 18.
  dz: () =>
    `${upright("#006a3c", "#fff")}${disc(18, 12, 6, "#d21034")}${disc(20, 12, 4.8, "#fff")}<path fill="#006a3c" d="M18 7.400a4.8 4.8 0 0 0 0 9.200z"/>${flagStar(21, 12, 0.5, "#d21034")}`,
  tn: () =>
    `${lying("#e70013")}${disc(18, 12, 7, "#fff")}${disc(18, 12, 5, "#e70013")}${disc(19.5, 12, 4, "#fff")}${flagStar(19.8, 12, 0.5, "#e70013")}`,
  sn: () => `${upright("#00853f", "#fdef42", "#e31b23")}${flagStar(18, 12, 0.9, "#00853f")}`,
  ci: () => upright("#ff8200", "#fff", "#009a44"),
  cm: () => `${upright("#007a5e", "#ce1126", "#fcd116")}${flagStar(18, 12, 0.9, "#fcd116")}`,
  mg: () => `${lying("#f9423a", "#00843d")}<path fill="#fff" d="M0 0h12v24H0z"/>`,
  ht: () => `${lying("#00209f", "#d21034")}<path fill="#fff" d="M13 8h10v8H13z"/>${disc(18, 12, 2.2, "#2f7d4a")}`,
  // Seven stripes are about 3.43 high, so the blue field of 13.7 ends with the fourth. The nested
  // lists give 3 × 3 = 9 dots.
  us: () =>
    `${lying("#c8313e", "#fff", "#c8313e", "#fff", "#c8313e", "#fff", "#c8313e")}<path fill="#2b3f7a" d="M0 0h16v13.700H0z"/>${[3, 8, 13].map((x) => [3, 7, 11].map((y) => disc(x, y, 0.9, "#fff")).join("")).join("")}`,
  de: () => lying("#1d1d1b", "#d8343f", "#ffc83d"),
  it: () => upright("#008c45", "#f7f7f2", "#cd212a"),
  pt: () =>
    `${lying("#da291c")}<path fill="#0b6b3a" d="M0 0h14.400v24H0z"/>${disc(14.4, 12, 4.2, "#ffc83d")}${disc(14.4, 12, 2, "#fff")}`,
  br: () => `${lying("#009b3a")}<path fill="#fedf00" d="M18 3l14 9-14 9L4 12z"/>${disc(18, 12, 5, "#2b3f7a")}`,
};
/** Countries whose flag is also drawn for a language. */
const SPEAKING = { fr: "fr", gb: "en", es: "es" } as const;

export function getNationalityFlag(code: string): Fragment {
  if (code === "other") return renderUiIcon("earth");
  // `hasOwn` keeps inherited names such as "constructor" from passing as codes.
  if (Object.hasOwn(SPEAKING, code)) return renderFlag(SPEAKING[code as keyof typeof SPEAKING]);
  // An unknown code such as "xx" gives false, and no drawing function is called.
  return Object.hasOwn(DRAWINGS, code) && drawnFlag(DRAWINGS[code]!());
}
