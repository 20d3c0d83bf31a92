// Sound, music and notifications at one click, without drawing the screen again: a form may hold unsaved choices.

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

/** What a sound comes back at after a cut. */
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

/** A switch for any screen; `actualiserAudioApresBascule` finds it again by its mark. */
export function renderSoundSwitch(key: SwitchKey, action: () => unknown, { settings }: SavedData = loadData()): Markup {
  const isOn = key === "notificationsEnabled" ? settings[key] !== false : settings[key] > 0;
  return html`<button type="button" class="mini-action-btn ${isOn ? "is-on" : "is-off"}" aria-pressed="${String(isOn)}" data-sound-switch="${key}" ${uiActionAttrs(() => action())}>${content(key, isOn)}</button>`;
}

/** Shows new values on the settings screen; any other screen gives way to the home. */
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

/** The opposite of what the player hears, or sees on a slider that was moved and not yet saved. */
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

/** A muted track keeps running, so that it needs no new permission to play. */
function playMusic(volume: number): void {
  const track = BGM._audio;
  if (volume > 0) BGM.setVolume(volume);
  if (track) {
    track.muted = volume === 0;
    if (volume > 0 && track.paused) track.play().catch(() => {});
  } else if (volume > 0) BGM.menu();
  else BGM.stop(true);
}
