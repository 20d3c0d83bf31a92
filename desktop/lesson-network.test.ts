import { networkInterfaces } from "node:os";
import { expect, test } from "vitest";
import { freePort, listen, startServer } from "../app/server/testing.ts";
import { openToLessons } from "./lesson-network.ts";

const interfaces = Object.values(networkInterfaces()).flat();
/** The network address of this computer. Without a network, Linux has a second local address. */
const NETWORK = interfaces.find((entry) => entry?.family === "IPv4" && !entry.internal)?.address ?? "127.0.0.2";
const KEY = "f".repeat(48);

async function open() {
  const port = await freePort();
  const server = await startServer({ port, windowKey: KEY });
  openToLessons(server.server, port, () => [NETWORK]);
  return { ...server, network: `http://${NETWORK}:${port}` };
}

test("other computers can reach the room server while it has a lesson, and only then", async () => {
  const { network, url, post, context, server, close } = await open();
  const answers = () =>
    fetch(`${network}/api/beta-count`).then(
      ({ status }) => status,
      () => "nobody",
    );
  expect(await answers()).toBe("nobody");
  const { roomCode } = (await post("/api/rooms/create", {})).body;
  expect(await answers()).toBe(200);

  const member = { playerId: "lea", roomAccessToken: "a".repeat(48) };
  const joined = await fetch(`${network}/api/rooms/${roomCode}/join`, { method: "POST", body: JSON.stringify(member) });
  expect(joined.status).toBe(200);
  const stream = await listen(`${network}/api/rooms/${roomCode}/events?${new URLSearchParams(member)}`);
  expect(await stream.next()).toMatchObject({ type: "room_update" });

  context.sharedRooms.clear();
  await expect.poll(answers).toBe("nobody");
  expect((await fetch(`${url}/api/beta-count`)).status).toBe(200);
  await post("/api/rooms/create", {});
  await close();
  expect([server.listening, await answers()]).toEqual([false, "nobody"]);
});

test.each([
  ["the window", { origin: "null" }, `?windowKey=${KEY}`, 200],
  ["a frame without an origin", { origin: "null" }, "", 403],
  ["a page with a wrong key", { origin: "null" }, `?windowKey=${"e".repeat(48)}`, 403],
  ["a page of the Internet", { origin: "https://stranger.example" }, "", 403],
  ["a page of the Internet with the key", { origin: "https://stranger.example" }, `?windowKey=${KEY}`, 403],
  ["a browser of this computer", { origin: "http://localhost:31845" }, "", 200],
  ["a program", {}, "", 200],
] as [string, { origin?: string }, string, number][])("answers %s correctly", async (_, headers, query, status) => {
  const { url } = await open();
  const answer = await fetch(`${url}/api/rooms/create${query}`, { method: "POST", body: "{}", headers });
  expect(answer.status).toBe(status);
  expect(answer.headers.get("access-control-allow-origin")).toBe(status === 200 ? (headers.origin ?? null) : null);
});

test("a web page that sends many requests does not block the window", async () => {
  /**
   * Returns the statuses of requests sent after a web page has used up the limit of this computer. The last one comes from the
   * page that the server itself serves.
   */
  const askLate = async (windowKey: string | undefined, queries: string[]) => {
    // A fixed time, so that everything happens within one minute.
    const { url } = await startServer({ windowKey, now: () => Date.UTC(2026, 2, 4, 12) });
    const create = async (query: string, headers = {}) =>
      (await fetch(`${url}/api/rooms/create${query}`, { method: "POST", headers })).status;
    // Requests without an origin, like those for images.
    for (let i = 0; i < 600; i += 50) await Promise.all(Array.from({ length: 50 }, () => fetch(`${url}/api/rankings`)));
    return Promise.all([...queries.map((query) => create(query)), create("", { origin: url })]);
  };
  expect(await askLate(KEY, [`?windowKey=${KEY}`, "", "?windowKey="])).toEqual([200, 429, 429, 200]);
  // Without a window key, no request is accepted as the window's.
  expect(await askLate(undefined, ["", "?windowKey=", "?windowKey=undefined"])).toEqual([429, 429, 429, 429]);
});
