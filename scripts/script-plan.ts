// Which part of the code stands in which script of the page.
import type { Metafile } from "esbuild";

/**
 * esbuild's modules, by the file that each would be. One module is what exactly the same entries need, so a module that
 * two scripts use is all theirs.
 */
export type Modules = Metafile["outputs"];

export interface Script {
  name: string;
  modules: readonly string[];
  /** The module that runs the others. Tables only wait to be read. */
  entry?: string;
  /** The later scripts that hold what this one imports, in the order in which they run. */
  needs: readonly string[];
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

/**
 * Each module goes to the first script that needs it; whatever else needs it loads after that one. First `tables` and
 * `main`, then the later areas in their order, then what is imported when a screen needs it.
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

/** What a script imports from others. */
export const borrowedBy = ({ modules }: Script, all: Modules): string[] => [
  ...new Set(
    modules
      .flatMap((module) => all[module]!.imports)
      .filter(({ path, kind }) => kind === "import-statement" && !modules.includes(path))
      .map(({ path }) => path),
  ),
];

/** What others import from a script. */
export const lentBy = (script: Script, scripts: readonly Script[], all: Modules): string[] =>
  script.modules.filter((module) =>
    scripts.some((other) =>
      other.modules
        .flatMap((user) => all[user]!.imports)
        .some(({ path, kind }) => path === module && (other !== script || kind === "dynamic-import")),
    ),
  );
