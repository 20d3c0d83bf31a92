// A pupil who has lost his recovery code gets a new one with the help of a teacher or parent. The adult tells him a help code,
// and never sees the new recovery code.
import { waitForDeviceWrite } from "../accounts/account-devices.ts";
import { preserveLegacyDevice, registerDeviceToken } from "../accounts/accounts.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { finishRecoveryAttempt, reserveRecoveryAttempt } from "../accounts/recovery-attempts.ts";
import { normalizedRecoveryCode, uniqueRecoveryCode } from "../accounts/recovery-codes.ts";
import { recoveredAccount } from "../accounts/recovery-routes.ts";
import { logConnection } from "../operator/connection-log.ts";
import { getMonthKey } from "../period-keys.ts";
import { routes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { TEACHER_RESET_MAX_PER_MONTH, TEACHER_RESET_TTL_MS } from "../server-limits.ts";
import type { TeacherResetCode } from "../state/class-records.ts";
import { hashToken } from "../state/server-secret.ts";
import { managedClass, pupilOf } from "./class-members.ts";
import { makeShortCode } from "./short-codes.ts";

/**
 * The monthly count goes up only after every check has passed, so a refused request costs the
 * adult nothing. A repeated request for the same pupil does cost one more, although it replaces
 * the previous code.
 */
function issue(exchange: Exchange<"POST /api/classes/reset-code-request">): true {
  const { server, reply, refuse } = exchange;
  const fields = provenFields(
    exchange,
    ["teacherId", "accountToken", "classId", "playerId"],
    "Champs requis manquants",
  );
  if (!fields) return true;
  const { teacherId, classId, playerId } = fields;
  const entry = managedClass(server, classId, teacherId);
  if (!entry) return refuse(404, "Classe introuvable");
  const student = pupilOf(entry, playerId);
  if (!student) return refuse(403, "Cet eleve n'est pas dans ta classe");
  // Only an explicit false refuses. A pupil whose record lacks this field may be helped.
  if (student.recoveryHelpAllowed === false)
    return refuse(403, "Ce rattachement autorise le suivi et les devoirs, pas la récupération du compte.");
  const account = server.rankings.peek(playerId);
  if (!account) return refuse(404, "Compte eleve introuvable");

  // A count stored in another month is read as 0, so nothing has to reset the map when the month
  // changes.
  const month = getMonthKey(server.now());
  const known = server.teacherResetMonthlyCount.get(teacherId);
  const count = known?.month === month ? known.count : 0;
  if (count >= TEACHER_RESET_MAX_PER_MONTH)
    return refuse(429, `Quota mensuel atteint (${TEACHER_RESET_MAX_PER_MONTH} resets max). Reessaie le mois prochain.`);
  server.teacherResetMonthlyCount.set(teacherId, { count: count + 1, month });

  // Removing the pupil's earlier codes leaves him with one code at a time, whichever adult issued
  // it. The same loop clears out the expired codes of other pupils.
  const { teacherResetCodes } = server;
  for (const [code, other] of teacherResetCodes)
    if (other.playerId === playerId || other.expiresAt < server.now()) teacherResetCodes.delete(code);
  const resetCode = makeShortCode((code) => teacherResetCodes.has(code));
  const expiresAt = server.now() + TEACHER_RESET_TTL_MS;
  teacherResetCodes.set(resetCode, { playerId, teacherId, classId, expiresAt, used: false });
  logConnection(exchange, "reset_code_issued", { playerId: teacherId, extra: `target=${playerId}` });
  // The value of count was read before this code was issued, hence the extra 1: with a maximum of
  // 20 and one earlier code, 20 - 1 - 1 leaves 18.
  return reply({
    resetCode,
    playerName: account.playerName || "Eleve",
    expiresAt: new Date(expiresAt).toISOString(),
    remaining: TEACHER_RESET_MAX_PER_MONTH - count - 1,
  });
}

/** Whether the adult is still responsible for the pupil and may help him. */
function isStillAllowed(server: ServerContext, { teacherId, classId, playerId }: TeacherResetCode): boolean {
  // When the adult no longer manages the class, entry is undefined and so is student. A lost class
  // and a removed pupil therefore give the same result.
  const entry = managedClass(server, classId, teacherId);
  const student = entry && pupilOf(entry, playerId);
  return student !== undefined && student.recoveryHelpAllowed !== false;
}

/**
 * Each attempt is reserved before the code is looked at, and every path after that calls finish
 * once. When finish returns false, the route ends without sending an answer of its own.
 */
async function redeem(exchange: Exchange<"POST /api/account/redeem-reset-code">): Promise<true> {
  const { server, body, refuse } = exchange;
  const { teacherResetCodes, rankings } = server;
  const ticket = reserveRecoveryAttempt(exchange);
  if (!ticket) return true;
  const finish = (success: boolean) => finishRecoveryAttempt(exchange, ticket, success);
  // The pupil may type the code in lower case, or with a space in place of the hyphen.
  const code = normalizedRecoveryCode(body.resetCode, true);
  if (!code) return finish(false) ? refuse(400, "Code invalide") : true;

  const help = teacherResetCodes.get(code);
  // The code is deleted and not merely refused, so it does not become valid again if the pupil
  // later returns to the class.
  const withdraw = () => {
    teacherResetCodes.delete(code);
    return refuse(404, "Code inconnu ou déjà utilisé");
  };
  if (help && !isStillAllowed(server, help)) return finish(false) ? withdraw() : true;
  // This is a function because the clock must be read again after the wait below. The comparison
  // is strict, so a code still works in the very millisecond of expiresAt.
  const isExpired = () => help !== undefined && help.expiresAt < server.now();
  // The attempt counts as a success only if the code could really be redeemed at this moment. A
  // missing account makes it a failure too, although renewCode is what answers in that case.
  if (!finish(help !== undefined && !isExpired() && !help.used && rankings.has(help.playerId))) return true;
  if (!help) return refuse(404, "Code inconnu ou deja utilise");
  if (isExpired()) {
    teacherResetCodes.delete(code);
    return refuse(410, "Code expire. Demande a ton enseignant d'en generer un nouveau.");
  }
  // A used code stays in the map while the new recovery code is being saved. A second request in
  // that time ends here with 410; after a successful save the code is gone and the answer is 404.
  if (help.used) return refuse(410, "Code deja utilise. Demande a ton enseignant d'en generer un nouveau.");

  await waitForDeviceWrite(server, help.playerId);
  // During the wait, another request may have used the code, or the pupil may have left the class.
  if (teacherResetCodes.get(code) !== help || help.used || isExpired())
    return refuse(404, "Code inconnu ou déjà utilisé");
  // Nothing is awaited between the checks after the wait and the line in renewCode that sets
  // help.used. Two waiting requests therefore cannot both get through while the first is saving;
  // an await added in between would break this.
  return isStillAllowed(server, help) ? renewCode(exchange, code, help) : withdraw();
}

/** Replaces the recovery code of the account. The help code stays valid until the change is on disk. */
async function renewCode(
  exchange: Exchange<"POST /api/account/redeem-reset-code">,
  code: string,
  help: TeacherResetCode,
): Promise<true> {
  const { server, request, body, reply, refuse } = exchange;
  const { playerId, teacherId } = help;
  const account = server.rankings.get(playerId);
  if (!account) {
    server.teacherResetCodes.delete(code);
    return refuse(404, "Compte introuvable");
  }
  // The old values are kept because the save may fail. They are put back at the end, so that the
  // old recovery code is not lost without a new one on disk.
  const { recoveryHash, recoveryCode } = account;
  // From here on the account holds only the hash. The readable code leaves the server once, in the
  // reply after a successful save.
  const { code: newRecoveryCode } = uniqueRecoveryCode(server, playerId, "", true);
  account.recoveryHash = hashToken(server, newRecoveryCode);
  delete account.recoveryCode;
  help.used = true;
  // Without a token the recovery code is still renewed, but no device is registered.
  const token = sanitizeText(body.accountToken);
  if (token) {
    preserveLegacyDevice(server, account);
    registerDeviceToken(server, account, token, request);
  }
  logConnection(exchange, "reset_code_redeemed", { playerId, extra: `issuedBy=${teacherId}` });

  // The account may be removed or replaced during the save, so the table must still hold the same
  // object before its data is sent.
  if (await server.saveRankings()) {
    server.teacherResetCodes.delete(code);
    if (server.rankings.get(playerId) !== account) return refuse(404, "Compte introuvable");
    return reply({ newRecoveryCode, ...recoveredAccount(server, playerId, account) });
  }
  // Clearing help.used lets the pupil try again with the same help code, as the message promises.
  Object.assign(account, { recoveryHash, recoveryCode });
  help.used = false;
  markRankingsDirty(server);
  return refuse(503, "Stockage temporairement indisponible. Réessaie avec le même code d'aide.");
}

export const helpCodeRoutes = routes({
  "POST /api/classes/reset-code-request": issue,
  "POST /api/account/redeem-reset-code": redeem,
});
