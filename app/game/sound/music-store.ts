// Music downloaded from the maker's server. It is stored on this device and can be played offline.
import { type DBSchema, type IDBPDatabase, openDB } from "idb";
import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import type { MusicCatalogTrack, MusicReplies } from "../../rules/replies/music-replies.ts";
import { addressOf } from "../../rules/replies/request-address.ts";
import { BGM_TRACKS, musicGlobals, setBgmTracks } from "./bgm-tracks.ts";
import { megabytes } from "./music-titles.ts";

/**
 * The form in which a track lies in the database. `id` is the key, so storing a track again
 * replaces its record.
 */
interface MusicTrackRecord {
  /** The file name without its extension. */
  id: string;
  filename: string;
  title: string;
  /**
   * The size of the data received, which may differ from the one in the catalogue.
   */
  sizeBytes: number;
  blob: Blob;
  /** An ISO date. */
  downloadedAt: string;
}
/**
 * What lists work with: everything but the sound data itself.
 */
export type StoredTrack = Omit<MusicTrackRecord, "blob">;

type MusicCatalog = MusicReplies["GET /api/music/library"];

interface MusicSchema extends DBSchema {
  tracks: { key: string; value: MusicTrackRecord };
}

async function openMusicDb(): Promise<IDBPDatabase<MusicSchema>> {
  if (!("indexedDB" in globalThis)) throw new Error(t("music_err_idb"));
  try {
    // `upgrade` runs only when the database is new or the version number rises. A change to the
    // stores therefore needs a higher number here.
    return await openDB<MusicSchema>("tallyfoxMusic", 1, {
      upgrade(db) {
        if (!db.objectStoreNames.contains("tracks")) db.createObjectStore("tracks", { keyPath: "id" });
      },
    });
  } catch (error) {
    // The fallback is for a rejection without any error object.
    throw error ?? new Error(t("music_err_idb_open"));
  }
}

/**
 * Every operation opens its own connection and closes it again, even after an error. The `await`
 * in the return matters: without it, `finally` would close the connection before the operation has
 * ended.
 */
async function withDb<Result>(use: (db: IDBPDatabase<MusicSchema>) => Promise<Result>): Promise<Result> {
  const db = await openMusicDb();
  try {
    return await use(db);
  } finally {
    db.close();
  }
}

const dbGetAll = (): Promise<MusicTrackRecord[]> => withDb((db) => db.getAll("tracks"));
const dbGet = (id: string): Promise<MusicTrackRecord | undefined> => withDb((db) => db.get("tracks", id));
export const dbPut = (record: MusicTrackRecord): Promise<string> => withDb((db) => db.put("tracks", record));
const dbDelete = (id: string): Promise<void> => withDb((db) => db.delete("tracks", id));

/**
 * Gives null for every kind of failure: offline, no connection, an error status, unreadable JSON
 * or a wrong form. Callers need only one check, but cannot tell the reasons apart.
 */
export async function fetchMusicLibraryCatalog(): Promise<MusicCatalog | null> {
  if (isOfflineMode()) return null;
  try {
    const reply = await fetch(addressOf(ONLINE_SERVER_URL, "GET /api/music/library", {}), { cache: "no-store" });
    if (!reply.ok) return null;
    const catalog = await reply.json();
    // Only the outer form is checked; the entries are passed on as they arrived.
    return catalog?.ok === true && Array.isArray(catalog.tracks) ? catalog : null;
  } catch {
    return null;
  }
}

const isFull = ({ name }: Error) => name === "QuotaExceededError";

/** Browsers report these errors without a reason or in English. In a private window, storing may always fail. */
export function failureText(error: Error): string {
  // Must be asked first, because this error is a `DOMException` too and would otherwise get the
  // general text about the database.
  if (isFull(error)) return runtimeUi("il n'y a plus assez de place sur cet appareil.");
  if (error instanceof DOMException) return t("music_err_idb_open");
  // `fetch` reports a failed connection as a `TypeError`.
  return error instanceof TypeError ? t("music_catalog_unavailable_desc") : error.message;
}

