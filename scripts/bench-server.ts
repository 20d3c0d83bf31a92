// How fast the room server answers, beside a bare HTTP server that sends the same bytes, and how long the writing of a
// large state holds a request up.
import { type ChildProcess, spawn } from "node:child_process";
import { mkdtempSync, rmSync, statSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { buildAll } from "./build.ts";

const CONNECTIONS = 32;
const SECONDS = 3;
const ACCOUNTS = 10_000;
const ACCOUNT_BYTES = 10_000;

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
/** Below the ports that outgoing connections take. */
let nextPort = 28_100;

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
  }
}

const startRoomServer = (port: number, dataDir: string) =>
  run(["dist/server.mjs"], port, {
    PORT: String(port),
    HOST: "127.0.0.1",
    TALLYFOX_DATA_DIR: dataDir,
    ADMIN_TOKEN: "bench",
  });

/** Requests a second over connections that each wait for their answer. */
async function load(port: number, path: string): Promise<number> {
  const request = `GET ${path} HTTP/1.1\r\nHost: localhost\r\n\r\n`;
  const end = performance.now() + SECONDS * 1000;
  let answered = 0;
  const one = () =>
    new Promise<void>((resolve) => {
      const socket = connect(port, "127.0.0.1", () => socket.write(request));
      socket.on("data", () => {
        answered++;
        if (performance.now() < end) socket.write(request);
        else socket.destroy();
      });
      socket.on("close", () => resolve());
    });
  await Promise.all(Array.from({ length: CONNECTIONS }, one));
  return answered / SECONDS;
}

async function compare(port: number, path: string): Promise<void> {
  const reply = await fetch(`http://127.0.0.1:${port}${path}`);
  const barePort = nextPort++;
  const own = ["date", "connection", "keep-alive"];
  const headers = Object.fromEntries([...reply.headers].filter(([name]) => !own.includes(name)));
  await run(["-e", BARE, String(barePort), JSON.stringify(headers), await reply.text()], barePort);
  // In turns, so that whatever else the machine does falls on both.
  let ours = 0;
  let bare = 0;
  for (let turn = 0; turn < 3; turn++) {
    ours += await load(port, path);
    bare += await load(barePort, path);
  }
  const percent = Math.round((ours / bare) * 100);
  console.log(`${path}: ${Math.round(ours / 3)} requests a second, ${percent} % of a bare HTTP server`);
}

function writeLargeState(dataDir: string): void {
  const rankings = Object.fromEntries(
    Array.from({ length: ACCOUNTS }, (_, i) => {
      const filler = Array.from({ length: 150 }, (_, j) => ({
        id: `carte-é${i}-${j}`,
        progress: j,
        date: "2026-01-01",
      }));
      const profile = { collections: filler, notes: "x".repeat(Math.max(0, ACCOUNT_BYTES - 150 * 60)) };
      const entry = { playerName: `Joueur${i}`, elo: 1000, wins: 0, losses: 0, lastPlayedAt: new Date().toISOString() };
      return [`player_${i}`, { ...entry, _syncedProfile: profile }];
    }),
  );
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify({ rankings }));
}

/** The longest waits of single requests while the server writes its whole state. */
async function measureWrite(): Promise<void> {
  writeLargeState(folder);
  const size = statSync(join(folder, "rankings.json")).size;
  const port = nextPort++;
  const started = performance.now();
  const child = await startRoomServer(port, folder);
  console.log(
    `${ACCOUNTS} accounts, ${Math.round(size / 1e6)} MB: first answer after ${Math.round(performance.now() - started)} ms`,
  );

  const url = `http://127.0.0.1:${port}`;
  const signUp = (email: string) =>
    fetch(`${url}/api/beta-signup`, {
      method: "POST",
      body: JSON.stringify({ email, role: "autre", consent: true }),
    });
  const longestWait = async (goesOn: () => boolean) => {
    let longest = 0;
    while (goesOn()) {
      const sent = performance.now();
      await (await fetch(`${url}/api/beta-count`)).text();
      longest = Math.max(longest, performance.now() - sent);
    }
    return longest.toFixed(1);
  };
  const writtenAt = () => statSync(join(folder, "rankings.json")).mtimeMs;
  for (const name of ["first", "second"]) {
    // What the machine alone does to a request, over a time as long as a write.
    const quietEnd = performance.now() + 2000;
    const quiet = await longestWait(() => performance.now() < quietEnd);
    await signUp(`${name}@bench.example`);
    const before = writtenAt();
    const writing = await longestWait(() => writtenAt() === before);
    console.log(`  ${name} write: longest wait ${writing} ms (${quiet} ms without a write)`);
  }
  const memory = spawn("ps", ["-o", "rss=", "-p", String(child.pid)]);
  memory.stdout.on("data", (text) => console.log(`  memory: ${Math.round(Number(text) / 1024)} MB`));
  await new Promise((resolve) => memory.on("close", resolve));
}

try {
  await buildAll();
  const port = nextPort++;
  await startRoomServer(port, mkdtempSync(join(folder, "empty-")));
  await compare(port, "/api/beta-count");
  await measureWrite();
} finally {
  for (const child of children) child.kill("SIGKILL");
  rmSync(folder, { recursive: true, force: true });
}
