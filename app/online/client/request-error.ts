// Errors of requests. Their messages are French: pass them through `appErrorUi` before showing them.

/** Every failed operation rejects with this error. An account deleted on the server is recognised by `code`, not `status`. */
export interface RoomRequestError extends Error {
  /** Absent when no server has answered. */
  status?: number;
  /** Only with status 429; from 1 to 3600. */
  retryAfterSeconds?: number;
  /** "network_blocked", "ACCOUNT_REQUEST_STALE", or a code of the server, such as "account_deleted". */
  code?: string;
  /** The academy's service has answered. A 404 then means that an item is missing, not the service. */
  beta?: true;
}

const LONGEST_WAIT = 3600;

const MESSAGES: Readonly<Record<number, string>> = {
  403: "Action réservée à l’enseignant hôte",
  404: "Ressource introuvable (le serveur n’est peut-être pas à jour)",
  409: "Conflit détecté sur la salle",
  429: "Trop de requêtes. Réessaie dans une minute.",
};

export const describeHttpError = (status: number, fallbackMessage = ""): string =>
  fallbackMessage ||
  MESSAGES[status] ||
  (status >= 500 ? "Serveur de salle indisponible" : "Le serveur a refusé la demande. Réessaie plus tard.");

export const requestError = (message: string, fields: Partial<RoomRequestError> = {}): RoomRequestError =>
  Object.assign(new Error(message), fields);

/** The player of this device has changed, or has deleted the account, during a request. */
export const staleAccountError = (): RoomRequestError =>
  requestError("Compte modifié pendant la connexion", { name: "AbortError", code: "ACCOUNT_REQUEST_STALE" });

/** The connection broke. The server may or may not have handled the request. */
export const interrupted = (reason = "Erreur réseau"): RoomRequestError =>
  requestError(`Connexion impossible : ${reason}`);

export interface ServerAnswer {
  status: number;
  /** The parsed body; undefined when it is not JSON. */
  data: unknown;
  retryAfter?: unknown;
}

/** Room servers always answer with a JSON object. */
const isOurs = (data: unknown): data is Readonly<Record<string, unknown>> =>
  typeof data === "object" && data !== null && !Array.isArray(data);

/** Undefined for a success. A server may also refuse with status 200 and `ok: false`. */
export function refusalOf({ status, data: given, retryAfter }: ServerAnswer): RoomRequestError | undefined {
  // An answer that is not JSON comes from a content filter or a login page of the network. Only for 429 and 5xx it may come
  // from a proxy of the server.
  if (!isOurs(given) && status < 500 && status !== 429) return interrupted();
  const data = isOurs(given) ? given : {};
  if (status >= 200 && status < 300 && data["ok"] !== false) return;
  const { error, code, beta } = data;
  const wait = status === 429 ? readRetryAfterSeconds(data, retryAfter) : undefined;
  return requestError(describeHttpError(status, typeof error === "string" ? error : ""), {
    status,
    ...(wait && { retryAfterSeconds: wait }),
    ...(typeof code === "string" && code && { code }),
    ...(beta === true && { beta }),
  });
}

/** The header holds a number of seconds or a date. */
function readRetryAfterSeconds(data: Readonly<Record<string, unknown>>, header: unknown): number | undefined {
  const asked = data["retryAfterSeconds"];
  if (Number.isInteger(asked) && (asked as number) > 0) return Math.min(asked as number, LONGEST_WAIT);
  if (typeof header !== "string" && typeof header !== "number") return;
  const text = String(header).trim();
  const seconds = /^\d+$/.test(text) ? Number(text) : (Date.parse(text) - Date.now()) / 1000;
  return seconds > 0 ? Math.min(Math.ceil(seconds), LONGEST_WAIT) : undefined;
}
