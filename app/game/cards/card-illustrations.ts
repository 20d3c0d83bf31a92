/*
 * Decides which picture, and which small companion figure, belongs to each card id. Short tables
 * list the cards by diagram, by single cell and by series of ten. When the module loads, build
 * expands them into one map, where a later table overrides an earlier one, and getCardIllustration
 * reads from that map. Only addresses and French labels are stored; the drawing code picks the
 * translated version later.
 */
import { DIAGRAM_LABELS, type DiagramKey, INSTRUMENTS, SCHOLARS } from "./card-pictures.ts";

interface DiagramIllustration {
  readonly kind: "diagram";
  readonly src: string;
  readonly label: string;
}

/** A cell of a sheet. Cells are counted row by row from 0. */
export interface AtlasIllustration {
  readonly kind: "atlas";
  readonly src: string;
  readonly columns: number;
  readonly rows: number;
  /**
   * From 0 to columns × rows − 1. The drawing code shows nothing for a cell outside this range.
   */
  readonly index: number;
  readonly label: string;
}

/**
 * Check kind before reading columns, rows or index, which only a sheet cell has.
 */
export type CardIllustration = DiagramIllustration | AtlasIllustration;

interface CardPictures {
  readonly primary: CardIllustration;
  /** A small figure beside the main picture. */
  readonly secondary?: DiagramIllustration;
}

/**
 * The drawing code refuses addresses outside this folder, so a move must be made in card-art.ts
 * too.
 */
const ROOT = "assets/cards/collection/";
/**
 * The name is also the file name of the sheet, and card-art.ts reads it back from the address to
 * find the translated label.
 */
type Sheet = "instruments" | keyof typeof SCHOLARS;

/**
 * The key serves as file name and as key of the label. The address has no language folder, which
 * means the French drawing; getCardIllustrationUi inserts the folder for other languages.
 */
const diagram = (key: DiagramKey): DiagramIllustration =>
  Object.freeze({ kind: "diagram", src: `${ROOT}diagrams/${key}.svg`, label: DIAGRAM_LABELS[key] });

/**
 * Each sheet has 4 × 4 cells, so index 7 is the last cell of the second row. The sheet's list of
 * names must have an entry at that index, otherwise the label of a portrait would begin with
 * "undefined".
 */
function cell(sheet: Sheet, index: number): AtlasIllustration {
  const label = sheet === "instruments" ? INSTRUMENTS[index]! : `${SCHOLARS[sheet][index]!} — portrait illustré`;
  return Object.freeze({ kind: "atlas", src: `${ROOT}${sheet}.png`, columns: 4, rows: 4, index, label });
}

/** Returns "163", "164", "165" and "169" for "163-165 169". Ids have at least two digits. */
function ids(list: string): string[] {
  return list.split(" ").flatMap((part) => {
    // A part without a hyphen, such as "4", has no second number, so last takes the value of first
    // and the range holds one id.
    const [first, last = first] = part.split("-").map(Number) as [number, number?];
    return Array.from({ length: last - first + 1 }, (_, i) => String(first + i).padStart(2, "0"));
  });
}

type DiagramList = Partial<Record<DiagramKey, string>>;
/**
 * Turns a table around, from cards listed by diagram to pairs of id and diagram: `compass: "4"`
 * becomes "04" with "compass". If an id stood under two diagrams of one table, the later one would
 * win in the map.
 */
const eachId = (list: DiagramList) =>
  Object.entries(list).flatMap(([key, cards]) => ids(cards).map((id) => [id, key as DiagramKey] as const));

/**
 * Cards whose main picture is a diagram. They get no companion.
 */
const CONCEPTS: DiagramList = {
  zero: "1 30 75 81",
  symmetry: "2 7 93",
  fibonacci: "3 40 78",
  compass: "4",
  proof: "5 18 20 68 103",
  algebra: "6 19 25",
  rectangle: "8 95",
  decimal: "9",
  equation: "10 16",
  fractal: "11 31",
  primes: "12 34 88",
  quadrilateral: "13 85",
  triangle: "14 84 100",
  sequence: "15",
  coordinates: "17",
  arithmetic: "21",
  prism: "22",
  spiral: "23",
  parabola: "26 33",
  infinity: "27 39 74 79",
  theorem: "28",
  tesseract: "29 118",
  network: "35",
  volume: "36 87",
  "unit-circle": "37",
  matrix: "38",
  soroban: "51",
  "slide-rule": "52",
  comptometer: "57",
  curta: "58",
  "analytical-engine": "60",
  "magic-square": "61",
  "cube-puzzle": "62",
  sudoku: "63",
  dominos: "64",
  tangram: "65",
  nim: "66",
  go: "67",
  chess: "69",
  hanoi: "70",
  "golden-ratio": "71 80",
  "silver-ratio": "72",
  pi: "73",
  exponential: "76",
  catalan: "77",
  unit: "82",
  binary: "83",
  pentagon: "86 96",
  octave: "89",
  "divisibility-nine": "90",
  ellipse: "91",
  polyhedron: "92",
  square: "94",
  circle: "97",
  hexagon: "98",
  rhombus: "99",
  "logarithmic-spiral": "111",
  mobius: "112",
  penrose: "113",
  rosette: "114",
  sierpinski: "115",
  koch: "116",
  dodecahedron: "117",
  knots: "119",
  mandelbrot: "120",
};

