// Streams without a credential for a search, a duel or an arena. They can only read, and they are closed after a while.
import { closePublicObserver, hasShareOf, openEventStream, writeEvent } from "../request/event-streams.ts";
import { refuse } from "../request/send-json.ts";
import type { ServerContext } from "../server-context.ts";
import { MAX_OBSERVERS_PER_ADDRESS, MAX_PUBLIC_OBSERVERS } from "../server-limits.ts";
import type { EventStream } from "../state/room-records.ts";

const LIFETIME_MS = 300_000;
const MAX_PER_PLAYER = 4;
const MAX_PER_GAME = 20;

/** `message` is the first event, as JSON text. */
export function openPublicObserver(
  server: ServerContext,
  response: EventStream,
  map: Map<string, Set<EventStream>>,
  key: string,
  message: string,
  lifetimeMs = LIFETIME_MS,
): true {
  const observers = map.get(key) ?? new Set();
  const mostPerKey = map === server.matchmakingObservers ? MAX_PER_PLAYER : MAX_PER_GAME;
  const all = server.observerCleanups;
  if (
    observers.size >= mostPerKey ||
    all.size >= MAX_PUBLIC_OBSERVERS ||
    hasShareOf(all.keys(), response, MAX_OBSERVERS_PER_ADDRESS)
  )
    return refuse(response, 429, "Trop de connexions publiques");

  const lifetime = setTimeout(() => closePublicObserver(server, response), lifetimeMs);
  lifetime.unref();
  const forget = () => {
    clearTimeout(lifetime);
    server.observerCleanups.delete(response);
    observers.delete(response);
    if (!observers.size && map.get(key) === observers) map.delete(key);
  };
  map.set(key, observers.add(response));
  server.observerCleanups.set(response, forget);
  openEventStream(response, forget);
  writeEvent(response, message);
  return true;
}
