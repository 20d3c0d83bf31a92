// Adds a pupil to a class, or a child to a family, by the code shown on the pupil's own device.
import { OTHER_KIND } from "../../rules/pairing-texts.ts";
import { normalizedPairingCode, pairingGrant } from "../accounts/pairing-grants.ts";
import { finishRecoveryAttempt, reserveRecoveryAttempt } from "../accounts/recovery-attempts.ts";
import { dateNow } from "../date-now.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import { pupilName, pupilOf } from "./class-members.ts";
import type { ClassStudent, TeacherClass } from "./class-table.ts";

const TEXTS = {
  class: {
    codeRequired:
      "Utilise un code de rattachement temporaire depuis le profil de l’élève, pas son code de récupération.",
    known: "Cet élève est déjà dans la classe",
  },
  family: {
    codeRequired:
      "Utilise un code de rattachement temporaire depuis le profil de l’enfant, pas son code de récupération.",
    known: "Cet enfant est déjà dans la famille.",
  },
};

/** Returns the new member, or undefined when a refusal was sent. A code that does not exist counts as a failed attempt. */
export function linkPupil(
  exchange: Exchange,
  entry: TeacherClass,
  scope: keyof typeof TEXTS,
  adultId: string,
): ClassStudent | undefined {
  const { server, body, refuse } = exchange;
  // The attempt is reserved under the adult's account before the code is looked up. Without a
  // ticket, nothing may reveal whether the code exists.
  const ticket = reserveRecoveryAttempt(exchange, `account ${adultId}`);
  if (!ticket) return;
  const code = normalizedPairingCode(body.pairingCode);
  const grant = pairingGrant(server, code, scope);
  // A code of the other kind gives no grant for this scope, so it also counts as a failed attempt,
  // even though the adult then gets a more helpful message.
  if (!finishRecoveryAttempt(exchange, ticket, grant !== undefined)) return;

  // The void makes every refusal return undefined, which tells the caller that no member was
  // added.
  const stop = (status: number, error: string, reason?: string) => void refuse(status, error, reason);
  if (!code) return stop(400, TEXTS[scope].codeRequired, "pairing_code_required");
  if (pairingGrant(server, code, scope === "class" ? "family" : "class")) return stop(404, OTHER_KIND[scope]);
  if (!grant) return stop(404, "Code de rattachement invalide, expiré ou déjà utilisé.");
  const { playerId, key } = grant;
  // This refusal and the next come before the code is deleted, so the pupil's code can still be
  // used afterwards.
  if (playerId === adultId) return stop(400, "Tu ne peux pas rattacher ton propre compte.");
  if (pupilOf(entry, playerId)) return stop(409, TEXTS[scope].known);

  const account = server.rankings.peek(playerId)!;
  // A family shows the child's name as it stands in the account and records which parent added
  // him. A class takes the name from pupilName and has no addedBy.
  const student: ClassStudent = {
    playerId,
    playerName: scope === "family" ? account.playerName : pupilName(account),
    addedAt: dateNow(server),
    ...(scope === "family" && { addedBy: adultId }),
    recoveryHelpAllowed: false,
  };
  entry.students.push(student);
  // The code works once: it is deleted as soon as the pupil has been added.
  server.accountPairingCodes.delete(key);
  markRankingsDirty(server);
  return student;
}
