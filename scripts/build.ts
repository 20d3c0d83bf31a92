// Builds everything that runs into dist/: the page, the room server, the desktop process.
import { createHash } from "node:crypto";
import { cpSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { type BuildOptions, build } from "esbuild";
import { writeMusic } from "./music/music.ts";
import { writePictures } from "./pictures/pictures.ts";
import { tablesApart } from "./tables-apart.ts";

/** Classic scripts: the desktop window opens the page from `file:`, where module scripts fail. */
export const pageOptions: BuildOptions = {
  entryPoints: { "first-paint": "app/first-paint.ts", main: "app/main.ts", style: "app/style.css" },
  outdir: "dist/page",
  bundle: true,
  format: "iife",
  target: ["chrome100", "firefox100", "safari15"],
  external: ["assets/*"],
  plugins: [tablesApart],
  minify: true,
  // Browsers skim a function that nobody has called yet, but they read the expression of an arrow function whole.
  supported: { arrow: false },
  sourcemap: true,
  logLevel: "warning",
};

const nodeOptions: BuildOptions = {
  entryPoints: { server: "app/server/serve.ts", desktop: "desktop/main.ts" },
  outdir: "dist",
  bundle: true,
  platform: "node",
  format: "esm",
  target: "node20",
  outExtension: { ".js": ".mjs" },
  banner: { js: 'import { createRequire } from "node:module"; const require = createRequire(import.meta.url);' },
  sourcemap: true,
  logLevel: "warning",
};

/** What the desktop process puts into its window: the bridge of the page, and a background until the page is there. */
const windowOptions: BuildOptions = {
  entryPoints: ["desktop/page/bridge.ts", "desktop/page/browser-keys.ts"],
  outdir: "dist/window",
  bundle: true,
  format: "iife",
  target: "chrome120",
  logLevel: "warning",
};

export async function copyPage(): Promise<void> {
  mkdirSync("dist/page", { recursive: true });
  cpSync("app/index.html", "dist/page/index.html");
  cpSync("THIRD-PARTY.md", "dist/page/third-party.txt");
  await Promise.all([writePictures("dist/page/assets"), writeMusic("dist/page/assets")]);
}

/** With its content in its address a script or style sheet may be kept for good: browsers need not ask for a new one. */
function addVersions(): void {
  const html = readFileSync("dist/page/index.html", "utf8").replace(
    /(?<=(?:src|href)=")[\w-]+\.(?:js|css)/g,
    (file) => {
      const content = readFileSync(`dist/page/${file}`);
      return `${file}?v=${createHash("sha256").update(content).digest("hex").slice(0, 10)}`;
    },
  );
  writeFileSync("dist/page/index.html", html);
}

export async function buildAll(): Promise<void> {
  rmSync("dist/page/main.js", { force: true });
  await Promise.all([copyPage(), build(pageOptions), build(nodeOptions), build(windowOptions)]);
  addVersions();
  cpSync("desktop/page/loading.html", "dist/window/loading.html");
}

if (process.argv[1]?.endsWith("build.ts")) {
  const start = performance.now();
  await buildAll();
  console.log(`Built dist/ in ${((performance.now() - start) / 1000).toFixed(1)} s.`);
}
