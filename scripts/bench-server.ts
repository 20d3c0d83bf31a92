// How fast the room server answers, beside a bare HTTP server that sends the same bytes, and how long the writing of a
// large state holds a request up.
import { type ChildProcess, spawn } from "node:child_process";
import { mkdtempSync, rmSync, statSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { buildAll } from "./build.ts";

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

interface Request {
  path: string;
  /** Who waits for the disk leaves the server time for others: it takes many to keep it busy. */
  connections: number;
  /** Every connection speaks for a player of its own. */
  bodyOf?(connection: number): object;
}

let asked = 0;

/** Every request comes from somewhere else, as one address may not ask so much. */
const nextAddress = () => `10.0.${(++asked >> 8) & 255}.${asked & 255}`;

function requestText({ path, bodyOf }: Request, connection: number): () => string {
  const body = bodyOf ? JSON.stringify(bodyOf(connection)) : "";
  const length = body && `Content-Length: ${Buffer.byteLength(body)}\r\n`;
  const head = `${body ? "POST" : "GET"} ${path} HTTP/1.1\r\nHost: localhost\r\n${length}X-Real-IP: `;
  return () => `${head}${nextAddress()}\r\n\r\n${body}`;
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
  const { path, bodyOf } = request;
  const body = bodyOf && JSON.stringify(bodyOf(0));
  const reply = await fetch(`http://127.0.0.1:${port}${path}`, body ? { method: "POST", body } : {});
  const barePort = nextPort++;
  const own = ["date", "connection", "keep-alive"];
  const headers = Object.fromEntries([...reply.headers].filter(([name]) => !own.includes(name)));
  await run(["-e", BARE, String(barePort), JSON.stringify(headers), await reply.text()], barePort);
  // In turns, so that whatever else the machine does falls on both.
  let ours = 0;
  let bare = 0;
  for (let turn = 0; turn < 3; turn++) {
    ours += await load(port, request);
    bare += await load(barePort, request);
  }
  const percent = Math.round((ours / bare) * 100);
  const size = body ? ` with ${Math.round(body.length / 1000)} KB` : "";
  console.log(`${path}${size}: ${Math.round(ours / 3)} requests a second, ${percent} % of a bare HTTP server`);
}

const many = <Item>(count: number, make: (n: number) => Item) => Array.from({ length: count }, (_, n) => make(n));

/** What a device sends of a pupil who has played for some weeks. */
function pupil(connection: number) {
  const playerId = `player_${connection}`;
  const day = (n: number) => `2026-03-${String(1 + (n % 28)).padStart(2, "0")}`;
  const game = (n: number) => ({
    date: `${day(n)}T08:${10 + n}:00.000Z`,
    ...{ niveau: "cm1", operation: "addition", style: "normal", score: 90 + n },
    ...{ total: 20, correctes: 18, meilleurCombo: 7, streakDays: 3, rewardId: `game:${n}` },
  });
  return {
    ...{ playerId, accountToken: `token_${connection}`, playerName: `Joueur${connection}` },
    profileData: {
      ...{ studentName: "Léa", school: "École Jules Ferry", lang: "fr", age: "9", iconPack: "kids" },
      ...{ streakDays: 3, lastPlayedDate: day(27), totalParties: 40, totalQuestions: 800, totalCorrect: 700 },
      xpLedger: { schema: 1, ownerId: playerId, baseXp: 0, epoch: "", events: [{ id: "game:39", delta: 40 }] },
      historique: many(40, game),
      records: Object.fromEntries(many(12, (n) => [`cm1_addition_${n}`, game(n)])),
      badges: many(20, (n) => `badge_${n}`),
      activityDays: many(28, day),
      storyProgress: Object.fromEntries(many(4, (n) => [`world${n}`, { stages: many(8, (s) => `s${s}`), stars: 2 }])),
      cards: { collection: Object.fromEntries(many(30, (n) => [String(10 + n), 1])), usedCodes: [], sentTransfers: [] },
      dailyRewards: { lastDailyRewardDate: day(27), dailyLoginDay: 3 },
    },
  };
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
      await (await fetch(`${url}/api/beta-count`, { headers: { "X-Real-IP": nextAddress() } })).text();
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
  const sent = performance.now();
  await (await fetch(`${url}/api/account/sync`, { method: "POST", body: JSON.stringify(pupil(0)) })).text();
  console.log(`  a synchronisation: ${Math.round(performance.now() - sent)} ms until it is on disk and answered`);
  const memory = spawn("ps", ["-o", "rss=", "-p", String(child.pid)]);
  memory.stdout.on("data", (text) => console.log(`  memory: ${Math.round(Number(text) / 1024)} MB`));
  await new Promise((resolve) => memory.on("close", resolve));
}

try {
  await buildAll();
  const port = nextPort++;
  await startRoomServer(port, mkdtempSync(join(folder, "empty-")));
  await compare(port, { path: "/api/beta-count", connections: 32 });
  await compare(port, { path: "/api/account/sync", connections: 256, bodyOf: pupil });
  await measureWrite();
} finally {
  for (const child of children) child.kill("SIGKILL");
  rmSync(folder, { recursive: true, force: true });
}
