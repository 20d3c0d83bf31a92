// Functions and colours for all card diagrams: 240 × 190, with light lines on a transparent background.
export const LIGHT = "#fff3df";
export const WARM = "#ffcf7d";
export const NIGHT = "#0b1221";
/** Only for drawings that must distinguish more than two things. */
export const ROSE = "#ff9d84";
export const SKY = "#9fd0ff";
export const TAU = Math.PI * 2;

export type Point = readonly [x: number, y: number];

export const r2 = (n: number) => Math.round(n * 100) / 100;
export const range = (n: number): number[] => Array.from({ length: n }, (_, i) => i);
export const mix = (a: Point, b: Point, t: number): Point => [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t];
/**
 * Screen y grows downwards, so a growing angle turns clockwise and -Math.PI / 2 points to the top.
 */
export const at = (angle: number, radius: number, x = 120, y = 95): Point => [
  x + radius * Math.cos(angle),
  y + radius * Math.sin(angle),
];
export const path = (points: readonly Point[], close = false) =>
  `M${points.map(([x, y]) => `${r2(x)} ${r2(y)}`).join("L")}${close ? "Z" : ""}`;

/**
 * Starts with a space because it is appended directly after another attribute. Full opacity needs
 * no attribute.
 */
const shade = (opacity: number) => (opacity === 1 ? "" : ` opacity="${r2(opacity)}"`);

export const line = (d: string, width = 2, colour = LIGHT, opacity = 1, extra = "") =>
  `<path d="${d}" stroke="${colour}" stroke-width="${r2(width)}"${shade(opacity)}${extra}/>`;
export const area = (d: string, colour = LIGHT, opacity = 1, extra = "") =>
  `<path d="${d}" fill="${colour}"${shade(opacity)}${extra}/>`;
export const dot = ([x, y]: Point, r: number, colour = LIGHT, opacity = 1) =>
  `<circle cx="${r2(x)}" cy="${r2(y)}" r="${r2(r)}" fill="${colour}"${shade(opacity)}/>`;
export const ring = ([x, y]: Point, r: number, width = 2, colour = LIGHT, opacity = 1) =>
  `<circle cx="${r2(x)}" cy="${r2(y)}" r="${r2(r)}" stroke="${colour}" stroke-width="${r2(width)}"${shade(opacity)}/>`;
/**
 * Returns path data, not an element, so several boxes can be joined into one area or line. With
 * rounding, w and h should be at least 2 * round, or the straight parts turn back on themselves.
 */
export const box = (x: number, y: number, w: number, h = w, round = 0) =>
  round
    ? `M${r2(x + round)} ${r2(y)}h${r2(w - 2 * round)}q${round} 0 ${round} ${round}v${r2(h - 2 * round)}q0 ${round} ${-round} ${round}h${r2(2 * round - w)}q${-round} 0 ${-round} ${-round}v${r2(2 * round - h)}q0 ${-round} ${round} ${-round}Z`
    : `M${r2(x)} ${r2(y)}h${r2(w)}v${r2(h)}h${r2(-w)}Z`;
export const DASHED = ' stroke-dasharray="1 6"';

/**
 * Elements inherit fill="none" and the round line ends, so lines and rings stay hollow. Only one
 * level of lists is flattened.
 */
export const drawing = (...parts: (string | string[])[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 190" width="240" height="190" fill="none" stroke-linecap="round" stroke-linejoin="round">${parts.flat().join("")}</svg>`;

/** The dots of a number from 0 to 9, arranged like on dice around a centre. */
export function pips(n: number, [x, y]: Point, step: number): Point[] {
  const corners: Point[] = [
    [-1, -1],
    [1, 1],
    [1, -1],
    [-1, 1],
  ];
  const sides: Point[] = [
    [-1, 0],
    [1, 0],
    [0, -1],
    [0, 1],
  ];
  // Opposite positions stand next to each other, so an even cut stays symmetric. For 7 these are
  // the four corners, left and right, and the centre is added below.
  const even = [...corners, ...sides].slice(0, n - (n % 2));
  return [...even, ...(n % 2 ? [[0, 0] as const] : [])].map(([i, j]) => [x + i * step, y + j * step]);
}

/** Random numbers that are the same in every build. */
export function disorder(seed: number): () => number {
  let state = seed;
  return () => {
    // The remainder stays below 2147483648, so with a seed of 0 or more the results are at least 0
    // and less than 1.
    state = (state * 1103515245 + 12345) % 2147483648;
    return state / 2147483648;
  };
}

export function gear([x, y]: Point, r: number, teeth: number, turn = 0, depth = 0.16): string {
  // Four points for each tooth: two on the outer radius, then two on the inner one, which is
  // smaller by the fraction depth.
  const rim = range(teeth * 4).map((i) =>
    at(((i + 0.5) / (teeth * 4)) * TAU + turn, i % 4 < 2 ? r : r * (1 - depth), x, y),
  );
  return path(rim, true);
}
