// Volumes and kinds of music. A slider is heard at once, and saved by the save button.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { getBgmAudienceFilter } from "../../game/sound/audience-filter.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { menuBibliothequeMusicale } from "../../game/sound/music-screen.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { toggleNotifications } from "../../home/notices/phone-reminders.ts";
import { MUSIC_AUDIENCES, toggleBgmAudienceCategory } from "../../home/shell/music-audience.ts";
import { renderSoundSwitch, toggleMusicMute, toggleSfxMute } from "../../home/shell/sound-switches.ts";
import { menuFaitsMaths } from "../../modes/guidance/fact-bubble.ts";
import { accountUiLabel } from "../account/account-ui.ts";

/**
 * Builds the audio part of the settings screen and lets the player hear changes before they are
 * saved. `soundContent` only returns markup; `followSoundSettings` must run once that markup is on
 * the page, to connect the sliders. Moving a slider updates its percentage and the playing volume
 * but not the record, and the saved music volume is restored when the slider leaves the page. The
 * music audiences work differently: each click changes the record at once, and the checkboxes are
 * then set again from it.
 */
const AUDIENCE_SYMBOLS = { primaire: "👶", college: "🎮", lycee: "🎧", tous: "🌐" };

/**
 * Used for the first drawing and after each click, so that the checkboxes follow the same rule
 * both times.
 */
const heardAudiences = ({ settings, profile }: SavedData): readonly string[] => getBgmAudienceFilter(settings, profile);

function slider(id: string, label: string, volume: number): Markup {
  // Volumes are stored as fractions, and the product can be slightly off: 0.55 * 100 gives
  // 55.00000000000001, which is rounded to 55. The id with "Value" appended is the one that
  // `showPercent` updates.
  const percent = Math.round(volume * 100);
  return html`<div class="field slider"><label for="${id}">${runtimeUi(label)}</label>
<input type="range" id="${id}" min="0" max="100" step="5" value="${percent}"><span class="num" id="${id}Value">${percent}%</span></div>`;
}

export function soundContent(data: SavedData): Markup {
  const { volume, musicVolume } = data.settings;
  const heard = heardAudiences(data);
  return html`<div class="network-actions"><strong>${runtimeUi("Coupures rapides :")}</strong>
${renderSoundSwitch("volume", toggleSfxMute, data)}${renderSoundSwitch("musicVolume", toggleMusicMute, data)}${renderSoundSwitch("notificationsEnabled", toggleNotifications, data)}</div>
${slider("settingsVolume", "Volume des effets sonores", volume)}
${slider("settingsMusicVolume", "Volume de la musique", musicVolume)}
<div class="network-actions">
<button type="button" class="mini-action-btn" ${uiActionAttrs(menuBibliothequeMusicale)}>${accountUiLabel("{v15} Musiques supplémentaires", "music")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuFaitsMaths())}>${renderUiIcon("book")} ${t("math_fact_history_title").replace(/^📚\s*/u, "")}</button>
</div>
<fieldset class="music-audiences"><legend>${renderUiIcon("music")} ${t("bgm_filter_title")}</legend>
<p class="panel-desc">${t("bgm_filter_help")}</p>
${MUSIC_AUDIENCES.map(
  (audience) =>
    html`<label><input type="checkbox" name="musicAudience" value="${audience}" ${heard.includes(audience) && "checked"} ${uiActionAttrs(chooseAudience)}><span>${renderUiLabel(AUDIENCE_SYMBOLS[audience])} ${t(`bgm_filter_${audience}`)}</span></label>`,
)}
</fieldset>`;
}

const audienceBoxes = () => document.querySelectorAll<HTMLInputElement>('input[name="musicAudience"]');

function chooseAudience({ target }: MouseEvent): void {
  // The browser has already switched the checkbox when the click arrives, so `checked` is the new
  // state.
  const { value, checked } = target as HTMLInputElement;
  // Has to run before the record is loaded below, or the checkboxes would show the state before
  // the click.
  toggleBgmAudienceCategory(value as (typeof MUSIC_AUDIENCES)[number], checked);
  // Without any selection all music plays, and the checkboxes show that.
  const heard = heardAudiences(loadData());
  // Every box is set, not just the clicked one, because one click can change what the others must
  // show. Setting `checked` from code triggers no click, so this does not call itself.
  for (const box of audienceBoxes()) box.checked = heard.includes(box.value);
}

/** Call it after the sliders were drawn. */
export function followSoundSettings(): void {
  const effects = document.querySelector<HTMLInputElement>("#settingsVolume")!;
  // The input event comes before the change event, so the new volume is already set when the
  // sample sound is played.
  effects.addEventListener("input", () => mettreAJourApercuVolume(effects.value));
  // Plays one sound when the slider is released, so that the player can judge the volume.
  effects.addEventListener("change", () => SFX.correct());
  const music = document.querySelector<HTMLInputElement>("#settingsMusicVolume")!;
  music.addEventListener("input", () => mettreAJourApercuMusique(music.value));
  // If the player leaves without saving, the saved volume applies again.
  new MutationObserver((_, observer) => {
    // The observer reports each change of the direct children of the app element. As long as the
    // slider is still in the page, the screen has not been left.
    if (music.isConnected) return;
    // Without this, every later change of screen would start the menu music again.
    observer.disconnect();
    // Observers run after the current code has finished. After a successful save the record
    // therefore already holds the new volume, and this applies it.
    playMusic(loadData().settings.musicVolume);
  }).observe(document.getElementById("app")!, { childList: true });
}

/**
 * Limits the value to 0 to 100 and returns it, so that label and sound agree: "140" gives 100, and
 * text that is not a number gives 0. A missing label is no obstacle, the number is still returned.
 */
function showPercent(id: string, value: unknown): number {
  const percent = Math.min(Math.max(Number(value) || 0, 0), 100);
  const label = document.getElementById(id);
  if (label) label.textContent = `${percent}%`;
  return percent;
}

/**
 * A slider at "35" shows 35% and sets the effects to 0.35.
 */
function mettreAJourApercuVolume(value: unknown): void {
  SFX.setVolume(showPercent("settingsVolumeValue", value) / 100);
}

function mettreAJourApercuMusique(value: unknown): void {
  playMusic(showPercent("settingsMusicVolumeValue", value) / 100);
}

function playMusic(volume: number): void {
  // Some devices do not apply a volume of 0, so the music is stopped.
  if (volume === 0) {
    // The return matters as much as the stop: the calls below would start the music again.
    BGM.stop(true);
    return;
  }
  // `BGM.menu` starts with the saved volume, so the slider's volume is set afterwards.
  BGM.menu();
  BGM.setVolume(volume);
  // A muted audio element stays silent at any volume, so a volume above 0 also has to lift the
  // mute.
  if (BGM._audio) BGM._audio.muted = false;
  else BGM.menu();
}
