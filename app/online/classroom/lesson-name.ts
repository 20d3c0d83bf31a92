// As whom a pupil is in a lesson. What he types at its door becomes the name of this device's player, unless that one has an
// online account with a name of its own: it may be the account of whoever had the tablet before.
import { HOUR_MS } from "../../core/durations.ts";
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { hasHadAccount } from "../client/identity.ts";
import { read, write } from "./room-memory.ts";

interface TypedName {
  playerId: string;
  name: string;
  at: number;
}

const KEY = "tallyfox_classroom_name";
const SCHOOL_DAY_MS = 8 * HOUR_MS;

/** "" until he has given one. */
export function lessonName(): string {
  const { profile } = viewData();
  const typed = read<TypedName>(KEY);
  const isToday = typed?.playerId === profile.playerId && Math.abs(Date.now() - typed.at) < SCHOOL_DAY_MS;
  return isToday ? typed.name : givenName(profile);
}

export function keepLessonName(name: string): void {
  const { profile } = viewData();
  const own = givenName(profile);
  const isForLesson = own !== "" && own !== name && hasHadAccount();
  write(KEY, isForLesson ? ({ playerId: profile.playerId, name, at: Date.now() } satisfies TypedName) : null);
  if (!isForLesson) saveProfile({ studentName: name });
}
