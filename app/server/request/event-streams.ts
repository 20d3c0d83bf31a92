// Event streams: responses that stay open and send messages.
import type { ServerContext } from "../server-context.ts";
import { FEW_STREAMS, MAX_KNOWN_STREAMS, MAX_STREAMS_PER_ADDRESS } from "../server-limits.ts";
import type { EventStream } from "../state/room-records.ts";
import { getClientIp, networkKey } from "./client-address.ts";
import { logSuspiciousActivity } from "./refusal-log.ts";
import { senderOf } from "./request-rates.ts";
import { refuse } from "./send-json.ts";

const PING_MS = 15_000;
const PING = ": ping\n\n";
const MESSAGE_END = "\n\n";

const networkOf = ({ req }: EventStream): string => networkKey(getClientIp(req));

/** The number of open streams by network address and by known sender. */
const openStreams = new Map<string, number>();

function countStream(key: string, change: number): void {
  const count = (openStreams.get(key) ?? 0) + change;
  if (count) openStreams.set(key, count);
  else openStreams.delete(key);
}

/** Whether the address has too many streams. A known player may still open a few, even if others use up the limit. */
function isShareTaken(network: string, sender: string | undefined): boolean {
  const most = sender && (openStreams.get(sender) ?? 0) < FEW_STREAMS ? MAX_KNOWN_STREAMS : MAX_STREAMS_PER_ADDRESS;
  return (openStreams.get(network) ?? 0) >= most;
}

/** Whether one address has `most` of these streams. It limits shared resources such as an open room. */
export function hasShareOf(streams: Iterable<EventStream>, newcomer: EventStream, most: number): boolean {
  const network = networkOf(newcomer);
  let count = 0;
  for (const stream of streams) if (networkOf(stream) === network) count++;
  if (count < most) return false;
  logSuspiciousActivity("streams", newcomer.req);
  return true;
}

/** Closes the oldest streams of a player if he has too many, so that they take no places from others. */
export function keepFew(streams: Set<EventStream>, isHis: (stream: EventStream) => boolean): void {
  const own = [...streams].filter(isHis);
  for (const stream of own.slice(0, Math.max(0, own.length - FEW_STREAMS))) {
    streams.delete(stream);
    stream.end();
  }
}

/**
 * `onClose` is called once, whoever closes the stream. If the address has too many streams, the request is refused and
 * `onClose` called soon.
 */
export function openEventStream(response: EventStream, onClose: () => void): void {
  const [network, sender] = [networkOf(response), senderOf(response.req)];
  if (isShareTaken(network, sender)) {
    logSuspiciousActivity("streams", response.req);
    response.once("close", onClose);
    refuse(response, 429, "Trop de connexions publiques");
    return;
  }
  const keys = sender ? [network, sender] : [network];
  for (const key of keys) countStream(key, 1);
  response.writeHead(200, {
    "Content-Type": "text/event-stream",
    "Cache-Control": "no-cache",
    Connection: "keep-alive",
    // Otherwise nginx would hold messages back until it has four kilobytes.
    "X-Accel-Buffering": "no",
  });
  const ping = setInterval(() => response.write(PING), PING_MS);
  ping.unref();
  // An error while writing to a closed connection must not end the process.
  response.on("error", () => response.destroy());
  const close = () => {
    clearInterval(ping);
    for (const key of keys) countStream(key, -1);
    onClose();
  };
  // The client may have disconnected while its request was waiting. `onClose` is called after the caller has finished.
  if (response.destroyed) queueMicrotask(close);
  else response.once("close", close);
}

/** A client this far behind is disconnected. After reconnecting, it gets the current state. */
const MAX_BEHIND_BYTES = 1024 * 1024;

/** `message` is a JSON text. The buffer can be sent to any number of streams. */
export const eventOf = (message: string): Buffer => Buffer.from(`data: ${message}${MESSAGE_END}`);

function write(stream: EventStream, event: Buffer): void {
  // The request was refused, or an earlier message has ended the stream.
  if (stream.writableEnded) return;
  if (stream.writableLength > MAX_BEHIND_BYTES) stream.destroy();
  else stream.write(event);
}

export const writeEvent = (stream: EventStream, message: string): void => write(stream, eventOf(message));

const postponed = new WeakMap<EventStream, Buffer>();

/** For messages that replace earlier ones. A slow client gets only the latest one and does not delay the others. */
export function writeLatest(stream: EventStream, event: Buffer): void {
  if (!stream.writableNeedDrain) {
    write(stream, event);
    return;
  }
  if (!postponed.has(stream))
    stream.once("drain", () => {
      const last = postponed.get(stream)!;
      postponed.delete(stream);
      writeLatest(stream, last);
    });
  postponed.set(stream, event);
}

/** Rooms that have sent a message recently, and whether another one is waiting. */
const pauses = new WeakMap<object, { hasNews: boolean }>();

/** Called after the current state was sent in another way, so that no further message is needed. */
export function hasSpoken(room: object): void {
  const pause = pauses.get(room);
  if (pause) pause.hasNews = false;
}

const PAUSE_PER_STREAM_MS = 16;
/** The longest time until observers see a change. */
const LONGEST_PAUSE_MS = 3000;

/**
 * For states that many players change at the same time. Sending each change to everybody would overload a school's network, so
 * the pause between two messages grows with the number of streams. The first message is sent at once.
 */
export function speakOften(room: object, countListeners: () => number | undefined, speak: () => void): void {
  const pause = pauses.get(room);
  const listeners = countListeners();
  if (!listeners) return;
  if (pause) {
    pause.hasNews = true;
    return;
  }
  speak();
  const next = { hasNews: false };
  pauses.set(room, next);
  setTimeout(
    () => {
      pauses.delete(room);
      if (next.hasNews) speakOften(room, countListeners, speak);
    },
    Math.min(PAUSE_PER_STREAM_MS * listeners, LONGEST_PAUSE_MS),
  ).unref();
}

/** Streams that fail are removed; the others still get the message. */
export function broadcast(streams: Set<EventStream> | undefined, message: string): void {
  if (!streams?.size) return;
  const event = eventOf(message);
  for (const stream of streams)
    try {
      write(stream, event);
    } catch {
      streams.delete(stream);
    }
}

export const broadcastCoop = (server: ServerContext, roomCode: string, event: object): void =>
  broadcast(server.coopSseClients.get(roomCode), JSON.stringify(event));

export function closePublicObserver(server: ServerContext, response: EventStream): void {
  server.observerCleanups.get(response)?.();
  try {
    response.end();
  } catch {
    // The connection is already closed.
  }
}

/** `payload` is a JSON text, or a function that creates one for each observer. `end` closes the observers afterwards. */
export function publishPublicObservers(
  server: ServerContext,
  map: ReadonlyMap<string, Set<EventStream>>,
  key: string,
  payload: string | ((observer: EventStream) => string),
  end = false,
): void {
  const observers = map.get(key);
  if (!observers) return;
  const event = typeof payload === "string" && eventOf(payload);
  for (const observer of [...observers]) {
    let failed = false;
    try {
      write(observer, event || eventOf((payload as (observer: EventStream) => string)(observer)));
    } catch {
      failed = true;
    }
    if (end || failed) closePublicObserver(server, observer);
  }
}

export function cleanupEmptySse(parentMap: Map<string, { size: number }>, key: string): void {
  if (parentMap.get(key)?.size === 0) parentMap.delete(key);
}
