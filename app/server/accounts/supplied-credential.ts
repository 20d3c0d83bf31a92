import type { IncomingMessage } from "node:http";
import { sanitizeText } from "../request/sanitize.ts";
import type { JsonBody } from "../server-context.ts";

const BEARER = "Bearer ";

/** Header, query, body, in this order. A header of another scheme counts as an empty credential. */
export function suppliedCredential(
  request: IncomingMessage,
  url?: URL,
  body?: JsonBody,
): { supplied: boolean; token: string } {
  const header = request.headers.authorization;
  if (header !== undefined)
    return { supplied: true, token: header.startsWith(BEARER) ? sanitizeText(header.slice(BEARER.length)) : "" };
  const query = url?.searchParams.get("accountToken") ?? null;
  if (query !== null) return { supplied: true, token: sanitizeText(query) };
  const supplied = body !== undefined && Object.hasOwn(body, "accountToken");
  return { supplied, token: supplied ? sanitizeText(body.accountToken) : "" };
}
