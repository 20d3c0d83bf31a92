// The things sold at a school's counter: rewards for a player, and buildings for the whole school. Cells are 200 × 200.
import { glow, star } from "./academy-furniture.ts";
import { at, box, path, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";

/**
 * Some of these colours serve several drawings: INK, for example, tints the ground under the
 * objects and also draws the clock's hands. Changing one can alter several cells.
 */
const INK = "#2a2140";
const CREAM = "#fff3dc";
const GOLD = "#ffcb57";
const BRASS = "#e6ad45";
const WOOD = "#c98a52";
const OAK = "#8d5731";
const TEAL = "#2fb3a0";
const BLUE = "#4f7be0";
const NIGHT = "#34408f";
const VIOLET = "#8f6ef0";
const ROSE = "#ee7f8e";
const LEAF = "#5fb96c";
const CLAY = "#d9744a";
const GLASS = "#cfeffb";

/**
 * Lies at y = 184, near the foot of the cell. SVG paints in the order of the text, so this must
 * come before the object that stands on it.
 */
const ground = (width = 66) => plain(disc(100, 184, width, 9), INK, 0.22);
/**
 * Maps x to 200 - x, so a point at 18 also appears at 182. This fits only drawings in the
 * coordinates of a 200 wide cell.
 */
const mirrored = (drawing: string) => `${drawing}<g transform="matrix(-1 0 0 1 200 0)">${drawing}</g>`;
/**
 * The rotation applies first, around the drawing's own origin, and then the shift. So `drawing`
 * must be laid out around 0,0: a lamp ray with its tip at 0,-70, turned by 90° and moved to
 * 100,78, ends at 170,78.
 */
const turned = (x: number, y: number, degrees: number, drawing: string) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees})">${drawing}</g>`;

// ------------------------------------------------------------------ rewards
const starlamp =
  glow(100, 78, 62) +
  ground(50) +
  lit("M62 182Q66 162 100 162T138 182Z", BRASS) +
  pen("M100 164V122", 9, BRASS) +
  range(8)
    .map((i) => turned(100, 78, i * 45, plain("M-9 -44L0 -70L9 -44Z", i % 2 ? "#ffe7a8" : GOLD)))
    .join("") +
  lit(disc(100, 78, 44), "#ffe7a8") +
  pen("M78 62L98 52L124 68L112 92L84 98Z", 3, "#b8862f", 0.7) +
  [[78, 62] as const, [98, 52] as const, [124, 68] as const, [112, 92] as const, [84, 98] as const]
    .map(([x, y]) => star(x, y, 9, "#c9711f"))
    .join("") +
  turned(100, 78, -16, pen(disc(0, 0, 66, 15), 4, VIOLET));

/**
 * The stem grows upwards from its origin, which `turned` puts at 100,128. That is behind the rim
 * of the pot, so the pot must be drawn after the fronds.
 */
const frond = (turn: number, long: number, colour: string) =>
  turned(
    100,
    128,
    turn,
    pen(`M0 0V${-long}`, 4, darker(colour, 0.3)) +
      range(6)
        .map((i) => {
          // The pairs of leaves sit at 24 % to 94 % of the stem, so the last one stays just below
          // the tip.
          const y = -long * (0.24 + i * 0.14);
          // Shrinks from 25 to 9 over the six pairs. From a ninth pair on it would be negative and
          // swap left and right.
          const size = 25 - i * 3.2;
          // One closed outline for both leaves: from the stem to the left tip, back to the stem,
          // then the same on the right.
          return plain(
            `M0 ${y}Q${-size * 0.7} ${y - 15} ${-size} ${y - 12}Q${-size * 0.6} ${y + 6} 0 ${y}Q${size * 0.7} ${y - 15} ${size} ${y - 12}Q${size * 0.6} ${y + 6} 0 ${y}Z`,
            colour,
          );
        })
        .join(""),
  );
/**
 * Painted from back to front: the dark outer fronds, the lighter inner ones, and the upright one
 * last. The lengths grow towards the middle, 88, 102, 108 and 116, so the longest stem ends at y =
 * 128 - 116 = 12.
 */
const fern =
  ground(56) +
  [-74, 74, -50, 50].map((turn, i) => frond(turn, 88 + (i > 1 ? 14 : 0), "#3f9b55")).join("") +
  [-26, 26, 0].map((turn, i) => frond(turn, i === 2 ? 116 : 108, i === 2 ? "#84d48f" : LEAF)).join("") +
  lit("M60 126H140L130 182H70Z", CLAY) +
  lit(box(54, 118, 92, 16, 6), "#e88a5e") +
  plain(box(66, 150, 68, 7), GOLD);

