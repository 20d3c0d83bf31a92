// The workshop of the forge, and three regions to explore.
import { disorder, gear, path, range } from "./diagrams/pen.ts";
import { disc, pen, plain } from "./flat.ts";
import { mascot } from "./mascots.ts";

const INK = "#2a1a24";
const WARM = "#ffd27a";

/**
 * Strips the outer svg tags so that a finished picture can sit inside another one. The g flag
 * matters: the opening and the closing tag are separate matches. The viewBox goes with the tag, so
 * the caller has to place and scale the result.
 */
const inner = (svg: string) => svg.replace(/^<svg[^>]*>|<\/svg>$/g, "");
const box = (x: number, y: number, w: number, h: number) => `M${x} ${y}h${w}v${h}h${-w}Z`;
/** A shape that is slightly darker to the right of x. */
const halved = (d: string, x: number, colour: string, id: string) =>
  `<clipPath id="${id}"><path d="${d}"/></clipPath>${plain(d, colour)}<path d="M${x} -200H2000V900H${x}Z" fill="${INK}" opacity=".16" clip-path="url(#${id})"/>`;

// ------------------------------------------------------------------ the workshop

const SPARKS: readonly (readonly [x: number, y: number, size: number, sign: string])[] = [
  [70, 40, 9, "+"],
  [136, 14, 7, "x"],
  [92, 14, 6, "="],
  [166, 50, 6, "-"],
  [246, 54, 7, "x"],
  [222, 22, 8, "+"],
  [290, 30, 6, "="],
];
/**
 * The signs are drawn around 0 0, with r as half the width of a plus; workshop moves them with
 * translate. A sign added to SPARKS needs an entry here, since the ! in the lookup keeps the
 * compiler from noticing a gap.
 */
const SIGNS: Readonly<Record<string, (r: number) => string>> = {
  "+": (r) => `M${-r} 0H${r}M0 ${-r}V${r}`,
  x: (r) => `M${-r * 0.75} ${-r * 0.75}L${r * 0.75} ${r * 0.75}M${r * 0.75} ${-r * 0.75}L${-r * 0.75} ${r * 0.75}`,
  "-": (r) => `M${-r} 0H${r}`,
  "=": (r) => `M${-r} ${-r * 0.45}H${r}M${-r} ${r * 0.45}H${r}`,
};

/**
 * Draws just the upright joints; odd rows move by 13, half the spacing of 26, which gives the
 * brick bond. For bricks(54, 112, 5, 4) row 0 has joints at x 54, 80, 106 and 132, row 1 at 67,
 * 93, 119 and 145.
 */
const bricks = (x: number, y: number, rows: number, columns: number) =>
  range(rows)
    .flatMap((row) => range(columns).map((i) => `M${x + i * 26 + (row % 2) * 13} ${y + row * 13}h12`))
    .join("");

/**
 * Order is depth: chimney, joints, dark opening, red glow, then three flames from large to small.
 * The ledge at y 258 to 270 follows the flames because it hides their flat lower edges at 262.
 */
const hearth = [
  halved("M52 96H84V52H130V96H162L176 300H38Z", 107, "#8d6a6a", "chimney"),
  pen(bricks(54, 112, 5, 4) + bricks(88, 66, 2, 1) + bricks(56, 284, 1, 4), 3, "#6d4c50", 0.7),
  plain("M58 262V206Q58 162 107 162T156 206V262Z", "#3a1a1e"),
  plain("M66 262V208Q66 172 107 172T148 208V262Z", "#7a2418"),
  plain(
    "M72 262Q62 232 82 212Q84 224 92 226Q88 196 110 178Q108 204 126 214Q132 204 130 196Q152 226 142 262Z",
    "#ff6a2c",
  ),
  plain("M84 262Q78 240 92 228Q96 236 102 236Q100 214 114 202Q114 222 128 232Q136 246 130 262Z", "#ffa53a"),
  plain("M96 262Q92 246 104 236Q110 244 114 232Q126 246 120 262Z", "#ffe59a"),
  plain(box(46, 258, 122, 12), "#5b3f46"),
  plain(box(78, 44, 58, 12), "#6d4c50"),
].join("");

