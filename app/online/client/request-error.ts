// How a request fails. The messages are French; whoever shows one passes it through `appErrorUi`.

/** What every failed operation rejects with. An account deleted on the server is known by `code`, never by the status. */
export interface RoomRequestError extends Error {
  /** Only when a server has answered. */
  status?: number;
  /** Only with the status 429, from 1 to 3600. */
  retryAfterSeconds?: number;
  /** "network_blocked", "ACCOUNT_REQUEST_STALE", or what the server says, such as "account_deleted". */
  code?: string;
  /** The academy's service has answered: what it did not find is not the service itself. */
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

/** The player of this device has become somebody else, or has deleted the account, while a request was on its way. */
export const staleAccountError = (): RoomRequestError =>
  requestError("Compte modifié pendant la connexion", { name: "AbortError", code: "ACCOUNT_REQUEST_STALE" });

/** Nobody knows whether the server has heard of the request. */
export const interrupted = (reason = "Erreur réseau"): RoomRequestError =>
  requestError(`Connexion impossible : ${reason}`);

export interface ServerAnswer {
  status: number;
  /** The parsed body; nothing when it is not JSON. */
  data: unknown;
  retryAfter?: unknown;
}

/** Room servers always answer with a JSON object. */
const isOurs = (data: unknown): data is Readonly<Record<string, unknown>> =>
  typeof data === "object" && data !== null && !Array.isArray(data);

/** Nothing for a success. A server may also refuse with a status of 200. */
export function refusalOf({ status, data: given, retryAfter }: ServerAnswer): RoomRequestError | undefined {
  // The page of a school's filter, or of a hotel's network. Only a proxy before the server says with one that it is busy.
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

/** Seconds, or a date: a header may hold either. */
function readRetryAfterSeconds(data: Readonly<Record<string, unknown>>, header: unknown): number | undefined {
  const asked = data["retryAfterSeconds"];
  if (Number.isInteger(asked) && (asked as number) > 0) return Math.min(asked as number, LONGEST_WAIT);
  if (typeof header !== "string" && typeof header !== "number") return;
  const text = String(header).trim();
  const seconds = /^\d+$/.test(text) ? Number(text) : (Date.parse(text) - Date.now()) / 1000;
  return seconds > 0 ? Math.min(Math.ceil(seconds), LONGEST_WAIT) : undefined;
}
