// Portraits of scholars in one style: the same face, with the clothes of their time and an object from their work.
import { darker, disc, lit, pen, plain } from "./flat.ts";

const INK = "#241a2e";
/**
 * A warm white for linen, paper and chalk, and the default of suit() and card(). The glints in the
 * eyes use pure #fff instead.
 */
const WHITE = "#fff6e8";
const GOLD = "#ffcf5c";

/**
 * The parts are ready SVG text, so portrait() cannot recolour them. It uses `hair` for the brows
 * alone, and the hair and beard helpers get their colour as an argument of their own. To change a
 * sitter's hair, change each of those arguments too; the same goes for `skin` and the skin passed
 * to gown().
 */
interface Sitter {
  ground: string;
  /**
   * The neck, nose and mouth line are darker tones of this colour, so they follow when it changes.
   */
  skin: string;
  hair: string;
  /** The parts are drawn from the back to the front. The face follows after `back` and `clothes`. */
  back?: string;
  /**
   * Painted before the neck, which then covers the middle of the garment down to about y = 148.
   * Something that must lie across the throat, such as a necklace or a ribbon, belongs in `over`.
   */
  clothes: string;
  /**
   * Painted over the cheeks but under the eyes, brows, nose and mouth line.
   */
  beard?: string;
  /**
   * Painted after the whole face, so it can cover the forehead and the ears. It is required; a
   * sitter whose hat hides the hair passes an empty text.
   */
  front: string;
  /** Drawn on top of everything else, such as glasses or a hat. */
  over?: string;
  /** The object that the scholar is known for, at the lower right around (154, 154). */
  thing: string;
  /**
   * Only an explicit false leaves the mouth line out; a sitter without this field gets one. The
   * bearded sitters with a moustache set it to false, since the line would otherwise be painted on
   * top of the beard.
   */
  mouth?: boolean;
  /**
   * Stroke width of the brows, 3 when it is left out.
   */
  brows?: number;
}

/**
 * The common bust, symmetric around x = 100 and running down to y = 200. The clothes helpers paint
 * it first and lay collars and lapels over it; gown() has its own outline because it leaves the
 * shoulders bare.
 */
const SHOULDERS = "M22 200C24 160 54 146 82 140H118C146 146 176 160 178 200Z";
/**
 * The face spans x 69 to 131 and y 49 to 123. The hair, beards and glasses are drawn with fixed
 * coordinates to fit this outline and the eyes at (86, 88) and (114, 88), so moving it means
 * moving all of them.
 */
const FACE = "M69 82C69 60 82 49 100 49S131 60 131 82C131 106 117 123 100 123S69 106 69 82Z";

/**
 * Joins the layers of one sitter into SVG text without an outer svg element. The text refers to a
 * clip path with the id "round", which must exist in the picture it is placed in.
 */
function portrait(s: Sitter): string {
  const shade = darker(s.skin, 0.22);
  // The glint is shifted by the same 1.3 to the right in both eyes, so the light seems to come
  // from one side. For x = 86 it sits at 87.3.
  const eye = (x: number) =>
    `<ellipse cx="${x}" cy="88" rx="3.7" ry="4.6" fill="${INK}"/><circle cx="${x + 1.3}" cy="86.2" r="1.3" fill="#fff"/>`;
  // Both brows are one path with two strokes, mirrored around x = 100. The colour is taken from
  // the hair and darkened, so the brows still show up on sitters with white hair.
  const brows = pen("M79 77.5Q86 73 93 76.5M107 76.5Q114 73 121 77.5", s.brows ?? 3, darker(s.hair, 0.2));
  // The order hides the joins: the face covers the top of the neck and the inner halves of the
  // ears. The beard then covers the lower face, and the features come after it so that they stay
  // visible.
  const face = [
    lit("M87 108H113V142C113 150 87 150 87 142Z", darker(s.skin, 0.1)),
    lit(`${disc(68.5, 89, 5.5, 8)}${disc(131.5, 89, 5.5, 8)}`, s.skin),
    lit(FACE, s.skin),
    plain(disc(80, 101, 6.5, 4) + disc(120, 101, 6.5, 4), "#f0705a", 0.22),
    s.beard ?? "",
    eye(86),
    eye(114),
    brows,
    pen("M100 90Q104.5 97.5 99 99.5", 2.4, shade),
    s.mouth === false ? "" : pen("M92 108.5Q100 115 108 108.5", 2.8, darker(s.skin, 0.55)),
  ];
  // The object comes after the closing tag, outside the round clip, so it may stick out over the
  // edge. A card, for example, reaches to about (176, 182), well beyond the ground disc of radius
  // 88.
  return [
    `<g clip-path="url(#round)">`,
    lit(disc(100, 104, 88), s.ground),
    s.back ?? "",
    s.clothes,
    face.join(""),
    s.front,
    s.over ?? "",
    "</g>",
    s.thing,
  ].join("");
}

// ---- hair
const cap = (c: string) =>
  lit("M66 88C58 56 76 37 101 37C127 37 142 57 134 88C131 75 127 68 119 63C104 69 85 69 76 64C71 71 68 78 66 88Z", c);
/**
 * The lower edge climbs from the right temple to its highest point at (84, 54) and drops to the
 * left temple, which puts the parting left of the middle.
 */
const sidePart = (c: string) =>
  lit("M66 86C60 54 78 36 104 37C130 38 140 60 134 86C132 76 129 70 124 66C108 66 94 62 84 54C82 66 70 70 66 86Z", c);
