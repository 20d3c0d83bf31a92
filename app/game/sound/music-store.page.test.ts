/*
 * Checks downloading, storing and listing of music against the browser's own database, with
 * `fetch` replaced. A test fills `replies`, whose keys are matched with the end of the address,
 * and a request that matches none gets a short text in place of sound. `requests` and `toasts`
 * record what was sent and announced. Stored tracks, playlist and settings outlive a test, so
 * `beforeEach` resets them before the replies are set up.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { mergeKeyedTexts } from "../../core/language/legacy-text.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import type { MusicCatalogTrack } from "../../rules/replies/music-replies.ts";
import { BGM_TRACKS, musicGlobals, setBgmTracks } from "./bgm-tracks.ts";
import {
  deleteMusicTrack,
  downloadMusicTrack,
  fetchMusicLibraryCatalog,
  listDownloadedMusicTracks,
  refreshBgmPlaylist,
  renewEmbeddedTracks,
  telechargerToutesMusiques,
  toggleIncludeExtraMusic,
} from "./music-store.ts";

/**
 * The size matters: a reply without a length header takes its total from here, and without a total
 * no progress would be reported.
 */
const track = (id: string): MusicCatalogTrack => ({
  id,
  filename: `${id}.mp3`,
  title: id,
  audience: [],
  sizeBytes: 2 ** 19,
  addedAt: "2026-01-01T00:00:00Z",
  url: `/music/${id}.mp3`,
});

// Only these texts need their placeholders filled in. For the others, the tests expect the key
// itself as the text.
mergeKeyedTexts({
  fr: { music_dl_progress_toast: "{done}/{total}", music_dl_all_partial: "{done}/{total}, {failed} failed" },
});
const toasts: string[] = [];
const requests: string[] = [];
/** The server's replies, by the end of the address. */
let replies: Record<string, () => Response>;

function play(settings: object): void {
  const data = loadData();
  Object.assign(data.settings, settings);
  saveData(data);
}

beforeEach(async () => {
  localStorage.clear();
  play({ rgpdConsent: true, onlineAgeConfirmed: true, userType: "parent" });
  for (const { id } of await listDownloadedMusicTracks()) await deleteMusicTrack(id);
  // `refreshBgmPlaylist` fills this list only if it is missing, so the tracks of the previous test
  // would otherwise remain.
  delete musicGlobals.__BGM_EMBEDDED_SNAPSHOT__;
  setBgmTracks([]);
  toasts.length = 0;
  requests.length = 0;
  replies = {};
  page.showOnlineToast = (message) => toasts.push(message);
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address) => {
    requests.push(String(address));
    const reply = Object.entries(replies).find(([end]) => String(address).endsWith(end))?.[1];
    return reply ? reply() : new Response("sound");
  });
  vi.spyOn(globalThis, "confirm").mockReturnValue(true);
  vi.spyOn(console, "warn").mockReturnValue();
});
afterEach(() => {
  delete page.showOnlineToast;
  vi.restoreAllMocks();
});

const catalog = (...ids: string[]) => ({
  "/api/music/library": () => Response.json({ ok: true, tracks: ids.map(track) }),
});

test("an incomplete catalogue is refused, and offline no request is sent", async () => {
  // All four arrive with status 200, so only the check of their form can refuse them.
  for (const broken of [{ ok: false, tracks: [] }, { ok: true }, null, "x"]) {
    replies = { library: () => Response.json(broken) };
    expect(await fetchMusicLibraryCatalog()).toBeNull();
  }
  replies = { library: () => new Response("{", { status: 500 }) };
  expect(await fetchMusicLibraryCatalog()).toBeNull();
  play({ offlineMode: true });
  requests.length = 0;
  expect(await fetchMusicLibraryCatalog()).toBeNull();
  await expect(downloadMusicTrack(track("a"))).rejects.toThrow("music_menu_offline_subtitle");
  expect(requests).toEqual([]);
});

