// For requests that contain the id of the requesting player in a field and must be authenticated with his token.

import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import { validateAccount } from "./accounts.ts";
import { _getAccountToken } from "./auth-guards.ts";

interface Carrying<Sent extends string> {
  readonly body: Record<Sent, unknown>;
}

const sentText = (exchange: Exchange, name: string): string => {
  const { method, query, body } = exchange;
  if (name !== "accountToken") return sanitizeText(method === "GET" ? query.get(name) : body[name]);
  return sanitizeText(body.accountToken) || _getAccountToken(exchange);
};

/** False when a refusal was sent. */
export function requireProof(exchange: Exchange, playerId: string, refusal = "Token invalide"): boolean {
  const { server, request, refuse } = exchange;
  const token = sentText(exchange, "accountToken");
  // `atOnce` avoids writing the account again for each of these requests, most of which only read.
  if (server.rankings.atOnce(() => validateAccount(server, playerId, token, request))) return true;
  return !refuse(403, refusal);
}

/**
 * The sanitised texts of these fields. "accountToken" may also come from the header or the query. Undefined when a text is
 * empty; the refusal `missing` has then been sent.
 */
export function sentFields<Sent extends string, Name extends Sent>(
  exchange: Exchange & Carrying<Sent>,
  names: readonly Name[],
  missing: string,
): Record<Name, string> | undefined {
  const fields = Object.fromEntries(names.map((name) => [name, sentText(exchange, name)])) as Record<Name, string>;
  if (names.every((name) => fields[name])) return fields;
  exchange.refuse(400, missing);
  return;
}

/** Like `sentFields`, but also authenticates the player whose id is in the first field. */
export function provenFields<Sent extends string, Name extends Sent>(
  exchange: Exchange & Carrying<Sent>,
  names: readonly [Name, ...Name[]],
  missing: string,
  refusal?: string,
): Record<Name, string> | undefined {
  const fields = sentFields(exchange, names, missing);
  return fields && requireProof(exchange, fields[names[0]], refusal) ? fields : undefined;
}
