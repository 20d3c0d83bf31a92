// The playlist of the background music. It comes from the desktop window, the page's address, or a file next to the page.

interface MusicGlobals {
  /** Set by the desktop window, which then fires "bgm-tracks-ready". */
  __BGM_TRACKS__?: unknown;
  /** The playlist without downloaded tracks, as first read by the music library. */
  __BGM_EMBEDDED_SNAPSHOT__?: readonly string[];
  /** The file names of downloaded tracks, because their addresses do not contain them. */
  __BGM_BLOB_FILENAME_MAP__?: Record<string, string>;
  /** The functions of the desktop window, which exist only there. */
  tfxAPI?: unknown;
}
export const musicGlobals = globalThis as MusicGlobals;

export const TRACKS_READY = "bgm-tracks-ready";
const MANIFESTS = ["assets/bgm-tracks.json", "/assets/bgm-tracks.json", "../assets/bgm-tracks.json"];

/** Only changed by `setBgmTracks`. */
export const BGM_TRACKS: string[] = [];

const isAddress = (entry: unknown): entry is string => typeof entry === "string" && entry.trim() !== "";

export function setBgmTracks(list: unknown): void {
  if (!Array.isArray(list)) return;
  // Addresses from an existing playlist are already encoded, and "%20" must not become "%2520".
  const ready = new Set([...BGM_TRACKS, ...(musicGlobals.__BGM_EMBEDDED_SNAPSHOT__ ?? [])]);
  const normalizeTrackPath = (entry: string) =>
    ready.has(entry) || /^(https?|file|data):/i.test(entry) ? entry : encodeURI(entry);
  BGM_TRACKS.splice(0, BGM_TRACKS.length, ...list.filter(isAddress).map(normalizeTrackPath));
}

/** A link can contain a playlist, but only files of the page itself are played or requested. */
function isOwnFile(entry: string): boolean {
  const folder = new URL(".", location.href);
  try {
    const file = new URL(entry, folder);
    return file.href.startsWith(folder.href) && !file.pathname.startsWith("/api/");
  } catch {
    return false;
  }
}

export function getInjectedMusicTracks(): string[] {
  const injected = musicGlobals.__BGM_TRACKS__;
  if (Array.isArray(injected) && injected.length) return injected.filter(isAddress);
  try {
    const asked: unknown = JSON.parse(new URLSearchParams(location.search).get("bgmTracks") ?? "");
    return Array.isArray(asked) ? asked.filter(isAddress).filter(isOwnFile) : [];
  } catch {
    return [];
  }
}

export async function findBgmTracks(): Promise<void> {
  BGM_TRACKS.push(...getInjectedMusicTracks());
  // The desktop window sets its list later, and a page opened from a folder cannot request files.
  if (BGM_TRACKS.length || musicGlobals.tfxAPI || location.protocol === "file:") return;
  // The first screen takes precedence. The music starts when the list is loaded.
  if (document.readyState !== "complete") await new Promise((loaded) => window.addEventListener("load", loaded));
  for (const manifest of MANIFESTS) {
    try {
      const reply = await fetch(manifest);
      if (!reply.ok) continue;
      setBgmTracks(await reply.json());
      window.dispatchEvent(new Event(TRACKS_READY));
      return;
    } catch {
      // The file does not exist here, so the next place is tried.
    }
  }
}
