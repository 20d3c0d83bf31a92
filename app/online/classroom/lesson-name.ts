// The pupil's name in a lesson. The name typed on the class page becomes the name of this device's player, unless the player
// has an online account with another name: the account may belong to the child who had the tablet before.
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { hasHadAccount } from "../client/identity.ts";
import { read, write } from "./room-memory.ts";

interface TypedName {
  playerId: string;
  /** The account's name when `name` was typed. Once the account's owner changes it, the typed name no longer counts. */
  accountName: string;
  name: string;
}

const KEY = "tallyfox_classroom_name";

/** "" when no name was given yet. */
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
