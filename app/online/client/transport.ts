// One request to a room server: from the permission of the player's settings to the parsed answer.
import { mayAsk, monitorNetwork, requireNetwork, withWindowKey } from "./connections.ts";
import { nativeHttp } from "./native-http.ts";
import { interrupted, refusalOf, requestError, type ServerAnswer } from "./request-error.ts";

export interface RequestOptions extends Omit<RequestInit, "headers" | "body"> {
  headers?: Readonly<Record<string, string>>;
  /** JSON. */
  body?: string;
}

/** A whole answer; the fields of the route stand beside `ok`. */
export interface Reply {
  ok?: boolean;
}

/** What must be done before a request may leave. Gives what the refusal of its credentials is told to. */
type Preparation = () => Promise<(() => void) | undefined>;

const PLAIN_TEXT = "text/plain;charset=UTF-8";

/** Rejects with a `RoomRequestError`. It waits for as long as the browser does: whoever cannot, passes a signal. */
export async function exchangeJson<T extends object>(
  url: string,
  options: RequestOptions = {},
  prepare?: Preparation,
): Promise<T> {
  requireNetwork(url);
  const { signal: asked } = options;
  const cut = new AbortController();
  const { signal } = cut;
  const stop = () => cut.abort();
  if (asked?.aborted) stop();
  asked?.addEventListener("abort", stop);
  const release = monitorNetwork(url, stop);
  try {
    const forget = await prepare?.();
    requireNetwork(url);
    if (signal.aborted) throw requestError("Requête annulée");
    const answer = await send(url, { ...options, signal });
    requireNetwork(url);
    if (answer.status === 403 || answer.status === 410) forget?.();
    return read<T>(answer);
  } finally {
    release();
    asked?.removeEventListener("abort", stop);
  }
}

/**
 * For the one request that must always be possible, whatever age, mode or parents forbid: the end of the account. Only
 * what somebody has just confirmed may leave this way.
 */
export const exchangeConfirmed = async <T extends object>(url: string, options: RequestOptions): Promise<T> =>
  read(await send(url, options));

function read<T extends object>(answer: ServerAnswer): T {
  const refusal = refusalOf(answer);
  if (refusal) throw refusal;
  return answer.data as T;
}

async function send(url: string, options: RequestOptions): Promise<ServerAnswer> {
  const method = (options.method ?? "GET").toUpperCase();
  const carriesBody = method !== "GET" && method !== "HEAD";
  // Plain text, so that a browser need not ask the server for leave first. The server reads JSON whatever the type.
  const headers = { ...(carriesBody && { "Content-Type": PLAIN_TEXT }), ...options.headers };
  try {
    const native = nativeHttp();
    if (native && /^https?:/i.test(url))
      return await native({ url, method, headers, ...(carriesBody && options.body && { data: options.body }) });
    const response = await fetch(withWindowKey(url), { ...options, method, headers });
    const data = await response.json().catch(() => undefined);
    return { status: response.status, data, retryAfter: response.headers.get("Retry-After") };
  } catch (error) {
    throw interrupted((error as Error)?.message || String(error));
  }
}

/** Outlives the page that sends it; nobody hears an answer. False when it was not sent. */
export function _beaconPost(url: string, payload: object): boolean {
  if (!globalThis.navigator?.sendBeacon || !mayAsk(url)) return false;
  // As plain text: a browser would ask the server of another address for leave first, and a closing page cannot wait.
  return navigator.sendBeacon(withWindowKey(url), new Blob([JSON.stringify(payload)], { type: PLAIN_TEXT }));
}

export const _authHeaders = (accountToken = "", extra: Readonly<Record<string, string>> = {}) => ({
  ...extra,
  ...(accountToken && { Authorization: `Bearer ${accountToken}` }),
});
