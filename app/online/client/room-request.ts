// How the tables of operations are written. An operation says in one line which request it is; sending them all alike is
// done here. `rules/replies/` says what the server answers to each line.
import type { Line, NamesIn, Replies } from "../../rules/replies/replies.ts";
import { addressOf, type Values, type ValuesOf } from "../../rules/replies/request-address.ts";
import { accountTokenFor, ensureOnlineAccount, type Player, registerSpeaker } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { _authHeaders, exchangeJson, type Reply, type RequestOptions } from "./transport.ts";

interface Content {
  /** Whose account speaks. If it is the one of this device, the server knows it before it is asked. */
  speaker?: Partial<Player> | undefined;
  body?: object;
}

interface Manner extends Content {
  /** The speaker's token goes into a header even though the body holds it. */
  isTokenInHeader?: true;
  /** The content once the player is registered, with what is known of him. */
  introduce?: (serverUrl: string) => Promise<Content>;
  options?: RequestOptions | undefined;
}

interface RoomRequest<Asked extends Line = Line> extends Manner {
  line: Asked;
  values: Values;
}

type Answer<Asked extends Line> = Promise<Reply & Replies[Asked]>;

/** The operations as they are called: with the address of the server first. */
type Operations<Table> = {
  [Name in keyof Table]: Table[Name] extends (...values: infer Values) => RoomRequest<infer Asked>
    ? (serverUrl: string, ...values: Values) => Answer<Asked>
    : never;
};

export const operations = <Table extends Readonly<Record<string, (...values: never[]) => RoomRequest>>>(
  table: Table,
): Operations<Table> =>
  Object.fromEntries(
    Object.entries(table).map(([name, request]) => [
      name,
      async (serverUrl: string, ...values: never[]) => sendRequest(serverUrl, request(...values)),
    ]),
  ) as Operations<Table>;

export async function sendRequest<Asked extends Line>(
  serverUrl: string,
  { line, values, introduce, isTokenInHeader, options, ...content }: RoomRequest<Asked>,
): Answer<Asked> {
  const { speaker, body } = introduce ? await introduce(serverUrl) : content;
  // An address is kept in many places.
  const token = isTokenInHeader || !body ? speaker?.accountToken : "";
  return exchangeJson(
    addressOf(serverUrl, line, values as ValuesOf<Asked>),
    {
      ...options,
      method: line.split(" ")[0]!,
      headers: _authHeaders(token, options?.headers),
      ...(body && { body: JSON.stringify(body) }),
    },
    () => registerSpeaker(serverUrl, speaker),
  );
}

/** `ask("GET /api/coop/room/:code", { code, playerId })`: what the path does not name stands behind it. */
export const ask = <Asked extends Line>(line: Asked, values: ValuesOf<Asked>, manner?: Manner): RoomRequest<Asked> => ({
  line,
  values,
  ...manner,
});

type Texts<Names> = { [Name in keyof Names]: string };
type Send<Asked extends Line, Payload> = (
  ...values: [...names: Texts<NamesIn<Asked>>, payload: Payload]
) => RoomRequest<Asked>;

const sendWith =
  <Asked extends Line, Payload>(line: Asked, mannerOf: (payload: Payload) => Manner): Send<Asked, Payload> =>
  (...given) => {
    const names = line.match(/:\w+/g) ?? [];
    const values = Object.fromEntries(names.map((name, i) => [name.slice(1), given[i] as string]));
    return { line, values, ...mannerOf((given[names.length] ?? {}) as Payload) };
  };

type Name = keyof RequestFields;

const pick = (payload: Partial<RequestFields>, names: readonly Name[], usual?: object) => ({
  ...usual,
  ...Object.fromEntries(names.map((name) => [name, payload[name]]).filter(([, value]) => value !== undefined)),
});

/**
 * Sends these fields of the payload and no others, with the token of `speaker`, the field that names whose account speaks.
 * `usual` holds what is the same each time, or stands in for what is missing. Every `:name` of the path is an argument
 * before the payload.
 */
export const send = <
  Asked extends Line,
  Speaker extends "playerId" | "teacherId" | "parentId",
  const Names extends readonly Name[],
>(
  line: Asked,
  speaker: Speaker,
  names: Names,
  usual?: object,
) =>
  sendWith(line, (payload: Pick<RequestFields, Speaker | "accountToken" | Names[number]>) => ({
    speaker: { playerId: payload[speaker], accountToken: payload.accountToken },
    body: pick(payload, [speaker, "accountToken", ...names], usual),
  }));

/** The same for a player; without a token, the one of this device is proven by his own. */
export const sendAsPlayer = <Asked extends Line, const Names extends readonly Name[]>(line: Asked, names: Names) =>
  sendWith(line, (payload: Pick<RequestFields, Names[number] | keyof Player>) => {
    const speaker = speakerOf(payload);
    return { speaker, body: { ...pick(payload, ["playerId", ...names]), accountToken: speaker.accountToken } };
  });

type Known = keyof Player | "playerName" | "nationality" | "recoveryCode";

/** The same, once the player is registered. What is known of the player of this device need not be given. */
export const sendIntroduced = <Asked extends Line, const Names extends readonly Name[]>(
  line: Asked,
  names: Names,
  usual?: object,
) =>
  sendWith(
    line,
    (payload: Pick<RequestFields, Exclude<Names[number], Known>> & Partial<Pick<RequestFields, Known>>) => ({
      introduce: async (serverUrl) => {
        const speaker = await ensureOnlineAccount(serverUrl, payload);
        return { speaker, body: pick(speaker, ["playerId", "accountToken", ...names], usual) };
      },
    }),
  );

/** The whole payload. Its token goes into the body and into a header, as some routes want it. */
export const proven = (payload: Partial<Player>): Manner => {
  const speaker = speakerOf(payload);
  return { speaker, isTokenInHeader: true, body: { ...payload, accountToken: speaker.accountToken } };
};

/** Without a token, the player of this device is proven by his own. */
export const speakerOf = ({ playerId, accountToken }: Partial<Player>) => ({
  playerId,
  accountToken: accountTokenFor(playerId, accountToken),
});
