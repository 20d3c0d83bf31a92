// A guild that declines an application says nothing to whoever has sent it, and he may have been away: his device remembers
// that he waits, and tells him once that he no longer does. He may have withdrawn it himself, on another device too.
import { quoted } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { read, write } from "../../../online/classroom/room-memory.ts";
import type { SchoolReply } from "../../../rules/academy/school/school-view.ts";

const KEY = "tallyfox_guild_application";

interface Waiting {
  playerId: string;
  schoolName: string;
}

/** What a reply of the service has to tell him. "" when it is nothing new. */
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
