// The service does not report a declined application. The device therefore remembers a pending application, and tells
// the player once when it is no longer pending. The player may also have withdrawn it on another device.
import { quoted } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { read, write } from "../../../online/classroom/room-memory.ts";
import type { SchoolReply } from "../../../rules/academy/school/school-view.ts";

const KEY = "tallyfox_guild_application";

interface Waiting {
  playerId: string;
  schoolName: string;
}

/** The message for this reply, or "" when the application has not changed. */
export function newsOfApplication(playerId: string, { school, application }: SchoolReply): string {
  const waiting = read<Waiting | null>(KEY);
  if (application) {
    const { schoolName } = application;
    if (waiting?.playerId !== playerId || waiting.schoolName !== schoolName) write(KEY, { playerId, schoolName });
    return "";
  }
  if (waiting?.playerId !== playerId) return "";
  write(KEY, null);
  const v0 = waiting.schoolName ? quoted(waiting.schoolName) : runtimeUi("cette guilde");
  return school ? "" : runtimeUi("Votre demande à {v0} n’est plus en attente. Vous pouvez choisir une guilde.", { v0 });
}
