// The furniture of the academy's room, each piece at four levels. Cells are 200 × 200, and the floor is at y = 184.
import { box, range } from "./diagrams/pen.ts";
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
const CLAY = "#d9744a";
/**
 * Books go through this list in order and start again at its end. A colour added in the middle
 * recolours the books of all libraries.
 */
const COVERS = [ROSE, BLUE, GOLD, TEAL, VIOLET, CLAY, "#7fb3ff"];

/**
 * Unlike the shadow of the creations, this one also takes its centre, because some pieces do not
 * stand in the middle. Width is again a radius.
 */
const ground = (x: number, width: number) => plain(disc(x, 184, width, 8), "#1b1430", 0.22);
/** The light around a lamp. The gradient has an id, so all lamps of a picture share one. */
export const glow = (x: number, y: number, r: number) =>
  `<radialGradient id="lamplight"><stop stop-color="${LAMP}" stop-opacity=".6"/><stop offset=".45" stop-color="${LAMP}" stop-opacity=".2"/><stop offset="1" stop-color="${LAMP}" stop-opacity="0"/></radialGradient><path d="${disc(x, y, r * 1.25)}" fill="url(#lamplight)"/>`;
/**
 * Four points at distance r, joined by curves whose control points lie at 0.2 r from the centre on
 * both axes. These pull the sides inwards, so a smaller factor gives thinner rays. For r = 10 the
 * control points are 2 away.
 */
export const star = (x: number, y: number, r: number, colour = GOLD) =>
  plain(
    `M${x} ${y - r}Q${x + r * 0.2} ${y - r * 0.2} ${x + r} ${y}Q${x + r * 0.2} ${y + r * 0.2} ${x} ${y + r}Q${x - r * 0.2} ${y + r * 0.2} ${x - r} ${y}Q${x - r * 0.2} ${y - r * 0.2} ${x} ${y - r}Z`,
    colour,
  );
const board = (x: number, y: number, w: number, h: number, colour = WOOD, round = 4) =>
  lit(box(x, y, w, h, round), colour);

/** Books on a shelf with different heights, which are the same in every build. */
function books(x: number, floor: number, width: number, height: number, seed = 0): string {
  // The left edge of the next book, and the markup so far.
  let [at, drawn] = [x, ""];
  // A book is started when more than 7 units are left. So the last one, cut to fit, is wider than
  // 7, and its label of wide - 4.5 keeps a positive width. Up to 7 units at the end stay empty.
  for (let i = 0; at < x + width - 7; i++) {
    // Widths run from 8 to 13 and depend on nothing but index and seed. With seed 0 they begin 8,
    // 13, 12, 11. The minimum keeps the last book inside the shelf.
    const wide = Math.min(8 + ((i * 5 + seed * 3) % 6), x + width - at);
    // The factor lies between 0.68 and about 0.99, so a book stays below the given height. For i =
    // 0 and seed 3 it is 0.68 + 1 / 13, which makes about 30 out of 40.
    const tall = height * (0.68 + (((i + seed) * 7) % 5) / 13);
    const colour = COVERS[(i + seed) % COVERS.length]!;
    // The spine is 1.5 narrower than its place, which leaves a thin gap before the next book. The
    // pale label keeps 1.5 free on both sides of the spine.
    drawn +=
      plain(box(at, floor - tall, wide - 1.5, tall, 1.5), colour) +
      plain(box(at + 1.5, floor - tall + 5, wide - 4.5, 3), CREAM, 0.75);
    at += wide;
  }
  return drawn;
}
/**
 * The two pages meet at x, reach 21 to each side, and end at y + 8 in the fold. To lay a book on a
 * surface, choose y about 7 above it, as the desk does with 109 for a top at 116.
 */
export const openBook = (x: number, y: number) =>
  plain(`M${x} ${y}Q${x - 10} ${y - 7} ${x - 21} ${y - 3}V${y + 6}Q${x - 10} ${y + 2} ${x} ${y + 8}Z`, CREAM) +
  plain(`M${x} ${y}Q${x + 10} ${y - 7} ${x + 21} ${y - 3}V${y + 6}Q${x + 10} ${y + 2} ${x} ${y + 8}Z`, "#f0dfbf");
// ------------------------------------------------------------------ desks
const stool = (x: number, floor = 184) =>
  pen(`M${x - 9} ${floor}L${x - 6} ${floor - 24}M${x + 9} ${floor}L${x + 6} ${floor - 24}`, 5, OAK) +
  board(x - 14, floor - 30, 28, 8, CLAY);
/**
 * Here x is the left edge and top the height of the surface. The legs start at top + 8, and the
 * board is painted last and is 11 thick, so it hides their upper ends.
 */
const desk = (x: number, w: number, top = 120, colour = WOOD) =>
  pen(`M${x + 8} ${top + 8}L${x + 4} 182M${x + w - 8} ${top + 8}L${x + w - 4} 182`, 7, darker(colour, 0.3)) +
  plain(box(x + 6, top + 8, w - 12, 20, 3), darker(colour, 0.22)) +
  board(x, top, w, 11, colour);

