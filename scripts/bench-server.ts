// Measures how fast the room server answers, compared with a plain HTTP server that sends the same bytes, and how long requests
// wait while a large state is being written. Of several short runs the best one counts, because the others show what else the
// machine was doing.
import { type ChildProcess, execFileSync, spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, readdirSync, rmSync, statSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setImmediate as otherWork, setTimeout as sleep } from "node:timers/promises";
import type { ServerContext } from "../app/server/server-context.ts";
import { createServerTables } from "../app/server/server-state.ts";
import { holdRows } from "../app/server/state/row-holds.ts";
import { loadRankingsFromDisk } from "../app/server/state/state-file.ts";
import { createStateWriter } from "../app/server/state/state-writer.ts";
import { measureClassrooms, measureRoomMemory } from "./bench-rooms.ts";
import { buildAll } from "./build.ts";
import { pupil } from "./sample-pupil.ts";

const SECONDS = 1;
/**
 * An even number, so middle takes the upper one of the two central values.
 */
const RUNS = 8;
const CONNECTIONS = 32;
const RESTARTS = 4;
const ACCOUNTS = 10_000;
const CLASSES = 333;
const HOMEWORKS = 4000;

/**
 * Run with node -e, where no script path precedes the arguments, so they begin at index 1. The
 * empty data listener is needed because "end" comes only after the body has been read.
 */
const BARE = `
  const [port, sent, text] = process.argv.slice(1);
  const headers = JSON.parse(sent);
  require("node:http").createServer((request, response) => {
    request.on("data", () => {}).on("end", () => {
      response.writeHead(200, headers);
      response.end(text);
    });
  }).listen(port, "127.0.0.1");`;

/**
 * Holds the data of all measurements and is removed at the end, even after a failure.
 */
const folder = mkdtempSync(join(tmpdir(), "tallyfox-bench-"));
const children: ChildProcess[] = [];
/** Below the range of outgoing connections. Random, so that two runs at the same time do not collide. */
let nextPort = 28_000 + Math.floor(Math.random() * 4000);

/**
 * Starts a Node process and returns when it answers. The bare server replies with 200 to any path,
 * so one probe serves both kinds. A refused connection means not yet ready, while a process that
 * has already exited raises an error instead of being polled forever.
 */
