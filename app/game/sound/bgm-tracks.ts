// The playlist of the background music, and where it comes from: the desktop window, the page's address, or the list
// that lies beside the page.

interface MusicGlobals {
  /** Set by the desktop window, which then fires "bgm-tracks-ready". */
  __BGM_TRACKS__?: unknown;
  /** The playlist without downloaded tracks, once the music library has looked at it. */
  __BGM_EMBEDDED_SNAPSHOT__?: readonly string[];
  /** File names of the downloaded tracks, whose addresses say nothing. */
  __BGM_BLOB_FILENAME_MAP__?: Record<string, string>;
  /** The bridge that only the desktop window has. */
  tfxAPI?: unknown;
}
export const musicGlobals = globalThis as MusicGlobals;

export const TRACKS_READY = "bgm-tracks-ready";
const MANIFESTS = ["assets/bgm-tracks.json", "/assets/bgm-tracks.json", "../assets/bgm-tracks.json"];

/** Changed by `setBgmTracks` only. */
export const BGM_TRACKS: string[] = [];

const isAddress = (entry: unknown): entry is string => typeof entry === "string" && entry.trim() !== "";

export function setBgmTracks(list: unknown): void {
  if (!Array.isArray(list)) return;
  // What stood in a playlist is encoded already, and "%20" must not become "%2520".
  const ready = new Set([...BGM_TRACKS, ...(musicGlobals.__BGM_EMBEDDED_SNAPSHOT__ ?? [])]);
  const normalizeTrackPath = (entry: string) =>
    ready.has(entry) || /^(https?|file|data):/i.test(entry) ? entry : encodeURI(entry);
  BGM_TRACKS.splice(0, BGM_TRACKS.length, ...list.filter(isAddress).map(normalizeTrackPath));
}

/** Whoever sends a link chooses among the page's own files: nothing else sounds, and nobody is asked for it. */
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
  // The desktop window hands its list over later, and pages opened from a folder can request nothing.
  if (BGM_TRACKS.length || musicGlobals.tfxAPI || location.protocol === "file:") return;
  // The first screen comes first; the music starts once the list is there.
  if (document.readyState !== "complete") await new Promise((loaded) => window.addEventListener("load", loaded));
  for (const manifest of MANIFESTS) {
    try {
      const reply = await fetch(manifest);
      if (!reply.ok) continue;
      setBgmTracks(await reply.json());
      window.dispatchEvent(new Event(TRACKS_READY));
      return;
    } catch {
      // Not there: the next place.
    }
  }
}
