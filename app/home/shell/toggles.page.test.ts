/*
 * Checks the sound switches, the choice of music groups and the theme switch against a small form
 * drawn anew for each test. The tests press a control or call its function, then compare the saved
 * record with the page and with the calls that the music stubs received. BGM is one object shared
 * by all modules that import it, so the stubs are written into it before each test and its own
 * members are put back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { html } from "../../core/screen/markup.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { toggleBgmAudienceCategory } from "./music-audience.ts";
import { renderSoundSwitch, toggleMusicMute, toggleSfxMute } from "./sound-switches.ts";
import { toggleTheme } from "./theme-switch.ts";

/**
 * Copied before the first stub is written into BGM; a copy taken later would contain the stubs.
 */
const silent = { ...BGM };
const track = { muted: false, paused: false, play: vi.fn(async () => {}) };
const music = { setVolume: vi.fn(), menu: vi.fn(), stop: vi.fn(), _type: "menu", _audio: track };

beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  // Resets the same object instead of making a new one, because `music._audio` points to it. The
  // next line thereby also brings the track back after a test has set `BGM._audio` to null.
  Object.assign(track, { muted: false, paused: false });
  Object.assign(BGM, music);
  document.body.innerHTML = html`<main id="app"><select id="connectionMode"></select>
<input type="range" id="settingsVolume" value="70"><span id="settingsVolumeValue"></span>
${renderSoundSwitch("volume", toggleSfxMute)}${renderSoundSwitch("musicVolume", toggleMusicMute)}</main>`.markup;
});
afterEach(() => void Object.assign(BGM, silent));

const settings = () => loadData().settings;
const control = (key: string) => document.querySelector<HTMLElement>(`[data-sound-switch="${key}"]`)!;

test("a switch uses the state shown by the slider, and the other fields of the form stay", () => {
  const slider = document.querySelector<HTMLInputElement>("#settingsVolume")!;
  // Setting the value by script fires no event, so nothing is saved. The slider shows 0, and the
  // press must therefore switch the sound on, at 0.7.
  slider.value = "0";
  control("volume").click();
  expect([settings().volume, slider.value, document.getElementById("settingsVolumeValue")!.textContent]).toEqual([
    0.7,
    "70",
    "70%",
  ]);
  control("volume").click();
  expect([settings().volume, slider.value, control("volume").ariaPressed]).toEqual([0, "0", "false"]);
  expect(control("musicVolume").ariaPressed).toBe("true");
});

test("switched-off music continues without sound; if none was playing, it starts", () => {
  control("musicVolume").click();
  expect([track.muted, settings().musicVolume, music.stop.mock.calls.length]).toEqual([true, 0, 0]);
  control("musicVolume").click();
  expect([track.muted, settings().musicVolume, music.menu.mock.calls.length]).toEqual([false, 0.3, 0]);
  // Without a track there is nothing to mute: switching off calls `stop(true)` once, and switching
  // on calls `menu()` once without arguments.
  BGM._audio = null;
  control("musicVolume").click();
  control("musicVolume").click();
  expect([music.stop.mock.calls, music.menu.mock.calls]).toEqual([[[true]], [[]]]);
});

test("a new group of music is added last, and only audible music is restarted", () => {
  saveSettings({ bgmAudienceFilter: ["tous", "lycee"] });
  toggleBgmAudienceCategory("primaire", true);
  expect(settings().bgmAudienceFilter).toEqual(["tous", "lycee", "primaire"]);
  expect(music.menu).toHaveBeenCalledOnce();
  // The muted track is the only difference from the first change. The list is still saved, but the
  // count of `menu` calls stays at one.
  track.muted = true;
  toggleBgmAudienceCategory("tous", false);
  expect(settings().bgmAudienceFilter).toEqual(["lycee", "primaire"]);
  expect(music.menu).toHaveBeenCalledOnce();
});

test("page, storage and record have the same theme after every switch", () => {
  const root = document.documentElement.dataset;
  root["theme"] = "dark";
  document.body.insertAdjacentHTML("beforeend", "<button data-theme-switch></button>");
  for (const theme of ["light", "dark"]) {
    toggleTheme();
    const next = theme === "light" ? "Mode sombre" : "Mode clair";
    expect(document.querySelector("[data-theme-switch]")!.textContent).toBe(next);
    expect([root["theme"], localStorage.getItem("theme"), settings().darkMode]).toEqual([
      theme,
      theme,
      theme === "dark",
    ]);
  }
});
