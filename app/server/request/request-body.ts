import type { IncomingMessage } from "node:http";
import { RESERVED_NAMES } from "../../core/record/record-shapes.ts";
import { failUnreadableAttempt, isRecoveryCodeRoute, requestPath } from "../accounts/recovery-attempts.ts";
import type { Exchange, JsonBody } from "../server-context.ts";
import {
  BODY_TIMEOUT_MS,
  MAX_ACCOUNT_BACKUP_BYTES,
  MAX_BODY_SIZE_BYTES,
  MAX_JSON_DEPTH,
  MAX_OPEN_BODY_BYTES,
} from "../server-limits.ts";
import { isReservedKey, isSafePlayerId } from "./sanitize.ts";
import { refuse } from "./send-json.ts";
import { myTurn } from "./turns.ts";

type BodyFault =
  "payload_too_large" | "payload_timeout" | "json_too_deep" | "invalid_json" | "request_error" | "server_busy";

const REFUSALS: Record<BodyFault, readonly [status: number, error: string]> = {
  payload_too_large: [413, "Payload too large"],
  json_too_deep: [413, "JSON too deep"],
  payload_timeout: [408, "Request timeout"],
  invalid_json: [400, "Malformed request body"],
  request_error: [400, "Malformed request body"],
  server_busy: [503, "Le serveur est très occupé. Réessaie dans un instant."],
};

const CHECKED_KEYS = new Set([...RESERVED_NAMES, "playerId", "teacherId", "studentId", "parentId", "recipientId"]);

/** How long a refused client may continue to send. If the connection were closed at once, the refusal would be lost. */
const DRAIN_MS = 2000;

/** Checks a parsed value at any depth. Undefined when it is valid. */
function checkJsonDepth(value: unknown, maxDepth = MAX_JSON_DEPTH, depth = 0): BodyFault | undefined {
  if (depth > maxDepth) return "json_too_deep";
  if (typeof value !== "object" || value === null) return;
  if (Array.isArray(value)) {
    for (const item of value) {
      const fault = checkJsonDepth(item, maxDepth, depth + 1);
      if (fault) return fault;
    }
    return;
  }
  // `for … in` is faster than `Object.entries`, and a player's whole progress is checked here.
  for (const key in value) {
    const item = (value as JsonBody)[key];
    if (CHECKED_KEYS.has(key) && (isReservedKey(key) || (item && !isSafePlayerId(item)))) return "invalid_json";
    // Skips plain values, which need no further check.
    if (depth < maxDepth && typeof item !== "object") continue;
    const fault = checkJsonDepth(item, maxDepth, depth + 1);
    if (fault) return fault;
  }
  return;
}

function parseObject(text: string): JsonBody | BodyFault {
  if (!text) return {};
  try {
    const value: unknown = JSON.parse(text);
    if (typeof value !== "object" || value === null || Array.isArray(value)) return "invalid_json";
    return checkJsonDepth(value) ?? (value as JsonBody);
  } catch {
    return "invalid_json";
  }
}

interface OpenBody {
  size: number;
  fail(fault: BodyFault): void;
}

/** The bodies being received, the oldest first. */
const openBodies = new Set<OpenBody>();
let openBytes = 0;

/** Refuses the oldest unfinished bodies when they take too much memory together. */
function makeRoom(): void {
  for (const body of openBodies) {
    if (openBytes <= MAX_OPEN_BODY_BYTES) return;
    body.fail("server_busy");
  }
}

/** Returns the body as an object, or the name of its fault. It is parsed as JSON whatever its declared type. */
function parseBody(request: IncomingMessage): Promise<JsonBody | BodyFault> {
  const limit = requestPath(request) === "/api/account/sync" ? MAX_ACCOUNT_BACKUP_BYTES : MAX_BODY_SIZE_BYTES;
  return new Promise((resolve) => {
    const chunks: Buffer[] = [];
    const close = () => {
      clearTimeout(timer);
      if (openBodies.delete(body)) openBytes -= body.size;
    };
    const fail = (fault: BodyFault) => {
      close();
      chunks.length = 0;
      request.off("data", collect).off("end", finish);
      request.resume();
      resolve(fault);
    };
    const collect = (chunk: Buffer) => {
      body.size += chunk.length;
      openBytes += chunk.length;
      if (body.size > limit) return fail("payload_too_large");
      chunks.push(chunk);
      makeRoom();
    };
    const finish = async () => {
      clearTimeout(timer);
      // Parsing a megabyte blocks all requests, so large bodies wait for their turn.
      if (body.size > MAX_BODY_SIZE_BYTES) await myTurn();
      close();
      resolve(parseObject((chunks.length === 1 ? chunks[0]! : Buffer.concat(chunks)).toString()));
      chunks.length = 0;
    };
    const body: OpenBody = { size: 0, fail };
    openBodies.add(body);
    const timer = setTimeout(fail, BODY_TIMEOUT_MS, "payload_timeout");
    request.on("data", collect).on("end", finish);
    request.on("error", () => fail("request_error"));
    request.on("close", () => request.complete || fail("request_error"));
  });
}

function drained(request: IncomingMessage): Promise<void> {
  if (request.complete || request.destroyed) return Promise.resolve();
  return new Promise((resolve) => {
    const timer = setTimeout(resolve, DRAIN_MS);
    const stop = () => {
      clearTimeout(timer);
      resolve();
    };
    request.on("end", stop).on("close", stop);
  });
}

/** Returns the body, or undefined when a refusal was sent. */
export async function readBody(exchange: Exchange): Promise<JsonBody | undefined> {
  const { request, response } = exchange;
  const body = await parseBody(request);
  if (typeof body === "object") return body;
  if (isRecoveryCodeRoute(request) && !failUnreadableAttempt(exchange)) return;
  const [status, error] = REFUSALS[body];
  if (status !== 400) response.setHeader("Connection", "close");
  if (body === "payload_too_large") await drained(request);
  refuse(response, status, error);
  return;
}
