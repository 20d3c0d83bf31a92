// The room that this device is in, for a page that is reloaded or opened again in the middle of a lesson. The profile's own
// room is cleared at every start.

import { HOUR_MS } from "../../core/durations.ts";
import { loadData } from "../../core/record/storage.ts";

export interface KnownRoom {
  playerId: string;
  roomCode: string;
  hostUrl: string;
  /** Present on the host's device only. */
  adminKey?: string;
  /** The team that the pupil has chosen in this room. */
  team?: string;
  /**
   * Set in a private room among friends, who see the player's online name. A page does not return to such a room by itself once
   * the player has left it.
   */
  salon?: "inside" | "left";
  /** The last time the player was in the room. */
  at: number;
}

const KEY = "tallyfox_classroom";
/** The length of a double lesson. A pupil who opens the page in the evening is no longer in class. */
export const LESSON_MS = 2 * HOUR_MS;
/** The server keeps a private room for this long, and its host can return to it as host. */
const SALON_MS = 8 * HOUR_MS;

const playerId = () => loadData().profile.playerId;

/** Also called while the lesson goes on, to renew its time. */
export function rememberRoom(room: Omit<KnownRoom, "playerId" | "at">): void {
  write(KEY, { ...room, playerId: playerId(), at: Date.now() } satisfies KnownRoom);
}

/** Renews the time of the remembered room while the lesson goes on. */
export function stayInRoom(): void {
  const room = knownRoom();
  if (room) rememberRoom(room);
}

/** Undefined when the room was remembered for another player, or too long ago. */
export function knownRoom(): KnownRoom | undefined {
  const room = read<KnownRoom>(KEY);
  const lasts = room?.salon ? SALON_MS : LESSON_MS;
  return room?.playerId === playerId() && Math.abs(Date.now() - room.at) < lasts ? room : undefined;
}

/** Whether this device hosts the profile's room. `isTeacherHost` is false while the teacher plays for herself. */
export function hostsRoom(): boolean {
  const room = knownRoom();
  return Boolean(room?.adminKey) && !room?.salon && room?.roomCode === loadData().profile.roomCode;
}

export const forgetRoom = (): void => write(KEY, null);

/** Undefined when the value is missing or damaged. */
export function read<T>(key: string): T | undefined {
  try {
    return JSON.parse(localStorage.getItem(key) ?? "") as T;
  } catch {
    return;
  }
}

/**
 * `null` removes the value. When the storage is full, a reloaded page cannot return to its room, and private rooms are not
 * listed, because only this device knows them.
 */
export function write(key: string, value: object | null): void {
  try {
    if (value) localStorage.setItem(key, JSON.stringify(value));
    else localStorage.removeItem(key);
  } catch {
    // The lesson works without the stored value.
  }
}
