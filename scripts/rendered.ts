// Caches rendered pictures and music until their sources change, because rendering takes seconds.
import { createHash } from "node:crypto";
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { renameOver } from "../app/server/state/file-writer.ts";

interface Rendering {
  name: string;
  /** Files and folders that the result depends on. */
  sources: readonly string[];
  packages: readonly string[];
  render: (folder: string) => Promise<void>;
}

function sourcesKey({ sources, packages }: Rendering): string {
  const hash = createHash("sha256");
  for (const source of sources) {
    const files = source.endsWith(".ts")
      ? [source]
      : readdirSync(source, { recursive: true, encoding: "utf8" })
          .filter((name) => name.endsWith(".ts") && !name.endsWith(".test.ts"))
          .sort()
          .map((name) => join(source, name));
    for (const file of files) hash.update(file).update(readFileSync(file));
  }
  for (const name of packages) {
    const { version } = JSON.parse(readFileSync(`node_modules/${name}/package.json`, "utf8"));
    hash.update(`${name}@${version}`);
  }
  return hash.digest("hex").slice(0, 16);
}

/** Ten seconds. Virus scanners open every file of a new folder, and Windows cannot rename a folder with open files. */
const RENAME_TRIES = 200;

export async function writeRendered(folder: string, rendering: Rendering): Promise<void> {
  const key = sourcesKey(rendering);
  const stamp = join(folder, `.${rendering.name}`);
  if (existsSync(stamp) && readFileSync(stamp, "utf8") === key) return;
  const cache = join(".cache", rendering.name);
  const ready = join(cache, key);
  if (!existsSync(ready)) {
    // Rendered into a temporary folder and moved when complete, so that interrupted or simultaneous builds leave no incomplete
    // files.
    const aside = join(cache, `${key}-${process.pid}`);
    try {
      await rendering.render(aside);
      if (!existsSync(ready)) await renameOver(aside, ready, RENAME_TRIES);
    } finally {
      rmSync(aside, { recursive: true, force: true, maxRetries: 10 });
    }
    for (const older of readdirSync(cache))
      if (/^[0-9a-f]{16}$/.test(older) && older !== key) rmSync(join(cache, older), { recursive: true });
  }
  // Older files must be removed, because the page plays everything in the music folder.
  for (const entry of readdirSync(ready)) rmSync(join(folder, entry), { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  // Without a filter, Node.js 22 on Windows crashes if the path contains an accent.
  cpSync(ready, folder, { recursive: true, filter: () => true });
  writeFileSync(stamp, key);
}