/**
 * The seat covers y = 152 to 161 and the legs end at 160, so painting the seat last hides the
 * joint. Here x is the centre.
 */
const violetStool = (x: number) =>
  pen(`M${x - 10} 184L${x - 8} 160M${x + 10} 184L${x + 8} 160`, 5, darker(VIOLET, 0.4)) +
  board(x - 15, 152, 30, 9, VIOLET);
const chair = (x: number) =>
  pen(`M${x - 11} 184V156M${x + 11} 184V156`, 5, OAK) +
  board(x - 16, 128, 32, 18, CLAY) +
  board(x - 16, 152, 32, 8, VIOLET);
/**
 * The box is 24 high, so a top of 92 makes it stand exactly on the desk at 116. Here x is the left
 * edge.
 */
const violetBox = (x: number, top: number) => board(x, top, 26, 24, VIOLET);
/** A desk with an open book, ink and a potion. */
const table = (edge: string) =>
  ground(100, 92) +
  desk(12, 176, 116) +
  plain(box(12, 116, 176, 5, 2), edge) +
  openBook(86, 109) +
  plain(box(121, 104, 13, 12, 4) + box(125, 98, 5, 8), "#2f3a4a") +
  plain(disc(158, 107, 9) + box(155, 90, 6, 12, 2), "#a9e4d6");

/**
 * The position in the list is the level, from 0 to 3, and each level is a complete drawing. The
 * last three share the table and add more around it.
 */
const desks = [
  ground(100, 74) +
    plain(disc(100, 176, 70, 13), "#6f83d6") +
    plain(disc(100, 175, 56, 9), "#8fa0ea") +
    board(70, 128, 60, 44, WOOD) +
    pen("M76 142H124M76 157H124", 3, darker(WOOD, 0.3)) +
    openBook(100, 122) +
    plain("M40 172Q38 150 56 152T72 174Q54 182 40 172Z", ROSE),
  table(WOOD) + violetStool(70),
  table(WOOD) + violetBox(24, 92) + violetStool(52) + chair(140),
  table(GOLD) +
    violetBox(24, 92) +
    violetStool(52) +
    chair(140) +
    plain("M24 128H50V152L37 144L24 152Z", VIOLET) +
    [22, 178].map((x) => plain(box(x - 5, 172, 10, 10, 2), GOLD)).join(""),
];

// ------------------------------------------------------------------ board
const sum = (x: number, y: number, size = 1) =>
  `<g transform="translate(${x} ${y}) scale(${size})">${pen("M0 8Q0 0 8 0T14 10L0 26H16M26 14H42M34 6V22M52 2H68L58 12Q70 12 68 20T52 24", 3.6, CREAM)}</g>`;
/** A board on two feet, with a triangle and a plus. */
const standingBoard = (rail: string) =>
  ground(100, 84) +
  pen("M40 130V178M160 130V178", 9, OAK) +
  board(22, 174, 36, 10, darker(OAK, 0.2)) +
  board(142, 174, 36, 10, darker(OAK, 0.2)) +
  lit(box(16, 36, 168, 104, 5), WOOD) +
  plain(box(25, 46, 150, 84, 3), SLATE) +
  pen("M48 112L76 66L104 112ZM146 66V90M134 78H158", 4, CREAM) +
  board(10, 30, 180, 12, rail) +
  board(12, 136, 176, 9, WOOD) +
  plain(box(96, 132, 20, 5, 2), CREAM);
/**
 * The first board is a small slate on two legs, and the others share the standing board with a
 * different rail. The glow of the last one comes first so that the board stands in front of the
 * light.
 */
const boards = [
  pen("M70 70L52 182M130 70L148 182", 6, OAK) +
    lit(box(48, 58, 104, 74, 6), WOOD) +
    plain(box(55, 65, 90, 60, 3), SLATE) +
    sum(66, 82),
  standingBoard(WOOD),
  standingBoard(BLUE) + pen(disc(146, 112, 9), 3.4, CREAM),
  glow(100, 60, 90) +
    standingBoard(GOLD) +
    pen(disc(146, 112, 9), 3.4, CREAM) +
    plain("M100 6L112 18L100 32L88 18Z", "#8fe0ff") +
    plain("M100 6L112 18H100Z", "#c9f3ff"),
];

// ------------------------------------------------------------------ library
const bookcase = (x: number, top: number, w: number, shelves: number, colour = OAK) => {
  // The height of one compartment. Ten units are kept free under the lowest shelf. A case from 104
  // with two shelves gives 70 / 2 = 35.
  const each = (184 - top - 10) / shelves;
  return (
    lit(box(x, top, w, 184 - top, 5), colour) +
    plain(box(x + 7, top + 8, w - 14, 184 - top - 14, 2), darker(colour, 0.45)) +
    range(shelves)
      .map((i) => {
        // The line on which the books stand. For the case from 104 these are 139 and 174, and the
        // lowest is 174 for any number of shelves.
        const floor = top + (i + 1) * each;
        // Books get 9 less than the compartment. The shelf above takes 6 of that, so at least 3
        // stay free over the tallest book. The seed changes with the shelf, so the rows do not
        // look alike.
        return books(x + 10, floor, w - 20, each - 9, i * 2 + shelves) + plain(box(x + 5, floor, w - 10, 6, 1), colour);
      })
      .join("")
  );
};
/**
 * The loose books go 4 units below the edge of their crate, which is painted after them and hides
 * their feet. For the cases, the upper board starts 8 above the case and is 12 thick, so it
 * overlaps by 4. Both numbers must move together.
 */