/** A coat on a tailor's stand. */
const coat = (cloth: string, trim: string, more: string) =>
  ground(48) +
  pen("M100 150V180M76 184H124", 8, OAK) +
  lit(disc(100, 24, 13, 11), WOOD) +
  pen("M100 32V44", 9, WOOD) +
  lit("M78 44Q100 54 122 44L150 58L164 108L140 116L134 94L144 162H56L66 94L60 116L36 108L50 58Z", cloth) +
  plain("M78 44Q100 54 122 44L112 68L100 78L88 68Z", CREAM) +
  pen("M100 78V158", 4, trim) +
  pen("M58 156H142", 8, trim) +
  pen("M39 102L60 109M161 102L140 109", 7, trim) +
  more;
/**
 * The hat belongs to `more`, which `coat` paints last, so that it covers the top of the stand. It
 * repeats the colour of the cloth, so both must change together.
 */
const astral = coat(
  "#7566cf",
  GOLD,
  star(78, 92, 12) +
    star(122, 92, 12) +
    star(76, 126, 7, CREAM) +
    star(126, 132, 8, CREAM) +
    star(114, 116, 5, CREAM) +
    lit("M86 20Q84 2 100 2T114 20Z", "#7566cf") +
    pen("M85 20H115", 6, GOLD),
);
/**
 * The apron covers the middle of the coat's belt and most of its front line, so only the ends of
 * the belt remain visible. Its own pocket, plants and flower must therefore follow it.
 */
const botanist = coat(
  "#5aa873",
  "#2f7a4c",
  plain("M74 84H126L132 160H68Z", "#cdeabf") +
    pen("M74 84H126", 5, "#2f7a4c") +
    lit(box(78, 116, 44, 28, 6), "#a9d79c") +
    pen("M90 118V98M100 118V92M111 118V100", 4, "#3f9b55") +
    plain("M90 100Q78 92 84 82Q96 88 90 100Z M111 100Q122 92 117 82Q106 88 111 100Z", "#3f9b55") +
    range(6)
      .map((i) => plain(disc(...at((i / 6) * TAU, 7, 100, 88), 5), ROSE))
      .join("") +
    plain(disc(100, 88, 5), GOLD) +
    plain(disc(100, 16, 40, 7), "#f0cf86") +
    lit("M80 16Q82 0 100 0T120 16Z", "#f7dda0"),
);

/**
 * The same curve is drawn twice, 20 and then 12 wide, which leaves a dark edge of 4 on both sides.
 * The knot comes after the loops and tails to hide where they meet.
 */
const ribbon =
  glow(100, 92, 72) +
  pen("M18 150Q52 112 88 132T156 118Q190 100 178 60", 20, "#3f9f9d") +
  pen("M18 150Q52 112 88 132T156 118Q190 100 178 60", 12, "#7adad4") +
  plain("M10 138L30 158L8 176L4 160Z M168 66L188 62L192 36L176 46Z", "#3f9f9d") +
  lit("M96 76Q50 34 36 62T96 84Z", "#68c6c3") +
  lit("M104 76Q150 34 164 62T104 84Z", "#52b3b0") +
  plain("M88 66Q62 50 54 62T88 78Z M112 66Q138 50 146 62T112 78Z", "#2f8380") +
  lit("M92 84L70 124L86 118L94 130L104 88Z", "#68c6c3") +
  lit("M108 84L130 124L114 118L106 130L96 88Z", "#52b3b0") +
  lit(disc(100, 78, 16, 15), "#a5ece6") +
  star(46, 26, 9) +
  star(146, 160, 10) +
  star(158, 26, 7, CREAM);

const sparks =
  glow(100, 98, 78) +
  range(10)
    .map((i) => {
      // The added 0.16 radians turn the whole ring by about 9°.
      const angle = (i / 10) * TAU + 0.16;
      // Long and short rays alternate. This works all the way round because their number is even.
      const far = i % 2 ? 60 : 76;
      // Ten rays share five colours, so opposite rays match: 0 and 5 are both ROSE, one long and
      // one short.
      const colour = [ROSE, GOLD, TEAL, VIOLET, BLUE][i % 5]!;
      // The line runs from 38 to 16 before the star's centre, so to 60 or 44. With `far` below 54
      // it would point inwards.
      return (
        pen(path([at(angle, 38, 100, 98), at(angle, far - 16, 100, 98)]), 5, colour) +
        star(...at(angle, far, 100, 98), i % 2 ? 11 : 14, colour)
      );
    })
    .join("") +
  star(100, 98, 42) +
  star(100, 98, 22, "#fff8e6") +
  plain(disc(30, 40, 4) + disc(172, 52, 5) + disc(40, 166, 5) + disc(166, 160, 4), CREAM);

