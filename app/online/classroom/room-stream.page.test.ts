/*
 * Feeds one message by hand into the room's event stream and checks that the host's device has
 * stored the lesson from it.
 */
import { expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { roomView } from "../../core/sharing/room-events.ts";
import type { RoomEventStream } from "../client/event-source.ts";
import { RoomClient } from "../client/room-client.ts";
import { knownLesson } from "./lesson-memory.ts";
import { connectRoomEvents } from "./room-stream.ts";

test("what a teacher's table hears is there for a server that forgets the lesson", () => {
  const profile = saveProfile({ isTeacherHost: true, roomCode: "AB23CD45", adminKey: "key", hostUrl: "" });
  document.body.innerHTML = '<main id="sharedRoomView" data-room-key="room"></main>';
  const { playerId } = profile;
  // connectRoomEvents returns early unless this view is current, so the key repeats the element's
  // data-room-key and the player is the profile's.
  roomView.sharedRoomViewSession = { key: "room", playerId, requestId: 0, autoJoinRound: false };
  page.menuClassementPartage = vi.fn();
  const stream = { close() {} } as RoomEventStream;
  vi.spyOn(RoomClient, "connectSharedRoomEvents").mockReturnValue(stream);
  connectRoomEvents(profile);
  const room = { roomCode: "AB23CD45", leaderboard: { players: [{ studentName: "Léa", score: 90 }] } };
  // connectRoomEvents has put its handler on the fake stream, so this call plays the part of a
  // push by the server.
  stream.onmessage!({ data: JSON.stringify({ room }) } as MessageEvent);
  expect(knownLesson("AB23CD45")).toMatchObject(room);
});
