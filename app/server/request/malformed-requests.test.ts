/*
 * Sends generated requests to a started server and checks the replies, the log output and the
 * stored files. Routes and field names are found in the server's sources by regular expression,
 * and the lists `paths` and `fields` feed the tests. `openDoors` sends a list of requests over
 * shared connections and keeps the replies in the order of the list. In the first test, the games
 * must be created before the paths are filled in, because their ids come from the replies.
 */
import { readdirSync, readFileSync, statSync } from "node:fs";
import { Agent, request } from "node:http";
import { connect } from "node:net";
import { join } from "node:path";
import fc from "fast-check";
import { expect, onTestFinished, test, vi } from "vitest";
import { startServer } from "../testing.ts";

const SECRET = "s3cret-of-lea";

// All paths and fields in the source code of the server, so that new routes are tested automatically.
const serverDir = join(import.meta.dirname, "..");
/**
 * Routes written as regular expressions contain `\/`. Turning it into `/` lets one search find
 * both spellings. Tests are left out, so that the paths they mention do not count as routes.
 */
const sources = readdirSync(serverDir, { recursive: true, encoding: "utf8" })
  .filter((name) => name.endsWith(".ts") && !name.includes(".test."))
  .map((name) => readFileSync(join(serverDir, name), "utf8").replaceAll("\\/", "/"));
/**
 * Returns the first group of each match, without duplicates. The pattern needs the `g` flag,
 * because `matchAll` throws without it.
 */
const named = (pattern: RegExp) => [
  ...new Set(sources.flatMap((text) => Array.from(text.matchAll(pattern), (match) => match[1]!))),
];
const paths = [...named(/(\/api\/[\w/:-]+)/g), "/", "/downloads/version.json"].filter(
  // This request would delete the account that the test uses.
  (path) => path !== "/api/account/delete",
);
/**
 * Both `body.email` and `body?.email` yield `email`.
 */
const fields = named(/\b(?:body|sent|snapshot)\??\.(\w+)/g);

const hostile = fc.oneof(
  fc.constant({ toString: 1, valueOf: 1 }),
  fc.constantFrom<unknown>(
    { length: 1e9 },
    [[]],
    [null],
    "__proto__",
    "constructor",
    "\0\r\n[SECURITY]",
    "\ud800",
    "x".repeat(2000),
    -1,
    1e308,
    null,
    true,
    "lea",
    "2026-13-45",
  ),
  fc.jsonValue(),
);
const credentials = fc.constantFrom({}, { playerId: "lea" }, { playerId: "lea", accountToken: SECRET });
/**
 * With `requiredKeys: []`, any field may be absent, so the bodies contain different subsets. The
 * credentials are spread last, so that a hostile `playerId` does not replace the valid one.
 */
const json = fc
  .tuple(fc.record(Object.fromEntries(fields.map((field) => [field, hostile])), { requiredKeys: [] }), credentials)
  .map(([body, known]) => JSON.stringify({ ...body, ...known }));
/**
 * Some of these are valid JSON but no object, such as `null` and `[]`. Parsing succeeds, and the
 * code that reads fields afterwards must cope.
 */
const broken = fc.constantFrom(
  "",
  "null",
  "[]",
  '"text"',
  '{"accountToken":',
  `{"accountToken":"${SECRET}"`,
  "[".repeat(50_000),
  '{"a":'.repeat(5000),
  `{"playerId":"${"x".repeat(200_000)}"}`,
  '{"__proto__":{"ok":true}}',
  Buffer.from([0xff, 0xfe, 0x7b, 0x00]),
);
/**
 * Picks the usual value about five times in six. A request with something odd in every part would
 * often be refused before it reaches the code of a route.
 */
const mostly = <Usual, Other>(usual: fc.Arbitrary<Usual>, ...others: Other[]) =>
  fc.oneof({ weight: 5, arbitrary: usual }, { weight: 1, arbitrary: fc.constantFrom(...others) });

