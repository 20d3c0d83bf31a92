/*
 * Drives the reconnection with fake timers and a mock in place of `page.connectRoomEvents`. The
 * session, the `data-room-key` of the page and the stored player id must agree, or a timer ends
 * without connecting. The steps build on each other: the calls add up and the delay stays at its
 * limit.
 */
import { expect, test, vi } from "vitest";
import { live } from "../game-state.ts";
import { page } from "../page.ts";
import { saveProfile } from "../record/writers.ts";
import { closeRoomEvents, roomView, scheduleRoomEventReconnect } from "./room-events.ts";

test("a lost stream is reopened after 1, 2, 4, 8, 10 and 10 s, but never for a room that was left", () => {
  vi.useFakeTimers();
  const profile = saveProfile({ studentName: "Nina" });
  const session = { key: "host|ABCD|", playerId: profile.playerId, requestId: 0, autoJoinRound: false };
  document.body.innerHTML = `<div id="sharedRoomView" data-room-key="${session.key}"></div>`;
  roomView.sharedRoomViewSession = session;
  const connect = vi.fn();
  page.connectRoomEvents = connect;

  // The fake clock jumps to the end of the timer, so the difference is exactly the delay.
  const waits = Array.from({ length: 6 }, () => {
    const start = Date.now();
    scheduleRoomEventReconnect();
    vi.runAllTimers();
    return Date.now() - start;
  });
  expect(waits).toEqual([1000, 2000, 4000, 8000, 10000, 10000]);
  expect(connect).toHaveBeenCalledTimes(6);

  // The room was lost with its server and opened anew: the next try knows the present key, unless a stream is open.
  saveProfile({ adminKey: "new key" });
  scheduleRoomEventReconnect();
  vi.runAllTimers();
  expect(connect).toHaveBeenLastCalledWith(expect.objectContaining({ adminKey: "new key" }));
  live.roomEventSource = { close() {} };
  scheduleRoomEventReconnect();
  vi.runAllTimers();
  live.roomEventSource = null;
  expect(connect).toHaveBeenCalledTimes(7);

  scheduleRoomEventReconnect();
  // The session is still set, but its screen is gone, so the pending timer does not connect.
  document.body.innerHTML = "";
  vi.runAllTimers();
  closeRoomEvents();
  expect(connect).toHaveBeenCalledTimes(7);
  expect(live.roomEventReconnectDelay).toBe(10000);
});
