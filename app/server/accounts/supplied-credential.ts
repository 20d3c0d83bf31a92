import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";

const BEARER = "Bearer ";

/** Reads the token from header, query or body, in this order. A header of another scheme counts as an empty token. */
export function suppliedCredential({ request, query, body }: Pick<Exchange, "request" | "query" | "body">): {
  supplied: boolean;
  token: string;
} {
  const header = request.headers.authorization;
  if (header !== undefined)
    return { supplied: true, token: header.startsWith(BEARER) ? sanitizeText(header.slice(BEARER.length)) : "" };
  const asked = query.get("accountToken");
  if (asked !== null) return { supplied: true, token: sanitizeText(asked) };
  const supplied = Object.hasOwn(body, "accountToken");
  return { supplied, token: supplied ? sanitizeText(body.accountToken) : "" };
}
