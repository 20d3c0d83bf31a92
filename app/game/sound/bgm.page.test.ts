/*
 * Plays the background music with real audio elements in a browser and checks which addresses are
 * played and in what order. `play` is wrapped so that it notes each address in `played` and then
 * calls the real method, which lets the playlist move on through its own "ended" and "error"
 * events. The music object, its track list and the saved data outlive a single test, so they are
 * reset before or after each one. The later tests need no sound: they check how addresses are
 * encoded, which ones a link may contain, and which tracks suit a player.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { loadData, saveData } from "../../core/record/storage.ts";
import { BGM, restWhileHidden, takeReadyTracks } from "./bgm.ts";
import { BGM_TRACKS, getInjectedMusicTracks, musicGlobals, setBgmTracks } from "./bgm-tracks.ts";
import { makeSound } from "./testing.ts";

/** Each track takes a tenth of a second, so that the test hears all of them. */
const tone = (hertz: number) => `data:audio/wav;base64,${btoa(String.fromCharCode(...makeSound(hertz, 0.1)))}`;
/**
 * The pitches differ so that the three addresses differ.
 */
const [LOW, MIDDLE, HIGH] = [tone(220), tone(440), tone(880)];
/**
 * The content is only the name and no sound, so loading fails and "error" fires. Each name gives a
 * different address.
 */
const broken = (name: string) => `data:audio/wav;base64,${btoa(name)}`;

const played: string[] = [];
/**
 * Kept before the spy replaces it, because the mock has to call the real method.
 */
const play = HTMLMediaElement.prototype.play;
// Browsers only play sound after a real action of the user.
beforeAll(() => userEvent.click(document.body));
beforeEach(() => {
  localStorage.clear();
  played.length = 0;
  // `stop` keeps this index, so without the reset a test would begin with the track position of
  // the previous one.
  BGM._trackIndex = 0;
  vi.spyOn(HTMLMediaElement.prototype, "play").mockImplementation(function (this: HTMLMediaElement) {
    played.push(this.src);
    return play.call(this);
  });
});
afterEach(() => {
  BGM.stop();
  vi.restoreAllMocks();
  setBgmTracks([]);
});

test("several tracks are never repeated directly; a single track is repeated", async () => {
  setBgmTracks([LOW, MIDDLE, HIGH]);
  BGM.menu();
  const element = BGM._audio;
  // Music is already playing, so this call changes nothing: the element stays the same and the
  // type stays "menu".
  BGM.game();
  await vi.waitFor(() => expect(played.length).toBeGreaterThan(2));
  expect([BGM._audio === element, BGM._type, played[0]]).toEqual([true, "menu", LOW]);
  for (let i = 1; i < played.length; i++) expect(played[i]).not.toBe(played[i - 1]);

  // The index survives `stop`, so the next start begins with the same track. `play` is called
  // synchronously, so no waiting is needed.
  const remembered = BGM_TRACKS[BGM._trackIndex];
  BGM.stop();
  played.length = 0;
  BGM.game();
  expect(played).toEqual([remembered]);
  BGM.stop();
  setBgmTracks([HIGH]);
  BGM.menu();
  await vi.waitFor(() => expect(played.length).toBeGreaterThan(3));
  // The first entry is still the remembered track. After it, the index is limited to the only
  // track left, and with no other track to choose, HIGH repeats.
  expect(new Set(played.slice(1))).toEqual(new Set([HIGH]));
});

test("a track added to the playlist is played after the current one", async () => {
  setBgmTracks([LOW]);
  BGM.menu();
  // The list is read again when LOW ends. With two tracks the only other one is always chosen, so
  // the order does not depend on chance.
  setBgmTracks([MIDDLE, LOW]);
  await vi.waitFor(() => expect(played.slice(0, 3)).toEqual([LOW, MIDDLE, LOW]));
});

test("tracks that cannot be played are skipped after one attempt", async () => {
  setBgmTracks([broken("a"), broken("b"), HIGH, broken("c")]);
  BGM.menu();
  await vi.waitFor(() => expect(played.filter((track) => track === HIGH).length).toBeGreaterThan(2));
  // Holds only if no broken track was tried twice. For a, c, HIGH, b, HIGH, HIGH there are 4
  // different addresses and 3 broken attempts, and 3 + 1 = 4.
  expect(new Set(played).size).toBe(played.filter((track) => track !== HIGH).length + 1);
  expect(BGM._pendingType).toBe("");

  BGM.stop();
  played.length = 0;
  setBgmTracks([broken("a"), broken("b")]);
  BGM.menu();
  await vi.waitFor(() => expect(BGM._audio).toBeNull());
  // Sorted, because the remembered index decides which of the two comes first.
  expect(played.sort()).toEqual([broken("a"), broken("b")].sort());
});

test("if the browser blocks the music, it starts once at the first user action, unless it was stopped", async () => {
  const refuse = () => Promise.reject(new DOMException("", "NotAllowedError"));
  setBgmTracks([LOW]);
  // One refusal for each of the two `menu` calls. `refuse` does not write to `played`, so the list
  // stays empty until the first action.
  vi.mocked(HTMLMediaElement.prototype.play).mockImplementationOnce(refuse).mockImplementationOnce(refuse);
  BGM.menu();
  await vi.waitFor(() => expect(BGM._pendingType).toBe("menu"));
  BGM.menu();
  // The second start has removed the first handler, so this waits for the second refusal to
  // install a new one.
  await vi.waitFor(() => expect(BGM._unlockHandler).not.toBeNull());
  expect(played).toEqual([]);
  window.dispatchEvent(new Event("keydown"));
  // The handler has removed itself from all gestures at the keydown, so the click starts nothing
  // more.
  window.dispatchEvent(new Event("click"));
  expect([played, BGM._type]).toEqual([[LOW], "menu"]);

  BGM.stop();
  vi.mocked(HTMLMediaElement.prototype.play).mockImplementationOnce(refuse);
  BGM.game();
  // Stopped before the refusal arrives. The refusal then belongs to an old element and must not
  // install a handler.
  BGM.stop();
  await new Promise((done) => setTimeout(done, 20));
  window.dispatchEvent(new Event("keydown"));
  expect(played).toEqual([LOW]);
});

