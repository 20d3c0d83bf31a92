// The academy's resources, specialties and visitors. Cells are 200 × 200.
import { FURNITURE_AT_ITS_BEST, glow, openBook, star } from "./academy-furniture.ts";
import { at, box, gear, path, range, TAU } from "./diagrams/pen.ts";
import { darker, disc, lit, pen, plain } from "./flat.ts";
import { FRINGE, flower, glasses, portrait } from "./people.ts";

const INK = "#2a2140";
const CREAM = "#fff3dc";
const GOLD = "#ffcb57";
const WOOD = "#c98a52";
const TEAL = "#2fb3a0";
const BLUE = "#4f7be0";
/**
 * The roof of the school's tower writes this value out again for its shaded half, so both have to
 * change together.
 */
const VIOLET = "#8f6ef0";
const ROSE = "#ee7f8e";
const LEAF = "#5fb96c";
const CLAY = "#d9744a";

/**
 * Scales a drawing around (x, y): that point is moved to the origin, the drawing is scaled and
 * then moved back. The point itself stays in place. With a factor of 1.25 around x = 100, a point
 * at 121 goes to 126.25.
 */
const larger = (x: number, y: number, by: number, drawing: string) =>
  `<g transform="translate(${x} ${y}) scale(${by}) translate(${-x} ${-y})">${drawing}</g>`;

/**
 * Cover, pages and lines are painted from back to front, and the pages are smaller than the cover,
 * so a blue edge remains. The right page is a little darker, which makes the fold visible. All six
 * lines of text are one path.
 */
const knowledge =
  glow(100, 92, 84) +
  plain("M100 168Q62 146 22 156V66Q62 54 100 78Q138 54 178 66V156Q138 146 100 168Z", BLUE) +
  plain("M100 154Q66 132 32 142V56Q68 46 100 70Z", CREAM) +
  plain("M100 154Q134 132 168 142V56Q132 46 100 70Z", "#f0dfbf") +
  pen(
    "M46 76Q66 72 86 82M46 94Q66 90 86 100M46 112Q66 108 86 118M154 76Q134 72 114 82M154 94Q134 90 114 100",
    4,
    "#8a93b8",
  ) +
  star(100, 34, 17) +
  star(60, 34, 8) +
  star(142, 32, 10);

/**
 * The corner radius of 22 is half the height, which makes the ends round. The cut face is centred
 * at x + 102 and is 18 wide to each side, so a log takes 120 units in all. The one at x = 76 ends
 * at 196, just inside the cell.
 */
const log = (x: number, y: number) =>
  lit(box(x, y, 104, 44, 22), WOOD) +
  plain(disc(x + 102, y + 22, 18, 22), "#f1cf9c") +
  pen(disc(x + 102, y + 22, 11, 14) + disc(x + 102, y + 22, 4, 6), 3, "#b67a44") +
  pen(`M${x + 24} ${y + 15}H${x + 62}M${x + 36} ${y + 29}H${x + 78}`, 3.4, darker(WOOD, 0.3));
/**
 * The upper log ends at y = 82 + 44 = 126, so it rests on the two lower ones, which start at 124
 * and 126. It is painted after them to lie in front.
 */
const wood =
  plain(disc(100, 172, 84, 9), INK, 0.2) +
  log(6, 124) +
  log(76, 126) +
  log(40, 82) +
  plain("M142 74Q144 44 178 42Q176 74 146 80Z", LEAF) +
  pen("M144 80Q154 62 170 50", 3, darker(LEAF, 0.3));

/**
 * The first path is the whole outline, and the facets are painted over it, so no gap can show
 * between them. The shape is drawn around its own origin, from -60 to 58, and then scaled, turned
 * in degrees and moved to (x, y).
 */
