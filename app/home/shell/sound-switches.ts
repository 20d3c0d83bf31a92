// Switches for sound, music and notifications. The screen is not drawn again, because a form on it may contain unsaved changes.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { menuChoixRole } from "../pages/homes.ts";

interface SoundChanges {
  volume?: number;
  musicVolume?: number;
  notificationsEnabled?: boolean;
}

type SwitchKey = keyof SoundChanges;

/** The volumes after switching the sound on again. */
const ON = { volume: 0.7, musicVolume: 0.3 };
type VolumeKey = keyof typeof ON;

const SLIDERS: Readonly<Record<VolumeKey, string>> = { volume: "settingsVolume", musicVolume: "settingsMusicVolume" };

const ICONS: Readonly<Record<SwitchKey, readonly [on: UiIconName, off: UiIconName]>> = {
  volume: ["sound", "sound-off"],
  musicVolume: ["music", "music-off"],
  notificationsEnabled: ["bell", "bell-off"],
};

const captions: Readonly<Record<SwitchKey, () => string>> = {
  volume: () => runtimeUi("Effets"),
  musicVolume: () => runtimeUi("Musique"),
  notificationsEnabled: () => runtimeUi("Notifs"),
};

const content = (key: SwitchKey, isOn: boolean): Markup =>
  html`${renderUiIcon(ICONS[key][isOn ? 0 : 1])} ${captions[key]()}`;

/** A switch for any screen. `actualiserAudioApresBascule` finds it by its `data-sound-switch`. */
export function renderSoundSwitch(key: SwitchKey, action: () => unknown, { settings }: SavedData = loadData()): Markup {
  const isOn = key === "notificationsEnabled" ? settings[key] !== false : settings[key] > 0;
  return html`<button type="button" class="mini-action-btn ${isOn ? "is-on" : "is-off"}" aria-pressed="${String(isOn)}" data-sound-switch="${key}" ${uiActionAttrs(() => action())}>${content(key, isOn)}</button>`;
}

/** Updates the values on the settings screen. From other screens it opens the home screen. */
export function actualiserAudioApresBascule(changes: SoundChanges): void {
  if (!document.getElementById("connectionMode")) {
    menuChoixRole();
    return;
  }
  for (const [key, value] of Object.entries(changes) as [SwitchKey, number | boolean][]) {
    const isOn = Number(value) > 0;
    const control = document.querySelector(`[data-sound-switch="${key}"]`);
    if (control) {
      control.classList.toggle("is-on", isOn);
      control.classList.toggle("is-off", !isOn);
      control.setAttribute("aria-pressed", String(isOn));
      redraw(control, content(key, isOn));
    }
    if (key === "notificationsEnabled") continue;
    const percent = String(Math.round(Number(value) * 100));
    const slider = document.querySelector<HTMLInputElement>(`#${SLIDERS[key]}`);
    const label = document.getElementById(`${SLIDERS[key]}Value`);
    if (slider) slider.value = percent;
    if (label) label.textContent = `${percent}%`;
  }
}

/**
 * The opposite of the current state. On the settings screen, that is the state shown by the slider, even if it is not saved
 * yet.
 */
function switched(key: VolumeKey): number {
  const slider = document.querySelector<HTMLInputElement>(`#${SLIDERS[key]}`);
  const current = slider ? Number(slider.value) / 100 : loadData().settings[key];
  return current > 0 ? 0 : ON[key];
}

export function toggleSfxMute(): void {
  const volume = switched("volume");
  saveSettings({ volume });
  SFX.setVolume(volume);
  actualiserAudioApresBascule({ volume });
}

export function toggleMusicMute(): void {
  const musicVolume = switched("musicVolume");
  saveSettings({ musicVolume });
  playMusic(musicVolume);
  actualiserAudioApresBascule({ musicVolume });
}

/** A muted track continues without sound, because starting it again would need a new permission from the browser. */
function playMusic(volume: number): void {
  const track = BGM._audio;
  if (volume > 0) BGM.setVolume(volume);
  if (track) {
    track.muted = volume === 0;
    if (volume > 0 && track.paused) track.play().catch(() => {});
  } else if (volume > 0) BGM.menu();
  else BGM.stop(true);
}
