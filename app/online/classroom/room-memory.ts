// The room that this device is in, for a page that is reloaded or opened again in the middle of a lesson. The profile
// forgets its room at every start.

import { HOUR_MS } from "../../core/durations.ts";
import { loadData } from "../../core/record/storage.ts";

export interface KnownRoom {
  playerId: string;
  roomCode: string;
  hostUrl: string;
  /** Only of whoever hosts it. */
  adminKey?: string;
  /** The team that the pupil has chosen there. */
  team?: string;
  /** Among friends, who see the player's online name. Nobody returns by himself to one that he has left. */
  salon?: "inside" | "left";
  /** When the player was there last. */
  at: number;
}

const KEY = "tallyfox_classroom";
/** A double lesson. Who opens the page in the evening is no longer in class. */
export const LESSON_MS = 2 * HOUR_MS;
/** For so long a server keeps a salon, whose host comes back to it as its host. */
const SALON_MS = 8 * HOUR_MS;

const playerId = () => loadData().profile.playerId;

/** Also says that the lesson goes on. */
export function rememberRoom(room: Omit<KnownRoom, "playerId" | "at">): void {
  write(KEY, { ...room, playerId: playerId(), at: Date.now() } satisfies KnownRoom);
}

/** The lesson goes on. */
export function stayInRoom(): void {
  const room = knownRoom();
  if (room) rememberRoom(room);
}

/** Undefined when it was another player's, or long ago. */
export function knownRoom(): KnownRoom | undefined {
  const room = read<KnownRoom>(KEY);
  const lasts = room?.salon ? SALON_MS : LESSON_MS;
  return room?.playerId === playerId() && Math.abs(Date.now() - room.at) < lasts ? room : undefined;
}

export const forgetRoom = (): void => write(KEY, null);

/** Undefined for whatever cannot be read. */
export function read<T>(key: string): T | undefined {
  try {
    return JSON.parse(localStorage.getItem(key) ?? "") as T;
  } catch {
    return;
  }
}

/** Null forgets it. A full storage costs the way back, and salons among friends, which are known from here alone. */
export function write(key: string, value: object | null): void {
  try {
    if (value) localStorage.setItem(key, JSON.stringify(value));
    else localStorage.removeItem(key);
  } catch {
    // A lesson goes on without it.
  }
}
