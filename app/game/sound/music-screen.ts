// The music library: tracks on the server by age group, downloaded tracks, and tracks of the application.

import { sentences } from "../../core/language/joined-texts.ts";
import { _ti18nFormat, type TextPart, t } from "../../core/language/legacy-text.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { focusNewPart, renderScreen } from "../../core/screen/screen.ts";
import { ageNote } from "../../core/sharing/age-note.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import type { MusicCatalogTrack } from "../../rules/replies/music-replies.ts";
import { type ListenerGroup, pupilAudience } from "./audience-filter.ts";
import { musicGlobals } from "./bgm-tracks.ts";
import { previewEmbeddedTrack, previewFace, previewMusicTrack, updatePreviewButtons } from "./music-preview.ts";
import {
  deleteMusicTrack,
  downloadMusicTrack,
  failureText,
  fetchMusicLibraryCatalog,
  listDownloadedMusicTracks,
  refreshBgmPlaylist,
  type StoredTrack,
  telechargerToutesMusiques,
  toggleIncludeExtraMusic,
} from "./music-store.ts";
import { _cleanMusicTitle, dayText, sizeText, titleFromFile } from "./music-titles.ts";

/**
 * Seven days are 604,800,000 milliseconds.
 */
const NEW_MS = 7 * 24 * 60 * 60 * 1000;

/**
 * The order here is the order on the screen. `groupOf` also takes the known groups from this list,
 * so tracks for a group that is not listed here fall into "tous". The type of the key demands both
 * a `_label` and a `_desc` text.
 */
const SECTIONS: readonly (readonly [ListenerGroup, key: TextPart<"", "_label"> & TextPart<"", "_desc">])[] = [
  ["primaire", "music_section_primary"],
  ["college", "music_section_college"],
  ["lycee", "music_section_lycee"],
  ["tous", "music_section_all"],
];

/**
 * The screen first appears with a loading line, which `drawLibrary` then replaces. The promise is
 * fulfilled after the list has been drawn. Offline there is no `musicLibraryList` at all, only a
 * notice, whose text depends on whether the player counts as a minor.
 */
export async function menuBibliothequeMusicale(): Promise<void> {
  const isOffline = isOfflineMode();
  renderScreen({
    title: t("music_menu_title"),
    subtitle: t(isOffline ? "music_menu_offline_subtitle" : "music_menu_subtitle"),
    heroBadge: t("music_menu_badge"),
    accent: "hero-style",
    navSection: "settings",
    // Looked up when the player goes back, not when the screen is drawn. If no settings menu is
    // registered, nothing happens.
    backAction: () => page.menuParametres?.(),
    content: isOffline
      ? countsAsMinor(viewData())
        ? notice(t("music_offline_panel_title"), sentences(t("music_offline_young_desc"), ageNote()))
        : keyedNotice("music_offline_panel")
      : html`<div id="musicLibraryList" class="music-library"><p class="panel-desc" role="status">${t("music_loading_catalog")}</p></div>`,
  });
  if (!isOffline) await drawLibrary();
}

const notice = (title: string, text: string) =>
  html`<div class="notice">${renderUiIcon("info")}<p><strong>${title}</strong><br>${text}</p></div>`;
/**
 * "music_offline_panel" stands for the two texts "music_offline_panel_title" and
 * "music_offline_panel_desc".
 */
const keyedNotice = (key: TextPart<"", "_title"> & TextPart<"", "_desc">) =>
  notice(t(`${key}_title`), t(`${key}_desc`));

/** Draws the list again if its screen is still open. */
async function drawLibrary(): Promise<void> {
  // The two requests do not depend on each other, so they run together. If the stored tracks
  // cannot be read, the catalogue is still shown, with every track offered for download.
  const [catalog, stored] = await Promise.all([
    fetchMusicLibraryCatalog(),
    listDownloadedMusicTracks().catch((): StoredTrack[] => []),
  ]);
  // Looked up after the wait, because the player may have left the screen meanwhile.
  const list = document.getElementById("musicLibraryList");
  if (!list) return;
  // The open sections and the focus must be read before `redraw` replaces these elements. At the
  // first drawing there are no sections yet, and `libraryMarkup` decides which ones are open.
  const sections = [...list.querySelectorAll<HTMLDetailsElement>("details[data-music-section]")];
  const leftOpen = new Map(sections.map(({ dataset, open }) => [dataset["musicSection"], open]));
  const focusedRow = document.activeElement?.closest(".music-row")?.id;

  if (!catalog) redraw(list, keyedNotice("music_catalog_unavailable"));
  else if (!catalog.tracks.length) redraw(list, html`<p class="panel-desc">${t("music_catalog_empty")}</p>`);
  else redraw(list, libraryMarkup(catalog.tracks, stored, leftOpen));
  updatePreviewButtons();
  // The old button no longer exists, so the focus goes to the first button of the same row, which
  // is the one for the preview.
  if (focusedRow) document.getElementById(focusedRow)?.querySelector<HTMLElement>("button")?.focus();
}

