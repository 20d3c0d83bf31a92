/*
 * Drives the music library screen in a browser, with `fetch` replaced and real audio elements. The
 * catalogue is answered at once, while the request for a track stays open until the test calls
 * `release`, so a test can leave the screen or start another preview in between. Each element
 * passed to `play` is recorded, and `sounding` counts those that are not paused. Settings go into
 * the saved data before the screen is opened, because the screen reads them while it is drawn.
 */
import axe from "axe-core";
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import "../../core/screen/page-listeners.ts";
import "../../core/language/saved-language.ts";
import "../../style.css";
import "../../texts/area.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { BGM } from "./bgm.ts";
import { musicGlobals, setBgmTracks } from "./bgm-tracks.ts";
import { PREVIEW_MAX_MS, stopMusicPreview } from "./music-preview.ts";
import { menuBibliothequeMusicale } from "./music-screen.ts";
import { deleteMusicTrack, listDownloadedMusicTracks } from "./music-store.ts";
import { dayText, sizeText } from "./music-titles.ts";
import { makeSound } from "./testing.ts";

const day = (ago: number) => new Date(Date.now() - ago * 86_400_000).toISOString();
/**
 * `audience` is `unknown` so that a test can also send a value that is not a list, such as "x".
 * The title of "b" is markup: without escaping it would become an image instead of readable text.
 */
const track = (id: string, audience: unknown, addedAt = day(60)) => {
  const title = id === "b" ? "<img src=x onerror=alert(1)>" : `pri-all-${id}`;
  return { id, filename: `${id}.mp3`, title, audience, sizeBytes: 2 ** 20, addedAt, url: `/music/${id}.mp3` };
};
/**
 * New means less than seven days old, so "a" with 6 days gets the badge and "b" with 8 days does
 * not. "c" has two audiences and "d" has no list, so both belong to the section "tous".
 */
const TRACKS = [
  track("a", ["primaire"], day(6)),
  track("b", ["college"], day(8)),
  track("c", ["primaire", "lycee"]),
  track("d", "x", "never"),
];

/** A silent track, as sent by the server. */
const silence = () => new Response(makeSound(0, 10), { headers: { "content-type": "audio/wav" } });

/** Requests for tracks wait until the test answers them. */
const waiting = new Map<string, () => void>();
const played: HTMLMediaElement[] = [];
/**
 * Taken before the spy is installed; otherwise the replacement in `beforeEach` would call itself
 * without end.
 */
const play = HTMLMediaElement.prototype.play;

function save(settings: object): void {
  const data = loadData();
  Object.assign(data.settings, settings);
  saveData(data);
}

