// The background music: random tracks, one after the other, from those that suit the player.
import type { SavedProfile, SavedSettings } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { getBgmAudienceFilter } from "./audience-filter.ts";
import { BGM_TRACKS, getInjectedMusicTracks, musicGlobals, setBgmTracks } from "./bgm-tracks.ts";
import { classifyTrackAudience } from "./track-audience.ts";
import { readVolume } from "./volume.ts";

type Kind = "menu" | "game";

const USUAL_VOLUME = 0.3;
/** On phones, sound is only allowed at the end of a touch, which is a "click". */
const GESTURES = ["pointerdown", "keydown", "touchstart", "click"];

let musicVolume = USUAL_VOLUME;
/** The volume in the settings at the last start. */
let savedVolume: number | undefined;

/**
 * Menus and games share the music, so a call while it is playing changes nothing. If the player has switched the music off, the
 * next screen does not start it again: loading it would use the school's network, and phones ignore the volume 0.
 */
function start(kind: Kind): void {
  if (BGM._audio && !BGM._pendingType) return;
  const saved = savedChoices().settings.musicVolume ?? USUAL_VOLUME;
  if (saved !== (savedVolume ?? saved)) musicVolume = saved;
  savedVolume = saved;
  if (musicVolume && !BGM._startAudioPlaylist(kind)) BGM._pendingType = kind;
}

export const BGM = {
  /** The current audio element, also while it is muted. */
  _audio: null as HTMLAudioElement | null,
  _type: null as Kind | null,
  /** A start that is waiting for the tracks or for the player's first action. */
  _pendingType: "" as Kind | "",
  _unlockHandler: null as (() => void) | null,
  _trackIndex: 0,

  menu: (): void => start("menu"),
  game: (): void => start("game"),

  stop(_immediate?: boolean): void {
    const audio = BGM._audio;
    BGM._audio = null;
    BGM._type = null;
    BGM._pendingType = "";
    removeUnlockHandler();
    if (!audio) return;
    audio.pause();
    audio.currentTime = 0;
  },

  getVolume: (): number => musicVolume,
  setVolume(value: unknown): void {
    musicVolume = readVolume(value, USUAL_VOLUME);
    if (BGM._audio) BGM._audio.volume = musicVolume;
  },

  _tracksFor(): string[] {
    const { settings, profile } = savedChoices();
    const heard = getBgmAudienceFilter(settings, profile);
    if (heard.length >= 4) return [...BGM_TRACKS];
    const suiting = BGM_TRACKS.filter((track) => {
      const audiences = classifyTrackAudience(musicGlobals.__BGM_BLOB_FILENAME_MAP__?.[track] ?? track);
      return audiences.length === 3 || audiences.some((audience) => heard.includes(audience));
    });
    return suiting.length ? suiting : [...BGM_TRACKS];
  },

  /** Returns false if there are no tracks yet. */
  _startAudioPlaylist(kind: Kind): boolean {
    const pool = BGM._tracksFor();
    if (!pool.length) return false;
    BGM.stop();
    BGM._type = kind;
    const audio = new Audio();
    BGM._audio = audio;
    audio.preload = "auto";
    audio.volume = musicVolume;

    let current = "";
    const broken = new Set<string>();
    const play = (tracks: readonly string[], track: string) => {
      current = track;
      BGM._trackIndex = tracks.indexOf(track);
      audio.src = track;
      audio.play().catch((error: DOMException) => {
        if (BGM._audio !== audio || error.name !== "NotAllowedError") return;
        BGM.stop();
        BGM._pendingType = kind;
        BGM._installUnlockHandler();
      });
    };
    const playNext = () => {
      if (BGM._audio !== audio) return;
      // The list is read each time, because downloaded tracks may have been added.
      const tracks = BGM._tracksFor();
      const playable = tracks.filter((track) => !broken.has(track));
      const others = playable.filter((track) => track !== current);
      const next = others[Math.floor(Math.random() * others.length)] ?? playable[0];
      if (next === undefined) BGM.stop();
      else play(tracks, next);
    };
    audio.addEventListener("ended", playNext);
    audio.addEventListener("error", () => {
      broken.add(current);
      playNext();
    });
    play(pool, pool[Math.min(BGM._trackIndex, pool.length - 1)]!);
    return true;
  },

  /** Browsers do not play sound before the player has used the page. */
  _installUnlockHandler(): void {
    if (BGM._unlockHandler) return;
    BGM._unlockHandler = () => {
      const kind = BGM._pendingType;
      BGM._pendingType = "";
      removeUnlockHandler();
      if (kind) start(kind);
    };
    for (const gesture of GESTURES) window.addEventListener(gesture, BGM._unlockHandler);
  },
};

function removeUnlockHandler(): void {
  if (!BGM._unlockHandler) return;
  for (const gesture of GESTURES) window.removeEventListener(gesture, BGM._unlockHandler);
  BGM._unlockHandler = null;
}

function savedChoices(): { settings: Partial<SavedSettings>; profile: Partial<SavedProfile> } {
  try {
    return viewData();
  } catch {
    return { settings: {}, profile: {} };
  }
}

let resting: HTMLAudioElement | null = null;

/** Pauses the music while the page is hidden, and continues it afterwards. */
export function restWhileHidden(): void {
  const audio = BGM._audio;
  if (!document.hidden) {
    if (audio && audio === resting) audio.play().catch(() => {});
    resting = null;
  } else if (audio && !audio.paused) {
    audio.pause();
    resting = audio;
  }
}

/** Called when the list of tracks was loaded or changed. */
export function takeReadyTracks(): void {
  const injected = getInjectedMusicTracks();
  if (injected.length) setBgmTracks(injected);
  if (BGM._pendingType) start(BGM._pendingType);
}
