// Calculating instruments and objects, in the flat style of the portraits.
import { at, gear, type Point, path, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";

const INK = "#241a2e";
const WHITE = "#fff6e8";
const GOLD = "#ffcf5c";
const BRASS = "#e3ab4c";
const WOOD = "#a8693c";

/**
 * Gives path data with corners rounded by r; with r = 0 the curves shrink to nothing and the
 * corners are sharp. r should not exceed half the shorter side, or the straight edges run
 * backwards.
 */
const block = (x: number, y: number, w: number, h: number, r = 0) =>
  `M${x + r} ${y}H${x + w - r}Q${x + w} ${y} ${x + w} ${y + r}V${y + h - r}Q${x + w} ${y + h} ${x + w - r} ${y + h}H${x + r}Q${x} ${y + h} ${x} ${y + h - r}V${y + r}Q${x} ${y} ${x + r} ${y}Z`;
/**
 * The ground disc comes first and the parts cover it in the order given. Nothing clips them here:
 * the tape of turingMachine runs from x 8 to 192, past the disc, which spans 12 to 188.
 */
const onDisc = (ground: string, ...parts: string[]) => lit(disc(100, 104, 88), ground) + parts.join("");
const spokes = (x: number, y: number, r: number, n: number, turn = 0) =>
  range(n)
    .map((i) => path([[x, y], at((i / n) * TAU + turn, r, x, y)]))
    .join("");

/** The Antikythera mechanism, a Greek instrument that predicted the sun, the moon and eclipses: bronze wheels behind a dial. */
const antikythera = onDisc(
  "#7fb0b8",
  lit(gear([100, 104], 76, 44, 0, 0.07), "#5f8f7a"),
  plain(disc(100, 104, 58), "#2c4a4a"),
  pen(spokes(100, 104, 62, 4, 0.4), 13, "#5f8f7a"),
  lit(gear([74, 84], 22, 14), BRASS) + plain(disc(74, 84, 6), "#2c4a4a"),
  lit(gear([126, 124], 27, 18, 0.1), BRASS) + plain(disc(126, 124, 8), "#2c4a4a"),
  lit(gear([118, 78], 13, 9, 0.2), "#c98a3d"),
  pen("M100 104L142 62M100 104L64 148", 5, WHITE),
  lit(disc(145, 59, 9), GOLD),
  plain(disc(61, 151, 7), WHITE),
  plain(disc(100, 104, 7), WHITE),
);

/** The difference engine: columns of numbered wheels that add differences, driven by a crank. */
const differenceEngine = onDisc(
  "#c08f9f",
  lit(block(34, 42, 132, 10, 3) + block(30, 158, 140, 14, 4), "#5a4a5f"),
  pen("M42 52V158M158 52V158", 6, "#5a4a5f"),
  ...range(4).map((c) => {
    // Columns stand 27 apart with wheels 22 wide. The remainders below only vary the look, the
    // same way on each run: in column 0 wheels 0 and 5 are white, in column 1 wheel 3. The ink
    // marks shift by 0, 3, 6 or 9 and stay inside the wheel.
    const x = 60 + c * 27;
    return (
      pen(`M${x} 52V158`, 4, "#5a4a5f") +
      range(7)
        .map((i) => lit(block(x - 11, 57 + i * 14.4, 22, 11, 4), (i + c * 2) % 5 ? BRASS : WHITE))
        .join("") +
      plain(
        range(7)
          .map((i) => block(x - 6 + ((i * 3 + c * 5) % 4) * 3, 59.5 + i * 14.4, 2.4, 6))
          .join(""),
        INK,
        0.7,
      )
    );
  }),
  pen("M166 92H182V70", 6, "#5a4a5f"),
  lit(disc(182, 66, 7), "#d95f4c"),
);

/** Blaise Pascal's calculator, with a wheel for each digit and automatic carrying. */
const pascaline = onDisc(
  "#93a9da",
  lit(block(18, 66, 164, 84, 8), WOOD),
  lit(block(26, 72, 148, 72, 5), BRASS),
  ...range(5).map((i) => {
    // The window shows its digit as dots in rows of three: 6 fills two rows, at y 83 and 88. A
    // digit above 6 would begin a third row at 93, beyond the window's lower edge at 92.
    const x = 44 + i * 28;
    return (
      plain(block(x - 8, 79, 16, 13, 3), INK) +
      plain(
        range([1, 6, 4, 2, 3][i]!)
          .map((k) => disc(x - 4 + (k % 3) * 4, 83 + Math.floor(k / 3) * 5, 1.4))
          .join(""),
        WHITE,
      ) +
      lit(disc(x, 118, 12.5), WHITE) +
      pen(spokes(x, 118, 11, 8, i * 0.3), 2, "#8a5a24") +
      plain(disc(x, 118, 3.5), "#8a5a24")
    );
  }),
  plain(block(28, 150, 12, 7, 2) + block(160, 150, 12, 7, 2), darker(WOOD, 0.4)),
);

/** Leibniz's stepped drum, with teeth of different lengths, so that one turn adds any digit. */
const steppedDrum = onDisc(
  "#d9b06a",
  lit(block(24, 128, 152, 34, 6), WOOD),
  lit(block(34, 118, 132, 14, 3), darker(WOOD, 0.25)),
  pen("M24 86H184", 7, "#6b5a50"),
  lit("M46 52H150V120H46Z", BRASS),
  `<ellipse cx="46" cy="86" rx="11" ry="34" fill="${darker(BRASS, 0.2)}"/><ellipse cx="150" cy="86" rx="11" ry="34" fill="${BRASS}"/><ellipse cx="150" cy="86" rx="4" ry="8" fill="#6b5a50"/>`,
  ...range(8).map((i) => lit(block(152 - 12 * (i + 1), 54.5 + i * 8, 12 * (i + 1), 5, 2), WHITE)),
  pen("M184 86V62", 7, "#6b5a50"),
  lit(disc(184, 58, 8), "#d95f4c"),
);

/** The arithmometer, the first calculating machine made in large numbers: sliders, windows and a crank in a long box. */
const arithmometer = onDisc(
  "#9cc2a0",
  lit(block(14, 70, 172, 78, 7), "#7c4228"),
  lit(block(22, 78, 156, 62, 4), BRASS),
  ...range(8).map((i) => {
    // The remainder sets each slider to a step from 0 to 5, five units apart: the first stands at
    // step 3, y 115. At step 5 the knob ends at 132, exactly where its slot ends.
    const x = 34 + i * 13.5;
    return (
      plain(disc(x, 88, 4.6), INK) +
      plain(disc(x, 88, 1.6), WHITE) +
      pen(`M${x} 101V132`, 3.4, "#7a5524") +
      lit(block(x - 4.5, 100 + ((i * 7 + 3) % 6) * 5, 9, 7, 2), WHITE)
    );
  }),
  plain(disc(158, 116, 15), "#7a5524"),
  pen("M158 116L170 98", 7, WHITE),
  lit(disc(171, 95, 7), "#d95f4c"),
  plain(disc(158, 116, 5), WHITE),
);

/** A Turing machine: an endless tape and a head that reads, writes and moves. */
const turingMachine = onDisc(
  "#a99bd0",
  lit(disc(44, 124, 30) + disc(156, 124, 30), "#4b4468"),
  pen(spokes(44, 124, 22, 5) + spokes(156, 124, 22, 5, 0.5), 5, "#8d84b5"),
  lit(block(8, 140, 184, 28), WHITE),
  pen(
    range(7)
      .map((i) => `M${16 + i * 28} 140v28`)
      .join(""),
    2.6,
    INK,
  ),
  plain([0, 2, 3, 5].map((i) => block(22 + i * 28, 146, 16, 16, 2)).join(""), INK),
  lit(block(66, 52, 68, 62, 10), "#d95f4c"),
  lit("M84 114H116L106 134H94Z", "#8c2f3f"),
  plain(block(76, 62, 48, 22, 4), INK),
  pen("M84 73h8M98 73h8M112 73h4", 4, GOLD),
  plain(disc(84, 99, 5), GOLD) + plain(disc(100, 99, 5), WHITE) + plain(disc(116, 99, 5), WHITE),
  pen("M86 136H114V172H86Z", 4, GOLD),
);

/** The ENIAC: a room full of valves, programmed with cables. */
const eniac = onDisc(
  "#8db4c9",
  ...range(4).map((c) => {
    // Two filters with opposite conditions share the 15 lamps between lit and dark; change both
    // together, or lamps go missing or are drawn twice. The cables further down have fixed
    // coordinates that end on the sockets, such as 33 110 in the first cabinet and 72 126 in the
    // second, so moving a cabinet leaves them hanging.
    const x = 24 + c * 39;
    return (
      lit(block(x, 46, 36, 118, 3), "#3c4258") +
      plain(
        range(15)
          .filter((i) => (i * 5 + c * 3) % 7 > 2)
          .map((i) => disc(x + 8 + (i % 3) * 10, 56 + Math.floor(i / 3) * 9, 3))
          .join(""),
        GOLD,
      ) +
      plain(
        range(15)
          .filter((i) => (i * 5 + c * 3) % 7 <= 2)
          .map((i) => disc(x + 8 + (i % 3) * 10, 56 + Math.floor(i / 3) * 9, 3))
          .join(""),
        "#6b7391",
      ) +
      plain(
        range(6)
          .map((i) => disc(x + 9 + (i % 2) * 18, 110 + Math.floor(i / 2) * 16, 5))
          .join(""),
        "#20243a",
      )
    );
  }),
  pen("M33 110C44 150 66 152 72 126M51 142C70 176 104 172 111 126M90 110C104 142 122 140 129 110", 4, "#e0574f"),
  pen("M72 142C90 160 120 164 150 126M129 142C138 158 160 156 168 142", 4, WHITE),
  lit(block(18, 164, 164, 8, 2), "#20243a"),
);

/** An abacus with two beads above the bar and five below it in every column. */
const abacus = onDisc(
  "#e2a57c",
  plain(block(26, 44, 148, 122, 8), "#3b211c", 0.55),
  ...range(6).map((i) => {
    const x = 43 + i * 22.8;
    // How many beads touch the bar in each column, above and below it. With an upper bead worth
    // five, the columns read 7, 4, 5, 3, 1, 7. The limits are 2 above and 5 below.
    const [up, down] = [[1, 0, 1, 0, 0, 1][i]!, [2, 4, 0, 3, 1, 2][i]!];
    // Beads are 11.2 high and placed 11.5 apart, so neighbours do not overlap. Counted beads stack
    // from the bar, the rest from the outer edge: with down = 2 they lie at 90 and 101.5, then at
    // 132, 143.5 and 155.
    const bead = (y: number, on: boolean) => lit(disc(x, y, 10, 5.6), on ? GOLD : "#d95f4c");
    return (
      pen(`M${x} 48V162`, 3, "#e8cfa8") +
      range(2)
        .map((k) => bead(k < 2 - up ? 55 + k * 11.5 : 73 - (1 - k) * 11.5, k >= 2 - up))
        .join("") +
      range(5)
        .map((k) => bead(k < down ? 90 + k * 11.5 : 155 - (4 - k) * 11.5, k < down))
        .join("")
    );
  }),
  pen("M26 81H174", 6, "#7c4228"),
  pen(block(26, 44, 148, 122, 8), 9, "#7c4228"),
);

const balance = onDisc(
  "#8fb3de",
  pen("M100 58V160", 8, BRASS),
  lit("M66 172Q70 156 100 156T134 172Z", BRASS),
  pen("M40 62H160", 8, BRASS),
  pen("M40 62L18 118M40 62L62 118M160 62L138 118M160 62L182 118", 2.6, WHITE),
  lit(block(26, 92, 27, 27, 4), "#d95f4c"),
  lit(disc(149, 110, 9) + disc(171, 110, 9) + disc(160, 95, 9), GOLD),
  lit("M10 118H70Q62 136 40 136T10 118Z", WHITE),
  lit("M130 118H190Q182 136 160 136T130 118Z", WHITE),
  lit(disc(100, 58, 11), GOLD),
);

/**
 * The stream starts at 104, inside the tip of the upper sand at 106, and ends at 150 behind the
 * lower heap, which is painted after it, so no gap shows.
 */
const hourglass = onDisc(
  "#b79fd0",
  plain("M62 48H138C138 84 108 92 108 105S138 126 138 162H62C62 126 92 118 92 105S62 84 62 48Z", WHITE, 0.55),
  plain("M69 70H131C126 88 104 93 101 106H99C96 93 74 88 69 70Z", GOLD),
  pen("M100 104V150", 3, GOLD),
  lit("M66 161C70 144 90 140 100 132C110 140 130 144 134 161Z", GOLD),
  lit(block(48, 34, 104, 14, 6) + block(48, 160, 104, 14, 6), WOOD),
  pen("M56 48V160M144 48V160", 6, darker(WOOD, 0.2)),
  pen("M76 58C77 74 86 82 92 88", 4, "#fff", 0.8),
);

/** Only engraved lines, because the card is golden. */
const laurel = (() => {
  const leaves = [1, -1].flatMap((side) =>
    range(9).flatMap((i) => {
      // The nine steps go from 0.32 to 2.48 radians to either side of a quarter turn. As 2.48 is
      // less than half a turn, the wreath stays open at the far end.
      const a = Math.PI / 2 - side * (0.32 + i * 0.27);
      const [x, y] = at(a, 64, 100, 100);
      // SVG rotates in degrees while at takes radians, hence the conversion. The lean of 62
      // changes sign with side to mirror the branches: the first leaf pair centres on 9.7 degrees
      // on one side and 170.3 on the other.
      const turn = (a * 180) / Math.PI - side * 62;
      return [-26, 26].map(
        (lean) =>
          `<path transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${(turn + lean * side).toFixed(1)})" d="M0 0C9 -9 22 -9 31 0C22 9 9 9 0 0Z" fill="${lean > 0 ? "#8a4f0a" : "#5f3303"}"/>`,
      );
    }),
  );
  // Ten points alternate between radius 36 and 16, which makes five tips; the first, at minus a
  // quarter turn, is an outer one.
  const star = range(10).map((i): Point => at((i / 10) * TAU - Math.PI / 2, i % 2 ? 16 : 36, 100, 98));
  return `${leaves.join("")}<path d="${path(star, true)}" fill="#5f3303" stroke="#5f3303" stroke-width="5" stroke-linejoin="round"/>`;
})();

/**
 * The keys are fixed cell numbers, with gaps. A key of 16 or more would also need a longer range
 * in INSTRUMENT_CELLS.
 */
const AT: Record<number, string> = {
  0: antikythera,
  1: differenceEngine,
  2: pascaline,
  3: steppedDrum,
  4: arithmometer,
  5: turingMachine,
  6: eniac,
  7: abacus,
  10: balance,
  11: hourglass,
  15: laurel,
};

/**
 * Gaps become empty strings, so position i still belongs to cell i and the list keeps its length
 * of 16.
 */
export const INSTRUMENT_CELLS = range(16).map((i) => AT[i] ?? "");
