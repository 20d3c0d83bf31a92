// Drawings of the grand quests' monuments, on both sides of the entrance.

import { html, type Markup } from "../../../core/screen/markup.ts";

/**
 * Later shapes paint over earlier ones, so the three shrinking ellipses read as a stepped plinth,
 * from the dark rim at y 46 up to the pale top at y 32.
 */
const base = html`<ellipse class="is-dark" cy="46" rx="62" ry="18"/><ellipse class="is-gold" cy="38" rx="56" ry="15"/><ellipse fill="#fff6e3" cy="32" rx="48" ry="12"/>`;

/**
 * Comes first in a drawing that uses it, so the other shapes are painted in front of the arch.
 */
const gate = html`<path class="is-gold-line" d="M-40 30V-58L0-84L40-58V30"/>`;

/**
 * Each drawing is centred on x 0 and grows upwards into negative y, because `monumentDrawing`
 * moves the whole group into place. The keys are quest ids, and their prefix also picks the side.
 */
const DRAWINGS: Readonly<Record<string, Markup>> = {
  "exhibition-garden": html`${gate}<path class="is-gold-line" d="M0 28V-30M-26-26H26M-26-26L-34-4M-26-26L-18-4M26-26L18-4M26-26L34-4"/><path fill="#7fc5ac" d="M-37-4H-15Q-17 8-26 8T-37-4ZM15-4H37Q35 8 26 8T15-4Z"/><path fill="#568c64" d="M-40-48Q-66-58-60-88Q-36-78-40-48ZM40-48Q66-58 60-88Q36-78 40-48Z"/><circle fill="#e9c46c" cx="-42" cy="-56" r="7"/><circle fill="#e9c46c" cx="42" cy="-56" r="7"/>`,
  "exhibition-stars": html`${gate}<path fill="#a28ac9" d="M0-44L30-10L0 26L-30-10Z"/><path class="is-shaded" d="M0-44L30-10L0 26Z"/><path fill="#ffd27a" d="M-40-80L-34-64L-40-48L-46-64ZM40-80L46-64L40-48L34-64Z"/>`,
  "observatory-precision": html`<path fill="#3e7b8f" d="M-18-20H18L26 30H-26Z"/><path class="is-shaded" d="M0-20H18L26 30H0Z"/><path class="is-gold" d="M-28-30H28V-18H-28Z"/><g transform="translate(0 -46) rotate(-28)"><path fill="#456e85" d="M-44-12L44-18V18L-44 12Z"/><path class="is-gold" d="M-20-15H-10V15H-20ZM28-18H38V18H28Z"/><ellipse fill="#bfe7f0" cx="44" rx="6" ry="18"/></g>`,
  "observatory-wonder": html`<path fill="#7c68a5" d="M-18-20H18L26 30H-26Z"/><path class="is-shaded" d="M0-20H18L26 30H0Z"/><path class="is-gold" d="M-28-30H28V-18H-28ZM-3-60H3V-30H-3Z"/><g transform="translate(0 -70)"><g class="is-orbits"><ellipse rx="34" ry="11" transform="rotate(24)"/><ellipse rx="50" ry="16" transform="rotate(-18)"/></g><circle fill="#ffd27a" r="15"/><circle fill="#79c4ba" cx="31" cy="14" r="7"/><circle fill="#d49c6d" cx="-47" cy="16" r="9"/></g>`,
};

/**
 * "exhibition-stars" lands at x 82 and "observatory-wonder" at x 918, mirrored around x 500. The
 * id must be a key of `DRAWINGS`, since `!` does no check at run time.
 */
export const monumentDrawing = (id: string): Markup =>
  html`<g transform="translate(${id.startsWith("exhibition") ? 82 : 918} 486)">${base}${DRAWINGS[id]!}</g>`;
