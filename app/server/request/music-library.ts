// The music that players may download. Whoever runs the server drops files into its folder: their names say the rest.
import { existsSync } from "node:fs";
import { readdir, stat } from "node:fs/promises";
import { extname, join } from "node:path";
import { applyAudiencePrefix, classifyTrackAudience } from "../../game/sound/track-audience.ts";
import type { ServerContext } from "../server-context.ts";
import { findSite } from "./public-files.ts";
import { routes } from "./routes.ts";

const SOUNDS = [".mp3", ".ogg", ".m4a", ".aac", ".wav"];

function titleOf(id: string): string {
  const words = applyAudiencePrefix(id, "tous")
    .replace(/[-_\s]+/g, " ")
    .trim();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

async function readTrack(folder: string, filename: string) {
  try {
    const { size, mtime } = await stat(join(folder, filename));
    const id = filename.slice(0, -extname(filename).length);
    return {
      ...{ id, filename, title: titleOf(id), audience: classifyTrackAudience(filename) },
      ...{ sizeBytes: size, addedAt: mtime.toISOString(), url: `/music/${encodeURIComponent(filename)}` },
    };
  } catch {
    // Taken away meanwhile
    return;
  }
}

/** The folder lies in the site, which serves the files themselves. */
async function readCatalogue(server: ServerContext) {
  const site = findSite(server);
  const folder = site && join(site, "music");
  if (!folder || !existsSync(folder)) return { tracks: [] };
  const sounds = (await readdir(folder)).filter((name) => SOUNDS.includes(extname(name).toLowerCase()));
  const tracks = (await Promise.all(sounds.map((name) => readTrack(folder, name)))).filter((track) => !!track);
  tracks.sort((a, b) => b.addedAt.localeCompare(a.addedAt));
  return { tracks, totalBytes: tracks.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0) };
}

export const musicLibrary = routes({
  "GET /api/music/library": async ({ server, reply }) => {
    try {
      return reply(await readCatalogue(server));
    } catch (error) {
      console.error("[music/library] fail:", (error as Error).message);
      return reply({ tracks: [] });
    }
  },
});
