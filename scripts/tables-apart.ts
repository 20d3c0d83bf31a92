// Half of the page's script is tables of texts. They become a script of their own: a browser reads every script on
// another thread, and the first screen waits for the longest.
import { readFileSync } from "node:fs";
import { relative } from "node:path";
import { build, type Plugin } from "esbuild";

/** What needs nothing of the other files can stand in another script. Short files are not worth the way. */
const isTable = (source: string) => source.length > 4000 && !/^import (?!type)/m.test(source);

export const tablesApart: Plugin = {
  name: "tables apart",
  setup({ initialOptions: { outdir, target, minify, charset, sourcemap }, onLoad, onEnd }) {
    const tables = new Set<string>();
    onLoad({ filter: /\.ts$/ }, ({ path }) => {
      const source = readFileSync(path, "utf8");
      if (!isTable(source)) return;
      const file = `./${relative(".", path).replaceAll("\\", "/")}`;
      tables.add(file);
      const names = [...source.matchAll(/^export (?:const|function) (\w+)/gm)].map(([, name]) => name);
      const contents = names.map((name) => `export const ${name} = tallyfoxTables["${file}"].${name};`).join("\n");
      return { contents, watchFiles: [path] };
    });
    onEnd(async () => {
      const files = [...tables].sort();
      const contents = `${files.map((file, i) => `import * as table${i} from "${file}";`).join("\n")}
globalThis.tallyfoxTables = { ${files.map((file, i) => `"${file}": table${i}`).join(", ")} };`;
      await build({
        stdin: { contents, resolveDir: "." },
        outfile: `${outdir}/tables.js`,
        bundle: true,
        format: "iife",
        ...{ target, minify, charset, sourcemap },
      });
    });
  },
};
