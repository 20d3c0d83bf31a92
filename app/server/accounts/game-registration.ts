// When a player joins a game, his account is authenticated, or registered if it is new.
import { isPseudoAvailable } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { isSafePlayerId, sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import { hasRoomForAccounts, SERVER_IS_FULL } from "../state/capacity.ts";
import { getOrCreateRanking, hasAccountCredentials, isDeletedAccount, registerDeviceToken } from "./accounts.ts";
import { clearIdentity } from "./identity-purge.ts";
import { checkAccountCreationRate, countAccountCreation } from "./new-accounts.ts";
import { guardedUniqueRecoveryCode } from "./recovery-codes.ts";
import { suppliedCredential } from "./supplied-credential.ts";

/** False when a refusal was sent. */
export async function authenticateOrRegisterGamePlayer(exchange: Exchange, playerId: string): Promise<boolean> {
  const { server, request, body, refuse } = exchange;
  const { token } = suppliedCredential(exchange);
  const mayRegister = () =>
    isSafePlayerId(playerId) &&
    token !== "" &&
    !hasAccountCredentials(server.rankings.get(playerId)) &&
    !isDeletedAccount(server, playerId, token);
  const authenticate = () => exchange.requirePlayer(playerId);
  const stop = (status: number, error: string) => !refuse(status, error);

  if (!mayRegister()) return authenticate();
  if (server.academy?.hasPlayer(playerId)) {
    try {
      await server.academy.removePlayer(playerId, { purge: true });
    } catch {
      return stop(503, "L’ancienne école n’a pas pu être détachée. Réessayez l’inscription.");
    }
    if (!mayRegister()) return authenticate();
  }
  if (!checkAccountCreationRate(server, getClientIp(request))) {
    logSuspiciousActivity("new_accounts", request);
    return stop(429, "Trop de créations de comptes depuis ton adresse.");
  }
  if (!hasRoomForAccounts(server)) return stop(503, SERVER_IS_FULL);
  const choice = guardedUniqueRecoveryCode(exchange, playerId, body.recoveryCode);
  if (!choice) return false;
  if (choice.replacement)
    return stop(409, "Enregistre d'abord ton profil pour mettre à jour ton code de récupération.");

  // Removes the data of games played under this id without an account, which may belong to somebody else.
  clearIdentity(server, playerId);
  // A player keeps the name that he has, so a new one must not get another player's name before the route can refuse it.
  const wanted = sanitizeText(body.playerName);
  const playerName = wanted && isPseudoAvailable(server, wanted, playerId) ? wanted : "Joueur";
  const entry = getOrCreateRanking(server, playerId, playerName, token, choice.code, sanitizeText(body.nationality));
  registerDeviceToken(server, entry, token, request);
  countAccountCreation(server, getClientIp(request));
  return true;
}
