// Drawing takes seconds, copying does not: a drawn set is kept until its sources change.
import { createHash } from "node:crypto";
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";

const CACHE = ".cache/pictures";
const SOURCES = ["scripts/pictures", "app/core/game-icons.ts", "app/game/cards/card-pictures.ts"];
const PACKAGES = [
  "@fontsource-variable/lexend",
  "@iconify-json/fluent-emoji",
  "@iconify-json/fluent-emoji-flat",
  "@iconify-json/fluent-emoji-high-contrast",
  "@resvg/resvg-js",
  "sharp",
];

function sourcesKey(): string {
  const hash = createHash("sha256");
  for (const source of SOURCES) {
    const files = source.endsWith(".ts")
      ? [source]
      : readdirSync(source, { recursive: true, encoding: "utf8" })
          .filter((name) => name.endsWith(".ts"))
          .sort()
          .map((name) => join(source, name));
    for (const file of files) hash.update(file).update(readFileSync(file));
  }
  for (const name of PACKAGES) {
    const { version } = JSON.parse(readFileSync(`node_modules/${name}/package.json`, "utf8"));
    hash.update(`${name}@${version}`);
  }
  return hash.digest("hex").slice(0, 16);
}

/** Puts every picture and font that the pages ask for by name into `folder`. */
export async function writePictures(folder: string): Promise<void> {
  const key = sourcesKey();
  const stamp = join(folder, ".pictures");
  if (existsSync(stamp) && readFileSync(stamp, "utf8") === key) return;
  const drawn = join(CACHE, key);
  if (!existsSync(drawn)) {
    // Drawn aside and moved when whole: a build that is interrupted, or two at once, leave no half set.
    const aside = join(CACHE, `${key}-${process.pid}`);
    const { drawPictures } = await import("./draw.ts");
    await drawPictures(aside);
    if (existsSync(drawn)) rmSync(aside, { recursive: true });
    else renameSync(aside, drawn);
    for (const older of readdirSync(CACHE))
      if (/^[0-9a-f]{16}$/.test(older) && older !== key) rmSync(join(CACHE, older), { recursive: true });
  }
  mkdirSync(dirname(stamp), { recursive: true });
  cpSync(drawn, folder, { recursive: true });
  writeFileSync(stamp, key);
}
