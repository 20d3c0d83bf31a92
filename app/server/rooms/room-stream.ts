import { cleanupEmptySse, openEventStream, writeEvent } from "../request/event-streams.ts";
import type { Exchange } from "../server-context.ts";
import { MAX_SSE_CLIENTS_PER_ROOM } from "../server-limits.ts";
import type { RoomReader, SharedRoom } from "../state/room-records.ts";
import { serializeRoomEvent } from "./room-view.ts";

/** False after a refusal. `onClose` runs once the stream has gone from the lists. */
export function openRoomStream(
  { server, response, refuse }: Exchange,
  room: SharedRoom,
  reader: RoomReader,
  onClose = () => {},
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
  return true;
}
