/*
 * Checks that a flood from one network address is refused while others behind that address can go
 * on. The first tests call `isRateLimited` directly and compare its counters for ordinary
 * requests, page requests and small files. The later ones start a server through `openSchool`,
 * where all pupils share one address and `refused` collects the requests that failed. `flood` does
 * not write to that list, so it must stay empty while floods are cut off. There, time stands still
 * until a test changes `clock.time`, and everything sent before falls into one window.
 */
import type { IncomingMessage } from "node:http";
import { expect, test, vi } from "vitest";
import { openContext, startServer } from "../testing.ts";
import { isRateLimited } from "./request-rates.ts";

const from = (remoteAddress: string, url = "/api/rankings", method = "GET") =>
  ({ url, method, headers: {}, socket: { remoteAddress } }) as Partial<IncomingMessage> as IncomingMessage;
/**
 * A GET of the rankings belongs to the ordinary counter. Each check with it also counts it, and so
 * uses up one request of the address.
 */
const school = from("203.0.113.9");

const MINUTE = 60_000;

test("refuses unknown senders of one network after 600 requests, until the minute ends", () => {
  const { server, clock } = openContext();
  // The addresses differ in their last part alone, such as `::ff` for i = 255, and must share one
  // counter. Refused requests are counted too, but they do not prolong the window.
  const passing = (times: number) =>
    Array.from({ length: times }, (_, i) => from(`2001:db8:0:1::${i.toString(16)}`)).filter(
      (request) => !isRateLimited(server, request),
    ).length;
  expect(passing(5000)).toBe(600);
  expect(isRateLimited(server, school)).toBe(false);
  clock.time += MINUTE + 1;
  expect(passing(700)).toBe(600);
  // After the clock was set back, the network is not blocked any longer.
  clock.time -= 120 * MINUTE;
  expect(passing(1)).toBe(1);
});

test.each([
  ["GET", "/api/conquest/state?code=ABCDEF&playerId=lea"],
  ["POST", "/api/conquest/step"],
  ["GET", "/api/matchmaking/status/lea"],
  ["GET", "/api/rooms/ABCDEF/events/poll"],
  ["GET", "/api/rooms/ABCDEFGH"],
  ["POST", "/api/rooms/ABCDEFGH/presence"],
  ["GET", "/api/permanent-rooms/list"],
  ["GET", "/assets/musique/pri-la-marelle.mp3"],
])("lets a whole school play behind one address: %s %s", (method, url) => {
  const { server } = openContext();
  const poll = from("203.0.113.9", url, method);
  // Two classes whose pupils each send a request every 1.2 seconds.
  for (let i = 0; i < 60 * 50; i++) expect(isRateLimited(server, poll)).toBe(false);
  expect(isRateLimited(server, school)).toBe(false);
  for (let i = 0; i < 60 * 50; i++) isRateLimited(server, poll);
  // This is poll 6001. As the first 3000 were accepted, the page limit lies between 3000 and 6000
  // requests a minute.
  expect(isRateLimited(server, poll)).toBe(true);
  expect(isRateLimited(server, school)).toBe(false);
});

test("loading files again and again does not block the page for others at the address", () => {
  const { server } = openContext();
  const files = ["/", "/main.js?v=1", "/en/", "/assets/avatars/avatar-h01.png", "/recuperer.html"];
  // Each of the five files is loaded 7200 times. This raises `fileCount`, whose limit is infinite,
  // and leaves the counter for the room and the music below at zero.
  for (let i = 0; i < 36_000; i++) isRateLimited(server, from("203.0.113.9", files[i % files.length]));
  for (const url of [...files, "/api/rooms/ABCDEFGH", "/assets/musique/pri-la-marelle.mp3"])
    expect([url, isRateLimited(server, from("203.0.113.9", url))]).toEqual([url, false]);
});

test.each(["/assets/../api/rankings", "/%2e/api/rankings", "//x/api/rankings", "/api/rooms/x\\..\\..\\rankings"])(
  "counts a request by its resolved path: %s",
  (url) => {
    const { server } = openContext();
    // These must fill the ordinary counter, so that the school's own request is number 601. If
    // such a path was taken for a page file or a room, it would use a counter with a higher limit.
    for (let i = 0; i < 600; i++) isRateLimited(server, from("203.0.113.9", url));
    expect(isRateLimited(server, school)).toBe(true);
  },
);

