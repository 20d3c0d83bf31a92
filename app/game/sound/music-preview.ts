// Previews of tracks. The background music is paused meanwhile and restored afterwards.

import { t } from "../../core/language/legacy-text.ts";
import { renderUiIcon, uiLabelText } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { BGM, restWhileHidden } from "./bgm.ts";
import { musicGlobals } from "./bgm-tracks.ts";
import { fetchMusicLibraryCatalog, getLocalMusicTrackUrl } from "./music-store.ts";

export const PREVIEW_MAX_MS = 30_000;

/**
 * The blob address is kept with its element, so that `stopMusicPreview` can release it. It is set
 * only for downloaded tracks.
 */
type PreviewElement = HTMLAudioElement & { _tempBlobUrl?: string };

let _previewAudio: PreviewElement | null = null;
let _previewTimeout: ReturnType<typeof setTimeout> | undefined;
/**
 * Set only once the sound is playing, so the buttons do not offer "stop" while a track is loading.
 */
let _previewCurrentId: string | null = null;
/**
 * "ducked" means that the paused element only has to continue. "menu" and "game" start the music
 * anew, and null means there is nothing to restore.
 */
let _previewBgmTypeToRestore: "ducked" | "menu" | "game" | null = null;
/** The number of button presses. A track that is loaded after the next press is not played. */
let presses = 0;

function pauseGameMusicForPreview(): void {
  const background = BGM._audio;
  if (background && !background.paused) {
    // The music is paused instead of muted, because the settings screen may change the volume, and some phones ignore it.
    background.pause();
    // If a second preview follows directly, the music is already paused and the other branch runs.
    // Its `??=` then keeps "ducked".
    _previewBgmTypeToRestore = "ducked";
  } else _previewBgmTypeToRestore ??= BGM._type || BGM._pendingType || "menu";
}

function resumeGameMusicAfterPreview(): void {
  const kind = _previewBgmTypeToRestore;
  _previewBgmTypeToRestore = null;
  if (kind === "ducked") {
    BGM._audio?.play().catch(() => {});
    // If the page was hidden meanwhile, this pauses the music again and remembers to continue it
    // later.
    restWhileHidden();
  } else if (kind && (viewData().settings.musicVolume ?? 0.3) > 0) BGM[kind]();
}

/**
 * Also cancels a preview that is still loading, because it changes `presses`. With
 * `keepGamePaused` the background music is not restored, since another preview is about to follow.
 */
export function stopMusicPreview({ keepGamePaused = false } = {}): void {
  presses++;
  const audio = _previewAudio;
  _previewAudio = null;
  _previewCurrentId = null;
  clearTimeout(_previewTimeout);
  if (audio) {
    audio.pause();
    const address = audio._tempBlobUrl;
    if (address) setTimeout(() => URL.revokeObjectURL(address), 200);
  }
  if (!keepGamePaused) resumeGameMusicAfterPreview();
  updatePreviewButtons();
}

interface Source {
  address: string;
  isTemporary?: boolean;
}

async function preview(id: string, warning: string, find: () => Promise<Source | null>): Promise<void> {
  if (_previewCurrentId === id && _previewAudio && !_previewAudio.paused) {
    stopMusicPreview();
    return;
  }
  stopMusicPreview({ keepGamePaused: true });
  // Read after `stopMusicPreview`, which raises the counter. If the first press gets 1 and a
  // second press raises it to 2 during loading, the first one finds 1 ≠ 2 and gives up.
  const press = presses;
  const source = await find();
  // The player may also have left the screen while the track was loading, and then no button could
  // stop it.
  const isWanted = press === presses && buttonsOf(id).length > 0;
  if (!source || !isWanted) {
    if (source?.isTemporary) URL.revokeObjectURL(source.address);
    // After a newer press, that press is responsible for the background music, so only the latest
    // one restores it.
    if (press === presses) stopMusicPreview();
    return;
  }

  // Only now, so the background music goes on while the track is loading.
  pauseGameMusicForPreview();
  const audio: PreviewElement = new Audio(source.address);
  if (source.isTemporary) audio._tempBlobUrl = source.address;
  // Kept between 0.1 and 0.85, so a preview can be heard even if the music volume is 0.
  audio.volume = Math.min(0.85, Math.max(0.1, viewData().settings.musicVolume ?? 0.5));
  _previewAudio = audio;
  try {
    await audio.play();
    if (press !== presses) return;
    _previewCurrentId = id;
    const end = () => {
      if (_previewAudio === audio) stopMusicPreview();
    };
    audio.addEventListener("ended", end);
    audio.addEventListener("error", end);
    // The timer passes no argument, so the background music is restored when the time is over.
    _previewTimeout = setTimeout(stopMusicPreview, PREVIEW_MAX_MS);
    updatePreviewButtons();
  } catch (error) {
    // Stopping the element while it is starting also rejects `play`. That is no failure, so it is
    // not reported.
    if (press !== presses) return;
    console.warn(warning, (error as Error).message);
    stopMusicPreview();
  }
}

export const previewMusicTrack = (id: string): Promise<void> =>
  preview(id, "[music preview] fail:", async () => {
    try {
      // A stored copy is preferred, and an error while looking for it counts as no copy. Its
      // address is not marked as temporary, so it is not released here.
      const address = await getLocalMusicTrackUrl(id).catch(() => null);
      return address ? { address } : await fetchTrack(id);
    } catch (error) {
      console.warn("[music preview] fetch fail:", (error as Error).message);
      return null;
    }
  });

/**
 * Gives null for an unknown track or in offline mode, but throws if the server refuses.
 * `previewMusicTrack` turns that into null.
 */
async function fetchTrack(id: string): Promise<Source | null> {
  const track = (await fetchMusicLibraryCatalog())?.tracks.find((other) => other.id === id);
  if (!track || isOfflineMode()) return null;
  const reply = await fetch(ONLINE_SERVER_URL + track.url, { cache: "no-store" });
  if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
  return { address: URL.createObjectURL(await reply.blob()), isTemporary: true };
}

/** Plays a track of the application, given its position in the list. */
export async function previewEmbeddedTrack(index: number): Promise<void> {
  const address = musicGlobals.__BGM_EMBEDDED_SNAPSHOT__?.[index];
  if (address) await preview(`embedded-${index}`, "[music preview embedded] fail:", async () => ({ address }));
}

/**
 * The ids are compared as values instead of being put into the selector, so special characters in
 * them need no escaping.
 */
const buttonsOf = (id: string) =>
  [...document.querySelectorAll<HTMLElement>("[data-preview-id]")].filter(
    (button) => button.dataset["previewId"] === id,
  );

const previewLabel = (id: string) => t(id === _previewCurrentId ? "music_preview_stop" : "music_preview_start");

export const previewFace = (id: string): Markup =>
  html`${renderUiIcon(id === _previewCurrentId ? "stop" : "play")}<span>${previewLabel(id)}</span>`;

export function updatePreviewButtons(): void {
  // All buttons are refreshed, because a new preview changes both its own button and the one of
  // the track before it.
  for (const button of document.querySelectorAll<HTMLElement>("[data-preview-id]")) {
    const id = button.dataset["previewId"]!;
    button.title = previewLabel(id);
    button.ariaLabel = uiLabelText(previewLabel(id));
    redraw(button, previewFace(id));
  }
}