const libraries = [
  ground(100, 62) +
    books(58, 142, 84, 40, 3) +
    board(46, 138, 108, 44, WOOD) +
    pen("M52 153H148M52 168H148", 3.4, darker(WOOD, 0.3)),
  ground(100, 80) + bookcase(26, 104, 148, 2) + board(20, 96, 160, 12, WOOD),
  ground(100, 80) + bookcase(26, 68, 148, 3) + board(20, 60, 160, 12, WOOD),
  ground(100, 80) +
    glow(100, 24, 40) +
    bookcase(26, 44, 148, 4) +
    board(20, 36, 160, 12, GOLD) +
    plain("M100 8L108 18L100 30L92 18Z", "#8fe0ff") +
    pen(disc(100, 19, 15), 3, GOLD),
];

// ------------------------------------------------------------------ decoration
/** A crystal in a golden bowl. */
const pedestal = (foot: string) =>
  ground(100, 56) +
  lit("M78 108H122L132 170H68Z", CLAY) +
  board(54, 168, 92, 15, foot, 7) +
  plain("M100 20L134 52L120 92H80L66 52Z", "#8fe0ff") +
  plain("M100 20L134 52H100Z", "#c9f3ff") +
  plain("M100 52H134L120 92H100Z", "#5db4ee") +
  lit("M54 88H146Q140 112 118 114H82Q60 112 54 88Z", GOLD);
/**
 * Levels 1 to 3 keep the same bowl and crystal and change the foot or add gold. The two rings of
 * the last level are one ellipse, the second turned by 62 degrees around the centre they share.
 */
const decors = [
  ground(96, 62) +
    board(46, 130, 84, 52, "#d3a574") +
    plain("M46 130L34 116H118L130 130Z", "#e8c091") +
    plain(box(80, 130, 16, 52), "#f0d2a8") +
    pen("M150 182L136 104", 13, ROSE) +
    pen("M149 176L137 110", 4, "#ffc0c8") +
    plain(disc(135, 102, 8, 5), "#b8546a"),
  pedestal(OAK),
  pedestal(OAK) + pen("M84 116L78 168M116 116L122 168M100 116V170", 4, GOLD),
  glow(100, 62, 80) +
    pedestal(GOLD) +
    pen(disc(100, 62, 52, 15), 3.5, GOLD) +
    `<g transform="rotate(62 100 62)">${pen(disc(100, 62, 52, 15), 3.5, GOLD)}</g>` +
    star(38, 34, 8) +
    star(164, 38, 9),
];

// ------------------------------------------------------------------ the teacher's desk
const teacherDesk = (top: string) =>
  ground(100, 88) +
  pen("M26 122L22 182M174 122L178 182", 8, darker(OAK, 0.25)) +
  plain(box(22, 122, 156, 34, 4), VIOLET) +
  plain(box(22, 122, 156, 8, 2), darker(VIOLET, 0.2)) +
  board(12, 113, 176, 12, top);
/**
 * The first level has no desk: its cushion ends at y = 154, where the stool's seat begins. From
 * the third level on, the book moves left to 72 to make room on the right.
 */
const teacherDesks = [
  ground(100, 44) + stool(100) + plain(box(84, 145, 32, 9, 2), BLUE) + openBook(100, 140),
  teacherDesk(WOOD) + openBook(100, 107),
  teacherDesk(GOLD) + openBook(72, 107) + violetBox(128, 90),
  teacherDesk(GOLD) +
    openBook(72, 107) +
    board(86, 128, 28, 26, CLAY) +
    plain(disc(100, 141, 3), GOLD) +
    pen("M148 114V100", 5, OAK) +
    lit(disc(148, 84, 18), "#8fdcc0") +
    pen(disc(148, 84, 24, 8), 3, GOLD),
];

/**
 * The order is part of the result, because the cells are laid out row by row. A piece p at level l
 * lands at index l * 5 + p, so the library at level 2 is cell 12. The picture of the room takes
 * the first four entries, so the teacher's desk has to stay last.
 */
const PIECES = [desks, boards, libraries, decors, teacherDesks];

/** One column for each piece, one row for each level. */
export const FURNITURE_CELLS: readonly string[] = range(4).flatMap((level) => PIECES.map((piece) => piece[level]!));
/** The level of furniture shown in the picture of a whole room. */
export const FURNITURE_AT_ITS_BEST: readonly string[] = PIECES.slice(0, 4).map((piece) => piece[2]!);
