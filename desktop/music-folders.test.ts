/*
 * Tests the copying and the listing of tracks on real files in a temporary folder. The helper open
 * creates the files and returns the folders with two views of the result: the names in the user's
 * folder and the list that the player gets. Each test then changes the folders and runs the
 * functions again.
 */
import { mkdirSync, readdirSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join, sep } from "node:path";
import { fileURLToPath } from "node:url";
import { expect, test, vi } from "vitest";
import { emptyFolder } from "../app/server/testing.ts";
import { getMusicTrackList, syncCustomMusicTracks } from "./music-folders.ts";

/**
 * Each file contains its own path as text, and its parent folders are created on the way.
 */
function open(...files: string[]) {
  const root = emptyFolder();
  for (const file of files) {
    mkdirSync(dirname(join(root, file)), { recursive: true });
    writeFileSync(join(root, file), file);
  }
  const folders = { addedDir: join(root, "added"), assetsDir: join(root, "assets"), userDataDir: join(root, "user") };
  return {
    root,
    folders,
    /** In lower case, because macOS and Windows keep only one of two files whose names differ by case. */
    own: () => [...new Set(readdirSync(join(root, "user/musique")).map((name) => name.toLowerCase()))].sort(),
    // Turns the file addresses back into paths relative to the root, with the same separator on
    // all systems.
    listed: () =>
      getMusicTrackList(folders).map((url) =>
        fileURLToPath(url)
          .slice(root.length + 1)
          .replaceAll(sep, "/"),
      ),
  };
}

test("collects every track once, and removes tracks that are no longer included", () => {
  const { root, folders, own, listed } = open(
    "added/Musique/Été #1.mp3",
    "assets/musique/9.mp3",
    "assets/musique/10.mp3",
    "assets/musique/Track.MP3",
    "assets/musique/cover.png",
    "assets/musiques/track.mp3",
    "assets/musique_extra/9.mp3",
    "user/musique/old.ogg",
    "user/musique/notes.txt",
  );
  syncCustomMusicTracks(folders);
  // The old track is gone because no source has it, while notes.txt stays because it is not audio.
  // The cover is not copied.
  expect(own()).toEqual(["10.mp3", "9.mp3", "notes.txt", "track.mp3", "été #1.mp3"]);
  // The included folders are read before the user's, so the copies there add only the track from
  // the added folder. Names are compared as text, which puts 10 before 9.
  expect(listed()).toEqual([
    "assets/musique/10.mp3",
    "assets/musique/9.mp3",
    "assets/musique/Track.MP3",
    "user/musique/Été #1.mp3",
  ]);

  // With no source left, nothing is deleted, so the five names remain.
  rmSync(join(root, "added"), { recursive: true });
  rmSync(join(root, "assets"), { recursive: true });
  syncCustomMusicTracks(folders);
  expect(own()).toHaveLength(5);
});

test("errors in the music folders do not keep the window from opening", () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const { folders, own, listed } = open("assets/musique/b.mp3", "user/musique/old.mp3");
  // A folder whose name looks like a track makes the copying fail. The error skips the removal
  // step, so old.mp3 survives.
  mkdirSync(join(folders.assetsDir, "musique", "a folder.mp3"));
  syncCustomMusicTracks(folders);
  expect(own()).toContain("old.mp3");
  expect(warn).toHaveBeenCalledWith("[Musique] Synchronisation ignorée:", expect.any(String));

  // A file in place of the folder exists but cannot be read as one. The list is then empty, even
  // though the assets still hold a track.
  rmSync(join(folders.userDataDir, "musique"), { recursive: true });
  writeFileSync(join(folders.userDataDir, "musique"), "a file");
  expect(listed()).toEqual([]);
  expect(warn).toHaveBeenLastCalledWith("[Musique] Liste indisponible:", expect.any(String));
});
