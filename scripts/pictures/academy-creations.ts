// The creations of the academy's workshop, and the guardians at the end of a journey. Cells are 200 × 200.
import { glow, star } from "./academy-furniture.ts";
import { ACADEMY_CELLS, VISITOR_CELLS } from "./academy-items.ts";
import { at, box, gear, type Point, path, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";

const INK = "#2a2140";
const CREAM = "#fff3dc";
const GOLD = "#ffcb57";
const BRASS = "#e6ad45";
const BRONZE = "#b9803a";
const WOOD = "#c98a52";
/**
 * This palette is local to the pictures here. The furniture has its own OAK and VIOLET with other
 * values, so the same name does not give the same colour in both places, and a change here leaves
 * the furniture as it was.
 */
const OAK = "#8d5731";
const TEAL = "#2fb3a0";
const BLUE = "#4f7be0";
const SKY = "#8fd0ff";
const VIOLET = "#8f6ef0";
const ROSE = "#ee7f8e";
const LEAF = "#5fb96c";
const CLAY = "#d9744a";
/**
 * The abacus reads entries 0 to 3 by row, and the arithmometer reads entries 1 and 2. At least
 * four colours must stay in the list, and a new order recolours both pictures.
 */
const BEADS = [ROSE, GOLD, TEAL, BLUE, VIOLET];

/**
 * The shadow under a creation. Width is a radius, so the default of 72 reaches from x = 28 to x =
 * 172. It belongs early in a drawing, because whatever is painted later covers it.
 */
const ground = (width = 72) => plain(disc(100, 182, width, 9), INK, 0.22);
/**
 * Corners are spread evenly over a full circle, and turn shifts the first one by an angle in
 * radians. With six corners they lie TAU / 6 apart, in order around the centre, so neighbours in
 * the list are neighbours in the outline.
 */
const polygon = (x: number, y: number, r: number, corners: number, turn = 0): Point[] =>
  range(corners).map((i) => at((i / corners) * TAU + turn, r, x, y));
const shape = (...points: Point[]) => path(points, true);
/**
 * The drawing is written out twice, the second time with x replaced by 200 - x, so a point at x =
 * 92 also appears at x = 108. The copy is painted last and covers the first where they meet. An id
 * inside the drawing would occur twice in the picture.
 */
const mirrored = (drawing: string) => `${drawing}<g transform="matrix(-1 0 0 1 200 0)">${drawing}</g>`;
/**
 * The slab on top starts at y = 160, which is where the posts of the balance and the orrery end.
 * If the slab moves, those posts must move with it. Its shade is derived from the given colour, so
 * one argument recolours both parts.
 */
const pedestal = (colour = OAK) =>
  lit("M52 166H148L160 184H40Z", colour) + plain(box(56, 160, 88, 9, 3), darker(colour, 0.25));

// ------------------------------------------------------------------ theories
/** The prism draws the same wing on both sides. */
const prism =
  ground() +
  mirrored(
    plain("M92 84L10 34L2 66Z", ROSE, 0.85) +
      plain("M92 92L2 66L4 100Z", GOLD, 0.85) +
      plain("M92 100L4 100L16 132Z", TEAL, 0.85),
  ) +
  pedestal() +
  plain("M100 18L134 56V146L100 166L66 146V56Z", "#aa9bdf") +
  plain("M100 18L66 56L88 70Z", "#efeaff") +
  plain("M66 56L88 70V158L66 146Z", "#cfc4f7") +
  plain("M88 70H112V158L100 166L88 158Z", "#b9abec") +
  plain("M100 18L88 70H112Z", "#ddd4ff") +
  plain("M112 70L134 56V146L112 158Z", "#8271c9") +
  plain("M100 18L134 56L112 70Z", "#a392e6") +
  star(82, 48, 10, "#fff");

/** Four quarters that form an arch. */
const arch = (from: number, to: number): string => {
  // A turn from 0 to 1 covers half a circle, because the angle runs from PI to TAU. The centre
  // (100, 158) is repeated in the seams of the bridge, and both must stay equal.
  const corner = (turn: number, r: number) => at(Math.PI * (1 + turn), r, 100, 158);
  // Seven turns in six equal steps, both ends included. For the first quarter they run from 0.012
  // to 0.238, about 0.038 apart. The points are joined by straight lines, so fewer steps would
  // make the curve look angular.
  const steps = range(7).map((i) => from + ((to - from) * i) / 6);
  // The outline goes along the outer edge at radius 88 and comes back along the inner edge at
  // radius 54. Since reverse changes steps in place, the outer edge has to be computed first.
  // Otherwise both edges would run the same way and the outline would cross itself.
  return shape(...steps.map((turn) => corner(turn, 88)), ...steps.reverse().map((turn) => corner(turn, 54)));
};
/**
 * Each quarter stops 0.012 short of its limits, which leaves gaps of 0.024 between neighbours, or
 * about 4 degrees. The cream seams at 0.25, 0.5 and 0.75 are painted afterwards over these gaps.
 * They run from radius 50 to 92, a little beyond the band of 54 to 88 on both sides.
 */
const bridge =
  glow(100, 110, 72) +
  plain("M4 158Q52 148 100 158T196 158V184Q100 196 4 184Z", SKY) +
  pen("M36 172Q50 166 64 172M112 178Q126 172 140 178", 4, "#fff", 0.7) +
  [ROSE, GOLD, TEAL, BLUE].map((colour, i) => plain(arch(i / 4 + 0.012, (i + 1) / 4 - 0.012), colour)).join("") +
  [0.25, 0.5, 0.75]
    .map((turn) =>
      pen(path([at(Math.PI * (1 + turn), 50, 100, 158), at(Math.PI * (1 + turn), 92, 100, 158)]), 4, CREAM),
    )
    .join("") +
  pen("M18 92Q100 28 182 92", 8, OAK) +
  pen("M44 76V58M72 62V44M100 58V40M128 62V44M156 76V58", 5, OAK) +
  pen("M44 58Q100 24 156 58", 5, WOOD) +
  star(160, 30, 11);

/** The three colours repeat around the dial. */
const clock =
  ground(58) +
  lit("M46 60Q46 12 100 12T154 60V176H46Z", CLAY) +
  plain("M60 120H140V166H60Z", "#5a2f2a") +
  pen("M100 118V146", 5, GOLD) +
  lit(disc(100, 150, 12), GOLD) +
  lit(disc(100, 68, 44), BRASS) +
  plain(disc(100, 68, 36), CREAM) +
  range(12)
    .map((i) => plain(disc(...at((i / 12) * TAU, 28, 100, 68), 4.6), [ROSE, TEAL, BLUE][i % 3]!))
    .join("") +
  pen("M100 68V48M100 68L114 76", 5, INK) +
  plain(disc(100, 68, 5), INK) +
  plain(box(40, 172, 120, 12, 4), OAK);

/**
 * All 24 marks start at radius 68. Where i % 6 is 0, at marks 0, 6, 12 and 18, the line goes
 * inwards to 62, and the others go outwards to 73. The dark plate has radius 58, so it leaves the
 * long marks visible. The pointer turns around (100, 106), the centre of the dial.
 */
const astrolabe =
  ground(50) +
  pen(disc(100, 20, 10), 6, BRONZE) +
  lit(disc(100, 106, 76), BRASS) +
  pen(
    range(24)
      .map((i) => path([at((i / 24) * TAU, 68, 100, 106), at((i / 24) * TAU, i % 6 ? 73 : 62, 100, 106)]))
      .join(""),
    3.4,
    OAK,
  ) +
  plain(disc(100, 106, 58), "#3b3f86") +
  pen(disc(100, 92, 40), 6, GOLD) +
  pen(disc(100, 124, 26), 4, BRASS) +
  star(76, 76, 9, CREAM) +
  star(130, 84, 7, CREAM) +
  star(118, 132, 8, CREAM) +
  star(72, 124, 6, CREAM) +
  `<g transform="rotate(-32 100 106)">${lit("M34 101H166L172 106L166 111H34L28 106Z", CREAM)}</g>` +
  plain(disc(100, 106, 8), CLAY);

/**
 * The frame and the pale panel come first, then four rows that are computed from their index. The
 * lists for splits and colours are read with the same index, so a fifth row needs an entry in
 * both, and room in the panel.
 */
const abacus =
  ground(82) +
  lit(box(14, 32, 172, 148, 12), WOOD) +
  plain(box(28, 46, 144, 120, 6), "#fbe7c8") +
  range(4)
    .map((row) => {
      // The rows lie at 62, 91, 120 and 149. A bead reaches 11 up and down, so the beads fill 51
      // to 160 and stay inside the panel, which goes from 46 to 166.
      const y = 62 + row * 29;
      // How many of the six beads are pushed to the left in this row. The value may go from 0 to
      // 6, and the rest of the beads stand on the right.
      const split = [3, 1, 4, 2][row]!;
      // Beads on the right are shifted by 31 more than those on the left, which opens the gap.
      // With a split of 3 they stand at 42, 59 and 76, then at 124, 141 and 158. The step of 17 is
      // just over twice the radius of 8.4, so neighbours almost touch.
      const beads = range(6).map((i) => disc(i < split ? 42 + i * 17 : 73 + i * 17, y, 8.4, 11));
      // The wire is painted before the beads, so that they seem to be threaded on it.
      return pen(`M28 ${y}H172`, 4, BRONZE) + beads.map((bead) => lit(bead, BEADS[row]!)).join("");
    })
    .join("");

/**
 * Beam, cords and pans are symmetrical, so one side is mirrored. The two flasks are written out by
 * hand because their liquids differ in colour, and their x values are still 200 minus each other.
 * The liquid starts at y = 102, where the sloping glass between (38, 92) and (48, 112) has reached
 * x = 43.
 */
const balance =
  ground(62) +
  pedestal(BRONZE) +
  pen("M100 160V44", 9, BRASS) +
  pen("M28 58Q64 44 100 50Q136 44 172 58", 8, BRASS) +
  lit(disc(100, 40, 11), GOLD) +
  mirrored(pen("M32 58L10 118M32 58L54 118", 3.4, BRONZE) + plain("M4 116H60Q54 142 32 142T4 116Z", BRASS)) +
  plain("M26 84H38V92L48 112Q48 117 42 117H22Q16 117 16 112L26 92Z", "#dff4ff") +
  plain("M21 102H43L48 112Q48 117 42 117H22Q16 117 16 112Z", LEAF) +
  plain("M162 84H174V92L184 112Q184 117 178 117H158Q152 117 152 112L162 92Z", "#dff4ff") +
  plain("M157 102H179L184 112Q184 117 178 117H158Q152 117 152 112Z", VIOLET);

/** The polyhedron seen from a corner: a face in the middle with its neighbours around it. */
const [rim, heart] = [polygon(100, 96, 80, 6, -TAU / 4), polygon(100, 96, 42, 3, -TAU / 4)];
/**
 * The colour comes first so that any number of corners can follow it.
 */
const face = (colour: string, ...points: Point[]) => plain(shape(...points), colour);
/**
 * Both polygons start at the same angle, so heart[k] points the same way as rim[2 * k]. The middle
 * triangle and the nine around it fill the hexagon without gaps or overlaps, which is why the
 * order of the corners matters. The white edges are painted last and hide the joints between the
 * colours.
 */
const polyhedron =
  ground(56) +
  face("#b6ecfb", heart[0]!, heart[1]!, heart[2]!) +
  face("#7bcbe8", rim[0]!, rim[1]!, heart[0]!) +
  face("#5fb2dc", rim[1]!, heart[1]!, heart[0]!) +
  face("#3f8ec4", rim[1]!, rim[2]!, heart[1]!) +
  face("#2f78b0", rim[2]!, rim[3]!, heart[1]!) +
  face("#58a8d6", rim[3]!, heart[2]!, heart[1]!) +
  face("#82cdea", rim[3]!, rim[4]!, heart[2]!) +
  face("#a5e0f4", rim[4]!, rim[5]!, heart[2]!) +
  face("#d2f5ff", rim[5]!, heart[0]!, heart[2]!) +
  face("#c3effd", rim[5]!, rim[0]!, heart[0]!) +
  pen([...range(3).map((i) => path([heart[i]!, heart[(i + 1) % 3]!])), path(rim, true)].join(""), 3, "#fff", 0.8) +
  star(150, 34, 12);

// ------------------------------------------------------------------ assemblies
const orrery =
  glow(100, 90, 72) +
  ground(60) +
  pedestal() +
  pen("M100 160V84", 8, BRASS) +
  pen(disc(100, 84, 88, 30) + disc(100, 84, 58, 19), 4, BRONZE) +
  lit(disc(100, 84, 23), GOLD) +
  range(8)
    .map((i) => pen(path([at((i / 8) * TAU, 28, 100, 84), at((i / 8) * TAU, 34, 100, 84)]), 4, GOLD))
    .join("") +
  lit(disc(20, 96, 14), BLUE) +
  lit(disc(152, 94, 10), CLAY) +
  lit(disc(152, 60, 12), TEAL) +
  pen(disc(152, 60, 19, 6), 3, CREAM) +
  plain(disc(62, 70, 7), ROSE) +
  star(44, 26, 9) +
  star(168, 22, 7, CREAM);

/**
 * The box is painted first, then the two rows of beads, and the small balance stands on its upper
 * edge at y = 96. The gear has its centre at x = 180, close to the right side of the box at 184,
 * so it sticks out and must be painted after the box.
 */
const arithmometer =
  ground(84) +
  lit(box(16, 96, 168, 84, 12), OAK) +
  plain(box(28, 108, 144, 38, 6), "#fbe7c8") +
  range(2)
    .map((row) => {
      // The rows lie at 118 and 136. Beads are 15 apart, with 18 more after the fourth, so the
      // first row stands at 40, 55, 70, 85, then 118, 133 and 148. The second row is the same,
      // moved 8 to the right.
      const y = 118 + row * 18;
      return (
        pen(`M28 ${y}H172`, 3, BRONZE) +
        range(7)
          .map((i) => lit(disc((row ? 48 : 40) + i * 15 + (i > 3 ? 18 : 0), y, 6.5, 7.5), BEADS[row + 1]!))
          .join("")
      );
    })
    .join("") +
  plain(disc(52, 163, 8) + disc(76, 163, 8), GOLD) +
  plain(disc(148, 163, 8), ROSE) +
  pen("M100 96V46M40 48H160", 8, BRASS) +
  lit(disc(100, 40, 11), GOLD) +
  mirrored(pen("M44 50L28 78M44 50L60 78", 3, BRONZE) + plain("M22 76H66Q62 92 44 92T22 76Z", BRASS)) +
  lit(gear([180, 122], 17, 8, 0, 0.2), GOLD) +
  plain(disc(180, 122, 6), OAK);

/**
 * Gives bare ellipses without fill or stroke. The caller has to wrap them in a group that sets
 * both, because SVG would otherwise fill them in black.
 */
const petals = (radius: number, width: number, count: number, turn = 0) =>
  range(count)
    .map((i) => {
      // Degrees here, as SVG's rotate expects, while polygon works in radians. Eight petals are 45
      // degrees apart, so a turn of 22.5 puts the small flower's petals halfway between the large
      // ones.
      const degrees = (i * 360) / count + turn;
      // The centre lies one radius above y = 116, so the lower tip touches (88, 116), which is
      // also the centre of the rotation. All petals therefore meet in that point. With a radius of
      // 24 a petal reaches from there up to y = 68.
      return `<ellipse cx="88" cy="${116 - radius}" rx="${width}" ry="${radius}" transform="rotate(${degrees} 88 116)"/>`;
    })
    .join("");
/**
 * The figure reaches 48 from its centre at (88, 116), which keeps it on the cream sheet. The dark
 * tip of the pencil repeats the last three corners of the clay shape, so both paths have to be
 * changed together.
 */
const harmonograph =
  ground(80) +
  lit(box(12, 48, 152, 134, 10), OAK) +
  plain(box(22, 58, 132, 114, 4), CREAM) +
  `<g fill="none" stroke="${BLUE}" stroke-width="3">${petals(24, 11, 8)}</g><g fill="none" stroke="${ROSE}" stroke-width="3">${petals(15, 7, 8, 22.5)}</g>` +
  plain(disc(88, 116, 4), GOLD) +
  pen("M178 176V30L120 82", 8, BRASS) +
  lit(disc(178, 28, 12), GOLD) +
  plain("M126 70L136 82L112 98L106 100L108 94Z", CLAY) +
  plain("M112 98L106 100L108 94Z", INK);

// ------------------------------------------------------------------ guardians
const gaze = (x: number, y: number, apart: number, size = 9) =>
  plain(disc(x - apart, y, size) + disc(x + apart, y, size), "#fff8e6") +
  plain(disc(x - apart + 1, y + 1, size * 0.55) + disc(x + apart + 1, y + 1, size * 0.55), INK) +
  plain(disc(x - apart + 3, y - 2, size * 0.2) + disc(x + apart + 3, y - 2, size * 0.2), "#fff");
/**
 * The leaf is drawn with its root at the origin and its tip 30 above it. SVG applies the
 * transforms from right to left: scale, turn, then move. So x and y are the place where the leaf
 * is attached, and turn is in degrees. A size of 1.2 gives a length of 36.
 */
const leaf = (x: number, y: number, size: number, turn: number, colour: string) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${plain("M0 0Q-11 -13 0 -30Q11 -13 0 0Z", colour)}${pen("M0 -2V-20", 1.6, darker(colour, 0.35))}</g>`;

/** A giant of ivy. The gap in the middle is the missing number. */
const bramble =
  ground(78) +
  pen("M52 126Q18 124 20 160M148 126Q182 124 180 160", 17, "#7a5233") +
  pen("M20 160L10 172M20 160L24 176M180 160L190 172M180 160L176 176", 7, "#7a5233") +
  lit("M70 178Q64 168 62 150H138Q136 168 130 178Z", "#7a5233") +
  lit("M34 112Q26 66 62 46Q72 18 104 24Q142 14 150 50Q178 74 164 116Q158 158 100 160T34 112Z", "#4d9f5b") +
  [
    ...([
      [52, 62, 1.1, -40],
      [76, 38, 1.2, -14],
      [108, 34, 1.2, 12],
      [140, 50, 1.1, 34],
      [160, 84, 1, 70],
      [38, 92, 1, -74],
      [48, 132, 0.9, -120],
      [152, 128, 0.9, 120],
    ] as const),
  ]
    .map(([x, y, size, turn], i) => leaf(x, y, size, turn, i % 2 ? "#7fd08a" : LEAF))
    .join("") +
  plain(disc(100, 128, 22), "#2b5f3b") +
  `<path d="${disc(100, 128, 22)}" fill="none" stroke="${GOLD}" stroke-width="4" stroke-dasharray="7 7"/>` +
  gaze(100, 78, 22, 12) +
  pen("M84 98Q100 108 116 98", 5, "#24512f") +
  plain(disc(66, 94, 7, 5) + disc(134, 94, 7, 5), ROSE, 0.55);

/** A golem of polished crystal with three seals on its chest. */
const golem =
  glow(100, 98, 76) +
  ground(74) +
  mirrored(plain("M50 88L20 100L10 138L26 154L44 128Z", "#6fb6ee") + plain("M50 88L20 100L32 118Z", "#bfe9ff")) +
  plain("M66 150H94V180H58Z", "#5aa2e0") +
  plain("M106 150H134L142 180H106Z", "#3f86c8") +
  plain("M100 70L152 84L146 150L100 162L54 150L48 84Z", "#7cc4f5") +
  plain("M100 70L152 84L146 150L100 162Z", "#559fdd") +
  plain("M48 84L100 70L76 100Z", "#d5f3ff") +
  plain("M100 12L136 34V70L100 86L64 70V34Z", "#9bdcff") +
  plain("M100 12L136 34V70L100 86Z", "#68b4ee") +
  plain("M64 34L100 12L92 36Z", "#f0fbff") +
  gaze(100, 52, 15, 9) +
  pen("M90 68Q100 75 110 68", 4, "#24568c") +
  [ROSE, GOLD, TEAL].map((colour, i) => lit(disc(74 + i * 26, 122, 10), colour)).join("") +
  star(152, 26, 10, CREAM);

/** A sentinel who counts the stars and looks for the next one. */
const sentinel =
  plain(disc(100, 96, 94), "#27306b") +
  plain(disc(100, 186, 66, 8), INK, 0.25) +
  lit("M100 62Q146 74 164 182H36Q54 74 100 62Z", "#5b4fb0") +
  plain("M100 62Q116 120 112 182H88Q84 120 100 62Z", "#7d70da") +
  pen("M66 108Q46 118 38 106M134 108Q160 116 164 92", 12, "#5b4fb0") +
  lit("M66 66Q64 28 100 28T134 66Q134 96 100 96T66 66Z", "#f4d4b8") +
  plain("M62 70Q56 22 100 20T138 70Q130 44 100 44T62 70Z", "#d9dcf5") +
  gaze(100, 68, 14, 7) +
  pen("M91 82Q100 89 109 82", 4, "#8c3544") +
  star(70, 22, 9) +
  star(100, 10, 13) +
  star(130, 22, 9) +
  [26, 52, 78].map((x, i) => star(x - 6, [132, 144, 150][i]!, 7, CREAM)).join("") +
  pen(disc(166, 78, 13), 3, CREAM, 0.8) +
  star(166, 78, 8, CREAM);

/** Eight theories and three assemblies in the order of the rules, then the school, then three guardians. */
export const CREATION_CELLS: readonly string[] = [
  ...[VISITOR_CELLS[6]!, prism, bridge, clock],
  ...[astrolabe, abacus, balance, polyhedron],
  ...[orrery, arithmometer, harmonograph, ACADEMY_CELLS.at(-1)!],
  ...[bramble, golem, sentinel],
];