/**
 * Two mirrored curtains that meet at x = 100, where the hair is 13 units deep, from y = 40 to 53.
 * They hang down to y = 98, lower than the eyes, and leave the forehead free between them.
 */
const centrePart = (c: string) =>
  lit("M100 40C74 36 58 58 65 98C70 80 88 72 100 53C112 72 130 80 135 98C142 58 126 36 100 40Z", c);
/**
 * Two separate patches over the temples, each the mirror image of the other. Nothing is drawn
 * between them, so the top of the face outline shows as a bare crown. They overlap the ears and
 * therefore have to be used as `front`.
 */
const bald = (c: string) =>
  lit("M70 72C64 76 62 90 66 100C72 96 72 84 73 76ZM130 72C136 76 138 90 134 100C128 96 128 84 127 76Z", c);
/**
 * The hair is one closed shape behind the whole head, so it has to go into `back`; as `front` it
 * would hide the face. `to` is the y of the lower edge, and the side curves bend 14 units above
 * it: with 130 they use 116. The clothes are painted later and cover whatever falls behind the
 * shoulders.
 */
const longBack = (c: string, to = 158) =>
  lit(`M60 84C54 34 146 34 140 84C150 110 148 ${to - 14} 134 ${to}H66C52 ${to - 14} 50 110 60 84Z`, c);
/**
 * Each entry is x, y and radius. The discs are joined into one path, so lit() gets the whole mass
 * of hair as a single shape. Each curl then gets a strand that starts up and left of its centre
 * and swings round to the right. For [60, 66, 16] it starts at (53.6, 61.2), has radius 8 and ends
 * at (58.4, 72.4). All its sizes are fractions of the radius, so it stays inside the disc at any
 * scale.
 */
const curls = (c: string, list: readonly (readonly [number, number, number])[]) =>
  lit(list.map(([x, y, r]) => disc(x, y, r)).join(""), c) +
  pen(
    list
      .map(([x, y, r]) => `M${x - r * 0.4} ${y - r * 0.3}a${r * 0.5} ${r * 0.5} 0 1 1 ${r * 0.3} ${r * 0.7}`)
      .join(""),
    1.8,
    darker(c, 0.3),
    0.7,
  );
/**
 * Puts the mirror image, 200 - x, right after each curl: [61, 92, 12] is followed by [139, 92,
 * 12]. A curl at x = 100 would come out twice in the same place, so callers add those outside this
 * helper. The as const keeps the triples as tuples, which curls() asks for.
 */
const bothSides = (list: readonly (readonly [number, number, number])[]) =>
  list.flatMap(([x, y, r]) => [[x, y, r] as const, [200 - x, y, r] as const]);

// ---- beards
const fullBeard = (c: string, length = 12) =>
  lit(
    `M67 84C69 98 76 101 84 99C93 94 107 94 116 99C124 101 131 98 133 84C138 ${112 + length / 2} 121 ${127 + length} 100 ${130 + length}C79 ${127 + length} 62 ${112 + length / 2} 67 84Z`,
    c,
  ) + pen("M93 109Q100 113.5 107 109", 3, darker(c, 0.5));
/**
 * Two mirrored wings that join at x = 100. Added after fullBeard(), it lies on top of the beard,
 * and its middle ends at y = 105, above the mouth that fullBeard() draws at y = 109. With goatee()
 * there is no mouth line at all, because neither helper draws one.
 */
const moustache = (c: string) =>
  lit("M100 101C95 97 85 99 79 107C87 110 95 108 100 105C105 108 113 110 121 107C115 99 105 97 100 101Z", c);
/**
 * The tip is at y = 129 + length, so 2 gives 131, just below the chin at 123, and 14 gives 143,
 * over the neck. The upper edge stays at y = 115 whatever the length, which keeps the beard apart
 * from the moustache.
 */
const goatee = (c: string, length = 8) =>
  lit(
    `M92 115Q100 119 108 115C109 ${121 + length} 104 ${126 + length} 100 ${129 + length}C96 ${126 + length} 91 ${121 + length} 92 115Z`,
    c,
  );

// ---- clothes
const toga = (cloth: string, drape: string) =>
  lit(SHOULDERS, cloth) +
  pen("M80 142Q100 160 120 142", 3, darker(cloth, 0.3)) +
  lit("M22 200C24 160 50 147 74 142C84 164 120 186 168 200Z", drape) +
  pen("M44 162C66 178 96 192 128 200M34 178C48 188 66 196 84 200", 2.4, darker(drape, 0.3), 0.8);
/**
 * Built from the inside out: the shirt is a V down to y = 184, the tie lies on it, the lapels
 * cover the edges of the V, and the collar points come last, over the top corners of the tie. The
 * lapels are a darker tone of the coat. With equal colours for coat and tie, the tie still stands
 * out against the shirt.
 */
const suit = (coat: string, tie: string, shirt = WHITE) =>
  lit(SHOULDERS, coat) +
  lit("M82 140L100 184L118 140Q100 152 82 140Z", shirt) +
  lit("M95 151H105L108 176L100 188L92 176Z", tie) +
  lit(
    "M82 139L70 152L84 160L80 168L99 196L100 184ZM118 139L130 152L116 160L120 168L101 196L100 184Z",
    darker(coat, 0.22),
  ) +
  lit("M84 138L100 152L91 160L80 144ZM116 138L100 152L109 160L120 144Z", shirt);
