// How fast the room server answers, beside a bare HTTP server that reads and sends the same bytes, and how long the
// writing of a large state holds a request up. Of several short runs the best counts: the others tell what else the
// machine was doing.
import { type ChildProcess, execFileSync, spawn } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { buildAll } from "./build.ts";
import { LAST_GAME, pupil } from "./sample-pupil.ts";

const SECONDS = 1;
const RUNS = 8;
const ACCOUNTS = 10_000;

const BARE = `
  const [port, sent, text] = process.argv.slice(1);
  const headers = JSON.parse(sent);
  require("node:http").createServer((request, response) => {
    request.on("data", () => {}).on("end", () => {
      response.writeHead(200, headers);
      response.end(text);
    });
  }).listen(port, "127.0.0.1");`;

const folder = mkdtempSync(join(tmpdir(), "tallyfox-bench-"));
const children: ChildProcess[] = [];
/** Below the ports that outgoing connections take, and beside those of another run. */
let nextPort = 28_000 + Math.floor(Math.random() * 4000);

async function run(args: string[], port: number, env: Record<string, string> = {}): Promise<ChildProcess> {
  const child = spawn(process.execPath, args, {
    env: { ...process.env, ...env },
    stdio: ["ignore", "ignore", "inherit"],
  });
  children.push(child);
  while (true) {
    const up = await fetch(`http://127.0.0.1:${port}/api/beta-count`).then(
      (reply) => reply.ok,
      () => false,
    );
    if (up) return child;
    if (child.exitCode !== null) throw new Error(`${args[0]} ended with ${child.exitCode}`);
    await sleep(20);
  }
}

const startRoomServer = (port: number, dataDir: string) =>
  run(["dist/server.mjs"], port, {
    PORT: String(port),
    HOST: "127.0.0.1",
    TALLYFOX_DATA_DIR: dataDir,
    ADMIN_TOKEN: "bench",
  });

interface Request {
  path: string;
  /** Percent of the bare server's requests. */
  target: number;
  /** Who waits for the disk leaves the server time for others: it takes many to keep it busy. */
  connections: number;
  /** Every connection speaks for a player of its own, who has played so many games. */
  games?: number;
}

const bodyOf = ({ games }: Request, connection: number) => (games ? JSON.stringify(pupil(connection, games)) : "");

let asked = 0;

/** One address may not ask so much. */
const nextAddress = () => `10.0.${(++asked >> 8) & 7}.${asked & 255}`;

function requestText(request: Request, connection: number): () => string {
  const body = bodyOf(request, connection);
  const length = body && `Content-Length: ${Buffer.byteLength(body)}\r\n`;
  const head = `${body ? "POST" : "GET"} ${request.path} HTTP/1.1\r\nHost: localhost\r\n${length}X-Real-IP: `;
  return () => {
    const lastGame = LAST_GAME.replace("00.000", `0${asked & 7}.000`);
    return `${head}${nextAddress()}\r\n\r\n${body.replaceAll(LAST_GAME, lastGame)}`;
  };
}

/** How long an answer is, by its first piece. */
function lengthOf(piece: Buffer): number {
  const head = piece.indexOf("\r\n\r\n") + 4;
  const text = piece.toString("latin1", 0, head);
  if (!text.startsWith("HTTP/1.1 200")) throw new Error(text);
  return head + Number(/content-length: (\d+)/i.exec(text)![1]);
}

/** Requests a second over connections that each wait for their answer. */
async function load(port: number, request: Request): Promise<number> {
  const end = performance.now() + SECONDS * 1000;
  let answered = 0;
  const one = (_: unknown, connection: number) =>
    new Promise<void>((resolve) => {
      const next = requestText(request, connection);
      let missing = 0;
      const socket = connect(port, "127.0.0.1", () => socket.write(next()));
      socket.on("data", (piece) => {
        missing = (missing || lengthOf(piece)) - piece.length;
        if (missing) return;
        answered++;
        if (performance.now() < end) socket.write(next());
        else socket.destroy();
      });
      socket.on("close", () => resolve());
    });
  await Promise.all(Array.from({ length: request.connections }, one));
  return answered / SECONDS;
}

