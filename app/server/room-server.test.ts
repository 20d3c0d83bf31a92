/*
 * Starts room servers on folders of their own and checks how they start, stop, fail and serve
 * files. Several tests use a folder a second time, because it is what links two starts: it holds
 * the state, its backups and the secret that the token hashes need. Others make the disk, a
 * service or a room fail, and check that the next start works, that nothing keeps running or that
 * requests are still answered. The last test builds a small site and asks for it by HTTP.
 */
import { spawnSync } from "node:child_process";
import { mkdirSync, readdirSync, readFileSync, renameSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { versionOf } from "../../scripts/page-scripts.ts";
import { createRoomServer } from "./room-server.ts";
import { serverHooks } from "./server-hooks.ts";
import type { SharedRoom } from "./state/room-records.ts";
import { hashToken, loadServerSecret } from "./state/server-secret.ts";
import { backupRankings } from "./state/state-file.ts";
import { emptyFolder, startServer } from "./testing.ts";

const signup = { email: "Lea@Example.fr", role: "parent", consent: true };

test("writes everything before it closes, and reads it at the next start", async () => {
  const first = await startServer();
  await first.post("/api/beta-signup", signup);
  // The second server reads the same folder, so the first must have finished writing.
  await first.close();
  const again = await startServer({ dataDir: first.dataDir });
  expect((await again.ask("/api/beta-count")).body.count).toBe(1);
  expect((await again.post("/api/beta-signup", signup)).body).toEqual({ ok: true, message: "Déjà inscrit" });
});

test("never creates a new secret while stored hashes need the old one", () => {
  vi.spyOn(console, "log").mockReturnValue();
  const dataDir = emptyFolder();
  // This hash was made with a secret that the folder does not hold. A newly created secret could
  // never match it, and the player would be locked out of the account.
  const tokenHashes = [hashToken({ secret: "lost" }, "token")];
  const state = JSON.stringify({ rankings: { a: { tokenHashes } } });
  writeFileSync(join(dataDir, "rankings.json"), state);
  expect(() => createRoomServer({ dataDir })).toThrow("SECRET_REQUIRED");
  writeFileSync(join(dataDir, ".token-secret"), " \n");
  expect(() => createRoomServer({ dataDir })).toThrow("EMPTY_SECRET");
  expect(readFileSync(join(dataDir, "rankings.json"), "utf8")).toBe(state);
});

test("can be restored from its backups alone, and refuses to start with a backup that was not renamed", async () => {
  const first = await startServer();
  const account = { playerId: "player_lea", accountToken: "token", playerName: "Léa" };
  await first.post("/api/account/sync", account);
  await backupRankings(first.context);
  await first.close();
  const copies = join(first.dataDir, "backups");
  const secret = join(copies, ".token-secret");
  expect(statSync(secret).mode).toBe(statSync(join(first.dataDir, ".token-secret")).mode);

  const [copy] = readdirSync(copies).filter((name) => name.endsWith(".json"));
  // The backup still has its own name, so the server refuses the folder instead of starting
  // without the players.
  expect(() => createRoomServer({ dataDir: copies })).toThrow(`${copy} est une copie`);
  renameSync(join(copies, copy!), join(copies, "rankings.json"));
  const restored = await startServer({ dataDir: copies });
  // The token matches its stored hash only if the secret was restored along with the rankings.
  expect((await restored.post("/api/account/sync", account)).status).toBe(200);
  expect((await restored.post("/api/account/sync", { ...account, accountToken: "other" })).status).toBe(403);
});

test.skipIf(process.platform === "win32")("can start after a first start on a full disk", () => {
  vi.spyOn(console, "log").mockReturnValue();
  const dataDir = emptyFolder();
  const load = `import { loadServerSecret } from "./app/server/state/server-secret.ts"; loadServerSecret("${dataDir}")`;
  // `ulimit -f 0` lets files be created but not filled, and `exec` keeps that limit. `sh -c` takes
  // the arguments after the script as `$0` and `$1`, here the path of Node and the code to run.
  const full = 'ulimit -f 0; exec "$0" --import tsx --input-type=module -e "$1"';
  const { stderr } = spawnSync("sh", ["-c", full, process.execPath, load], { encoding: "utf8" });
  expect(stderr).toContain(".token-secret");
  // A secret file left empty by the failed start would bring `EMPTY_SECRET` here. The folder must
  // give a full secret of 64 hex digits instead.
  expect(loadServerSecret(dataDir)).toMatch(/^[\da-f]{64}$/);
});

test("stops all timers and services when a service cannot be created", () => {
  for (const level of ["log", "warn"] as const) vi.spyOn(console, level).mockReturnValue();
  const started = vi.spyOn(globalThis, "setInterval");
  const close = vi.fn();
  const { createConquestService, createAcademyService } = serverHooks;
  // This service can be created and the next one cannot, so there is something to close when the
  // start fails.
  serverHooks.createConquestService = () => ({ close, removePlayer() {}, handle: async () => false });
  serverHooks.createAcademyService = () => {
    throw new Error("academy-schools.json");
  };
  try {
    expect(() => createRoomServer({ dataDir: emptyFolder() })).toThrow("academy-schools.json");
  } finally {
    // The hooks are a shared object, so without this later tests would get the failing service.
    Object.assign(serverHooks, { createConquestService, createAcademyService });
  }
  expect(close).toHaveBeenCalledOnce();
  expect(started).not.toHaveBeenCalled();
});

test("continues to answer when a room is invalid, and logs the error", async () => {
  const { server, ask, dataDir } = await startServer();
  // A room with nothing but its creation time makes the sweep fail during the next request.
  server.roomState.set("ABCDEF", { createdAt: new Date().toISOString() } as SharedRoom);
  expect((await ask("/api/beta-count?accountToken=secret")).status).toBe(200);
  await server.flushPersistence();
  const [entry] = JSON.parse(readFileSync(join(dataDir, "server-errors.json"), "utf8"));
  // The path is logged without its query, which held a token.
  expect(entry).toMatchObject({ type: "sweep", context: "GET /api/beta-count" });
});

test("serves files of the site and the downloads only", async () => {
  const programDir = emptyFolder();
  const put = (path: string, text: string) => {
    mkdirSync(join(programDir, path, ".."), { recursive: true });
    writeFileSync(join(programDir, path), text);
  };
  const script = "let x = 1;\n".repeat(1000);
  put("page/index.html", "<h1>Tallyfox</h1>");
  put("page/es/index.html", "<h1>Hola</h1>");
  put("page/main.js", script);
  put("secret.txt", "hidden");
  put("downloads/tallyfox.apk", "apk");
  const versions = { iosVersion: "2.0.0", androidVersion: "1.4.12", linuxVersion: "1.5" };
  put("downloads/version.json", JSON.stringify({ version: "1.5.0", ...versions, notes: "n" }));
  const { url } = await startServer({ programDir });
  const get = (path: string, headers: Record<string, string> = {}) =>
    fetch(url + path, { headers, redirect: "manual" });

  const page = await get("/");
  expect([page.status, page.headers.get("content-type")]).toEqual([200, "text/html; charset=utf-8"]);
  expect(await (await get("/classe")).text()).toContain("Tallyfox");
  // A missing document must not show the game instead.
  expect([(await get("/classe/42")).status, (await get("/confidentialite.html")).status]).toEqual([404, 404]);

  const file = await get("/main.js");
  expect([file.headers.get("content-type"), file.headers.get("content-encoding")]).toEqual([
    "application/javascript",
    "gzip",
  ]);
  expect(await file.text()).toBe(script);
  expect((await get("/main.js", { "if-none-match": file.headers.get("etag")! })).status).toBe(304);
  const version = versionOf(Buffer.from(script));
  const kept = async (path: string) => (await get(path)).headers.get("cache-control");
  // The script may be kept for a year only if it is asked for with the version of its present
  // content. With another version, or for the page itself, the browser must ask again.
  expect(
    await Promise.all(["/", "/main.js", `/main.js?v=${version}`, "/main.js?v=1a2b", "/?v=1a2b"].map(kept)),
  ).toEqual([...["no-cache", "no-cache", "max-age=31536000, immutable", "no-cache", "no-cache"]]);
  // Both ends are included: bytes 4 to 8 of `let x = 1;` are `x = 1`. Without compression, they
  // are positions in the file itself.
  expect(await (await get("/main.js", { range: "bytes=4-8", "accept-encoding": "identity" })).text()).toBe("x = 1");

  const spanish = { "accept-language": "es-ES,es" };
  expect((await get("/", spanish)).headers.get("location")).toBe("/es/");
  // A reader who comes from the Spanish page must not be sent back, or this link would never leave
  // it.
  expect((await get("/", { ...spanish, referer: `${url}/es/` })).status).toBe(200);

  expect(await (await get("/downloads/tallyfox.apk")).text()).toBe("apk");
  // With a plain slash, `fetch` would resolve the `..` itself and never send it.
  expect((await get("/..%2fsecret.txt")).status).toBe(403);
  expect((await get("/downloads/..%2fsecret.txt")).status).toBe(404);
  expect((await get(`/downloads/${encodeURIComponent(join(programDir, "secret.txt"))}`)).status).toBe(404);

  const versionFor = async (agent: string) =>
    ((await (await get("/downloads/version.json", { "user-agent": agent })).json()) as { version: string }).version;
  // An Android agent names Linux too, but must get the Android version. The Linux agent gets the
  // general 1.5.0, not its own entry, 1.5.
  expect(await Promise.all(["iPhone", "Linux; Android 14", "X11; Linux", "Windows NT"].map(versionFor))).toEqual([
    "2.0.0",
    "1.4.12",
    "1.5.0",
    "1.5.0",
  ]);
});
