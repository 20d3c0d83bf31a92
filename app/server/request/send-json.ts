import type { ServerResponse } from "node:http";

/** Every JSON reply: `ok`, a French sentence in `error` when refused, sometimes a `code` that the client acts on. */
export interface ResponseEnvelope {
  ok: boolean;
  error?: string;
  code?: string;
  retryAfterSeconds?: number;
  [field: string]: unknown;
}

/** Gives true, "answered", which is what a route hands back. */
export function sendJson(response: ServerResponse, statusCode: number, payload: object): true {
  const text = JSON.stringify(payload);
  response.writeHead(statusCode, {
    "Content-Type": "application/json; charset=utf-8",
    "Content-Length": Buffer.byteLength(text),
  });
  response.end(text);
  return true;
}

export const refuse = (response: ServerResponse, statusCode: number, error: string, code?: string): true =>
  sendJson(response, statusCode, code ? { ok: false, code, error } : { ok: false, error });