/**
 * The wide collar is one shape with a narrow slit: its edge runs from (98, 172) up to (100, 150)
 * and back to (102, 172), and the coat shows through. The seam of the coat starts at y = 176,
 * below the slit, and seems to continue it.
 */
const fallingCollar = (coat: string) =>
  lit(SHOULDERS, coat) +
  pen("M100 176V200", 2.4, darker(coat, 0.4)) +
  lit(
    "M84 138C62 144 50 152 46 164C62 174 84 176 98 172L100 150L102 172C116 176 138 174 154 164C150 152 138 144 116 138Q100 150 84 138Z",
    WHITE,
  );
/**
 * The band around the neck reaches from y = 140 to 155 in the middle, but the neck is painted
 * later and covers it down to about 148, so a strip of some 7 units remains. The hanging end
 * starts at y = 152, under the band, which leaves no gap. The lapels come last and trim the sides
 * of the waistcoat.
 */
const cravat = (coat: string, waistcoat: string) =>
  lit(SHOULDERS, coat) +
  lit("M80 144L100 200L120 144Z", waistcoat) +
  lit("M82 134Q100 146 118 134L121 150Q100 160 79 150Z", WHITE) +
  lit("M92 152Q100 156 108 152L112 174Q100 180 88 174Z", WHITE) +
  lit("M80 138L62 150L74 172L96 200H70L50 156ZM120 138L138 150L126 172L104 200H130L150 156Z", darker(coat, 0.2));
/**
 * Bare shoulders come first, then the cloth with a dipping upper edge, then a band of trim over
 * that edge. In the middle the edge is at about y = 171 and the trim covers 166 to 178, so the
 * border between skin and cloth is hidden. `skin` must equal the sitter's own skin, or the neck
 * and the shoulders differ in colour.
 */
const gown = (cloth: string, trim: string, skin: string) =>
  lit("M30 200C32 166 58 148 84 141H116C142 148 168 166 170 200Z", skin) +
  lit("M24 200C26 178 36 164 48 158C66 176 134 176 152 158C164 164 174 178 176 200Z", cloth) +
  lit("M45 153C64 171 136 171 155 153L159 164C136 183 64 183 41 164Z", trim);
/**
 * The neck later hides the middle of the lace down to about y = 148, so there only its lower edge
 * shows, while the sides stay visible. The buttons are 12 units apart and painted after the seam,
 * so they sit on it.
 */
const highCollar = (cloth: string, lace: string) =>
  lit(SHOULDERS, cloth) +
  lit("M84 130Q100 140 116 130L119 148Q100 158 81 148Z", lace) +
  pen("M100 158V200", 2.4, darker(cloth, 0.4)) +
  plain([166, 178, 190].map((y) => disc(100, y, 2.6)).join(""), lace);

// ---- glasses
const roundGlasses = (c: string) =>
  pen(`${disc(86, 89, 10.5)}${disc(114, 89, 10.5)}M96.5 87Q100 84.5 103.5 87M75.5 87L69 85M124.5 87L131 85`, 2.6, c);

// ---- objects, around (154, 154)
const card = (inner: string, colour = WHITE) =>
  `<g transform="rotate(-7 154 156)">${lit("M132 130H172Q176 130 176 134V178Q176 182 172 182H132Q128 182 128 178V134Q128 130 132 130Z", colour, 150)}${inner}</g>`;

/**
 * The order is kept in SCHOLAR_CELLS, so moving a sitter moves the cell. Some objects are
 * computed. On the first card a hole is kept when (i * 3 + k * 2) % 5 is below 3, for column i and
 * row k: column 0 gives 0, 2, 4, 1 and keeps rows 0, 1 and 3. This makes 10 holes of 16, irregular
 * but the same in every run. In the triangle of discs, row r has r + 1 discs, and subtracting r /
 * 2 centres it on x = 154: row 3 runs from 131.5 to 176.5.
 */
