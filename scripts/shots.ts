// Saves a picture of every screen in shots/, and contact sheets with all of them, to look at the effect of a change.
//   npm run shots                                     all screens, on a computer and a phone, in both themes
//   npm run shots -- home question --theme=light      the screens whose names begin with these words
//   npm run shots -- question --size=low              in the low windows that a browser's bars leave on small screens
//   npm run shots -- --lang=es --size=390x844         also --colorblind=deuteranopia --icons=teens --wallpaper=bg_forest
//                                                     --record=full --columns=3
import { mkdirSync } from "node:fs";
import { availableParallelism } from "node:os";
import { parseArgs } from "node:util";
import { type Browser, chromium } from "playwright-core";
import sharp from "sharp";
import type { RecordName } from "../tests/records.ts";
import { ensureBrowser } from "./browser.ts";
import { buildAll } from "./build.ts";
import { photographModels } from "./gallery/academy-models.ts";
import { buildGalleryPage, LOW_WINDOWS, type Look, openDevice, openScreen } from "./gallery/gallery-page.ts";
import type { Owner } from "./gallery/owner.ts";

const { positionals, values } = parseArgs({
  allowPositionals: true,
  options: {
    theme: { type: "string" },
    size: { type: "string", default: "1280x800,390x844" },
    lang: { type: "string" },
    colorblind: { type: "string" },
    icons: { type: "string" },
    wallpaper: { type: "string" },
    record: { type: "string" },
    columns: { type: "string" },
  },
});

const MODELS = "academy-models";
const SHEET = { width: 2000, height: 1500 };
const LABEL = 22;
const GAP = 8;
/** The maximum height of a picture on the contact sheet, measured in windows. */
const TALLEST = 4;

interface Shot {
  name: string;
  file: string;
}

async function photograph(browser: Browser, address: string, screens: (readonly [string, Owner])[], look: Look) {
  const folder = `shots/${look.theme}-${look.width}`;
  mkdirSync(folder, { recursive: true });
  const shots: Shot[] = [];
  const waiting = [...screens];
  // Pages of one browser context share their storage, so each player needs another context.
  const work = async () => {
    // Without animations, which the picture would show in the middle.
    const context = await openDevice(browser, { ...look, still: true });
    for (let screen = waiting.shift(); screen; screen = waiting.shift()) {
      const file = `${folder}/${screen[0]}.png`;
      try {
        const page = await openScreen(context, address, screen, look);
        const clip = { x: 0, y: 0, width: look.width!, height: TALLEST * look.height! };
        await page.screenshot({ path: file, fullPage: true, clip, animations: "disabled" });
        await page.close();
        shots.push({ name: screen[0], file });
      } catch (error) {
        console.error(`✗ ${screen[0]}: ${error instanceof Error ? error.message.split("\n")[0] : error}`);
        process.exitCode = 1;
      }
    }
    await context.close();
  };
  await Promise.all(Array.from({ length: Math.max(1, Math.floor(availableParallelism() / 2)) }, work));
  const order = screens.map(([name]) => name);
  shots.sort((a, b) => order.indexOf(a.name) - order.indexOf(b.name));
  await contactSheets(shots, look, folder);
}

/** Long pages are cut off below the window, whose end is marked by a red line. The complete page is in its own file. */
async function contactSheets(shots: readonly Shot[], { width = 1280, height = 800 }: Look, folder: string) {
  const columns = Number(values.columns) || (width < 600 ? 9 : 4);
  const cell = Math.min(Math.floor(SHEET.width / columns), width) - GAP;
  const fold = Math.round((cell * height) / width);
  const tallest = Math.round(fold * 1.25);
  const row = tallest + LABEL + GAP;
  const foldLine = await sharp({ create: { width: cell, height: 2, channels: 3, background: "#ff0030" } })
    .png()
    .toBuffer();
  const perSheet = columns * Math.max(1, Math.round(SHEET.height / row));
  for (let from = 0; from < shots.length; from += perSheet) {
    const shown = shots.slice(from, from + perSheet);
    const tiles = await Promise.all(
      shown.map(async ({ name, file }, i) => {
        const left = (i % columns) * (cell + GAP);
        const top = Math.floor(i / columns) * row;
        const scaled = await sharp(file).resize({ width: cell }).toBuffer({ resolveWithObject: true });
        const cut = { left: 0, top: 0, width: cell, height: Math.min(scaled.info.height, tallest) };
        const label = `<svg width="${cell}" height="${LABEL}"><text x="2" y="16" font-family="sans-serif" font-size="14" fill="#fff">${name}</text></svg>`;
        const layers = [
          { input: Buffer.from(label), left, top },
          { input: await sharp(scaled.data).extract(cut).toBuffer(), left, top: top + LABEL },
        ];
        // Ignores small differences, which come from rounding.
        if (cut.height > fold + 2) layers.push({ input: foldLine, left, top: top + LABEL + fold });
        return layers;
      }),
    );
    const size = { width: columns * (cell + GAP), height: Math.ceil(shown.length / columns) * row };
    const out = `${folder}-${1 + from / perSheet}.png`;
    await sharp({ create: { ...size, channels: 3, background: "#4a4a4a" } })
      .composite(tiles.flat())
      .png()
      .toFile(out);
    console.log(`${out}  ${shown.map(({ name }) => name).join(" ")}`);
  }
}

const start = performance.now();
const executablePath = ensureBrowser();
await buildAll();
const address = await buildGalleryPage();
// The academy's rooms are drawn in 3D, here without a graphics card.
const args = ["--use-angle=swiftshader", "--enable-unsafe-swiftshader"];
// Shows scrollbars, which take up space on most school computers.
const browser = await chromium.launch({ executablePath, args, ignoreDefaultArgs: ["--hide-scrollbars"] });
const isWanted = (name: string) => !positionals.length || positionals.some((start) => name.startsWith(start));
try {
  if (isWanted(MODELS)) await photographModels(browser, `shots/${MODELS}.png`);
  const page = await browser.newPage();
  await page.goto(address);
  const all = await page.evaluate(() =>
    Object.entries(gallery.SCREENS).map(([name, [owner]]) => [name, owner] as const),
  );
  await page.close();
  const screens = all.filter(([name]) => isWanted(name));
  const sizes = values.size.split(",").flatMap((size) => {
    if (size === "low") return LOW_WINDOWS;
    const [width, height] = size.split("x").map(Number);
    return { width: width!, height: height! };
  });
  const looks = sizes.flatMap((size) =>
    (["dark", "light"] as const)
      .filter((theme) => !values.theme || values.theme === theme)
      .map((theme) => ({ theme, ...size })),
  );
  const { lang, colorblind, wallpaper, icons: iconPack } = values;
  const record = values.record as RecordName | undefined;
  for (const look of looks)
    await photograph(browser, address, screens, {
      ...look,
      ...(lang && { lang }),
      ...(colorblind && { colorblind }),
      ...(wallpaper && { wallpaper }),
      ...(iconPack && { iconPack }),
      ...(record && { record }),
    });
} finally {
  await browser.close();
}
console.log(`${((performance.now() - start) / 1000).toFixed(0)} s`);
