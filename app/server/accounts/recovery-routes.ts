// Gives access to an account by its recovery code, and registers the new device.
import { logConnection } from "../operator/connection-log.ts";
import { getEloRank } from "../rankings/elo.ts";
import { routes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken } from "../state/server-secret.ts";
import { waitForDeviceWrite } from "./account-devices.ts";
import { isDeletedAccount, isDisconnected, preserveLegacyDevice, registerDeviceToken } from "./accounts.ts";
import { finishRecoveryAttempt, reserveRecoveryAttempt } from "./recovery-attempts.ts";
import { normalizedRecoveryCode, recoveryCodeTest } from "./recovery-codes.ts";

/** The data from which a device restores the player's progress. */
export function recoveredAccount(server: ServerContext, playerId: string, entry: AccountEntry) {
  // Entries without a synchronised profile give null, so a device always receives a `profile`
  // field, even before the first synchronisation.
  const { playerName, nationality, elo, _syncedProfile = null } = entry;
  const profile = server.academy ? server.academy.effectiveProfile(playerId, _syncedProfile) : _syncedProfile;
  return {
    playerId,
    playerName,
    nationality: nationality || "",
    elo,
    rank: getEloRank(elo),
    profile: profile ?? null,
  };
}

/**
 * Walks the rankings in their own order and stops at the first match, so the cost of an attempt
 * grows with the number of accounts. Undefined means that no entry holds the code.
 */
function findAccount({ rankings }: ServerContext, isHeldBy: (entry: AccountEntry) => boolean): string | undefined {
  for (const [id, entry] of rankings) if (isHeldBy(entry)) return id;
  return;
}

async function recover(exchange: Exchange<"POST /api/account/recover">): Promise<true> {
  const { server, request, body, reply, refuse } = exchange;
  // Reserved after the body has arrived: an open attempt counts as a failure, and a class at one address would lock itself out
  // while its requests are being sent.
  const ticket = reserveRecoveryAttempt(exchange);
  if (!ticket) return true;

  const code = normalizedRecoveryCode(body.recoveryCode);
  // The same test is used twice: to search for the account, and to check the entry again after the
  // wait below.
  const isHeldBy = recoveryCodeTest(server, code);
  const playerId = code ? findAccount(server, isHeldBy) : undefined;
  // The outcome is recorded before the first wait. A false result ends the request here, without a
  // second reply.
  if (!finishRecoveryAttempt(exchange, ticket, playerId !== undefined)) return true;
  // A code that normalises to nothing gives 400; a usable code that no account holds gives 404.
  if (playerId === undefined) return refuse(code ? 404 : 400, "Code invalide");

  // Nothing is awaited since the search, so this is still the entry that matched.
  const found = server.rankings.get(playerId);
  // Other requests can run during this wait and delete or replace the account, or change its code.
  // The entry is therefore read again and compared by identity, and the code is tested once more.
  await waitForDeviceWrite(server, playerId);
  const entry = server.rankings.get(playerId);
  if (!entry || entry !== found || isDeletedAccount(server, playerId) || !isHeldBy(entry))
    return refuse(404, "Code invalide");
  // The token is optional. Without one the progress is returned, but no device is registered.
  const token = sanitizeText(body.accountToken);
  if (token && isDisconnected(server, entry, token))
    return refuse(403, "Cette connexion n’est plus autorisée. Récupère ton compte avec ton code.");

  // From the last check to the save nothing is awaited, so no other request can see a half-changed
  // entry.
  entry.recoveryHash = hashToken(server, code);
  delete entry.recoveryCode;
  if (token) {
    preserveLegacyDevice(server, entry);
    registerDeviceToken(server, entry, token, request);
  }
  logConnection(exchange, "account_recover", { playerId, playerName: entry.playerName });
  // If saving fails, the changes stay in memory and the rankings are marked for a later save. The
  // hash comes from the same code, so the player can retry with it.
  if (await server.saveRankings()) return reply(recoveredAccount(server, playerId, entry));
  markRankingsDirty(server);
  return refuse(503, "Stockage temporairement indisponible. Réessaie la récupération.");
}

export const recoveryRoutes = routes({ "POST /api/account/recover": recover });
