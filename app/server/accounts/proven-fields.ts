// Many requests name the player who asks in a field of their own, and prove him with the token of his device.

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

/** False after a refusal. */
export function requireProof(exchange: Exchange, playerId: string, refusal = "Token invalide"): boolean {
  const { server, request, refuse } = exchange;
  const token = sentText(exchange, "accountToken");
  // Most of these requests only read: the account must not be written again for each.
  if (server.rankings.atOnce(() => validateAccount(server, playerId, token, request))) return true;
  return !refuse(403, refusal);
}

/**
 * The named texts, cleaned; "accountToken" may come with a header or the address. Nothing after a refusal, with `missing`
 * when one of them is empty.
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

/** The same, and the first is the player who asks: he has proven it. */
export function provenFields<Sent extends string, Name extends Sent>(
  exchange: Exchange & Carrying<Sent>,
  names: readonly [Name, ...Name[]],
  missing: string,
  refusal?: string,
): Record<Name, string> | undefined {
  const fields = sentFields(exchange, names, missing);
  return fields && requireProof(exchange, fields[names[0]], refusal) ? fields : undefined;
}
