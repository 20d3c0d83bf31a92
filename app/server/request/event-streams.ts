// Answers that stay open and bring news.
import type { ServerContext } from "../server-context.ts";
import type { EventStream } from "../state/room-records.ts";

const PING_MS = 15_000;
const PING = ": ping\n\n";
const MESSAGE_END = "\n\n";

/** `onClose` runs once, whoever ends the stream. */
export function openEventStream(response: EventStream, onClose: () => void): void {
  response.writeHead(200, {
    "Content-Type": "text/event-stream",
    "Cache-Control": "no-cache",
    Connection: "keep-alive",
  });
  const ping = setInterval(() => response.write(PING), PING_MS);
  ping.unref();
  // A write that comes too late must not end the process.
  response.on("error", () => response.destroy());
  const close = () => {
    clearInterval(ping);
    onClose();
  };
  // The client may have left while its request waited: the caller finishes first, then hears of it.
  if (response.destroyed) queueMicrotask(close);
  else response.once("close", close);
}

/** `message`: a JSON text. */
export const writeEvent = (stream: EventStream, message: string): boolean =>
  stream.write(`data: ${message}${MESSAGE_END}`);

/** Forgets the streams that fail; the others still get the message. */
export function broadcast(streams: Set<EventStream> | undefined, message: string): void {
  for (const stream of streams ?? [])
    try {
      writeEvent(stream, message);
    } catch {
      streams?.delete(stream);
    }
}

export const broadcastCoop = (server: ServerContext, roomCode: string, event: object): void =>
  broadcast(server.coopSseClients.get(roomCode), JSON.stringify(event));

export function closePublicObserver(server: ServerContext, response: EventStream): void {
  server.observerCleanups.get(response)?.();
  try {
    response.end();
  } catch {
    // It is gone already.
  }
}

/** `payload`: a JSON text. `end` closes every observer after it. */
export function publishPublicObservers(
  server: ServerContext,
  map: ReadonlyMap<string, Set<EventStream>>,
  key: string,
  payload: string,
  end = false,
): void {
  for (const observer of [...(map.get(key) ?? [])]) {
    let failed = false;
    try {
      writeEvent(observer, payload);
    } catch {
      failed = true;
    }
    if (end || failed) closePublicObserver(server, observer);
  }
}

export function cleanupEmptySse(parentMap: Map<string, { size: number }>, key: string): void {
  if (parentMap.get(key)?.size === 0) parentMap.delete(key);
}
