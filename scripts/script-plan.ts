// Decides which modules go into which script of the page.
import type { Metafile } from "esbuild";

/**
 * The modules of esbuild by file name. Each module contains code that is needed by exactly the same entries, so two scripts
 * always share whole modules.
 */
export type Modules = Metafile["outputs"];

export interface Script {
  name: string;
  modules: readonly string[];
  /** The module that runs the others. Missing for tables, which are only read. */
  entry?: string;
  /** The later scripts that contain imported modules, in the order in which they must run. */
  needs: readonly string[];
}

/** A module with all that it imports, directly or not. */
function reach(all: Modules, module: string, reached = new Set<string>()): Set<string> {
  if (reached.has(module)) return reached;
  reached.add(module);
  for (const { path, kind } of all[module]!.imports) if (kind === "import-statement") reach(all, path, reached);
  return reached;
}

/** "app/modes/after-home.ts" gives "modes", "node_modules/jsqr/dist/jsQR.js" gives "jsqr". */
const nameOf = (entryPoint: string) =>
  /.*node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(entryPoint)?.[1]?.replace("/", "-") ??
  entryPoint.replace(/^app\/|(\/after-home)?\.ts$/g, "").replaceAll("/", "-");

/**
 * Each module is put into the first script that needs it; other scripts that need it are loaded afterwards. The order is
 * `tables`, `main`, the later areas, and then the scripts that screens load when needed.
 */
export function planScripts(all: Modules, main: string, tables: string, areas: readonly string[]): Script[] {
  const entries = new Map<string, string>();
  for (const [module, { entryPoint }] of Object.entries(all)) if (entryPoint) entries.set(entryPoint, module);
  const atFirst = reach(all, entries.get(main)!);
  const atNeed = [...entries.keys()].filter((entry) => ![main, tables, ...areas].includes(entry)).sort();

  const homes = new Map<string, string>();
  const place = (name: string, modules: Iterable<string>): string[] => {
    const own = [...modules].filter((module) => !homes.has(module));
    for (const module of own) homes.set(module, name);
    return own;
  };
  const tableModules = [...reach(all, entries.get(tables)!)].filter((module) => atFirst.has(module));
  const scripts: Script[] = [
    { name: "tables", modules: place("tables", tableModules), needs: [] },
    { name: "main", modules: place("main", atFirst), entry: entries.get(main)!, needs: [] },
  ];
  for (const entryPoint of [...areas, ...atNeed]) {
    const name = nameOf(entryPoint);
    const entry = entries.get(entryPoint)!;
    const reached = reach(all, entry);
    const modules = place(name, reached);
    const holders = new Set([...reached].map((module) => homes.get(module)));
    const needs = scripts.slice(2).flatMap((earlier) => (holders.has(earlier.name) ? earlier.name : []));
    scripts.push({ name, modules, entry, needs });
  }
  return scripts;
}

/** The modules that a script imports from others. */
export const borrowedBy = ({ modules }: Script, all: Modules): string[] => [
  ...new Set(
    modules
      .flatMap((module) => all[module]!.imports)
      .filter(({ path, kind }) => kind === "import-statement" && !modules.includes(path))
      .map(({ path }) => path),
  ),
];

/** The modules of a script that others import. */
export const lentBy = (script: Script, scripts: readonly Script[], all: Modules): string[] =>
  script.modules.filter((module) =>
    scripts.some((other) =>
      other.modules
        .flatMap((user) => all[user]!.imports)
        .some(({ path, kind }) => path === module && (other !== script || kind === "dynamic-import")),
    ),
  );
