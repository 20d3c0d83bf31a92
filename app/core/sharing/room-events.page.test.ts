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

  const waits = Array.from({ length: 6 }, () => {
    const start = Date.now();
    scheduleRoomEventReconnect(profile);
    vi.runAllTimers();
    return Date.now() - start;
  });
  expect(waits).toEqual([1000, 2000, 4000, 8000, 10000, 10000]);
  expect(connect).toHaveBeenCalledTimes(6);

  scheduleRoomEventReconnect(profile);
  document.body.innerHTML = "";
  vi.runAllTimers();
  closeRoomEvents();
  expect(connect).toHaveBeenCalledTimes(6);
  expect(live.roomEventReconnectDelay).toBe(10000);
});