test("a download reports its progress and is only stored if it is complete", async () => {
  // `pop` takes from the end, so the pieces arrive as "f", "de" and "abc", and the sums are 1, 3
  // and 6. The next pull breaks the stream.
  const chunks = ["abc", "de", "f"].map((text) => new TextEncoder().encode(text));
  const broken = new ReadableStream({
    pull(controller) {
      const chunk = chunks.pop();
      if (chunk) controller.enqueue(chunk);
      else controller.error(new Error("cut"));
    },
  });
  replies = { "/a.mp3": () => new Response(broken), "/b.mp3": () => new Response("", { status: 404 }) };
  const seen: number[] = [];
  await expect(downloadMusicTrack(track("a"), (received) => seen.push(received))).rejects.toThrow("cut");
  await expect(downloadMusicTrack(track("b"))).rejects.toThrow();
  expect([seen, await listDownloadedMusicTracks()]).toEqual([[1, 3, 6], []]);

  replies = { "/a.mp3": () => new Response("whole", { headers: { "content-type": "audio/ogg" } }) };
  // An error in the callback must not end the download. Since a callback is given, the body is
  // read piece by piece, and the type is then "audio/mpeg" whatever the header says.
  const blob = await downloadMusicTrack(track("a"), () => {
    throw new Error("the screen is gone");
  });
  expect([blob.type, await blob.text()]).toEqual(["audio/mpeg", "whole"]);
  // The size is that of the five bytes received, not the one named in the catalogue.
  expect(await listDownloadedMusicTracks()).toMatchObject([{ id: "a", filename: "a.mp3", sizeBytes: 5 }]);
});

test("downloaded tracks are listed after the application's own, even if those are loaded later", async () => {
  // Stored in reverse, because the database returns its records ordered by id.
  await downloadMusicTrack(track("pri-b"));
  await downloadMusicTrack(track("pri-a"));
  await refreshBgmPlaylist();
  const extra = [...BGM_TRACKS];
  expect(extra.map((address) => musicGlobals.__BGM_BLOB_FILENAME_MAP__![address])).toEqual(["pri-a.mp3", "pri-b.mp3"]);

  // This replaces the whole playlist, so the downloaded tracks are missing until
  // `renewEmbeddedTracks` puts them back. The repeated track may appear only once.
  setBgmTracks(["own 1.mp3", "own 1.mp3", "own2.mp3"]);
  renewEmbeddedTracks();
  const own = ["own%201.mp3", "own2.mp3"];
  // The refresh is started without being awaited, so the result has to be polled.
  await vi.waitFor(() => expect(BGM_TRACKS).toEqual([...own, ...extra]));
  toggleIncludeExtraMusic(false);
  await vi.waitFor(() => expect(BGM_TRACKS).toEqual(own));
  toggleIncludeExtraMusic(true);
  await vi.waitFor(() => expect(BGM_TRACKS).toEqual([...own, ...extra]));
  await deleteMusicTrack("pri-a");
  await refreshBgmPlaylist();
  // The remaining track keeps the address it had before, because addresses are reused.
  expect(BGM_TRACKS).toEqual([...own, extra[1]]);
});

test("all missing tracks are downloaded once, and failures are reported", async () => {
  await downloadMusicTrack(track("kept"));
  requests.length = 0;
  replies = {
    ...catalog("a", "b", "kept", "c", "d", "e", "f"),
    "/a.mp3": () => new Response("", { status: 500 }),
    "/d.mp3": () => new Response("", { status: 500 }),
  };
  // The second call finds the first one running and returns at once, so there is one question and
  // one request for each track.
  await Promise.all([telechargerToutesMusiques(), telechargerToutesMusiques()]);
  expect(requests.map((address) => address.match(/\w+(?=\.mp3)/)?.[0]).join("")).toBe("abcdef");
  expect(confirm).toHaveBeenCalledOnce();
  // "a" fails, so 0 of 6 are done at the first message. "b" and "c" bring 2, "d" fails, and "e"
  // makes 3, which gives the second message. "f" makes 4, told only in the summary.
  expect(toasts).toEqual(["0/6", "3/6", "4/6, 2 failed"]);
  // Four new tracks and the one that was kept.
  expect(BGM_TRACKS.length).toBe(5);

  toasts.length = 0;
  replies = catalog("kept", "b");
  await telechargerToutesMusiques();
  // The catalogue request now gets the text "sound", which is not JSON, so the catalogue counts as
  // unavailable.
  replies = {};
  await telechargerToutesMusiques();
  expect(toasts).toEqual(["music_dl_all_already", "music_catalog_unavailable_desc"]);
});

test("a full storage stops the remaining downloads and is reported", async () => {
  vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  replies = catalog("a", "b", "c");
  await telechargerToutesMusiques();
  expect(requests.filter((address) => address.endsWith(".mp3")).length).toBe(1);
  expect(console.warn).toHaveBeenCalledWith("[music dl-all] fail for", "a", expect.stringContaining("assez de place"));
  // Nothing was stored, so all three count as failed, although only one was requested. The loop
  // ends before a progress message.
  expect(toasts).toEqual(["0/3, 3 failed"]);
});
