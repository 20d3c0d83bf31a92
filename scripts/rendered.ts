// Drawing and playing take seconds, copying does not: what was rendered is kept until its sources change.
import { createHash } from "node:crypto";
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { renameOver } from "../app/server/state/file-writer.ts";

interface Rendering {
  name: string;
  /** Files and folders that decide what comes out. */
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

/** Ten seconds: a virus scanner reads every file of a new folder, and Windows renames none whose files are open. */
const RENAME_TRIES = 200;

export async function writeRendered(folder: string, rendering: Rendering): Promise<void> {
  const key = sourcesKey(rendering);
  const stamp = join(folder, `.${rendering.name}`);
  if (existsSync(stamp) && readFileSync(stamp, "utf8") === key) return;
  const cache = join(".cache", rendering.name);
  const ready = join(cache, key);
  if (!existsSync(ready)) {
    // Rendered aside and moved when whole: a build that is interrupted, or two at once, leave no half set.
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
  // Nothing stays of an older set: whatever lies in the music folder is played.
  for (const entry of readdirSync(ready)) rmSync(join(folder, entry), { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  // Without a filter, Node.js 22 on Windows ends without a word where the path has an accent.
  cpSync(ready, folder, { recursive: true, filter: () => true });
  writeFileSync(stamp, key);
}