const anvil = [
  halved("M262 244H338L346 300H254Z", 300, "#9c6238", "stump"),
  pen("M262 256H338M258 286H342", 4, "#6f4023", 0.8),
  halved(
    "M222 196Q244 190 258 190H356V208Q332 210 326 222Q324 232 338 238V246H262V238Q276 232 272 222Q262 208 222 196Z",
    300,
    "#8fa3c4",
    "anvil",
  ),
  plain("M258 190H356V196H262Z", "#dce8f8"),
  plain(box(284, 178, 46, 12), "#ff8a3a") + plain(box(288, 178, 38, 5), "#ffe59a"),
].join("");

/** A rack with compasses, a set square and a ruler in place of tongs. */
const rack = [
  pen("M392 120V300M508 120V300", 9, "#8a5636"),
  halved("M380 112H520V126H380Z", 450, "#a8693c", "rack"),
  pen("M410 126V136M452 126V134M492 126V138", 3, INK, 0.6),
  pen("M410 146L398 196M410 146L424 196", 6, WARM) + plain(disc(410, 144, 8), "#d95f4c"),
  plain("M434 134H474L434 192Z", "#2fb3a0") + plain("M443 143H457L443 164Z", "#22365c"),
  plain(box(484, 138, 15, 76), WARM) +
    pen(
      range(7)
        .map((i) => `M484 ${147 + i * 9}h${i % 2 ? 5 : 8}`)
        .join(""),
      2.4,
      "#8a5a1c",
    ),
  halved("M404 244H452L446 300H410Z", 428, "#6f85a8", "bucket") + plain("M404 244H452V252H404Z", "#9fd0ff"),
].join("");

/**
 * Drawn around its own origin, where the small disc sits, so that point is the pivot. SVG applies
 * the transforms from right to left: first the turn by 20 degrees, then the move. Swapped, the
 * hammer would swing around the corner of the picture.
 */
const hammer = `<g transform="translate(360 154) rotate(20)">${plain(box(-4, -62, 9, 76), "#a8693c")}${plain("M-34 -88H22L38 -75L22 -60H-34Z", "#c3d1e6")}${plain("M0 -88H22L38 -75L22 -60H0Z", "#8fa3c4")}${plain(disc(0, 0, 9), "#7a3524")}</g>`;