type Fields = Record<string, unknown>;

/** A school at one address, with a list of its refused requests. */
async function openSchool() {
  const clock = { time: Date.UTC(2026, 2, 4, 12) };
  const server = await startServer({ now: () => clock.time });
  const address = { "x-real-ip": "203.0.113.9" };
  const refused: string[] = [];
  // Notes a refusal instead of throwing, so that requests sent together all finish and a failed
  // test lists every refused path.
  const note = (path: string, { status, body }: { status: number; body: Fields }) => {
    if (status !== 200) refused.push(`${path}: ${status} ${body["error"]}`);
    return body;
  };
  const post = async (path: string, body: Fields, headers = {}) =>
    note(path, await server.post(path, body, { ...address, ...headers }));
  const get = async (path: string, headers = {}) => {
    const answer = await fetch(server.url + path, { headers: { ...address, ...headers } });
    return note(path, { status: answer.status, body: (await answer.json()) as Fields });
  };

  const pupil = (playerId: string) => {
    const account = { playerId, accountToken: `token-${playerId}` };
    // Fills 24 bytes by repeating the id, so the same pupil gets the same 48 hex digits again:
    // `p1` becomes `7031` twelve times.
    const member = { playerId, roomAccessToken: Buffer.alloc(24, playerId).toString("hex") };
    const recoveryCode = `PUPIL-${playerId}`;
    const bearer = { authorization: `Bearer ${account.accountToken}` };
    const save = () =>
      post("/api/account/sync", {
        ...{ ...account, recoveryCode },
        profileData: { xp: 10, collections: { seen: "x".repeat(5000) } },
      });
    return {
      save,
      /** The first minute of a pupil: the page starts, shows its home screen a few times, and then the rankings. */
      async arrive() {
        // Sent without a token, these stay counted for the address. The first six are page
        // requests, but the three for rankings are ordinary ones: 90 pupils use 270 of the 600.
        for (const path of ["/api/release-notice", ...Array(5).fill("/api/stats")]) await get(path);
        await save();
        for (const path of ["/api/rankings", `/api/rankings/${playerId}`, "/api/badge-rankings"]) await get(path);
      },
      recover: () => post("/api/account/recover", { recoveryCode }),
      async enter(room: string) {
        // The page first checks whether the server exists.
        await get("/api/meta");
        await post(`${room}/join`, member);
      },
      async play(room: string) {
        await post(`${room}/presence`, { ...member, status: "playing" });
        await get(`${room}?${new URLSearchParams(member)}`);
      },
      conquer: (action: string, more: Fields) => post(`/api/conquest/${action}`, { ...account, ...more }),
      watch: (code: unknown) => get(`/api/conquest/state?code=${code}&playerId=${playerId}`, bearer),
    };
  };
  /** Sends many requests and returns how many were accepted. */
  const flood = async (times: number, path: string, body?: (i: number) => Fields) => {
    const statuses: number[] = [];
    // At most 50 requests are open at once, and `i + k` numbers them from 0 to `times - 1` across
    // the batches.
    for (let i = 0; i < times; i += 50)
      await Promise.all(
        Array.from({ length: Math.min(50, times - i) }, async (_, k) => {
          const init = body && { method: "POST", body: JSON.stringify(body(i + k)) };
          const answer = await fetch(server.url + path, { ...init, headers: address });
          statuses.push(answer.status);
          await answer.arrayBuffer();
        }),
      );
    // Any answer but 429 is accepted here, even a 403 for a wrong token.
    return statuses.filter((status) => status !== 429).length;
  };
  return { server, clock, address, refused, post, pupil, flood };
}

