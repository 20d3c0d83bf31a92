// Measures many classes playing at the same time on one server: how long a pupil's page waits for the answer to a report, how
// far apart the pupils see the start of a round, and whether finished rooms leave data in memory.
import { Agent, get, type IncomingMessage, request } from "node:http";
import { mock } from "node:test";
import { setTimeout as sleep } from "node:timers/promises";
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { createRoomServer } from "../app/server/room-server.ts";

const CLASSES = 40;
/**
 * Classes share a network address when their numbers differ by a multiple of this. The 40 classes
 * of the load test each get their own, while 1000 rooms put ten on each address.
 */
const SCHOOLS = 100;
const PUPILS = 30;
const QUESTIONS = 20;
/** Faster than any pupil, so that the load is higher than in reality. */
const PACE_MS = 1000;

type Reply = Record<string, unknown>;

interface Client {
  /**
   * Rejects for any status other than 200, so a refused request ends the measurement instead of
   * counting as a fast answer.
   */
  post(path: string, body: object, headers?: Record<string, string>): Promise<Reply>;
  close(): void;
}

/** Keeps one connection open, like a page. `address` is the network address, which a whole class shares. */
function connectClient(port: number, address: string): Client {
  // With one socket, a second request of the same client waits until the first is answered.
  const agent = new Agent({ keepAlive: true, maxSockets: 1 });
  const post: Client["post"] = (path, body, headers = {}) =>
    new Promise((resolve, reject) => {
      const options = { port, path, agent, method: "POST", headers: { "X-Real-IP": address, ...headers } };
      const sent = request(options, (response) => {
        let text = "";
        response.setEncoding("utf8").on("data", (piece) => {
          text += piece;
        });
        response.on("end", () => {
          if (response.statusCode === 200) resolve(JSON.parse(text));
          else reject(new Error(`${path}: ${text}`));
        });
      });
      sent.on("error", reject).end(JSON.stringify(body));
    });
  return { post, close: () => agent.destroy() };
}

/**
 * Repeats the id until 24 bytes are full and writes them as 48 hex digits. The id 0-0 fits exactly
 * eight times. The same id gives the same token, so nothing has to be stored.
 */
const tokenOf = (playerId: string) => Buffer.alloc(24, playerId).toString("hex");

interface Pupil extends Client {
  access: { playerId: string; roomAccessToken: string; studentName: string };
}

/**
 * Creates a room and lets the pupils join one after the other, each over a connection of its own.
 * The round does not begin until the caller uses the returned start, so that event streams can be
 * opened before it.
 */
async function openClass(port: number, i: number, pupilCount: number) {
  const address = `10.1.0.${i % SCHOOLS}`;
  const host = connectClient(port, address);
  const room = await host.post("/api/rooms/create", { teacherName: "Mme Roy" });
  const path = `/api/rooms/${room.roomCode}`;
  // The key from the creation of the room goes with the start request of the teacher.
  const headers = { "X-Room-Admin-Key": String(room.adminKey) };
  const pupils: Pupil[] = [];
  for (let n = 0; n < pupilCount; n++) {
    const playerId = `${i}-${n}`;
    const access = { playerId, roomAccessToken: tokenOf(playerId), studentName: `Élève ${n}` };
    const client = connectClient(port, address);
    await client.post(`${path}/join`, access);
    await client.post(`${path}/presence`, { ...access, status: "connected" });
    pupils.push({ ...client, access });
  }
  const start = () => host.post(`${path}/round`, { round: { id: "course" } }, headers);
  return { path, pupils, host, headers, start, address };
}

type Class = Awaited<ReturnType<typeof openClass>>;

const sum = (items: readonly number[]) => items.reduce((total, item) => total + item, 0);
/**
 * Sorts the given array in place, so its order is lost for the caller. Of 200 times, a share of
 * 0.99 takes index 198, the second largest. The upper bound keeps a share of 1 inside the array,
 * which must not be empty.
 */
