// The last errors of the server, in a file of their own, so that they can still be read after a crash.
import { existsSync, readFileSync } from "node:fs";
import { mkdir } from "node:fs/promises";
import { join } from "node:path";
import type { ServerContext } from "../server-context.ts";
import { SERVER_ERRORS_MAX } from "../server-limits.ts";
import { createWriter, explainWriteError, replaceFile } from "../state/file-writer.ts";
import type { ServerErrorEntry } from "../state/operation-records.ts";

const STACK_LINES = 12;
const MAX_CONTEXT_LENGTH = 200;

const journalFile = ({ dataDir }: ServerContext) => join(dataDir, "server-errors.json");

function keepLatest({ serverErrors }: ServerContext): void {
  serverErrors.splice(0, serverErrors.length - SERVER_ERRORS_MAX);
}

/** `context` says where the error happened. It must not contain a query, which may contain a token. Never throws. */
export function recordServerError(server: ServerContext, type: string, error: unknown, context?: string): void {
  try {
    const { message, stack } = (error ?? {}) as Partial<Error>;
    server.serverErrors.push({
      ts: new Date(server.now()).toISOString(),
      type: type || "error",
      message: String(message || error || ""),
      stack: stack ? String(stack).split("\n").slice(0, STACK_LINES).join("\n") : null,
      context: context ? String(context).slice(0, MAX_CONTEXT_LENGTH) : null,
    });
    keepLatest(server);
    server.journalChanged = true;
  } catch {
    // An error that cannot be converted to text must not cause another error.
  }
}

/** For errors that repeat at every attempt, as on a full disk. Only the latest one is kept, to leave room for others. */
export function recordRepeatedError(server: ServerContext, type: string, reason: string): void {
  const { serverErrors } = server;
  const former = serverErrors.findIndex((entry) => entry.type === type && entry.message === reason);
  if (former >= 0) serverErrors.splice(former, 1);
  recordServerError(server, type, new Error(reason));
}

export function loadServerErrorsFromDisk(server: ServerContext): void {
  const file = journalFile(server);
  try {
    const entries: unknown = existsSync(file) ? JSON.parse(readFileSync(file, "utf8")) : [];
    if (!Array.isArray(entries)) return;
    server.serverErrors.push(...(entries.slice(-SERVER_ERRORS_MAX) as ServerErrorEntry[]));
    keepLatest(server);
  } catch (error) {
    console.warn("[Tallyfox] server-errors.json corrompu, ignoré:", (error as Error).message);
  }
}

async function writeServerErrorsSnapshot(server: ServerContext): Promise<boolean> {
  try {
    await mkdir(server.dataDir, { recursive: true, mode: 0o700 }).catch(() => {});
    await replaceFile(journalFile(server), [Buffer.from(JSON.stringify(server.serverErrors))]);
    return true;
  } catch (error) {
    console.warn("[Tallyfox] save server-errors.json failed:", explainWriteError(error));
    return false;
  }
}

const writers = new WeakMap<ServerContext, () => Promise<boolean>>();

export function saveServerErrorsToDisk(server: ServerContext): Promise<boolean> {
  const write = writers.get(server) ?? createWriter(() => writeServerErrorsSnapshot(server));
  writers.set(server, write);
  return write();
}