/**
 * Only a list with exactly one known group decides: ["primaire"] gives "primaire", while
 * ["primaire", "lycee"], an empty list or "x" gives "tous". So each track appears in exactly one
 * section.
 */
function groupOf({ audience }: MusicCatalogTrack): ListenerGroup {
  const only = Array.isArray(audience) && audience.length === 1 ? audience[0] : "tous";
  return SECTIONS.some(([group]) => group === only) ? only : "tous";
}

function libraryMarkup(
  tracks: readonly MusicCatalogTrack[],
  stored: readonly StoredTrack[],
  leftOpen: ReadonlyMap<string | undefined, boolean>,
): Markup {
  const { settings, profile } = viewData();
  const kept = new Set(stored.map(({ id }) => id));
  // At first, the section of this group is open, and so is each section with a downloaded track.
  // Once a section has been drawn, its state in `leftOpen` takes precedence, so a closed section
  // stays closed.
  const preferred = pupilAudience(settings, profile) ?? "tous";
  // Counts only tracks of the catalogue. The summary counts all stored tracks, even those the
  // server no longer lists, so the two numbers need not add up to the size of the catalogue.
  const missing = tracks.filter(({ id }) => !kept.has(id)).length;
  const size = sizeText(stored.reduce((sum, { sizeBytes }) => sum + sizeBytes, 0));

  return html`<section class="info-panel music-storage">
  <div><h2 class="panel-kicker">${t("music_storage_kicker")}</h2>
  <p>${_ti18nFormat(t("music_storage_summary"), { n: stored.length, size })}</p></div>
  ${missing > 0 && html`<button type="button" class="mini-action-btn" ${uiActionAttrs(downloadAll)}>${renderUiIcon("download")} ${_ti18nFormat(t("music_btn_dl_all"), { n: missing })}</button>`}
  <label><input type="checkbox" id="includeExtrasToggle" ${settings.includeExtraMusic !== false && "checked"} ${uiActionAttrs(({ target }) => toggleIncludeExtraMusic((target as HTMLInputElement).checked))}>${t("music_include_extras_label")}</label>
</section>
${SECTIONS.map(([group, key]) => {
  const rows = tracks.filter((track) => groupOf(track) === group);
  if (!rows.length) return "";
  const isOpen = leftOpen.get(group) ?? (group === preferred || rows.some(({ id }) => kept.has(id)));
  return html`<details class="fold music-section" data-music-section="${group}" ${isOpen && "open"}>
  <summary><span>${t(`${key}_label`)} (${rows.length}) <small class="panel-desc">${t(`${key}_desc`)}</small></span></summary>
  <ul>${rows.map((track) => catalogRow(track, kept.has(track.id)))}</ul>
</details>`;
})}
${embeddedList(tracks)}`;
}

/** All rows have the same buttons. For screen readers, their names contain the title. */
const previewButton = (id: string, listen: () => unknown) =>
  html`<button type="button" class="mini-action-btn" data-preview-id="${id}" aria-describedby="musicTitle-${id}" ${uiActionAttrs(listen)}>${previewFace(id)}</button>`;

/** The ids of the tracks that are being downloaded. */
const underway = new Set<string>();

/**
 * The second button downloads or deletes, as decided by `isStored` when the row is drawn, so the
 * list must be drawn again after either action. The empty element at the end is where
 * `showProgress` puts the bar and a failed download its message.
 */
function catalogRow(track: MusicCatalogTrack, isStored: boolean): Markup {
  const { id, title, sizeBytes, addedAt } = track;
  // An unreadable date gives NaN, and the comparison is then false, so there is no badge.
  const isNew = Date.now() - Date.parse(addedAt) < NEW_MS;
  const label = t(isStored ? "music_btn_delete" : "music_btn_download");
  const act = isStored ? deleteMusicTrackFromUi : downloadMusicTrackFromUi;
  return html`<li class="music-row" id="musicRow-${id}">
  <div><strong id="musicTitle-${id}">${isNew && html`<span class="chip is-lit">${t("music_new_badge")}</span> `}${_cleanMusicTitle(title)}${isStored && renderUiIcon("check")}</strong>
  <small class="panel-desc">${sizeText(sizeBytes)} · ${_ti18nFormat(t("music_added_on"), { date: dayText(addedAt) })}</small></div>
  ${previewButton(id, () => previewMusicTrack(id))}
  <button type="button" class="mini-action-btn" title="${label}" aria-label="${label}" aria-describedby="musicTitle-${id}" ${underway.has(id) && "disabled"} ${uiActionAttrs(() => act(id))}>${renderUiIcon(isStored ? "trash" : "download")}<span>${label}</span></button>
  <div class="music-progress" id="musicProgress-${id}"></div>
</li>`;
}

