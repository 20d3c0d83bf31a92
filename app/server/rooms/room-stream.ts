import { cleanupEmptySse, openEventStream, writeEvent } from "../request/event-streams.ts";
import { MAX_SSE_CLIENTS_PER_ROOM } from "../server-limits.ts";
import { inRoom, requireOnlooker } from "./room-access.ts";
import { serializeRoomEvent } from "./room-view.ts";

export const openRoomStream = inRoom((exchange, room) => {
  const { server, response, refuse } = exchange;
  const { sseClients, sharedRoomReaders } = server;
  const { roomCode } = room;
  const reader = requireOnlooker(exchange, room);
  if (!reader) return true;
  const streams = sseClients.get(roomCode) ?? new Set();
  if (streams.size >= MAX_SSE_CLIENTS_PER_ROOM) return refuse(429, "Trop de connexions sur cette salle");
  sseClients.set(roomCode, streams.add(response));
  sharedRoomReaders.set(response, reader);
  openEventStream(response, () => {
    streams.delete(response);
    if (sseClients.get(roomCode) === streams) cleanupEmptySse(sseClients, roomCode);
  });
  writeEvent(response, serializeRoomEvent(room, reader));
  return true;
});
