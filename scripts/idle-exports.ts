// Finds exports that no other file uses. So `export` always means that a change affects other files.
import { fileNamed, type SourceFile } from "./layers.ts";

const EXPORT = /^export (?:async )?(?:function\*?|const|interface|type|class) (\w+)/gm;
/** Matches `export { first, second as third } from "./other.ts"`. */
const HANDED_ON = /^export (?:type )?\{([^}]*)\}/gm;
const NAMES = /^(?:import|export) (?:type )?\{([^}]*)\} from "(\.[^"]+)"/gm;
const MODULE = /^import \* as (\w+) from "(\.[^"]+)"|(typeof )?\bimport\(\s*["`](\.[^"`]+)["`]\s*\)(\.\w)?/gm;
/** Matches an extension of another file's interface. */
const EXTENDED = /^declare module "(\.[^"]+)" \{\n {2}interface (\w+)/gm;

const exportsOf = (text: string): string[] => [
  ...[...text.matchAll(EXPORT)].map(([, name]) => name!),
  ...[...text.matchAll(HANDED_ON)].flatMap(([, names]) =>
    [...names!.matchAll(/(\w+)\s*(?:,|$)/g)].map(([, name]) => name!),
  ),
];

/** `files` must be all source files, including tests. The patterns rely on formatted code. */
export function findIdleExports(files: readonly SourceFile[]): string[] {
  const used = new Set<string>();
  /** Files whose exports all count as used: `...module`, `Promise<typeof import("…")>`, or one of `cards-${language}.ts`. */
  const usedWhole: string[] = [];
  for (const { path, text } of files) {
    const use = (target: string, name: string) => used.add(`${fileNamed(target, path)} ${name}`);
    for (const [, names, target] of text.matchAll(NAMES))
      for (const [, name] of names!.matchAll(/(?:^|,)\s*(?:type )?(\w+)/g)) use(target!, name!);
    for (const [, target, name] of text.matchAll(EXTENDED)) use(target!, name!);
    for (const [, module, target, type, asked = target!, member] of text.matchAll(MODULE))
      if (asked.includes("${") || (type && !member) || (module && text.includes(`...${module},`)))
        usedWhole.push(fileNamed(asked.split("${")[0]!, path));
      else for (const [word] of text.matchAll(/\w+/g)) use(asked, word);
  }
  return files
    .filter(({ path }) => !usedWhole.some((beginning) => path.startsWith(beginning)))
    .flatMap(({ path, text }) =>
      exportsOf(text)
        .filter((name) => !used.has(`${path} ${name}`))
        .map((name) => `${path} exports ${name}, which no other file uses.`),
    );
}