const A: Sitter[] = [
  // Ada Lovelace: a card with holes, the programme of an engine never built
  {
    ground: "#7fb7a6",
    skin: "#fbd3b4",
    hair: "#4a2c26",
    back: curls(
      "#4a2c26",
      bothSides([
        [61, 92, 12],
        [58, 108, 10],
        [62, 121, 8],
      ]),
    ),
    clothes: gown("#7a3f8f", "#e9d3f2", "#fbd3b4"),
    front: centrePart("#4a2c26"),
    over:
      lit("M74 47C80 32 120 32 126 47C118 40 82 40 74 47Z", "#6b4136") +
      plain([82, 94, 106, 118].map((x, i) => disc(x, i % 3 ? 37 : 41, 4)).join(""), GOLD),
    thing: card(
      plain(
        [138, 147, 156, 165]
          .flatMap((x, i) =>
            [140, 150, 160, 170].filter((_, k) => (i * 3 + k * 2) % 5 < 3).map((y) => `M${x} ${y}h4v6h-4Z`),
          )
          .join(""),
        INK,
      ),
    ),
  },
  // Hypatia: a cone cut by a plane
  {
    ground: "#e9a66b",
    skin: "#dca377",
    hair: "#2e2028",
    back: lit(disc(100, 44, 17, 14), "#2e2028") + longBack("#2e2028", 130),
    clothes: toga("#fff0dc", "#b9d6d2"),
    front: centrePart("#2e2028"),
    over: pen("M69 66Q100 44 131 66", 4.5, GOLD),
    thing:
      lit("M152 124L178 180Q152 192 126 180Z", "#ffcf8a", 150) +
      `<g transform="rotate(-16 152 164)">${plain(disc(152, 163, 19, 7), "#7c4a2a")}${plain(disc(152, 163, 14.5, 4.6), "#fff0dc")}</g>`,
  },
  // Maria Gaetana Agnesi: her bell-shaped curve
  {
    ground: "#c58fa8",
    skin: "#f8cda9",
    hair: "#3b2723",
    back: lit(disc(100, 42, 24, 16), "#3b2723") + curls("#3b2723", bothSides([[64, 108, 9]])),
    clothes: gown("#2f5f9e", WHITE, "#f8cda9"),
    front: centrePart("#3b2723"),
    over:
      plain([76, 86, 100, 114, 124].map((x, i) => disc(x, [47, 40, 37, 40, 47][i]!, 3)).join(""), WHITE) +
      pen("M86 146Q100 154 114 146", 3.4, WHITE),
    thing: card(pen("M134 172C146 172 147 142 152 142S158 172 170 172", 4, "#c2456b") + pen("M133 176H171", 2.4)),
  },
  // Émilie du Châtelet: dividers
  {
    ground: "#8fa9d9",
    skin: "#ffdcc0",
    hair: "#cdbfb0",
    back:
      lit("M66 70C58 20 142 20 134 70Z", "#cdbfb0") +
      curls(
        "#cdbfb0",
        bothSides([
          [64, 82, 9],
          [62, 97, 9],
          [64, 112, 8],
        ]),
      ),
    clothes: gown("#3d7d8c", "#f3c7cf", "#ffdcc0"),
    front: lit("M66 82C64 56 78 48 100 48S136 56 134 82C128 66 116 60 100 60S72 66 66 82Z", "#cdbfb0"),
    over: lit("M94 34L82 26V42ZM94 34L106 26V42Z", "#d95f7c") + pen("M86 145Q100 152 114 145", 4, "#d95f7c"),
    thing:
      pen("M152 132L136 182M152 132L168 182", 6, "#f0b24c") +
      pen("M136 182l-2 6M168 182l2 6", 3, INK) +
      lit(disc(152, 130, 8), "#ffcf5c", 150) +
      pen("M152 122v-8", 5, "#f0b24c"),
  },
  // Sophie Germain: the candle she read by
  {
    ground: "#6f86b5",
    skin: "#fbd0ae",
    hair: "#6b3f2a",
    back: lit(disc(100, 40, 18, 14), "#6b3f2a"),
    clothes: gown("#e8e2f2", "#c9b8e0", "#fbd0ae"),
    front:
      centrePart("#6b3f2a") +
      curls(
        "#6b3f2a",
        bothSides([
          [72, 66, 7.5],
          [67, 78, 7],
          [84, 57, 7.5],
        ]),
      ),
    over: pen("M80 44Q100 34 120 44", 5, "#5a79c9"),
    thing:
      plain(disc(154, 128, 22), GOLD, 0.28) +
      plain("M154 110C164 122 164 134 154 136S144 122 154 110Z", GOLD) +
      plain("M154 122C159 128 158 134 154 135S149 128 154 122Z", WHITE) +
      lit("M146 140H162V178H146Z", WHITE, 150) +
      lit("M134 176H174Q172 190 154 190T134 176Z", "#c98a3d", 150),
  },
  // Katherine Johnson: the flight she calculated
  {
    ground: "#7d9fd6",
    skin: "#a8714a",
    hair: "#241a1e",
    back: lit("M60 84C52 34 148 34 140 84C146 106 138 118 130 120H70C62 118 54 106 60 84Z", "#241a1e"),
    clothes: lit(SHOULDERS, "#d9604f") + lit("M80 140L100 168L120 140L132 146L104 184H96L68 146Z", "#fff0dc"),
    front: lit(
      "M66 90C58 52 78 36 102 37C130 38 142 58 134 90C131 76 128 70 122 66C106 68 92 64 86 56C82 66 70 72 66 90Z",
      "#241a1e",
    ),
    over:
      pen("M74 84L77 97Q86 102 95 97L97 85ZM126 84L123 97Q114 102 105 97L103 85ZM97 87H103", 2.8, "#3b1d28") +
      plain([84, 91, 100, 109, 116].map((x, i) => disc(x, [147, 151, 153, 151, 147][i]!, 3.2)).join(""), WHITE),
    thing:
      pen("M128 186Q150 180 158 160", 3, WHITE, 0.9) +
      `<g transform="rotate(24 160 142)">${lit("M160 112C172 124 172 144 168 160H152C148 144 148 124 160 112Z", WHITE, 150)}${plain("M152 146L142 164L153 160ZM168 146L178 164L167 160Z", "#d9604f")}${plain(disc(160, 134, 4.5), "#3b6ea8")}${plain("M155 162H165L160 176Z", GOLD)}</g>`,
  },
  // Mary Somerville: the planets she explained
  {
    ground: "#a6b98a",
    skin: "#fbd3b4",
    hair: "#7a5238",
    back: lit("M58 86C50 26 150 26 142 86C146 104 140 116 132 120H68C60 116 54 104 58 86Z", WHITE),
    clothes: lit(SHOULDERS, "#3f4c6b") + lit("M84 138L100 172L116 138L138 148L104 200H96L62 148Z", "#c9a2b8"),
    front:
      centrePart("#7a5238") +
      curls(
        "#7a5238",
        bothSides([
          [70, 92, 6.5],
          [69, 104, 6],
        ]),
      ),
    over: pen("M61 80C62 40 138 40 139 80", 5, "#e6d6c2") + pen("M70 118Q84 132 100 132T130 118", 3, "#e6d6c2"),
    thing: `<g transform="rotate(-18 154 154)">${pen("M126 154a28 8 0 0 1 56 0", 4, GOLD)}${lit(disc(154, 154, 18), "#e88a4f", 150)}${pen("M126 154a28 8 0 0 0 56 0", 4, GOLD)}</g>`,
  },
  // Sofia Kovalevskaïa: a spinning top
  {
    ground: "#c4a3d6",
    skin: "#fcd5b8",
    hair: "#7a4b2e",
    clothes: highCollar("#33304a", WHITE),
    front:
      cap("#7a4b2e") +
      curls("#7a4b2e", [
        ...bothSides([
          [70, 62, 9],
          [66, 76, 8],
          [82, 48, 10],
        ]),
        [100, 44, 11],
        [92, 58, 7],
        [108, 58, 7],
      ]),
    thing:
      `<g transform="rotate(16 154 156)">${pen("M154 124V136", 6, "#c98a3d")}${lit("M128 144Q154 128 180 144Q176 164 154 186Q132 164 128 144Z", "#e0574f", 150)}${lit("M128 144Q154 160 180 144Q179 152 174 158Q154 168 134 158Q129 152 128 144Z", GOLD, 150)}</g>` +
      pen("M124 190H182", 3, WHITE, 0.6),
  },
  // Emmy Noether: a figure that turns into itself
  {
    ground: "#8fc0c9",
    skin: "#f8cfae",
    hair: "#4d3a33",
    back: lit(disc(100, 40, 20, 14), "#4d3a33"),
    clothes: suit("#4a4558", "#2f2b3d"),
    front: sidePart("#4d3a33"),
    over: roundGlasses("#2f2b3d"),
    thing:
      [0, 60, 120]
        .map(
          (a) =>
            `<g transform="rotate(${a} 154 154)">${pen("M154 126V182M154 134l-7 -6M154 134l7 -6M154 174l-7 6M154 174l7 6", 5, WHITE)}</g>`,
        )
        .join("") + plain(disc(154, 154, 6), GOLD),
  },
  // Maryam Mirzakhani: a surface with two holes
  {
    ground: "#e6b36a",
    skin: "#ecbd94",
    hair: "#3a2622",
    back: lit("M60 84C52 36 148 36 140 84C144 100 140 112 134 116H66C60 112 56 100 60 84Z", "#3a2622"),
    clothes: lit(SHOULDERS, "#2f7f86") + lit("M80 139Q100 168 120 139L126 142Q100 180 74 142Z", "#25656b"),
    front: lit(
      "M64 94C56 54 76 36 102 37C130 38 144 58 136 94C133 80 128 70 118 60C108 68 88 72 78 68C70 76 67 84 64 94Z",
      "#3a2622",
    ),
    thing:
      lit(
        "M124 156C124 138 144 136 154 146C164 136 184 138 184 156S164 176 154 166C144 176 124 174 124 156Z",
        "#c77fe0",
        150,
      ) +
      plain(disc(140, 157, 7, 5) + disc(168, 157, 7, 5), "#5b2f6e") +
      pen("M130 150Q134 142 142 142M164 143Q171 141 176 146", 2.6, "#fff", 0.7),
  },
  // Euclid: a scroll with the first triangle
  {
    ground: "#9fc3a0",
    skin: "#e0ab80",
    hair: "#8d8378",
    clothes: toga("#f6ead6", "#4f8a7c"),
    beard: fullBeard("#8d8378", 16) + moustache("#8d8378"),
    mouth: false,
    front: cap("#8d8378"),
    over: pen("M68 65Q100 54 132 65", 4, "#4f8a7c"),
    thing:
      lit("M128 134H176V178H128Z", "#fff0cf", 150) +
      lit("M124 128H180V138H124ZM124 174H180V184H124Z", "#d9a55b", 150) +
      pen("M140 168L152 144L164 168Z", 3.4, "#a3432f"),
  },
  // Archimedes: the sphere and the cylinder that he wanted on his tomb
  {
    ground: "#8fb8dc",
    skin: "#e0aa7e",
    hair: "#e4ddd2",
    clothes: toga("#fff3e2", "#c7614b"),
    beard: fullBeard("#e4ddd2", 20) + moustache("#e4ddd2"),
    mouth: false,
    brows: 4,
    front: bald("#e4ddd2"),
    thing:
      plain("M132 132H176V180H132Z", "#ffffff", 0.28) +
      lit(disc(154, 156, 22), GOLD, 150) +
      pen("M132 134V180M176 134V180M132 134a22 6 0 1 0 44 0a22 6 0 1 0 -44 0M132 180a22 6 0 0 0 44 0", 3, WHITE),
  },
  // René Descartes: a point and its two distances
  {
    ground: "#c9a27a",
    skin: "#f1c49c",
    hair: "#33231f",
    back: longBack("#33231f", 156),
    clothes: fallingCollar("#2c2a38"),
    beard: moustache("#33231f") + goatee("#33231f", 2),
    mouth: false,
    front: centrePart("#33231f"),
    thing: card(
      pen("M138 138V174H170", 3.4) + pen("M158 174V152H138", 2.4, "#c2456b") + plain(disc(158, 152, 5), "#c2456b"),
    ),
  },
  // Blaise Pascal: his triangle
  {
    ground: "#a9b2de",
    skin: "#fad2b2",
    hair: "#5d3d2c",
    back: longBack("#5d3d2c", 150),
    clothes: fallingCollar("#5b3340"),
    front: centrePart("#5d3d2c"),
    thing: [0, 1, 2, 3]
      .flatMap((r) =>
        Array.from({ length: r + 1 }, (_, i) =>
          lit(disc(154 + (i - r / 2) * 15, 130 + r * 14.5, 6.6), i === 0 || i === r ? GOLD : WHITE, 150),
        ),
      )
      .join(""),
  },
  // Carl Friedrich Gauss: the polygon of seventeen sides
  {
    ground: "#c6b48c",
    skin: "#f6cba6",
    hair: "#ebe5da",
    clothes: cravat("#3a3f55", "#7b5b4a"),
    beard: lit(
      "M67 84C66 98 70 108 76 112C79 104 76 94 74 84ZM133 84C134 98 130 108 124 112C121 104 124 94 126 84Z",
      "#ebe5da",
    ),
    front: bald("#ebe5da"),
    over:
      lit("M62 68C56 34 80 26 102 27C128 28 144 40 138 68C122 58 78 58 62 68Z", "#2b2740") +
      lit("M62 60Q100 46 138 60V69Q100 56 62 69Z", "#453f63"),
    thing: (() => {
      // Corner i of 17 on a circle of radius 27 around (154, 154). Sine for x and minus cosine for
      // y put corner 0 at the top, "154.0 127.0", and count clockwise: corner 1 is "163.8 128.8".
      // One decimal keeps the path short.
      const corner = (i: number) =>
        `${(154 + 27 * Math.sin((i * 2 * Math.PI) / 17)).toFixed(1)} ${(154 - 27 * Math.cos((i * 2 * Math.PI) / 17)).toFixed(1)}`;
      // The line joins every seventh corner: 0, 7, 14, 4, 11, 1 and so on, until Z closes it back
      // to 0. As 7 and 17 have no common factor, it visits each corner once and forms a single
      // star; a step of 1 would give the plain outline. The dark disc of radius 30 leaves 3 units
      // around the points.
      return (
        plain(disc(154, 154, 30), "#23304f", 0.85) +
        pen(`M${Array.from({ length: 17 }, (_, i) => corner((i * 7) % 17)).join("L")}Z`, 1.6, GOLD)
      );
    })(),
  },
  // Évariste Galois: the letter of the last night
  {
    ground: "#d98f7f",
    skin: "#fdd9bd",
    hair: "#2f2220",
    clothes: cravat("#33456b", "#8c2f3f"),
    front:
      cap("#2f2220") +
      lit("M72 56C66 46 78 34 88 38C92 28 110 28 114 36C126 32 136 44 130 54C118 64 84 64 72 56Z", "#2f2220"),
    thing:
      card(pen("M136 142H168M136 151H164M136 160H168M136 169H152", 2.6, "#6b5a6e")) +
      `<g transform="rotate(28 168 140)">${lit("M164 108C178 118 178 142 168 160C158 142 156 120 164 108Z", "#dfe8ff", 150)}${pen("M167 116V174", 2, "#7b88b0")}</g>`,
  },
];