// ------------------------------------------------------------------ buildings
const pane = (x: number, y: number, w: number, h: number) =>
  plain(box(x, y, w, h, 5), GLASS, 0.55) + pen(`M${x + 8} ${y + h * 0.5}L${x + w * 0.45} ${y + 8}`, 4, "#fff", 0.75);
/**
 * Each pane follows the exhibit behind it, so that its tint and reflection lie over the object,
 * and the golden frames then cover the edges of the glass. The needle is drawn around 0,0 because
 * `turned` rotates it on the centre of the compass.
 */
const showcases =
  glow(100, 84, 66) +
  ground(84) +
  lit(box(14, 118, 80, 62, 6), OAK) +
  lit(box(106, 118, 80, 62, 6), OAK) +
  plain(box(22, 128, 64, 42, 4) + box(114, 128, 64, 42, 4), WOOD) +
  plain(box(18, 44, 72, 76, 6) + box(110, 44, 72, 76, 6), "#3c3a72") +
  lit(disc(54, 90, 20), BRASS) +
  plain(disc(54, 90, 14), CREAM) +
  turned(54, 90, 38, plain("M0 -13L5 0H-5Z", "#e2574c") + plain("M0 13L5 0H-5Z", BLUE)) +
  plain("M146 62L164 80V102L146 114L128 102V80Z", "#cfc4f7") +
  plain("M146 62L164 80V102L146 114Z", "#8271c9") +
  pane(18, 44, 72, 76) +
  pane(110, 44, 72, 76) +
  pen(`${box(18, 44, 72, 76, 6)}${box(110, 44, 72, 76, 6)}`, 6, GOLD) +
  star(54, 28, 11) +
  star(146, 28, 11);

/**
 * The arches are 44 wide and start 48 apart, which leaves 4 between them; a fourth would pass the
 * wall's end at 188 and have no picture colour. The carpet follows them because it crosses the
 * middle one, and the last strip covers the visitors' feet.
 */
const gallery =
  ground(88) +
  lit(box(12, 40, 176, 142, 8), "#f2dcb6") +
  plain("M4 44L100 4L196 44Z", VIOLET) +
  plain("M100 4L196 44H100Z", darker(VIOLET, 0.2)) +
  star(100, 30, 11) +
  [30, 78, 126]
    .map(
      (x, i) =>
        plain(`M${x} 182V92Q${x} 62 ${x + 22} 62T${x + 44} 92V182Z`, "#5b3f56") +
        plain(box(x + 8, 84, 28, 30, 3), [TEAL, ROSE, BLUE][i]!) +
        pen(box(x + 8, 84, 28, 30, 3), 4, GOLD) +
        plain(disc(x + 22, 99, 6), CREAM),
    )
    .join("") +
  plain("M84 182L92 138H108L116 182Z", "#c7435a") +
  [44, 156].map((x, i) => lit(`M${x - 13} 182Q${x - 11} 150 ${x} 150T${x + 13} 182Z`, i ? LEAF : BLUE)).join("") +
  lit(disc(44, 142, 10), "#f4c79d") +
  lit(disc(156, 142, 10), "#8d5a3b") +
  plain(box(8, 178, 184, 8, 3), OAK);

/**
 * An awning of eight strips that widens downwards. Only the first two of `colours` are used, in
 * turn.
 */
const stripes = (colours: readonly string[], top: number, drop: number) =>
  range(8)
    .map((i) => {
      // Together the upper edges run from 30 to 170, as 8 × 17.5 = 140.
      const [from, to] = [30 + i * 17.5, 30 + (i + 1) * 17.5];
      // The lower edges run from 8 to 192, as 8 × 23 = 184. Neighbours share their corners, so no
      // gaps appear.
      const [left, right] = [8 + i * 23, 8 + (i + 1) * 23];
      // A curve reaches half as far as its control point, so each strip hangs 9 below its corners,
      // not 18.
      return plain(
        `M${from} ${top}H${to}L${right} ${top + drop}Q${(left + right) / 2} ${top + drop + 18} ${left} ${top + drop}Z`,
        colours[i % 2]!,
      );
    })
    .join("");
/**
 * The seller's body goes down to 134, and the counter, painted later, hides its end. The awning
 * comes near the end to overlap the posts, and the last bar covers the upper edge of its strips at
 * 22.
 */
