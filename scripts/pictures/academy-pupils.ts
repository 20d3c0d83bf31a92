// The eight apprentices of the academy, standing. Cells are 200 × 200.
import { star } from "./academy-furniture.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";
import { FRINGE, glasses, head, type Person } from "./people.ts";

const GOLD = "#ffcb57";
const CAP = "M60 84Q56 42 100 42T140 84V92H60Z";
/**
 * The two lists are read in pairs, so they need the same length. The result is path data for seven
 * overlapping discs, which can stand wherever an outline of hair is expected.
 */
const CURLS = [
  ...([60, 78, 100, 122, 140] as const).map((x, i) => disc(x, [66, 48, 42, 48, 66][i]!, 17)),
  disc(56, 84, 12) + disc(144, 84, 12),
].join("");
/**
 * The seventh pupil shortens this hair by replacing a piece of the text. If the path is written
 * differently, the replacement finds nothing and the hair silently stays long.
 */
const LONG = "M56 84Q52 36 100 36T144 84Q150 118 146 140H54Q50 118 56 84Z";

/**
 * Four beads with widths of 11, 10, 9 and 8, the second and fourth darker, and a gold band at the
 * end. The colour has to be given again, because the hair of the pupil is not known here.
 */
const braid = (x: number, colour: string) =>
  [104, 122, 140, 157].map((y, i) => plain(disc(x, y, 11 - i, 11), i % 2 ? darker(colour, 0.2) : colour)).join("") +
  plain(disc(x, 168, 6, 5), GOLD);

const pupils: readonly Person[] = [
  {
    skin: "#c58a65",
    hair: "#2c1b16",
    back: CURLS,
    fringe: "M62 82Q62 46 100 46T138 82Q130 66 118 70Q108 58 94 68Q80 60 62 82Z",
    cloth: "#4c9c89",
    more: "",
  },
  {
    skin: "#d4a080",
    hair: "#253a4a",
    back: disc(100, 40, 27) + CAP,
    fringe: FRINGE,
    cloth: "#768dc4",
    more: star(122, 156, 10),
  },
  {
    skin: "#9b624d",
    hair: "#332525",
    back: CAP,
    fringe: FRINGE,
    cloth: "#c48f64",
    more: glasses + braid(142, "#332525"),
  },
  {
    skin: "#e2b698",
    hair: "#713f32",
    back: `${CAP}M132 52Q176 44 172 104Q150 100 140 72Z`,
    fringe: "M62 86Q58 42 104 42Q140 44 138 84Q120 74 112 58Q92 78 62 86Z",
    cloth: "#9679b6",
    more: pen("M132 56L140 64", 7, GOLD),
  },
  {
    skin: "#b77f5c",
    hair: "#221c20",
    back: CAP,
    fringe: "M62 82Q60 42 100 42T138 82L126 66L114 74L102 62L88 74L76 64Z",
    cloth: "#598ea7",
    more: "",
  },
  {
    skin: "#b77b61",
    hair: "#4b2d21",
    back: disc(62, 46, 20) + disc(138, 46, 20) + CAP,
    fringe: FRINGE,
    cloth: "#d4ae61",
    more: glasses,
  },
  {
    skin: "#edc4a3",
    hair: "#382c29",
    back: LONG.replace("146 140H54", "144 120H56"),
    fringe: "M62 88V72Q66 42 100 42T138 72V88Q132 74 100 74T62 88Z",
    cloth: "#689b78",
    more: "",
  },
  {
    skin: "#a06a51",
    hair: "#242a35",
    back: CAP,
    fringe: FRINGE,
    cloth: "#ba7c98",
    more: braid(56, "#242a35") + braid(144, "#242a35"),
  },
];

/**
 * Painted from back to front: hair, feet, arms, body, then the head and extras. Hair and head are
 * in separate groups with the same transform, which must stay equal or they drift apart. It moves
 * (100, 92) to (100, 96) and scales by 0.86, so the top of a cap at 42 lands at 53.
 */
function standing(person: Person): string {
  // The fringe is left out here because head receives the whole person.
  const { skin, hair, back, cloth, more } = person;
  const dark = darker(cloth, 0.3);
  return (
    plain(disc(100, 188, 46, 8), "#1b1430", 0.25) +
    `<g transform="translate(100 96) scale(.86) translate(-100 -92)">${plain(back, hair)}</g>` +
    plain(disc(84, 184, 14, 8) + disc(116, 184, 14, 8), "#5a3a2c") +
    pen("M74 142Q56 150 54 164M126 142Q144 150 146 164", 15, cloth) +
    plain(disc(54, 168, 8) + disc(146, 168, 8), skin) +
    lit("M100 126Q132 126 138 180H62Q68 126 100 126Z", cloth) +
    plain("M64 168H136L138 180H62Z", dark) +
    plain("M84 126Q100 142 116 126L112 122H88Z", "#fff3dc") +
    `<g transform="translate(100 96) scale(.86) translate(-100 -92)">${head(person)}${more}</g>`
  );
}

/** In the order in which they arrive. */
export const PUPIL_CELLS: readonly string[] = pupils.map(standing);
