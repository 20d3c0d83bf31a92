import { cleanupEmptySse, keepFew, openEventStream, writeEvent } from "../request/event-streams.ts";
import type { Exchange } from "../server-context.ts";
import { MAX_SSE_CLIENTS_PER_ROOM } from "../server-limits.ts";
import type { EventStream, RoomReader, SharedRoom } from "../state/room-records.ts";
import { serializeRoomEvent } from "./room-view.ts";

const isSameMember = (reader: RoomReader, other?: RoomReader): boolean =>
  !reader.teacher && !!other && !other.teacher && other.playerId === reader.playerId;

/**
 * Returns false after a refusal. `onClose` runs once the stream is no longer listed; `isHis` recognises other streams of the
 * same reader.
 */
export function openRoomStream(
  { server, response, refuse }: Exchange,
  room: SharedRoom,
  reader: RoomReader,
  onClose = () => {},
  isHis = (stream: EventStream) => isSameMember(reader, server.sharedRoomReaders.get(stream)),
): boolean {
  const { sseClients, sharedRoomReaders } = server;
  const { roomCode } = room;
  const streams = sseClients.get(roomCode) ?? new Set();
  if (streams.size >= MAX_SSE_CLIENTS_PER_ROOM) return !refuse(429, "Trop de connexions sur cette salle");
  sseClients.set(roomCode, streams.add(response));
  sharedRoomReaders.set(response, reader);
  openEventStream(response, () => {
    streams.delete(response);
    if (sseClients.get(roomCode) === streams) cleanupEmptySse(sseClients, roomCode);
    onClose();
  });
  writeEvent(response, serializeRoomEvent(room, reader));
  // The stream may have been ended already because its address has too many.
  if (!response.writableEnded) keepFew(streams, (stream) => stream === response || isHis(stream));
  return true;
}
