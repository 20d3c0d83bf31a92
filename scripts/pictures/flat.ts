// The flat style of the drawings of people and things: simple shapes, lit from the left, with a slightly darker right half.
const INK = "#241a2e";

/** Mixes a colour with the ink colour. */
export function darker(colour: string, by = 0.13): string {
  const part = (hex: string, i: number) => Number.parseInt(hex.slice(1 + 2 * i, 3 + 2 * i), 16);
  const mixed = [0, 1, 2].map((i) => Math.round(part(colour, i) * (1 - by) + part(INK, i) * by));
  return `#${mixed.map((v) => v.toString(16).padStart(2, "0")).join("")}`;
}

/** A shape with a darker right half. Cells are 200 × 200, and the centre is at x = 100 by default. */
export function lit(d: string, colour: string, middle: 100 | 150 = 100): string {
  return `<path d="${d}" fill="${colour}"/><path d="${d}" fill="${darker(colour)}" clip-path="url(#shade${middle})"/>`;
}

export const plain = (d: string, colour: string, opacity = 1) =>
  `<path d="${d}" fill="${colour}"${opacity === 1 ? "" : ` opacity="${opacity}"`}/>`;
export const pen = (d: string, width: number, colour = INK, opacity = 1) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${opacity === 1 ? "" : ` opacity="${opacity}"`}/>`;
export const disc = (x: number, y: number, rx: number, ry = rx) =>
  `M${x - rx} ${y}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0Z`;

/** Joins cells into one picture. An empty text leaves its cell empty. */
export function atlas(cells: readonly string[], columns = 4): string {
  const placed = cells.map((cell, i) => {
    const [x, y] = [(i % columns) * 200, Math.floor(i / columns) * 200];
    return cell && `<svg x="${x}" y="${y}" width="200" height="200" viewBox="0 0 200 200">${cell}</svg>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${columns * 200} 800"><defs><clipPath id="shade100"><path d="M100 -50H260V260H100Z"/></clipPath><clipPath id="shade150"><path d="M150 -50H260V260H150Z"/></clipPath><clipPath id="round"><circle cx="100" cy="104" r="88"/><path d="M0 -20H200V110H0Z"/></clipPath></defs>${placed.join("")}</svg>`;
}