/** The background is transparent, so that it fits any page. */
export const workshop = (): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 540 312"><ellipse cx="275" cy="300" rx="262" ry="11" fill="${INK}" opacity=".28"/>
${hearth}${rack}<g transform="translate(214 50) scale(.72)">${inner(mascot("lea", "celebrate"))}</g>${hammer}${anvil}
<g fill="none" stroke="#ffcb57" stroke-width="4" stroke-linecap="round">${SPARKS.map(([x, y, r, sign]) => `<path transform="translate(${x} ${y})" d="${SIGNS[sign]!(r)}"/>`).join("")}</g></svg>`;

// ------------------------------------------------------------------ the regions

const [WIDTH, HEIGHT] = [480, 260];

/**
 * The origin is near the foot, so y is the ground line and scaling keeps the tree standing on it.
 * The id has to differ between trees because it names the clip path of the crown.
 */
const roundTree = (x: number, y: number, s: number, colour: string, id: string) =>
  `<g transform="translate(${x} ${y}) scale(${s})">${plain(box(-5, -30, 10, 34), "#7a4a30")}${halved("M0 -112C30 -112 44 -88 38 -66C52 -46 32 -24 0 -24S-52 -46 -38 -66C-44 -88 -30 -112 0 -112Z", 0, colour, id)}</g>`;

/**
 * Layers run from back to front, without an svg element, which regions supplies. The upper crate
 * spans y 170 to 200 and the lower two 200 to 230, so it rests exactly on them.
 */
function grove(): string {
  // One stream feeds the flowers, three calls for each: x, y, colour. An extra call in between
  // shifts the flowers after it. Values must stay below 1, because 1 would give colour index 3 in
  // a list of three.
  const flowers = disorder(5);
  return [
    plain(box(0, 0, WIDTH, HEIGHT), "#a9dcf2"),
    plain(disc(372, 62, 34), "#fff2c4") + plain(disc(372, 62, 52), "#fff2c4", 0.35),
    plain("M0 150Q90 96 190 128T400 104T480 120V260H0Z", "#8fcdb0"),
    plain("M0 180Q130 134 260 164T480 150V260H0Z", "#67b48a"),
    ...[
      [48, 196, 1.05, "#3f9a6b"],
      [112, 184, 0.75, "#57b07c"],
      [428, 200, 1.15, "#3f9a6b"],
      [362, 180, 0.7, "#57b07c"],
    ].map(([x, y, s, c], i) => roundTree(x as number, y as number, s as number, c as string, `tree${i}`)),
    plain("M0 212Q160 176 300 204T480 196V260H0Z", "#4c9f72"),
    plain("M196 260Q226 214 214 186Q236 190 238 186Q262 216 286 260Z", "#f3dca4"),
    // Stacked crates: one, two and three.
    ...[
      [132, 214],
      [166, 214],
      [149, 184],
    ].map(
      ([x, y]) =>
        halved(box(x! - 16, y! - 14, 32, 30), x!, "#c98a4e", `crate${x}`) +
        pen(`M${x! - 16} ${y! + 1}h32`, 3, "#8a5636"),
    ),
    plain(box(322, 160, 8, 62), "#8a5636") + halved("M296 136H354L366 150L354 164H296Z", 330, "#ffe1a6", "sign"),
    pen("M326 143V157M319 150H333", 5, "#7a3f18"),
    ...range(16).map(() =>
      plain(
        disc(flowers() * WIDTH, 232 + flowers() * 24, 3.4),
        ["#ffcb57", "#ff9db0", "#fff6e8"][Math.floor(flowers() * 3)]!,
      ),
    ),
  ].join("");
}

function quarry(): string {
  const crystal = (x: number, y: number, s: number, colour: string) =>
    `<g transform="translate(${x} ${y}) scale(${s})">${plain("M-14 0L-18 -34L0 -62L18 -34L14 0Z", colour)}${plain("M-18 -34L0 -62L2 -24L-4 0H-14Z", "#ffffff", 0.4)}</g>`;
  // The wheels follow the cart so that they cover its lower edge at 220. The centres of the two
  // gears are 43.9 apart and their sizes 26 and 17 add up to 43, so they seem to mesh; move them
  // together.
  return [
    plain(box(0, 0, WIDTH, HEIGHT), "#ffcf9a"),
    plain(disc(250, 120, 70), "#fff0cf", 0.8),
    plain("M0 70L70 54L96 100L150 92L172 150L220 150L264 156V260H0Z", "#c27a5a"),
    plain("M480 46L410 60L392 108L332 104L310 156H262V260H480Z", "#ad6850"),
    plain("M0 118L60 112L84 158L140 152L160 200H480V260H0Z", "#96563f"),
    plain("M480 120L424 128L404 172L348 170L330 204H480Z", "#7f4737"),
    plain("M0 206Q140 190 260 206T480 200V260H0Z", "#6d3c33"),
    crystal(60, 206, 0.9, "#a98bff") +
      crystal(86, 212, 0.62, "#7fd8ff") +
      crystal(408, 206, 1.05, "#7fd8ff") +
      crystal(442, 212, 0.7, "#a98bff"),
    pen("M120 232H360M120 244H360", 4, "#3f2426") +
      pen(
        range(12)
          .map((i) => `M${130 + i * 20} 230v16`)
          .join(""),
        4,
        "#8a5636",
      ),
    halved("M196 176H284L272 220H208Z", 240, "#8fa3c4", "cart"),
    plain("M200 176Q214 152 232 162Q246 146 260 162Q274 158 280 176Z", "#d98a5a") + plain(disc(246, 166, 7), "#ffcb57"),
    plain(disc(220, 226, 11) + disc(260, 226, 11), "#3f2426") + plain(disc(220, 226, 4) + disc(260, 226, 4), "#c9d6ea"),
    pen("M228 192H252M228 202H252", 5, "#33456b"),
    plain(gear([322, 88], 26, 9, 0, 0.2), "#ffe1a6", 0.85) + plain(disc(322, 88, 9), "#ad6850"),
    plain(gear([360, 66], 17, 8, 0.2, 0.2), "#ffcb57", 0.9) + plain(disc(360, 66, 6), "#ad6850"),
  ].join("");
}

function observatory(): string {
  const stars = disorder(11);
  // The order carries the drawing: path joins the points as listed, and an extra line from point 6
  // back to point 3 closes the bowl, leaving 0 to 3 as the handle. Inserting a point means
  // adjusting those indexes.
  const bear: [number, number][] = [
    [60, 46],
    [104, 34],
    [140, 54],
    [178, 62],
    [186, 98],
    [238, 104],
    [246, 66],
  ];
  // The dome is a half circle: its ends, 294 and 430, are 136 apart, twice the radius of 68. The
  // band at 148 comes after dome and tower because it covers their seam. The crescent is a pale
  // disc partly covered by a darker one.
  return [
    plain(box(0, 0, WIDTH, HEIGHT), "#1b2a5c"),
    plain("M0 100Q240 40 480 120V260H0Z", "#2b3c7c", 0.7),
    ...range(46).map(() => plain(disc(stars() * WIDTH, stars() * 170, 0.9 + stars() * 1.3), "#fff6e8", 0.8)),
    pen(path(bear) + path([bear[6]!, bear[3]!]), 2, "#9fd0ff", 0.8),
    ...bear.map(([x, y]) => plain(disc(x, y, 9), "#9fd0ff", 0.25) + plain(disc(x, y, 4.6), "#fff6e8")),
    plain("M0 214Q120 168 240 190T480 176V260H0Z", "#24366b"),
    plain("M200 260Q300 180 480 196V260Z", "#1a2850"),
    halved("M302 202V150H422V202Z", 362, "#e8d8c0", "tower"),
    halved("M294 152A68 68 0 0 1 430 152Z", 362, "#c98a4e", "dome"),
    plain("M330 152Q326 108 342 92L362 84V152Z", "#141f42"),
    `<g transform="translate(352 136) rotate(-128)">${plain(box(-8, -10, 84, 20), "#ffcb57")}${plain(box(66, -14, 16, 28), "#e0a13f")}</g>`,
    plain(box(290, 148, 144, 8), "#8a5636") + plain("M350 202V178Q350 168 362 168T374 178V202Z", "#5b3f46"),
    plain(disc(320, 176, 8) + disc(404, 176, 8), WARM),
    plain("M0 232Q200 206 480 222V260H0Z", "#121d3c"),
    pen(
      `${range(5)
        .map((i) =>
          path([
            [78 + i * 13, 206],
            [78 + i * 13, 232],
          ]),
        )
        .slice(0, 4)
        .join("")}M70 229L126 209`,
      4,
      WARM,
      0.8,
    ),
    plain(disc(438, 40, 17), "#ffe9c2") + plain(disc(431, 36, 15), "#1f2f66"),
  ].join("");
}

/**
 * A nested svg gives each scene its own origin and cuts off what sticks out of its 480 by 260. It
 * does not separate ids: the clip paths share one document, so names such as sign, cart and dome
 * must stay distinct across the scenes.
 */
export const regions = (): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${3 * WIDTH} ${HEIGHT}">${[grove(), quarry(), observatory()]
    .map(
      (scene, i) =>
        `<svg x="${i * WIDTH}" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">${scene}</svg>`,
    )
    .join("")}</svg>`;