interface Door {
  method: string;
  path: string;
}

/**
 * An empty `otherMethod` means that the method of the door is kept. `rest` and `query` are
 * appended to its path.
 */
const requestsAt = (doors: Door[]) =>
  fc.record({
    door: fc.constantFrom(...doors),
    otherMethod: mostly(fc.constant(""), "DELETE", "HEAD", "PUT", "OPTIONS", "PROPFIND"),
    rest: mostly(fc.constant(""), "/", "/ABCDEF/join", "/%ff", "/%00", "/..%2f..%2fetc/passwd", "//", "/%C3%A9"),
    query: mostly(fc.constantFrom("", `?playerId=lea&accountToken=${SECRET}`), "?playerId=__proto__&limit=-1", "?&=&%"),
    body: fc.oneof({ weight: 3, arbitrary: json }, { weight: 1, arbitrary: broken }),
    headers: fc.constantFrom<Record<string, string>>(
      {},
      { authorization: `Bearer ${SECRET}` },
      { authorization: `Basic ${SECRET}` },
      { "content-type": "multipart/form-data", "content-encoding": "gzip" },
      { "transfer-encoding": "chunked" },
      {
        origin: "null",
        referer: "%",
        "user-agent": "\u00ff".repeat(5000),
        range: "bytes=9-1",
        "accept-language": "es",
      },
    ),
    /** The number of bytes of the body after which the connection is cut. */
    cut: mostly(fc.constant(null), 1, 7, 50),
  });

interface Sent extends Door {
  body?: string | Buffer;
  headers?: Record<string, string>;
  cut?: number | null;
}

/**
 * Sends many requests, some of them at the same time, and returns the replies in order. Status 0 means that the connection
 * ended without a reply.
 */
function openDoors(port: number) {
  // As many sockets as `openDoors` has workers, so no request waits for a free one.
  const agent = new Agent({ keepAlive: true, maxSockets: 32 });
  onTestFinished(() => agent.destroy());
  const send = ({ method, path, body = "{}", headers = {}, cut = null }: Sent, i: number) =>
    new Promise<{ status: number; text: string; ms: number }>((resolve) => {
      const started = performance.now();
      const reply = { status: 0, text: "", ms: 0 };
      // May be called twice, for example on `error` and then on `close`. A promise keeps its first
      // result.
      const end = () => resolve({ ...reply, ms: performance.now() - started });
      // A different address for each request, so that the rate limit is not reached.
      const address = { "x-real-ip": `10.${i >> 16}.${(i >> 8) & 255}.${i & 255}` };
      // A chunked request must not announce a length as well.
      const length = "transfer-encoding" in headers ? {} : { "content-length": Buffer.byteLength(body) };
      const outgoing = request({ port, path, method, agent, headers: { ...headers, ...address, ...length } });
      // Once a status has arrived, `close` of the request must not settle the promise. The
      // response does that when its text is complete.
      outgoing.on("error", end).on("close", () => reply.status || end());
      outgoing.on("response", (response) => {
        reply.status = response.statusCode!;
        // The headers belong to the text, so that the search for the secret covers them too.
        reply.text = JSON.stringify(response.headers);
        response.on("error", () => {}).on("close", end);
        response.on("data", (data) => {
          reply.text += data;
          // The response would never end.
          if (response.headers["content-type"] === "text/event-stream") response.destroy();
        });
      });
      // A cut request breaks its promise: with the body `null` and a cut after 1 byte, the header
      // announces 4 bytes but `n` is all that follows. An empty body is replaced by a space, so
      // that something is written before the connection ends.
      if (cut === null) outgoing.end(body);
      else outgoing.write(body.slice(0, cut) || " ", () => outgoing.destroy());
    });
  return async (list: Sent[]) => {
    const replies: Awaited<ReturnType<typeof send>>[] = [];
    // The workers share one iterator, so each takes the next request that nobody has sent. Storing
    // by index keeps the order of the list, whichever reply comes first.
    const queue = list.entries();
    const work = async () => {
      for (const [i, sent] of queue) replies[i] = await send(sent, i);
    };
    await Promise.all(Array.from({ length: 32 }, work));
    return replies;
  };
}

