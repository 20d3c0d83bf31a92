// The ten things made in the forge, its ore and an empty place, in the flat style. Cells are 200 × 200.
import { at, gear, type Point, path, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";
import { mark } from "./mark.ts";

/**
 * Differs from the ink in flat.ts, which darker mixes in and pen uses by default.
 */
const INK = "#2a1a24";
/**
 * Colours for lit and darker need a # and six hex digits: darker reads three pairs, and a short
 * form such as #fff would give NaN for the last one.
 */
const WHITE = "#fff6e8";
const GOLD = "#ffcb57";
const BRASS = "#e0a13f";
const COPPER = "#e8854a";
const IRON = "#a9bbd4";
const STEEL = "#6f85a8";
const WOOD = "#b0703f";
const LEATHER = "#7b3d30";
const BLUE = "#4f7be0";
const VIOLET = "#9a7bff";
const ICE = "#7fd8ff";
const TEAL = "#2fb3a0";

/**
 * Corners are bent with curves whose control point is the corner itself. r must not exceed half of
 * w or h; with 0 the curves shrink to points and a plain rectangle remains.
 */
const block = (x: number, y: number, w: number, h: number, r = 0) =>
  `M${x + r} ${y}H${x + w - r}Q${x + w} ${y} ${x + w} ${y + r}V${y + h - r}Q${x + w} ${y + h} ${x + w - r} ${y + h}H${x + r}Q${x} ${y + h} ${x} ${y + h - r}V${y + r}Q${x} ${y} ${x + r} ${y}Z`;
const polygon = (x: number, y: number, r: number, corners: number, turn = 0) =>
  path(
    range(corners).map((i) => at((i / corners) * TAU + turn, r, x, y)),
    true,
  );
const turned = (degrees: number, ...parts: string[]) =>
  `<g transform="rotate(${degrees} 100 100)">${parts.join("")}</g>`;
/** A tilted hammer. The sign on its head stays upright. */
const held = (degrees: number, sign: string, ...parts: string[]) =>
  `<g transform="translate(100 100) rotate(${degrees}) scale(.86) translate(-100 -104)">${parts.join("")}<g transform="rotate(${-degrees} 100 54)">${sign}</g></g>`;
/** A small reflection on metal. */
const glint = (x: number, y: number, r = 9) =>
  plain(
    `M${x} ${y - r}Q${x} ${y} ${x + r} ${y}Q${x} ${y} ${x} ${y + r}Q${x} ${y} ${x - r} ${y}Q${x} ${y} ${x} ${y - r}Z`,
    WHITE,
  );

/**
 * Drawn upright around x = 100, where lit starts its darker half. It has to come before the head
 * of a hammer, because its top at y = 70 reaches into the head, which then covers it.
 */
function handle(wood: string, wrap: string): string {
  const turns = range(4).map((i) => `M90 ${136 + i * 12}L110 ${130 + i * 12}`);
  return (
    lit(block(90, 70, 20, 118, 8), wood) +
    lit(block(87, 126, 26, 52, 7), wrap) +
    pen(turns.join(""), 3.5, darker(wrap, 0.45)) +
    lit(block(86, 176, 28, 12, 6), darker(wood, 0.3))
  );
}

/**
 * held moves the point (100, 104) to the centre of the cell and turns the sign back around (100,
 * 54), so a sign must be centred there. At 38 degrees that point lands near (126, 66). The darker
 * half of lit tilts with the hammer.
 */
const apprenticeHammer = held(
  38,
  pen("M100 41V67M87 54H113", 8.5, darker(COPPER, 0.5)),
  handle(WOOD, LEATHER),
  lit("M62 28H126L172 46V62L126 80H62Z", COPPER),
  plain("M62 28H126L172 46H62Z", "#ffb27f", 0.8),
  lit(block(34, 22, 34, 64, 9), darker(COPPER, 0.12)),
  plain(block(40, 28, 7, 52, 3), "#ffc79e", 0.9),
  lit(block(84, 80, 32, 10, 3), BRASS),
  glint(132, 40, 8),
);

/**
 * Discs from large to small, each covering the middle of the one before. The rim between radius 86
 * and 74 is 12 wide, and the rivets at 80 sit in its middle.
 */
const copperGuard = [
  lit(disc(100, 100, 86), darker(COPPER, 0.3)),
  lit(disc(100, 100, 74), COPPER),
  ...range(12).map((i) => {
    const [x, y] = at((i / 12) * TAU, 80, 100, 100);
    return plain(disc(x, y, 4.2), GOLD);
  }),
  ...range(6).map((i) => {
    // k counts in sixths of a turn from triangle i. Neighbours share a base corner at radius 62,
    // and the tips at 34 meet the corners of the hexagon drawn next, which has radius 33 and half
    // a step of turn.
    const corner = (k: number, r: number): Point => at(((i + k) / 6) * TAU, r, 100, 100);
    return plain(path([corner(0, 62), corner(1, 62), corner(0.5, 34)], true), i % 2 ? "#ffb27f" : "#c9632f", 0.9);
  }),
  lit(polygon(100, 100, 33, 6, TAU / 12), BRASS),
  lit(disc(100, 100, 17), GOLD),
  pen("M44 62Q58 38 84 31", 6, WHITE, 0.75),
].join("");

/** A tally of five strokes. */
const countingCharm = [
  pen("M58 14Q52 52 84 66M142 14Q148 52 116 66", 7, LEATHER),
  ...[
    [55, 26, TEAL],
    [61, 45, GOLD],
    [145, 26, GOLD],
    [139, 45, TEAL],
  ].map(([x, y, colour]) => lit(disc(x as number, y as number, 9), colour as string)),
  lit(disc(100, 70, 13), BRASS) + plain(disc(100, 70, 5.5), INK, 0.75),
  lit(polygon(100, 126, 66, 8, TAU / 16), BRASS),
  lit(disc(100, 126, 52), GOLD),
  pen(disc(100, 126, 45), 2.5, darker(BRASS, 0.25)),
  pen("M78 106V146M92 106V146M106 106V146M120 106V146M68 142L131 110", 7.5, "#7a3f18"),
  glint(66, 100, 8),
].join("");

/**
 * Both strikers share one path. As they lie at 32 to 66 and 134 to 168, lit leaves the left one
 * plain and darkens the whole right one.
 */
const ironHammer = held(
  -38,
  pen("M89 43L111 65M111 43L89 65", 8.5, "#33456b"),
  handle("#8a5636", BLUE),
  lit(block(60, 22, 80, 62, 4), IRON),
  lit(block(32, 14, 34, 78, 9) + block(134, 14, 34, 78, 9), STEEL),
  plain(block(38, 21, 7, 64, 3) + block(140, 21, 6, 64, 3), "#d9e5f5", 0.9),
  plain(block(66, 26, 68, 9, 3), "#e2ecf9", 0.85),
  lit(block(82, 82, 36, 12, 3), GOLD),
  glint(150, 30, 9),
);

const HEATER = "M100 10Q136 30 176 30V92C176 144 138 176 100 192C62 176 24 144 24 92V30Q64 30 100 10Z";
/**
 * Scales around (100, 100), so the dividing line of lit stays at x = 100. The shield reaches from
 * 24 to 176; at 0.86 it goes from 34.6 to 165.4.
 */
const inside = (d: string, by: number) =>
  `<g transform="translate(100 100) scale(${by}) translate(-100 -100)">${d}</g>`;

const equalGuard = [
  lit(HEATER, STEEL),
  inside(plain(HEATER, "#dbe7f7", 0.9), 0.93),
  inside(lit(HEATER, BLUE), 0.86),
  plain("M38 42Q70 40 98 25V52Q66 62 38 62Z", WHITE, 0.16),
  pen("M40 90H160M100 44V160", 2.5, "#2b4da6", 0.55),
  lit(block(58, 74, 84, 18, 6) + block(58, 108, 84, 18, 6), GOLD),
  ...[
    [44, 46],
    [156, 46],
    [100, 172],
  ].map(([x, y]) => lit(disc(x!, y!, 6), GOLD)),
  glint(66, 80, 7),
].join("");

/**
 * The legs are mirror images, with x becoming 200 - x. The hinge is drawn after them to cover
 * their upper ends.
 */
const compassCharm = [
  pen("M34 160A84 84 0 0 0 166 160", 6, TEAL, 0.9),
  pen("M34 160A84 84 0 0 0 166 160", 2, WHITE, 0.7),
  lit("M92 60L110 66L62 178L52 184L50 172Z", IRON),
  lit("M108 60L90 66L138 178L148 184L150 172Z", GOLD),
  pen("M74 118Q100 134 126 118", 7, BRASS),
  lit(disc(100, 124, 9), "#d95f4c"),
  lit(block(92, 12, 16, 32, 6), BRASS),
  pen("M94 20H106M94 28H106", 2.5, darker(BRASS, 0.4)),
  lit(disc(100, 58, 24), GOLD),
  lit(disc(100, 58, 12), "#d95f4c"),
  glint(92, 50, 7),
].join("");

/**
 * The head uses plain, as its facets have their own colours instead of a darker half. Facets share
 * corners, so a corner must be moved in each facet that touches it; otherwise the base colour
 * shows through.
 */
const prismHammer = held(
  38,
  "",
  handle("#5b4a86", "#3a2d63"),
  plain("M30 56L58 20H142L170 56L142 92H58Z", "#7d63e6"),
  plain("M30 56L58 20L76 56L58 92Z", "#ff9ecb"),
  plain("M58 20H142L124 44H76Z", "#d8f4ff"),
  plain("M58 20L76 44V68L58 92L68 56Z", "#ffd0e6", 0.8),
  plain("M76 44H124V68H76Z", ICE),
  plain("M76 68H124L142 92H58Z", "#6b8cf5"),
  plain("M142 20L170 56L142 92L124 68V44Z", VIOLET),
  plain("M142 20L170 56H124V44Z", "#c7b3ff"),
  lit(block(82, 90, 36, 12, 3), GOLD),
  plain("M84 44H98L88 68H76V58Z", WHITE, 0.65),
  glint(150, 28, 11) + glint(44, 42, 7),
);

/** A symmetrical guardian: `half` is drawn on both sides. */
function symmetryGuard(): string {
  const shape = "M100 8L140 34L182 40L172 104L144 154L100 194L56 154L28 104L18 40L60 34Z";
  // Ends at x = 100. The second call is mirrored, x becoming 200 - x, so the disc at 70 appears
  // again at 130. The gold line at 100 comes later and covers the seam.
  const half = (colours: readonly string[]) =>
    plain("M100 34L62 54L36 58L44 98Z", colours[0]!) +
    plain("M100 34L44 98L66 142L100 100Z", colours[1]!) +
    plain("M100 100L66 142L100 172Z", colours[2]!) +
    plain(disc(70, 82, 9), colours[3]!);
  return [
    lit(shape, GOLD),
    inside(plain(shape, "#1f3b4d"), 0.88),
    half([ICE, TEAL, "#1f8a86", WHITE]),
    `<g transform="translate(200 0) scale(-1 1)">${half(["#c7b3ff", VIOLET, "#6a4fd0", WHITE])}</g>`,
    pen("M100 28V178", 5, GOLD),
    lit(polygon(100, 100, 15, 4), WHITE),
    glint(48, 52, 8),
  ].join("");
}

/**
 * The dial is centred at (100, 112). Its 36 ticks stand 10 degrees apart, every third one longer,
 * in the gold ring between radius 65 and 78. Of the two brass circles, 46 and 32, the smaller sits
 * 14 higher, so they touch at y = 66.
 */
const astrolabe = [
  pen(disc(100, 20, 10), 6, BRASS),
  lit("M82 44Q84 28 100 26Q116 28 118 44Z", BRASS),
  lit(disc(100, 112, 78), GOLD),
  plain(disc(100, 112, 65), "#1c2f63"),
  pen(
    range(36)
      .map((i) => path([at((i / 36) * TAU, 68, 100, 112), at((i / 36) * TAU, i % 3 ? 73 : 76, 100, 112)]))
      .join(""),
    2.4,
    "#8a5a1c",
  ),
  plain(
    [
      [66, 84],
      [132, 76],
      [140, 132],
      [76, 150],
      [100, 66],
      [54, 118],
    ]
      .map(([x, y]) => disc(x!, y!, 2.6))
      .join(""),
    WHITE,
  ),
  pen(disc(100, 112, 46) + disc(100, 98, 32), 5, BRASS),
  pen("M100 50V174M38 112H162", 3, BRASS, 0.75),
  turned(32, plain("M94 34L106 34L110 100L106 190L94 190L90 100Z", "#ffe6a8")),
  lit(disc(100, 112, 11), "#d95f4c"),
  glint(52, 74, 9),
].join("");

/**
 * The mirrored half gets a darker green, since plain does not shade. The text from mark must
 * contain exactly this width and height: if it is not found, replace changes nothing and the mark
 * keeps its own size and place. The new box is centred at (100, 96) like the discs.
 */
const masterEmblem = [
  ...[1, -1].map(
    (side) =>
      `<g transform="translate(${side > 0 ? 0 : 200} 0) scale(${side} 1)">${range(5)
        .map((i) => {
          const [x, y] = at(2.25 + i * 0.36, 80, 100, 100);
          return `<g transform="rotate(${-62 + i * 22} ${x} ${y})">${plain(`M${x - 9} ${y}Q${x} ${y - 24} ${x + 9} ${y}Q${x} ${y + 24} ${x - 9} ${y}Z`, side > 0 ? "#7fd6a0" : "#4fae80")}</g>`;
        })
        .join("")}</g>`,
  ),
  lit("M74 148L64 196L100 180L136 196L126 148Z", "#c8455a"),
  lit(gear([100, 96], 66, 12, TAU / 24, 0.13), GOLD),
  lit(disc(100, 96, 50), BRASS),
  plain(disc(100, 96, 43), "#243a72"),
  mark().replace('width="48" height="48"', 'x="66" y="62" width="68" height="68"'),
  lit(polygon(100, 30, 14, 4), ICE),
  plain("M100 16L114 30H100Z", WHITE, 0.6),
  glint(60, 64, 9),
].join("");

/** Grey with coloured veins, so that a colour filter turns it into another ore. */
const ore = [
  plain(disc(100, 172, 78, 12), INK, 0.25),
  lit("M24 168L32 118L62 92L92 112L96 170Z", "#7c7c7c"),
  lit("M176 170L170 122L142 96L112 110L100 170Z", "#6a6a6a"),
  lit("M58 132L70 66L106 36L142 66L146 134L102 160Z", "#989898"),
  plain("M70 66L106 36L112 74L88 92Z", "#c4c4c4"),
  plain("M88 92L112 74L128 100L104 124Z", COPPER) + plain("M88 92L112 74L106 102Z", "#ffbd8f"),
  plain("M40 128L56 112L66 130L50 144Z", COPPER) + plain("M40 128L56 112L53 130Z", "#ffbd8f"),
  plain("M138 128L154 116L160 138L146 150Z", COPPER) + plain("M138 128L154 116L150 132Z", "#ffbd8f"),
  plain("M118 52L130 60L126 72L114 64Z", COPPER),
  glint(92, 62, 8) + glint(150, 108, 6),
].join("");

/** Visible on dark and light backgrounds. */
const empty =
  pen(disc(100, 100, 74), 6, "#8796b3", 0.75).replace("/>", ' stroke-dasharray="18 17"/>') +
  pen("M100 74V126M74 100H126", 9, "#8796b3", 0.75);

/**
 * The position decides the cell: symmetryGuard has index 7, so column 1 and row 2 in three
 * columns. Twelve entries fill the four rows that atlas has room for.
 */
export const FORGE_CELLS: readonly string[] = [
  ...[apprenticeHammer, copperGuard, countingCharm],
  ...[ironHammer, equalGuard, compassCharm],
  ...[prismHammer, symmetryGuard(), astrolabe],
  ...[masterEmblem, ore, empty],
];
