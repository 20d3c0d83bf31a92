// Draws all pictures that the pages use into one folder.
import { copyFileSync, mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { Resvg } from "@resvg/resvg-js";
import sharp from "sharp";
import { ACTIVITY_ICON_NAMES, smallSheet } from "../../app/core/look/game-icons.ts";
import { html } from "../../app/core/screen/markup.ts";
import { DIAGRAM_LABELS, type DiagramKey } from "../../app/game/cards/card-pictures.ts";
import { catalogueTranslations } from "../../app/texts/card-catalogue.ts";
import { COUNTER_CELLS } from "./academy-counter.ts";
import { CREATION_CELLS } from "./academy-creations.ts";
import { FURNITURE_CELLS } from "./academy-furniture.ts";
import { ACADEMY_CELLS, VISITOR_CELLS } from "./academy-items.ts";
import { PUPIL_CELLS } from "./academy-pupils.ts";
import { BOSSES } from "./bosses.ts";
import { chest } from "./chests.ts";
import { diagram } from "./diagrams/index.ts";
import { atlas } from "./flat.ts";
import { fluent, PACKS, type Pack } from "./fluent.ts";
import { FORGE_CELLS } from "./forge-items.ts";
import { regions, workshop } from "./forge-scenes.ts";
import { hero } from "./hero.ts";
import { INSTRUMENT_CELLS } from "./instruments.ts";
import { mark } from "./mark.ts";
import { FACES, mascot } from "./mascots.ts";
import { SCHOLAR_CELLS } from "./scholars.ts";
import { ACTIVITY_ICONS, AVATARS, avatarFrame, GAME_ICONS, REWARDS } from "./subjects.ts";

/** The drawings contain no text, and loading the system's fonts would take most of the time. */
const png = (svg: string, width: number) =>
  new Resvg(svg, { fitTo: { mode: "width", value: width }, font: { loadSystemFonts: false } }).render().asPng();
/**
 * Only the viewBox is set. The size in pixels comes from the width given to png, and the height
 * follows the proportions.
 */
const svg = (width: number, height: number, inner: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${inner}</svg>`;

/** Each drawing is converted to pixels separately, so that its shadows stay inside its cell. */
function placed(name: string, pack: Pack, x: number, y: number, size: number): string {
  // Drawn at 224 / 32 = 7 pixels per unit. The pack sheets have 960 / 180, about 5.3, so there the
  // picture is scaled down.
  const pixels = png(svg(32, 32, fluent(name, pack)), 224).toString("base64");
  return `<image x="${x}" y="${y}" width="${size}" height="${size}" href="data:image/png;base64,${pixels}"/>`;
}

/**
 * Cells are 36 units wide with a margin of 2 around the picture. In 5 columns, cell 7 falls into
 * column 2 and row 1, so x = 74 and y = 38.
 */
function sheet(columns: number, cells: (readonly [name: string, pack: Pack])[]): string {
  const drawn = cells.map(([name, pack], i) =>
    placed(name, pack, (i % columns) * 36 + 2, Math.floor(i / columns) * 36 + 2, 32),
  );
  return svg(columns * 36, Math.ceil(cells.length / columns) * 36, drawn.join(""));
}

/** With a palette, the large gradient of the sky would show visible steps. */
const SKY = "hero-classroom.png";

/** Sheets with icons of 192 pixels. They are shown with at most `SMALL` pixels, unless the text is enlarged. */
const ICONS = /^icons\/packs\/|menu-icons/;
const SMALL = 80;

/** The path of each bitmap with its drawing and width in pixels. */
function* bitmaps(): Generator<[path: string, drawing: string, width: number]> {
  // The place of a picture follows the order of GAME_ICONS, the same in each pack. Five columns in
  // 960 pixels give the 192 per icon that the smaller copies count on.
  for (const pack of PACKS)
    yield [
      `icons/packs/${pack}.png`,
      sheet(
        5,
        Object.values(GAME_ICONS).map((name) => [name, pack]),
      ),
      960,
    ];
  // Packs form the outer loop. With as many columns as names, each row of the sheet is one pack.
  const inEachPack = (...names: string[]) => PACKS.flatMap((pack) => names.map((name) => [name, pack] as const));
  const activities = ACTIVITY_ICON_NAMES.map((name) => ACTIVITY_ICONS[name]);
  yield ["icons/packs/activities.png", sheet(activities.length, inEachPack(...activities)), 192 * activities.length];
  yield ["forge/menu-icons.png", sheet(1, inEachPack("hammer-and-pick")), 192];
  yield ["academy/menu-icons.png", sheet(1, inEachPack("classical-building")), 192];

  for (const [id, name] of Object.entries(AVATARS)) {
    const { ground, place } = avatarFrame(id);
    yield [`avatars/${id}.png`, svg(40, 40, ground + placed(name, "kids", ...place)), 192];
  }
  for (const tier of ["bronze", "silver", "gold"] as const) {
    yield [`chests/chest-${tier}.png`, chest(tier, true), 480];
    yield [`chests/chest-${tier}-closed.png`, chest(tier, false), 480];
  }
  for (const [id, name] of Object.entries(REWARDS))
    yield [`rewards/${id}.png`, svg(32, 32, placed(name, "kids", 0, 0, 32)), 224];

  // In this loop, sheet is a key of the table and hides the function of the same name.
  for (const [sheet, cells] of Object.entries({ ...SCHOLAR_CELLS, instruments: INSTRUMENT_CELLS }))
    yield [`cards/collection/${sheet}.png`, atlas(cells), 1280];

  // atlas makes its picture 800 units high whatever the number of cells, so three columns measure
  // 600 × 800 and come out as 768 × 1024 pixels, 256 per cell.
  yield ["forge/items.png", atlas(FORGE_CELLS, 3), 768];
  yield ["forge/workshop.png", workshop(), 1080];
  yield ["forge/zones.png", regions(), 1440];

  yield ["academy/items.png", atlas(ACADEMY_CELLS, 3), 720];
  yield ["academy/furniture.png", atlas(FURNITURE_CELLS, 5), 1600];
  yield ["academy/visitors.png", atlas([...VISITOR_CELLS, ...PUPIL_CELLS]), 960];
  yield ["academy/creations.png", atlas(CREATION_CELLS), 1200];
  yield ["academy/counter.png", atlas(COUNTER_CELLS, 3), 900];

  for (const [id, drawing] of Object.entries(BOSSES)) yield [`bosses/${id}.webp`, svg(200, 200, drawing), 400];
  yield ["bosses/dragon.webp", svg(40, 40, placed("dragon-face", "kids", 4, 4, 32)), 400];

  yield ["icon.png", mark(), 512];
  yield ["brand/tallyfox-mark.png", mark(), 172];
  yield [SKY, hero(), 1200];
  yield ["mascotte-fille.webp", mascot("lea", "idle"), 400];
  yield ["mascotte-garcon.webp", mascot("max", "idle"), 400];
  for (const who of ["lea", "max"] as const)
    for (const face of FACES) yield [`mascots/${who}-${face}.png`, mascot(who, face), 396];
}

/**
 * Draws the bitmaps one by one, as rasterising is synchronous, but only starts their encoding and
 * collects the promises. The diagrams and fonts are then written with blocking calls.
 */
export async function drawPictures(folder: string): Promise<void> {
  // Creates the parent folders first, since neither sharp nor writeFileSync does so.
  const file = (path: string) => {
    const whole = join(folder, path);
    mkdirSync(dirname(whole), { recursive: true });
    return whole;
  };
  const waiting: Promise<unknown>[] = [];
  for (const [path, drawing, width] of bitmaps()) {
    const image = sharp(png(drawing, width));
    const packed = path.endsWith(".webp")
      ? image.webp({ nearLossless: true, quality: 60 })
      : image.png({ palette: path !== SKY, quality: 95 });
    waiting.push(packed.toFile(file(path)));
    // Settings change the sharp object itself, so the small copy needs a clone for its own size
    // and format. A sheet of 960 pixels becomes 960 / 192 × 80 = 400 wide.
    if (ICONS.test(path))
      waiting.push(
        image
          .clone()
          .resize((width / 192) * SMALL)
          .webp({ quality: 90 })
          .toFile(file(smallSheet(path))),
      );
  }
  // The drawing is the same in every language, only its description is translated.
  for (const key of Object.keys(DIAGRAM_LABELS) as DiagramKey[]) {
    const drawn = diagram(key);
    const french = DIAGRAM_LABELS[key];
    // The position in this list picks the folder, so the translations must come in the order en,
    // es, zh. The replacement touches only the first closing bracket, the end of the opening tag,
    // which makes the title the first element inside the drawing.
    for (const [i, label] of [french, ...catalogueTranslations(french)!].entries())
      writeFileSync(
        file(`cards/collection/diagrams/${["", "en/", "es/", "zh/"][i]}${key}.svg`),
        drawn.replace(">", html`><title>${label}</title>`.markup),
      );
  }
  for (const font of ["lexend", "jetbrains-mono"]) {
    // This name hides the parameter only inside the loop; file still joins onto the target folder.
    // The source path is relative, so the program must run from the folder that holds
    // node_modules.
    const folder = `node_modules/@fontsource-variable/${font}`;
    copyFileSync(`${folder}/files/${font}-latin-wght-normal.woff2`, file(`fonts/${font}.woff2`));
    copyFileSync(`${folder}/LICENSE`, file(`fonts/${font}-licence.txt`));
  }
  // Without this wait, the function could end before all bitmaps are on disk. One failed encoding
  // rejects the whole call.
  await Promise.all(waiting);
}
