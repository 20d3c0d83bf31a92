// Starts real servers for tests, with a free port, an empty data folder and a clock that the test controls.
import { once } from "node:events";
import { mkdtempSync } from "node:fs";
import { get, type IncomingHttpHeaders, type IncomingMessage, type ServerResponse } from "node:http";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { onTestFinished, vi } from "vitest";
import { openExchange } from "./request/exchange.ts";
import { createRoomServer, type RoomServerOptions } from "./room-server.ts";
import type { JsonBody, ServerContext } from "./server-context.ts";
import { serverHooks } from "./server-hooks.ts";
import { createServerTables } from "./server-state.ts";
import { UNTAKEN } from "./state/state-writer.ts";

export async function freePort(): Promise<number> {
  const probe = createServer().listen(0);
  const { port } = probe.address() as { port: number };
  await new Promise((resolve) => probe.close(resolve));
  return port;
}

export const emptyFolder = (): string => mkdtempSync(join(tmpdir(), "tallyfox-"));

/** A Wednesday at noon, so that no day or week ends during a test. */
const NOON = Date.UTC(2026, 2, 4, 12);

/** Creates the tables and a clock without starting a server. */
export function openContext(parts: Partial<ServerContext> = {}) {
  const clock = { time: NOON };
  const server = { ...createServerTables(), secret: "key", now: () => clock.time, hooks: serverHooks, ...parts };
  return { server: server as ServerContext, clock };
}

/** Simulates a request without a network. `answered.status` stays 200 unless a route refuses the request. */
export function pretendExchange(
  server: ServerContext,
  { headers = {}, query = "", body = {} }: { headers?: IncomingHttpHeaders; query?: string; body?: JsonBody } = {},
) {
  const answered = { status: 200 };
  const request = { headers, socket: { remoteAddress: "203.0.113.9" } } as IncomingMessage;
  const response = { setHeader() {}, writeHead: (status: number) => Object.assign(answered, { status }), end() {} };
  const url = new URL(`http://x/?${query}`);
  const exchange = openExchange(server, request, response as unknown as ServerResponse, url);
  return { exchange: Object.assign(exchange, { body }), answered };
}

export async function startServer(options: RoomServerOptions = {}) {
  // Nothing is printed, but tests can read the messages from the spies.
  for (const level of ["log", "warn", "error"] as const) vi.spyOn(console, level).mockReturnValue();
  const dataDir = options.dataDir ?? emptyFolder();
  const opened = vi.spyOn(serverHooks, "initPermanentRooms");
  const server = await createRoomServer({
    port: 0,
    hostname: "127.0.0.1",
    programDir: dataDir,
    ...options,
    dataDir,
  }).start();
  const [context] = opened.mock.lastCall!;
  opened.mockRestore();
  /** Rows changed without having been handed out reach the disk late, so they fail the test of the route. */
  const checkRows = async (path: string) => {
    await context.findUntaken();
    if (context.serverErrors.some(({ message }) => message === UNTAKEN)) throw new Error(`${path}: ${UNTAKEN}`);
  };
  await checkRows("start");
  const { port } = server.address() as { port: number };
  const url = `http://127.0.0.1:${port}`;

  const close = async () => {
    if (!server.listening) return;
    await server.flushPersistence();
    server.closeAllConnections();
    await new Promise((resolve) => server.close(resolve));
    // Closing starts a last write, which must end before another server uses the folder.
    await server.flushPersistence();
  };
  onTestFinished(close);

  /** The status and the parsed reply. */
  const ask = async (path: string, init?: RequestInit) => {
    const response = await fetch(url + path, init);
    await checkRows(path);
    return { status: response.status, body: (await response.json()) as Record<string, unknown> };
  };
  /** Sends a JSON body with POST. */
  const post = (path: string, body: unknown, headers: Record<string, string> = {}) =>
    ask(path, { method: "POST", body: JSON.stringify(body), headers });

  return { server, context, url, port, dataDir, close, ask, post };
}

/** The time only changes with `pass`, which runs all timers that become due. So a match takes some milliseconds. */
export async function startTimedServer(options: RoomServerOptions = {}) {
  const toFake = ["Date", "setTimeout", "clearTimeout", "setInterval", "clearInterval"] as const;
  vi.useFakeTimers({ toFake: [...toFake], now: NOON });
  const server = await startServer(options);
  // Restored before the server closes, because closing needs real timers.
  onTestFinished(() => void vi.useRealTimers());
  return { ...server, pass: (ms: number) => vi.advanceTimersByTimeAsync(ms) };
}

type News = Record<string, unknown>;

/** Reads an event stream. `next` returns the first new message that passes the test, or undefined when the stream has ended. */
export async function listen(url: string, headers: Record<string, string> = {}) {
  const request = get(url, { headers, agent: false });
  const [response] = (await once(request, "response")) as [IncomingMessage];
  const messages: News[] = [];
  let text = "";
  let isOpen = true;
  let wake = () => {};
  response.on("error", () => {});
  response.on("data", (piece) => {
    text += piece;
    const events = text.split("\n\n");
    text = events.pop()!;
    for (const event of events) if (event.startsWith("data: ")) messages.push(JSON.parse(event.slice(6)));
    wake();
  });
  response.on("close", () => {
    isOpen = false;
    wake();
  });
  const next = async (passes: (message: News) => unknown = () => true): Promise<News | undefined> => {
    while (true) {
      for (let message = messages.shift(); message; message = messages.shift()) if (passes(message)) return message;
      if (!isOpen) return;
      await new Promise<void>((resolve) => {
        wake = resolve;
      });
    }
  };
  const leave = () => request.destroy();
  return { status: response.statusCode, next, leave, pause: () => response.pause(), resume: () => response.resume() };
}
