// Checks the layers described in ARCHITECTURE.md: imports lead to the same or a lower area, and are never circular.
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname, join, relative, sep } from "node:path";

const AREAS = ["core", "rules", "texts", "game", "home", "modes", "online", "academy"];
const IMPORT =
  /(?:^|\n)\s*(?:import|export)\b[^;'"]*?from\s*["'](\.[^"']+)["']|(?:^|\n)\s*import\s*["'](\.[^"']+)["']/g;

export interface SourceFile {
  path: string;
  text: string;
}

const areaOf = (path: string) => {
  const [top, area] = path.split("/");
  return top === "app" && path.split("/").length > 2 ? area : top === "app" ? "page entry" : top;
};

/** The reason why a file of one area must not import from another; undefined if it may. */
function refusal(from: string, to: string): string | undefined {
  if (from === to || from === "page entry" || from === "scripts") return;
  const low = AREAS.indexOf(from);
  const high = AREAS.indexOf(to);
  if (low >= 0 && high > low)
    return `${from} is a lower area than ${to} and must not import from it. Use the table "page" of app/core/page.ts instead`;
  if (low >= 0 && high < 0) return `the page runs in a browser and must not import from ${to}`;
  if (from === "server" && high < 0) return `the room server also runs without ${to} and must not import from it`;
  return;
}

/** Whether `low` must not import from `high`. */
export const liesAbove = (high: string, low: string): boolean =>
  AREAS.indexOf(areaOf(high)!) > AREAS.indexOf(areaOf(low)!);

/** Resolves an import path relative to the importing file. */
export const fileNamed = (target: string, by: string) => join(dirname(by), target).split(sep).join("/");

export function importsOf({ path, text }: SourceFile): string[] {
  return [...text.matchAll(IMPORT)]
    .map((match) => fileNamed(match[1] ?? match[2]!, path))
    .filter((target) => target.endsWith(".ts"));
}

/** The entry files with all files that they import, directly or not. */
export function broughtBy(
  entries: readonly string[],
  imports: ReadonlyMap<string, readonly string[]>,
  brought = new Set<string>(),
): Set<string> {
  for (const path of entries)
    if (!brought.has(path)) {
      brought.add(path);
      broughtBy(imports.get(path) ?? [], imports, brought);
    }
  return brought;
}

/** Returns one message for every import that breaks the rules. */
export function checkLayers(files: SourceFile[]): string[] {
  const graph = new Map(files.map((file) => [file.path, importsOf(file)]));
  const faults: string[] = [];
  for (const [path, targets] of graph)
    for (const target of targets) {
      const why = refusal(areaOf(path)!, areaOf(target)!);
      if (why) faults.push(`${path} imports ${target}: ${why}.`);
    }

  const done = new Set<string>();
  const trail: string[] = [];
  const walk = (path: string) => {
    if (done.has(path)) return;
    const start = trail.indexOf(path);
    if (start >= 0) {
      faults.push(`Circular imports: ${[...trail.slice(start), path].join(" → ")}.`);
      return;
    }
    trail.push(path);
    for (const target of graph.get(path) ?? []) walk(target);
    trail.pop();
    done.add(path);
  };
  for (const path of graph.keys()) walk(path);
  return faults;
}

const NAMED = /["'`]((?:\.{1,2}|app)\/[^"'`\n]+\.ts)["'`]/g;
/** These files are only used by tests or by the compiler. */
const NOT_LOADED = /\.fixture\.ts$|\/testing\.ts$|\.d\.ts$/;

/** Finds files that no other one loads. Their game, table or routes would be missing in the program. */
export function findForgotten(files: readonly SourceFile[]): string[] {
  const targets = files.flatMap(({ path, text }) =>
    [...text.matchAll(NAMED)].map(([, target]) => (target!.startsWith("app/") ? target! : fileNamed(target!, path))),
  );
  const named = new Set(targets);
  // For "texts/${language}.ts", every file with this beginning counts as loaded.
  const begun = targets.filter((target) => target.includes("${")).map((target) => target.split("${")[0]!);
  return files
    .map(({ path }) => path)
    .filter((path) => path.startsWith("app/") && !NOT_LOADED.test(path) && !named.has(path))
    .filter((path) => !begun.some((beginning) => path.startsWith(beginning)))
    .map((path) => `No file loads ${path}.`);
}

/** All source files, including tests. */
export function readCode(root: string): SourceFile[] {
  const tops = ["app", "desktop", "scripts", "tests"].filter((top) => existsSync(join(root, top)));
  return tops.flatMap((top) =>
    readdirSync(join(root, top), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && entry.name.endsWith(".ts"))
      .map((entry) => join(entry.parentPath, entry.name))
      .map((file) => ({ path: relative(root, file).split(sep).join("/"), text: readFileSync(file, "utf8") })),
  );
}

const isTest = ({ path }: SourceFile) => path.startsWith("tests/") || path.endsWith(".test.ts");
export const withoutTests = (code: readonly SourceFile[]) => code.filter((file) => !isTest(file));