test("a pupil who floods the server does not disturb the others at his school", async () => {
  const { server, clock, refused, post, pupil, flood } = await openSchool();
  // The first morning: ninety new accounts, a lesson of thirty, and a conquest of forty.
  const pupils = Array.from({ length: 90 }, (_, i) => pupil(`p${i}`));
  await Promise.all(pupils.map(({ arrive }) => arrive()));
  const { roomCode, adminKey } = await post("/api/rooms/create", {});
  const room = `/api/rooms/${roomCode}`;
  const lesson = pupils.slice(0, 30);
  await Promise.all(lesson.map(({ enter }) => enter(room)));
  // Pupils with an even index create a conquest, and only then is there a code with which the
  // neighbour can join. Odd ones return an empty list, which `flat` removes later. Forty pupils
  // make 20 games and 40 watchers.
  const camps = await Promise.all(
    pupils.slice(30, 70).map(async (player, i, all) => {
      if (i % 2) return [];
      const { room } = await player.conquer("create", { level: "cm2", mode: "1v1" });
      const { code } = room as Fields;
      await all[i + 1]!.conquer("join", { code });
      return [() => player.watch(code), () => all[i + 1]!.watch(code)];
    }),
  );
  expect(refused).toEqual([]);

  const long = { list: Array(9000).fill({ b: 1 }) };
  const sum = (counts: number[]) => counts.reduce((a, b) => a + b);
  const strangers = await Promise.all([
    flood(700, "/api/rankings"),
    flood(100, "/api/rooms/AAAAAAAA/join", () => ({})),
    flood(29, "/api/account/recover", () => ({ recoveryCode: "GUESSED2" })),
  ]);
  // Of 829 requests, at least 130 must be refused. The rankings and the joins share the 600
  // ordinary ones, of which the pupils' own rankings have already used 270.
  expect(sum(strangers)).toBeLessThan(700);
  // Pupils without an account, or on a new device, are unknown senders too.
  await Promise.all([pupil("first").save(), ...pupils.map(({ recover }) => recover())]);
  expect(refused).toEqual([]);
  const guessers = await Promise.all([
    flood(150, "/api/account/sync", (i) => ({ playerId: `junk${i}`, accountToken: "t" })),
    flood(300, "/api/account/sync", (i) => ({ playerId: `p${i % 90}`, accountToken: "guessed" })),
    flood(300, "/api/account/sync", (i) => ({ playerId: `p${i % 90}`, accountToken: "guessed", ...long })),
  ]);
  expect(sum(guessers)).toBeLessThan(600);

  // The clock does not move in this loop, so all three rounds fall into the window whose counters
  // the floods have filled. The requests sent together still pass, because each one proves its
  // sender by an account token, a room token or the admin key and is counted for that sender.
  for (let second = 0; second < 3; second++) {
    await Promise.all([
      ...pupils.map(({ save }) => save()),
      ...lesson.map(({ play }) => play(room)),
      ...camps.flat().map((watch) => watch()),
      post(`${room}/round`, { round: { id: `r${second}` } }, { "x-room-admin-key": adminKey }),
    ]);
    await pupil(`late${second}`).enter(room);
  }
  expect(refused).toEqual([]);

  clock.time += MINUTE + 1;
  await Promise.all(Array.from({ length: 90 }, (_, i) => pupil(`new${i}`).save()));
  expect(refused).toEqual([]);
  const lines = vi.mocked(console.warn).mock.calls.map(String);
  // Hundreds of refusals leave one line in the log, and no line may contain a token.
  expect(lines.filter((line) => line.includes("rate_limit"))).toEqual(["[SECURITY] rate_limit IP=203.0.113.9"]);
  expect(lines.join()).not.toMatch(/token-|guessed/);
  expect(server.context.serverErrors).toEqual([]);
});

test("an account does not allow flooding", async () => {
  const { server, pupil, flood } = await openSchool();
  await pupil("lea").save();
  await flood(700, "/api/rankings");
  const own = { playerId: "lea", accountToken: "token-lea" };
  // The address has no ordinary requests left, so these pass only as long as the sender's own
  // counter allows: at most 120 of 500.
  expect(await flood(500, "/api/account/pairing-code", () => ({ ...own, scope: "class" }))).toBeLessThanOrEqual(120);
  expect(server.context.provenTokens.size).toBe(1);
});
