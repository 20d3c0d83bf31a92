// The scripts of the page. The first screen waits for `main` and, beside it, for `tables`: texts and drawings, which the
// browser reads on another thread. Whatever the code imports when it is needed, with `import("…")`, is a script of its
// own, and a file that several of them use exists once: in the first that has it, where the others find it.
// esbuild cuts the code into modules like that; here they become classic scripts, as modules fail in the desktop window.
import { createHash } from "node:crypto";
import { readdirSync, readFileSync } from "node:fs";
import { basename, join, relative } from "node:path";
import { type BuildOptions, build, type Metafile, type Plugin } from "esbuild";
import { offeredNames } from "./offered-names.ts";
import type { PageScript } from "./script-loader.ts";

const MAIN = "app/main.ts";
const TABLE = /-(rows|drawings)\.ts$/;

/**
 * One letter beyond ASCII, and a browser keeps the whole script with two bytes a letter. Regular expressions have such
 * letters too; everywhere in code this way of writing them means the same.
 */
const inAscii = (source: string) =>
  source.replace(/[\u0080-\uffff]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, "0")}`);

const asciiSources: Plugin = {
  name: "ASCII sources",
  setup: ({ onLoad }) =>
    onLoad({ filter: /\.ts$/ }, ({ path }) => ({ contents: inAscii(readFileSync(path, "utf8")), loader: "ts" })),
};

/** An entry that reaches every table, so that they are kept apart from the code. */
const allTables: Plugin = {
  name: "all tables",
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /^tables$/ }, () => ({ path: "tables", namespace: "tables" }));
    onLoad({ filter: /.*/, namespace: "tables" }, () => {
      const files = readdirSync("app", { recursive: true, encoding: "utf8" }).filter((file) => TABLE.test(file));
      const imports = files.sort().map((file) => `import "./${join("app", file).replaceAll("\\", "/")}";`);
      return { contents: imports.join("\n"), resolveDir: "." };
    });
  },
};

/** A part of the code that esbuild keeps in one piece: what exactly the same entries need. Named by its file. */
type Modules = Metafile["outputs"];

interface Script {
  name: string;
  modules: readonly string[];
  /** The module that runs the others. Tables only wait to be read. */
  entry?: string;
}

/** A module and all that it imports, directly or not. */
function reach(all: Modules, module: string, reached = new Set<string>()): Set<string> {
  if (reached.has(module)) return reached;
  reached.add(module);
  for (const { path, kind } of all[module]!.imports) if (kind === "import-statement") reach(all, path, reached);
  return reached;
}

/** "app/modes/after-home.ts" → "modes", "node_modules/jsqr/dist/jsQR.js" → "jsqr" */
const nameOf = (entryPoint: string) =>
  /.*node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(entryPoint)?.[1]?.replace("/", "-") ??
  entryPoint.replace(/^app\/|(\/after-home)?\.ts$/g, "").replaceAll("/", "-");

/** Each module goes to the first script that needs it; whatever else needs it loads after that one. */
function divide(modules: Modules, areas: readonly string[]): Script[] {
  const entries = new Map(Object.entries(modules).map(([module, { entryPoint }]) => [entryPoint, module]));
  const [main, tables] = [entries.get(MAIN)!, entries.get("tables:tables")!];
  const atFirst = reach(modules, main);
  const placed = new Set<string>([tables]);
  const script = (name: string, reached: Iterable<string>, entry?: string): Script => {
    const own = [...reached].filter((module) => !placed.has(module));
    for (const module of own) placed.add(module);
    return { name, modules: own, ...(entry && { entry }) };
  };
  const others = [...entries.keys()].filter((entry) => entry && entry !== MAIN && entry !== "tables:tables").sort();
  return [
    script(
      "tables",
      [...reach(modules, tables)].filter((module) => atFirst.has(module)),
    ),
    script("main", atFirst, main),
    ...[...new Set([...areas, ...(others as string[])])].map((entryPoint) => {
      const entry = entries.get(entryPoint)!;
      return script(nameOf(entryPoint), reach(modules, entry), entry);
    }),
  ];
}

/** Each script sees its own modules, and of the others what they lent. */
function sight(script: Script, scripts: readonly Script[], all: Modules, texts: ReadonlyMap<string, string>): Plugin {
  const own = (module: string) =>
    texts.get(module)!.replace(/\bimport\("\.\/([^"]+)"\)/g, (_, file: string) => {
      const { name } = scripts.find(({ entry }) => entry && basename(entry) === file)!;
      return `tallyfoxImport("${name}")`;
    });
  const borrowed = (module: string) => {
    const names = all[module]!.exports.map((name, i) => [name, `it${i}`]);
    return `const { ${names.map((pair) => pair.join(": "))} } = tallyfoxModules["${basename(module)}"]();
