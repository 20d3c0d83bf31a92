import { connect } from "node:net";
import { expect, test } from "vitest";
import { startServer } from "../testing.ts";

const body = (init: object) => ({ method: "POST", ...init });

test("every answer has the format that clients expect", async () => {
  const { url, ask } = await startServer();
  const reply = await fetch(`${url}/api/beta-count`, { headers: { origin: "http://192.168.1.20:31845" } });
  expect(reply.headers.get("access-control-allow-origin")).toBe("http://192.168.1.20:31845");
  expect(reply.headers.get("x-content-type-options")).toBe("nosniff");
  expect(reply.headers.get("content-type")).toBe("application/json; charset=utf-8");

  const foreign = await fetch(`${url}/api/beta-count`, { headers: { origin: "https://elsewhere.example" } });
  expect(foreign.headers.get("access-control-allow-origin")).toBeNull();

  expect(await ask("/api/nowhere?accountToken=x")).toEqual({
    status: 404,
    body: { ok: false, error: "API endpoint not found: /api/nowhere" },
  });
  expect((await ask("/api/rooms/ABCDEFGH/join", { method: "POST" })).body.error).toBe("Room not found or expired");
  expect(await ask("/api/anything", { method: "OPTIONS" })).toEqual({ status: 200, body: { ok: true } });
  const sync = await fetch(`${url}/api/account/sync`, { method: "POST" });
  expect(sync.headers.get("cache-control")).toBe("no-store");
});

const nested = (depth: number): unknown => (depth ? [nested(depth - 1)] : 1);
const padded = (bytes: number) => `{"a":"${"x".repeat(bytes - 8)}"}`;

test.each([
  ["a body of just the limit", padded(102_400), 400, "Token manquant"],
  ["a body with one byte more", padded(102_401), 413, "Payload too large"],
  ["far more than the limit", padded(20_000_000), 413, "Payload too large"],
  ["an empty body", "", 400, "Token manquant"],
  ["a list", "[]", 400, "Malformed request body"],
  ["a number", "42", 400, "Malformed request body"],
  ["half a body", '{"token":', 400, "Malformed request body"],
  ["sixteen levels", JSON.stringify({ a: nested(15) }), 400, "Token manquant"],
  ["seventeen levels", JSON.stringify({ a: nested(16) }), 413, "JSON too deep"],
  ['a key such as "constructor"', '{"a":{"constructor":1}}', 400, "Malformed request body"],
  ["a prototype", '{"__proto__":{"token":"x"}}', 400, "Malformed request body"],
  ["a numeric identifier, deep inside", '{"a":[{"playerId":7}]}', 400, "Malformed request body"],
  ["an endless identifier", JSON.stringify({ playerId: "x".repeat(201) }), 400, "Malformed request body"],
  ["an empty identifier", '{"playerId":""}', 400, "Token manquant"],
  ["a text that is an object", '{"token":{"toString":1}}', 400, "Token manquant"],
])("reads or refuses %s", async (_, text, status, error) => {
  const { ask } = await startServer();
  expect(await ask("/api/parental-consent/confirm", body({ body: text }))).toEqual({
    status,
    body: { ok: false, error },
  });
});

test("continues to answer after malformed requests", async () => {
  const { port, ask } = await startServer();
  const send = (text: string) =>
    new Promise<string>((resolve) => {
      const socket = connect(port, "127.0.0.1", () => socket.end(text));
      let reply = "";
      socket.on("data", (data) => {
        reply += data;
      });
      socket.on("error", () => resolve(reply)).on("close", () => resolve(reply));
    });
  const replies = await Promise.all(
    [
      "\0\0\0",
      "GET / HTTP/9\r\n\r\n",
      "GET // HTTP/1.1\r\nHost: a\r\n\r\n",
      "GET /%ff HTTP/1.1\r\nHost: a\r\n\r\n",
      "GET /%00 HTTP/1.1\r\nHost: a\r\n\r\n",
      "GET http://[ HTTP/1.1\r\nHost: a\r\n\r\n",
      "POST /api/beta-signup HTTP/1.1\r\nHost: a\r\nContent-Length: 900\r\n\r\n{",
      `GET /${"../".repeat(40)}etc/passwd HTTP/1.1\r\nHost: a\r\n\r\n`,
      "GET /..%2f..%2f..%2f..%2f..%2f..%2fetc/passwd HTTP/1.1\r\nHost: a\r\n\r\n",
    ].map(send),
  );
  expect(replies.join()).not.toContain("root:");
  expect((await ask("/api/beta-count")).status).toBe(200);
});

test("limits the memory for requests that never end, and answers the others", async () => {
  const { port, post } = await startServer();
  const half = `POST /api/account/sync HTTP/1.1\r\nHost: a\r\nContent-Length: 1048576\r\n\r\n${"x".repeat(1_000_000)}`;
  const replies = Array.from({ length: 90 }, () => {
    const socket = connect(port, "127.0.0.1", () => socket.write(half)).on("error", () => {});
    return new Promise<string>((resolve) => socket.on("data", (data) => resolve(String(data))));
  });
  // The oldest unfinished requests are refused.
  expect(await Promise.all(replies.slice(0, 2))).toEqual([
    expect.stringContaining(" 503 "),
    expect.stringContaining(" 503 "),
  ]);
  const progress = { collections: { a: "x".repeat(500_000) } };
  const honest = { playerId: "lea", accountToken: "t", profileData: progress };
  expect((await post("/api/account/sync", honest)).status).toBe(200);
});
