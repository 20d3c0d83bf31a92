// Writes app/core/look/drawings.css, the drawings that the style sheets use: npx tsx scripts/pictures/style-sheet.ts
import { execFileSync } from "node:child_process";
import { writeFileSync } from "node:fs";
import { frame } from "./frames.ts";
import { hill } from "./hill.ts";

/**
 * Double quotes become single, because the address stands between double quotes. `%` is replaced
 * in the same pass as the others, so no code is encoded twice: `#` gives `%23`.
 */
const url = (svg: string) =>
  `url("data:image/svg+xml,${svg.replace(/"/g, "'").replace(/[%#<>]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`)}")`;

/**
 * The position sets the argument: `commune` gets frame(1) and `special` frame(5), so the order
 * matters.
 */
const frames = ["commune", "rare", "epique", "legendaire", "special"].map(
  (rarity, i) => `  --frame-${rarity}: ${url(frame(i + 1))};`,
);
const file = "app/core/look/drawings.css";
writeFileSync(
  file,
  `/* Written by scripts/pictures/style-sheet.ts: change the drawing there, not this file. */
:root {
  /* Engraved frames of the cards. The rarer the card, the finer the engraving. */
${frames.join("\n")}

  /* The hill of the home screen. Its sky is transparent, so that a wallpaper can be placed behind it. */
  --hill: ${url(hill("night"))};
}

:root[data-theme="light"] {
  --hill: ${url(hill("day"))};
}
`,
);
// Biome rewrites the file in place. The relative paths need the project root as working directory.
execFileSync(process.execPath, ["node_modules/@biomejs/biome/bin/biome", "check", "--write", file]);