const greatCounter =
  glow(100, 100, 79) +
  ground(92) +
  pen("M26 62V178M174 62V178", 9, OAK) +
  plain(box(28, 62, 144, 72), "#4b3a63") +
  plain(box(30, 92, 140, 6), WOOD) +
  [48, 76, 124, 152].map((x, i) => lit(disc(x, 82, 10), [BRASS, "#aa9bdf", TEAL, CLAY][i]!)).join("") +
  [50, 150].map((x) => star(x, 114, 10)).join("") +
  lit("M84 134Q84 102 100 102T116 134Z", BLUE) +
  lit(disc(100, 96, 13), "#f4c79d") +
  plain("M86 94Q86 78 100 78T114 94Q100 86 86 94Z", "#b5532b") +
  lit(box(8, 130, 184, 52, 8), WOOD) +
  plain(box(2, 124, 196, 14, 6), OAK) +
  lit(disc(100, 160, 15), GOLD) +
  star(100, 160, 11, "#fff8e6") +
  stripes(["#e2574c", CREAM], 22, 34) +
  plain(box(28, 14, 144, 12, 5), OAK);

/**
 * Twelve marks take three colours in turn, four times round. The hands point straight up and about
 * 117° clockwise from there, so the clock shows roughly four o'clock. The pendulum must follow the
 * dark doorway in which it hangs.
 */
const monumentalClock =
  glow(100, 78, 62) +
  ground(62) +
  lit("M46 182L58 40H142L154 182Z", "#c9a27c") +
  plain("M46 182L50 140H150L154 182Z", OAK) +
  plain("M48 44L100 2L152 44Z", BLUE) +
  plain("M100 2L152 44H100Z", darker(BLUE, 0.25)) +
  lit(disc(100, 82, 42), BRASS) +
  plain(disc(100, 82, 34), CREAM) +
  range(12)
    .map((i) => plain(disc(...at((i / 12) * TAU, 27, 100, 82), 3.6), [ROSE, TEAL, BLUE][i % 3]!))
    .join("") +
  pen("M100 82V60M100 82L116 90", 5, INK) +
  plain(disc(100, 82, 5), INK) +
  plain("M84 182V158Q84 142 100 142T116 158V182Z", "#5b3a2a") +
  pen("M100 148V164", 4, GOLD) +
  lit(disc(100, 168, 8), GOLD) +
  star(160, 26, 10, CREAM);

/**
 * The brass edge is drawn only up to x = 100, and `mirrored` adds the other half, which meets it
 * at the top. The base overlaps the foot of the dome at 136, so it must come later.
 */
const planetarium =
  glow(100, 92, 73) +
  ground(88) +
  plain("M18 136Q18 38 100 38T182 136Z", NIGHT) +
  plain("M100 38Q182 38 182 136H100Z", darker(NIGHT, 0.2)) +
  pen(disc(100, 104, 62, 20), 3, "#a9b4ff", 0.7) +
  pen(disc(100, 104, 38, 12), 3, "#a9b4ff", 0.7) +
  lit(disc(100, 104, 16), GOLD) +
  lit(disc(48, 116, 10), ROSE) +
  lit(disc(150, 94, 11), TEAL) +
  pen(disc(150, 94, 18, 5), 3, CREAM) +
  lit(disc(70, 96, 6), CLAY) +
  star(66, 66, 8, CREAM) +
  star(100, 56, 10) +
  star(136, 66, 7, CREAM) +
  mirrored(pen("M18 136Q18 38 100 38", 7, BRASS)) +
  lit(box(10, 132, 180, 48, 6), "#f2dcb6") +
  plain(box(4, 128, 192, 12, 5), VIOLET) +
  plain("M84 180V162Q84 148 100 148T116 162V180Z", "#5b3f56") +
  [34, 58, 142, 166].map((x) => plain(box(x - 6, 150, 12, 20, 6), GOLD)).join("") +
  pen("M100 38V20", 5, BRASS) +
  star(100, 16, 12);

/**
 * The darker disc lies 6 lower and shows below the golden one as the thickness of the coin, from
 * 178 to 184. The twenty dots at 72 are halfway between the inner ring at 64 and the edge at 80.
 */
const token =
  glow(100, 100, 79) +
  lit(disc(100, 104, 80), "#d98f2b") +
  lit(disc(100, 98, 80), GOLD) +
  pen(disc(100, 98, 64), 4, "#d98f2b") +
  range(20)
    .map((i) => plain(disc(...at((i / 20) * TAU, 72, 100, 98), 2.6), "#d98f2b"))
    .join("") +
  star(100, 98, 50, "#fff3c4") +
  star(100, 98, 24, "#e29a34");

/** Six rewards in the order of the rules, three levels of the counter, two monuments, a token. */
export const COUNTER_CELLS: readonly string[] = [
  ...[starlamp, fern, astral, botanist, ribbon, sparks],
  ...[showcases, gallery, greatCounter],
  ...[monumentalClock, planetarium, token],
];
