// What routes ask before they act for a player. A refusal has been sent when a guard does not let pass.
import type { IncomingMessage, ServerResponse } from "node:http";
import { isSafePlayerId, sanitizeText } from "../request/sanitize.ts";
import { refuse } from "../request/send-json.ts";
import type { JsonBody, ServerContext } from "../server-context.ts";
import type { BrLobby, SharedRoom } from "../state/room-records.ts";
import { isDeletedAccount, validateAccount } from "./accounts.ts";
import { suppliedCredential } from "./supplied-credential.ts";

/** The token of a read-only route: never from a body, and a header of another scheme does not count. */
export function _getAccountToken(request: IncomingMessage, url?: URL): string {
  const header = request.headers.authorization;
  return header?.startsWith("Bearer ")
    ? suppliedCredential(request).token
    : sanitizeText(url?.searchParams.get("accountToken"));
}

export function requirePlayer(
  server: ServerContext,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL | undefined,
  playerId: string,
  body?: JsonBody,
): boolean {
  if (validateAccount(server, playerId, suppliedCredential(request, url, body).token, request)) return true;
  if (isSafePlayerId(playerId) && isDeletedAccount(server, playerId))
    refuse(response, 410, "Compte supprimé", "account_deleted");
  else refuse(response, 403, "Token invalide");
  return false;
}

/** For routes that also serve strangers: false without any credential, null after a refusal. */
export function optionalPlayer(
  server: ServerContext,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL | undefined,
  playerId: string,
  body?: JsonBody,
): boolean | null {
  if (!suppliedCredential(request, url, body).supplied) return false;
  return requirePlayer(server, request, response, url, playerId, body) || null;
}

export function requireDuelPlayer(
  server: ServerContext,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL | undefined,
  { duel }: SharedRoom,
  playerId: string,
  body?: JsonBody,
): boolean {
  if (!requirePlayer(server, request, response, url, playerId, body)) return false;
  if (duel && (duel.player1 === playerId || duel.player2 === playerId)) return true;
  refuse(response, 403, "Joueur non autorisé dans ce duel");
  return false;
}

export function requireBrPlayer(
  server: ServerContext,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL | undefined,
  { players }: BrLobby,
  playerId: string,
  body?: JsonBody,
): boolean {
  if (!requirePlayer(server, request, response, url, playerId, body)) return false;
  if (players.some((player) => player.playerId === playerId)) return true;
  refuse(response, 403, "Joueur non autorisé dans cette arène");
  return false;
}