test("switched-off music stays off on the next screen, and the slider has an effect before saving", () => {
  setBgmTracks([LOW]);
  BGM.setVolume(0.3);
  BGM.menu();
  BGM.stop();
  const data = loadData();
  data.settings.musicVolume = 0;
  saveData(data);
  BGM.menu();
  expect([BGM._audio, BGM._pendingType, BGM.getVolume()]).toEqual([null, "", 0]);
  // The saved volume is still 0, as at the last start, so it does not overwrite the 0.5 from the
  // slider.
  BGM.setVolume(0.5);
  BGM.menu();
  expect(BGM._audio?.volume).toBe(0.5);
});

test("music pauses while the page is hidden, and continues unless it was stopped", () => {
  setBgmTracks([LOW]);
  BGM.menu();
  const hidden = vi.spyOn(document, "hidden", "get");
  const look = (isHidden: boolean) => {
    hidden.mockReturnValue(isHidden);
    restWhileHidden();
    return BGM._audio?.paused;
  };
  expect([look(true), look(false)]).toEqual([true, false]);
  // This pause does not come from hiding the page, so showing the page again must not end it.
  BGM._audio!.pause();
  expect([look(true), look(false)]).toEqual([true, true]);
});

test("music requested before its tracks are loaded starts afterwards", () => {
  BGM.game();
  expect([BGM._audio, BGM._pendingType]).toEqual([null, "game"]);
  // The blank text and the number are dropped, which leaves one track.
  musicGlobals.__BGM_TRACKS__ = [LOW, " ", 7];
  takeReadyTracks();
  delete musicGlobals.__BGM_TRACKS__;
  expect([BGM_TRACKS, BGM._type, BGM._pendingType]).toEqual([[LOW], "game", ""]);
});

test("an address is encoded only once", () => {
  setBgmTracks(["musique/été 100%.mp3", "file:///m/a b.mp3", "", null]);
  const encoded = ["musique/%C3%A9t%C3%A9%20100%25.mp3", "file:///m/a b.mp3"];
  expect(BGM_TRACKS).toEqual(encoded);
  // The entries are recognised as already encoded. Otherwise "%C3" would become "%25C3".
  setBgmTracks([...BGM_TRACKS]);
  setBgmTracks("nothing");
  expect(BGM_TRACKS).toEqual(encoded);
});

test("a link can only play files of the page", () => {
  const { pathname, search } = location;
  const own = ["assets/a.mp3", "/assets/../assets/b.mp3"].map((path) => new URL(path, location.href).pathname);
  // Each entry leaves the page's folder, leads to "/api/" or is no valid address. In the last one
  // "%2e%2e" counts as "..", so it resolves to "/api/rankings".
  const strange = [
    ...[
      "https://stranger.example/a.mp3",
      "//stranger.example/a.mp3",
      "/\\stranger.example/a.mp3",
      " https:stranger.example",
    ],
    ...[LOW, "blob:null/1", "file:///etc/a.mp3", "http://[", "/api/rankings", "assets/%2e%2e/../api/rankings"],
  ];
  history.replaceState(null, "", `/?${new URLSearchParams({ bgmTracks: JSON.stringify([...strange, ...own]) })}`);
  expect(getInjectedMusicTracks()).toEqual(own);
  // Restores the address, because the query would otherwise still supply tracks to later tests.
  history.replaceState(null, "", pathname + search);
});

const TRACKS = ["pri-a.mp3", "col-b.mp3", "lyc-c.mp3", "d.mp3"];
// Unknown groups are ignored, and if none is left, everything is heard. In the last row no track
// suits the filter, so the whole list is used instead of silence.
test.each<[heard: string, settings: object, profile?: object, tracks?: string[]]>([
  ["pri-a d", { userType: "eleve", defaultLevel: "cm1" }],
  ["col-b d", { userType: "eleve", defaultLevel: "" }, { teacherClassLevel: "5eme" }],
  ["pri-a col-b lyc-c d", { userType: "eleve", defaultLevel: "autre" }],
  ["pri-a col-b lyc-c d", { userType: "enseignant", defaultLevel: "cm1" }],
  ["lyc-c d", { userType: "eleve", defaultLevel: "2nde", bgmAudienceShowAll: false }],
  ["pri-a col-b lyc-c d", { userType: "eleve", defaultLevel: "2nde", bgmAudienceShowAll: true }],
  ["col-b lyc-c d", { userType: "eleve", defaultLevel: "cm1", bgmAudienceFilter: ["lycee", "college", "x"] }],
  ["pri-a col-b lyc-c d", { userType: "eleve", defaultLevel: "cm1", bgmAudienceFilter: ["x"] }],
  ["d", { bgmAudienceFilter: ["tous"] }],
  ["pri-a col-b", { bgmAudienceFilter: ["tous"] }, {}, TRACKS.slice(0, 2)],
])("plays %s with %j", (heard, settings, profile = {}, tracks = TRACKS) => {
  const data = loadData();
  Object.assign(data.settings, settings);
  Object.assign(data.profile, profile);
  saveData(data);
  setBgmTracks(tracks);
  expect(BGM._tracksFor().join(" ").replaceAll(".mp3", "")).toBe(heard);
});
