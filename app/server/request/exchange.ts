/*
 * Builds the object that stands for one request: the server, the request, its response, the parts
 * of its address and helpers already bound to them. The body starts as `{}` and is filled in by
 * `readBody`, so code that needs its fields must await that method first.
 */
import type { IncomingMessage, ServerResponse } from "node:http";
import { optionalPlayer, requirePlayer } from "../accounts/auth-guards.ts";
import type { Exchange, JsonBody, ServerContext } from "../server-context.ts";
import { readBody } from "./request-body.ts";
import { refuse, sendJson } from "./send-json.ts";

export function openExchange(
  server: ServerContext,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
): Exchange<object> {
  let reading: Promise<JsonBody | undefined> | undefined;
  const exchange = {
    server,
    request,
    response,
    method: request.method ?? "",
    path: url.pathname,
    query: url.searchParams,
    body: {} as JsonBody,
    readBody() {
      // The promise is kept, because a request stream can be consumed once. Later callers share
      // the same result.
      reading ??= readBody(exchange).then((body) => {
        if (body) exchange.body = body;
        return body;
      });
      return reading;
    },
    reply: (fields: object) => sendJson(response, 200, { ok: true, ...fields }),
    refuse: (status: number, error: string, code?: string) => refuse(response, status, error, code),
    requirePlayer: (playerId: string) => requirePlayer(exchange, playerId),
    optionalPlayer: (playerId: string) => optionalPlayer(exchange, playerId),
  };
  return exchange;
}
