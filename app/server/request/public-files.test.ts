/*
 * Starts a server with a `site` and a `page` folder and checks which file answers which address.
 * Each file contains its own path, so the text of a reply names its source.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { expect, test } from "vitest";
import { emptyFolder, startServer } from "../testing.ts";

test("a site with its own pages keeps the game behind them, and every link opens the right page", async () => {
  const programDir = emptyFolder();
  for (const file of ["page/index.html", "page/defi.html", "page/main.js", "site/confidentialite.html"]) {
    const path = join(programDir, file);
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path, file);
  }
  const { url } = await startServer({ programDir });
  const read = async (path: string) => {
    const answer = await fetch(url + path);
    return answer.ok ? answer.text() : answer.status;
  };
  const asked = [
    "/",
    "/main.js?v=1",
    "/defi.html?defi=D221-1-1",
    "/confidentialite.html",
    "/en/privacy-policy.html",
    "/en/",
  ];
  // `site` has no `index.html`, so `/` is answered from `page`. `/ma-classe` is no file and still
  // gets the home page.
  expect(await Promise.all([...asked, "/ma-classe"].map(read))).toEqual([
    ...["page/index.html", "page/main.js", "page/defi.html", "site/confidentialite.html", 404, 404],
    "page/index.html",
  ]);
});