/**
 * The null holds a place: it keeps the later sitters at their positions. The sheets of the first
 * object are one outline repeated 17 units higher each time, painted from the lowest up, so the
 * gold one lies on top. On the card of ones and zeros, row r shows the number r + 3 in three bits,
 * with the highest bit on the left because the shift is 2 - b: the rows read 011, 100, 101 and
 * 110. A one is a filled bar and a zero a ring.
 */
const B: (Sitter | null)[] = [
  // Bernhard Riemann: a surface of several sheets
  {
    ground: "#93b4d4",
    skin: "#f8cfae",
    hair: "#46302a",
    clothes: suit("#39343f", "#39343f"),
    beard: fullBeard("#46302a", 6) + moustache("#46302a"),
    mouth: false,
    front: sidePart("#46302a"),
    over: roundGlasses("#8a6b3a"),
    thing: [0, 1, 2]
      .map((i) =>
        lit(
          `M124 ${174 - i * 17}C138 ${158 - i * 17} 146 ${184 - i * 17} 158 ${170 - i * 17}S178 ${164 - i * 17} 184 ${168 - i * 17}L174 ${182 - i * 17}C160 ${180 - i * 17} 150 ${196 - i * 17} 124 ${174 - i * 17}Z`,
          ["#5f7fd0", "#8fb0f0", GOLD][i]!,
          150,
        ),
      )
      .join(""),
  },
  // David Hilbert: the key to a hotel that always has room
  {
    ground: "#b9c78e",
    skin: "#f8cba6",
    hair: "#a89d90",
    clothes: suit("#5b5346", "#2f3b52"),
    beard: moustache("#a89d90") + goatee("#a89d90", 12),
    mouth: false,
    front: bald("#a89d90"),
    over:
      roundGlasses("#3b342c") +
      lit("M40 63C62 52 138 52 160 63C138 76 62 76 40 63Z", "#fff3dc") +
      lit("M68 60C66 26 134 26 132 60Q100 48 68 60Z", "#fff3dc") +
      lit("M68 52Q100 40 132 52V61Q100 49 68 61Z", "#3b342c"),
    thing:
      lit(disc(146, 136, 13), GOLD, 150) +
      plain(disc(146, 136, 6), "#7a5a24") +
      pen("M151 147L168 180M160 166l9 -5M165 176l8 -4", 6, "#f0b24c"),
  },
  // Alan Turing: a tape of cells
  {
    ground: "#9db7a5",
    skin: "#fcd5b8",
    hair: "#3b2a26",
    clothes: suit("#5a4a42", "#8c2f3f"),
    front: sidePart("#3b2a26"),
    thing: `<g transform="rotate(-12 150 160)">${lit("M112 146H190V174H112Z", WHITE, 150)}${pen("M131 146V174M151 146V174M171 146V174", 2.4)}${plain("M116 151H127V169H116ZM155 151H167V169H155Z", INK)}${plain("M141 144L133 132H149Z", "#e0574f")}${pen("M131 146H151V174H131Z", 3.4, "#e0574f")}</g>`,
  },
  // Thales: the pyramid that he measured by its shadow
  {
    ground: "#e8b877",
    skin: "#d99f70",
    hair: "#5a3b29",
    clothes: toga("#fbeedb", "#7a5aa6"),
    beard: fullBeard("#5a3b29", 10) + moustache("#5a3b29"),
    mouth: false,
    front:
      cap("#5a3b29") +
      curls("#5a3b29", [
        ...bothSides([
          [76, 56, 7],
          [88, 48, 7],
        ]),
        [100, 46, 7],
      ]),
    thing:
      plain("M150 178L196 186H128Z", "#5a3b29", 0.45) +
      lit("M150 128L178 180H122Z", "#ffd98a", 150) +
      plain(disc(181, 124, 8), "#ff9d5c"),
  },
  // Pythagoras: the right angle
  {
    ground: "#a7c8d8",
    skin: "#dfa87c",
    hair: "#d8d0c4",
    clothes: toga("#f2e6d2", "#c99a3d"),
    beard: fullBeard("#d8d0c4", 26) + moustache("#d8d0c4"),
    mouth: false,
    front: cap("#d8d0c4"),
    over:
      lit("M62 68C58 32 142 32 138 68C128 56 72 56 62 68Z", WHITE) +
      pen("M66 58Q100 42 134 58M72 49Q100 36 130 50", 3, "#d3c3a6"),
    thing:
      lit("M130 132V180H182Z", "#e0574f", 150) +
      plain("M140 156V170H156Z", "#fff0dc") +
      pen("M130 172h8v8", 2.4, WHITE),
  },
  null,
  // Galileo: the telescope
  {
    ground: "#8a93c7",
    skin: "#f3c8a2",
    hair: "#c9beb0",
    clothes:
      lit(SHOULDERS, "#3f2f3a") + lit("M84 138L62 150Q82 166 100 156Q118 166 138 150L116 138Q100 150 84 138Z", WHITE),
    beard: fullBeard("#c9beb0", 18) + moustache("#c9beb0"),
    mouth: false,
    front: cap("#c9beb0"),
    thing:
      `<g transform="rotate(-38 152 156)">${lit("M110 150H140V164H110Z", "#7a4a2a", 150)}${lit("M136 146H168V168H136Z", "#a8693c", 150)}${lit("M166 142H192V172H166Z", "#c98a3d", 150)}${plain("M188 142H194V172H188Z", "#cfe8ff")}</g>` +
      plain("M184 92l3 8 8 3 -8 3 -3 8 -3 -8 -8 -3 8 -3Z", GOLD),
  },
  // Henri Poincaré: a loop drawn tight on a ball
  {
    ground: "#b6a0c9",
    skin: "#f9cda9",
    hair: "#5f4a3c",
    clothes: suit("#33303d", "#33303d"),
    beard: fullBeard("#5f4a3c", 10) + moustache("#5f4a3c"),
    mouth: false,
    front: sidePart("#5f4a3c"),
    over: pen(
      `${disc(86, 89, 9.5, 8)}${disc(114, 89, 9.5, 8)}M95.5 88Q100 85 104.5 88M123 94C134 104 134 128 124 146`,
      2.2,
      "#c98a3d",
    ),
    thing:
      lit(disc(154, 156, 27), "#7fb8e8", 150) +
      pen("M134 146Q154 160 177 145", 3.6, WHITE) +
      pen("M177 145C186 134 178 126 170 130", 3.6, WHITE),
  },
  // Johannes Kepler: the ellipse and its sun
  {
    ground: "#d8a08f",
    skin: "#f6caa4",
    hair: "#4a332a",
    clothes:
      lit(SHOULDERS, "#33405f") +
      lit(
        "M70 142C60 146 58 158 68 162C76 170 88 166 94 170C98 174 106 174 110 168C118 170 128 168 132 162C142 158 140 146 130 142Q100 158 70 142Z",
        WHITE,
      ) +
      pen("M74 150Q100 166 126 150", 2.4, "#cdbfae"),
    beard: moustache("#4a332a") + goatee("#4a332a", 14),
    mouth: false,
    front: cap("#4a332a"),
    thing: `<g transform="rotate(-20 152 156)">${plain(disc(152, 156, 33, 22), "#23304f", 0.85)}${pen(disc(152, 156, 28, 17), 3, WHITE)}${plain(disc(170, 156, 6.5), GOLD)}${plain(disc(126, 150, 5), "#8fc7ff")}</g>`,
  },
  // Gottfried Wilhelm Leibniz: his numbers of ones and zeros
  {
    ground: "#d7b46c",
    skin: "#f9cfab",
    hair: "#2b2226",
    back: curls(
      "#2b2226",
      bothSides([
        [60, 66, 16],
        [52, 88, 17],
        [49, 110, 17],
        [52, 132, 16],
        [60, 152, 15],
        [76, 44, 15],
      ]),
    ),
    clothes: cravat("#7c3b52", "#d9a55b"),
    front: curls("#2b2226", [
      ...bothSides([
        [70, 58, 12],
        [62, 78, 11],
        [60, 98, 11],
        [62, 118, 10],
        [84, 45, 13],
      ]),
      [100, 41, 13],
    ]),
    thing: card(
      [0, 1, 2, 3]
        .flatMap((r) =>
          [0, 1, 2].map((b) =>
            ((r + 3) >> (2 - b)) & 1
              ? plain(`M${139 + b * 12} ${136 + r * 11}v8h3.6v-8Z`, INK)
              : pen(disc(141 + b * 12, 140 + r * 11, 3, 3.6), 2.2, "#c2456b"),
          ),
        )
        .join(""),
    ),
  },
  // Pierre de Fermat: the margin that was too small
  {
    ground: "#9ec2b4",
    skin: "#f7cda8",
    hair: "#6d5140",
    back:
      longBack("#6d5140", 142) +
      curls(
        "#6d5140",
        bothSides([
          [60, 104, 10],
          [57, 122, 11],
          [64, 138, 11],
        ]),
      ),
    clothes: lit(SHOULDERS, "#9b2f35") + lit("M86 138L78 178H96L100 152L104 178H122L114 138Q100 148 86 138Z", WHITE),
    front: centrePart("#6d5140"),
    thing: `<g transform="rotate(-7 154 156)">${lit("M122 136Q138 128 154 138Q170 128 186 136V178Q170 170 154 180Q138 170 122 178Z", WHITE, 150)}${pen("M154 138V180M128 146Q138 142 147 146M128 154Q138 150 147 154M128 162Q138 158 147 162M161 146Q168 142 174 144M161 154Q168 150 174 152M161 162Q168 158 174 160", 2.2, "#7b6a7e")}${pen("M179 142V170", 3.6, "#e0574f")}</g>`,
  },
  // Srinivasa Ramanujan: the slate of his discoveries
  {
    ground: "#e0a35c",
    skin: "#8f5a3a",
    hair: "#1f181c",
    clothes: suit("#6b6f7d", "#2f5f5a"),
    front: cap("#1f181c"),
    thing: `<g transform="rotate(-7 154 156)">${lit("M124 130H184V182H124Z", "#b87a45", 150)}${plain("M130 136H178V176H130Z", "#22353a")}${pen("M168 144H144L154 155L144 167H168", 4, WHITE)}</g>`,
  },
  // Al-Khwarizmi: the square that he completed
  {
    ground: "#86b8a4",
    skin: "#d39a6b",
    hair: "#2e2320",
    clothes:
      lit(SHOULDERS, "#2f5f8c") +
      lit("M82 140L92 200H108L118 140Q100 152 82 140Z", "#e9d3a0") +
      pen("M82 142L91 200M118 142L109 200", 4, GOLD),
    beard: fullBeard("#2e2320", 14) + moustache("#2e2320"),
    mouth: false,
    front: "",
    over:
      lit("M58 70C44 40 70 20 100 20S156 40 142 70C126 56 74 56 58 70Z", WHITE) +
      pen("M60 62C78 44 112 36 138 40M66 44C84 32 108 28 126 30M84 60C100 50 122 48 141 58", 3, "#d9c9ae") +
      lit("M92 30Q100 18 108 30L104 46H96Z", "#c7614b"),
    thing: card(
      plain("M134 138H156V160H134Z", "#3f8a7c") +
        plain("M158 138H170V160H158ZM134 162H156V174H134Z", GOLD) +
        pen("M158.5 162.5H169.5V173.5H158.5Z", 2, "#c2456b"),
      "#fff0cf",
    ),
  },
  // Isaac Newton: the apple
  {
    ground: "#b3c884",
    skin: "#fad0ae",
    hair: "#d9cfc0",
    back: curls(
      "#d9cfc0",
      bothSides([
        [60, 70, 13],
        [54, 90, 14],
        [52, 112, 14],
        [56, 133, 13],
        [66, 150, 11],
      ]),
    ),
    clothes: cravat("#6b3a2f", "#4d4a5e"),
    front:
      centrePart("#d9cfc0") +
      curls(
        "#d9cfc0",
        bothSides([
          [64, 98, 8],
          [63, 114, 8],
        ]),
      ),
    thing:
      lit(
        "M152 142C142 132 126 138 126 156C126 174 140 188 152 182C164 188 178 174 178 156C178 138 162 132 152 142Z",
        "#e0483f",
        150,
      ) +
      pen("M152 142Q152 130 158 124", 4, "#6b4630") +
      plain("M158 132C164 120 176 120 182 124C178 134 168 138 158 132Z", "#5aa65a") +
      plain(disc(137, 152, 4, 7), "#fff", 0.4),
  },
];

/**
 * The portraits are built once, when the module loads. Positions match the lists above, and the
 * null in B becomes an empty text instead of being dropped, so index 5 is an empty cell and the
 * sitter after it stays at index 6.
 */
export const SCHOLAR_CELLS = {
  "scholars-a": A.map(portrait),
  "scholars-b": B.map((sitter) => (sitter ? portrait(sitter) : "")),
};
