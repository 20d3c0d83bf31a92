/*
 * Opens more streams from one address than the limits allow, first in public salons and then in a
 * lesson, against a running server with a clock set by the test. The public streams stay open
 * during the lesson, because the test is about what remains for a pupil when the address has used
 * up its share.
 */
import { expect, test } from "vitest";
import {
  MAX_KNOWN_STREAMS,
  MAX_SALON_STREAMS_PER_ADDRESS,
  MAX_STREAMS_PER_ADDRESS,
  RATE_LIMIT_WINDOW_MS,
} from "../server-limits.ts";
import { listen, startServer } from "../testing.ts";

test("one address can use up neither an open salon nor the streams of its school", async () => {
  const clock = { time: Date.now() };
  const { url, post, context } = await startServer({ now: () => clock.time });
  // The test connects from this machine, so the server accepts the address named in the header.
  const follow = (path: string, address = "203.0.113.9") => listen(`${url}${path}`, { "x-real-ip": address });
  const levels = ["ce1", "ce2", "cm1", "cm2", "6eme", "5eme", "4eme", "3eme"];
  const streams = [];
  for (const level of levels) {
    // Starts a new window for the request limit, so that only the stream limits refuse.
    clock.time += RATE_LIMIT_WINDOW_MS + 1;
    const all = Array.from({ length: 210 }, () => follow(`/api/permanent-rooms/${level}/events`));
    const open = (await Promise.all(all)).filter(({ status }) => status === 200);
    streams.push(...open);
    if (level === "ce1") expect(open).toHaveLength(MAX_SALON_STREAMS_PER_ADDRESS);
  }
  expect(streams).toHaveLength(MAX_STREAMS_PER_ADDRESS);
  const other = await follow("/api/permanent-rooms/ce1/events", "203.0.113.10");
  expect([other.status, await other.next()]).toMatchObject([200, { type: "permanent_room_update" }]);

  // A pupil in a lesson, at the same address.
  const { roomCode } = (await post("/api/rooms/create", {})).body;
  const member = { playerId: "lea", roomAccessToken: "a".repeat(48) };
  await post(`/api/rooms/${roomCode}/join`, member);
  const lesson = () => follow(`/api/rooms/${roomCode}/events?${new URLSearchParams(member)}`);
  const lessons = [await lesson(), await lesson(), await lesson(), await lesson()];
  // A known player with few open streams is measured against the higher limit. After three streams
  // the normal limit applies again, and the salons have already reached it.
  expect(lessons.map(({ status }) => status)).toEqual([200, 200, 200, 429]);
  expect(context.sseClients.get(String(roomCode))?.size).toBe(3);
  for (const stream of [...streams, ...lessons]) stream.leave();
  // The server notices closed connections only after a while, so the test waits until its tables
  // are empty.
  await expect.poll(() => context.sseClients.size + (context.permanentRoomSseClients.get("cm1")?.size ?? 0)).toBe(0);
  expect((await follow("/api/permanent-rooms/ce1/events")).status).toBe(200);
  expect(MAX_KNOWN_STREAMS).toBeGreaterThan(MAX_STREAMS_PER_ADDRESS);
});
