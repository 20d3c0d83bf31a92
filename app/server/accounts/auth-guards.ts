// Checks that routes run before they act for a player. When a check fails, the refusal has already been sent.
import { isSafePlayerId, sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import type { BrLobby, SharedRoom } from "../state/room-records.ts";
import { isDeletedAccount, validateAccount } from "./accounts.ts";
import { suppliedCredential } from "./supplied-credential.ts";

/** The token for read-only routes, from the header or the query, never from the body. Headers of other schemes are ignored. */
export function _getAccountToken({ request, query }: Pick<Exchange, "request" | "query">): string {
  const header = request.headers.authorization;
  return header?.startsWith("Bearer ")
    ? suppliedCredential({ request, query, body: {} }).token
    : sanitizeText(query.get("accountToken"));
}

export function requirePlayer(exchange: Exchange, playerId: string): boolean {
  const { server, request, refuse } = exchange;
  const { token } = suppliedCredential(exchange);
  if (server.rankings.atOnce(() => validateAccount(server, playerId, token, request))) return true;
  if (isSafePlayerId(playerId) && isDeletedAccount(server, playerId, token))
    refuse(410, "Compte supprimé", "account_deleted");
  else refuse(403, "Token invalide");
  return false;
}

/** For routes that also answer without an account: false when no credential was sent, null after a refusal. */
export function optionalPlayer(exchange: Exchange, playerId: string): boolean | null {
  if (!suppliedCredential(exchange).supplied) return false;
  return requirePlayer(exchange, playerId) || null;
}

export function requireDuelPlayer(exchange: Exchange, { duel }: SharedRoom, playerId: string): boolean {
  if (!requirePlayer(exchange, playerId)) return false;
  if (duel && (duel.player1 === playerId || duel.player2 === playerId)) return true;
  exchange.refuse(403, "Joueur non autorisé dans ce duel");
  return false;
}

export function requireBrPlayer(exchange: Exchange, { players }: BrLobby, playerId: string): boolean {
  if (!requirePlayer(exchange, playerId)) return false;
  if (players.some((player) => player.playerId === playerId)) return true;
  exchange.refuse(403, "Joueur non autorisé dans cette arène");
  return false;
}
