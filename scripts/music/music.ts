import { execFile } from "node:child_process";
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { promisify } from "node:util";
import { writeRendered } from "../rendered.ts";
import { PIECES } from "./pieces/index.ts";

/** The desktop window looks for music in a folder of this name too. */
const FOLDER = "musique";

/** Writes the music, and the list that the page reads, into `folder`. */
export const writeMusic = (folder: string): Promise<void> =>
  writeRendered(folder, {
    name: "music",
    sources: ["scripts/music"],
    packages: ["wasm-media-encoders"],
    render: playAll,
  });

/** Renders each piece in a process of its own, to use all processor cores. */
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
