/*
 * Describes the "pictures" job to writeRendered: its source paths, its packages and the callback
 * that draws.
 */
import { writeRendered } from "../rendered.ts";

/** Writes all pictures and fonts that the pages use into `folder`. */
export const writePictures = (folder: string): Promise<void> =>
  writeRendered(folder, {
    name: "pictures",
    sources: [
      "scripts/pictures",
      "app/core/look/game-icons.ts",
      "app/game/cards/card-pictures.ts",
      "app/texts/card-catalogue-rows.ts",
    ],
    packages: [
      "@fontsource-variable/jetbrains-mono",
      "@fontsource-variable/lexend",
      "@iconify-json/fluent-emoji",
      "@iconify-json/fluent-emoji-flat",
      "@iconify-json/fluent-emoji-high-contrast",
      "@resvg/resvg-js",
      "sharp",
    ],
    // The import runs inside the callback, so loading this module does not load the drawing code.
    render: async (aside) => (await import("./draw.ts")).drawPictures(aside),
  });
