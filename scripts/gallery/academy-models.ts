import { build } from "esbuild";
import type { Browser } from "playwright-core";

/** Saves an image of every 3D model of the academy from four sides. */
export async function photographModels(browser: Browser, file: string): Promise<void> {
  const { outputFiles } = await build({
    entryPoints: ["scripts/gallery/academy-models-page.ts"],
    bundle: true,
    format: "iife",
    write: false,
  });
  const page = await browser.newPage();
  await page.addScriptTag({ content: outputFiles[0]!.text });
  await page.locator("canvas").screenshot({ path: file });
  await page.close();
  console.log(file);
}