const percentile = (times: number[], share: number) =>
  times.sort((a, b) => a - b)[Math.min(times.length - 1, Math.floor(times.length * share))]!;

/** Returns when each pupil's page was informed of the round, and how many bytes it has received. */
async function followRoom(port: number, { path, pupils, address }: Class) {
  const seen: number[] = [];
  const bytes: number[] = [];
  const open = pupils.map(async ({ access: { playerId, roomAccessToken } }, i) => {
    const query = new URLSearchParams({ playerId, roomAccessToken });
    // An event stream stays open, so it gets a connection outside the pupil's agent, whose only
    // socket it would block.
    const options = { port, path: `${path}/events?${query}`, agent: false, headers: { "X-Real-IP": address } };
    // Resolves when the headers arrive, so followRoom returns once the server has accepted all
    // streams.
    const response = await new Promise<IncomingMessage>((resolve) => get(options, resolve));
    bytes[i] = 0;
    response.on("data", (piece: Buffer) => {
      bytes[i]! += piece.length;
      // Only the first piece with the round counts, because later events can contain it again.
      if (!seen[i] && piece.includes('"currentRound":{"id":"course"')) seen[i] = performance.now();
    });
    return response;
  });
  const streams = await Promise.all(open);
  return { seen, bytes, close: () => streams.forEach((stream) => void stream.destroy()) };
}

/**
 * The moment of sending is kept in addition to the duration, so that the waits can be grouped by
 * second afterwards.
 */
interface Wait {
  sent: number;
  ms: number;
}

/** The longest wait of the fastest 99 % in a typical second. Slower seconds show what else the machine was doing. */
function ordinaryWait(waits: readonly Wait[]): number {
  const seconds = new Map<number, number[]>();
  for (const { sent, ms } of waits) {
    // A report sent at 61,234 ms belongs to second 61.
    const second = Math.floor(sent / 1000);
    seconds.set(second, [...(seconds.get(second) ?? []), ms]);
  }
  // Takes the 99 % value of each second and then the middle of these values, so a few slow seconds
  // hardly move the result.
  return percentile(
    Array.from(seconds.values(), (times) => percentile(times, 0.99)),
    0.5,
  );
}

async function playRound({ path, pupils }: Class, waits: Wait[]): Promise<void> {
  // Adds a wait only after success. A failed report rejects and ends the whole measurement.
  const timed = async (work: Promise<unknown>) => {
    const sent = performance.now();
    await work;
    waits.push({ sent, ms: performance.now() - sent });
  };
  await Promise.all(
    pupils.map(async ({ post, access }) => {
      for (let question = 1; question <= QUESTIONS; question++) {
        // Waits between 500 and 1500 ms, so that the pupils drift apart and do not report in step.
        await sleep(PACE_MS * (0.5 + Math.random()));
        await timed(post(`${path}/presence`, { ...access, status: "playing_round", lastScore: question * 5 }));
      }
      await timed(
        post(`${path}/submit`, { ...access, sharedRoundId: "course", score: 90, accuracy: 90, wrongAnswers: [] }),
      );
    }),
  );
}

/**
 * The order matters: the streams must be open before the rounds start, or the start could not be
 * observed. All classes start together, which is the hardest case for the spread.
 */
