// The flags beside the names of the languages. They are drawings, because Windows shows flag emoji as two letters.

import type { UiLanguage } from "../core/language/localisation.ts";
import { html, type Markup, trusted } from "../core/screen/markup.ts";

/**
 * The star is centred on (x, y) and its top point lies 5 units above at size 1, so a size of 0.35
 * reaches 1.75 units. It must be defined before DRAWINGS, which calls it while the module loads.
 */
export const flagStar = (x: number, y: number, size: number, colour = "#ffde00"): string =>
  `<path fill="${colour}" transform="translate(${x} ${y}) scale(${size})" d="M0-5 1.2-1.6 4.8-1.5 1.9.6 2.9 4 0 2-2.9 4-1.9.6-4.8-1.5-1.2-1.6Z"/>`;

/**
 * Later shapes cover earlier ones, so their order matters: in "fr" the white ground remains
 * visible only between the two bands. The Record type demands a drawing for each UiLanguage.
 */
const DRAWINGS: Readonly<Record<UiLanguage, string>> = {
  fr: `<path fill="#fff" d="M0 0h36v24H0z"/><path fill="#26408f" d="M0 0h12v24H0z"/><path fill="#e8404a" d="M24 0h12v24H24z"/>`,
  en: `<path fill="#26408f" d="M0 0h36v24H0z"/><g fill="none"><path stroke="#fff" stroke-width="5" d="M0 0l36 24M36 0L0 24"/><path stroke="#e8404a" stroke-width="1.8" d="M0 0l36 24M36 0L0 24"/><path stroke="#fff" stroke-width="8" d="M18 0v24M0 12h36"/><path stroke="#e8404a" stroke-width="4.5" d="M18 0v24M0 12h36"/></g>`,
  es: `<path fill="#d8343f" d="M0 0h36v24H0z"/><path fill="#ffc83d" d="M0 6h36v12H0z"/><path fill="#b3541e" d="M9 9h6v4a3 3 0 0 1-6 0z"/>`,
  zh: `<path fill="#de2d35" d="M0 0h36v24H0z"/>${flagStar(8, 8, 1)}${flagStar(16, 3.5, 0.35)}${flagStar(19, 7, 0.35)}${flagStar(19, 11.5, 0.35)}${flagStar(16, 15, 0.35)}`,
};

/** The drawing area is 36 × 24. */
export const drawnFlag = (drawing: string): Markup =>
  html`<svg class="flag" viewBox="0 0 36 24" aria-hidden="true">${trusted(drawing)}</svg>`;

/**
 * The drawing is already built; only the svg element around it is made per call.
 */
export const renderFlag = (language: UiLanguage): Markup => drawnFlag(DRAWINGS[language]);
