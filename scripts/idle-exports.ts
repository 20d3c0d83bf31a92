// What a file exports, another one uses. So the first word of a declaration says how far a change of it reaches.
import { fileNamed, type SourceFile } from "./layers.ts";

const EXPORT = /^export (?:async )?(?:function\*?|const|interface|type|class) (\w+)/gm;
/** Declared elsewhere: `export { first, second as third } from "./other.ts"`. */
const HANDED_ON = /^export (?:type )?\{([^}]*)\}/gm;
const NAMES = /^(?:import|export) (?:type )?\{([^}]*)\} from "(\.[^"]+)"/gm;
const MODULE = /^import \* as (\w+) from "(\.[^"]+)"|(typeof )?\bimport\(\s*["`](\.[^"`]+)["`]\s*\)(\.\w)?/gm;
/** A file adds its own to the interface of another. */
const EXTENDED = /^declare module "(\.[^"]+)" \{\n {2}interface (\w+)/gm;

const exportsOf = (text: string): string[] => [
  ...[...text.matchAll(EXPORT)].map(([, name]) => name!),
  ...[...text.matchAll(HANDED_ON)].flatMap(([, names]) =>
    [...names!.matchAll(/(\w+)\s*(?:,|$)/g)].map(([, name]) => name!),
  ),
];

/** `files` are all there are, tests too. The formatter has been over them, so these patterns miss nothing. */
export function findIdleExports(files: readonly SourceFile[]): string[] {
  const used = new Set<string>();
  /** Every name of theirs is used: `...module`, `Promise<typeof import("…")>`, or one of `cards-${language}.ts`. */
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