export async function measureClassrooms(port: number): Promise<void> {
  const classes = await Promise.all(Array.from({ length: CLASSES }, (_, i) => openClass(port, i, PUPILS)));
  const screens = await Promise.all(classes.map((one) => followRoom(port, one)));
  await Promise.all(classes.map(({ start }) => start()));
  // Leaves time for the start to reach the pupils, so that the reports do not delay it.
  await sleep(5000);
  const waits: Wait[] = [];
  const began = performance.now();
  await Promise.all(classes.map((one) => playRound(one, waits)));
  const seconds = (performance.now() - began) / 1000;
  // The latest minus the earliest pupil within each class. The worst class counts.
  const spread = Math.max(...screens.map(({ seen }) => Math.max(...seen) - Math.min(...seen)));
  // Adds up the streams of all pupils and divides by the classes, so the result covers the 30
  // screens of one class together.
  const perSecond = sum(screens.flatMap(({ bytes }) => bytes)) / CLASSES / seconds;
  for (const { close } of screens) close();
  for (const { host, pupils } of classes) for (const { close } of [host, ...pupils]) close();
  const all = waits.map(({ ms }) => ms);
  // One round produces 40 × 30 × 21 = 25,200 reports: 20 answers and one final result for each
  // pupil.
  const rate = Math.round(waits.length / seconds);
  console.log(`${CLASSES} classes of ${PUPILS} answer ${QUESTIONS} questions at once, ${rate} reports a second:`);
  console.log(`  99 % are answered within ${ordinaryWait(waits).toFixed(1)} ms (target: 50 ms)`);
  console.log(
    `  over the whole round ${percentile(all, 0.99).toFixed(1)} ms, half of them ${percentile(all, 0.5).toFixed(1)} ms`,
  );
  console.log(`  the pupils of a class see the start within ${spread.toFixed(1)} ms of each other (target: 100 ms)`);
  console.log(`  the screens of a class read ${Math.round(perSecond / 1000)} kB a second`);
}

const ROOMS = 1000;
const FEW = 4;
const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

/**
 * The flag makes gc available in contexts created after it, hence the new context. Without a
 * forced collection, garbage would count as growth.
 */
function heapUsed(): number {
  setFlagsFromString("--expose_gc");
  const collect: () => void = runInNewContext("gc");
  collect();
  collect();
  return process.memoryUsage().heapUsed;
}

/**
 * Fills and empties the server four times with 1000 small rooms each and compares the heap after
 * the runs. The server runs in this process, so its memory is part of the heap that is read here.
 */
export async function measureRoomMemory(port: number, dataDir: string): Promise<void> {
  // The server reads its clock through this variable, so raising it moves the time of the server
  // without waiting.
  let time = Date.now();
  // Replaced, so that the cleaning that runs every ten minutes can be started by this script.
  mock.timers.enable({ apis: ["setInterval"] });
  // Created after the timers are replaced. Otherwise its interval would be a real one, which tick
  // does not reach.
  const server = await createRoomServer({ port, hostname: "127.0.0.1", dataDir, now: () => time }).start();
  const heaps: number[] = [];
  for (let run = 0; run < 4; run++) {
    // Rooms are opened in groups of 20, so 50 groups make one run and only a few connections are
    // open at once.
    for (let i = 0; i < ROOMS; i += 20) {
      const classes = await Promise.all(
        Array.from({ length: 20 }, async (_, n) => {
          const one = await openClass(port, i + n, FEW);
          const { close } = await followRoom(port, one);
          await one.start();
          return { ...one, close };
        }),
      );
      // The server refuses results that arrive too early, so the clock moves on.
      time += MINUTE_MS;
      await Promise.all(
        classes.map(async ({ path, host, pupils, close }) => {
          for (const { post, access } of pupils) await post(`${path}/submit`, { ...access, score: 50 });
          for (const client of [host, ...pupils]) client.close();
          close();
        }),
      );
    }
    // The clock must move before the tick, so that the cleaning already sees rooms that are a day
    // old.
    time += DAY_MS;
    mock.timers.tick(10 * MINUTE_MS);
    await fetch(`http://127.0.0.1:${port}/api/beta-count`);
    heaps.push(heapUsed());
  }
  // close waits for open connections, so they are ended right after it. Otherwise the promise
  // could stay pending.
  await new Promise((resolve) => {
    server.close(resolve);
    server.closeAllConnections();
  });
  mock.timers.reset();
  // The first run is ignored, because it fills lists that have a maximum length.
  const [, second, , last] = heaps.map((heap) => heap / 1e6);
  console.log(
    `${ROOMS} rooms later the memory has grown by ${((last! - second!) / 2).toFixed(1)} MB (target: less than 1 MB)`,
  );
}
