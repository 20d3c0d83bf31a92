import { execFile } from "node:child_process";
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { promisify } from "node:util";
import { writeRendered } from "../rendered.ts";
import { PIECES } from "./pieces/index.ts";

/** Where the desktop window looks for music too. */
const FOLDER = "musique";

/** Puts our music, and the list by which the page finds it, into `folder`. */
export const writeMusic = (folder: string): Promise<void> =>
  writeRendered(folder, {
    name: "music",
    sources: ["scripts/music"],
    packages: ["wasm-media-encoders"],
    render: playAll,
  });

/** Each piece in a process of its own: all cores play. */
async function playAll(folder: string): Promise<void> {
  mkdirSync(join(folder, FOLDER), { recursive: true });
  const files = PIECES.map(({ name }) => `${FOLDER}/${name}.mp3`);
  await Promise.all(
    PIECES.map(({ name }, i) =>
      promisify(execFile)(process.execPath, [
        "--import",
        "tsx",
        "scripts/music/record.ts",
        name,
        join(folder, files[i]!),
      ]),
    ),
  );
  writeFileSync(join(folder, "bgm-tracks.json"), JSON.stringify(files.map((file) => `assets/${file}`)));
}
