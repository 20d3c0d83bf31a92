// The music that players can download. The operator puts files into a folder, and their names contain the details.
import { existsSync } from "node:fs";
import { readdir, rename, stat } from "node:fs/promises";
import { extname, join } from "node:path";
import { applyAudiencePrefix, classifyTrackAudience } from "../../game/sound/track-audience.ts";
import { isOperator } from "../operator/admin-token.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { findSite } from "./public-files.ts";
import { routes, unaskedRoutes } from "./routes.ts";
import { sanitizeEnum, sanitizeText } from "./sanitize.ts";

const SOUNDS = [".mp3", ".ogg", ".m4a", ".aac", ".wav"];

/**
 * The name must have an extension. Without one, the length is 0, and `slice(0, -0)` returns an
 * empty string. The folder listings below are filtered by extension first.
 */
const withoutExtension = (name: string): string => name.slice(0, -extname(name).length);

function titleOf(id: string): string {
  // The audience `tous` removes the prefix: `pri-etoile-du-matin` becomes `etoile-du-matin`, and
  // then the title `Etoile du matin`.
  const words = applyAudiencePrefix(id, "tous")
    .replace(/[-_\s]+/g, " ")
    .trim();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/**
 * Gives undefined for a file that cannot be read, and `readCatalogue` drops it, so one vanished
 * file does not spoil the list.
 */
async function readTrack(folder: string, filename: string) {
  try {
    const { size, mtime } = await stat(join(folder, filename));
    const id = withoutExtension(filename);
    return {
      id,
      filename,
      title: titleOf(id),
      audience: classifyTrackAudience(filename),
      sizeBytes: size,
      addedAt: mtime.toISOString(),
      url: `/music/${encodeURIComponent(filename)}`,
    };
  } catch {
    // The file was deleted meanwhile.
    return;
  }
}

/** The folder is part of the site, which serves the files. */
function musicFolder(server: ServerContext): string | undefined {
  // The first existing site folder decides. A `music` folder in a later one is not considered.
  const site = findSite(server);
  const folder = site && join(site, "music");
  return folder && existsSync(folder) ? folder : undefined;
}

async function readCatalogue(server: ServerContext) {
  const folder = musicFolder(server);
  // Without a folder, the list is empty and `totalBytes` is absent.
  if (!folder) return { tracks: [] };
  const sounds = (await readdir(folder)).filter((name) => SOUNDS.includes(extname(name).toLowerCase()));
  const tracks = (await Promise.all(sounds.map((name) => readTrack(folder, name)))).filter((track) => !!track);
  // ISO dates have a fixed width, so comparing them as text orders them by time. Swapping `a` and
  // `b` puts the newest first.
  tracks.sort((a, b) => b.addedAt.localeCompare(a.addedAt));
  return { tracks, totalBytes: tracks.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0) };
}

interface Renamed {
  oldFilename: string;
  newFilename: string;
  newId: string;
  unchanged?: true;
}

/** Renames a file so that its name contains the audience. Only names of existing files are used. */
async function classify({ server, body, reply, refuse }: Exchange<Renamed>): Promise<true> {
  const trackId = sanitizeText(body.trackId);
  const audience = sanitizeEnum(body.audience, ["primaire", "college", "lycee", "tous"], "");
  if (!trackId || !audience) return refuse(400, "trackId et audience requis");
  const folder = musicFolder(server);
  if (!folder) return refuse(404, "Dossier music introuvable");
  // Accepts `.flac` in addition to the formats that the catalogue lists.
  const sounds = (await readdir(folder)).filter((name) => [...SOUNDS, ".flac"].includes(extname(name).toLowerCase()));
  // The id is compared with names from the folder and never becomes part of a path, so
  // `../music/song` matches nothing.
  const oldFilename = sounds.find((name) => withoutExtension(name) === trackId);
  if (!oldFilename) return refuse(404, "Fichier introuvable");
  const newFilename = applyAudiencePrefix(oldFilename, audience);
  const names = { oldFilename, newFilename, newId: withoutExtension(newFilename) };
  // Must come before the next check, because an unchanged name is itself in `sounds` and would be
  // reported as a conflict.
  if (newFilename === oldFilename) return reply({ ...names, unchanged: true });
  // `rename` can replace an existing file without an error, so the name is checked beforehand.
  if (sounds.includes(newFilename)) return refuse(409, `Un fichier "${newFilename}" existe déjà`);
  await rename(join(folder, oldFilename), join(folder, newFilename));
  return reply(names);
}

export const musicSorting = unaskedRoutes({
  "POST /api/music/admin/classify": async (exchange) => {
    if (!isOperator(exchange)) return exchange.refuse(401, "Auth admin requise");
    try {
      // `await` is needed here, because a returned promise that fails later would bypass the
      // `catch`.
      return await classify(exchange);
    } catch (error) {
      console.error("[music/admin/classify] fail:", (error as Error).message);
      return exchange.refuse(500, "Échec du renommage");
    }
  },
});

export const musicLibrary = routes({
  "GET /api/music/library": async ({ server, reply }) => {
    try {
      return reply(await readCatalogue(server));
    } catch (error) {
      console.error("[music/library] fail:", (error as Error).message);
      // The page gets a list of the usual form even after a failure, and the cause appears in the
      // log.
      return reply({ tracks: [] });
    }
  },
});