type Progress = (received: number, total: number) => void;

/**
 * Rejects on any failure. The record is written only after the whole body has been read, so a
 * broken download leaves no partial track behind.
 */
export async function downloadMusicTrack(track: MusicCatalogTrack, onProgress?: Progress): Promise<Blob> {
  if (!track?.url || !track.id) throw new Error(t("music_err_invalid_track"));
  if (isOfflineMode()) throw new Error(t("music_menu_offline_subtitle"));
  const reply = await fetch(ONLINE_SERVER_URL + track.url);
  // `fetch` also succeeds for a status such as 404, and the error page would be stored as music.
  if (!reply.ok) throw new Error(_ti18nFormat(t("music_err_dl_http"), { status: reply.status }));

  // A missing header gives `Number(null)`, which is 0, and then the size in the catalogue counts.
  // If that is missing too, the total is 0 and no share can be computed, so the body is read in
  // one go.
  const total = Number(reply.headers.get("content-length")) || track.sizeBytes || 0;
  const blob =
    reply.body && onProgress && total > 0 ? await readWithProgress(reply.body, total, onProgress) : await reply.blob();
  await dbPut({
    id: track.id,
    filename: track.filename,
    title: track.title,
    sizeBytes: blob.size,
    blob,
    downloadedAt: new Date().toISOString(),
  });
  // An address made earlier still leads to the old data. Without this, `getLocalMusicTrackUrl`
  // would go on returning it.
  forgetAddress(track.id);
  return blob;
}

async function readWithProgress(body: ReadableStream<BlobPart>, total: number, onProgress: Progress): Promise<Blob> {
  const chunks: BlobPart[] = [];
  const reader = body.getReader();
  let received = 0;
  // The next piece is read both before the first round and after each one. An error in the stream
  // leaves the loop, so no incomplete blob is returned.
  for (let { done, value } = await reader.read(); !done; { done, value } = await reader.read()) {
    chunks.push(value!);
    received += (value as Uint8Array).length;
    try {
      onProgress(received, total);
    } catch {
      // If the progress cannot be shown, the download continues.
    }
  }
  return new Blob(chunks, { type: "audio/mpeg" });
}

export async function deleteMusicTrack(id: string): Promise<void> {
  // The record goes first: if that fails, the track is still stored and its address keeps working.
  await dbDelete(id);
  forgetAddress(id);
}

export const listDownloadedMusicTracks = async (): Promise<StoredTrack[]> =>
  (await dbGetAll()).map(({ blob: _, ...track }) => track);

/** The addresses with which this page plays the stored tracks. */
const _musicObjectUrls = new Map<string, string>();

/**
 * Revoking lets the browser release the data. The playlist may still contain the address, so
 * callers that change stored tracks run `refreshBgmPlaylist` afterwards.
 */
function forgetAddress(id: string): void {
  const address = _musicObjectUrls.get(id);
  if (!address) return;
  URL.revokeObjectURL(address);
  _musicObjectUrls.delete(id);
  delete musicGlobals.__BGM_BLOB_FILENAME_MAP__?.[address];
}

/**
 * Returns the same address for a track until `forgetAddress` removes it, so a refresh does not
 * change the entries of the playlist. Gives null if the track is not stored.
 */
export async function getLocalMusicTrackUrl(id: string): Promise<string | null> {
  const blob = _musicObjectUrls.has(id) ? undefined : (await dbGet(id))?.blob;
  // Another call may have created the address in the meantime.
  if (blob && !_musicObjectUrls.has(id)) _musicObjectUrls.set(id, URL.createObjectURL(blob));
  return _musicObjectUrls.get(id) ?? null;
}

/**
 * Addresses that begin with "blob:" belong to downloaded tracks, so what remains are the
 * application's own, each once.
 */
const embeddedTracks = () => [...new Set(BGM_TRACKS.filter((track) => !track.startsWith("blob:")))];

