// Builds the page, the room server and the desktop process into dist/.
import { copyFileSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { type BuildOptions, build } from "esbuild";
import { describeSources, rememberBuild } from "./last-build.ts";
import { writeMusic } from "./music/music.ts";
import { OLDEST_BROWSERS, olderSheets } from "./old-browsers.ts";
import { versionOf, writePageScripts } from "./page-scripts.ts";
import { writePictures } from "./pictures/pictures.ts";

/** The entry points besides `app/main.ts`. */
export const pageEntries = {
  style: "app/style.css",
  "after-home": "app/after-home.css",
  "older-colors": "app/older-colors.ts",
  recuperer: "app/online/recovery-page/recuperer.ts",
};

/** Classic scripts, because the desktop window opens the page from a file, where browsers refuse module scripts. */
const scriptOptions: BuildOptions = {
  bundle: true,
  format: "iife",
  target: OLDEST_BROWSERS,
  external: ["assets/*"],
  minify: true,
  // Browsers parse a function quickly until it is called, but they parse an arrow function with an expression completely.
  supported: { arrow: false },
  sourcemap: true,
  logLevel: "warning",
};
export const pageOptions: BuildOptions = { ...scriptOptions, outdir: "dist/page" };

/** Tells users of older browsers that their browser is too old. So this script must run in any browser. */
export const firstPaintOptions: BuildOptions = {
  ...pageOptions,
  entryPoints: ["app/first-paint.ts"],
  target: "es2015",
  supported: { arrow: false, destructuring: false, "for-of": false, "template-literal": false },
};

const REQUIRE = 'import { createRequire } from "node:module"; const require = createRequire(import.meta.url);';
/** A server whose Node.js does not support `import.meta.dirname` would start but not find the page. */
const OLD_NODE = `if (!import.meta.dirname) {
  console.error("Tallyfox needs Node.js 20.19 or later; this is " + process.version + ".");
  process.exit(1);
}`;

const nodeOptions: BuildOptions = {
  entryPoints: { server: "app/server/serve.ts", desktop: "desktop/main.ts" },
  outdir: "dist",
  bundle: true,
  platform: "node",
  format: "esm",
  target: "node20",
  outExtension: { ".js": ".mjs" },
  banner: { js: `${REQUIRE} ${OLD_NODE}` },
  sourcemap: true,
  logLevel: "warning",
};

/** The scripts that the desktop process adds to its page. */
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
  copyFileSync("app/index.html", "dist/page/index.html");
  copyFileSync("app/online/recovery-page/recuperer.html", "dist/page/recuperer.html");
  copyFileSync("THIRD-PARTY.md", "dist/page/third-party.txt");
  copyFileSync("node_modules/jsqr/LICENSE", "dist/page/jsqr-licence.txt");
  await Promise.all([writePictures("dist/page/assets"), writeMusic("dist/page/assets")]);
}

async function writeOlderSheets(): Promise<void> {
  for (const { name, css } of await olderSheets()) writeFileSync(`dist/page/${name}`, css);
}

function addVersions(): void {
  const html = readFileSync("dist/page/index.html", "utf8").replace(
    /(?<=(?:src|href|data-older)=")[\w-]+\.(?:js|css)/g,
    (file) => `${file}?v=${versionOf(readFileSync(`dist/page/${file}`))}`,
  );
  writeFileSync("dist/page/index.html", html);
  // The address in the QR code of a result.
  writeFileSync("dist/page/defi.html", html);
}

export async function buildAll(): Promise<void> {
  const sources = describeSources();
  rmSync("dist/page/main.js", { force: true });
  await Promise.all([
    copyPage(),
    build({ ...pageOptions, entryPoints: pageEntries }),
    build(firstPaintOptions),
    writeOlderSheets(),
    writePageScripts(scriptOptions, "dist/page"),
    build(nodeOptions),
    build(windowOptions),
  ]);
  addVersions();
  rememberBuild(sources);
}

if (process.argv[1]?.endsWith("build.ts")) {
  const start = performance.now();
  await buildAll();
  console.log(`Built dist/ in ${((performance.now() - start) / 1000).toFixed(1)} s.`);
}
