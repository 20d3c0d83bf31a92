// Puts all pictures of a built folder on one sheet, to check them after a change:
//   npx tsx scripts/pictures/contact-sheet.ts avatars 120        → shots/pictures-avatars.png
import { mkdirSync, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { Resvg } from "@resvg/resvg-js";
import sharp from "sharp";

/**
 * The arguments are positional. The bound to is exclusive and applies after sorting, so from 10
 * and to 20 show the files with indexes 10 to 19.
 */
const [folder = ".", size = "160", from = "0", to = "999", ground = "#1c2943"] = process.argv.slice(2);
const root = join("dist/page/assets", folder);
const cell = Number(size);
const names = readdirSync(root)
  .filter((name) => /\.(png|webp|svg)$/.test(name))
  .sort()
  .slice(Number(from), Number(to));
/**
 * A column takes the cell plus 12 pixels: a size of 160 allows floor(1500 / 172) = 8 columns.
 * Cells wider than the limit still get one.
 */
const columns = Math.min(names.length, Math.max(1, Math.floor(1500 / (cell + 12))));
const rows = Math.ceil(names.length / columns);
const place = (i: number) => ({
  left: (i % columns) * (cell + 12) + 6,
  top: Math.floor(i / columns) * (cell + 28) + 6,
});

const tiles = await Promise.all(
  names.map(async (name, i) => {
    const file = readFileSync(join(root, name));
    // An SVG is drawn at the cell width straight away, so it isn't enlarged from a small bitmap.
    const image = name.endsWith(".svg")
      ? new Resvg(file.toString(), { fitTo: { mode: "width", value: cell } }).render().asPng()
      : file;
    // The padding of contain makes the tile exactly cell by cell, as place assumes.
    const input = await sharp(image).resize(cell, cell, { fit: "contain", background: "#00000000" }).png().toBuffer();
    return { input, ...place(i) };
  }),
);
const labels = names.map((name, i) => {
  const { left, top } = place(i);
  return `<text x="${left + cell / 2}" y="${top + cell + 14}" text-anchor="middle">${name.replace(/\.\w+$/, "")}</text>`;
});
const [width, height] = [columns * (cell + 12), rows * (cell + 28)];
const text = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" font-family="sans-serif" font-size="12" fill="#f6f1e7">${labels.join("")}</svg>`;
mkdirSync("shots", { recursive: true });
/**
 * A slash would point to a subfolder that mkdirSync didn't create, so a/b becomes a-b.
 */
const out = `shots/pictures-${folder.replace(/\W+/g, "-")}.png`;
await sharp({ create: { width, height, channels: 4, background: ground } })
  .composite([...tiles, { input: new Resvg(text).render().asPng() }])
  .png()
  .toFile(out);
console.log(out);
