// Remembers the sources of the last build, so that a start without changes needs no build.
import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";

const STAMP = join("dist", ".last-build");
const SOURCES = ["app", "desktop", "scripts", "package.json", "THIRD-PARTY.md", "node_modules/.package-lock.json"];

/** Compares size and time of the files instead of their content, which is much faster. */
function describe(paths: readonly string[]): string {
  const hash = createHash("sha256");
  for (const path of paths) {
    const { size, mtimeMs } = statSync(path);
    hash.update(`${path} ${size} ${mtimeMs}\n`);
  }
  return hash.digest("hex");
}

const filesIn = (folder: string): string[] =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name);
    return entry.isDirectory() ? filesIn(path) : path;
  });

export const describeSources = (): string =>
  describe(SOURCES.filter(existsSync).flatMap((path) => (statSync(path).isDirectory() ? filesIn(path) : path)));

/** Includes the files in dist/, because other programs also write there, and a build may be interrupted. */
const stampFor = (sources: string): string =>
  `${sources} ${describe(filesIn("dist").filter((path) => path !== STAMP))}`;

/** `sources` must be read before the build begins, because later changes may be missing in it. */
export const rememberBuild = (sources: string): void => writeFileSync(STAMP, stampFor(sources));

export const isBuilt = (): boolean => existsSync(STAMP) && readFileSync(STAMP, "utf8") === stampFor(describeSources());
