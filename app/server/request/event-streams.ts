// Answers that stay open and bring news.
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

/** Open streams in this process, by address and by known sender. */
const openStreams = new Map<string, number>();

function countStream(key: string, change: number): void {
  const count = (openStreams.get(key) ?? 0) + change;
  if (count) openStreams.set(key, count);
  else openStreams.delete(key);
}

/** Whether the address has its share. Its known players still get their few, whatever strangers or one of them hold open. */
function isShareTaken(network: string, sender: string | undefined): boolean {
  const most = sender && (openStreams.get(sender) ?? 0) < FEW_STREAMS ? MAX_KNOWN_STREAMS : MAX_STREAMS_PER_ADDRESS;
  return (openStreams.get(network) ?? 0) >= most;
}

/** Whether one address holds `most` of these already: what all share has place for others. */
export function hasShareOf(streams: Iterable<EventStream>, newcomer: EventStream, most: number): boolean {
  const network = networkOf(newcomer);
  let count = 0;
  for (const stream of streams) if (networkOf(stream) === network) count++;
  if (count < most) return false;
  logSuspiciousActivity("streams", newcomer.req);
  return true;
}

/** The oldest of somebody's own streams make way for a new one: he takes no place from the others. */
export function keepFew(streams: Set<EventStream>, isHis: (stream: EventStream) => boolean): void {
  const own = [...streams].filter(isHis);
  for (const stream of own.slice(0, Math.max(0, own.length - FEW_STREAMS))) {
    streams.delete(stream);
    stream.end();
  }
}

/** `onClose` runs once, whoever ends the stream; soon, where its address has too many and it is refused. */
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
    // nginx would otherwise keep the news until there are four kilobytes of it.
    "X-Accel-Buffering": "no",
  });
  const ping = setInterval(() => response.write(PING), PING_MS);
  ping.unref();
  // A write that comes too late must not end the process.
  response.on("error", () => response.destroy());
  const close = () => {
    clearInterval(ping);
    for (const key of keys) countStream(key, -1);
    onClose();
  };
  // The client may have left while its request waited: the caller finishes first, then hears of it.
  if (response.destroyed) queueMicrotask(close);
  else response.once("close", close);
}

/** Far behind: its client has gone without a word or cannot keep up. Whoever comes back reads the present state. */
const MAX_BEHIND_BYTES = 1024 * 1024;

/** `message`: a JSON text. Made once for all who get it. */
export const eventOf = (message: string): Buffer => Buffer.from(`data: ${message}${MESSAGE_END}`);

function write(stream: EventStream, event: Buffer): void {
  // Refused, or ended by another message.
  if (stream.writableEnded) return;
  if (stream.writableLength > MAX_BEHIND_BYTES) stream.destroy();
  else stream.write(event);
}

export const writeEvent = (stream: EventStream, message: string): void => write(stream, eventOf(message));

const postponed = new WeakMap<EventStream, Buffer>();

/** For news of which only the last counts: a slow reader misses those in between, and holds up nobody. */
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

/** Rooms that have just spoken, and whether they have more to say. */
const pauses = new WeakMap<object, { hasNews: boolean }>();

/** Everybody has heard how the room is now. */
export function hasSpoken(room: object): void {
  const pause = pauses.get(room);
  if (pause) pause.hasNews = false;
}

const PAUSE_PER_STREAM_MS = 16;
/** Whoever looks on sees within that time who has come in. */
const LONGEST_PAUSE_MS = 3000;

/**
 * For what many report at the same time. Each report would go to all of them: a school's network carries the sum only when
 * the room speaks the less often, the more people listen. The first report goes out at once.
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

/** Forgets the streams that fail; the others still get the message. */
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
    // It is gone already.
  }
}

/** `payload`: a JSON text, or what makes one for each observer. `end` closes every observer after it. */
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