test("thousands of malformed requests cause no crash and no server error, and reveal no secret", async () => {
  const { url, port, dataDir, ask, post, server, context } = await startServer();
  const enter = { playerId: "lea", playerName: "Léa", accountToken: SECRET, recoveryCode: "LEACODE2" };
  expect((await post("/api/matchmaking/join", enter)).status).toBe(200);
  const knock = openDoors(port);
  // Creates games for the paths that contain an id.
  const { roomCode, adminKey } = (await post("/api/rooms/create", {})).body;
  const { lobby } = (await post("/api/battle-royale/create", enter)).body as { lobby: { id: string } };
  const { room } = (await post("/api/coop/create", enter)).body as { room: { code: string } };
  const students = ["lea", "tom"].map((playerId) => ({ playerId, playerName: "", addedAt: "" }));
  // The class has the id `lea` because `fill` uses that word for placeholders it has no value for.
  const own = { id: "lea", teacherId: "lea", className: "", niveau: "", students, createdAt: "" };
  context.teacherClasses.set("lea", own);
  const setUp = { teacherId: "lea", accountToken: SECRET, classId: "lea" };
  const { tournament } = (await post("/api/tournament/create", setUp)).body as { tournament: { id: string } };
  const names: Record<string, unknown> = { code: roomCode, id: lobby.id, level: "cm1" };
  // The two special cases must come first. Otherwise, the last replacement would put the code of
  // the ordinary room into the paths of the cooperative game.
  const fill = (path: string) =>
    path
      .replace(/^(\/api\/coop\/.*):code/, `$1${room.code}`)
      .replace(/^(\/api\/tournament\/):id/, `$1${tournament.id}`)
      .replace(/:(\w+)/g, (_, name) => String(names[name] ?? "lea"));

  /** Every second request contains the admin key of the room. */
  const sendAll = (list: Sent[]) =>
    knock(
      list.map((sent, i) =>
        i % 2 ? { ...sent, headers: { ...sent.headers, "x-room-admin-key": String(adminKey) } } : sent,
      ),
    );

  const knocks = paths.flatMap((path) => ["GET", "POST", "DELETE"].map((method) => ({ method, path: fill(path) })));
  const answers = await sendAll(knocks);
  // Combinations of method and path that the server does not know are dropped, so that the random
  // requests are spent on existing routes.
  const doors = knocks.filter((_, i) => !answers[i]!.text.includes("API endpoint not found"));
  // The fixed seed repeats the same requests as long as the paths and fields stay the same, so a
  // failure can be reproduced.
  const all = fc
    .sample(requestsAt(doors), { numRuns: 4000, seed: 6 })
    .map(({ door, otherMethod, rest, query, ...sent }) => ({
      ...sent,
      method: otherMethod || door.method,
      path: door.path + rest + query,
    }));
  const replies = await sendAll(all);
  const nonsense = connect(port, "127.0.0.1").resume();
  // Written to a raw socket, because the HTTP client refuses to produce such a message. `resume`
  // discards the answer, as unread data would hold back the `close` event.
  await new Promise((resolve) => nonsense.on("close", resolve).end("POST / HTTP/1.1\r\n\0\r\n\r\n"));

  // Paths that cannot be decoded are exempt from the check for status 500. For example,
  // `decodeURIComponent` throws on `/%ff`.
  const isReadable = (path: string) => {
    try {
      return Boolean(decodeURIComponent(new URL(path, url).pathname));
    } catch {
      return false;
    }
  };
  const failed = all.filter(({ path }, i) => replies[i]!.status === 500 && isReadable(path));
  expect(failed.map(({ method, path, body }) => `${method} ${path} ${body}`.slice(0, 500))).toEqual([]);
  // Keeps the test from passing when hardly any request got beyond a cut connection or a 404.
  expect(replies.filter(({ status }) => status > 0 && status !== 404).length).toBeGreaterThan(1000);
  expect((await ask("/api/beta-count")).status).toBe(200);

  // Pending writes must reach the disk before the files are read.
  await server.flushPersistence();
  expect(readFileSync(join(dataDir, "server-errors.json"), "utf8")).toBe("[]");
  // Requires that the console methods are mocks by now, since their recorded calls are read.
  const said = [console.log, console.warn, console.error].flatMap((level) => vi.mocked(level).mock.calls.flat());
  // Only files: on a slow machine, there may also be a folder of backups.
  const files = readdirSync(dataDir, { withFileTypes: true }).filter((entry) => entry.isFile());
  const stored = files.map(({ name }) => readFileSync(join(dataDir, name), "utf8"));
  const heard = replies.map(({ text }) => text);
  expect([...said, ...stored, ...heard].filter((text) => String(text).includes(SECRET))).toEqual([]);
  // One hostile value contains a line break before `[SECURITY]`. Logged unchanged, it would look
  // like a separate message of the server.
  expect(said.filter((line) => /\n\[SECURITY\]/.test(String(line)))).toEqual([]);
});