async function run(args: string[], port: number, env: Record<string, string> = {}): Promise<ChildProcess> {
  const child = spawn(process.execPath, args, {
    env: { ...process.env, ...env },
    stdio: ["ignore", "ignore", "inherit"],
  });
  // Added before the waiting begins, so that a process that fails to answer is ended as well.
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

/**
 * Needs the built dist/server.mjs. The admin token must match the one that writeWhole sends.
 */
const startRoomServer = (port: number, dataDir: string) =>
  run(["dist/server.mjs"], port, {
    PORT: String(port),
    HOST: "127.0.0.1",
    TALLYFOX_DATA_DIR: dataDir,
    ADMIN_TOKEN: "bench",
  });

let asked = 0;

/** Changes with every request, because the number of requests per address is limited. */
const nextAddress = () => `10.0.${(++asked >> 8) & 7}.${asked & 255}`;

/** The length of a response, read from its first part. */
function lengthOf(piece: Buffer): number {
  // The head includes its closing empty line, and latin1 gives one character per byte, so
  // positions in text and bytes agree. The first piece must contain the whole head.
  const head = piece.indexOf("\r\n\r\n") + 4;
  const text = piece.toString("latin1", 0, head);
  if (!text.startsWith("HTTP/1.1 200")) throw new Error(text);
  // A head of 180 bytes and a content length of 20 give 200. The response must state its length,
  // so one sent in chunks cannot be measured.
  return head + Number(/content-length: (\d+)/i.exec(text)![1]);
}

/** Requests per second, over connections that each wait for their answer. */
async function load(port: number, path: string): Promise<number> {
  const end = performance.now() + SECONDS * 1000;
  let answered = 0;
  const next = () => `GET ${path} HTTP/1.1\r\nHost: localhost\r\nX-Real-IP: ${nextAddress()}\r\n\r\n`;
  // One connection sends its next request only after the complete answer, so a piece cannot
  // contain parts of two responses.
  const one = () =>
    new Promise<void>((resolve) => {
      let missing = 0;
      const socket = connect(port, "127.0.0.1", () => socket.write(next()));
      socket.on("data", (piece) => {
        // Zero means that the next piece begins a new response. If 500 bytes arrive as 300 and
        // 200, missing becomes 200 and then 0, and the answer is counted once.
        missing = (missing || lengthOf(piece)) - piece.length;
        if (missing) return;
        answered++;
        // When time is up, the answer on its way is still awaited and counted. After that the
        // connection closes, which settles the promise.
        if (performance.now() < end) socket.write(next());
        else socket.destroy();
      });
      socket.on("close", () => resolve());
    });
  await Promise.all(Array.from({ length: CONNECTIONS }, one));
  return answered / SECONDS;
}

/**
 * Sorts a copy, because compare still uses the order of its values. Of eight values it takes the
 * fifth.
 */
const middle = (values: readonly number[]) => [...values].sort((a, b) => a - b)[values.length >> 1]!;

async function compare(port: number, path: string): Promise<void> {
  const reply = await fetch(`http://127.0.0.1:${port}${path}`);
  const barePort = nextPort++;
  // Node writes these headers itself. The others are copied, including the content length that
  // lengthOf needs, so both servers send nearly the same bytes.
  const own = ["date", "connection", "keep-alive"];
  const headers = Object.fromEntries([...reply.headers].filter(([name]) => !own.includes(name)));
  await run(["-e", BARE, String(barePort), JSON.stringify(headers), await reply.text()], barePort);
  const ours: number[] = [];
  const shares: number[] = [];
  // Alternating, so that other work of the machine affects both servers. The middle value ignores single quiet seconds.
  for (let i = 0; i < RUNS; i++) {
    ours.push(await load(port, path));
    // Each share compares two runs that directly follow each other, so a slow phase of the machine
    // largely cancels out.
    shares.push(ours[i]! / (await load(barePort, path)));
  }
  const percent = Math.round(middle(shares) * 100);
  console.log(`${path}: ${Math.round(middle(ours))} a second, ${percent} % of a bare HTTP server (target: 70 %)`);
}

/**
 * Writes the files that the server loads at its start, so it has to run before the server does.
 * Returns the length of the text, which is printed as the size.
 */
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

/** The longest wait of single requests sent one after the other until `end` settles. */
async function longestWait(port: number, end: Promise<unknown>): Promise<number> {
  // The loop starts before the flag can change, so at least one request is measured even if the
  // work is already finished.
  let goesOn = true;
  // Runs while the loop awaits an answer. The request under way is still completed and counted.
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

/**
 * The smallest value of the runs, in whole milliseconds. Each value is itself the longest wait or
 * the duration of one run.
 */
const best = (times: number[]) => Math.round(Math.min(...times));

/**
 * The printed time includes loading the state and up to about 20 ms between two probes.
 */
async function start(port: number): Promise<ChildProcess> {
  const started = performance.now();
  const child = await startRoomServer(port, folder);
  console.log(`  first answer after ${Math.round(performance.now() - started)} ms`);
  return child;
}

/**
 * A journal holds changes that are not yet part of the whole file. The measurements use its
 * presence to prove which kind of write took place.
 */
const hasJournal = () => readdirSync(folder).some((name) => name.endsWith(".journal"));

/** Requests a backup, which writes the whole state at once. Otherwise the server would do so much later. */
async function writeWhole(port: number): Promise<void> {
  const headers = { authorization: "Bearer bench" };
  await fetch(`http://127.0.0.1:${port}/api/admin/backup-now`, { method: "POST", headers });
  // A remaining journal would mean that the whole state was not written, and the measured time
  // would be meaningless.
  if (hasJournal()) throw new Error("The copy of the day should stand alone");
}

async function measureLargeState(): Promise<void> {
  const size = writeLargeState(folder);
  console.log(`${ACCOUNTS} accounts, ${Math.round(size / 1e6)} MB:`);
  const port = nextPort++;
  const first = await start(port);

  // The file holds the numbers 0 to 9999, so this pupil is new at the first synchronisation and is
  // updated by the later ones.
  const body = JSON.stringify(pupil(ACCOUNTS, 24));
  const waits: number[] = [];
  const quiet: number[] = [];
  const writes: number[] = [];
  for (let i = 0; i < RUNS; i++) {
    // The longest wait without any writing, for comparison.
    quiet.push(await longestWait(port, sleep(1000)));
    const sent = performance.now();
    const writing = fetch(`http://127.0.0.1:${port}/api/account/sync`, { method: "POST", body });
    waits.push(await longestWait(port, writing));
    // Also contains the rest of the probe that was running when the synchronisation was answered.
    writes.push(performance.now() - sent);
  }
  console.log(`  a synchronisation is on disk and answered after ${best(writes)} ms (target: 10 ms)`);
  console.log(
    `  meanwhile others wait ${best(waits)} ms at most (target: 20 ms; ${best(quiet)} ms when nothing is written)`,
  );

  const wholes: number[] = [];
  const times: number[] = [];
  let last = first;
  // Each restart leaves a journal, ends the server, loads the state again and then has the whole
  // file written. This way each full write has a journal to take in.
  for (let i = 0; i < RESTARTS; i++) {
    await fetch(`http://127.0.0.1:${port}/api/account/sync`, { method: "POST", body });
    // SIGKILL leaves the server no chance to tidy up, so the journal stays on the disk as after a
    // crash.
    last.kill("SIGKILL");
    // The next server uses the same port, so the old process must have ended first.
    await once(last, "exit");
    if (!hasJournal()) throw new Error("The synchronisation should have left a journal");
    last = await startRoomServer(port, folder);
    const began = performance.now();
    wholes.push(await longestWait(port, writeWhole(port)));
    times.push(performance.now() - began);
  }
  console.log(
    `  the whole file is written anew and copied in ${best(times)} ms; others wait ${best(wholes)} ms at most (target: 50 ms)`,
  );
  // ps states the resident memory in units of 1024 bytes, so one division gives megabytes. The
  // process measured is the one from the last restart.
  const memory = execFileSync("ps", ["-o", "rss=", "-p", String(last.pid)], { encoding: "utf8" });
  console.log(`  memory: ${Math.round(Number(memory) / 1024)} MB`);
}

/** The longest time for which the process was blocked. */
async function longestPause(work: Promise<unknown>): Promise<number> {
  // Lets other work run between two looks at the clock. Code that holds the thread for 30 ms
  // delays the next turn, so the gap shows up as at least 30 ms.
  let goesOn = true;
  void work.finally(() => {
    goesOn = false;
  });
  let longest = 0;
  for (let last = performance.now(); goesOn; ) {
    await otherWork();
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
  }
  return longest;
}

/** A region with many classes: pupils submit homework while the state is being written. */
async function measureClasses(): Promise<void> {
  const dataDir = mkdtempSync(join(folder, "classes-"));
  // Runs the state writer in this process without HTTP, so that longestPause can observe its
  // blocking directly. Only the tables, the folder and the clock are filled in, hence the cast.
  const server = { ...createServerTables(), dataDir, now: Date.now } as ServerContext;
  const writer = createStateWriter(server, loadRankingsFromDisk(server));
  const date = new Date().toISOString();
  const pupils = Array.from({ length: 30 }, (_, n) => ({
    playerId: `player_${n}`,
    playerName: `Joueur${n}`,
    addedAt: date,
  }));
  const party = { score: 90, correctes: 18, total: 20, date };
  // Creates a new object for each pupil, so that changing one submission leaves the others alone.
  // The games inside are shared, since nothing here changes them.
  const submission = () => ({ playerName: "Léa", parties: [party, party, party], bestScore: 90, completed: true });
  const common = { teacherId: "t", className: "CM1", niveau: "cm1", createdAt: date };
  for (let i = 0; i < CLASSES; i++) server.teacherClasses.set(`c${i}`, { ...common, id: `c${i}`, students: pupils });
  // 4000 homeworks with 30 submissions each make 120,000 submissions. Homework 0 and homework 333
  // belong to the same class, so a class has about twelve.
  for (let i = 0; i < HOMEWORKS; i++)
    server.homeworks.set(`h${i}`, {
      ...{
        ...common,
        id: `h${i}`,
        classId: `c${i % CLASSES}`,
        title: "Tables",
        operation: "addition",
        style: "normal",
      },
      ...{ minParties: 3, targetStudents: [], deadline: date },
      submissions: new Map(pupils.map(({ playerId }) => [playerId, submission()])),
    });
  // Writes the whole file once before anything is measured, which also provides the size to print.
  await writer.writeRankingsSnapshot();
  const { size } = statSync(join(dataDir, "rankings.json"));

  let handedIn = 0;
  // Hands in 100 homeworks one after the other, each awaited before the next. The rising score
  // makes every submission differ from the one before, so there is a change to save each time.
  const handIn = async () => {
    for (let i = 0; i < 100; i++)
      await holdRows(server.rowHolds, () => {
        server.homeworks.get(`h${i}`)!.submissions.set("player_1", { ...submission(), bestScore: ++handedIn });
        return writer.saveRankings();
      });
  };
  const pauses: number[] = [];
  const wholes: number[] = [];
  const times: number[] = [];
  for (let i = 0; i < RUNS; i++) {
    const began = performance.now();
    pauses.push(await longestPause(handIn()));
    // The average for one of the 100 submissions, including the turns that longestPause takes in
    // between.
    times.push((performance.now() - began) / 100);
    wholes.push(await longestPause(writer.writeRankingsSnapshot()));
  }
  console.log(`${CLASSES} classes with ${HOMEWORKS} homeworks, ${Math.round(size / 1e6)} MB:`);
  console.log(`  a homework handed in is on disk after ${Math.min(...times).toFixed(1)} ms`);
  console.log(`  the server pauses for ${best(pauses)} ms at most (target: 20 ms)`);
  console.log(`  and for ${best(wholes)} ms while the whole file is written (target: 20 ms)`);
}

// The build comes first because the servers start from its result. The comparison and the
// classrooms share one server with an empty folder, and the later measurements use folders of
// their own or this process.
try {
  await buildAll();
  const port = nextPort++;
  await startRoomServer(port, mkdtempSync(join(folder, "empty-")));
  // One of the first routes to be compared with the path, and one of the last.
  for (const path of ["/api/beta-count", "/api/release-notice"]) await compare(port, path);
  await measureClassrooms(port);
  await measureRoomMemory(nextPort++, mkdtempSync(join(folder, "rooms-")));
  await measureLargeState();
  await measureClasses();
} finally {
  // The processes are ended before the folder is removed, because the room servers keep their data
  // in it.
  for (const child of children) child.kill("SIGKILL");
  rmSync(folder, { recursive: true, force: true });
}