// Browsers may refuse to play sound until the user has interacted with the page.
beforeAll(() => userEvent.click(document.body));
beforeEach(async () => {
  localStorage.clear();
  save({ rgpdConsent: true, onlineAgeConfirmed: true, userType: "eleve", defaultLevel: "5eme" });
  // Clearing `localStorage` leaves IndexedDB as it is, so the tracks stored by the previous test
  // are deleted here.
  for (const { id } of await listDownloadedMusicTracks()) await deleteMusicTrack(id);
  // The first name equals "a.mp3" of the server apart from its case, so only the second one may
  // appear among the embedded tracks.
  musicGlobals.__BGM_EMBEDDED_SNAPSHOT__ = ["assets/A.mp3", "assets/pri-les_deux-renards.mp3"];
  document.body.innerHTML = `<main id="app"></main>`;
  waiting.clear();
  played.length = 0;
  // "/music/a.mp3" yields the id "a" and waits in `waiting`. An address without ".mp3" gets the
  // catalogue.
  vi.spyOn(globalThis, "fetch").mockImplementation((address) => {
    const id = /(\w+)\.mp3$/.exec(String(address))?.[1];
    if (!id) return Promise.resolve(Response.json({ ok: true, tracks: TRACKS }));
    return new Promise((done) => waiting.set(id, () => done(silence())));
  });
  vi.spyOn(HTMLMediaElement.prototype, "play").mockImplementation(function (this: HTMLMediaElement) {
    played.push(this);
    // Repeated sounds do not end, however long the test takes.
    this.loop = true;
    return play.call(this);
  });
  vi.spyOn(globalThis, "confirm").mockReturnValue(true);
});
afterEach(() => {
  stopMusicPreview({ keepGamePaused: true });
  BGM.stop();
  setBgmTracks([]);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const $ = <Found extends HTMLElement>(selector: string) => document.querySelector<Found>(selector);
const preview = (id: string) => $(`[data-preview-id="${id}"]`)!.click();
/**
 * `expect.unreachable()` throws as long as the request has not been made, and `waitFor` then tries
 * again.
 */
const release = (id: string) => vi.waitFor(() => (waiting.get(id) ?? expect.unreachable())());
/**
 * An element that was played twice is recorded twice, so duplicates are removed before counting.
 */
const sounding = () => [...new Set(played)].filter(({ paused }) => !paused).length;

test("tracks are listed by age group with escaped titles, and marked as new or downloaded", async () => {
  await menuBibliothequeMusicale();
  const sections = [...document.querySelectorAll<HTMLDetailsElement>("[data-music-section]")];
  expect(sections.map(({ dataset, open }) => [dataset["musicSection"], open])).toEqual([
    ["primaire", false],
    ["college", true],
    ["tous", false],
    ["embedded", false],
  ]);
  for (const section of sections) section.open = true;
  expect(sections.map((section) => [...section.querySelectorAll("strong")].map((title) => title.innerText))).toEqual([
    ["Nouveau a"],
    ["<img src=x onerror=alert(1)>"],
    ["c", "d"],
    ["Les deux renards"],
  ]);
  // Text that is still fading in could fail the contrast check.
  for (const animation of document.getAnimations()) animation.finish();
  const { violations } = await axe.run(document.body);
  expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
});

test("a download shows its progress, and does not disturb a game started meanwhile", async () => {
  await menuBibliothequeMusicale();
  // A click first asks for the catalogue again, so it is that request which fails here, not the
  // one for the track.
  vi.mocked(fetch).mockRejectedValueOnce(new TypeError("Failed to fetch"));
  $("#musicRow-b button:not([data-preview-id])")!.click();
  await vi.waitFor(() => expect($("#musicRow-b")!.innerText).toContain("Le serveur ne répond pas."));
  $("#musicRow-b button:not([data-preview-id])")!.click();
  await release("b");
  await vi.waitFor(() => expect($('#musicRow-b [data-ui-icon="trash"]')).not.toBeNull());
  // The list has been drawn again after the download, and the section must still be open.
  expect($("#musicRow-b")!.closest("details")!.open).toBe(true);

  $("#musicRow-a button:not([data-preview-id])")!.click();
  await vi.waitFor(() => expect($("#musicProgressFill-a")).not.toBeNull());
  $("#app")!.innerHTML = "a game";
  await release("a");
  await vi.waitFor(async () => expect((await listDownloadedMusicTracks()).length).toBe(2));
  // The track is stored before the playlist and the screen are renewed, so a late redraw gets time
  // to show itself.
  await new Promise((done) => setTimeout(done, 50));
  expect($("#app")!.innerHTML).toBe("a game");
});

test("only one preview plays at a time, and the music is restored once", async () => {
  setBgmTracks([URL.createObjectURL(await silence().blob())]);
  save({ musicVolume: 0.3 });
  BGM.setVolume(0.3);
  BGM.menu();
  await vi.waitFor(() => expect(sounding()).toBe(1));
  const background = BGM._audio!;
  await menuBibliothequeMusicale();
  preview("a");
  await vi.waitFor(() => expect(waiting.has("a")).toBe(true));
  preview("b");
  await release("b");
  await vi.waitFor(() => expect($('[data-preview-id="b"]')!.title).toBe("Arrêter"));
  // "a" arrives although "b" was chosen after it. Its late arrival must not start a second sound.
  await release("a");
  await new Promise((done) => setTimeout(done, 50));
  expect([sounding(), background.paused, played.at(-1)!.volume]).toEqual([1, true, 0.3]);
  // The same calls as when the settings screen is closed.
  BGM.menu();
  BGM.setVolume(0.5);
  expect(sounding()).toBe(1);

  // A second press on the same button ends the preview. The background music goes on with the
  // volume of 0.5 that was set during the preview.
  preview("b");
  expect([sounding(), background.paused, background.volume]).toEqual([1, false, 0.5]);
  expect($('[data-preview-id="b"]')!.title).toBe("Écouter");
  // The screen is left before the track is loaded, so nothing may be played.
  preview("c");
  await vi.waitFor(() => expect(waiting.has("c")).toBe(true));
  $("#app")!.innerHTML = "a game";
  await release("c");
  await new Promise((done) => setTimeout(done, 50));
  expect([sounding(), background.paused]).toEqual([1, false]);
});

test.each([
  [0, 0.1, ""],
  [1, 0.85, "menu"],
])("with the music at %d a preview plays at %d and ends by itself", async (musicVolume, heard, pending) => {
  save({ musicVolume });
  await menuBibliothequeMusicale();
  // Only these two timers are faked. Animation frames go on, and the loops below wait with them.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  preview("c");
  while (!waiting.has("c")) await new Promise(requestAnimationFrame);
  waiting.get("c")!();
  while ($('[data-preview-id="c"]')!.title !== "Arrêter") await new Promise(requestAnimationFrame);
  expect(played.at(-1)!.volume).toBeCloseTo(heard);
  vi.advanceTimersByTime(PREVIEW_MAX_MS);
  expect([sounding(), BGM._pendingType]).toEqual([0, pending]);
});

test("sizes and dates are written in the player's language", () => {
  const written = ["fr", "EN", "xx"].map((lang) => {
    save({ lang });
    // One byte less than a megabyte is 1023.999 kilobytes, written as 1024. The date has no time
    // zone, so it is read as local time and the day is the same everywhere.
    return [sizeText(2 ** 20), sizeText(2 ** 20 - 1), dayText("2026-03-05T12:00:00"), dayText("never")];
  });
  expect(written).toEqual([
    ["1,0 Mo", "1024 Ko", "5 mars", ""],
    ["1.0 MB", "1024 KB", "Mar 5", ""],
    ["1,0 MB", "1024 KB", "5 mars", ""],
  ]);
});