const shard = (x: number, y: number, size: number, turn: number) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${plain("M0 -60L24 -30V40L0 58L-24 40V-30Z", "#6cc8f5")}${plain("M0 -60L-24 -30L-6 -24Z", "#d3f4ff")}${plain("M-24 -30L-6 -24V52L-24 40Z", "#a5e4ff")}${plain("M24 -30V40L0 58L-6 52V-24L0 -60Z", "#4aa5e6")}${plain("M0 -60L24 -30L-6 -24Z", "#8fdcff")}</g>`;
/**
 * The two side crystals come first so that the large one stands in front. With a size of 1.16 its
 * foot reaches y = 104 + 67 = 171, which is on the shadow at 170.
 */
const crystal =
  glow(100, 100, 86) +
  plain(disc(100, 170, 74, 10), INK, 0.2) +
  shard(54, 124, 0.72, -20) +
  shard(146, 126, 0.7, 20) +
  shard(100, 104, 1.16, 0) +
  star(146, 44, 10, CREAM) +
  star(52, 56, 7, CREAM);

/**
 * The liquid stays about 3 units inside the glass: at y = 112 the glass is at x = 141 and the
 * liquid at 138. Its darker half repeats the right side of the same outline, so a new shape has to
 * be entered in both paths.
 */
const potions =
  glow(100, 108, 76) +
  plain("M80 22H120V74L162 150Q170 174 146 176H54Q30 174 38 150L80 74Z", "#e3f4ff", 0.92) +
  plain("M62 112H138L158 150Q164 170 144 171H56Q36 170 42 150Z", LEAF) +
  plain("M100 112H138L158 150Q164 170 144 171H100Z", darker(LEAF, 0.16)) +
  plain(disc(82, 136, 8) + disc(112, 148, 6) + disc(98, 124, 5) + disc(126, 132, 4), "#d8f7c9", 0.9) +
  plain(box(72, 14, 56, 14, 6), CLAY) +
  pen("M90 36V74L66 118", 5, "#ffffff", 0.8) +
  star(152, 62, 12);

/**
 * The moon is a wide arc of radius 72 closed by a flatter return along radius 56. The thin lines
 * use the centres of the three stars as corners, so a star that moves needs its corner moved too.
 */
const astronomy =
  plain(disc(100, 100, 84), "#23346f") +
  plain("M124 32A72 72 0 1 0 168 128A56 56 0 0 1 124 32Z", GOLD) +
  star(124, 74, 19, CREAM) +
  star(156, 66, 8, CREAM) +
  star(146, 112, 9, CREAM) +
  pen("M124 74L156 66L146 112Z", 2.6, CREAM, 0.7);

/**
 * The opening in the set square is a pale triangle painted on top, so nothing behind it shows
 * through. The lines on the blue disc end on its rim: 128 - 46 = 82 and 128 + 46 = 174, and the
 * slanted one is also about 46 long.
 */
const geometry =
  plain("M18 166L18 46L138 166Z", ROSE) +
  plain("M44 140V106L78 140Z", "#fff1f1") +
  pen("M30 160V152M46 160V152M62 160V152M78 160V152M94 160V152", 3.4, "#a94457") +
  lit(disc(128, 66, 46), BLUE) +
  pen("M128 66L161 34M128 20V112M82 66H174", 3.4, CREAM, 0.75) +
  lit(
    path(
      range(6).map((i) => at((i / 6) * TAU, 30, 156, 142)),
      true,
    ),
    GOLD,
  );

/**
 * The centres of the gears are about 88 apart, less than 66 + 40, so they overlap and the teal
 * one, painted later, lies in front. The bulb comes after both. The hubs are discs on top of the
 * gears, not holes.
 */
const inventions =
  lit(gear([82, 112], 66, 10, 0.1, 0.18), GOLD) +
  plain(disc(82, 112, 28), "#8a5a1c") +
  plain(disc(82, 112, 18), "#2b3d74") +
  lit(gear([150, 56], 40, 8, 0.3, 0.2), TEAL) +
  plain(disc(150, 56, 14), "#17605c") +
  plain("M140 122Q176 110 180 144Q178 164 162 168V180H148V168Q130 160 130 144Q130 128 140 122Z", "#ffe39a") +
  pen("M148 180H162M150 188H160", 5, "#7c86a8") +
  pen("M148 168V148L155 156L162 148V168", 3, "#b8862f");

/**
 * Painted from back to front: walls, roof, tower, then door and windows. A window is 14 wide, so
 * its cross stands at x + 7. The creations take the school as the last entry of the academy's
 * cells, so it has to remain at the end of that list.
 */
const school =
  plain(disc(100, 176, 92, 9), INK, 0.2) +
  lit(box(16, 92, 168, 84, 4), "#f2dcb6") +
  plain("M8 94L48 62H152L192 94Z", CLAY) +
  lit(box(70, 54, 60, 122), "#fbeccb") +
  plain("M60 56L100 12L140 56Z", VIOLET) +
  plain("M100 12L140 56H100Z", darker("#8f6ef0", 0.2)) +
  pen("M100 14V-2", 4, "#8a5a1c") +
  plain("M102 0L126 7L102 14Z", GOLD) +
  plain(disc(100, 84, 15), "#5b4fa0") +
  pen("M100 84V74M100 84H108", 3.4, CREAM) +
  plain("M86 176V138Q86 122 100 122T114 138V176Z", "#8a4f2c") +
  [28, 50, 138, 160]
    .map((x) => plain(box(x, 112, 14, 26, 6), "#ffe39a") + pen(`M${x + 7} 112V138M${x} 125H${x + 14}`, 2.4, "#b8862f"))
    .join("");

/** Furniture, resources, specialties, the school. */
export const ACADEMY_CELLS: readonly string[] = [
  ...FURNITURE_AT_ITS_BEST,
  ...[knowledge, wood, crystal],
  ...[potions, astronomy, geometry, inventions],
  school,
];

// ------------------------------------------------------------------ visitors
const beard = (colour: string) =>
  plain("M64 96Q68 106 80 106Q100 100 120 106Q132 106 136 96Q138 148 100 152Q62 148 64 96Z", colour) +
  pen("M90 115Q100 121 110 115", 4, "#8c3544");

/**
 * The hair at the back and the fringe are path data, while the extras are finished markup. The
 * apron ends at y = 204, below the cell's edge at 200, so that no strip of the dress shows under
 * it.
 */
const lina = portrait({
  skin: "#f4c79d",
  hair: "#b5532b",
  back: "M54 84Q50 34 100 34T146 84Q156 132 142 156Q128 150 128 120H72Q72 150 58 156Q44 132 54 84Z",
  fringe: "M62 88Q58 42 100 42T138 88Q134 66 112 58Q92 76 62 88Z",
  cloth: LEAF,
  more:
    flower(64, 52, "#fff") +
    flower(82, 42, ROSE) +
    flower(102, 38, "#ffd2de") +
    plain("M118 34Q136 26 142 42Q126 50 118 34Z", "#3f9b55") +
    plain("M72 160Q100 176 128 160L122 204H78Z", CREAM) +
    plain("M100 198Q92 176 100 164Q108 176 100 198Z", "#3f9b55"),
});
/**
 * The beard repeats the colour of the hair, so both need the same change. The glasses follow it,
 * and the book is enlarged around its own fold, which keeps it centred at x = 100.
 */
const orion = portrait({
  skin: "#8d5a3b",
  hair: "#e6e1ea",
  back: "M58 84Q54 38 100 38T142 84V98H58Z",
  fringe: "M62 80Q64 44 100 44T138 80Q124 58 100 58T62 80Z",
  cloth: "#5b4fa0",
  more: beard("#e6e1ea") + glasses + larger(100, 176, 1.25, openBook(100, 176)),
});
/**
 * The brim is painted after the crown of the hat and covers its lower edge. The stone and its ring
 * share the centre (100, 172), and the stone reaches 12 up and down inside a radius of 15.
 */
const nila = portrait({
  skin: "#c98a5f",
  hair: "#2b2238",
  back: "M56 84Q52 36 100 36T144 84Q150 120 154 158H124V120H76V158H46Q50 120 56 84Z",
  fringe: FRINGE,
  cloth: BLUE,
  more:
    plain("M52 62Q60 24 100 24T148 62Q100 44 52 62Z", CLAY) +
    plain(disc(100, 66, 62, 9), darker(CLAY, 0.15)) +
    pen(disc(100, 172, 15), 4, GOLD) +
    plain("M100 160L106 172L100 184L94 172Z", ROSE),
});
/**
 * The strap is painted first, then the rims, then the lenses, which hide the strap where it would
 * cross the eyes. The spikes at the back are symmetrical around x = 100: 44 goes with 156 and 66
 * with 134.
 */
const basile = portrait({
  skin: "#f2c9a4",
  hair: "#d99a35",
  back: "M52 74L44 50L66 54L66 30L86 42L100 22L114 42L134 30L134 54L156 50L148 74V96H52Z",
  fringe: "M62 82L70 58L84 66L100 50L116 66L130 58L138 82Q120 66 100 68T62 82Z",
  cloth: "#7b8db6",
  more:
    pen("M62 66H138", 8, "#6d4b2c") +
    pen(disc(82, 64, 14) + disc(118, 64, 14), 5, GOLD) +
    plain(disc(82, 64, 10) + disc(118, 64, 10), "#9fe3ff") +
    lit(gear([128, 176], 17, 8, 0, 0.22), GOLD) +
    plain(disc(128, 176, 6), "#6d4b2c"),
});
/**
 * The two buns are joined to the hair as one string of path data, so they take the same colour.
 * The stem comes before its flower, which covers the upper end.
 */
const maelle = portrait({
  skin: "#a86d49",
  hair: "#3b2430",
  back: `${disc(56, 70, 25) + disc(144, 70, 25)}M58 84Q54 38 100 38T142 84V98H58Z`,
  fringe: FRINGE,
  cloth: "#e8a33c",
  more:
    plain("M58 62Q100 34 142 62L140 50Q100 22 60 50Z", TEAL) +
    plain(disc(72, 46, 3) + disc(100, 37, 3) + disc(128, 46, 3), CREAM) +
    pen("M128 204V166", 5, LEAF) +
    flower(128, 162, ROSE),
});
/**
 * The moustache repeats the colour of the hair. Both halves of the bow meet at x = 100, and the
 * knot hides the place. The chain starts at (127, 98), almost 14 from the centre of the monocle,
 * so it hangs from the rim.
 */
const eloi = portrait({
  skin: "#f7d3b3",
  hair: "#4a3040",
  back: "M60 84Q56 42 100 42T140 84V92H60Z",
  fringe: "M62 84Q58 42 104 42Q140 44 138 84Q136 62 108 58Q80 58 62 84Z",
  cloth: "#8c3f68",
  more:
    pen("M84 107Q92 101 100 107Q108 101 116 107", 5, "#4a3040") +
    plain("M100 148L78 138V162Z M100 148L122 138V162Z", GOLD) +
    plain(disc(100, 150, 6), CLAY) +
    pen(disc(114, 94, 14), 4, GOLD) +
    pen("M127 98Q138 130 130 160", 2.4, GOLD),
});

// ------------------------------------------------------------------ the first order
const compass =
  glow(100, 104, 92) +
  pen(disc(100, 18, 11), 6, "#c98a2e") +
  lit(disc(100, 108, 80), "#e6ad45") +
  lit(disc(100, 108, 66), "#fff3dc") +
  pen(
    range(12)
      .map((i) => path([at((i / 12) * TAU, 56, 100, 108), at((i / 12) * TAU, i % 3 ? 61 : 50, 100, 108)]))
      .join(""),
    4,
    "#8a93b8",
  ) +
  `<g transform="rotate(38 100 108)">${plain("M100 56L114 108H86Z", "#e2574c")}${plain("M100 160L114 108H86Z", BLUE)}</g>` +
  plain(disc(100, 108, 8), GOLD) +
  star(158, 48, 10, CREAM);

/**
 * The plants are painted after the glass and before the frame, so they seem to stand inside. The
 * sill comes last and hides the feet of the frame. The creations read the compass by its index, 6,
 * so a visitor added before it would shift that picture.
 */
const greenhouse =
  glow(100, 100, 92) +
  plain(disc(100, 178, 88, 9), INK, 0.2) +
  plain("M22 176V92L100 34L178 92V176Z", "#c9f0ee", 0.9) +
  plain("M100 34L178 92V176H100Z", "#8fd6d6", 0.75) +
  plain("M40 176Q34 126 62 116Q82 130 74 176Z M126 176Q120 132 146 118Q170 136 160 176Z", LEAF) +
  plain("M84 176Q78 140 100 128Q122 140 116 176Z", "#3f9b55") +
  flower(62, 116, ROSE) +
  flower(146, 120, GOLD) +
  flower(100, 130, "#fff") +
  pen("M22 176V92L100 34L178 92V176ZM22 92H178M61 63V176M139 63V176M100 34V92", 5, CREAM) +
  plain(box(14, 172, 172, 12, 4), CLAY);

/** Six visitors in the order of the rules, then the two objects of the first order. */
export const VISITOR_CELLS: readonly string[] = [lina, orion, nila, basile, maelle, eloi, compass, greenhouse];
