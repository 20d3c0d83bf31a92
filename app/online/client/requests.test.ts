// How the client handles answers and streams that the real server rarely sends.
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { letDevicesIn, openDevice } from "../../../tests/devices.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { RoomScore } from "../../rules/replies/room-replies.ts";
import { parsePairingCode } from "./account-operations.ts";
import { leaderboardToCsv } from "./leaderboard-csv.ts";
import type { RoomRequestError } from "./request-error.ts";
import type { RoomClient } from "./room-client.ts";

const URL_OF_SERVER = "http://192.168.1.20:31845";

/**
 * The exports of three modules are merged, so a callback given to `page.run` can take
 * `RoomClient`, `createEventSource` and `saveSettings` from the same object.
 */
const openPage = async () => {
  const page = await openDevice(async () => ({
    ...(await import("./room-client.ts")),
    ...(await import("./event-source.ts")),
    ...(await import("../../core/record/writers.ts")),
  }));
  page.run(({ saveSettings }) => saveSettings({ rgpdConsent: true }));
  return page;
};

beforeAll(letDevicesIn);
// Gives each test an unmocked `fetch` to spy on. This does not undo `vi.stubGlobal`.
beforeEach(() => void vi.restoreAllMocks());

const missing = "Ressource introuvable (le serveur n’est peut-être pas à jour)";
/**
 * The text holds whole seconds and is made when the module loads, so the wait computed later is at
 * most 1800 seconds. The row that uses it accepts anything above 1600, which leaves time for the
 * tests before it.
 */
const HALF_AN_HOUR = new Date(Date.now() + 30 * 60_000).toUTCString();

// A number in the body is preferred to the header and is capped: 5000 beside "7" gives 3600. "0"
// gives no wait because only positive ones are kept, and with status 503 the header is not read at
// all.
test.each<[status: number, body: unknown, headers: Record<string, string>, error: object]>([
  [200, { ok: false, error: "Non" }, {}, { message: "Non", status: 200 }],
  [200, { ok: false }, {}, { message: "Le serveur a refusé la demande. Réessaie plus tard.", status: 200 }],
  [404, {}, {}, { message: missing, status: 404 }],
  // The answer of a school's content filter: the request neither succeeded nor was refused by the server.
  [200, "<html>", {}, { message: "Connexion impossible : Erreur réseau", status: undefined }],
  [403, "<html>", {}, { message: "Connexion impossible : Erreur réseau", status: undefined }],
  [502, "", {}, { message: "Serveur de salle indisponible" }],
  [410, { code: "account_deleted", error: "Compte supprimé" }, {}, { code: "account_deleted" }],
  [429, { retryAfterSeconds: 5000 }, { "Retry-After": "7" }, { retryAfterSeconds: 3600 }],
  [429, "<html>", {}, { message: "Trop de requêtes. Réessaie dans une minute.", status: 429 }],
  [429, {}, { "Retry-After": "7" }, { retryAfterSeconds: 7 }],
  [
    429,
    {},
    { "Retry-After": HALF_AN_HOUR },
    { retryAfterSeconds: expect.toSatisfy((wait) => wait > 1600 && wait <= 1800) },
  ],
  [429, {}, { "Retry-After": "0" }, { retryAfterSeconds: undefined }],
  [503, {}, { "Retry-After": "7" }, { retryAfterSeconds: undefined }],
])("answer %i %j %j", async (status, body, headers, error) => {
  const page = await openPage();
  const text = typeof body === "string" ? body : JSON.stringify(body);
  vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response(text, { status, headers }));
  const asked = page.run(({ RoomClient }) => RoomClient.fetchServerMeta(URL_OF_SERVER));
  // The rejection is turned into a value. `message` is taken by name because it is not enumerable
  // on an error, so the rest pattern would lose it, while the fields added with `Object.assign` do
  // arrive in `fields`.
  const { message, ...fields }: RoomRequestError = await asked.catch((reason) => reason);
  // `toMatchObject` fails for a missing key even if `undefined` is expected. The two defaults let
  // a row demand that an error has no status or no waiting time.
  expect({ message, status: undefined, retryAfterSeconds: undefined, ...fields }).toMatchObject(error);
});

type Client = typeof RoomClient;
interface Sent {
  /** Method and address. */
  line: string;
  token: string | undefined;
  body: Record<string, unknown>;
}

/**
 * Saved as the profile before the request, so "own-token" in a row that passes no token shows that
 * the client read it from there.
 */
const ME = { playerId: "player_lea", accountToken: "own-token" };
const SCOPE = { ...ME, code: "ABC234", matchId: "m", round: 2, calculationVersion: 1 };

