import { mkdirSync, utimesSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { emptyFolder, startServer } from "../testing.ts";

test("lists the music of the site, newest first, at addresses that give the files", async () => {
  const programDir = emptyFolder();
  const { ask, url } = await startServer({ programDir });
  expect((await ask("/api/music/library")).body).toEqual({ ok: true, tracks: [] });

  const folder = join(programDir, "site", "music");
  mkdirSync(folder, { recursive: true });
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
  expect(body.totalBytes).toBe(Buffer.byteLength("pri-etoile-du-matin.mp3All_col-thème 2.ogg"));
  expect(await (await fetch(url + tracks[0]!.url)).text()).toBe("All_col-thème 2.ogg");
});
