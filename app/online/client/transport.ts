// Sends one request to a room server: checks the player's settings, sends, and parses the answer.
import { mayAsk, monitorNetwork, requireNetwork, withWindowKey } from "./connections.ts";
import { nativeHttp } from "./native-http.ts";
import { interrupted, refusalOf, requestError, type ServerAnswer } from "./request-error.ts";

export interface RequestOptions extends Omit<RequestInit, "headers" | "body"> {
  headers?: Readonly<Record<string, string>>;
  /** JSON. */
  body?: string;
}

/** The fields of a route's answer are on the same level as `ok`. */
export interface Reply {
  ok?: boolean;
}

/** Runs before the request is sent. Returns a function to call when the server refuses the credentials. */
type Preparation = () => Promise<(() => void) | undefined>;

const PLAIN_TEXT = "text/plain;charset=UTF-8";

/** Rejects with a `RoomRequestError`. There is no time limit but the browser's: pass a signal for a shorter one. */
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
 * Bypasses the player's network settings. Only for deleting the account, which must always be possible, and only after the
 * player has confirmed it.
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
  // Plain text avoids a CORS preflight request. The server parses the body as JSON whatever its type.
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

/** The browser sends the request even after the page has closed. There is no answer. False when it was not sent. */
export function _beaconPost(url: string, payload: object): boolean {
  if (!globalThis.navigator?.sendBeacon || !mayAsk(url)) return false;
  // Plain text avoids a CORS preflight request, for which a closing page has no time.
  return navigator.sendBeacon(withWindowKey(url), new Blob([JSON.stringify(payload)], { type: PLAIN_TEXT }));
}

export const _authHeaders = (accountToken = "", extra: Readonly<Record<string, string>> = {}) => ({
  ...extra,
  ...(accountToken && { Authorization: `Bearer ${accountToken}` }),
});