test.each<[what: string, ask: (client: Client, url: string) => unknown, sent: Partial<Sent>]>([
  [
    "the token of a conquest is not part of the address",
    (client, url) => client.getConquest(url, { code: "ABC234", playerId: ME.playerId }),
    { line: "GET conquest/state?code=ABC234&playerId=player_lea", token: "own-token" },
  ],
  [
    "a command of the conquest contains its match and round",
    (client, url) => client.stepConquest(url, { ...SCOPE, left: 1, right: 2, operation: "+" }),
    { line: "POST conquest/step", token: "own-token", body: { ...SCOPE, left: 1, right: 2, operation: "+" } },
  ],
  [
    "the player's own id is added to the request for a tournament",
    (client, url) => client.getTournament(url, "a/b", {}),
    { line: "GET tournament/a%2Fb?playerId=player_lea", token: "own-token" },
  ],
  [
    "the search text and the page number of the guild directory are limited",
    (client, url) => client.fetchAcademyGuildDirectory(url, "p", "t", { query: ` ${"x".repeat(60)} `, page: 80.5 }),
    { line: `GET academy/search?playerId=p&lang=fr&q=${"x".repeat(48)}&page=49`, token: "t" },
  ],
  [
    "an unknown language is replaced by French",
    (client, url) => client.academyAction(url, "join", { lang: "xx" }),
    { line: "POST academy/join", body: { lang: "fr" } },
  ],
  [
    "an answer outside of a fight has no question number",
    (client, url) =>
      client.submitCoopAnswer(url, { code: "A", ...ME, correct: true, score: 9, responseTimeMs: 5, questionId: 3 }),
    { body: { code: "A", ...ME, correct: true, score: 9, responseTimeMs: 5 } },
  ],
  [
    "leaving the queue sends no token unless it is given",
    (client, url) => client.cancelMatchmaking(url, ME.playerId),
    { token: undefined },
  ],
  [
    "the public server receives the account of the teacher who creates a room",
    (client) => client.createHostedRoom(ONLINE_SERVER_URL, { roomName: "A" }),
    { line: "POST rooms/create", body: { roomName: "A", ...ME } },
  ],
  [
    "a teacher's computer receives no account with a new room",
    (client, url) => client.createHostedRoom(url, { roomName: "A" }),
    { line: "POST rooms/create", token: undefined, body: { roomName: "A" } },
  ],
  [
    "only `revoke: true` withdraws a pairing code",
    (client, url) => client.createAccountPairingCode(url, { scope: "class", revoke: "true" as never }),
    { line: "POST account/pairing-code", body: { ...ME, scope: "class", revoke: false } },
  ],
])("%s", async (_, ask, expected) => {
  const page = await openPage();
  page.run(({ saveProfile }) => saveProfile(ME));
  const sent: Sent[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, { method, headers, body } = {}) => {
    const token = Object(headers)["Authorization"]?.slice("Bearer ".length);
    sent.push({
      line: `${method} ${String(address).split("/api/")[1]}`,
      token,
      body: JSON.parse(String(body ?? "{}")),
    });
    // Every call needs a new response, because a body can be read only once and one operation may
    // send several requests.
    return Response.json({ ok: true });
  });
  await page.run(({ RoomClient }) => ask(RoomClient, URL_OF_SERVER));
  // The registration of the account may come first, so the operation's own request is the last
  // one.
  const { line, token, body } = sent.at(-1)!;
  // Parts that a row omits are compared with themselves and match. A listed body must match
  // completely: a `questionId` sent outside of a fight would fail. An explicit `token: undefined`
  // replaces the captured token and so demands that none was sent.
  expect({ line, token, body }).toEqual({ line, token, body, ...expected });
});

test("registering a player does not send the first and last name", async () => {
  const page = await openPage();
  page.run(({ saveProfile }) => saveProfile({ ...ME, recoveryCode: "LEALEA22", studentName: "Léa Martin" }));
  const bodies: string[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (_, { body } = {}) => {
    bodies.push(String(body));
    return Response.json({ ok: true });
  });
  await page.run(({ RoomClient }) => RoomClient.joinMatchmaking(URL_OF_SERVER, { ...ME, level: "ce1", deviceId: "d" }));
  // One call sends two requests. The profile has a `studentName` but no pseudonym, and both must
  // fall back to the neutral name.
  expect(bodies.map((body) => JSON.parse(body).playerName)).toEqual(["Joueur", "Joueur"]);
  expect(bodies.join()).not.toContain("Martin");
});

