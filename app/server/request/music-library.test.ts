/*
 * Runs the music routes against real files in a new program folder. The first test covers the list
 * that players get, the second the renaming by the operator, where the calls build on each other
 * because a successful one changes the folder.
 */
import { mkdirSync, readdirSync, utimesSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { emptyFolder, startServer } from "../testing.ts";

test("lists the music of the site, newest first, with addresses of the files", async () => {
  const programDir = emptyFolder();
  const { ask, url } = await startServer({ programDir });
  expect((await ask("/api/music/library")).body).toEqual({ ok: true, tracks: [] });

  const folder = join(programDir, "site", "music");
  mkdirSync(folder, { recursive: true });
  // The index serves as the modification time in seconds. The `.ogg` file has 1 and the `.mp3`
  // file 0, so the `.ogg` file is listed first. The other two are no listed formats.
  ["pri-etoile-du-matin.mp3", "All_col-thème 2.ogg", "master.flac", "notes.txt"].forEach((name, day) => {
    writeFileSync(join(folder, name), name);
    utimesSync(join(folder, name), day, day);
  });
  const { body } = await ask("/api/music/library");
  const tracks = body.tracks as { id: string; title: string; audience: string[]; url: string }[];
  expect(tracks.map(({ id, title, audience }) => [id, title, audience])).toEqual([
    ["All_col-thème 2", "Thème 2", ["primaire", "college", "lycee"]],
    ["pri-etoile-du-matin", "Etoile du matin", ["primaire"]],
  ]);
  // Each file contains its own name, so its size is the byte length of that name, in which `è`
  // counts as two.
  expect(body.totalBytes).toBe(Buffer.byteLength("pri-etoile-du-matin.mp3All_col-thème 2.ogg"));
  expect(await (await fetch(url + tracks[0]!.url)).text()).toBe("All_col-thème 2.ogg");
});

test("the operator can change the audience of a piece without overwriting another one", async () => {
  vi.stubEnv("ADMIN_TOKEN", "operator");
  const programDir = emptyFolder();
  const folder = join(programDir, "site", "music");
  mkdirSync(folder, { recursive: true });
  for (const name of ["pri-song.mp3", "song.mp3", "master.flac"]) writeFileSync(join(folder, name), "");
  const { post } = await startServer({ programDir });
  const classify = async (trackId: string, audience: string, authorization = "Bearer operator") => {
    const { status, body } = await post("/api/music/admin/classify", { trackId, audience }, { authorization });
    return body["newId"] ?? `${status} ${body["error"]}`;
  };
  expect(await classify("pri-song", "lycee", "")).toBe("401 Auth admin requise");
  expect(await classify("pri-song", "adulte")).toBe("400 trackId et audience requis");
  expect(await classify("../music/song", "lycee")).toBe("404 Fichier introuvable");
  // The audience `tous` removes the prefix, so `pri-song.mp3` would become the existing
  // `song.mp3`.
  expect(await classify("pri-song", "tous")).toBe('409 Un fichier "song.mp3" existe déjà');
  expect(await classify("pri-song", "lycee")).toBe("lyc-song");
  // A `.flac` file can be renamed, although the list leaves it out.
  expect(await classify("master", "college")).toBe("col-master");
  expect(readdirSync(folder).sort()).toEqual(["col-master.flac", "lyc-song.mp3", "song.mp3"]);
});