export { ${names.map(([name, it]) => `${it} as ${name}`)} };`;
  };
  return {
    name: "modules",
    setup({ onResolve, onLoad }) {
      onResolve({ filter: /^\.\/[^/]+\.js$/ }, ({ path }) => ({ path, namespace: "module" }));
      onLoad({ filter: /.*/, namespace: "module" }, ({ path }) => {
        const module = Object.keys(all).find((name) => basename(name) === basename(path))!;
        return { contents: script.modules.includes(module) ? own(module) : borrowed(module) };
      });
    },
  };
}

/** First come the modules of others: where one is missing, nothing of this script runs. Last it lends its own. */
function contentsOf({ name, modules, entry }: Script, all: Modules): string {
  const isLent = (module: string) =>
    Object.entries(all).some(([borrower, { imports }]) =>
      imports.some(({ path, kind }) => path === module && (kind === "dynamic-import" || !modules.includes(borrower))),
    );
  const load = (module: string) => `import "./${basename(module)}";`;
  const lend = (module: string, i: number) => {
    const names = all[module]!.exports.map((exported, k) => [exported, `it${i}_${k}`]);
    return `import { ${names.map((pair) => pair.join(" as "))} } from "./${basename(module)}";
tallyfoxModules["${basename(module)}"] = () => ({ ${names.map((pair) => pair.join(": "))} });`;
  };
  return [
    name === "tables" && "globalThis.tallyfoxModules = {};",
    name === "main" && 'import "./scripts/script-loader.ts";',
    ...(entry ? [...reach(all, entry)].filter((module) => !modules.includes(module)).map(load) : []),
    entry && load(entry),
    ...modules.filter(isLent).map(lend),
  ]
    .filter(Boolean)
    .join("\n");
}

/** What the home shows before it is there. */
function offeredLater(scripts: readonly Script[], all: Modules, areas: readonly string[]): string[] {
  const offered = ({ modules }: Script) =>
    modules.flatMap((module) =>
      Object.keys(all[module]!.inputs)
        .filter((file) => file.startsWith("app/"))
        .flatMap((file) => offeredNames(readFileSync(file, "utf8"))),
    );
  return scripts.filter(({ entry }) => entry && areas.includes(all[entry]!.entryPoint!)).flatMap(offered);
}

export async function writePageScripts({ outdir, ...options }: BuildOptions): Promise<void> {
  const { metafile, outputFiles } = await build({
    ...options,
    outdir: outdir!,
    entryPoints: { main: MAIN, tables: "tables" },
    plugins: [allTables, asciiSources],
    format: "esm",
    splitting: true,
    minify: false,
    sourcemap: "inline",
    metafile: true,
    write: false,
  });
  const all = metafile.outputs;
  const texts = new Map(outputFiles.map(({ path, text }) => [relative(".", path).replaceAll("\\", "/"), text]));
  const areas = metafile.inputs[MAIN]!.imports.filter(({ kind }) => kind === "dynamic-import").map(({ path }) => path);
  const scripts = divide(all, areas);

  const write = async (script: Script, define: Record<string, string> = {}) => {
    const outfile = `${outdir}/${script.name}.js`;
    const stdin = { contents: contentsOf(script, all), resolveDir: "." };
    await build({ ...options, stdin, outfile, define, plugins: [sight(script, scripts, all, texts)] });
    return `${script.name}.js?v=${versionOf(readFileSync(outfile))}`;
  };
  const [tables, main, ...later] = scripts as [Script, Script, ...Script[]];
  const laterScripts = await Promise.all(
    later.map(async (script): Promise<[string, PageScript]> => {
      const reached = reach(all, script.entry!);
      const needs = later.filter(({ name, modules }) => name !== script.name && modules.some((it) => reached.has(it)));
      const file = await write(script);
      return [script.name, { file, module: basename(script.entry!), needs: needs.map(({ name }) => name) }];
    }),
  );
  await write(tables);
  await write(main, {
    PAGE_SCRIPTS: JSON.stringify(Object.fromEntries(laterScripts)),
    OFFERED_LATER: JSON.stringify(offeredLater(later, all, areas)),
  });
}

/** With its content in its address a script or style sheet may be kept for good: browsers need not ask for a new one. */
export const versionOf = (content: Buffer) => createHash("sha256").update(content).digest("hex").slice(0, 10);
