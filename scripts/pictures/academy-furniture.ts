// What stands in the academy's room, each piece at its four levels, in the flat style of the house. Cells are 200 × 200,
// the floor lies at y = 184.
import { at, box, gear, path, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";

const WOOD = "#c98a52";
const OAK = "#a5673b";
const CREAM = "#fff3dc";
const GOLD = "#ffcb57";
const LAMP = "#ffe39a";
const SLATE = "#2c5157";
const TEAL = "#2fb3a0";
const BLUE = "#4f7be0";
const VIOLET = "#9a7bff";
const ROSE = "#ee7f8e";
const LEAF = "#5fb96c";
const CLAY = "#d9744a";
const COVERS = [ROSE, BLUE, GOLD, TEAL, VIOLET, CLAY, "#7fb3ff"];

const ground = (x: number, width: number) => plain(disc(x, 184, width, 8), "#1b1430", 0.22);
/** Light around a lamp. One picture holds one such gradient, however often it is written. */
export const glow = (x: number, y: number, r: number) =>
  `<radialGradient id="lamplight"><stop stop-color="${LAMP}" stop-opacity=".6"/><stop offset=".45" stop-color="${LAMP}" stop-opacity=".2"/><stop offset="1" stop-color="${LAMP}" stop-opacity="0"/></radialGradient><path d="${disc(x, y, r * 1.25)}" fill="url(#lamplight)"/>`;
export const star = (x: number, y: number, r: number, colour = GOLD) =>
  plain(
    `M${x} ${y - r}Q${x + r * 0.2} ${y - r * 0.2} ${x + r} ${y}Q${x + r * 0.2} ${y + r * 0.2} ${x} ${y + r}Q${x - r * 0.2} ${y + r * 0.2} ${x - r} ${y}Q${x - r * 0.2} ${y - r * 0.2} ${x} ${y - r}Z`,
    colour,
  );
const board = (x: number, y: number, w: number, h: number, colour = WOOD, round = 4) =>
  lit(box(x, y, w, h, round), colour);

/** Books side by side on a shelf, of different heights, always the same ones. */
function books(x: number, floor: number, width: number, height: number, seed = 0): string {
  let [at, drawn] = [x, ""];
  for (let i = 0; at < x + width - 7; i++) {
    const wide = Math.min(8 + ((i * 5 + seed * 3) % 6), x + width - at);
    const tall = height * (0.68 + (((i + seed) * 7) % 5) / 13);
    const colour = COVERS[(i + seed) % COVERS.length]!;
    drawn +=
      plain(box(at, floor - tall, wide - 1.5, tall, 1.5), colour) +
      plain(box(at + 1.5, floor - tall + 5, wide - 4.5, 3), CREAM, 0.75);
    at += wide;
  }
  return drawn;
}
export const openBook = (x: number, y: number) =>
  plain(`M${x} ${y}Q${x - 10} ${y - 7} ${x - 21} ${y - 3}V${y + 6}Q${x - 10} ${y + 2} ${x} ${y + 8}Z`, CREAM) +
  plain(`M${x} ${y}Q${x + 10} ${y - 7} ${x + 21} ${y - 3}V${y + 6}Q${x + 10} ${y + 2} ${x} ${y + 8}Z`, "#f0dfbf");
const plant = (x: number, floor: number, size: number) => {
  const leaf = (turn: number, long: number, colour: string) =>
    `<g transform="translate(${x} ${floor - size * 0.36}) rotate(${turn})">${plain(`M0 0Q${-long * 0.34} ${-long * 0.5} 0 ${-long}Q${long * 0.34} ${-long * 0.5} 0 0Z`, colour)}</g>`;
  return (
    [-62, -34, -8, 22, 50]
      .map((turn, i) => leaf(turn, size * (0.6 + (i % 3) * 0.12), i % 2 ? LEAF : darker(LEAF, 0.2)))
      .join("") +
    plain(
      `M${x - size * 0.26} ${floor - size * 0.4}H${x + size * 0.26}L${x + size * 0.19} ${floor}H${x - size * 0.19}Z`,
      CLAY,
    ) +
    plain(box(x - size * 0.3, floor - size * 0.45, size * 0.6, size * 0.1, 2), darker(CLAY, 0.15))
  );
};
const lantern = (x: number, top: number, size = 1) =>
  pen(`M${x} ${top}V${top + 12 * size}`, 2.5, OAK) +
  glow(x, top + 28 * size, 24 * size) +
  plain(box(x - 9 * size, top + 14 * size, 18 * size, 26 * size, 5 * size), LAMP) +
  plain(
    box(x - 11 * size, top + 11 * size, 22 * size, 5 * size, 2) +
      box(x - 11 * size, top + 38 * size, 22 * size, 5 * size, 2),
    OAK,
  );
const deskLamp = (x: number, floor: number) =>
  glow(x + 17, floor - 26, 22) +
  pen(`M${x} ${floor}V${floor - 20}L${x + 12} ${floor - 36}`, 4, GOLD) +
  plain(`M${x + 4} ${floor - 34}L${x + 16} ${floor - 44}L${x + 30} ${floor - 28}Z`, TEAL) +
  plain(disc(x, floor - 1, 9, 3), GOLD);

// ------------------------------------------------------------------ desks
const stool = (x: number, floor = 184) =>
  pen(`M${x - 9} ${floor}L${x - 6} ${floor - 24}M${x + 9} ${floor}L${x + 6} ${floor - 24}`, 5, OAK) +
  board(x - 14, floor - 30, 28, 8, CLAY);
const desk = (x: number, w: number, top = 120, colour = WOOD) =>
  pen(`M${x + 8} ${top + 8}L${x + 4} 182M${x + w - 8} ${top + 8}L${x + w - 4} 182`, 7, darker(colour, 0.3)) +
  plain(box(x + 6, top + 8, w - 12, 20, 3), darker(colour, 0.22)) +
  board(x, top, w, 11, colour);

const desks = [
  ground(100, 74) +
    plain(disc(100, 176, 70, 13), "#6f83d6") +
    plain(disc(100, 175, 56, 9), "#8fa0ea") +
    board(70, 128, 60, 44, WOOD) +
    pen("M76 142H124M76 157H124", 3, darker(WOOD, 0.3)) +
    openBook(100, 122) +
    plain("M40 172Q38 150 56 152T72 174Q54 182 40 172Z", ROSE),
  ground(100, 88) +
    stool(52) +
    stool(146) +
    desk(16, 74, 128) +
    desk(110, 74, 128) +
    openBook(52, 122) +
    plain(box(138, 115, 22, 13, 3), BLUE) +
    pen("M166 127L172 104", 3.5, GOLD),
  ground(100, 94) +
    stool(36) +
    stool(100) +
    stool(164) +
    desk(6, 188, 122, "#d79a5f") +
    openBook(52, 116) +
    deskLamp(92, 122) +
    plain(box(138, 108, 30, 6, 2), ROSE) +
    plain(box(141, 114, 28, 8, 2), TEAL),
  ground(100, 96) +
    glow(100, 76, 52) +
    stool(28) +
    stool(76) +
    stool(124) +
    stool(172) +
    pen("M100 130V178M76 182H124", 9, OAK) +
    plain(disc(100, 128, 97, 19), darker("#b77a46", 0.25)) +
    plain(disc(100, 122, 97, 18), "#dca163") +
    plain(disc(100, 122, 78, 12), "#ebb87c") +
    pen("M100 118V104", 6, GOLD) +
    lit(disc(100, 84, 23), "#78b9ef") +
    plain("M84 76Q96 62 108 70Q112 82 98 86Q90 92 84 76Z", "#8fdc9c") +
    pen(disc(100, 84, 31, 10), 3, GOLD) +
    openBook(42, 118) +
    openBook(158, 118) +
    star(58, 62, 8) +
    star(146, 52, 10),
];

// ------------------------------------------------------------------ board
const sum = (x: number, y: number, size = 1) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${pen("M0 8Q0 0 8 0T14 10L0 26H16M26 14H42M34 6V22M52 2H68L58 12Q70 12 68 20T52 24", 3.6, CREAM)}</g>`;
const wallBoard = (x: number, y: number, w: number, h: number, frame: string) =>
  lit(box(x, y, w, h, 8), frame) +
  plain(box(x + 8, y + 8, w - 16, h - 16, 4), SLATE) +
  plain(`M${x + 8} ${y + h - 8}L${x + w * 0.55} ${y + 8}H${x + 8}Z`, "#ffffff", 0.05);
const boards = [
  pen("M70 70L52 182M130 70L148 182", 6, OAK) +
    lit(box(48, 58, 104, 74, 6), WOOD) +
    plain(box(55, 65, 90, 60, 3), SLATE) +
    sum(66, 82),
  wallBoard(14, 36, 172, 112, WOOD) +
    sum(34, 58) +
    pen("M120 62H158M120 76H146M34 108H150", 3.4, CREAM, 0.75) +
    board(40, 148, 120, 9, OAK) +
    plain(box(66, 143, 20, 5, 2), CREAM) +
    plain(box(94, 143, 14, 5, 2), ROSE),
  glow(100, 90, 96) +
    wallBoard(6, 28, 188, 126, "#7d63c9") +
    sum(26, 50, 0.95) +
    pen(
      disc(142, 82, 27) +
        path(
          range(3).map((i) => at((i / 3) * TAU - TAU / 4, 27, 142, 82)),
          true,
        ),
      3.2,
      GOLD,
    ) +
    pen("M28 100H92M28 116H76M28 132H98", 3.2, "#9fe9dd") +
    [18, 182].map((x) => star(x, 34, 9)).join("") +
    board(34, 154, 132, 9, OAK) +
    plain(box(60, 149, 20, 5, 2), CREAM),
  glow(100, 92, 100) +
    plain("M100 2L128 26H72Z", GOLD) +
    wallBoard(2, 22, 196, 138, GOLD) +
    pen(box(12, 32, 176, 118, 5), 2.4, "#ffe9b8", 0.8) +
    pen("M26 132Q62 44 98 92T172 52", 4, "#7ee0ff") +
    pen("M26 50V136H176", 3, CREAM, 0.8) +
    sum(38, 50, 0.7) +
    plain(disc(98, 92, 5) + disc(172, 52, 5), GOLD) +
    pen(
      path(
        range(5).map((i) => at(((i * 2) / 5) * TAU - TAU / 4, 19, 146, 112)),
        true,
      ),
      2.8,
      GOLD,
    ) +
    star(100, 14, 7, CREAM) +
    lantern(16, 150, 0.7) +
    lantern(184, 150, 0.7),
];

// ------------------------------------------------------------------ library
const bookcase = (x: number, top: number, w: number, shelves: number, colour = OAK) => {
  const each = (184 - top - 10) / shelves;
  return (
    lit(box(x, top, w, 184 - top, 5), colour) +
    plain(box(x + 7, top + 8, w - 14, 184 - top - 14, 2), darker(colour, 0.45)) +
    range(shelves)
      .map((i) => {
        const floor = top + (i + 1) * each;
        return books(x + 10, floor, w - 20, each - 9, i * 2 + shelves) + plain(box(x + 5, floor, w - 10, 6, 1), colour);
      })
      .join("")
  );
};
const libraries = [
  ground(100, 62) +
    books(58, 142, 84, 40, 3) +
    board(46, 138, 108, 44, WOOD) +
    pen("M52 153H148M52 168H148", 3.4, darker(WOOD, 0.3)),
  ground(100, 74) +
    bookcase(32, 92, 136, 2) +
    plant(140, 92, 42) +
    plain(box(46, 82, 34, 9, 2), ROSE) +
    plain(box(50, 74, 28, 8, 2), BLUE),
  ground(100, 84) +
    bookcase(20, 28, 160, 4) +
    plain(box(12, 20, 176, 12, 4), WOOD) +
    pen(disc(100, 8, 11), 3.5, GOLD) +
    plain(disc(100, 8, 7), "#78b9ef"),
  ground(100, 96) +
    glow(100, 60, 90) +
    bookcase(4, 26, 92, 4, "#6f58b5") +
    bookcase(104, 26, 92, 4, "#6f58b5") +
    plain("M2 28Q100 -14 198 28Z", GOLD) +
    star(100, 16, 9, CREAM) +
    pen("M76 180L104 38M96 180L124 38M80 162H100M86 132H106M92 102H112M98 72H118", 5, "#e6b071") +
    `<g transform="rotate(-14 42 60)">${openBook(42, 58)}</g>` +
    `<g transform="rotate(12 160 96)">${openBook(160, 94)}</g>` +
    star(66, 44, 6) +
    star(140, 62, 6),
];

// ------------------------------------------------------------------ decoration
const garland = (y: number, sag: number, colours: readonly string[]) =>
  pen(`M6 ${y}Q100 ${y + sag} 194 ${y}`, 2.5, OAK) +
  colours
    .map((colour, i) => {
      const t = (i + 0.7) / (colours.length + 0.4);
      const [x, top] = [6 + 188 * t, y + 2 * sag * t * (1 - t)];
      return plain(`M${x - 10} ${top}H${x + 10}L${x} ${top + 21}Z`, colour);
    })
    .join("");
const decors = [
  ground(96, 62) +
    board(46, 130, 84, 52, "#d3a574") +
    plain("M46 130L34 116H118L130 130Z", "#e8c091") +
    plain(box(80, 130, 16, 52), "#f0d2a8") +
    pen("M150 182L136 104", 13, ROSE) +
    pen("M149 176L137 110", 4, "#ffc0c8") +
    plain(disc(135, 102, 8, 5), "#b8546a"),
  ground(100, 70) +
    plant(56, 184, 92) +
    pen("M146 184V112", 6, OAK) +
    glow(146, 100, 44) +
    plain("M122 118L134 82H158L170 118Z", LAMP) +
    plain(disc(146, 183, 20, 5), OAK),
  ground(100, 82) +
    garland(16, 42, [ROSE, GOLD, TEAL, VIOLET, BLUE, ROSE]) +
    plant(44, 184, 98) +
    plant(158, 184, 66) +
    lantern(100, 44, 1.15) +
    lantern(70, 34, 0.75) +
    lantern(134, 34, 0.75) +
    plain(disc(102, 178, 34, 9), "#7d63c9") +
    plain(disc(102, 176, 24, 6), "#a48cf0"),
  ground(100, 96) +
    glow(100, 84, 86) +
    garland(8, 36, [GOLD, TEAL, ROSE, BLUE, GOLD, VIOLET, TEAL]) +
    plant(32, 184, 112) +
    plant(170, 184, 100) +
    plain("M100 66L122 102L100 150L78 102Z", "#8fe0ff") +
    plain("M100 66L122 102H100Z", "#c9f3ff") +
    plain("M100 102L122 102L100 150Z", "#5db4ee") +
    pen(disc(100, 108, 46, 13), 3, GOLD) +
    plain(disc(56, 112, 6) + disc(142, 102, 7), GOLD) +
    lit("M72 184L80 162H120L128 184Z", OAK) +
    star(66, 62, 8) +
    star(138, 56, 9) +
    star(100, 46, 6, CREAM),
];

// ------------------------------------------------------------------ the teacher's desk
const teacherDesks = [
  ground(100, 44) + stool(100) + plain(box(84, 145, 32, 9, 2), BLUE) + openBook(100, 140),
  ground(100, 56) +
    lit("M72 118H128L120 182H80Z", OAK) +
    plain("M56 104L144 96L148 112L60 122Z", WOOD) +
    openBook(102, 104),
  ground(100, 84) +
    desk(16, 168, 118, "#b8743f") +
    plain(box(34, 130, 54, 46, 4) + box(112, 130, 54, 46, 4), OAK) +
    plain(disc(61, 146, 4) + disc(139, 146, 4), GOLD) +
    openBook(88, 113) +
    deskLamp(138, 118),
  ground(100, 92) +
    glow(100, 80, 76) +
    lit(box(10, 116, 180, 66, 8), "#6f58b5") +
    plain(box(24, 130, 62, 42, 4) + box(114, 130, 62, 42, 4), darker("#6f58b5", 0.25)) +
    board(4, 108, 192, 12, GOLD) +
    star(55, 151, 11) +
    plain(gear([145, 151], 13, 8, 0, 0.2), GOLD) +
    openBook(84, 104) +
    deskLamp(132, 108) +
    pen("M42 108V92", 5, GOLD) +
    lit(disc(42, 76, 17), "#78b9ef") +
    pen(disc(42, 76, 23, 7), 2.6, GOLD) +
    star(104, 58, 10),
];

const PIECES = [desks, boards, libraries, decors, teacherDesks];

/** A column for each piece, a row for each level. */
export const FURNITURE_CELLS: readonly string[] = range(4).flatMap((level) => PIECES.map((piece) => piece[level]!));
/** As a whole room shows them. */
export const FURNITURE_AT_ITS_BEST: readonly string[] = PIECES.slice(0, 4).map((piece) => piece[2]!);