test("stores only a little of what a stranger sends", async () => {
  const { post, server, dataDir } = await startServer();
  const player = { playerId: "lea", playerName: "Léa", accountToken: SECRET };
  for (const field of fields) {
    const long = { [field]: "x".repeat(90_000) };
    // `player` is spread last, so the long text never replaces the name or the token and the join
    // stays plausible.
    await post("/api/matchmaking/join", { ...long, ...player });
    await post("/api/beta-signup", { ...long, email: `${field}@example.fr`, role: "eleve", consent: true });
  }
  await server.flushPersistence();
  // A single field stored at its full length of 90,000 characters would already exceed this limit.
  expect(statSync(join(dataDir, "rankings.json")).size).toBeLessThan(50_000);
});

test("no text sent by a stranger blocks the server for long", async () => {
  const { port, post } = await startServer();
  const knock = openDoors(port);
  // Long rows of one character, which make some regular expressions very slow.
  const text = `a@${[".", " ", "0", "/", "a"].map((sign) => sign.repeat(9000)).join("")}<`;
  const player = { playerId: "lea", playerName: "Léa", accountToken: SECRET, role: "eleve", consent: true };
  // Here the long text comes last and may replace even the token. It is also nested in
  // `profileData`, to reach code that reads the fields there.
  const bodies = fields.map((field) =>
    Buffer.from(JSON.stringify({ ...player, profileData: { [field]: text }, [field]: text })),
  );
  /** Milliseconds of processor time, which does not include waiting for the disk. */
  const workOf = async (act: () => unknown) => {
    // The server runs in this process, so its work is included. `cpuUsage` counts microseconds,
    // hence the division.
    const before = process.cpuUsage();
    await act();
    return process.cpuUsage(before).user / 1000;
  };
  // The limit is measured on the same machine instead of being a fixed time. From each of the 9000
  // spaces, the expression scans to the end of the row and fails, which makes about 9000 * 9000 /
  // 2 = 40 million steps.
  const long = await workOf(() => /\s+$/.test(text));
  const slow: string[] = [];
  for (const path of paths) {
    if ((await post(path, {})).status === 404) continue;
    const all = bodies.map((body) => ({ method: "POST", path, body }));
    // `reply.ms` includes waiting for the other requests, so it merely selects suspects. Each one
    // is then sent alone and measured by processor time.
    for (const [i, reply] of (await knock(all)).entries()) {
      const isSlow = async () => (await workOf(() => knock([all[i]!]))) > long;
      // Repeated, because a busy machine may be slow by chance. A slow regular expression is slow every time.
      if (reply.ms > long && (await isSlow()) && (await isSlow())) slow.push(`${path} ${fields[i]}`);
    }
  }
  expect(slow).toEqual([]);
});
