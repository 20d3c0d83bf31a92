// As whom a pupil is in a lesson. What he types at its door becomes the name of this device's player, unless that one has an
// online account with a name of its own: it may be the account of whoever had the tablet before.
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { hasHadAccount } from "../client/identity.ts";
import { read, write } from "./room-memory.ts";

interface TypedName {
  playerId: string;
  /** Another one by now, and its player has come to see to it himself. */
  accountName: string;
  name: string;
}

const KEY = "tallyfox_classroom_name";

/** "" until he has given one. */
export function lessonName(): string {
  const { profile } = viewData();
  const own = givenName(profile);
  const typed = read<TypedName>(KEY);
  return typed?.playerId === profile.playerId && typed.accountName === own ? typed.name : own;
}

export function keepLessonName(name: string): void {
  const { profile } = viewData();
  const accountName = givenName(profile);
  const isForLesson = accountName !== "" && accountName !== name && hasHadAccount();
  write(KEY, isForLesson ? ({ playerId: profile.playerId, accountName, name } satisfies TypedName) : null);
  if (!isForLesson) saveProfile({ studentName: name });
}
