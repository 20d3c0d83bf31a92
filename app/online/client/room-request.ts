// How the tables of operations are written. An operation says in one line which request it is; sending them all alike is
// done here.
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { accountTokenFor, ensureOnlineAccount, type Player, registerLocalIdentityForRequest } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { _authHeaders, exchangeJson, type Reply, type RequestOptions } from "./transport.ts";

export interface RoomRequest {
  method: "GET" | "POST" | "DELETE";
  path: string;
  /** Goes into a header: an address is kept in many places. */
  accountToken?: string | undefined;
  body?: object;
  /** The body once the player is registered, with what is known of him. */
  introduce?: (serverUrl: string) => Promise<object>;
  options?: RequestOptions | undefined;
}

type Operation = (...values: never[]) => RoomRequest;

/** The operations as they are called: with the address of the server first. `Replies` says what each resolves with. */
type Operations<Table, Replies> = {
  [Name in keyof Table]: Table[Name] extends (...values: infer Values) => RoomRequest
    ? (serverUrl: string, ...values: Values) => Promise<Name extends keyof Replies ? Reply & Replies[Name] : Reply>
    : never;
};

export const fetchJson = <T extends object = Reply>(url: string, options?: RequestOptions): Promise<T> =>
  exchangeJson(url, options, registerLocalIdentityForRequest);

export const operations =
  <Replies>() =>
  <Table extends Readonly<Record<string, Operation>>>(table: Table): Operations<Table, Replies> =>
    Object.fromEntries(
      Object.entries(table).map(([name, request]) => [
        name,
        async (serverUrl: string, ...values: never[]) => sendRequest(serverUrl, request(...values)),
      ]),
    ) as Operations<Table, Replies>;

async function sendRequest(serverUrl: string, request: RoomRequest): Promise<object> {
  const { method, path, accountToken, introduce, options } = request;
  const body = introduce ? await introduce(serverUrl) : request.body;
  return fetchJson(normalizeHostUrl(serverUrl) + path, {
    ...options,
    method,
    headers: _authHeaders(accountToken, options?.headers),
    ...(body && { body: JSON.stringify(body) }),
  });
}

/** An address whose values are encoded: path`/api/rooms/${code}/join`. */
export const path = (pieces: TemplateStringsArray, ...values: readonly string[]): string =>
  pieces.reduce((start, piece, i) => start + encodeURIComponent(values[i - 1]!) + piece);

type Query = Readonly<Record<string, string | number | undefined>>;

/** Values that are missing are left out, empty ones are not. */
export const withQuery = (path: string, query: Query): string => {
  const named = Object.entries(query).filter(([, value]) => value !== undefined) as [string, string][];
  return named.length ? `${path}?${new URLSearchParams(named)}` : path;
};

export const get = (path: string, query: Query = {}, accountToken?: string, options?: RequestOptions): RoomRequest => ({
  method: "GET",
  path: withQuery(path, query),
  accountToken,
  options,
});

type Names<Path extends string> = Path extends `${string}:${string}/${infer Rest}`
  ? [name: string, ...Names<Rest>]
  : Path extends `${string}:${string}`
    ? [name: string]
    : [];

type Post<Path extends string, Payload> = (...values: [...Names<Path>, payload: Payload]) => RoomRequest;

const postWith = <Path extends string, Payload>(
  path: Path,
  bodyOf: (payload: Payload) => Pick<RoomRequest, "body" | "introduce" | "accountToken">,
): Post<Path, Payload> => {
  return (...values) => {
    const names = values.slice(0, -1) as string[];
    const filled = path.replace(/:\w+/g, () => encodeURIComponent(names.shift()!));
    return { method: "POST", path: filled, ...bodyOf((values.at(-1) ?? {}) as Payload) };
  };
};

type Name = keyof RequestFields;

const pick = (payload: Partial<RequestFields>, names: readonly Name[], usual?: object) => ({
  ...usual,
  ...Object.fromEntries(names.map((name) => [name, payload[name]]).filter(([, value]) => value !== undefined)),
});

/**
 * Sends these fields of the payload and no others; `usual` holds what is the same each time, or stands in for what is
 * missing. Every `:name` of the path is an argument before the payload.
 */
export const post = <Path extends string, const Names extends readonly Name[]>(
  path: Path,
  names: Names,
  usual?: object,
) => postWith(path, (payload: Pick<RequestFields, Names[number]>) => ({ body: pick(payload, names, usual) }));

/** The same; without a token, the player of this device is proven by his own. */
export const postAsPlayer = <Path extends string, const Names extends readonly Name[]>(path: Path, names: Names) =>
  postWith(path, (payload: Pick<RequestFields, Names[number] | "playerId" | "accountToken">) => ({
    body: { ...pick(payload, names), accountToken: tokenOf(payload) },
  }));

type Known = "playerId" | "accountToken" | "playerName" | "nationality" | "recoveryCode";

/** The same, once the player is registered. What is known of the player of this device need not be given. */
export const postIntroduced = <Path extends string, const Names extends readonly Name[]>(
  path: Path,
  names: Names,
  usual?: object,
) =>
  postWith(
    path,
    (payload: Pick<RequestFields, Exclude<Names[number], Known>> & Partial<Pick<RequestFields, Known>>) => ({
      introduce: async (serverUrl) => pick(await ensureOnlineAccount(serverUrl, payload), names, usual),
    }),
  );

/** The whole payload. Its token goes into the body and into a header, as some routes want it. */
export const proven = (path: string, payload: Partial<Player>, options?: RequestOptions): RoomRequest => {
  const accountToken = tokenOf(payload);
  return { method: "POST", path, accountToken, body: { ...payload, accountToken }, options };
};

export const tokenOf = ({ playerId, accountToken }: Partial<Player>): string => accountTokenFor(playerId, accountToken);