test("the phone application sends requests through its plug-in and reports the same errors", async () => {
  const answers: object[] = [
    { status: 200, data: '{"ok":true}' },
    { status: 200, data: "<html>" },
  ];
  // Here the plug-in delivers an object that is already parsed, not a text, and the header's name
  // is in lower case. Both must lead to the same error as with `fetch`.
  answers.push({ status: 429, headers: { "retry-after": "7" }, data: { ok: false, error: "Trop" } });
  // Each request takes the next answer, so the three calls below must stay in this order.
  const request = async () => answers.shift();
  vi.stubGlobal("Capacitor", { getPlatform: () => "android", Plugins: { CapacitorHttp: { request } } });
  const page = await openPage();
  const ask = () => page.run(({ RoomClient }) => RoomClient.fetchServerMeta(URL_OF_SERVER));
  expect(await ask()).toEqual({ ok: true });
  await expect(ask()).rejects.toThrow("Connexion impossible : Erreur réseau");
  await expect(ask()).rejects.toMatchObject({ message: "Trop", retryAfterSeconds: 7 });
  // `restoreAllMocks` leaves stubbed globals alone; without this line the next test would still
  // find the phone's plug-in.
  vi.stubGlobal("Capacitor", undefined);
});

test("reads a stream without `EventSource`, and reports when it ends or cannot be opened", async () => {
  const page = await openPage();
  const pieces = [': ping\n\ndata: {"a":"é', '"}\n\ndata:{"b":1}\n', "data: 2\n\n"];
  // One cut is in the middle of the two bytes of "é".
  const bytes = new TextEncoder().encode(pieces.join(""));
  const body = new ReadableStream({
    start(stream) {
      // Bytes 20 and 21 are "é". The cut at 30 separates the field name `data` from its colon. 99
      // lies beyond the last byte, where `slice` simply stops.
      for (const [from, to] of [
        [0, 21],
        [21, 30],
        [30, 99],
      ])
        stream.enqueue(bytes.slice(from, to));
      stream.close();
    },
  });
  const fetched = vi.spyOn(globalThis, "fetch").mockRejectedValue(new Error("offline"));
  // The two single answers are used up first, then the rejection set above applies. The three
  // reads thus meet a stream that ends, a refusal with 429 and a broken connection.
  fetched.mockResolvedValueOnce(new Response(body)).mockResolvedValueOnce(new Response("", { status: 429 }));
  // Collects messages until `onerror` is called. A stream that ended without reporting it would
  // leave the promise pending, and the test would time out.
  const read = async () => {
    const heard: string[] = [];
    const stream = page.run(({ createEventSource }) => createEventSource(`${URL_OF_SERVER}/api/coop/events/ABC`));
    stream.onmessage = ({ data }) => heard.push(data);
    await new Promise((resolve) => {
      stream.onerror = resolve;
    });
    return heard;
  };
  // The line `: ping` is a comment and delivers nothing. The second event has two `data` lines, of
  // which only the last arrives, "2".
  expect([await read(), await read(), await read()]).toEqual([['{"a":"é"}', "2"], [], []]);
});

// A link for a family is refused where a class is expected, but accepted when no scope is given.
// The last text starts with twelve usable letters and is refused at a length of 81.
test.each([
  [" abcd efgh-jklm ", undefined, "ABCD-EFGH-JKLM"],
  ["ABCD-EFGH-JKLO", undefined, ""],
  ["TFXLINK1:family:ABCD-EFGH-JKLM", "class", ""],
  ["TFXLINK1:family:ABCD-EFGH-JKLM", undefined, "ABCD-EFGH-JKLM"],
  ["ABCDEFGHJKLM".padEnd(81), undefined, ""],
] as const)("pairing code %s for %s", (typed, scope, code) => expect(parsePairingCode(typed, scope)).toBe(code));

test("names of pupils are never read as formulas or numbers by a spreadsheet", () => {
  const player = {
    rank: 1,
    studentName: '=1+1 "Léa"',
    teamName: "6E1",
    score: 9,
    accuracy: 80,
    level: "cm1",
  } as RoomScore;
  const csv = leaderboardToCsv({ roomName: "Salle 2", leaderboard: { players: [player], teams: [] } });
  // Quotes are doubled, and a leading apostrophe makes the cell a text: "6E1" could otherwise be
  // read as the number 60. The rank and the score, which are real numbers, get no apostrophe.
  expect(csv.split("\n")[1]).toBe('"Joueur";"1";"\'=1+1 ""Léa""";"Salle 2";"\'6E1";"9";"80%";"cm1";""');
});
