// Not everything has to be in the script that the first screen waits for. Half of the page are tables of texts: they
// become a script of their own, for a browser reads every script on another thread. A package that the code imports when
// it is needed, with `import("…")`, comes as a script then. Classic scripts, as in the desktop window modules fail.
import { readFileSync } from "node:fs";
import { relative } from "node:path";
import { type BuildOptions, build, type Plugin } from "esbuild";

/** What needs nothing of the other files can stand in another script. Short files are not worth the way. */
const isTable = (source: string) => source.length > 4000 && !/^import (?!type)/m.test(source);

const PACKAGE_WHEN_NEEDED = /\bimport\("([\w-]+)"\)/g;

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

/** Runs in the page. A script that did not come is asked for again the next time. */
const LOADER = `globalThis.tallyfoxPackage = (name) => new Promise((resolve, reject) => {
  const known = tallyfoxTables[name];
  if (known) return resolve(known);
  const script = document.createElement("script");
  script.onload = () => resolve(tallyfoxTables[name]);
  script.onerror = reject;
  script.src = name + ".js";
  document.head.append(script);
});`;

export const tablesApart: Plugin = {
  name: "tables apart",
  setup({ initialOptions: { outdir, target, minify, supported, sourcemap }, onLoad, onEnd }) {
    const tables = new Set<string>();
    const packages = new Set<string>();
    onLoad({ filter: /\.ts$/ }, ({ path }) => {
      const source = readFileSync(path, "utf8");
      if (!isTable(source)) {
        const contents = inAscii(source).replace(PACKAGE_WHEN_NEEDED, (_, name: string) => {
          packages.add(name);
          return `tallyfoxPackage("${name}")`;
        });
        return { contents, loader: "ts" };
      }
      const file = `./${relative(".", path).replaceAll("\\", "/")}`;
      tables.add(file);
      const names = [...source.matchAll(/^export (?:const|function) (\w+)/gm)].map(([, name]) => name);
      const contents = names.map((name) => `export const ${name} = tallyfoxTables["${file}"].${name};`).join("\n");
      return { contents, watchFiles: [path] };
    });
    onEnd(async () => {
      const write = (name: string, contents: string) => {
        const options: BuildOptions = { target, minify, supported, sourcemap, bundle: true, format: "iife" };
        const stdin = { contents, resolveDir: "." };
        return build({ ...options, stdin, plugins: [asciiSources], outfile: `${outdir}/${name}.js` });
      };
      const files = [...tables].sort();
      await Promise.all([
        write(
          "tables",
          `${files.map((file, i) => `import * as table${i} from "${file}";`).join("\n")}
globalThis.tallyfoxTables = { ${files.map((file, i) => `"${file}": table${i}`).join(", ")} };
${LOADER}`,
        ),
        ...[...packages].map((name) => write(name, `import * as it from "${name}"; tallyfoxTables["${name}"] = it;`)),
      ]);
    });
  },
};