async function compare(port: number, request: Request): Promise<void> {
  const { path, target } = request;
  const body = bodyOf(request, 0);
  const reply = await fetch(`http://127.0.0.1:${port}${path}`, body ? { method: "POST", body } : {});
  const barePort = nextPort++;
  const own = ["date", "connection", "keep-alive"];
  const headers = Object.fromEntries([...reply.headers].filter(([name]) => !own.includes(name)));
  await run(["-e", BARE, String(barePort), JSON.stringify(headers), await reply.text()], barePort);
  let ours = 0;
  let bare = 0;
  // In turns, so that whatever else the machine does falls on both.
  for (let i = 0; i < RUNS; i++) {
    ours = Math.max(ours, await load(port, request));
    bare = Math.max(bare, await load(barePort, request));
  }
  const size = body ? ` with ${(body.length / 1000).toFixed(1)} KB` : "";
  const percent = Math.round((ours / bare) * 100);
  console.log(`${path}${size}: ${Math.round(ours)} a second, ${percent} % of a bare HTTP server (target: ${target} %)`);
}

function writeLargeState(dataDir: string): number {
  const rankings: Record<string, object> = {};
  for (let i = 0; i < ACCOUNTS; i++) {
    const { playerId, playerName, profileData } = pupil(i, 24);
    const row = { playerName, elo: 1000, wins: 0, losses: 0, lastPlayedAt: new Date().toISOString() };
    rankings[playerId] = { ...row, _syncedProfile: profileData };
  }
  const text = JSON.stringify({ rankings });
  writeFileSync(join(dataDir, "rankings.json"), text);
  writeFileSync(join(dataDir, ".token-secret"), "bench");
  return text.length;
}

/** The longest wait of single requests, one after the other, until `end` settles. */
async function longestWait(port: number, end: Promise<unknown>): Promise<number> {
  let goesOn = true;
  void end.finally(() => {
    goesOn = false;
  });
  let longest = 0;
  while (goesOn) {
    const sent = performance.now();
    const headers = { "X-Real-IP": nextAddress() };
    await (await fetch(`http://127.0.0.1:${port}/api/beta-count`, { headers })).text();
    longest = Math.max(longest, performance.now() - sent);
  }
  return longest;
}

async function measureWrite(): Promise<void> {
  const size = writeLargeState(folder);
  const port = nextPort++;
  const started = performance.now();
  const child = await startRoomServer(port, folder);
  const start = Math.round(performance.now() - started);
  console.log(`${ACCOUNTS} accounts, ${Math.round(size / 1e6)} MB: first answer after ${start} ms`);

  const body = JSON.stringify(pupil(ACCOUNTS, 24));
  const waits: number[] = [];
  const quiet: number[] = [];
  const writes: number[] = [];
  for (let i = 0; i < RUNS; i++) {
    // What the machine alone does to a request.
    quiet.push(await longestWait(port, sleep(1000)));
    const sent = performance.now();
    const writing = fetch(`http://127.0.0.1:${port}/api/account/sync`, { method: "POST", body });
    waits.push(await longestWait(port, writing));
    writes.push(performance.now() - sent);
  }
  const best = (times: number[]) => Math.round(Math.min(...times));
  console.log(`  a synchronisation is on disk and answered after ${best(writes)} ms`);
  console.log(
    `  meanwhile others wait ${best(waits)} ms at most (target: 50 ms; ${best(quiet)} ms when nothing is written)`,
  );
  const memory = execFileSync("ps", ["-o", "rss=", "-p", String(child.pid)], { encoding: "utf8" });
  console.log(`  memory: ${Math.round(Number(memory) / 1024)} MB`);
}

try {
  await buildAll();
  const port = nextPort++;
  await startRoomServer(port, mkdtempSync(join(folder, "empty-")));
  await compare(port, { path: "/api/beta-count", target: 70, connections: 32 });
  for (const games of [1, 40]) await compare(port, { path: "/api/account/sync", target: 40, connections: 256, games });
  await measureWrite();
} finally {
  for (const child of children) child.kill("SIGKILL");
  rmSync(folder, { recursive: true, force: true });
}