/**
 * "assets/Own%201.mp3" becomes "own 1.mp3". Without a slash `lastIndexOf` gives -1, and the whole
 * address is the name.
 */
function fileNameOf(address: string): string {
  const name = address.slice(address.lastIndexOf("/") + 1);
  // A percent sign without two hexadecimal digits after it, as in "100%.mp3", makes decoding
  // throw. The name is then used as it is.
  try {
    return decodeURIComponent(name).toLowerCase();
  } catch {
    return name.toLowerCase();
  }
}

/** The application's own tracks, except those that are also on the server. */
function embeddedList(tracks: readonly MusicCatalogTrack[]): Markup | string {
  const listed = new Set(tracks.map(({ filename }) => String(filename).toLowerCase()));
  // The position is noted before filtering, because `previewEmbeddedTrack` receives it as the
  // place in the complete list. If the first of two tracks is left out, the second keeps the
  // number 1.
  const rows = (musicGlobals.__BGM_EMBEDDED_SNAPSHOT__ ?? [])
    .map((address, index) => ({ index, name: fileNameOf(address) }))
    .filter(({ name }) => name && !listed.has(name));
  if (!rows.length) return "";
  return html`<details class="fold music-section" data-music-section="embedded">
  <summary><span>${_ti18nFormat(t("music_embedded_summary"), { n: rows.length })} <small class="panel-desc">${t("music_embedded_desc")}</small></span></summary>
  <ul>${rows.map(({ index, name }) => html`<li class="music-row"><strong id="musicTitle-embedded-${index}">${titleFromFile(name)}</strong>${previewButton(`embedded-${index}`, () => previewEmbeddedTrack(index))}</li>`)}</ul>
</details>`;
}

async function downloadAll(): Promise<void> {
  await telechargerToutesMusiques();
  await redrawIfShown();
  // The button disappears with the last track, so the focus must move.
  focusNewPart(document.getElementById("musicLibraryList"));
}

/**
 * Checking first saves the requests when the screen is gone. `drawLibrary` checks once more after
 * its own wait.
 */
const redrawIfShown = async () => {
  if (document.getElementById("musicLibraryList")) await drawLibrary();
};

/** The list may have been drawn again since the last part was received. */
function showProgress(id: string, percent: number): void {
  const place = document.getElementById(`musicProgress-${id}`);
  if (!place) return;
  // The bar is made once, and later calls only change its width. After a redraw the place is
  // empty, so the bar is made anew.
  if (!document.getElementById(`musicProgressFill-${id}`))
    redraw(place, html`<div class="bar"><span id="musicProgressFill-${id}"></span></div>`);
  document.getElementById(`musicProgressFill-${id}`)!.style.inlineSize = `${percent}%`;
}

async function downloadMusicTrackFromUi(id: string): Promise<void> {
  // Nothing is awaited between this check and `add`, so two quick clicks cannot both get through.
  if (underway.has(id)) return;
  underway.add(id);
  try {
    // Asked for again, so that the address and size are the current ones and not those from when
    // the list was drawn.
    const catalog = await fetchMusicLibraryCatalog();
    if (!catalog) throw new Error(t("music_catalog_unavailable_desc"));
    const track = catalog.tracks.find((other) => other.id === id);
    // The track may have been taken off the server since the list was drawn.
    if (!track) return;
    showProgress(id, 0);
    await downloadMusicTrack(track, (received, total) => showProgress(id, Math.round((received / total) * 100)));
    // Must come before the redraw: `catalogRow` disables the button of a track in `underway`, and
    // the new delete button would stay disabled.
    underway.delete(id);
    await refreshBgmPlaylist();
    await redrawIfShown();
  } catch (error) {
    // Looked up only now, since the row may have been replaced during the download. If the screen
    // was left, the message is dropped.
    const place = document.getElementById(`musicProgress-${id}`);
    const msg = failureText(error as Error);
    if (place)
      redraw(
        place,
        html`<p class="notice is-error" role="alert">${_ti18nFormat(t("music_delete_error_prefix"), { msg })}</p>`,
      );
  } finally {
    // Covers the early return and the errors. After a success the id is already gone, and this
    // does nothing.
    underway.delete(id);
  }
}

async function deleteMusicTrackFromUi(id: string): Promise<void> {
  if (!confirm(t("music_delete_confirm"))) return;
  try {
    await deleteMusicTrack(id);
    // Deleting has revoked the track's address, so the playlist must be rebuilt without it.
    await refreshBgmPlaylist();
    await redrawIfShown();
  } catch (error) {
    // An error may have an empty message, and then the general text is used.
    const msg = failureText(error as Error) || t("music_delete_error_default");
    alert(_ti18nFormat(t("music_delete_error_prefix"), { msg }));
  }
}