/**
 * Cards with a cell of their own outside the series. The companion stands in the row itself,
 * because COMPANIONS is not consulted for these cards.
 */
const SINGLE_CELLS: readonly (readonly [card: string, sheet: Sheet, index: number, companion?: DiagramKey])[] = [
  ["24", "instruments", 11],
  ["32", "instruments", 10, "algebra"],
  ["53", "instruments", 2],
  ["54", "instruments", 4],
  ["55", "instruments", 7],
  ["56", "instruments", 3],
  ["59", "instruments", 1],
  ["s01", "instruments", 15],
  ["41", "scholars-b", 12, "algebra"],
  ["42", "scholars-a", 14, "gaussian"],
  ["43", "scholars-a", 0, "analytical-engine"],
  ["44", "scholars-b", 4, "theorem"],
  ["45", "scholars-a", 11, "sphere-cylinder"],
  ["46", "scholars-a", 4, "primes"],
  ["47", "scholars-a", 13, "pascal-triangle"],
  ["48", "scholars-b", 13, "derivative"],
  ["49", "scholars-a", 10, "proof"],
  ["50", "scholars-b", 7, "surface"],
  ["101", "scholars-b", 3, "triangle"],
  ["102", "scholars-b", 4, "theorem"],
  ["104", "scholars-b", 6],
  ["105", "scholars-b", 7, "probability"],
  ["106", "scholars-b", 8, "orbit"],
  ["107", "scholars-b", 9, "binary"],
  ["108", "scholars-b", 10, "proof"],
  ["109", "scholars-b", 11, "proof"],
  ["110", "scholars-b", 1, "proof"],
];

/**
 * Ten cards about a scientist, followed by ten about a machine. The cards of a series share a picture, and some have an
 * additional figure.
 */
const SERIES: readonly (readonly [first: number, sheet: Sheet, index: number])[] = [
  ...Array.from({ length: 19 }, (_, k) => [121 + 10 * k, k < 16 ? "scholars-a" : "scholars-b", k % 16] as const),
  ...Array.from({ length: 7 }, (_, i) => [311 + 10 * i, "instruments", i] as const),
];

/**
 * Extra figures for cards of the series. An id from outside "121" to "380" would have no effect
 * here.
 */
const COMPANIONS: DiagramList = {
  "analytical-engine": "121-130",
  ellipse: "134 137",
  integral: "143 146 149 258 284",
  orbit: "152 157 171-173 175 176 179 180 182",
  coordinates: "158 242 243 249 250",
  primes: "163-165 169 228 261 263",
  map: "187",
  triangle: "221 230 294",
  circle: "222",
  compass: "223",
  proof: "225 244 245 292 298-300",
  theorem: "229",
  "sphere-cylinder": "234",
  pi: "236",
  spiral: "237",
  parabola: "246",
  "pascal-triangle": "252",
  probability: "253 254",
  gaussian: "264",
  surface: "266 282 288 289",
  "turing-tape": "302 304 305 309 361-370",
  binary: "348 378",
};

/** These cards of the difference engine's series show another machine, the analytical engine. */
const OTHER_ENGINE = "323 325 327 329 330";

/**
 * Later steps replace whole entries of earlier ones, so the order of the loops is part of the
 * result.
 */
function build(): ReadonlyMap<string, CardPictures> {
  const pictures = new Map<string, CardPictures>();
  // Without a companion the entry has no secondary key at all. Entries are frozen because callers
  // receive the stored object itself.
  const put = (id: string, primary: CardIllustration, companion?: DiagramKey) =>
    pictures.set(id, Object.freeze(companion ? { primary, secondary: diagram(companion) } : { primary }));
  const companions = new Map(eachId(COMPANIONS));
  for (const [id, key] of eachId(CONCEPTS)) put(id, diagram(key));
  for (const [id, sheet, index, companion] of SINGLE_CELLS) put(id, cell(sheet, index), companion);
  // Card "282" belongs to the series that starts at 121 + 10 × 16 = 281. As 16 is past the first
  // sheet, it shows cell 0 of "scholars-b", with "surface" from COMPANIONS beside it.
  for (const [first, sheet, index] of SERIES)
    for (const id of ids(`${first}-${first + 9}`)) put(id, cell(sheet, index), companions.get(id));
  // Must follow the series, which have just given these cards cell 1 of the instruments. Run
  // earlier, it would be overwritten.
  for (const id of ids(OTHER_ENGINE)) put(id, diagram("analytical-engine"));
  return pictures;
}

/** The keys are card ids and not titles, because titles are translated. */
export const CARD_ILLUSTRATIONS = build();

/**
 * Null for a missing card, an unknown id or an id that is not a string: the number 7 does not find
 * card "07".
 */
export function getCardIllustration(card: { id?: unknown } | null | undefined): CardPictures | null {
  return typeof card?.id === "string" ? (CARD_ILLUSTRATIONS.get(card.id) ?? null) : null;
}
