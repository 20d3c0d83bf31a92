// Serves the page at http://localhost:31846. It is rebuilt after every change, and the browser reloads it.
import { writeFileSync } from "node:fs";
import { build, context } from "esbuild";
import { copyPage, firstPaintOptions, pageEntries, pageOptions } from "./build.ts";

const RELOAD = "new EventSource('/esbuild').addEventListener('change', () => location.reload());";

await copyPage();
// All code is in one script, so that every change changes this script, which makes the browser reload.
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
