// Collects the music included in the application and tracks that the user has added, for the player of the page.
import { copyFileSync, existsSync, mkdirSync, readdirSync, rmSync } from "node:fs";
import { join } from "node:path";
import { pathToFileURL } from "node:url";

export interface MusicFolders {
  /** The folder for tracks of the user. */
  addedDir: string;
  assetsDir: string;
  userDataDir: string;
}

const SHIPPED = ["musique", "musiques", "musique_extra"];

const isAudioFile = (name: string): boolean => /\.(mp3|ogg|wav|m4a|aac|flac)$/i.test(name);

const getWritableMusicDir = ({ userDataDir }: MusicFolders): string => join(userDataDir, "musique");

const tracksIn = (folder: string): string[] => (existsSync(folder) ? readdirSync(folder).filter(isAudioFile) : []);

export function syncCustomMusicTracks(folders: MusicFolders): void {
  try {
    const writable = getWritableMusicDir(folders);
    mkdirSync(writable, { recursive: true });
    const sources = [
      ...["Musique", "musique"].map((name) => join(folders.addedDir, name)),
      ...SHIPPED.map((name) => join(folders.assetsDir, name)),
    ];
    const kept = new Set<string>();
    for (const source of sources)
      for (const name of tracksIn(source)) {
        kept.add(name.toLowerCase());
        copyFileSync(join(source, name), join(writable, name));
      }
    // If the source folders are missing, the player's music must not be deleted.
    if (kept.size === 0) return;
    for (const name of tracksIn(writable)) if (!kept.has(name.toLowerCase())) removeQuietly(join(writable, name));
  } catch (error) {
    console.warn("[Musique] Synchronisation ignorée:", (error as Error).message);
  }
}

function removeQuietly(file: string): void {
  try {
    rmSync(file);
  } catch {
    // The file is in use. The next start tries again.
  }
}

/** The addresses of all tracks. If several folders contain the same name, only the first file counts. */
export function getMusicTrackList(folders: MusicFolders): string[] {
  try {
    const listed = [...SHIPPED.map((name) => join(folders.assetsDir, name)), getWritableMusicDir(folders)];
    const tracks = new Map<string, string>();
    for (const folder of listed)
      for (const name of tracksIn(folder).sort(new Intl.Collator("fr").compare))
        if (!tracks.has(name.toLowerCase())) tracks.set(name.toLowerCase(), pathToFileURL(join(folder, name)).href);
    return [...tracks.values()];
  } catch (error) {
    console.warn("[Musique] Liste indisponible:", (error as Error).message);
    return [];
  }
}
