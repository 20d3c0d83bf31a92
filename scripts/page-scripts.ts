// Creates the scripts of the page. The first screen needs `main` and `tables`, which contains texts and drawings and is parsed
// on another thread. Everything that the code loads with `import("…")` becomes a separate script. A file used by several
// scripts is only in the first of them, where the others find it. esbuild splits the code into modules, and this file converts
// them to classic scripts, because modules do not work in the desktop window.
import { createHash } from "node:crypto";
import { readdirSync, readFileSync } from "node:fs";
import { basename, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { type BuildOptions, build, type Plugin } from "esbuild";
import { offeredScreens } from "./offered-names.ts";
import type { PageScript } from "./script-loader.ts";
import { borrowedBy, lentBy, type Modules, planScripts, type Script } from "./script-plan.ts";

const MAIN = "app/main.ts";
const LOADER = fileURLToPath(new URL("./script-loader.ts", import.meta.url));
const TABLE = /-(rows|drawings)\.ts$/;

/**
 * With a single character beyond ASCII, browsers store the whole script with two bytes per character. The escapes have the same
 * meaning everywhere in code, including regular expressions.
 */
const inAscii = (source: string) =>
  source.replace(/[\u0080-\uffff]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, "0")}`);

const asciiSources: Plugin = {
  name: "ASCII sources",
  setup: ({ onLoad }) =>
    onLoad({ filter: /\.ts$/ }, ({ path }) => ({ contents: inAscii(readFileSync(path, "utf8")), loader: "ts" })),
};

/** An entry that imports every table, so that the tables are separated from the code. */
const tablesOf = (root: string): Plugin => ({
  name: "tables",
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /^tables$/ }, () => ({ path: "tables", namespace: "tables" }));
    onLoad({ filter: /.*/, namespace: "tables" }, () => {
      // The server's tables contain no texts of the page.
      const files = readdirSync(join(root, "app"), { recursive: true, encoding: "utf8" }).filter(
        (file) => TABLE.test(file) && !/^server[\\/]/.test(file),
      );
      const imports = files.sort().map((file) => `import "./${join("app", file).replaceAll("\\", "/")}";`);
      return { contents: imports.join("\n"), resolveDir: resolve(root) };
    });
  },
});

/** Gives exports with any name, even `default`, valid names for a script. */
const renamed = (names: readonly string[], prefix: string, between: string) =>
  names.map((name, i) => `${name}${between}${prefix}${i}`).join(", ");

/** A script first gets the modules of others; if one is missing, it does not run. At its end it provides its own. */
function contentsOf(script: Script, scripts: readonly Script[], all: Modules): string {
  const load = (module: string) => `import "./${basename(module)}";`;
  const lend = (module: string, i: number) => {
    const { exports } = all[module]!;
    return `import { ${renamed(exports, `it${i}_`, " as ")} } from "./${basename(module)}";
tallyfoxModules["${basename(module)}"] = () => ({ ${renamed(exports, `it${i}_`, ": ")} });`;
  };
  return [
    script.name === "tables" ? "globalThis.tallyfoxModules = {};" : "",
    script.name === "main" ? `import ${JSON.stringify(LOADER)};` : "",
    ...borrowedBy(script, all).map(load),
    script.entry ? load(script.entry) : "",
    ...lentBy(script, scripts, all).map(lend),
  ].join("\n");
}

/** Resolves the imports of a script: either the module itself, or the exports provided by the script that contains it. */
function modulesFor(script: Script, scripts: readonly Script[], all: Modules, texts: Map<string, string>): Plugin {
  const scriptOf = new Map(scripts.map(({ entry, name }) => [entry && basename(entry), name]));
  const own = (module: string) =>
    texts
      .get(module)!
      .replace(/\bimport\("\.\/([^"]+)"\)/g, (call, file) =>
        scriptOf.has(file) ? `tallyfoxImport("${scriptOf.get(file)}")` : call,
      );
  const borrowed = (module: string) => {
    const { exports } = all[module]!;
    const names = exports.map((name, i) => `it${i} as ${name}`);
    return `const { ${renamed(exports, "it", ": ")} } = tallyfoxModules["${basename(module)}"]();
export { ${names.join(", ")} };`;
  };
  const byFile = new Map(Object.keys(all).map((module) => [basename(module), module]));
  return {
    name: "modules",
    setup({ onResolve, onLoad }) {
      onResolve({ filter: /^\.\/[^/]+\.js$/ }, ({ path }) => ({ path: basename(path), namespace: "module" }));
      onLoad({ filter: /.*/, namespace: "module" }, ({ path }) => {
        const module = byFile.get(path)!;
        return { contents: script.modules.includes(module) ? own(module) : borrowed(module) };
      });
    },
  };
}

/** The address of a script or style sheet contains a hash of its content, so that browsers can cache it for ever. */
export const versionOf = (content: Uint8Array) => createHash("sha256").update(content).digest("hex").slice(0, 10);

/** `root` is the folder that contains `app/main.ts`. */
export async function writePageScripts(options: BuildOptions, outdir: string, root = "."): Promise<void> {
  const shared: BuildOptions = { ...options, absWorkingDir: resolve(root) };
  const { metafile, outputFiles } = await build({
    ...shared,
    outdir,
    entryPoints: { main: MAIN, tables: "tables" },
    plugins: [tablesOf(root), asciiSources],
    format: "esm",
    splitting: true,
    minify: false,
    sourcemap: "inline",
    metafile: true,
    write: false,
  });
  const all = metafile.outputs;
  const byFile = new Map(outputFiles.map(({ path, text }) => [basename(path), text]));
  const texts = new Map(Object.keys(all).map((module) => [module, byFile.get(basename(module))!]));
  const areas = metafile.inputs[MAIN]!.imports.filter(({ kind }) => kind === "dynamic-import").map(({ path }) => path);
  const scripts = planScripts(all, MAIN, "tables:tables", areas);

  const write = async (script: Script, define: Record<string, string> = {}) => {
    const file = `${script.name}.js`;
    await build({
      ...shared,
      stdin: { contents: contentsOf(script, scripts, all), resolveDir: resolve(root) },
      outfile: join(outdir, file),
      define,
      plugins: [modulesFor(script, scripts, all, texts)],
    });
    return `${file}?v=${versionOf(readFileSync(join(root, outdir, file)))}`;
  };
  const [tables, main, ...later] = scripts as [Script, Script, ...Script[]];
  const [, ...written] = await Promise.all([
    write(tables),
    ...later.map(async (script): Promise<[string, PageScript]> => {
      const { name, entry, needs } = script;
      return [name, { file: await write(script), module: basename(entry!), needs }];
    }),
  ]);
  const screens = later
    .slice(0, areas.length)
    .flatMap(({ modules }) => modules.flatMap((module) => Object.keys(all[module]!.inputs)))
    .filter((file) => file.startsWith("app/"))
    .flatMap((file) => offeredScreens(readFileSync(join(root, file), "utf8")));
  await write(main, {
    PAGE_SCRIPTS: JSON.stringify(Object.fromEntries(written)),
    LATER_SCREENS: JSON.stringify(screens),
  });
}