/** Adds the downloaded tracks after those of the application. */
export async function refreshBgmPlaylist(): Promise<void> {
  // Taken only if it is missing. Afterwards `renewEmbeddedTracks` replaces it.
  musicGlobals.__BGM_EMBEDDED_SNAPSHOT__ ??= embeddedTracks();
  try {
    const extra: string[] = [];
    // One after the other, so the tracks stay ordered by id.
    for (const { id, filename } of await listDownloadedMusicTracks()) {
      const address = await getLocalMusicTrackUrl(id);
      if (!address) continue;
      extra.push(address);
      musicGlobals.__BGM_BLOB_FILENAME_MAP__ ??= {};
      // An address of this kind says nothing about the file, so the name is kept beside it.
      musicGlobals.__BGM_BLOB_FILENAME_MAP__[address] = filename || id || "";
    }
    // A setting that was never made counts as yes.
    const isWanted = viewData().settings.includeExtraMusic !== false;
    setBgmTracks([...musicGlobals.__BGM_EMBEDDED_SNAPSHOT__, ...(isWanted ? extra : [])]);
  } catch (error) {
    // The playlist is set in the last step, so after an earlier error it stays as it was.
    console.warn("[music-library] refresh fail:", (error as Error).message);
  }
}

export const initMusicLibrary = (): Promise<void> => refreshBgmPlaylist().catch(() => {});

/** The application's own tracks may be loaded later, or change. */
export function renewEmbeddedTracks(): void {
  // Without a list there has been no refresh yet, and the first one will take the tracks that are
  // there by then.
  if (!musicGlobals.__BGM_EMBEDDED_SNAPSHOT__) return;
  musicGlobals.__BGM_EMBEDDED_SNAPSHOT__ = embeddedTracks();
  void initMusicLibrary();
}

export function toggleIncludeExtraMusic(checked: unknown): void {
  const data = loadData();
  // Saved before the refresh, which reads this setting from the saved data.
  data.settings.includeExtraMusic = Boolean(checked);
  saveData(data);
  void refreshBgmPlaylist();
}

const tell = (key: TextKey, values = {}) => page.showOnlineToast?.(_ti18nFormat(t(key), values));

let downloadsAll = false;

export async function telechargerToutesMusiques(): Promise<void> {
  // The flag is set before anything is awaited, so a second call during the downloads ends here,
  // without a question or a message.
  if (downloadsAll) return;
  downloadsAll = true;
  try {
    await downloadMissing();
  } finally {
    // Also after an error, or no further attempt would be possible until the page is loaded again.
    downloadsAll = false;
  }
}

async function downloadMissing(): Promise<void> {
  const [catalog, stored] = await Promise.all([
    fetchMusicLibraryCatalog(),
    listDownloadedMusicTracks().catch((): StoredTrack[] => []),
  ]);
  if (!catalog) {
    tell("music_catalog_unavailable_desc");
    return;
  }
  const kept = new Set(stored.map(({ id }) => id));
  const missing = catalog.tracks.filter(({ id }) => !kept.has(id));
  const total = missing.length;
  if (!total) {
    tell("music_dl_all_already");
    return;
  }
  // One missing size would turn the whole sum into NaN.
  const bytes = missing.reduce((sum, { sizeBytes }) => sum + (sizeBytes || 0), 0);
  if (!confirm(_ti18nFormat(t("music_dl_all_confirm"), { n: total, mb: megabytes(bytes) }))) return;

  let done = 0;
  let failed = 0;
  // One at a time, so that a full storage is noticed before the next request is sent.
  for (const track of missing) {
    if (isOfflineMode()) break;
    try {
      await downloadMusicTrack(track);
      done++;
    } catch (error) {
      failed++;
      console.warn("[music dl-all] fail for", track.id, failureText(error as Error));
      if (isFull(error as Error)) {
        // All following downloads would fail too.
        failed = total - done;
        break;
      }
    }
    if (done % 3 === 0) tell("music_dl_progress_toast", { done, total });
  }
  // Once for all tracks, and also after failures, so that those which did arrive can be played.
  await refreshBgmPlaylist();
  tell(failed ? "music_dl_all_partial" : "music_dl_all_success", { done, total, failed });
}
