// Portraits and figures of the people in the academy. Cells are 200 × 200, with the face around (100, 92).
import { at, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";

const INK = "#2a2140";

export interface Person {
  skin: string;
  hair: string;
  /** Hair behind the head; `fringe` is the hair over the forehead. */
  back: string;
  fringe: string;
  cloth: string;
  /** Drawn on top of everything else. */
  more: string;
}

export const FRINGE = "M62 84Q60 40 100 40T138 84Q128 62 100 64Q74 62 62 84Z";

export const head = ({ skin, hair, fringe }: Person): string =>
  plain(disc(64, 92, 8, 10) + disc(136, 92, 8, 10), skin) +
  lit("M64 84Q64 52 100 52T136 84V94Q134 130 100 130T64 94Z", skin) +
  plain(fringe, hair) +
  plain(disc(86, 94, 5, 6.5) + disc(114, 94, 5, 6.5), INK) +
  plain(disc(88, 91, 1.8) + disc(116, 91, 1.8), "#fff") +
  plain(disc(76, 108, 7, 4.5) + disc(124, 108, 7, 4.5), "#ee7f8e", 0.5) +
  pen("M88 111Q100 122 112 111", 4, "#8c3544");

/** The head and shoulders in a round frame. */
export const portrait = (person: Person): string =>
  plain(disc(100, 104, 92), person.cloth, 0.28) +
  plain(person.back, person.hair) +
  `<g clip-path="url(#round)">${lit("M100 130Q160 134 172 206H28Q40 134 100 130Z", person.cloth)}</g>` +
  plain("M84 118H116V138Q100 154 84 138Z", darker(person.skin, 0.14)) +
  head(person) +
  `<g clip-path="url(#round)">${person.more}</g>`;

export const flower = (x: number, y: number, colour: string): string =>
  range(5)
    .map((i) => plain(disc(...at((i / 5) * TAU, 7.5, x, y), 5.5), colour))
    .join("") + plain(disc(x, y, 4.5), "#ffcb57");
export const glasses = pen(disc(86, 94, 14) + disc(114, 94, 14), 4, "#6d4b2c");
