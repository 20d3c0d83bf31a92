/*
 * Sends an object as a complete JSON answer, with `refuse` giving every refusal the same shape.
 */
import type { ServerResponse } from "node:http";

/** Returns true, which means "answered" in route families. */
export function sendJson(response: ServerResponse, statusCode: number, payload: object): true {
  const text = JSON.stringify(payload);
  // The length is counted in bytes, not characters: "é" is one character but two bytes.
  response.writeHead(statusCode, {
    "Content-Type": "application/json; charset=utf-8",
    "Content-Length": Buffer.byteLength(text),
  });
  response.end(text);
  return true;
}

export const refuse = (response: ServerResponse, statusCode: number, error: string, code?: string): true =>
  sendJson(response, statusCode, code ? { ok: false, code, error } : { ok: false, error });
