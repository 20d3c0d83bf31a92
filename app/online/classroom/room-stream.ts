// The news of the room whose table is on the screen: pushed by the server, and asked for every few seconds. A proxy may hold
// back a stream that looks open, and the room hears that its reader is still there.

import { live } from "../../core/game-state.ts";
import { offer, page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { isSharedRoomViewCurrent, roomView, scheduleRoomEventReconnect } from "../../core/sharing/room-events.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import type { RoomEventStream } from "../client/event-source.ts";
import { RoomClient } from "../client/room-client.ts";
import { keepLesson } from "./lesson-memory.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { getRoomFilters } from "./room-view.ts";

const SHARED_ROOM_REFRESH_MS = 10_000;
const FIRST_DELAY_MS = 1000;

/** The address of the stream that is open. */
const opened: { url: string; stream: RoomEventStream | null } = { url: "", stream: null };

export function scheduleSharedRoomRefresh(): void {
  const session = roomView.sharedRoomViewSession;
  if (!session || !isSharedRoomViewCurrent(session)) return;
  clearTimeout(session.refreshTimeoutId ?? undefined);
  session.refreshTimeoutId = setTimeout(() => {
    session.refreshTimeoutId = null;
    if (isSharedRoomViewCurrent(session)) page.menuClassementPartage?.({ filters: getRoomFilters() });
  }, SHARED_ROOM_REFRESH_MS);
}

/** One stream serves a room for as long as its table is on the screen. */
export function connectRoomEvents(profile: SavedProfile): void {
  const room = getRoomApiProfile(profile);
  const session = roomView.sharedRoomViewSession;
  if (!session || !isSharedRoomViewCurrent(session)) return;
  const url = RoomClient.sharedRoomEventsUrl(room);
  if (!url || (live.roomEventSource && live.roomEventSource === opened.stream && url === opened.url)) return;
  live.roomEventSource?.close();
  live.roomEventSource = null;
  let stream: RoomEventStream;
  try {
    stream = RoomClient.connectSharedRoomEvents(room);
  } catch {
    // The player's settings forbid it; the table is asked for every few seconds.
    return;
  }
  live.roomEventSource = stream;
  Object.assign(opened, { url, stream });
  const isCurrent = () => live.roomEventSource === stream && isSharedRoomViewCurrent(session);

  stream.onmessage = ({ data }) => {
    const news = isCurrent() && readNews(data);
    if (!news) return;
    live.roomEventReconnectDelay = FIRST_DELAY_MS;
    if (room.isTeacherHost) keepLesson(news);
    page.menuClassementPartage?.({ roomData: news, filters: getRoomFilters() });
  };
  stream.onerror = () => {
    if (!isCurrent()) return;
    stream.close();
    live.roomEventSource = null;
    if (!session.refreshTimeoutId) scheduleSharedRoomRefresh();
    scheduleRoomEventReconnect();
  };
}

function readNews(data: string): RoomView | undefined {
  try {
    const { room, latestRoundSummary = null } = JSON.parse(data);
    return room && { ...room, latestRoundSummary };
  } catch {
    return;
  }
}

offer({ connectRoomEvents });
