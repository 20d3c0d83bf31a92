// The page at http://localhost:31846, rebuilt on every change; the browser then reloads it by itself.
import { writeFileSync } from "node:fs";
import { build, context } from "esbuild";
import { copyPage, firstPaintOptions, pageEntries, pageOptions } from "./build.ts";

const RELOAD = "new EventSource('/esbuild').addEventListener('change', () => location.reload());";

await copyPage();
// Everything in one script: a change in any file then changes it, and the browser hears of that.
writeFileSync("dist/page/tables.js", "");
await build(firstPaintOptions);
const page = await context({
  ...pageOptions,
  entryPoints: { ...pageEntries, main: "scripts/whole-page.ts" },
  minify: false,
  footer: { js: RELOAD },
});
await page.watch();
const { port } = await page.serve({ servedir: "dist/page", port: 31846 });
console.log(`Tallyfox for developers: http://localhost:${port}`);
